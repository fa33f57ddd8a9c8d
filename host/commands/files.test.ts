// @vitest-environment node

import { tmpdir } from 'node:os';
import { expect, test } from 'vitest';
import { HostSettings } from '../hostSettings';
import { ExportFiles } from './files';

test('a save dialog that ends without a file is no cancelled one when the disk is full', async () => {
  const bytes = Buffer.from('설교');
  const saveWith = (free: number | null, path: string | null = null) =>
    new ExportFiles({
      settings: new HostSettings(tmpdir()),
      downloads: tmpdir(),
      freeBytes: async () => free ?? Promise.reject(new Error('no such folder')),
      saveDialog: () => async () => path,
    }).save('설교.txt', bytes);
  await expect(saveWith(0)).rejects.toThrow('ENOSPC');
  expect(await saveWith(0, '/usb/설교.txt')).toBe('/usb/설교.txt');
  expect([await saveWith(2 ** 30), await saveWith(null)]).toEqual([null, null]);
});
