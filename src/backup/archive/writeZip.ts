import { Uint8ArrayReader, ZipWriter } from '@zip.js/zip.js';
import type { Bytes } from './content';

/** More than the headers of an entry with its name take, and than the end of the archive. */
const HEADERS = 400;

export type ZipFiles = ReadonlyMap<string, Blob | Uint8Array>;

export const mostZipBytes = (files: ZipFiles): number =>
  [...files.values()].reduce((sum, file) => sum + ('size' in file ? file.size : file.length) + HEADERS, HEADERS);

export const bytesOf = async (file: Blob | Uint8Array): Promise<Uint8Array> =>
  'size' in file ? new Uint8Array(await file.arrayBuffer()) : file;

/** Nothing is compressed, and nothing needs ZIP64. */
export async function writeZip(files: ZipFiles): Promise<Bytes> {
  const zip = new Uint8Array(mostZipBytes(files));
  let length = 0;
  const filling = new WritableStream<Uint8Array>({
    write(piece) {
      zip.set(piece, length);
      length += piece.length;
    },
  });
  const writer = new ZipWriter(filling, { level: 0, zip64: false, extendedTimestamp: false, useWebWorkers: false });
  for (const [path, file] of files) await writer.add(path, new Uint8ArrayReader(await bytesOf(file)));
  await writer.close();
  return zip.subarray(0, length);
}
