import { afterEach, expect, test } from 'vitest';
import {
  chooseReadAloudText,
  chooseReadAloudTextForExport,
  looksTranslated,
  normalizeReadableLines,
} from './shownText';

const KOREAN = '태초에 하나님이 천지를 창조하시니라. 땅이 혼돈하고 공허하며 흑암이 깊음 위에 있더라.';
const ENGLISH = 'In the beginning God created the heaven and the earth, and the earth was without form, and void.';
const SPANISH = 'En el principio creó Dios los cielos y la tierra, y la tierra estaba desordenada y vacía.';

afterEach(() => {
  document.documentElement.className = '';
});

test.each([
  [KOREAN, ENGLISH, true],
  [ENGLISH, SPANISH, true],
  [ENGLISH, `  ${ENGLISH}\n`, false],
  [ENGLISH, ENGLISH.slice(60), false],
  [ENGLISH, '', false],
])('tells a translation from the same text', (given, shown, expected) =>
  expect(looksTranslated(given, shown)).toBe(expected),
);

test('what is on screen is read, unless it is only a part', () => {
  expect(chooseReadAloudText(KOREAN, ENGLISH)).toBe(ENGLISH);
  expect(chooseReadAloudText(ENGLISH, ENGLISH.slice(60))).toBe(ENGLISH);
  expect(chooseReadAloudText(ENGLISH, null)).toBe(ENGLISH);
  expect(chooseReadAloudText(' ', ENGLISH)).toBe(ENGLISH);
});

test('an export of a translated page also takes a translation that is shown in part', () => {
  const part = '창조하시니라 땅이 혼돈하고';
  expect(chooseReadAloudTextForExport(KOREAN, part)).toBe(KOREAN);
  document.documentElement.className = 'translated-ltr';
  expect(chooseReadAloudTextForExport(ENGLISH, part)).toBe(part);
  expect(chooseReadAloudTextForExport(KOREAN, '')).toBe(KOREAN);
});

test('lines without words are dropped', () => {
  expect(normalizeReadableLines(' a \t b\r\n\n  c ')).toBe('a b\nc');
});
