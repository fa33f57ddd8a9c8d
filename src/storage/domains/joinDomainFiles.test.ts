/*
 * Builds small databases in memory, joins them with `joinDomainFiles` and reads the result back
 * with SQL. Every case has three files: what both sides had before, this device's own, and the
 * others', into which the join writes. The helpers give the files the marks that the join goes by:
 * a photo id inside a note's JSON, a `deleted_at` for the trash, and a row in
 * `sermon_sync_pending` for a sermon erased for good.
 */
import { expect, test } from 'vitest';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import { domainDbSchemaSql } from './domainSchemas';
import { joinDomainFiles } from './joinDomainFiles';
import { ensureSermonSyncPendingTable, ensureSermonSyncTables } from './sermonSyncTables';

async function fileOf(name: 'sermons' | 'idea-bank', write: (db: SqliteDatabase) => void) {
  const db = await openSqlite();
  db.script(domainDbSchemaSql(name));
  write(db);
  const bytes = db.export();
  db.close();
  return bytes;
}

/**
 * Gives the first column of each row, so a query here should select just one.
 */
async function read(file: Uint8Array | null, sql: string) {
  const db = await openSqlite(file ?? new Uint8Array());
  const values = db.all(sql).map((row) => Object.values(row)[0]);
  db.close();
  return values;
}

/**
 * The photo's id has to stand in the note's JSON, because the join finds the media of a note by
 * searching that text for blob ids.
 */
const note = (db: SqliteDatabase, id: string) => {
  db.run('INSERT INTO items (id, json) VALUES (?, ?)', [
    id,
    JSON.stringify({ id, images: [{ blobId: `photo ${id}` }] }),
  ]);
  db.run('INSERT INTO blobs VALUES (?, ?)', [`photo ${id}`, Uint8Array.of(1)]);
};

test('notes travel with their photos, and go with them', async () => {
  const notes = (...ids: string[]) =>
    fileOf('idea-bank', (db) => {
      for (const id of ids) note(db, id);
    });
  // 'here' is new in `own` and gets added; 'deleted here' was in `before` but is missing from
  // `own`, so it leaves the others' file with its photo. 'deleted there' is unchanged since
  // `before`, so its absence from `others` stands.
  const { file, isDoubled } = await joinDomainFiles({
    name: 'idea-bank',
    before: await notes('old', 'deleted here', 'deleted there'),
    own: await notes('old', 'deleted there', 'here'),
    others: await notes('old', 'deleted here', 'there'),
    state: 'newer',
  });
  expect(await read(file, 'SELECT id FROM items ORDER BY id')).toEqual(['here', 'old', 'there']);
  expect(await read(file, 'SELECT id FROM blobs ORDER BY id')).toEqual(['photo here', 'photo old', 'photo there']);
  expect(isDoubled).toBe(false);
});

const DAY = '2026-01-04';
/**
 * An id that starts with 'trashed' gets a `deleted_at` but stays a row; an `erased` id has no
 * sermon row at all, just its entry in the queue.
 */
const sermons = (ids: readonly string[], erased: readonly string[] = []) =>
  fileOf('sermons', (db) => {
    ensureSermonSyncTables(db);
    for (const id of ids)
      db.run('INSERT INTO sermons (id, title, created_at, updated_at, deleted_at) VALUES (?, ?, ?, ?, ?)', [
        ...[id, id, DAY, DAY],
        id.startsWith('trashed') ? DAY : null,
      ]);
    for (const id of erased) db.run('INSERT INTO sermon_sync_pending VALUES (?, ?, ?, NULL)', [id, 'r', DAY]);
  });

/** An older release has gone back to a time before the sermons that are `kept` here. */
async function joinedWith(...kept: string[]) {
  // Each side lacks two sermons that both had, and its queue names one of them. The queue entry is
  // the sole difference between 'erased' and 'missing'.
  const both = ['a', 'erased there', 'missing there', 'erased here', 'missing here', ...kept];
  const { file } = await joinDomainFiles({
    name: 'sermons',
    before: await sermons(both),
    own: await sermons(['a', 'erased there', 'missing there', ...kept], ['erased here']),
    others: await sermons(['a', 'erased here', 'missing here'], ['erased there']),
    state: 'unsure',
  });
  return file;
}

test('a sermon is gone only where somebody has emptied the trash, whatever an older release has gone back to', async () => {
  const file = await joinedWith();
  // 'missing there' is put back from `own`, and 'missing here' simply stays in the others' file.
  expect(await read(file, 'SELECT id FROM sermons ORDER BY id')).toEqual(['a', 'missing here', 'missing there']);
  // Whoever gets it from here must know too.
  expect(await read(file, 'SELECT record_id FROM sermon_sync_pending ORDER BY record_id')).toEqual([
    'erased here',
    'erased there',
  ]);
});

test('what lies in the trash stays there beside the others', async () => {
  const file = await joinedWith('trashed');
  expect(await read(file, 'SELECT id FROM sermons ORDER BY id')).toEqual([
    'a',
    'missing here',
    'missing there',
    'trashed',
  ]);
});

test('a sermon in the trash stays there, though an older release has gone back to a time before it', async () => {
  const before = await sermons(['trashed']);
  const { file } = await joinDomainFiles({
    name: 'sermons',
    before,
    own: before,
    others: await sermons([]),
    state: 'unsure',
  });
  expect(await read(file, 'SELECT id FROM sermons')).toEqual(['trashed']);
});

test.each([
  ['restores a backup and writes on in the same sermon', ensureSermonSyncTables, ['처음. 다시.', '처음. 저녁에.']],
  ['changes a sentence', ensureSermonSyncPendingTable, ['처음. 다시.']],
])('another computer with an earlier release %s', async (_, prepare, expected) => {
  // `own` is also passed as `before`, so the others' text is the one change. With
  // `ensureSermonSyncTables` their file has `sermon_sync_remote` while `before` lacks it, which
  // the join takes for a restored backup: it then keeps both texts.
  const sermon = (content: string, time: string, prepare = ensureSermonSyncPendingTable) =>
    fileOf('sermons', (db) => {
      prepare(db);
      db.run('INSERT INTO sermons (id, content, created_at, updated_at) VALUES (?, ?, ?, ?)', [
        'a',
        content,
        DAY,
        time,
      ]);
    });
  const own = await sermon('처음. 저녁에.', '2026-01-05');
  const others = await sermon('처음. 다시.', '2026-01-06', prepare);
  const { file } = await joinDomainFiles({ name: 'sermons', own, others, before: own, state: 'unsure' });
  // A null `file` means that the others' file needs no change, so that one is read instead.
  expect(await read(file ?? others, 'SELECT content FROM sermons ORDER BY id')).toEqual(expected);
});
