import { type Zippable, zipSync } from 'fflate';
import type { Bytes } from './content';

/** More than the headers of an entry with its name take, and than the end of the archive. */
const HEADERS = 400;

export type ZipFiles = ReadonlyMap<string, Blob | Uint8Array>;

export const mostZipBytes = (files: ZipFiles): number =>
  [...files.values()].reduce((sum, file) => sum + ('size' in file ? file.size : file.length) + HEADERS, HEADERS);

export const wholeBytesOf = async (file: Blob | Uint8Array): Promise<Uint8Array> =>
  'size' in file ? new Uint8Array(await file.arrayBuffer()) : file;

/** Nothing is compressed, and nothing needs ZIP64. */
export async function writeZip(files: ZipFiles): Promise<Bytes> {
  const entries: Zippable = {};
  for (const [path, file] of files) entries[path] = await wholeBytesOf(file);
  return zipSync(entries, { level: 0 });
}
