import { beforeEach, expect, test } from 'vitest';
import { openSqlite } from '../sqlite/sqliteDatabase';
import { addSermon, newInstallation } from '../testing/domainDatabases';
import { dumpAppDb, restoreAppDb, validateAppDbPayload } from './domainPayloads';
import * as snapshots from './domainSnapshots';
import { dbQuery, dbRun, ensureMobileDomainDatabases } from './mobileDomainSqlite';
import { listPendingBrowserSermonChanges, setBrowserSermonTrashState } from './sermonQueue';

beforeEach(newInstallation);

/** As a backup file carries it. */
const asJson = (payload: object) =>
  JSON.parse(JSON.stringify(payload, (_key, value) => (value instanceof Uint8Array ? [...value] : value)));
const ids = async () => (await dbQuery('sermons', 'SELECT id FROM sermons')).map((row) => row.id);

test('restores sermons with their queue into a new installation, and an old backup over a used one', async () => {
  const empty = asJson(await dumpAppDb('sermons'));
  await addSermon('a');
  await setBrowserSermonTrashState('a', true);
  const backup = asJson(await dumpAppDb('sermons'));
  expect(Object.keys(backup)).toContain('sermon_sync_pending');

  await newInstallation();
  await restoreAppDb('sermons', backup);
  expect(await ids()).toEqual(['a']);
  expect(await listPendingBrowserSermonChanges()).toHaveLength(1);

  await restoreAppDb('sermons', empty);
  expect([await ids(), await listPendingBrowserSermonChanges()]).toEqual([[], []]);
});

test('brings bytes back, and changes nothing when a row is refused', async () => {
  await dbRun('idea-bank', 'INSERT INTO blobs VALUES (?, ?)', ['b', new Uint8Array([1, 2, 255])]);
  const backup = asJson(await dumpAppDb('idea-bank'));
  await restoreAppDb('idea-bank', backup);
  expect(await dbQuery('idea-bank', 'SELECT data FROM blobs')).toEqual([{ data: new Uint8Array([1, 2, 255]) }]);
  await expect(restoreAppDb('idea-bank', { ...backup, items: [{ id: 'no json' }] })).rejects.toThrow('NOT NULL');
  expect(await dbQuery('idea-bank', 'SELECT id FROM blobs')).toEqual([{ id: 'b' }]);
});

test.each([
  [null, '데이터 형식'],
  [{ items: [], meta: [] }, '테이블 구성'],
  [{ items: [], meta: [], blobs: [], constructor: [] }, '테이블 구성'],
  [{ items: {}, meta: [], blobs: [] }, 'items 테이블 데이터'],
  [{ items: [1], meta: [], blobs: [] }, '행 형식'],
  [{ items: [{ '"; DROP TABLE items; --': 1 }], meta: [], blobs: [] }, '알 수 없는'],
  [{ items: [{ json: [1, 2] }], meta: [], blobs: [] }, '배열 값'],
  [{ items: [], meta: [], blobs: [{ data: [256] }] }, '배열 값'],
  [{ items: [{ json: new Uint8Array(1) }], meta: [], blobs: [] }, '이진 데이터'],
  [{ items: [{ json: {} }], meta: [], blobs: [] }, '값 형식'],
  [{ items: [{ year: Number.POSITIVE_INFINITY }], meta: [], blobs: [] }, '숫자 값'],
])('refuses the payload %o', async (payload, message) => {
  await expect(validateAppDbPayload('idea-bank', payload)).rejects.toThrow(message);
});

test('moves all databases to another device', async () => {
  await ensureMobileDomainDatabases();
  await addSermon('a');
  const snapshot = await snapshots.readDomainDbSnapshot();
  await newInstallation();
  await addSermon('b');
  await snapshots.replaceDomainDbSnapshot({ sermons: snapshot.sermons });
  expect(await ids()).toEqual(['a']);
});

test('databases of equal content are known, whatever their bytes, and so is one without any', async () => {
  await ensureMobileDomainDatabases();
  await dbRun('sermons', "INSERT INTO sermon_categories VALUES ('c', '절기', 0, '2026-01-01')");
  const read = async () => (await snapshots.readDomainDbSnapshot(['sermons'])).sermons;
  const categories = ['["sermon_categories","c","절기"]'];
  expect(await snapshots.contentOfSqlite(await read())).toEqual({ sum: null, categories });
  await addSermon('a');
  const before = await read();
  const content = await snapshots.contentOfSqlite(before);
  await dbRun('sermons', "UPDATE sermons SET content = 'b'");
  expect((await snapshots.contentOfSqlite(await read())).sum).not.toBe(content.sum);

  await dbRun('sermons', 'DELETE FROM sermons');
  await addSermon('a');
  await dbRun('sermons', "UPDATE sermon_categories SET created_at = '2026-02-02'");
  const after = await read();
  expect(after).not.toEqual(before);
  expect(await snapshots.contentOfSqlite(after)).toEqual(content);
});

test('checks files of other devices before they are used', async () => {
  await addSermon('a');
  const { sermons } = await snapshots.readDomainDbSnapshot();
  const damaged = sermons.slice().fill(7, 8192, 12000);
  const other = await openSqlite();
  other.script('CREATE TABLE other (a)');
  await snapshots.validateSqliteBytes('sermons', sermons);
  await snapshots.validateSqliteBytes('sermons', new Uint8Array());
  for (const bytes of [sermons.slice(0, 99), new Uint8Array(200), damaged, other.export()])
    await expect(snapshots.validateSqliteBytes('sermons', bytes)).rejects.toMatchObject({
      code: 'SYNC_ENTRY_INVALID',
      message: 'invalid sqlite entry: sermons',
    });
});
