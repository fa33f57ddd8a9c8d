// @vitest-environment node
import { expect, test } from 'vitest';
import { withMendedLetters } from './misreadings';

test.each([
  ['하나닝의 말씀 을 들으라', '하나님의 말씀을 들으라'],
  ['Alone l cannot stond in tbe rnodern world.', 'Alone I cannot stand in the modern world.'],
  ['내 주를 가까이\n하게 함은\n\n십자가 짐 갇은', '내 주를 가까이\n하게 함은\n\n십자가 짐 같은'],
  // Figures, names and sentences.
  ['1517년 10월에 사울은 3:16을 읽었다.', '1518년 10월에 바울은 3:18을 읽었다.', ''],
  ['In 1517 Calvin wrote 95 theses.', 'In 1519 Luther wrote 96 theses.', ''],
  ['은혜는 값이 없다.\n\n그러나 싸지 않다.', '은혜는 값이 없다. 그러나 싸지 않다. 이것이 복음이다.', ''],
  [
    '은혜는 깂이 없다 하고 말했다. 그는 알았다.',
    '은혜는 값이 없다 하고 말했다.',
    '은혜는 값이 없다 하고 말했다. 그는 알았다.',
  ],
])('of a page that reads %j only letters are mended', (page, answer, kept = answer) =>
  expect(withMendedLetters(page, answer)).toBe(kept || page),
);
