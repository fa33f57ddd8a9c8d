import { expect, test } from 'vitest';
import { formatStudyParagraphs } from './studyParagraphs';

const lines = (text: string, paragraphBreak: 'any-newline' | 'blank-line' = 'any-newline') =>
  formatStudyParagraphs(text, paragraphBreak).map(({ runs }) => runs.map((run) => run.text).join(''));

test.each([
  ['첫째 본문입니다. 2) 둘째 (3) 셋째', ['첫째 본문입니다.', '2) 둘째', '(3) 셋째']],
  ['소망입니다.2. 사랑', ['소망입니다.', '2. 사랑']],
  ['first - second', ['first', '- second']],
  ['서론\\n본론 (참고: 창세기 1:1)\n3.\n•', ['서론', '본론']],
  ['서론입니다. **본론** 내용, **강조**', ['서론입니다.', '본론 내용, 강조']],
  ['1. **제목** 내용', ['1. 제목 내용']],
  ['남은 ** 별표', ['남은  별표']],
  ['1. Read Psalm 23. 2. Pray.', ['1. Read Psalm 23.', '2. Pray.']],
  ['He quotes Psalm 23. \nNext', ['He quotes Psalm 23.', 'Next']],
  ['개요 1. 밤 2. 거듭남', ['개요', '1. 밤', '2. 거듭남']],
  ['소개입니다. 1. **은혜** 선물 2. **믿음** 손', ['소개입니다.', '1. 은혜 선물', '2. 믿음 손']],
])('"%s" has the paragraphs %j', (text, paragraphs) => expect(lines(text)).toEqual(paragraphs));

test.each([
  '하나님이 세상을 사랑하셨다 (요 3:16)',
  '사랑 (요 3:16, 18; 롬 5:8)',
  'as in John 3:16. Then',
  'It was in 1995. Then',
  '창세기 1:1 - 3 말씀',
  '로마서 8장, 3) 말씀',
  '이 비율은 1.5배이다',
  'He meets Jesus in John 3. He was 40. Then',
  'The temple fell in A.D. 70. Then',
  'It is named in the title of Ps. 34. It',
  '전쟁은 1950. 6. 25. 새벽에 시작되었다',
])('"%s" stays whole', (text) => expect(lines(text)).toEqual([text]));

test('headings and list items are told apart', () => {
  const text = '**서론**\n12. 첫째\n- 둘째\n1.5배이다';
  expect(formatStudyParagraphs(text, 'any-newline').map(({ kind }) => kind)).toEqual([
    'heading',
    'item',
    'item',
    'text',
  ]);
  expect(formatStudyParagraphs('앞 **굵게** 뒤', 'any-newline')[0]?.runs).toEqual([
    { text: '앞 ', bold: false },
    { text: '굵게', bold: true },
    { text: ' 뒤', bold: false },
  ]);
});

test('paragraphs that stand apart keep their own lines', () => {
  expect(lines('한 줄\n다음 줄\n\n\n새 문단', 'blank-line')).toEqual(['한 줄\n다음 줄', '새 문단']);
});
