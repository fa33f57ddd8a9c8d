/*
 * Runs the phone's databases against a fake phone whose own SQLite can be broken and repaired
 * through `isBroken`. While it is broken the app works on a file, and once it is repaired the
 * changes in that file have to come together with what the phone's SQLite holds. Most cases
 * therefore restart the app several times: `startApp` loads the modules anew, while `phone` keeps
 * its databases and files from one start to the next. A change made between two starts has to be
 * awaited, or it may not be stored yet.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fakePhoneDatabases } from '../testing/fakePhoneDatabases';

let phone: ReturnType<typeof fakePhoneDatabases>;
beforeEach(() => {
  phone = fakePhoneDatabases();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/** The app as it starts anew, with nothing in memory. */
async function startApp() {
  // Without this the imports below would return the modules already loaded, with their open
  // databases and whatever else they hold in memory.
  vi.resetModules();
  const [domain, payloads, snapshots] = await Promise.all([
    import('./mobileDomainSqlite'),
    import('./domainPayloads'),
    import('./domainSnapshots'),
  ]);
  const { dbQuery, dbRun } = domain;
  return {
    ...domain,
    ...payloads,
    ...snapshots,
    // The title repeats the time, so `sermons()` shows which version of a sermon has won.
    add: (id: string, updated = 'T1') =>
      dbRun('sermons', 'INSERT OR REPLACE INTO sermons (id, title, created_at, updated_at) VALUES (?, ?, ?, ?)', [
        id,
        updated,
        updated,
        updated,
      ]),
    remove: (id: string) => dbRun('sermons', 'DELETE FROM sermons WHERE id = ?', [id]),
    sermons: async () =>
      Object.fromEntries(
        (await dbQuery('sermons', 'SELECT id, title FROM sermons ORDER BY id')).map((row) => [row.id, row.title]),
      ),
  };
}
const [OLD, NEW] = ['2026-01-01', '2026-02-01'];

// A mistake in the SQL must not pass for a failure of the phone's SQLite, or the app would go over
// to the file for no reason.
test('an error in a statement goes to the caller and moves nothing', async () => {
  const app = await startApp();
  await app.add('a');
  const again = "INSERT INTO sermons (id, created_at, updated_at) VALUES ('a', '', '')";
  await expect(app.dbRun('sermons', again)).rejects.toThrow('UNIQUE');
  await expect(app.dbQuery('sermons', 'SELECT nothing')).rejects.toThrow('nothing');
  expect(await app.sermons()).toEqual({ a: 'T1' });
  // Looks into the phone's own database directly, past the app, to see that the work is still
  // there.
  expect(phone.databases.get('halvenmoor-sermons')?.all('SELECT id FROM sermons')).toEqual([{ id: 'a' }]);
});

test("goes on in files while the phone's SQLite fails, and brings everything together later", async () => {
  let app = await startApp();
  await Promise.all([app.add('edited here', OLD), app.add('edited there', OLD), app.add('deleted', OLD)]);

  app = await startApp(); // Copies the phone's database into the file.
  await app.ensureMobileDomainDatabases();
  // This and the next change reach the phone's SQLite but not the file, which still has all three
  // sermons as they were at the start.
  await app.remove('deleted');
  await app.add('edited there', NEW);
  phone.isBroken = true;
  // 'deleted' is back for now, because the app reads the file from here on.
  expect(Object.keys(await app.sermons())).toEqual(['deleted', 'edited here', 'edited there']);
  // The first write to the file also copies its former state to the mirror, the base for telling
  // later what has changed on which side.
  await app.add('edited here', NEW);
  await app.add('new', NEW);

  app = await startApp(); // Still broken.
  expect(Object.keys(await app.sermons())).toContain('new');

  phone.isBroken = false;
  app = await startApp();
  // 'deleted' stays away: the file still has it, but unchanged since the mirror, so the deletion
  // in the phone's SQLite counts. Each edit survives from the side that made it.
  const together = { 'edited here': NEW, 'edited there': NEW, new: NEW };
  expect(await app.sermons()).toEqual(together);
  // The file has it all too, and is not merged again.
  await app.remove('new');
  // The removal of 'new' went to the phone's SQLite alone, so the file still shows it. Nothing is
  // written to the file this time, so after the repair the removal holds.
  phone.isBroken = true;
  app = await startApp();
  expect(await app.sermons()).toEqual(together);
  phone.isBroken = false;
  app = await startApp();
  expect(Object.keys(await app.sermons())).toEqual(['edited here', 'edited there']);
});

test("a category keeps the name that it got while the phone's SQLite failed", async () => {
  let app = await startApp();
  const rename = (name: string, id: string) =>
    app.dbRun('sermons', 'UPDATE sermon_categories SET name = ? WHERE id = ?', [name, id]);
  // Neither rename changes a time, so the names have to be compared with the mirror. There 'a'
  // differs in the file and takes the file's name, while 'b' is the same in both and keeps the
  // name from the phone's SQLite.
  const insert = 'INSERT INTO sermon_categories (id, name, created_at) VALUES (?, ?, ?)';
  for (const id of ['a', 'b']) await app.dbRun('sermons', insert, [id, id, OLD]);
  app = await startApp(); // Copies the phone's database into the file.
  await rename('renamed before', 'b');
  phone.isBroken = true;
  await rename('renamed meanwhile', 'a');
  phone.isBroken = false;
  app = await startApp();
  const names = await app.dbQuery('sermons', 'SELECT name FROM sermon_categories ORDER BY id');
  expect(names.map(({ name }) => name)).toEqual(['renamed meanwhile', 'renamed before']);
});

// At 0 the file is empty, which reads like a missing one, but the mark for fallback changes tells
// that there should be one. At 0.5 there are bytes, but no whole database. Both must end in the
// same renaming.
test.each([0, 0.5])(
  'a file of the phone that was cut off at %s is kept, and bars nobody from the rest',
  async (share) => {
    const errors = vi.spyOn(console, 'error').mockReturnValue();
    await (await startApp()).add('a');
    phone.isBroken = true;
    await (await startApp()).add('b');
    const [path = '', file = ''] = [...phone.files].find(([name]) => name.endsWith('sermons.db')) ?? [];
    phone.files.set(path, file.slice(0, file.length * share));
    const app = await startApp();
    // 'a' is still in the phone's SQLite, which can't be reached now, and 'b' was in the damaged
    // file.
    expect(await app.sermons()).toEqual({});
    await app.add('c');
    // The new name ends in the current time, so just its beginning is compared.
    expect([...phone.files.keys()]).toContainEqual(expect.stringContaining(`${path}.unreadable`));
    expect(errors).toHaveBeenCalledWith('[storage] sermons is lost', expect.stringContaining(path));
    phone.isBroken = false;
    expect(Object.keys(await (await startApp()).sermons())).toEqual(['a', 'c']);
  },
);

test('a damaged copy of the former file keeps no work out of the database of the phone', async () => {
  await (await startApp()).add('a');
  phone.isBroken = true;
  await (await startApp()).add('b');
  // In base64, 4,000 characters hold 3,000 bytes, too few for a database with 4,096-byte pages.
  // The mirror then counts as empty, so no sermon looks deleted and both stay.
  for (const [name, file] of phone.files) if (name.endsWith('.mirror')) phone.files.set(name, file.slice(0, 4000));
  phone.isBroken = false;
  expect(Object.keys(await (await startApp()).sermons())).toEqual(['a', 'b']);
});

test.each([false, true])('restores a backup whole or not at all (in files: %s)', async (isBroken) => {
  phone.isBroken = isBroken;
  const app = await startApp();
  await app.add('a');
  await app.dbRun('idea-bank', 'INSERT INTO blobs VALUES (?, ?)', ['b', new Uint8Array([1, 255])]);
  const sermons = await app.dumpAppDb('sermons');
  // The backup also brings rows for the two queue tables, and the restore has to succeed with
  // them.
  const queue = { sermon_sync_pending: [{ record_id: 'a', revision: 'x' }], sermon_sync_remote: [] };
  await app.remove('a');
  await app.restoreAppDb('sermons', { ...sermons, ...queue });
  expect(await app.sermons()).toEqual({ a: 'T1' });
  // Lacks the required times, so the insert fails after the restore has begun; 'a' must still be
  // there afterwards.
  const broken = [{ id: 'b' }];
  await expect(app.restoreAppDb('sermons', { ...sermons, sermons: broken })).rejects.toThrow('NOT NULL');
  expect(await app.sermons()).toEqual({ a: 'T1' });

  const ideas = await app.dumpAppDb('idea-bank');
  // JSON turns the bytes 1 and 255 into an object with the keys 0 and 1. The replacement makes it
  // a plain list, which the restore has to turn back into bytes.
  await app.restoreAppDb('idea-bank', JSON.parse(JSON.stringify(ideas).replace('{"0":1,"1":255}', '[1,255]')));
  expect(await app.dbQuery('idea-bank', 'SELECT data FROM blobs')).toEqual([{ data: new Uint8Array([1, 255]) }]);
});

test('gives equal files for equal rows, and takes over files of a desktop', async () => {
  const app = await startApp();
  await app.add('a');
  const { sermons } = await app.readDomainDbSnapshot();
  await app.remove('a');
  await app.replaceDomainDbSnapshot({ sermons });
  expect(await app.sermons()).toEqual({ a: 'T1' });
  // The row was deleted and put back in between, yet the file is the same byte for byte, as a
  // comparison by checksum needs.
  expect(Buffer.from((await app.readDomainDbSnapshot()).sermons).equals(sermons)).toBe(true);
  // A file without bytes stands for an empty database, not for one to leave alone.
  await app.replaceDomainDbSnapshot({ sermons: new Uint8Array() });
  expect(await app.sermons()).toEqual({});

  const { openSqlite } = await import('../sqlite/sqliteDatabase');
  const desktop = await openSqlite(sermons);
  // The additional sync table of a desktop is accepted, but an unknown column in `sermons` is
  // refused with a code that asks for an update of the app.
  desktop.script('CREATE TABLE sermon_sync_remote (id TEXT PRIMARY KEY, revision TEXT NOT NULL)');
  await app.validateSqliteBytes('sermons', desktop.export());
  desktop.script('ALTER TABLE sermons ADD COLUMN from_the_future');
  await expect(app.validateSqliteBytes('sermons', desktop.export())).rejects.toMatchObject({
    code: 'SYNC_APP_UPDATE_REQUIRED',
  });
});
