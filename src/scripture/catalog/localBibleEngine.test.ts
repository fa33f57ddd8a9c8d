import { expect, test, vi } from 'vitest';
import { ensureSqliteStorageReady } from '../../storage';
import { kvCodeFromSourceFile, localKvSourceFile } from './installedBible';
import { ensureKorvaneReady } from './localBibleEngine';

vi.mock('../../storage', () => ({ ensureSqliteStorageReady: vi.fn() }));

test.each([
  [localKvSourceFile(' import-a1 '), 'import-a1'],
  [' kv-sync: asv ', 'asv'],
  ['local: ', null],
  ['asv', null],
  [undefined, null],
])('the module of source file "%s"', (sourceFile, code) => expect(kvCodeFromSourceFile(sourceFile)).toBe(code));

test('callers share one start, and a failed one is tried again', async () => {
  const start = vi.mocked(ensureSqliteStorageReady);
  start.mockRejectedValueOnce(new Error('busy'));
  await expect(Promise.all([ensureKorvaneReady(), ensureKorvaneReady()])).rejects.toThrow('busy');
  await Promise.all([ensureKorvaneReady(), ensureKorvaneReady()]);
  expect(start).toHaveBeenCalledTimes(2);
});
