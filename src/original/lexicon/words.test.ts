import { expect, test } from 'vitest';
import { extractModuleGloss, segmentStrongsEntryText, splitLongParagraph, stripEntryHtml } from './entryText';
import { transliterationToHangul } from './koreanPhonetics';
import { firstPlaces } from './lexiconPlaces';
import { parseStrongNumber } from './strongsNumber';
import { translateGlossToKorean } from './wordByWord';

test.each([
  [['<WG1>', 'G1', 'g 1', '1G', '1 g'], 'G0001'],
  [['< H 430 >', 'WH430'], 'H0430'],
  [['G12345'], 'G12345'],
  [['G123456', 'X12', 'G-1', '<G1', ''], null],
])('reads %j as %s', (texts, number) => expect(texts.map(parseStrongNumber)).toEqual(texts.map(() => number)));

test.each([
  [
    'greek',
    'logos agapē pneuma psuchē Christos Iēsous xulon angelos Ēlias',
    '로고스 아가페 프뉴마 프수케 크리스토스 이에수스 그수로느 앙게로스 에리아스',
  ],
  ['hebrew', 'elohim Yahweh tsedaqah ruach chesed', '에로히므 이아후에흐 츠에다카흐 루아흐 헤세드'],
  ['greek', 'kai kairos koinōnia eirēnē autos Israēl', '카이 카이로스 코이노니아 에이레네 아우토스 이스라에르'],
  ['hebrew', 'adonai', '아도나이'],
])('writes %s sounds in Hangul', (language, words, sounds) =>
  expect(words.split(' ').map((word) => transliterationToHangul(word, language))).toEqual(sounds.split(' ')),
);

test.each([
  ['love of God', '사랑 ~의 하나님'],
  ['[the] Lord', '[그] 주'],
  ['to love, hope', '사랑, 소망'],
])('renders "%s" word by word', (english, korean) => expect(translateGlossToKorean(english)).toBe(korean));

test('lays a definition out by its markers and sentences', () => {
  expect(segmentStrongsEntryText('__I. first __(a) one __(B) two SYN: other (AS)').map(({ kind }) => kind)).toEqual([
    'section',
    'sub',
    'sub',
    'synopsis',
    'attribution',
  ]);
  const texts = segmentStrongsEntryText('See p.\n12 here. Two is. Three is. Four is.').map(({ text }) => text);
  expect(texts).toEqual(['See p.12 here. Two is. Three is.', 'Four is.']);
  expect(splitLongParagraph(`${'a'.repeat(150)}; ${'b'.repeat(300)}`)).toEqual([
    `${'a'.repeat(150)};`,
    'b'.repeat(300),
  ]);
});

test('reads the entry of a dictionary module', () => {
  const html = '<font color="#db25b4">사랑 [명사]</font><br/>God&#39;s ^ gift Origin: G25 ◎ one';
  expect([extractModuleGloss(html), stripEntryHtml(html)]).toEqual([
    '사랑',
    "사랑 [명사]\nGod's\n\ngift\n\nOrigin: G25\n◎ one",
  ]);
});

test("a passage in angle brackets stays in the user's dictionary", () =>
  expect(stripEntryHtml('<b>사랑</b> <요 3:16>, <a href="S:G25">25</a>에서')).toBe('사랑 <요 3:16>, 25에서'));

test('names the places of an entry in the language of the user', () => {
  const entry = { strong: 'G1656', refs: ['Mat.9.13', '1Jn.4.8', 'Luk.1.50-54', 'Rom.9.23'] };
  expect(firstPlaces(entry, 3, 'ko')).toEqual(['마태복음 9:13', '요한일서 4:8', 'Luk.1.50-54']);
  expect(firstPlaces(entry, 1, 'en')).toEqual(['Matthew 9:13']);
});
