/*
 * Checks guarded reads and writes of records against real domain databases, set up anew before
 * each test. Most cases read a row's revision, write with it, and then look at the row and at the
 * queue of pending sermon changes. The others cover how a revision is computed, the swap with a
 * query of the caller's own, and the refusal on phones.
 */
import { createHash } from 'node:crypto';
import { beforeEach, expect, test } from 'vitest';
import { fakePhoneShell } from '../../platform/testing';
import { addSermon, newInstallation } from '../testing/domainDatabases';
import { dbExec, dbQuery, dbRun } from './mobileDomainSqlite';
import {
  compareAndSwapBrowserRecord,
  insertBrowserRecordSnapshot,
  readBrowserRecordSnapshot,
  updateBrowserRecordSnapshot,
} from './recordRevisions';

beforeEach(newInstallation);

const read = (id: string) => readBrowserRecordSnapshot('sermons', 'sermons', id);
/**
 * A missing row gives an empty text, which rename rejects with a TypeError instead of returning
 * null.
 */
const revisionOf = async (id: string) => (await read(id))?.revision ?? '';
const rename = (id: string, expected: string, title: string) =>
  updateBrowserRecordSnapshot('sermons', 'sermons', id, expected, () => ({
    sql: 'UPDATE sermons SET title = ? WHERE id = ?',
    params: [title, id],
  }));
const queue = () => dbQuery('sermons', 'SELECT * FROM sermon_sync_pending');

test('a revision is the checksum of all columns with their kinds', async () => {
  await dbRun('sermons', 'INSERT INTO sermon_categories VALUES (?, ?, ?, ?)', ['c1', 'Ab', 0, 'T']);
  // Columns are sorted by name, not in table order, and text is written as the hex of its bytes:
  // 'Ab' is 41 62, so name becomes text:4162. Changing this format changes the revision of every
  // stored row.
  const text = `["halvenmoor.browser-record.v1","sermon_categories",[["created_at","text:54"],["id","text:6331"],["name","text:4162"],["priority","integer:0"]]]`;
  const snapshot = await readBrowserRecordSnapshot('sermons', 'sermon_categories', 'c1');
  expect(snapshot?.revision).toBe(createHash('sha256').update(text).digest('hex'));

  // The columns have no declared type, so SQLite keeps 1, 1.0 and '1' as integer, real and text.
  // Deleting the lowest rowid after each read lets all three rows, which share an id, have their
  // turn.
  await dbExec('sermons', "CREATE TABLE odd (id, v); INSERT INTO odd VALUES ('a', 1), ('a', 1.0), ('a', '1')");
  const seen = new Set<string>();
  for (let left = 3; left > 0; left--) {
    seen.add((await readBrowserRecordSnapshot('sermons', 'odd', 'a'))?.revision ?? '');
    await dbRun('sermons', 'DELETE FROM odd WHERE rowid = (SELECT min(rowid) FROM odd)');
  }
  expect(seen.size).toBe(3);
});

test('a change made elsewhere is never overwritten', async () => {
  await addSermon('a');
  const seen = await revisionOf('a');
  const first = await rename('a', seen, '다른 창에서');
  // The first rename changed the title and with it the checksum, so the same expected revision no
  // longer fits.
  expect(await rename('a', seen, '덮어쓰기')).toBeNull();
  expect((await read('a'))?.row.title).toBe('다른 창에서');
  const second = await rename('a', first?.revision ?? '', '둘째');
  // The queue knows the newest change and what the other side has.
  expect(await queue()).toEqual([
    { record_id: 'a', revision: second?.revision, deleted_at: null, parent_revision: seen },
  ]);
  // The form of the revision is checked before the database is opened.
  await expect(rename('a', 'not a revision', '')).rejects.toThrow(TypeError);
});

test('adds a row only under a new id, and the one that was promised', async () => {
  const insert = (id: string, values: string[]) =>
    insertBrowserRecordSnapshot(
      'sermons',
      'sermons',
      id,
      "INSERT INTO sermons (id, created_at, updated_at) VALUES (?, '', '')",
      values,
    );
  expect((await insert('a', ['a']))?.row.id).toBe('a');
  expect(await insert('a', ['a'])).toBeNull();
  // The statement adds row c while b was promised. The error undoes the transaction, so c is found
  // neither in the table nor in the queue.
  await expect(insert('b', ['c'])).rejects.toThrow('did not create the selected row');
  expect(await dbQuery('sermons', 'SELECT id FROM sermons')).toEqual([{ id: 'a' }]);
  expect((await queue()).length).toBe(1);
});

test('gives an older queue its missing column', async () => {
  await addSermon('a');
  await dbExec(
    'sermons',
    'CREATE TABLE sermon_sync_pending (record_id TEXT PRIMARY KEY NOT NULL, revision TEXT NOT NULL, deleted_at TEXT)',
  );
  // Queuing names parent_revision, which the table made above lacks, so the column has to be added
  // before the insert.
  await rename('a', await revisionOf('a'), '새');
  expect(await queue()).toHaveLength(1);
});

test('swaps only against the revision that its own query gives', async () => {
  await dbExec('idea-bank', "INSERT INTO meta VALUES ('v', '1')");
  const swap = (sql: string, expected: string | null, write = "UPDATE meta SET value = '2'") =>
    compareAndSwapBrowserRecord('idea-bank', { sql, expected }, { sql: write });
  const query = 'SELECT value AS revision FROM meta';
  expect(await swap(query, '9')).toBe(false);
  expect(await swap(query, '1')).toBe(true);
  // Null expects that no row is found. This adds a second row to meta, so the bare query below
  // finds two and is refused.
  expect(await swap(`${query} WHERE key = 'none'`, null, "INSERT INTO meta VALUES ('w', '2')")).toBe(true);
  await expect(swap(query, '2')).rejects.toThrow('identify one row');
  await expect(swap("SELECT value FROM meta WHERE key = 'none'", null)).rejects.toThrow('only a revision column');
  // The check runs with query_only on, so a query that deletes fails; the count of 2 at the end
  // shows that both rows are still there.
  await expect(swap('DELETE FROM meta RETURNING value AS revision', '2')).rejects.toThrow('readonly');
  await expect(swap(query, '')).rejects.toThrow(TypeError);
  expect(await dbQuery('idea-bank', 'SELECT count(*) AS rows FROM meta')).toEqual([{ rows: 2 }]);
});

test('refuses on phones, which have no revisions', async () => {
  fakePhoneShell();
  await expect(read('a')).rejects.toThrow('available only in browser storage');
});
