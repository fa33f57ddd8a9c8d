import { expect, test } from 'vitest';
import { formatVersionPassageForInsert } from './versionPassageText';

const verses = [
  { num: '5', text: ' 빛이 어두움에 ' },
  { num: '6', text: ' ' },
  { num: 0, text: '표제' },
  { num: '3:16', text: '하나님이' },
];

test.each([
  ['개역한글', '요 1:5', verses, '개역한글\n요 1:5\n\n05 빛이 어두움에\n표제\n3:16 하나님이'],
  [' ', '', verses.slice(0, 2), '05 빛이 어두움에'],
  ['개역한글', '요 1:6', verses.slice(1, 2), '개역한글\n요 1:6'],
])('copies %j %j', (version, reference, given, text) =>
  expect(formatVersionPassageForInsert(version, reference, given)).toBe(text),
);
