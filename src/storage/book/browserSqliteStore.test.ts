/*
 * Runs the browser's `book.db` through its small records, the table preview, the factory reset and
 * the import of an older file. The tests share one database and depend on their order: the preview
 * reads the record that the first test leaves behind.
 */
import { beforeAll, expect, test } from 'vitest';
import { withStoredBlocks } from '../images/changedBlocks';
import { readImage } from '../images/imageRecords';
import { openSqlite } from '../sqlite/sqliteDatabase';
import {
  bookDb,
  browserFactoryReset,
  browserGetAppMeta,
  browserGetTablePreview,
  browserImportDbBytes,
  browserListAppMetaKeys,
  browserRemoveAppMeta,
  browserSetAppMeta,
  initBrowserSqlite,
} from './browserSqliteStore';

beforeAll(initBrowserSqlite);

test('keeps small records by key', async () => {
  await browserSetAppMeta('module_a', 'one');
  await browserSetAppMeta('module_a', 'two');
  await browserSetAppMeta('moduleXb', 'three');
  expect(await browserGetAppMeta('module_a')).toBe('two');
  // The underscore in the prefix stands for any character, as in SQL's LIKE, so 'moduleXb' is
  // found too. It comes first because 'X' sorts before '_'.
  expect(await browserListAppMetaKeys('module_')).toEqual(['moduleXb', 'module_a']);
  await browserRemoveAppMeta('module_a');
  // Opens a second database from the stored image instead of asking `bookDb`, which shows that the
  // removal reached storage and not just memory.
  const stored = await openSqlite((await withStoredBlocks('book.db', await readImage('book.db'))).bytes);
  expect(stored.all('SELECT key FROM app_meta')).toEqual([{ key: 'moduleXb' }]);
  stored.close();
});

test('shows only tables that exist', async () => {
  // The name is trimmed, and a limit of 0 still gives a row.
  expect(await browserGetTablePreview(' app_meta ', 0)).toEqual([{ key: 'moduleXb', value: 'three' }]);
  await expect(browserGetTablePreview('app_meta; DROP TABLE app_meta')).rejects.toThrow('Invalid table name');
});

test('the factory reset leaves the word lists and nothing else, also where a table is missing', async () => {
  // The chunk names a book that has no row of its own, so the reset has to empty the table itself
  // rather than go by the books.
  await bookDb.script(`
    DROP TABLE fts_commentary;
    INSERT INTO local_research_search_history (id, channel, source, query, created_at) VALUES ('l', 'local', 'hub', 'x', 1);
    INSERT INTO user_dictionary (word) VALUES ('은혜');
    INSERT INTO research_search_chunks
      (id, book_id, source_title, page_start, page_end, paragraph_index, raw_text, clean_text, created_at, updated_at)
      VALUES ('c', 'd', 't', 1, 1, 1, 'text of a deleted book', '', 1, 1);`);
  await browserFactoryReset();
  // The table's name is compared along with the count so that a failure tells which table it was.
  for (const table of ['research_search_chunks', 'local_research_search_history', 'app_meta'])
    expect([table, bookDb.get(`SELECT count(*) AS n FROM ${table}`)]).toEqual([table, { n: 0 }]);
  expect(bookDb.get('SELECT word FROM user_dictionary')).toEqual({ word: '은혜' });
});

test('brings the file of an older release up to date', async () => {
  const old = await openSqlite();
  // Both tables lack `deleted_at`, and the searches also lack `updated_at`; the import has to add
  // them.
  old.script(`
    CREATE TABLE research_items (id INTEGER PRIMARY KEY AUTOINCREMENT, type TEXT NOT NULL, title TEXT NOT NULL,
      created_at INTEGER NOT NULL, payload_json TEXT NOT NULL);
    INSERT INTO research_items VALUES (1, 'dictionary', '은혜', 5, '{}');
    CREATE TABLE local_research_search_history (id TEXT PRIMARY KEY, channel TEXT NOT NULL, source TEXT NOT NULL,
      query TEXT NOT NULL, research_mode TEXT, ref_tab TEXT, resource_code TEXT, result_count INTEGER,
      created_at INTEGER NOT NULL);`);
  await browserImportDbBytes(old.export());
  old.close();
  expect(bookDb.get('SELECT title, deleted_at FROM research_items')).toEqual({ title: '은혜', deleted_at: null });
  // An empty list is proof enough here and below: selecting a column that does not exist would
  // throw.
  expect(bookDb.all('SELECT updated_at FROM local_research_search_history')).toEqual([]);
  expect(bookDb.all('SELECT module_id, copyright_notice FROM resources')).toEqual([]);
  expect(bookDb.all('SELECT deleted_at, ocr_status FROM imported_documents')).toEqual([]);
});
