// @vitest-environment node
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, posix, win32 } from 'node:path';
import { expect, test, vi } from 'vitest';
import { findPdfs, isInside } from './folders';

vi.mock('node:fs/promises', async (load) => {
  const files = await load<typeof import('node:fs/promises')>();
  const stat = async (path: string) => {
    if (path.endsWith('locked.pdf')) throw new Error('EIO: i/o error');
    return files.stat(path);
  };
  return { ...files, stat };
});

test('a PDF that the drive does not give at the moment counts as unread, not as gone', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'halvenmoor-folders-'));
  for (const name of ['locked.pdf', 'open.pdf']) writeFileSync(join(folder, name), '%PDF');
  const { found, unread } = await findPdfs(folder);
  expect([found.map(({ filename }) => filename), unread]).toEqual([['open.pdf'], [join(folder, 'locked.pdf')]]);
  rmSync(folder, { recursive: true });
});

test('deleted files of a whole Windows drive are no books', async () => {
  const drive = mkdtempSync(join(tmpdir(), 'halvenmoor-folders-'));
  for (const name of ['$RECYCLE.BIN', 'System Volume Information', '책']) {
    mkdirSync(join(drive, name));
    writeFileSync(join(drive, name, `${name}.pdf`), '%PDF');
  }
  expect((await findPdfs(drive)).found.map(({ filename }) => filename)).toEqual(['책.pdf']);
  rmSync(drive, { recursive: true });
});

test.each([
  [win32, 'D:\\', 'D:\\책\\a.pdf', true],
  [win32, 'D:\\', 'E:\\책\\a.pdf', false],
  [win32, 'D:\\책', 'd:\\책\\a.pdf', true],
  [win32, 'D:\\책', 'D:\\책장\\a.pdf', false],
  [win32, '\\\\nas\\books', '\\\\nas\\books\\a.pdf', true],
  [posix, '/', '/a.pdf', true],
  [posix, '/media/stick', '/media/stick', true],
  [posix, '/media/stick', '/media/..b.pdf', false],
  [posix, '/media', '/media/..b.pdf', true],
])('whether a path lies in a folder (%#)', (system, folder, path, answer) =>
  expect(isInside(folder, path, system)).toBe(answer),
);
