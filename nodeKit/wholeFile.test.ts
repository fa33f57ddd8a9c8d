// @vitest-environment node
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readJsonFile, writeWholeFile } from './wholeFile';

/** How often the file is still refused, as Windows does while another program has it open. */
const refusals = vi.hoisted(() => ({ left: 0 }));
vi.mock('node:fs/promises', async (load) => {
  const files = await load<typeof import('node:fs/promises')>();
  const refused =
    <Args extends unknown[], T>(run: (...args: Args) => Promise<T>) =>
    async (...args: Args) => {
      if (refusals.left-- > 0) throw Object.assign(new Error('EPERM'), { code: 'EPERM' });
      return run(...args);
    };
  return { ...files, rename: refused(files.rename), readFile: refused(files.readFile) };
});

let folder: string;
let path: string;
beforeEach(async () => {
  refusals.left = 0;
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-files-'));
  path = join(folder, 'vault.json');
  await writeFile(path, '{"books": 4}');
});
afterEach(async () => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  await rm(folder, { recursive: true });
});
const on = (platform: NodeJS.Platform) =>
  vi.stubGlobal('process', Object.create(process, { platform: { value: platform } }));

test('a file that another program has open for a moment on Windows is read and replaced', async () => {
  on('win32');
  refusals.left = 3;
  expect(await readJsonFile(path)).toEqual({ books: 4 });
  refusals.left = 3;
  await writeWholeFile(path, '{"books": 5}');
  expect([await readFile(path, 'utf8'), await readdir(folder)]).toEqual(['{"books": 5}', ['vault.json']]);
});

test.each(['win32', 'linux'] as const)('on %s a file that stays locked is no empty one', async (platform) => {
  on(platform);
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] });
  refusals.left = Number.POSITIVE_INFINITY;
  let answers: unknown[] | undefined;
  void Promise.all([readJsonFile(path), writeWholeFile(path, '{}')].map((task) => task.catch(String))).then((both) => {
    answers = both;
  });
  // The disk takes its own time between two tries.
  while (!answers) {
    await vi.advanceTimersByTimeAsync(100);
    await new Promise(setImmediate);
  }
  expect(answers).toEqual(Array(2).fill(expect.stringContaining(platform === 'win32' ? path : 'EPERM')));
  refusals.left = 0;
  expect([await readFile(path, 'utf8'), await readdir(folder)]).toEqual(['{"books": 4}', ['vault.json']]);
});

test('a missing file is empty, and a damaged one is set aside before anything is written over it', async () => {
  expect(await readJsonFile(join(folder, 'host.json'))).toBeNull();
  await writeFile(path, '{"books": [');
  const readers = [readJsonFile(path), readJsonFile(path)];
  expect([await Promise.all(readers), await readdir(folder)]).toEqual([[null, null], ['vault.unreadable.json']]);
  await writeFile(path, '');
  await readJsonFile(path);
  expect(await readFile(join(folder, 'vault.unreadable.json'), 'utf8')).toBe('{"books": [');
});
