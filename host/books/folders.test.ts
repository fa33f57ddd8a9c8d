// @vitest-environment node
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { findPdfs } from './folders';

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
