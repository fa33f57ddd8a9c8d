import { textTable } from '../textTable';

/** What an import is registered under. */
export const importFormTexts = textTable({
  heading: ['등록 정보', 'Registration details'],
  lead: ['비워 두면 파일 이름으로 채웁니다.', 'What you leave empty is filled in from the name of the file.'],
  labels: {
    code: ['코드', 'Code'],
    title: ['이름', 'Title'],
    category: ['종류', 'Category'],
    format: ['파일 형식', 'Format'],
    language: ['언어', 'Language'],
    license: ['라이선스', 'License'],
  },
  codePlaceholder: ['easy-bible (파일명에서 자동)', 'easy-bible (from filename)'],
  codeHint: ['같은 코드가 있으면 뒤에 -2, -3이 붙습니다.', 'If the code is taken, -2 or -3 is added.'],
  titlePlaceholder: ['역본/사전 이름', 'Module title'],
  auto: ['자동 감지 (권장)', 'Auto-detect (recommended)'],
  autoHint: [
    '확장자·파일 내용·인코딩을 분석해 JSON, USFM, SQLite 등 최적 형식을 자동 선택합니다. 손상된 JSON·UTF-16·CP1252 인코딩도 복구를 시도합니다.',
    'Inspects extension, content, and encoding to pick the best parser. Attempts JSON repair and UTF-16 / CP1252 decoding.',
  ],
  help: {
    code: [
      '이 프로그램 안에서 자료를 구분하는 고유 ID입니다. 영문·숫자·하이픈만 사용하세요 (예: my-krv, smith-dict). 설치 후에도 이 코드로 검색·읽기·TTS에 연결됩니다.',
      'Unique name inside this program (e.g. my-krv). Use letters, numbers, and hyphens. Search, reading, and TTS reference this code after import.',
    ],
    title: [
      '‘등록된 자료’에 나오는 이름입니다. 역본·사전·주석의 제목을 그대로 적어도 됩니다.',
      'The name under “Registered resources”, such as the title of the Bible or dictionary.',
    ],
    category: [
      '자료 종류입니다. 고르지 않으면 파일 내용을 분석해 성경/사전/주석으로 자동 판단합니다.',
      'Resource type. If unsure, leave it to auto-detect: the importer decides from the file content.',
    ],
    format: [
      '파일 형식입니다. "자동 감지"를 권장합니다. 확장자·파일 내용·인코딩·JSON 오류를 스스로 판단해 맞는 파서를 선택합니다.',
      'File format. "Auto-detect" is recommended—the app inspects extension, content, encoding, and JSON issues.',
    ],
    language: [
      '자료의 주 언어 코드 (ko, en, he, el …). 검색·TTS·UI 표시에 참고됩니다.',
      'Primary language code (ko, en, he, el …) used for search, TTS, and display hints.',
    ],
    license: [
      '이 자료의 이용 권한·라이선스 이름을 적어 주세요 (예: Public Domain, CC BY, User-owned). 법적 책임은 사용자에게 있습니다.',
      'License or usage rights label (e.g. Public Domain, CC BY). You are responsible for lawful use.',
    ],
    file: [
      '① 원본 파일을 고릅니다. JSON·USFM·OSIS·XML·TXT·SQLite·SQL 덤프·e-Sword·MySword·MDB·SWORD ZIP 등을 지원합니다. ② 「이 자료 넣기」를 누르면 바로 쓸 수 있습니다.',
      '① Choose one source file. Supports JSON, USFM, OSIS, XML, TXT, SQLite, SQL dumps, e-Sword, MySword, MDB, SWORD ZIP, etc. ② Press “Add this resource”, and it can be used at once.',
    ],
    importButton: [
      '고른 파일을 넣습니다. 형식과 글자 코드의 작은 오류는 저절로 바로잡습니다.',
      'Adds the chosen file. Small errors in its format and encoding are mended by themselves.',
    ],
    importTxtDirectoryButton: [
      '고른 TXT 파일을 성경의 순서대로 묶어 역본 하나로 넣습니다.',
      'Joins the chosen TXT files, in the order of the Bible, into one version.',
    ],
  },
  categories: {
    bible: [
      '성경 역본·원문 텍스트. 구절 단위로 저장되어 본문 비교·검색·낭독에 사용됩니다.',
      'Bible translation or original-language text, stored verse-by-verse for reading, comparison, and search.',
    ],
    dictionary: [
      '성경 사전. 표제어와 설명으로 저장되어 ‘말씀 탐구’에서 찾습니다.',
      'A Bible dictionary, stored as headwords with their explanations and searched in Bible study.',
    ],
    commentary: [
      '주석·강해 자료. 사전과 같은 구조로 저장되며 성경 본문 옆에서 조회할 수 있습니다.',
      'Commentary content stored like dictionary entries for lookup beside Scripture.',
    ],
    encyclopedia: [
      '성경 백과·주제 사전. 항목 단위로 저장·검색됩니다.',
      'Encyclopedia or topical reference stored as searchable entries.',
    ],
  },
});
