import { textTable } from '../textTable';

/** Importing a folder of mixed material. */
export const importFolderTexts = textTable({
  kinds: ['성경·사전·주석', 'Bible, dictionary and commentary'],
  picked: ['{root} ({count}개 후보{sqlite})', '{root} ({count candidate|candidates}{sqlite})'],
  sqlite: [' · SQLite {count}개', ' · SQLite {count}'],
  scan: ['검사·분석', 'Scan & validate'],
  scanning: ['폴더 스캔 중…', 'Scanning folder…'],
  scanned: [
    '분석 완료 — {units}개 단위 · 변환 가능 {importable}개',
    'Analysis done — {units unit|units} · {importable} importable',
  ],
  scanFirst: ['「검사·분석」을 눌러 등록 가능 여부를 확인하세요.', 'Click “Scan & validate” to check importability.'],
  convert: ['고른 자료 {count}개 넣기', 'Add {count selected resource|selected resources}'],
  needsNames: ['선택 항목의 코드와 제목을 모두 입력해 주세요.', 'Enter code and title for each selected item.'],
  converted: [
    '일괄 변환 완료 — 성공 {successCount} · 중복 건너뜀 {skippedCount} · 실패 {failCount}.',
    'Batch import done — {successCount} succeeded · {skippedCount duplicate|duplicates} skipped · {failCount} failed.',
  ],
  totals: [
    '총 {units}개 · 변환 가능 {importable}개 · 선택 {selected}개',
    '{units unit|units} · {importable} importable · {selected} selected',
  ],
  selectImportable: ['변환 가능 전체 선택', 'Select all importable'],
  deselect: ['선택 해제', 'Deselect all'],
  onlyImportable: ['변환 가능만 표시', 'Show importable only'],
  verdicts: {
    importable: ['변환 가능', 'Importable'],
    maybe: ['검토 필요', 'Needs review'],
    unsupported: ['지원 불가', 'Unsupported'],
  },
  title: ['제목', 'Title'],
  code: ['코드', 'Code'],
  category: ['종류', 'Kind'],
  description: ['설명 (등록 시 notes에 저장)', 'Description (saved in notes)'],
  describes: {
    source: ['원본 경로: {source}', 'Source: {source}'],
    joined: ['TXT 파일 {count}개를 하나의 DB로 병합', '{count} TXT files joined into one'],
    format: ['형식: {name}', 'Format: {name}'],
    category: ['종류: {name}', 'Kind: {name}'],
    structure: ['구조: {name}', 'Structure: {name}'],
    verses: ['구절 약 {count}개', 'About {count verse|verses}'],
    entries: ['항목 약 {count}개', 'About {count entry|entries}'],
  },
  texts: ['TXT {count}개', '{count} TXT'],
  verses: ['구절 {count}', '{count verse|verses}'],
  entries: ['항목 {count}', '{count entry|entries}'],
  note: [
    'SQLite DB는 표·열·표본 본문을 분석해 역본·주석·사전·기타 자료로 분류합니다. PDF·문서·이미지는 형식을 표시하며 해당 자료 가져오기 도구에서 처리할 수 있습니다.',
    'SQLite DBs are classified from tables, columns and samples as Bible, commentary, dictionary or other data. PDFs, documents and images are identified and handled by their dedicated import tools.',
  ],
  document: [
    '문서로 인식했습니다. PDF는 방법 1에서, 한글·워드 문서는 방법 4에서 가져오세요.',
    'Recognized as a document. Import PDFs with method 1 and other documents with method 4.',
  ],
  image: ['그림 파일입니다. 여기서는 가져올 수 없습니다.', 'A picture. It cannot be imported here.'],
  tooLarge: ['파일이 너무 큽니다 ({mb}MB).', 'File too large ({mb}MB).'],
  importable: ['이 프로그램에 넣을 수 있습니다.', 'Can be added.'],
  foundVerses: [
    '성경 TXT {filesParsed}/{filesScanned}개 파일에서 구절 {count}개를 찾았습니다.',
    'Found {count verse|verses} in {filesParsed}/{filesScanned Bible TXT file|Bible TXT files}.',
  ],
  foundEntries: [
    'TXT {filesParsed}/{filesScanned}개 파일에서 항목 {count}개를 찾았습니다.',
    'Found {count entry|entries} in {filesParsed}/{filesScanned TXT file|TXT files}.',
  ],
  file: {
    otherCode: ['새 자료로 넣습니다: {name}', 'Added as a new resource: {name}'],
    sameSource: [
      '같은 원본({source})에서 넣은 자료를 새 내용으로 바꿉니다: {code}',
      'Replaces the resource from the same source ({source}): {code}',
    ],
  },
  folder: {
    otherCode: ['새 자료로 넣습니다: {code} (폴더 “{name}”)', 'Added as a new resource: {code} (folder “{name}”)'],
    sameSource: [
      '같은 폴더에서 넣은 자료를 새 내용으로 바꿉니다: {code}',
      'Replaces the resource from the same folder: {code}',
    ],
  },
});
