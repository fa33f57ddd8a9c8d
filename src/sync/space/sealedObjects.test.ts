/*
 * Checks what sealed blobs, manifests and the account service's answers must look like to be
 * accepted, and which code each refusal carries. Most refusals pass through `codeOf`, which turns
 * an outcome into a string that can be compared. One key and one space id serve the sealing tests,
 * with a second space id to show that keys differ between spaces. The manifest tests share one
 * sound manifest, built at load time, and spread each row's change over it.
 */
import { expect, test } from 'vitest';
import { VellicordApiError } from '../../api';
import { SyncError } from '../../places';
import {
  buildSyncManifest,
  decodeSyncManifest,
  encodeSyncManifest,
  entryKey,
  generationInName,
  SYNC_ENTRIES,
  syncManifestFileName,
  validateSyncManifest,
} from './manifest';
import {
  deriveSyncKeys,
  joinSyncChunks,
  openSyncBlob,
  readSyncChunk,
  SYNC_CHUNK_SIZE,
  sealSyncBlob,
  syncChunkNames,
  syncObjectName,
} from './sealedObjects';
import { mapSyncServerError, normalizeSyncLease } from './syncServer';

const KEY = 'ab'.repeat(32);
const SPACE = '0'.repeat(32);
const bytes = (text: string) => new TextEncoder().encode(text);
/**
 * The work starts inside `then`, so a synchronous throw is caught like a rejection. An error of
 * another class comes back as its text and shows up in the failed comparison.
 */
const codeOf = (work: () => unknown) =>
  Promise.resolve()
    .then(work)
    .then(
      () => 'no failure',
      (error) => (error instanceof SyncError ? error.code : String(error)),
    );

test('a sealed object opens only as what it is, where it is, with its key', async () => {
  const keys = await deriveSyncKeys(KEY, SPACE);
  const blob = await sealSyncBlob(keys, 'object', 'object:a', bytes('은혜'));
  expect(new TextDecoder().decode(await openSyncBlob(keys, 'object', 'object:a', blob))).toBe('은혜');
  // Sealing the same text twice gives different bytes, so blobs cannot be compared to find equal
  // data. The object names further down serve for that.
  expect(await sealSyncBlob(keys, 'object', 'object:a', bytes('은혜'))).not.toEqual(blob);
  const empty = await sealSyncBlob(keys, 'object', 'object:a', new Uint8Array());
  // Sealing adds 38 bytes, so 38 is the shortest blob there is. The first check below cuts it to
  // 37.
  expect([empty.length, (await openSyncBlob(keys, 'object', 'object:a', empty)).length]).toEqual([38, 0]);

  const changed = (at: number, value: number) => blob.with(at, value) as Uint8Array<ArrayBuffer>;
  const open = (given: Uint8Array, kind: 'object' | 'manifest' = 'object', name = 'object:a', from = keys) =>
    codeOf(() => openSyncBlob(from, kind, name, given));
  expect(await open(empty.subarray(1))).toBe('SYNC_DECRYPT_FAILED');
  // A higher number at byte 8 asks for an update, while 0 is refused as undecipherable after the
  // loop.
  expect(await open(changed(8, 2))).toBe('SYNC_APP_UPDATE_REQUIRED');
  expect(await open(blob, 'manifest')).toBe('SYNC_DECRYPT_FAILED');
  expect(await open(blob, 'object', 'object:b')).toBe('SYNC_DECRYPT_FAILED');
  expect(await open(blob, 'object', 'object:a', await deriveSyncKeys(KEY, '1'.repeat(32)))).toBe('SYNC_DECRYPT_FAILED');
  // Flips the lowest bit of one byte at a time, so no part of the blob may go unchecked. Byte 8 is
  // left out because its answer depends on the value.
  for (let at = 0; at < blob.length; at++)
    if (at !== 8) expect(await open(changed(at, (blob[at] as number) ^ 1)), `byte ${at}`).toBe('SYNC_DECRYPT_FAILED');
  expect(await open(changed(8, 0))).toBe('SYNC_DECRYPT_FAILED');

  expect(await codeOf(() => sealSyncBlob(keys, 'space', 'space', new Uint8Array(4097)))).toBe('SYNC_TOO_LARGE');
  // The digits mean the same key in capitals, but only lowercase is taken.
  expect(await codeOf(() => deriveSyncKeys(KEY.toUpperCase(), SPACE))).toBe('SYNC_WRONG_KEY');
});

test('data is cut and joined, and equal chunks have one name in a space', async () => {
  // One byte more than a chunk gives two chunks, the second with a single byte.
  const data = new Uint8Array(SYNC_CHUNK_SIZE + 1).map((_, at) => at % 251);
  const chunks = await Promise.all([0, 1].map((index) => readSyncChunk(new Blob([data]), index)));
  expect(chunks.map(({ length }) => length)).toEqual([SYNC_CHUNK_SIZE, 1]);
  expect(Buffer.from(joinSyncChunks(chunks, data.length)).equals(data)).toBe(true);
  expect(joinSyncChunks([], 0)).toEqual(new Uint8Array());
  // The size must fit the chunks exactly: one too few, one too many, none, a negative one and a
  // fraction are all refused.
  for (const size of [data.length - 1, data.length + 1, 0, -1, 1.5])
    expect(await codeOf(() => joinSyncChunks(chunks, size))).toBe('SYNC_OBJECT_CORRUPT');

  const [keys, others] = [await deriveSyncKeys(KEY, SPACE), await deriveSyncKeys(KEY, '1'.repeat(32))];
  const name = await syncObjectName(keys, bytes('a'));
  expect([name, await syncObjectName(keys, bytes('a'))]).toEqual([name, expect.stringMatching(/^[\da-f]{64}$/)]);
  expect(await syncObjectName(others, bytes('a'))).not.toBe(name);
  const names = await Promise.all(chunks.map((chunk) => syncObjectName(keys, chunk)));
  // Naming a whole file must give the names of its chunks taken one by one, in the same order.
  expect(await syncChunkNames({ keys, file: new Blob([data]) })).toEqual(names);
});

/**
 * Size 0 goes with an empty chunk list. The digest is checked for its form only, so any 64 hex
 * digits do.
 */
const entries = SYNC_ENTRIES.map(({ kind, name }) => ({ kind, name, size: 0, sha256: 'a'.repeat(64), chunks: [] }));
const manifest = buildSyncManifest({
  joinedSince: 1,
  spaceId: SPACE,
  generation: 7,
  epoch: 1,
  createdAt: '2026-12-26T23:00:00Z',
  appVersion: 'desktop 1',
  device: { label: '', platform: 'linux' },
  entries,
});
const withEntry = (change: object) => ({ entries: [{ ...entries[0], ...change }, ...entries.slice(1)] });
const big = 200 * SYNC_CHUNK_SIZE;

// Generation 8 with base 7 is sound in itself and fails only against the expected 7, while base 7
// alone breaks the rule that it is one less. Putting the second entry in the first place keeps the
// count at eight, but only seven distinct keys remain. Size 1 contradicts the empty chunk list.
test.each<[object, string]>([
  [{}, 'no failure'],
  [{ version: 2 }, 'SYNC_APP_UPDATE_REQUIRED'],
  [{ version: 0 }, 'SYNC_MANIFEST_INVALID'],
  [{ min_reader_version: 2 }, 'SYNC_APP_UPDATE_REQUIRED'],
  [{ space_id: '1'.repeat(32) }, 'SYNC_SPACE_MISMATCH'],
  [{ generation: 8, base_generation: 7 }, 'SYNC_GENERATION_MISMATCH'],
  [{ base_generation: 7 }, 'SYNC_MANIFEST_INVALID'],
  [{ created_at: 'yesterday' }, 'SYNC_MANIFEST_INVALID'],
  [{ device: { label: '', platform: 'x'.repeat(17) } }, 'SYNC_MANIFEST_INVALID'],
  [{ entries: entries.slice(1) }, 'SYNC_MANIFEST_INVALID'],
  [{ entries: [entries[1], ...entries.slice(1)] }, 'SYNC_MANIFEST_INVALID'],
  [withEntry({ size: 1 }), 'SYNC_MANIFEST_INVALID'],
  [withEntry({ size: 512 * SYNC_CHUNK_SIZE + 1 }), 'SYNC_TOO_LARGE'],
  [
    { entries: entries.map((each) => ({ ...each, size: big, chunks: Array(200).fill('a'.repeat(64)) })) },
    'SYNC_TOO_LARGE',
  ],
])('a manifest with %j: %s', async (change, code) => {
  const value = { ...manifest, ...change };
  expect(await codeOf(() => validateSyncManifest(value, { spaceId: SPACE, generation: 7 }))).toBe(code);
});

test('a manifest keeps the known fields, with its data sets in order', () => {
  // Encoding validates first, so the unknown field is dropped and the reversed entries are put
  // back in order before anything is written.
  const written = { ...manifest, more: 1, entries: manifest.entries.toReversed() };
  const read = decodeSyncManifest(encodeSyncManifest(written));
  expect(read).toEqual(manifest);
  expect(read.entries.map(entryKey)).toEqual(SYNC_ENTRIES.map(entryKey));
  // 0xff is not valid UTF-8. The strict decoder throws in the same `try` as the parser, hence the
  // same message.
  expect(() => decodeSyncManifest(Uint8Array.of(0xff))).toThrow('not JSON');

  expect(syncManifestFileName(7, '00ff00ff')).toBe('m-000000000007-00ff00ff.hvsync');
  expect(generationInName(syncManifestFileName(41))).toBe(41);
  expect(generationInName('m-000000000007-00FF00FF.hvsync')).toBeNull();
  expect(() => syncManifestFileName(0)).toThrow('out of range');
});

test("the service's record is read strictly where data depends on it", async () => {
  // A broken generation or flag falls back to 0 or false, and a null space is allowed. The changes
  // below touch fields where a guess could harm data, so they fail outright.
  const lease = { held: true, mine: false, epoch: 2, published_generation: 2.5, dirty: 'yes', space_id: null };
  expect(normalizeSyncLease(lease)).toMatchObject({ published_generation: 0, dirty: false, manifest_name: null });
  for (const change of [{ epoch: -1 }, { held: 'true' }, { space_id: 'A'.repeat(32) }])
    expect(await codeOf(() => normalizeSyncLease({ ...lease, ...change }))).toBe('SYNC_SERVICE_UNAVAILABLE');
});

// The message is empty and the error's own code says nothing, so the status and the retryable flag
// must decide. A 200 counts as a failure here, since the page was not the service's answer.
test.each([
  ['no answer', 0, true, 'SYNC_SERVICE_UNAVAILABLE'],
  ['the page of a public Wi-Fi', 200, true, 'SYNC_SERVICE_UNAVAILABLE'],
  ['too many requests', 429, true, 'SYNC_SERVICE_UNAVAILABLE'],
  ['a service without sync', 404, false, 'SERVER_NO_SYNC'],
])('the account service: %s', (_, status, retryable, code) =>
  expect(mapSyncServerError(new VellicordApiError('', 'ANY', status, retryable))).toMatchObject({ code }),
);
