import { textTable } from '../textTable';

export const bookPagesTexts = textTable({
  body: [
    '본문 (고친 내용은 칸을 벗어나면 저장되고, 검색에도 쓰입니다)',
    'Text (corrections are saved when you leave the field, and used by the search)',
  ],
  earlier: ['이전 본문 {count}개', '{count earlier text|earlier texts}'],
  useAgain: ['이 본문으로 되돌리기', 'Use this text again'],
  noText: [
    '이 책에는 아직 읽은 본문이 없습니다. 처음 검색할 때 읽으며, 스캔한 그림으로만 된 책은 읽을 수 없습니다.',
    'No text of this book was read yet. That happens at its first search; a book of scanned pictures has none.',
  ],
});
