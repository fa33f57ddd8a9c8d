// A backup may come from anywhere, so nothing that it says of itself is believed.
import { createCRC32 } from 'hash-wasm';
import { hasErrorCode } from '../../platform';
import { type Bytes, MOST_ARCHIVE_BYTES, MOST_ARCHIVE_ENTRIES } from './content';
import { refusal } from './refusal';

interface ZipEntry {
  size: number;
  crc: number;
  directory: boolean;
  deflated: boolean;
  /** As it lies in the archive. */
  data: Bytes;
}

const [END, CENTRAL, LOCAL] = [0x06054b50, 0x02014b50, 0x04034b50];
const [END_LENGTH, CENTRAL_LENGTH, LOCAL_LENGTH] = [22, 46, 30];
const ALLOWED_FLAGS = 0x080e;
const SIZES_FOLLOW_DATA = 0x08;

function sound(condition: unknown): void {
  if (!condition) throw refusal('ZIP_DAMAGED');
}

function decodeName(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes);
  } catch {
    throw refusal('ZIP_DAMAGED');
  }
}

const isSafePath = (path: string) =>
  ![...path].some((sign) => sign < ' ' || '\\:\x7f'.includes(sign)) &&
  path
    .replace(/\/$/, '')
    .split('/')
    .every((part) => !['', '.', '..'].includes(part));

/** Reads the headers only, and gives the entries by path. */
export function checkZipLayout(zip: Bytes): Map<string, ZipEntry> {
  if (zip.length > MOST_ARCHIVE_BYTES) throw refusal('ZIP_TOO_LARGE');
  const view = new DataView(zip.buffer, zip.byteOffset, zip.length);
  const u16 = (at: number) => view.getUint16(at, true);
  const u32 = (at: number) => view.getUint32(at, true);

  const earliest = Math.max(0, zip.length - END_LENGTH - 0xffff);
  let end = zip.length - END_LENGTH;
  while (end >= earliest && u32(end) !== END) end--;
  sound(end >= earliest && end + END_LENGTH + u16(end + 20) === zip.length);
  const [count, directoryAt] = [u16(end + 10), u32(end + 16)];
  sound(u32(end + 4) === 0 && u16(end + 8) === count && directoryAt + u32(end + 12) === end);
  if (count > MOST_ARCHIVE_ENTRIES) throw refusal('ZIP_TOO_MANY');

  const entries = new Map<string, ZipEntry>();
  const spans: [number, number][] = [];
  let unpacked = 0;
  let at = directoryAt;
  for (let index = 0; index < count; index++) {
    sound(at + CENTRAL_LENGTH <= end && u32(at) === CENTRAL);
    const [flags, method, nameLength] = [u16(at + 8), u16(at + 10), u16(at + 28)];
    const [crc, packedSize, size, local] = [u32(at + 16), u32(at + 20), u32(at + 24), u32(at + 42)];
    const next = at + CENTRAL_LENGTH + nameLength + u16(at + 30) + u16(at + 32);
    sound(next <= end && u16(at + 34) === 0 && !(flags & ~ALLOWED_FLAGS));
    sound(method === 8 || (method === 0 && packedSize === size));
    const nameAt = (start: number) => decodeName(zip.subarray(start, start + nameLength));
    const path = nameAt(at + CENTRAL_LENGTH);
    if (!isSafePath(path) || entries.has(path)) throw refusal('ZIP_PATH');
    const directory = path.endsWith('/');
    sound(!directory || size === 0);

    sound(local + LOCAL_LENGTH <= directoryAt && u32(local) === LOCAL);
    sound(u16(local + 6) === flags && u16(local + 8) === method && u16(local + 26) === nameLength);
    const dataAt = local + LOCAL_LENGTH + nameLength + u16(local + 28);
    sound(dataAt + packedSize <= directoryAt && nameAt(local + LOCAL_LENGTH) === path);
    const sizesAgree = u32(local + 14) === crc && u32(local + 18) === packedSize && u32(local + 22) === size;
    sound(flags & SIZES_FOLLOW_DATA || sizesAgree);
    unpacked += size;
    if (unpacked > MOST_ARCHIVE_BYTES) throw refusal('ZIP_TOO_LARGE');

    const data = zip.subarray(dataAt, dataAt + packedSize);
    entries.set(path, { size, crc, directory, deflated: method === 8, data });
    spans.push([local, dataAt + packedSize]);
    at = next;
  }
  sound(at === end);
  spans.sort(([a], [b]) => a - b);
  sound(spans.every(([start], index) => start >= (spans[index - 1]?.[1] ?? 0)));
  return entries;
}

/** Small pieces go in, since each may grow a thousandfold before it is counted. */
const PIECE = 0x4000;

async function inflate({ data, size }: ZipEntry): Promise<Bytes> {
  const bytes = new Uint8Array(size);
  let [given, filled] = [0, 0];
  const pieces = new ReadableStream<BufferSource>({
    pull(stream) {
      if (given >= data.length) return stream.close();
      stream.enqueue(data.subarray(given, given + PIECE));
      given += PIECE;
    },
  });
  const filling = new WritableStream<Uint8Array>({
    write(piece) {
      if (filled + piece.length > size) throw refusal('ZIP_OVERRUN');
      bytes.set(piece, filled);
      filled += piece.length;
    },
  });
  try {
    await pieces.pipeThrough(new DecompressionStream('deflate-raw')).pipeTo(filling);
  } catch (error) {
    throw hasErrorCode(error, 'ZIP_OVERRUN') ? error : refusal('ZIP_INTEGRITY');
  }
  return bytes.subarray(0, filled);
}

/** Unpacks exactly what the check of the layout has seen, and gives the files by path. */
export async function verifyZipEntries(entries: ReadonlyMap<string, ZipEntry>): Promise<Map<string, Bytes>> {
  const checksum = await createCRC32();
  const files = new Map<string, Bytes>();
  for (const [path, entry] of entries) {
    if (entry.directory) continue;
    const bytes = entry.deflated ? await inflate(entry) : entry.data;
    if (bytes.length !== entry.size || Number.parseInt(checksum.init().update(bytes).digest(), 16) !== entry.crc)
      throw refusal('ZIP_INTEGRITY');
    files.set(path, bytes);
  }
  return files;
}
