import { textTable } from '../textTable';

export const sermonRecordTexts = textTable({
  notFound: ['설교를 찾을 수 없습니다.', 'The sermon could not be found.'],
  restoreFirst: [
    '휴지통에 있는 설교는 저장할 수 없습니다. ‘설교 자료’에서 되살린 뒤 저장하세요.',
    'This sermon is in the trash. Bring it back under “My sermons”, then save it.',
  ],
  changedElsewhere: [
    '다른 곳에서 설교가 바뀌었습니다. 다시 열어 확인해 주세요.',
    'The sermon was changed elsewhere. Reopen it to check.',
  ],
  analysisNotFound: ['설교 분석 기록을 찾을 수 없습니다.', 'The sermon analysis record could not be found.'],
  restoreAnalysisFirst: [
    '휴지통에 있는 설교 분석은 저장할 수 없습니다. ‘설교 분석’에서 되살린 뒤 저장하세요.',
    'This analysis is in the trash. Bring it back under “Sermon analysis”, then save it.',
  ],
  categoryNotFound: ['분류를 찾을 수 없습니다.', 'The category could not be found.'],
  categoryNameTaken: ['같은 이름의 분류가 이미 있습니다.', 'A category with this name already exists.'],
  categoryNameRefused: [
    '이 이름은 쓸 수 없습니다. 다른 이름을 입력하세요.',
    'This name cannot be used. Enter another one.',
  ],
});

export const storageReportTexts = textTable({
  root: ['이 기기', 'This device'],
  sermons: ['설교', 'Sermons'],
  'idea-bank': ['아이디어 뱅크', 'Idea bank'],
  library: ['예비 도서 저장소', 'Spare store for books'],
  catalog: ['예비 목록 저장소', 'Spare store for lists'],
  book: ['성경·사전·PDF 본문', 'Bibles, dictionaries and PDF texts'],
  ai: ['AI 기록', 'AI records'],
  records: ['연구 기록', 'Research records'],
  illustrations: ['예화', 'Illustrations'],
  images: ['생성 이미지', 'Generated images'],
  decks: ['슬라이드', 'Slide decks'],
  pdfOriginals: ['PDF 원본', 'PDF originals'],
});
