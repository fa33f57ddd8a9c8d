import { POTX_LIMITS, type PotxErrorCode, refuse } from './potxError';

/** By entry name; the sizes are what the archive claims. */
export type ZipDirectory = Map<string, { size: number; compressed: number }>;

const END_RECORD = 0x06054b50;
const DIRECTORY_ENTRY = 0x02014b50;
const LOCAL_HEADER = 0x04034b50;
const ZIP64_MARKER = 0xffffffff;

export function decodeStrictUtf8(bytes: Uint8Array, otherwise: PotxErrorCode): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return refuse(otherwise);
  }
}

export const hasUnsafeCharacters = (path: string): boolean => /[\\:\p{Cc}]/u.test(path);

const isUnsafeName = (name: string): boolean =>
  hasUnsafeCharacters(name) ||
  name
    .replace(/\/$/, '')
    .split('/')
    .some((segment) => ['', '.', '..'].includes(segment));

/** Judges a whole archive from its directory, before anything in it is unpacked. */
export function readZipDirectory(bytes: Uint8Array): ZipDirectory {
  if (bytes.length > POTX_LIMITS.fileBytes) refuse('too_large');
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const u16 = (at: number) => view.getUint16(at, true);
  const u32 = (at: number) => view.getUint32(at, true);

  // The end record is followed by a comment of up to 65,535 bytes.
  const earliest = Math.max(0, bytes.length - 22 - 0xffff);
  let end = bytes.length - 22;
  while (end >= earliest && u32(end) !== END_RECORD) end--;
  if (end < earliest || end + 22 + u16(end + 20) > bytes.length) refuse('not_zip');
  const [count, length, start] = [u16(end + 10), u32(end + 12), u32(end + 16)];
  if (count === 0xffff || length === ZIP64_MARKER || start === ZIP64_MARKER) refuse('too_large');
  if (u16(end + 4) || u16(end + 6) || u16(end + 8) !== count) refuse('not_zip');
  if (count > POTX_LIMITS.entries) refuse('too_many_entries');
  if (start + length > end) refuse('not_zip');

  const directory: ZipDirectory = new Map();
  let at = start;
  for (let entry = 0; entry < count; entry++) {
    if (at + 46 > end || u32(at) !== DIRECTORY_ENTRY) refuse('not_zip');
    const [flags, method, compressed, size, header] = [
      u16(at + 8),
      u16(at + 10),
      u32(at + 20),
      u32(at + 24),
      u32(at + 42),
    ];
    const nameEnd = at + 46 + u16(at + 28);
    const next = nameEnd + u16(at + 30) + u16(at + 32);
    if (next > end) refuse('not_zip');
    const name = decodeStrictUtf8(bytes.subarray(at + 46, nameEnd), 'unsafe_path');
    if (isUnsafeName(name) || directory.has(name)) refuse('unsafe_path');
    if (flags & 1) refuse('encrypted');
    if (method !== 0 && method !== 8) refuse('not_zip');
    if ([compressed, size, header].includes(ZIP64_MARKER)) refuse('too_large');
    if (/(^|\/)vbaProject\.bin$/i.test(name)) refuse('macro');
    if (header + 30 > start || u32(header) !== LOCAL_HEADER) refuse('not_zip');
    if (size > compressed * POTX_LIMITS.ratio || (/\.(xml|rels)$/i.test(name) && size > POTX_LIMITS.xmlBytes))
      refuse('entry_too_large');
    directory.set(name, { size, compressed });
    at = next;
  }
  return at === start + length ? directory : refuse('not_zip');
}
