import { textTable } from '../textTable';

/** The card that is approved before an import. */
export const importAnalysisTexts = textTable({
  heading: ['로컬 분석 결과 (DB 저장 전)', 'Local analysis (before DB save)'],
  extension: ['확장자', 'Extension'],
  format: ['감지 형식', 'Detected format'],
  category: ['추정 종류', 'Suggested category'],
  sniff: ['내용 스니핑', 'Content sniff'],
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
    dictionary: ['사전으로 변환', 'Convert as Dictionary'],
    commentary: ['주석으로 변환', 'Convert as Commentary'],
  },
  rows: ['행', 'rows'],
  preview: ['변환 미리보기', 'Conversion preview'],
  code: ['DB 코드', 'DB code'],
  title: ['등록 이름', 'Title'],
  verses: ['구절 수', 'Verses'],
  entries: ['항목 수', 'Entries'],
  parsed: ['TXT {filesParsed}/{filesScanned}개 파싱', '{filesParsed}/{filesScanned TXT file|TXT files} parsed'],
  skipped: ['건너뜀 {count}', 'skipped {count}'],
  books: ['{count}권', '{count book|books}'],
  bible: [
    '성경 구조 {canonicalBooksMatched}/{booksExpected}권 · 완성도 {completenessPercent}%',
    'Bible structure {canonicalBooksMatched}/{booksExpected book|books} · {completenessPercent}% complete',
  ],
  ready: ['변환 가능 — 아래에서 승인 후 DB 저장을 진행하세요.', 'Ready to convert — approve below to save to DB.'],
  approve: [
    '분석·미리보기 결과를 확인했으며, 이 자료를 DB로 변환·등록하는 것에 동의합니다.',
    'I have reviewed the analysis and preview, and approve converting and saving this material to the database.',
  ],
});
