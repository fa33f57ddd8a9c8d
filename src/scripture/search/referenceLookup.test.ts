import { openDB } from 'idb';
import { beforeEach, expect, test, vi } from 'vitest';
import {
  moduleDbClearAll,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbInsertDictionaryBatch,
  moduleDbPutBundle,
} from '../../storage';
import { readCommentary } from './readCommentary';
import { findInstalledHeadwords, getCommentsOnVerse, searchInstalledDictionaries } from './referenceLookup';

beforeEach(moduleDbClearAll);

async function addModule(code: string, category: string, entries: Record<string, string>) {
  await moduleDbPutBundle(code, category, { entries: {} });
  const rows = Object.entries(entries).map(([headword, body]) => ({ headword, body }));
  await moduleDbInsertDictionaryBatch(code, rows);
  await moduleDbEnsureDictionarySearchIndex(code);
}

test('a question finds what its words are about, each entry once', async () => {
  await addModule('a', 'dictionary', { 사랑: '하나님 사랑', 은혜: '하나님 은혜' });
  await addModule('b', 'dictionary', { 사랑: '하나님 사랑' });
  await addModule('notes', 'commentary', { 사랑: '하나님 사랑' });
  const find = async (...query: Parameters<typeof searchInstalledDictionaries>) =>
    (await searchInstalledDictionaries(...query)).map((hit) => `${hit.resource_code} ${hit.headword}`);
  expect(await find('하나님의 사랑에 대한 주석을 찾아줘')).toEqual(['a 사랑', 'b 사랑']);
  expect((await find('하나님', 'a')).sort()).toEqual(['a 사랑', 'a 은혜']);
  expect(await find('사랑', null, 1)).toEqual(['a 사랑']);
  expect(await find(' ')).toEqual([]);
});

test.each([
  ['죄를', ['죄']],
  ['선물이', ['은혜']],
  // These end like a word with a particle.
  ['하와', []],
  ['아이', []],
])('%s finds the entries %j', async (query, headwords) => {
  await addModule('words', 'dictionary', {
    죄: '하나님을 떠남',
    은혜: '하늘에서 거저 주신 선물',
    사랑: '아가서의 노래',
  });
  expect((await searchInstalledDictionaries(query, 'words')).map(({ headword }) => headword)).toEqual(headwords);
  expect(await findInstalledHeadwords(query, 'words')).toEqual(headwords);
});

test.each([
  ['창세기', 1, 1, 'first'],
  ['창세기', 1, 3, 'range, third'],
  ['창세기', 1, 4, 'range'],
  ['창세기', 1, 10, 'tenth'],
  ['창세기', 1, 30, ''],
  ['창세기', 2, 7, 'whole chapter'],
  ['창세기', 10, 1, ''],
  ['이사야', 1, 1, ''],
  ['시편', 1, 1, ''],
  ['요한복음', 3, 16, 'Gospel'],
  ['유다서', 1, 3, 'faith'],
  ['열왕기하', 2, 11, 'chariot'],
])('%s %i:%i has the comment %j', async (book, chapter, verse, comment) => {
  await addModule('notes', 'commentary', {
    '창 1:1': 'first',
    '창 1:3-5': 'range',
    '창 1:3': 'third',
    '창 1:10': 'tenth',
    '창세기 2': 'whole chapter',
    '창 2:3': 'rest',
    '사무엘상 1:1': 'Samuel',
    다른: '다시 1:1 보라',
    '1 John 3:16': 'letter',
    'John 3:16': 'Gospel',
    'Jude 3': 'faith',
    'II Kings 2:11': 'chariot',
  });
  expect((await getCommentsOnVerse('notes', book, chapter, verse)).join(', ')).toBe(comment);
});

test('a comment on the whole chapter stands before those on its verses', async () => {
  await addModule('notes', 'commentary', {
    '창 1:1': 'first',
    '창 1:3-5': 'range',
    '창세기 1': 'whole',
    '창 2:1': 'rest',
  });
  const read = (startVerse: number, endVerse: number) =>
    readCommentary('notes', { book: '창세기', chapter: 1, startVerse, endVerse });
  expect(await read(1, 4)).toBe('1장\nwhole\n\n1:1\nfirst\n\n1:3-4\nrange');
  expect(await read(3, 5)).toBe('1:3-5\nrange');
  expect(
    await readCommentary('notes', { book: '창세기', chapter: 1, startVerse: 31, endChapter: 2, endVerse: 1 }),
  ).toBe('1장\nwhole\n\n2:1\nrest');
});

test('chapters that earlier releases kept in other databases are found, without reading those through', async () => {
  vi.resetModules();
  const old = await openDB('kvcore', 1, { upgrade: (db) => void db.createObjectStore('records') });
  const verses = { 1: 'one ', 2: 'two' };
  await old.put('records', JSON.stringify({ verses }), 'commentary:jfb:GEN:1');
  await old.put('records', new Uint8Array(3), 'module');
  const list = await openDB('other', 1, {
    upgrade: (db) => void db.createObjectStore('list', { autoIncrement: true }),
  });
  await list.put('list', { resourceCode: 'Clarke Commentary', bookUsfm: 'exo', chapter: 2, verses });
  const { getCommentsOnVerse } = await import('./referenceLookup');
  expect(await getCommentsOnVerse('jfb', '창세기', 1, 2)).toEqual(['two']);
  expect(await getCommentsOnVerse('clarke', '출애굽기', 2, 0)).toEqual(['one\n\ntwo']);
  expect(await getCommentsOnVerse('jfb', '창세기', 2, 0)).toEqual([]);
  const { readCommentary } = await import('./readCommentary');
  const chapter = { book: '창세기', chapter: 1, startVerse: 1, endVerse: 31 };
  expect(await readCommentary('jfb', chapter)).toBe('1:1\none\n\n1:2\ntwo');
});

test('a commentary is read also when the other databases can not be', async () => {
  vi.resetModules();
  await addModule('notes', 'commentary', { '창 1:1': 'first' });
  const { getCommentsOnVerse } = await import('./referenceLookup');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(indexedDB, 'databases').mockRejectedValueOnce(new Error('closed'));
  expect(await getCommentsOnVerse('notes', '창세기', 1, 1)).toEqual(['first']);

  vi.spyOn(indexedDB, 'databases').mockResolvedValueOnce([{ name: 'deleted', version: 1 }]);
  expect(await getCommentsOnVerse('notes', '창세기', 1, 1)).toEqual(['first']);
  expect(await indexedDB.databases()).not.toContainEqual(expect.objectContaining({ name: 'deleted' }));
});
