import { textTable } from '../textTable';

/** The import screen and its methods. */
export const importScreenTexts = textTable({
  title: ['파일을 이 기기에 등록', 'Register files on this device'],
  lead: [
    '넣은 자료는 프로그램에서 바로 쓸 수 있습니다. 다른 컴퓨터로 옮길 파일도 하나 저장됩니다.',
    'What you add can be used at once. A file to take to another computer is saved as well.',
  ],
  mobileLead: [
    '고른 자료를 이 기기에 넣어 바로 씁니다.',
    'What you choose is stored on this device and can be used at once.',
  ],
  mobileStorage: ['저장 위치: 이 기기', 'Stored on this device'],
  notice: [
    '※ 자료 가져오기는 프로그램이 성경·주석·사전 등의 자료를 직접 제공하는 기능이 아닙니다. 사용자가 정당하게 보유한 파일을 개인 연구 목적으로, 사용자 본인의 책임 아래 변환하여 사용하는 기능입니다. 저작권이 있는 자료는 권리자의 이용 조건을 지켜 주세요.',
    "※ Import does not provide Bibles, commentaries, dictionaries or other materials. It converts files you lawfully own, for your personal research, under your own responsibility. Follow the rights holder's terms for copyrighted materials.",
  ],
  supported: ['지원:', 'Supported:'],
  method: ['방법 {number}', 'Method {number}'],
  stillBusy: ['진행 중인 작업이 끝난 뒤 다시 놓아 주세요.', 'Drop the files again when the running task has finished.'],
  pdf: {
    title: ['PDF 가져오기 (글자가 들어 있는 PDF)', 'PDF import (PDFs that contain text)'],
    subtitle: ['PDF 책을 넣어 본문까지 찾습니다', 'Add PDF books and search their text'],
    description: [
      '글자가 들어 있는 PDF(글자를 선택·복사할 수 있는 PDF)의 본문을 읽어 오프라인으로 정리·복원한 뒤 ‘말씀 탐구’의 ‘연구’ 탭에서 바로 찾을 수 있게 저장합니다. 그림(스캔)으로만 된 PDF는 지원하지 않습니다. 외부 AI API 없이 처리됩니다.',
      'Reads the text of PDFs that contain text (text you can select and copy), cleans it offline, and saves it so that the “Study” tab in Bible study finds it at once. PDFs that are only scanned images are not supported. No external AI API.',
    ],
  },
  documents: {
    title: ['한글 · 워드 문서 가져오기', 'Hangul · Word import'],
    subtitle: ['HWP · DOCX · EPUB …', 'HWP · DOCX · EPUB …'],
    description: [
      'HWP, HWPX, DOC, DOCX, RTF, PDF, TXT, HTML, EPUB을 이 기기에서 정리해 ‘말씀 탐구’의 ‘연구’ 탭에서 찾을 수 있게 저장합니다. 구절마다 해설이 달린 주석은 방법 2에서 「주석」으로 가져오세요. 내 설교 원고는 ‘설교 자료’의 ‘파일에서 가져오기’로 넣습니다.',
      'HWP, HWPX, DOC, DOCX, RTF, PDF, TXT, HTML and EPUB are arranged on this device, and the “Study” tab in Bible study finds them. Import a commentary with a note for each passage by method 2, as a commentary. Your own sermons come in by “Import from file” in “My sermons”.',
    ],
  },
  files: {
    title: ['다른 성경 프로그램의 파일 가져오기', 'Import files of other Bible programs'],
    subtitle: ['.bdb/.cdb/.sdb · SQLite · JSON · .kvmodule …', '.bdb/.cdb/.sdb · SQLite · JSON · .kvmodule …'],
    description: [
      '다른 성경 프로그램에서 쓰던 파일 하나나 폴더를 넣습니다. 형식은 저절로 알아냅니다. 다른 컴퓨터로 옮길 .kvmodule 파일도 정한 폴더에 저장합니다.',
      'Add a file or a folder from another Bible program. Its format is found by itself. A .kvmodule file to take to another computer is saved to the folder that you choose.',
    ],
    mobileDescription: [
      '일반 PC 버전에서 쓰는 SQLite DB(.db · .sqlite)와 BDB·CDB·JSON 등 파일을 골라 넣습니다.',
      'Add a file of a Bible program for PCs, such as an SQLite database (.db · .sqlite), BDB, CDB or JSON.',
    ],
    single: ['파일 1개', 'Single file'],
    folder: ['폴더 일괄 검사·변환', 'Folder batch scan'],
    choose: ['파일 선택', 'Choose file'],
    chooseAnother: ['다른 파일 선택', 'Choose another file'],
    analyze: ['파일 분석', 'Analyze file'],
    convert: ['이 자료 넣기', 'Add this resource'],
  },
  strongs: {
    korean: [
      '스트롱 한글 원어사전으로 인식했습니다. 넣으면 스트롱 창에서 바로 나옵니다.',
      'A Korean Strong’s dictionary was detected. Once added, it shows in the Strong’s window.',
    ],
    english: [
      '스트롱 영문 원어사전으로 인식했습니다. 넣으면 스트롱 창에서 바로 나옵니다.',
      'An English Strong’s dictionary was detected. Once added, it shows in the Strong’s window.',
    ],
  },
  bibleTexts: {
    title: ['텍스트(TXT) 성경 가져오기', 'Import a Bible from text files'],
    mobileTitle: ['텍스트(TXT) 성경 가져오기', 'Import a Bible from text files'],
    subtitle: ['여러 TXT 파일을 역본 하나로 묶습니다', 'Many text files become one version'],
    description: [
      '책마다 나뉜 TXT 파일을 역본 하나로 묶습니다. 넣으면 「성경 보기」에서 바로 고를 수 있습니다.',
      'Text files, one for each book, become one version. You can choose it at once when you read.',
    ],
    convert: ['이 역본 넣기', 'Add this version'],
  },
  entryTexts: {
    title: ['TXT · 폴더 · 파일 (항목별)', 'TXT · folder · files (one entry per file)'],
    mobileTitle: ['TXT · 파일 (항목별)', 'TXT · files (one entry per file)'],
    subtitle: ['파일명=표제어 · 본문=내용', 'Filename = headword · body = entry'],
    description: [
      '폴더나 TXT 파일을 사전이나 주석으로 넣습니다. 「말씀 탐구」의 「연구」에서 바로 찾을 수 있습니다.',
      'Add TXT folders or files as a dictionary or commentary. “Study” in Bible study finds them at once.',
    ],
    convert: ['이 자료 넣기', 'Add this resource'],
  },
  dropTexts: ['방법 3에는 TXT 파일이나 폴더를 놓아 주세요.', 'Drop TXT files or a folder on method 3.'],
  emptyTexts: [
    'TXT 파일이 비어 있습니다. 내용이 들어 있는 파일을 놓아 주세요.',
    'There is no text in the TXT files. Drop files that have some.',
  ],
  textsInFolder: ['{folder} ({count}개 TXT)', '{folder} ({count TXT file|TXT files})'],
  looseTexts: ['TXT {count}개 파일', '{count TXT file|TXT files}'],
  selected: ['선택됨:', 'Selected:'],
  cancelling: ['취소하는 중…', 'Canceling…'],
  cancelled: ['취소했습니다. 끝나지 않은 자료는 저장하지 않았습니다.', 'Canceled. Nothing unfinished was saved.'],
  analysing: ['파일을 살펴보는 중… (아직 넣지 않았습니다)', 'Looking into the file… (nothing is added yet)'],
  duplicate: {
    title: ['중복 자료가 있습니다', 'Duplicate material found'],
    question: [
      '같은 코드의 자료가 이미 등록되어 있습니다. 기존 자료를 덮어쓸지, 기존 자료를 유지하고 이번 파일을 건너뛸지 선택해 주세요.',
      'A material with the same code is already registered. Choose whether to overwrite it or keep the existing material and skip this file.',
    ],
    existing: ['기존 자료', 'Existing'],
    incoming: ['가져올 자료', 'Incoming'],
    skip: ['건너뛰기', 'Skip'],
    overwrite: ['덮어쓰기', 'Overwrite'],
    skipped: [
      '중복 자료입니다. 기존 등록을 유지하고 가져오기를 건너뛰었습니다. ({code})',
      'This material is already registered. Kept the existing registration and skipped this import. ({code})',
    ],
  },
  result: {
    failed: ['가져오기 실패', 'Import failed'],
    saved: ['넣었습니다', 'Added'],
    verses: ['절 {verseCount}개', '{verseCount verse|verses}'],
    entries: ['항목 {entryCount}개', '{entryCount entry|entries}'],
    structure: [
      '{canonicalBooksMatched}/{booksExpected}권 · 그 책들의 구절 {completenessPercent}%',
      '{canonicalBooksMatched}/{booksExpected book|books} · {completenessPercent}% of their verses',
    ],
    format: ['형식:', 'Format:'],
    path: ['저장:', 'Saved:'],
    bible: ['이제 「성경 보기」에서 바로 읽을 수 있습니다.', 'Ready to read under “Read Scripture”.'],
    dictionary: [
      '「말씀 탐구」의 「사전 선택」과 「연구」에서 바로 찾을 수 있습니다.',
      'Ready in Bible study, under “Dictionary” and “Study”.',
    ],
    commentary: [
      '「말씀 탐구」의 「주석 선택」과 「연구」에서 바로 볼 수 있습니다.',
      'Ready in Bible study, under “Commentary” and “Study”.',
    ],
    encyclopedia: [
      '「말씀 탐구」의 백과와 연구에서 바로 찾을 수 있습니다.',
      'Ready in Bible study, under “Encyclopedia” and “Study”.',
    ],
  },
});
