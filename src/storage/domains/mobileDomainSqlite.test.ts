/*
 * Tests the domain databases as a browser keeps them: SQLite in memory, stored as an image plus
 * the blocks changed since. The cases check that a write counts as done once it is stored, that a
 * failed or refused one leaves no trace in memory or in the store, and that listeners hear of real
 * changes alone. Each test starts from a new installation.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import * as changedBlocks from '../images/changedBlocks';
import { readImage } from '../images/imageRecords';
import { onLocalWrite } from '../images/localChanges';
import { openSqlite } from '../sqlite/sqliteDatabase';
import { addSermon, newInstallation } from '../testing/domainDatabases';
import { withBrowserDomainDb } from './browserDomainSqlite';
import { readDomainDbSnapshot } from './domainSnapshots';
import * as domain from './mobileDomainSqlite';

beforeEach(newInstallation);

const titles = async () =>
  (await domain.dbQuery('sermons', 'SELECT title FROM sermons ORDER BY id')).map((row) => row.title);

test('creates four empty databases once, and reports only real changes', async () => {
  const heard = vi.fn();
  const stop = onLocalWrite(heard);
  await domain.ensureMobileDomainDatabases();
  expect(heard).toHaveBeenCalledTimes(4);
  // In latin1 each byte becomes one character, so comparing the texts compares the files byte for
  // byte.
  const files = async () =>
    Object.values(await readDomainDbSnapshot()).map((file) => Buffer.from(file).toString('latin1'));
  const before = await files();
  // A new start runs the schema again.
  await domain.closeMobileDomainDatabases();
  await domain.ensureMobileDomainDatabases();
  expect(await files()).toEqual(before);
  // Still 4, one for each database created: running the schema again changed nothing, so nobody is
  // told.
  expect(heard).toHaveBeenCalledTimes(4);
  await addSermon('a');
  expect(heard).toHaveBeenCalledTimes(5);
  stop();
});

test('loses none of many writes at once, and stores nothing of a failed one', async () => {
  const ids = ['a', 'b', 'c', 'd'];
  // Started without waiting for each other, so each write has to build on the one before instead
  // of on the same old state.
  await Promise.all(ids.map((id) => addSermon(id)));
  await expect(addSermon('a', 'second')).rejects.toMatchObject({ code: 'SQLITE_CONSTRAINT' });
  // The UPDATE succeeds before the INSERT fails, so the unchanged titles below prove that the
  // whole script is rolled back.
  const half = "UPDATE sermons SET title = 'half'; INSERT INTO nowhere VALUES (1)";
  await expect(domain.dbExec('sermons', half)).rejects.toThrow('nowhere');
  expect(await titles()).toEqual(ids);
});

test('a save that the store refuses is taken back, and the next one is whole', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await addSermon('a');
  const before = await domain.exportAppDbBytes('sermons');
  vi.spyOn(changedBlocks, 'storeBlocks').mockRejectedValueOnce(new DOMException('full', 'QuotaExceededError'));
  // The hex text has 180,000 characters, so the refused save covers several pages of the file.
  const large = "CREATE TABLE more (v); UPDATE sermons SET title = 'refused', content = hex(zeroblob(90000))";
  await expect(domain.dbExec('sermons', large)).rejects.toThrow('full');
  expect(await domain.exportAppDbBytes('sermons')).toEqual(before);
  // This would fail if the refused `more` were still there in memory.
  await domain.dbExec('sermons', 'CREATE TABLE more (other)');
  await addSermon('b');

  // What a page finds that starts now: the image of the empty database, and the blocks since.
  const { bytes } = await changedBlocks.withStoredBlocks('sermons.db', await readImage('sermons.db', 'domains'));
  const stored = await openSqlite(bytes);
  expect(stored.all('SELECT title FROM sermons ORDER BY id')).toEqual([{ title: 'a' }, { title: 'b' }]);
  // Blocks left over from the refused save would show up here as damage.
  expect(stored.get('PRAGMA integrity_check')).toEqual({ integrity_check: 'ok' });
  stored.close();
});

test('stores nothing when the caller says so', async () => {
  await addSermon('a');
  const heard = vi.fn();
  const stop = onLocalWrite(heard);
  const refuse = () => false;
  // The callback's result, one deleted row, still comes back although the change is dropped.
  expect(await withBrowserDomainDb('sermons', 'readwrite', (db) => db.run('DELETE FROM sermons'), refuse)).toBe(1);
  expect(await titles()).toEqual(['a']);
  expect(heard).not.toHaveBeenCalled();
  stop();
});
