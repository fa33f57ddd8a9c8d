// @vitest-environment node
import { describe, expect, it, test } from 'vitest';
import {
  bookIndexFromMyBibleNumber,
  isMyBibleNewTestamentNumber,
  looksLikeMyBibleBookNumbers,
  stripVerseMarkup,
  withoutStrongs,
  wordsWithStrongs,
} from './verseMarkup';

describe('MyBible book numbers', () => {
  it('name the 66 books and nothing between them', () => {
    const named = Array.from({ length: 800 }, (_, number) => bookIndexFromMyBibleNumber(number)).filter(Boolean);
    expect(named).toEqual(Array.from({ length: 66 }, (_, index) => index + 1));
    expect([190, 330, 470, 170, 15].map(bookIndexFromMyBibleNumber)).toEqual([17, 26, 40, null, null]);
    expect([460, 465, 470, 730, 740].map(isMyBibleNewTestamentNumber)).toEqual([false, false, true, true, false]);
  });

  it.each([
    ['a whole Bible', [10, 20, 190, 470, 730], false, true],
    ['books 1 to 66', Array.from({ length: 66 }, (_, index) => index + 1), true, false],
    ['three books alone', [10, 20, 30], false, false],
    ['three books of a database with the table of books', [10, 20, 30], true, true],
    ['a fraction', [10, 1.5, 470], false, false],
    ['nothing', [0, Number.NaN], true, false],
  ])('are recognised in %s', (_, numbers, forced, expected) => {
    expect(looksLikeMyBibleBookNumbers(numbers, forced)).toBe(expected);
  });
});

test.each([
  ['In <S>H07225</S>the', 'ot', 'In <WH7225>the'],
  ['λόγος<S>3056</S>', 'nt', 'λόγος<WG3056>'],
  ['word<s> 430, 7225 </s> <S>x</S><S></S><S>123456</S>', 'ot', 'word<WH430><WH7225>'],
  ['God<f>[1]</f> is<n class="x">note</n> <i>love</i><br/>and<pb/>light', 'nt', 'God is love and light'],
  ['a &lt;b&gt; &amp;lt; &nbsp; c', 'nt', 'a <b> < c'],
  ['내 하나님이라<S>430</S> <셀라> <i>하였도다</i>', 'ot', '내 하나님이라<WH430> <셀라> 하였도다'],
  ['  In the \n beginning H7225 ', 'ot', 'In the beginning H7225'],
] as const)('reads %j', (markup, testament, text) => expect(stripVerseMarkup(markup, testament)).toBe(text));

test('the numbers of words without a translation glue no words together, and name no other word', () => {
  const verse = 'God<WH430> created<WH853><WH1254> <WH853>the heaven<WH8064>.';
  expect(withoutStrongs(verse)).toBe('God created the heaven.');
  expect(wordsWithStrongs(verse)).toEqual([
    { word: 'God', strong: 'H430' },
    { word: 'created', strong: 'H1254' },
    { word: 'the' },
    { word: 'heaven', strong: 'H8064' },
    { word: '.' },
  ]);
  expect(wordsWithStrongs('loved<WG25> the world<WG3588><WG2889>')[2]).toEqual({ word: 'world', strong: 'G2889' });
});
