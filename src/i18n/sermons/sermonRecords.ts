import { textTable } from '../textTable';

export const sermonRecordTexts = textTable({
  notFound: ['설교를 찾을 수 없습니다.', 'The sermon could not be found.'],
  restoreFirst: ['삭제된 설교는 복구 후 저장할 수 있습니다.', 'A deleted sermon can be saved after it is restored.'],
  changedElsewhere: [
    '다른 창에서 설교가 변경되었습니다. 다시 열어 확인해 주세요.',
    'The sermon was changed in another window. Reopen it to check.',
  ],
  analysisNotFound: ['설교 분석 기록을 찾을 수 없습니다.', 'The sermon analysis record could not be found.'],
  restoreAnalysisFirst: [
    '삭제된 설교 분석 기록은 복구 후 저장할 수 있습니다.',
    'A deleted sermon analysis can be saved after it is restored.',
  ],
  categoryNotFound: ['분류를 찾을 수 없습니다.', 'The category could not be found.'],
  categoryNameTaken: ['같은 이름의 분류가 이미 있습니다.', 'A category with this name already exists.'],
  categoryNameRefused: ['사용할 수 없는 분류 이름입니다.', 'This category name cannot be used.'],
});

export const storageReportTexts = textTable({
  root: ['기기 SQLite', 'Device SQLite'],
  sermons: ['설교', 'Sermons'],
  'idea-bank': ['아이디어 뱅크', 'Idea bank'],
  library: ['PDF 도서', 'PDF books'],
  catalog: ['모듈 목록', 'Module list'],
  book: ['성경·사전·검색', 'Bibles, dictionaries and search'],
  ai: ['AI 기록', 'AI records'],
  records: ['연구 레코드', 'Research records'],
  illustrations: ['예화', 'Illustrations'],
  images: ['생성 이미지', 'Generated images'],
  decks: ['슬라이드', 'Slide decks'],
  pdfOriginals: ['PDF 원본', 'PDF originals'],
});
