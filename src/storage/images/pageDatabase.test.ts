import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import * as platform from '../../platform';
import { openSqlite } from '../sqlite/sqliteDatabase';
import { heardNotices } from '../testing/heardNotices';
import * as imageRecords from './imageRecords';
import { type PageDatabase, pageDatabase } from './pageDatabase';

const DELAY = 800;
let key = '';
let count = 0;
const databases: PageDatabase[] = [];
beforeEach(() => {
  key = `test-${++count}.db`;
});
afterEach(async () => {
  vi.restoreAllMocks();
  for (const db of databases.splice(0)) await db.close();
});

/** A page that opens the database; the ones before it are as good as killed. */
async function startPage(): Promise<PageDatabase> {
  const db = pageDatabase({
    key,
    name: 'The test database',
    imageDelayMs: () => DELAY,
    prepare: (db) => db.script('CREATE TABLE IF NOT EXISTS notes (id INTEGER PRIMARY KEY, text)'),
  });
  databases.push(db);
  await db.open();
  return db;
}
const add = (db: PageDatabase, text: string) => db.run('INSERT INTO notes (text) VALUES (?)', [text]);
const texts = (db: PageDatabase) =>
  db.all<{ text: string }>('SELECT text FROM notes ORDER BY id').map((row) => row.text);
const imageWrites = () => vi.spyOn(imageRecords, 'putImage');

test('a reported change survives a page that ends at once', async () => {
  const writes = imageWrites();
  const first = await startPage();
  await add(first, 'kept');
  await first.change((db) => {
    db.script('CREATE TABLE more (v)');
    db.run('INSERT INTO more VALUES (?)', ['x'.repeat(100_000)]);
  });
  await expect(
    first.change((db) => {
      db.run("INSERT INTO notes (text) VALUES ('half')");
      throw new Error('stop');
    }),
  ).rejects.toThrow('stop');
  expect(writes).toHaveBeenCalledTimes(1);

  const second = await startPage();
  expect(texts(second)).toEqual(['kept']);
  expect(second.get('SELECT length(v) AS n FROM more')).toEqual({ n: 100_000 });
  await second.script('DELETE FROM more; VACUUM');
  const third = await startPage();
  expect(third.get('PRAGMA integrity_check')).toEqual({ integrity_check: 'ok' });
  expect(texts(third)).toEqual(['kept']);
});

test('changes while a large image is copied piece by piece are in it', async () => {
  const first = await startPage();
  await first.script('CREATE TABLE pictures (bytes); INSERT INTO pictures VALUES (randomblob(9000000))');
  const stored = first.flush();
  for (const text of ['one', 'two', 'three']) {
    await platform.yieldToPage();
    await first.change((db) => {
      db.run('INSERT INTO notes (text) VALUES (?)', [text]);
      db.run('INSERT INTO pictures VALUES (randomblob(50000))');
    });
  }
  await stored;
  const second = await startPage();
  expect(second.get('PRAGMA integrity_check')).toEqual({ integrity_check: 'ok' });
  expect(texts(second)).toEqual(['one', 'two', 'three']);
});

test('a large file gets room before a change needs it, and the changes meanwhile are kept', async () => {
  const first = await startPage();
  await first.script('CREATE TABLE pictures (bytes); INSERT INTO pictures VALUES (randomblob(9000000))');
  await add(first, 'no 10000');
  await first.flush();

  const second = await startPage();
  const { file } = await second.change((db) => db);
  const { data } = file;
  expect(data.length).toBe(file.size);
  let count = 10_000;
  // Nothing here makes the file longer.
  for (; file.data === data; await platform.yieldToPage())
    await second.run('UPDATE notes SET text = ?', [`no ${++count}`]);
  expect(file.data.length).toBeGreaterThan(file.size + 2 ** 20);
  expect(second.get('PRAGMA integrity_check')).toEqual({ integrity_check: 'ok' });
  await second.flush();
  const third = await startPage();
  expect(texts(third)).toEqual([`no ${count}`]);
  const pictures = 'SELECT hex(bytes) AS bytes FROM pictures';
  expect(third.get(pictures)).toEqual(first.get(pictures));
});

test('changes during the storing of the image belong to the old and the new one', async () => {
  const first = await startPage();
  const { putImage } = imageRecords;
  let during = Promise.resolve(0);
  imageWrites().mockImplementation(async (name, bytes) => {
    during = add(first, 'during');
    await during;
    if (bytes) await putImage(name, bytes);
  });
  await add(first, 'before');
  await first.flush();
  vi.restoreAllMocks();
  expect(texts(await startPage())).toEqual(['before', 'during']);
});

test('changes stay with the old image when the page ends before the new one is stored', async () => {
  vi.spyOn(platform, 'ownDatabases').mockResolvedValue(true);
  const first = await startPage();
  imageWrites().mockImplementationOnce(async () => {
    await add(first, 'during');
    throw new Error('ended');
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await expect(first.flush()).rejects.toThrow('ended');
  await add(await startPage(), 'after');
  expect(texts(await startPage())).toEqual(['during', 'after']);
});

test('others write only before or after a transaction that pauses', async () => {
  const db = await startPage();
  await add(db, 'before');
  const slow = db.changeWithPauses(async (own) => {
    own.run("INSERT INTO notes (text) VALUES ('slow')");
    await new Promise((resolve) => setTimeout(resolve, 50));
    throw new Error('stop');
  });
  const other = new Promise((resolve) => setTimeout(resolve, 20)).then(() =>
    Promise.all([add(db, 'after'), db.flush()]),
  );
  await expect(slow).rejects.toThrow('stop');
  await other;
  expect(texts(db)).toEqual(['before', 'after']);
  expect(texts(await startPage())).toEqual(['before', 'after']);
});

test('a hundred quick changes store the image once', async () => {
  const db = await startPage();
  const writes = imageWrites();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  for (let i = 0; i < 100; i++) await add(db, `note ${i}`);
  expect(writes).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(writes).toHaveBeenCalled());
  await vi.advanceTimersByTimeAsync(10 * DELAY);
  expect(writes).toHaveBeenCalledTimes(1);
});

test('a few changes never copy a large file, and many do', async () => {
  vi.spyOn(platform, 'ownDatabases').mockResolvedValue(true);
  const first = await startPage();
  await first.script('CREATE TABLE pictures (bytes); INSERT INTO pictures VALUES (randomblob(2000000))');
  await first.flush();
  const writes = imageWrites();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  await add(first, 'one');
  const second = await startPage();
  for (const text of ['two', 'three']) await add(second, text);
  await vi.advanceTimersByTimeAsync(10 * DELAY);
  expect(writes).not.toHaveBeenCalled();
  expect(texts(await startPage())).toEqual(['one', 'two', 'three']);
  await second.script('UPDATE pictures SET bytes = randomblob(2000000)');
  await vi.waitFor(() => expect(writes).toHaveBeenCalledTimes(1));
});

test('a store that refuses writes is told once, and gets everything when there is room again', async () => {
  const told = heardNotices();
  const db = await startPage();
  const full = new DOMException('full', 'QuotaExceededError');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const writes = imageWrites().mockRejectedValue(full);
  await add(db, 'one');
  await expect(db.flush()).rejects.toBe(full);
  await expect(db.flush()).rejects.toBe(full);
  await add(db, 'two');
  expect(told).toEqual(['warning']);
  writes.mockRestore();
  await vi.waitFor(() => expect(told).toEqual(['warning', 'success']));
  const stored = await openSqlite((await imageRecords.readImage(key)).bytes);
  expect(stored.get('SELECT count(*) AS n FROM notes')).toEqual({ n: 2 });
  stored.close();
});

test('the file is stored also where no worker can start any more', async () => {
  const told = heardNotices();
  const db = await startPage();
  class WithoutScript extends EventTarget {
    postMessage(task: unknown, transfer: Transferable[]) {
      structuredClone(task, { transfer: transfer.slice(1) });
      setTimeout(() => this.dispatchEvent(new Event('error')));
    }
    terminate() {}
  }
  vi.stubGlobal('Worker', WithoutScript);
  onTestFinished(() => void vi.unstubAllGlobals());
  await add(db, 'kept');
  await db.flush();
  expect(told).toEqual([]);
  const stored = await openSqlite((await imageRecords.readImage(key)).bytes);
  expect(stored.get('SELECT text FROM notes')).toEqual({ text: 'kept' });
  stored.close();
  expect(texts(await startPage())).toEqual(['kept']);
});

test('replaces the database only by a sound file', async () => {
  const db = await startPage();
  await add(db, 'old');
  const bytes = await db.export();
  const damaged = bytes.slice();
  damaged.fill(7, 8192 + 10);
  await expect(db.import(damaged)).rejects.toMatchObject({ code: 'SQLITE_CORRUPT' });
  await expect(db.import(new TextEncoder().encode('not a database'.repeat(99)))).rejects.toThrow();
  await add(db, 'new');
  expect(texts(await startPage())).toEqual(['old', 'new']);

  await db.import(bytes);
  expect(texts(db)).toEqual(['old']);
  await add(db, 'after');
  expect(texts(await startPage())).toEqual(['old', 'after']);
});

test('a file that a restore has put there is missed when the browser has lost it', async () => {
  vi.spyOn(platform, 'ownDatabases').mockResolvedValue(true);
  const first = await startPage();
  const bytes = await first.export();
  await first.letGo();
  await imageRecords.putImage(key, { bytes, stamp: imageRecords.newStamp() });
  await first.forgetChanges();
  await startPage();
  await imageRecords.putImages([[key, null]], 'main');
  const told = heardNotices();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await startPage();
  expect(told).toEqual(['error']);
});

test('tries again after a failed opening', async () => {
  const read = vi.spyOn(imageRecords, 'readImage').mockRejectedValue(new Error('busy'));
  await expect(startPage()).rejects.toThrow('busy');
  expect(read).toHaveBeenCalledTimes(3);
  const db = databases.at(-1) as PageDatabase;
  expect(() => db.all('SELECT 1')).toThrow('The test database is not initialized.');
  read.mockRestore();
  await db.open();
  expect(texts(db)).toEqual([]);
});

type Files = Record<string, unknown>;
const scratched = (value: unknown) => (value as Uint8Array).slice().fill(7, 30_000, 34_096);

test.each([
  ['other bytes in the file', ([file = '']: string[], files: Files) => ({ [file]: scratched(files[file]) }), 'warning'],
  ['nothing for the file', ([file = '']: string[]) => ({ [file]: null }), 'warning'],
  [
    'nothing for the file and its copy',
    ([file = '', , copy = '']: string[]) => ({ [file]: null, [copy]: null }),
    'error',
  ],
  ['no file at all', (keys: string[]) => Object.fromEntries(keys.map((each) => [each, undefined])), 'error'],
])('a damaged disk gives %s: the user is told, and work goes on', async (_, damage, message) => {
  const told = heardNotices();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const first = await startPage();
  const notes = Array.from({ length: 40 }, (_, i) => `${i}`.repeat(10_000));
  await first.change((db) => {
    for (const note of notes) db.run('INSERT INTO notes (text) VALUES (?)', [note]);
  });
  await first.flush();
  await add(first, 'last');

  const store = await imageRecords.IMAGE_STORES.main.connect();
  const keys = [key, `${key} checksum`, `${key} copy`];
  const files: Files = {};
  for (const each of keys) files[each] = await store.get('files', each);
  for (const [each, value] of Object.entries(damage(keys, files)))
    await (value === undefined ? store.delete('files', each) : store.put('files', value, each));

  const second = await startPage();
  expect(texts(second)).toEqual(message === 'warning' ? [...notes, 'last'] : []);
  await add(second, 'next');
  expect(texts(await startPage()).at(-1)).toBe('next');
  expect(told).toEqual([message]);
});
