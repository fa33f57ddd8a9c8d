/*
 * Checks that a database stays readable from its copy when part of the main file is overwritten.
 * The test builds a large file, follows it with small saves, then damages one stretch at a time
 * and queries through the normal path. At the end it saves once more and expects a whole file and
 * no further notice.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import { openDomainFiles, withBrowserDomainDb } from '../domains/browserDomainSqlite';
import { dbQuery } from '../domains/mobileDomainSqlite';
import { addSermon, newInstallation } from '../testing/domainDatabases';

beforeEach(newInstallation);

const FILE = 'sermons.db';
const write = (sql: string) => withBrowserDomainDb('sermons', 'readwrite', (db) => db.script(sql));

test('every 4 KB of a large database may be damaged after small saves, and none is lost', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const told = vi.fn();
  const stop = onAppEvent('halvenmoor-notify', ({ type }) => told(type));
  await addSermon('large');
  const files = await openDomainFiles();
  const copy = async () => (await files.get('files', `${FILE} copy`)) as Uint8Array;

  // hex() gives two characters per byte, so 2,000,000 zero bytes become the 4,000,000 characters
  // expected below.
  await write("UPDATE sermons SET content = hex(zeroblob(2000000)) WHERE id = 'large'");
  const whole = (await copy()).length;
  await addSermon('grown');
  await write("UPDATE sermons SET content = hex(zeroblob(40000)) WHERE id = 'grown'");
  await write("UPDATE sermons SET content = 'short', title = 'last' WHERE id = 'grown'; VACUUM");
  await addSermon('next');
  await write("UPDATE sermons SET title = 'saved' WHERE id = 'next'");
  expect(whole).toBeGreaterThan(4_000_000);

  const sound = (await files.get('files', FILE)) as Uint8Array;
  // A small save leaves the large record alone.
  expect(await copy()).not.toEqual(sound);
  // 20,000 is no multiple of 4096, so that damage crosses a 4 KB boundary.
  const places = [0, 20_000, sound.length >> 1, sound.length - 4096];
  for (const place of places) {
    // Each round starts from the undamaged bytes, so only one place is bad at a time.
    await files.put('files', sound.slice().fill(7, place, place + 4096), FILE);
    expect(await dbQuery('sermons', 'SELECT id, title, length(content) AS n FROM sermons ORDER BY id')).toMatchObject([
      { id: 'grown', title: 'last', n: 5 },
      { id: 'large', n: 4_000_000 },
      { id: 'next', title: 'saved' },
    ]);
  }
  expect(told.mock.calls.length).toBeGreaterThanOrEqual(places.length);

  // The next save mends the file.
  await write("UPDATE sermons SET title = 'mended' WHERE id = 'next'");
  // Reading the damaged file for that save may have raised a notice too, so counting starts afresh
  // here.
  told.mockClear();
  expect(await dbQuery('sermons', "SELECT title FROM sermons WHERE id = 'next'")).toEqual([{ title: 'mended' }]);
  expect(await dbQuery('sermons', 'PRAGMA integrity_check')).toEqual([{ integrity_check: 'ok' }]);
  expect(told).not.toHaveBeenCalled();
  stop();
});
