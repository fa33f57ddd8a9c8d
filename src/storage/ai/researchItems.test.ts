/*
 * Covers kept study results from three sides: finding the result inside stored values, saving,
 * importing and trashing rows in `aiDb`, and moving older rows there from `bookDb`.
 * `resetAiDatabase` runs after each test, while the migration's flag in `bookDb` outlives its
 * test, so the last test has to remove it first. Interruptions are played by letting a single
 * `flush` or `change` reject; later calls go through as usual.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { bookDb, browserGetAppMeta, browserRemoveAppMeta } from '../book/browserSqliteStore';
import {
  aiDb,
  resetAiDatabase,
  sqliteDeleteResearchItem,
  sqliteGetAllResearchItems,
  sqliteGetResearchItemsByType,
  sqliteImportResearchItems,
  sqliteRemoveDuplicateResearchItems,
  sqliteSaveResearchItem,
} from './aiDb';
import { runAiOfflineSplitMigration } from './aiSplit';
import { extractResearchPayload } from './researchPayload';

// The tests count and list whole tables, so rows left by an earlier one would change their
// results.
afterEach(resetAiDatabase);

/**
 * Puts saved items around a value: `wrapped(x, 2)` gives an item whose `data` is an item whose
 * `data` is `x`. The members `type` and `data` are what unwrapping recognises a saved item by.
 */
const wrapped = (data: unknown, levels: number): unknown =>
  levels ? { type: 'x', createdAt: 1, data: wrapped(data, levels - 1) } : data;

// With eight wrappers, `extractResearchPayload` takes off the outermost itself and its loop the
// other seven, which stays within the limit of eight. The second dictionary case has no `data`, so
// the whole record is the result, with its `type` and `title`.
test.each([
  ['passage_comparison', { comparisons: ['a', 'b'] }, ['a', 'b']],
  ['passage_comparison', [], []],
  [
    'encyclopedia',
    wrapped(JSON.stringify({ data: { term: 'x' } }), 1),
    { textData: { term: 'x' }, generatedImageUrl: null },
  ],
  ['dictionary', { type: 'dictionary', title: '은혜', data: { term: '은혜' } }, { term: '은혜' }],
  [
    'dictionary',
    { type: 'dictionary', title: '은혜', term: '은혜' },
    { type: 'dictionary', title: '은혜', term: '은혜' },
  ],
  ['analysis', wrapped({ passage: '요 3:16' }, 8), { passage: '요 3:16' }],
  ['analysis', { title: 'only a title' }, undefined],
  ['notes', { id: 1, data: { free: true } }, { free: true }],
])('finds the result of %s however it was saved', (type, stored, result) => {
  expect(extractResearchPayload(type, stored)).toEqual(result);
});

test('saving a study again updates it and takes it out of the trash', async () => {
  const id = await sqliteSaveResearchItem({ type: 'dictionary', title: '은혜', createdAt: 5, data: { term: '은혜' } });
  await sqliteDeleteResearchItem(id);
  expect(await sqliteGetAllResearchItems()).toEqual([]);
  // The title is trimmed before the search, and the search includes the trash, so this finds the
  // row deleted above and keeps its id.
  expect(await sqliteSaveResearchItem({ type: 'dictionary', title: ' 은혜 ', data: { term: 'grace' } })).toBe(id);
  const [item] = await sqliteGetResearchItemsByType('dictionary');
  expect(item).toMatchObject({ id, deletedAt: null, data: { term: 'grace' } });
  // Only a new row takes the given time, here 5; replacing a row stamps it with the present.
  expect(item?.createdAt).toBeGreaterThan(5);
  // An id that no row has yet is used as given. The empty title is stored as it is and gets its
  // placeholder only when read.
  expect(await sqliteSaveResearchItem({ id: 99, type: 'analysis', title: '', data: {} })).toBe(99);
  expect(await sqliteGetResearchItemsByType('analysis')).toMatchObject([{ id: 99, title: '제목 없음' }]);
});

test('an import adds only what is missing; duplicates go to the trash', async () => {
  const items = [
    { type: 'worldview', title: 'Grace', createdAt: 1 },
    { type: 'worldview', title: 'grace' },
  ];
  // Titles are compared exactly here, so both go in. On the second run 'Grace' is known by its
  // time 1, and 'grace', which has no time of its own, by its identical document.
  expect(await sqliteImportResearchItems(items)).toBe(2);
  expect(await sqliteImportResearchItems(items)).toBe(0);
  // Duplicates are compared without regard to case, and the newest stays: 'grace' has the time of
  // the import, 'Grace' only 1.
  expect(await sqliteRemoveDuplicateResearchItems()).toBe(1);
  expect(await sqliteGetAllResearchItems('trash')).toMatchObject([{ title: 'Grace' }]);
});

test('keeps each of the untitled items that one import gave the same time', async () => {
  const items = ['은혜', '믿음'].map((term) => ({ type: 'dictionary', createdAt: 5, data: { term } }));
  // Both have an empty title and the time 5. Only rows with ids from before the import count as
  // the same item, so the second is not taken for the first.
  expect(await sqliteImportResearchItems(items)).toBe(2);
  expect(await sqliteImportResearchItems(items)).toBe(0);
});

test('moves older results and AI searches once, also after a move that was cut off', async () => {
  await bookDb.open();
  await bookDb.script(`
    INSERT INTO research_items (type, title, created_at, deleted_at, payload_json)
      VALUES ('dictionary', 'kept', 1, NULL, '{}'), ('dictionary', 'in the trash', 2, 3, '{}');
    INSERT INTO local_research_search_history (id, channel, source, query, created_at)
      VALUES ('a', 'ai', 'hub', 'grace', 1), ('l', 'local', 'hub', 'grace', 1);`);
  // By now the rows and the flag are written to `aiDb`, but `bookDb` is still untouched.
  vi.spyOn(aiDb, 'flush').mockRejectedValueOnce(new Error('the page was closed'));
  await expect(runAiOfflineSplitMigration()).rejects.toThrow('closed');
  // Without its flag `aiDb` counts as not filled, so the next run copies again over rows that are
  // there already and must not double them.
  await aiDb.run('DELETE FROM app_meta');

  await runAiOfflineSplitMigration();
  expect((await sqliteGetAllResearchItems('all')).map(({ title }) => title)).toEqual(['in the trash', 'kept']);
  expect(aiDb.all('SELECT id FROM local_research_search_history')).toEqual([{ id: 'a' }]);
  expect(bookDb.all('SELECT id FROM local_research_search_history')).toEqual([{ id: 'l' }]);
  expect(bookDb.all('SELECT id FROM research_items')).toEqual([]);
  expect(await browserGetAppMeta('ai_offline_db_split_v1')).toBe('1');
});

test('finishes a move that was cut off before the old rows were removed, and takes nothing else away', async () => {
  const kept = "VALUES ('dictionary', 'kept', 1, NULL, '{}')";
  const fill = () =>
    bookDb.script(`INSERT INTO research_items (type, title, created_at, deleted_at, payload_json) ${kept};
      INSERT INTO local_research_search_history (id, channel, source, query, created_at) VALUES ('a', 'ai', 'hub', 'grace', 1);`);
  await bookDb.open();
  // The test before left this flag at '1', with which the migration would return at once.
  await browserRemoveAppMeta('ai_offline_db_split_v1');
  await fill();
  vi.spyOn(bookDb, 'change').mockRejectedValueOnce(new Error('the page was closed'));
  await expect(runAiOfflineSplitMigration()).rejects.toThrow('closed');
  await bookDb.script(
    "INSERT INTO research_items (type, title, created_at, payload_json) VALUES ('notes', 'of a backup', 5, '5')",
  );

  await runAiOfflineSplitMigration();
  expect((await sqliteGetAllResearchItems()).map(({ title }) => title)).toEqual(['kept']);
  expect(bookDb.all('SELECT title FROM research_items')).toEqual([{ title: 'of a backup' }]);
  expect(bookDb.all("SELECT id FROM local_research_search_history WHERE channel = 'ai'")).toEqual([]);
  expect(await browserGetAppMeta('ai_offline_db_split_v1')).toBe('1');
});
