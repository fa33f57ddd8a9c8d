import { expect, test, vi } from 'vitest';
import { fakePhoneShell } from '../../platform/testing';
import { fakePageFiles } from '../testing/fakePageFiles';
import {
  dictionaryImageBackupPath,
  readDictionaryImageFile,
  restoreDictionaryImageAttachment,
  saveDictionaryImageLocally,
} from './localDictionaryImageStore';

const GIF = 'data:image/gif;base64,R0lGODlhAQABAAAAACw=';
const gifBytes = Uint8Array.from(atob(GIF.slice(22)), (character) => character.charCodeAt(0));

test('names a picture by its content and mends an interrupted write', async () => {
  const files = fakePageFiles();
  const reference = await saveDictionaryImageLocally(GIF);
  const name = reference.slice('local-dictionary-image://'.length);
  files.set(name, new Blob(['half']));
  expect(await saveDictionaryImageLocally(GIF)).toBe(reference);
  const image = await readDictionaryImageFile(reference);
  expect([image.type, new Uint8Array(await image.arrayBuffer())]).toEqual(['image/gif', gifBytes]);
  expect(dictionaryImageBackupPath(reference)).toBe(`dictionary-images/${name}`);

  files.clear();
  await expect(restoreDictionaryImageAttachment(reference, new Uint8Array([1]))).rejects.toThrow('무결성');
  expect(files.size).toBe(0);
  await restoreDictionaryImageAttachment(reference, gifBytes);
  expect(files.get(name)?.size).toBe(gifBytes.length);
});

test.each([
  ['data:image/svg+xml,<svg/>', '지원하지 않는'],
  ['data:image/png;base64,', '지원하지 않는'],
  ['data:;base64,AAAA', '지원하지 않는'],
  ['data:image/png', '데이터 형식'],
])('refuses %s', async (image, message) => {
  fakePageFiles();
  await expect(saveDictionaryImageLocally(image)).rejects.toThrow(message);
});

test('leaves everything but data URLs as it is', async () => {
  for (const image of ['https://example.org/a.png', 'blob:x', 'R0lGOD', 'local-dictionary-image://a.png'])
    expect(await saveDictionaryImageLocally(image)).toBe(image);
});

test.each(['../secret.png', 'a/b.png', 'a.svg', ''])('never opens a file named "%s"', async (name) => {
  fakePageFiles();
  await expect(readDictionaryImageFile(`local-dictionary-image://${name}`)).rejects.toThrow('경로');
});

test("keeps pictures in the app's data on phones without page files", async () => {
  const files = new Map<string, string>();
  const writeFile = vi.fn(async ({ path, data }: { path: string; data: string }) => {
    files.set(path, data);
    return {};
  });
  fakePhoneShell({
    plugins: { Filesystem: { writeFile, readFile: async ({ path }) => ({ data: files.get(path) ?? '' }) } },
  });
  const image = await readDictionaryImageFile(await saveDictionaryImageLocally(GIF));
  expect(new Uint8Array(await image.arrayBuffer())).toEqual(gifBytes);
  expect(writeFile).toHaveBeenCalledWith(expect.objectContaining({ directory: 'DATA', recursive: true }));
});
