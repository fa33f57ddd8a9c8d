// A value on its way to the host's copy, and back.
import { base64FromBytes, bytesFromBase64 } from '../files/base64';
import { type Entry, type Part, PIECE_BYTES } from './copyFormat';
import type { HostCopy } from './hostCopy';
import { type Binary, pack, unpack } from './packedValues';

/** Up to this size bytes aren't worth a file of their own. */
const FEW_BYTES = 2048;
/** The browser has six connections to the host, and the app needs some. */
const CALLS_AT_ONCE = 3;

export async function forEachAFewAtOnce<T>(items: Iterable<T>, run: (item: T) => Promise<unknown>): Promise<void> {
  const waiting = [...items].values();
  const work = async () => {
    for (const item of waiting) await run(item);
  };
  await Promise.all(Array.from({ length: CALLS_AT_ONCE }, work));
}

const hex = (bytes: ArrayBuffer) =>
  Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('');

/** The pieces of some entries by digest, until they are sent. */
export type Pieces = Map<string, Binary>;

const bytesOf = async (binary: Binary) =>
  binary instanceof Blob ? new Uint8Array(await binary.arrayBuffer()) : binary;

async function partOf(binary: Binary, pieces: Pieces): Promise<Part> {
  const size = binary instanceof Blob ? binary.size : binary.length;
  if (size <= FEW_BYTES) return base64FromBytes(await bytesOf(binary));
  const digests: string[] = [];
  for (let at = 0; at < size; at += PIECE_BYTES) {
    const piece = binary instanceof Blob ? binary.slice(at, at + PIECE_BYTES) : binary.subarray(at, at + PIECE_BYTES);
    const digest = hex(await crypto.subtle.digest('SHA-256', await bytesOf(piece)));
    digests.push(digest);
    pieces.set(digest, piece);
  }
  return digests;
}

export async function entryOf(value: unknown, pieces: Pieces): Promise<Entry> {
  const binaries: Binary[] = [];
  const json = JSON.stringify(pack(value, (bytes) => binaries.push(bytes)));
  const entry: Entry = [];
  for (const binary of [new TextEncoder().encode(json), ...binaries]) entry.push(await partOf(binary, pieces));
  return entry;
}

export async function sendPieces(host: HostCopy, pieces: Pieces): Promise<void> {
  if (!pieces.size) return;
  const lacking = await host.lacking([...pieces.keys()]);
  await forEachAFewAtOnce(lacking, async (digest) => host.putPiece(await bytesOf(pieces.get(digest) as Binary)));
}

/** The value of an entry. Of a damaged one there may be nothing, or its bytes with zeros for what is lost. */
export async function valueOfEntry(host: HostCopy, entry: Entry): Promise<{ value: unknown; isWhole: boolean }> {
  let isWhole = true;
  const buffers: ArrayBuffer[] = [];
  for (const part of entry) {
    if (typeof part === 'string') {
      buffers.push(bytesFromBase64(part).buffer);
      continue;
    }
    const pieces: Uint8Array<ArrayBuffer>[] = [];
    await forEachAFewAtOnce(part.entries(), async ([i, digest]) => {
      const piece = await host.piece(digest);
      if (!piece) isWhole = false;
      pieces[i] = piece ?? new Uint8Array(PIECE_BYTES);
    });
    if (!isWhole && !buffers.length) return { value: undefined, isWhole };
    const bytes = new Uint8Array(pieces.reduce((size, piece) => size + piece.length, 0));
    for (const [i, piece] of pieces.entries()) bytes.set(piece, i * PIECE_BYTES);
    buffers.push(bytes.buffer);
  }
  const json: unknown = JSON.parse(new TextDecoder().decode(buffers[0]));
  return { value: unpack(json, (number: number) => buffers[number] as ArrayBuffer), isWhole };
}
