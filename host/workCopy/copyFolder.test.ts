import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Entry } from '../../src/platform/workCopy/copyFormat';
import { CopyFolder } from './copyFolder';
import { PieceFolder } from './pieceFolder';

const disk = vi.hoisted(() => ({ hasLinks: true, unreadable: '' }));
vi.mock('node:fs/promises', async (importOriginal) => {
  const real = await importOriginal<typeof import('node:fs/promises')>();
  const link: typeof real.link = (...paths) =>
    disk.hasLinks ? real.link(...paths) : Promise.reject(Object.assign(new Error('no links here'), { code: 'EPERM' }));
  const readFile = (path: string) =>
    path === disk.unreadable
      ? Promise.reject(Object.assign(new Error('the disk fails'), { code: 'EIO' }))
      : real.readFile(path);
  return { ...real, default: { ...real, link, readFile }, link, readFile };
});

let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-copy-'));
});
afterAll(() => rm(folder, { recursive: true }));

test.each([true, false])('what a browser had sent last can be shared (links: %s)', async (hasLinks) => {
  disk.hasLinks = hasLinks;
  const copy = await CopyFolder.open(join(folder, `work ${hasLinks}`));
  const piece = await copy.pieces.put('a long sermon');
  const entry: Entry = [[piece]];
  const commit = (browser: string, entries: [string, Entry | null][]) =>
    copy.commit({
      ...copy.head,
      browser,
      databases: { sermons: { mark: { number: 1, word: browser }, version: 1, stores: [], entries } },
    });
  await commit('here', [['one', entry]]);
  await commit('there', [['one', null]]);
  const other = join(folder, `other ${hasLinks}`);
  const [[, left] = []] = await copy.entriesLeftBy('here', 'sermons');
  await copy.pieces.shareWith(other, [...(left?.flat() ?? []), 'lost']);
  const shared = await PieceFolder.open(other);
  expect([String(await shared.read(piece)), shared.has('lost')]).toEqual(['a long sermon', false]);
});

test.each(['empty', 'half written', 'on a bad place of the disk'])(
  'a head that is %s never passes for a folder without a copy: all of it is kept',
  async (fault) => {
    const path = join(folder, `work ${fault}`);
    const copy = await CopyFolder.open(path);
    const entry: Entry = [[await copy.pieces.put('a long sermon')]];
    const database = { mark: { number: 1, word: '' }, version: 1, stores: [], entries: [['one', entry]] };
    await copy.commit({ ...copy.head, browser: 'here', databases: { sermons: database as never } });
    const head = join(path, 'head');
    const whole = await readFile(head);
    if (fault === 'empty') await writeFile(head, '');
    else if (fault === 'half written') await writeFile(head, String(whole).slice(0, 100));
    else disk.unreadable = head;

    expect((await CopyFolder.open(path)).head).toMatchObject({ isDamaged: true, databases: {} });
    const [aside = ''] = (await readdir(folder)).filter((name) => name.startsWith(`work ${fault} set aside`));
    expect(await readdir(join(folder, aside, 'pieces'))).toHaveLength(2);
  },
);
