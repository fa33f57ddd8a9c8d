import { textTable } from '../textTable';

/** The card that is approved before an import. */
export const importAnalysisTexts = textTable({
  heading: ['넣기 전에 확인하세요', 'Check before you add it'],
  extension: ['확장자', 'Extension'],
  format: ['감지 형식', 'Detected format'],
  category: ['추정 종류', 'Suggested category'],
  sniff: ['내용으로 본 형식', 'Format by its content'],
  structure: ['구조 힌트', 'Structure'],
  sqlite: ['SQLite 구조 분석', 'SQLite structure analysis'],
  confidence: {
    high: ['높은 신뢰도', 'high confidence'],
    medium: ['보통 신뢰도', 'medium confidence'],
    low: ['직접 확인 필요', 'review needed'],
  },
  suggested: ['추천', 'Suggested'],
  kinds: {
    bible: ['역본', 'Bible'],
    dictionary: ['사전', 'Dictionary'],
    commentary: ['주석', 'Commentary'],
  },
  convertAs: {
    bible: ['역본으로 변환', 'Convert as Bible'],
    dictionary: ['사전으로 변환', 'Convert as dictionary'],
    commentary: ['주석으로 변환', 'Convert as commentary'],
  },
  rows: ['행', 'rows'],
  preview: ['변환 미리보기', 'Conversion preview'],
  code: ['자료 코드', 'Resource code'],
  title: ['등록 이름', 'Title'],
  verses: ['구절 수', 'Verses'],
  entries: ['항목 수', 'Entries'],
  parsed: [
    'TXT 파일 {filesScanned}개 중 {filesParsed}개 읽음',
    '{filesParsed}/{filesScanned TXT file|TXT files} parsed',
  ],
  skipped: ['건너뜀 {count}', 'skipped {count}'],
  books: ['{count}권', '{count book|books}'],
  bible: [
    '성경 {canonicalBooksMatched}/{booksExpected}권 · 그 책들의 구절 {completenessPercent}%',
    '{canonicalBooksMatched}/{booksExpected book|books} of the Bible · {completenessPercent}% of their verses',
  ],
  lackingVerses: [
    '절이 많이 빠진 책: {books}. 파일이 중간에 끊기지 않았는지 확인하세요.',
    'Books that lack many verses: {books}. Check that the file was not cut off.',
  ],
  lackingChapters: [
    '장이 빠진 책: {books}. 파일이 중간에 끊기지 않았는지 확인하세요.',
    'Books that lack chapters: {books}. Check that the file was not cut off.',
  ],
  ready: ['넣을 수 있습니다. 아래에 표시하고 단추를 누르세요.', 'Ready. Tick the box below and press the button.'],
  approve: ['이 자료를 넣겠습니다.', 'I want to add this resource.'],
});
