import { afterEach, expect, test } from 'vitest';
import { forgetSearchedText } from '../bundles/bundleMemory';
import { storeResourceBundle } from '../bundles/resourceBundles';
import { addCorrectionRule, applyTextCorrections } from '../corrections';
import { textLayer } from '../passages/textLayer';
import { fnv1a64Hex } from '../passages/verseEdits';
import { searchBibleWord } from './bibleWordSearch';
import { searchQuotedVerses, searchVersesOfBible } from './installedBibleSearch';

const PSALM = ['여호와는 나의 목자시니', '내 영혼을 소생시키시고', '주께서 나와 함께 하심이라'];
let undo = () => {};
afterEach(() => undo());

test('what the reader shows is found, and what an edit or a correction replaced is not', async () => {
  const verses = PSALM.map((text, at) => ({ verse: at + 1, text }));
  await storeResourceBundle('mine', 'bible', { books: { 시편: [{ chapter: 23, verses }] } });
  const texts = new Map<string, { text: string; baseFingerprint: string }>();
  undo = textLayer.fill(async () => ({
    loadOverrides: async () => ({ verses: new Map(), texts }),
    applyTextCorrections,
  }));
  const find = async (word: string) =>
    (await searchVersesOfBible('mine', [word])).verses.map(({ verse, snippet }) => `${verse} ${snippet}`);
  expect(await find('여호와')).toEqual(['1 여호와는 나의 목자시니']);

  addCorrectionRule({ kind: 'replace', from: '여호와', to: '야훼' });
  expect([await find('야훼'), await find('여호와')]).toEqual([['1 야훼는 나의 목자시니'], []]);

  texts.set('mine|시편|23|2', { text: '내 생명을 회복시키시고', baseFingerprint: fnv1a64Hex(PSALM[1] ?? '') });
  forgetSearchedText('mine');
  expect([await find('회복'), await find('소생')]).toEqual([['2 내 생명을 회복시키시고'], []]);
});

test('a word that ends like a particle is found with every ending, beside the verses that have it alone', async () => {
  const texts = ['내 기도를 들으소서', '쉬지 말고 기도하라', '자기도 사람이라', '모든 성도의 기도'];
  const verses = texts.map((text, at) => ({ verse: at + 1, text }));
  await storeResourceBundle('endings', 'bible', { books: { 시편: [{ chapter: 1, verses }] } });
  expect((await searchVersesOfBible('endings', ['기도'])).verses.map(({ verse }) => verse)).toEqual([1, 2, 4]);
});

test('of a quotation from memory the verse with the longest part leads', async () => {
  const texts = ['오직 하나님께로 온 영을 받았으니 은혜로 주신 것들을', '너희가 은혜로 구원을 얻은 것이라'];
  const verses = texts.map((text, at) => ({ verse: at + 1, text }));
  await storeResourceBundle('quoted', 'bible', { books: { 에베소서: [{ chapter: 2, verses }] } });
  expect((await searchQuotedVerses('quoted', '은혜로 구원을 받았으니')).map(({ verse }) => verse)).toEqual([2, 1]);
});

test("verses with Strong's numbers are found in their places, also a book's first and one that begins with a number", async () => {
  const verses = ['For<WG1063> God', '<WG3588> God<WG2316> sent', 'God is<WG2076>'].map((text, at) => ({
    verse: at + 1,
    text,
  }));
  await storeResourceBundle('numbered', 'bible', { books: { 요한복음: [{ chapter: 3, verses }] } });
  const found = (await searchVersesOfBible('numbered', ['God'])).verses;
  expect(found.map(({ chapter, verse, snippet }) => `${chapter}:${verse} ${snippet}`)).toEqual([
    '3:1 For God',
    '3:2 God sent',
    '3:3 God is',
  ]);

  // The second edit was made when the blanks around the numbers were read in another way.
  const edit = (text: string, base: string) => ({ text, baseFingerprint: fnv1a64Hex(base) });
  const texts = new Map([
    ['numbered|요한복음|3|1', edit('Since God', 'For God')],
    ['numbered|요한복음|3|2', edit('He sent', ' God sent')],
  ]);
  undo = textLayer.fill(async () => ({
    loadOverrides: async () => ({ verses: new Map(), texts }),
    applyTextCorrections,
  }));
  forgetSearchedText('numbered');
  expect((await searchVersesOfBible('numbered', ['God'])).verses.map(({ snippet }) => snippet)).toEqual([
    'Since God',
    'God is',
  ]);
});

test('Greek and Hebrew are found as a keyboard types them', async () => {
  const texts = ['Ἐν ἀρχῇ ἦν ὁ λόγος', 'שָׁל֣וֹם לָכֶ֑ם', '사랑', 'thy neighbour, for ever'];
  const verses = texts.map((text, at) => ({ verse: at + 1, text }));
  await storeResourceBundle('accented', 'bible', { books: { 요한복음: [{ chapter: 1, verses }] } });
  const find = async (word: string) => {
    const [inMemory, byWord] = [await searchVersesOfBible('accented', [word]), await searchBibleWord('accented', word)];
    return [inMemory.verses, byWord.hits].map((hits) => hits.map(({ verse }) => verse));
  };
  for (const word of ['λογος', 'λόγος', 'ΛΟΓΟΣ', 'αρχη']) expect(await find(word), word).toEqual([[1], [1]]);
  expect(await find('שלום')).toEqual([[2], [2]]);
  expect(await find('사랑')).toEqual([[3], [3]]);
  for (const word of ['neighbor', 'forever']) expect(await find(word), word).toEqual([[4], [4]]);
});

test("today's wording finds that of an old Bible, below the verses that have it word for word", async () => {
  const texts = ['his mercy endureth for ever', 'love thy neighbour as thyself', 'the word endures forever'];
  const verses = texts.map((text, at) => ({ verse: at + 1, text }));
  await storeResourceBundle('old', 'bible', { books: { 시편: [{ chapter: 1, verses }] } });
  const find = async (words: string) => (await searchVersesOfBible('old', [words])).verses.map(({ verse }) => verse);
  expect(await find('endures forever')).toEqual([3, 1]);
  expect(await find('Love your neighbor as yourself')).toEqual([2]);
  expect((await searchBibleWord('old', 'endures forever')).hits.map(({ verse }) => verse)).toEqual([1, 3]);
});
