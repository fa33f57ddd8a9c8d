import { beforeAll, expect, test } from 'vitest';
import { bookDb, initBrowserSqlite } from '../book/browserSqliteStore';
import {
  browserClearModuleIndex,
  browserInsertBibleVersesBatch,
  browserInsertDictionaryEntry,
  browserInsertFtsBibleVersesBatch,
  browserSearchBibleVersesFts,
  browserSearchBibleVersesLike,
  browserSearchDictionaryLike,
} from './moduleRows';

const verse = (number: number, text: string) => ({ resource_id: 1, book: '요한복음', chapter: 3, verse: number, text });

beforeAll(async () => {
  await initBrowserSqlite();
  await bookDb.script(
    "INSERT INTO resources (id, code, title, category) VALUES (1, 'a', 'A', 'bible'), (2, 'b', 'B', 'bible')",
  );
  await browserInsertBibleVersesBatch([
    verse(16, '하나님이 세상을 이처럼 사랑하사'),
    verse(17, 'God sent his Son'),
    verse(17, 'For God "so" loved the well-known world'),
  ]);
  await browserInsertFtsBibleVersesBatch([{ ...verse(17, 'For God "so" loved the world'), resource_code: 'a' }]);
  await browserInsertDictionaryEntry({ resource_id: 2, headword: '은혜', body: '거저 주시는 것' });
});

test.each([
  ['god WORLD', [17]],
  ['well-known', [17]],
  ['사랑 세상', [16]],
  ['그', []],
  ["'; DROP TABLE resources; --", []],
])('finds verses that contain every word of %s', async (query, verses) => {
  expect((await browserSearchBibleVersesLike(query, 'a')).map((hit) => hit.verse)).toEqual(verses);
  expect(await browserSearchBibleVersesLike(query, 'b')).toEqual([]);
});

test('marks the words that the full-text search found', async () => {
  expect(await browserSearchBibleVersesFts('world "so"')).toMatchObject([
    { resource_code: 'a', verse: 17, snippet: 'For God "…so…" loved the …world…' },
  ]);
});

test('finds dictionary entries by their headword, until the module is cleared', async () => {
  expect(await browserSearchDictionaryLike('은혜')).toEqual([
    { resource_code: 'b', headword: '은혜', snippet: '거저 주시는 것' },
  ]);
  await browserClearModuleIndex('b', 2);
  expect(await browserSearchDictionaryLike('은혜')).toEqual([]);
});
