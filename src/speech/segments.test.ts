import { expect, test } from 'vitest';
import { buildPassageSpeechMap, buildProseSpeechMap, computeSegmentPauses, keepVerseRange } from './segments';

const pauses = { pauseMs: 200, sentencePauseMs: 180, clausePauseMs: 80 };
const spoken = (text: string, lang: 'ko' | 'en' | 'he' = 'en') =>
  buildPassageSpeechMap(text, lang).map(({ text, verse }) => [verse, text]);

test('verses are cut into clauses, and rest longest between each other', () => {
  const map = buildPassageSpeechMap(
    '1. In the beginning\n2. And the earth\n3. And God said, Let there be: light',
    'en',
  );
  expect(map.map(({ verse, text }) => `${verse} ${text}`)).toEqual([
    '1 In the beginning',
    '2 And the earth',
    '3 And God said',
    '3 Let there be',
    '3 light',
  ]);
  expect(computeSegmentPauses(map, pauses)).toEqual([200, 200, 80, 130]);
});

test.each([
  [
    '3:36. He that believeth\n4:1. When therefore',
    [
      [36, 'He that believeth'],
      [1, 'When therefore'],
    ],
  ],
  // A poem's verse goes over two lines.
  [
    '1 The Lord is my shepherd\nI shall not want\n2 He leads me\n3 He restores',
    [
      [1, 'The Lord is my shepherd'],
      [1, 'I shall not want'],
      [2, 'He leads me'],
      [3, 'He restores'],
    ],
  ],
  // Only the first line is numbered: every line is read, the number isn't.
  [
    '16. For God\nso loved\nthe world',
    [
      [null, 'For God'],
      [null, 'so loved'],
      [null, 'the world'],
    ],
  ],
  // A time of day is no verse 1, and neither is a number of men.
  ['10:30', [[null, '10:30']]],
  ['12,000 men', [[null, '12,000 men']]],
  // A lone bracket would never be said to its end.
  [
    '8 Bela (the same is Zoar;) and they joined in battle',
    [
      [8, 'Bela (the same is Zoar'],
      [8, 'and they joined in battle'],
    ],
  ],
  ['see 3:16, 18 and 1,000 men', [[null, 'see 3:16, 18 and 1,000 men']]],
])('reads the lines of %j', (text, segments) => expect(spoken(text)).toEqual(segments));

test('a long Korean clause takes a breath after a connective', () => {
  expect(spoken('1 하나님이 천지를 지으시고 사람을 만드시니라', 'ko')).toEqual([
    [1, '하나님이 천지를 지으시고'],
    [1, '사람을 만드시니라'],
  ]);
  expect(spoken('1 그가 부르시고 칭하시니라', 'ko')).toHaveLength(1);
});

test('prose goes in stretches of up to four clauses and 720 characters, across its paragraphs', () => {
  const sentence = `${'a'.repeat(199)}.`;
  expect(buildProseSpeechMap(Array(10).fill(sentence).join(' '), 'en').map(({ text }) => text.length)).toEqual([
    602, 602, 602, 200,
  ]);
  expect(buildProseSpeechMap('One.\n\nTwo, three. Four.\nFive. Six.', 'en').map(({ text }) => text)).toEqual([
    'One. Two, three. Four.',
    'Five. Six.',
  ]);
  expect(buildProseSpeechMap(' \n ', 'en')).toEqual([]);
});

test.each([
  [2, undefined, 'b c'],
  [2, 0, 'b c'],
  [2, 2, 'b'],
  // Nothing to read would be worse than too much.
  [7, undefined, 'a b c'],
])('keeps the verses from %i to %s', (from, to, kept) => {
  const map = buildPassageSpeechMap('1 a\n2 b\n3 c', 'en');
  expect(
    keepVerseRange(map, from, to)
      .map(({ text }) => text)
      .join(' '),
  ).toBe(kept);
});

test('a note in place of a verse is not read aloud', () => {
  const map = buildPassageSpeechMap('1. 지존자여\n2. (앞절과 동일)\n3. (없음)\n4. 여호와여', 'ko');
  expect(map.map(({ verse }) => verse)).toEqual([1, 4]);
});
