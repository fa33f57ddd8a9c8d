import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Entry } from '../../src/platform/workCopy/copyFormat';
import { CopyFolder } from './copyFolder';
import { PieceFolder } from './pieceFolder';

const disk = vi.hoisted(() => ({ hasLinks: true }));
vi.mock('node:fs/promises', async (importOriginal) => {
  const real = await importOriginal<typeof import('node:fs/promises')>();
  const link: typeof real.link = (...paths) =>
    disk.hasLinks ? real.link(...paths) : Promise.reject(Object.assign(new Error('no links here'), { code: 'EPERM' }));
  return { ...real, default: { ...real, link }, link };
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
