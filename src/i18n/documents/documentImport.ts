import { textTable } from '../textTable';

export const documentImportTexts = textTable({
  choose: ['문서 파일 선택', 'Choose document file'],
  chooseAnother: ['다른 문서 선택', 'Choose another document'],
  noDocument: [
    'HWP, HWPX, PDF, DOC, DOCX, TXT, HTML 또는 EPUB 파일을 놓아 주세요.',
    'Drop an HWP, HWPX, PDF, DOC, DOCX, TXT, HTML, or EPUB file.',
  ],
  oneAtATime: [
    '문서는 한 번에 하나씩 등록합니다. 나머지 {count}개는 열지 않았습니다. 설교 원고는 「설교 자료」의 「가져오기」에서 한꺼번에 넣을 수 있습니다.',
    'Documents are registered one at a time, so {count file|files} stayed unopened. Sermon manuscripts can be imported all at once under “My sermons”, “Import”.',
  ],
  parsing: ['문서 구조와 본문을 로컬에서 분석하고 있습니다.', 'Analyzing document structure and text locally.'],
  title: ['도서 제목 (* 필수)', 'Document title *'],
  details: {
    authors: ['저자 (쉼표 구분)', 'Authors'],
    publisher: ['출판사', 'Publisher'],
    year: ['출판 연도', 'Year'],
    subcategory: ['소분류', 'Subcategory'],
    tags: ['태그 (쉼표 구분)', 'Tags'],
  },
  body: ['본문', 'Text'],
  sections: [
    '총 {count}개 본문 단위 · 문장/문단 자동 정리 적용 · 저장 전 직접 수정 가능',
    '{count text section|text sections} · automatic sentence/paragraph cleanup · editable before saving',
  ],
  structure: ['문서 구조 보기', 'View the document’s structure'],
  save: ['문서 저장', 'Save the document'],
  saved: [
    '문서를 저장했습니다. ‘말씀 탐구’의 ‘연구’ 탭에서 찾을 수 있습니다.',
    'The document is saved. The “Study” tab of “Bible study” finds it.',
  ],
});
