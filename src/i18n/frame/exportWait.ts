import { textTable } from '../textTable';

/** What the wait overlay says while a document is converted. */
export const waitOverlayTexts = textTable({
  pdf: {
    title: ['PDF 문서를 만들고 있습니다', 'Creating the PDF'],
    body: [
      '초기 인쇄 양식(제목 가운데, 본문 색, 대·소제목, 부록)으로 변환 중입니다. 변환이 끝날 때까지 기다려 주세요.',
      'The sermon is being laid out for printing. Please wait.',
    ],
  },
  word: {
    title: ['Word 문서를 만들고 있습니다', 'Creating the Word document'],
    body: [
      '초기 내보내기 양식으로 변환 중입니다. 변환이 끝날 때까지 기다려 주세요.',
      'The sermon is being put into a Word document. Please wait.',
    ],
  },
  txt: {
    title: ['텍스트 파일을 만들고 있습니다', 'Creating the text file'],
    body: ['문서를 변환하는 동안 기다려 주세요.', 'The text file is being prepared. Please wait.'],
  },
});
