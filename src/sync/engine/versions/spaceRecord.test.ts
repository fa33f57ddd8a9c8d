/*
 * Builds a space record from a version with 4,999 predecessors, catches the sealed bytes in a stub
 * provider, and reads them back to check which versions the space goes on from.
 */
import { expect, test } from 'vitest';
import { ancestorsAfter, deriveSyncKeys, type SyncProvider } from '../../space';
import { putSpaceRecord, readBeginning } from './spaceRecord';

test('a space can be made after thousands of versions, and still tells the latest of them from others', async () => {
  // Generation 5000 gives '00001388' eight times over, so even eight characters of a digest tell
  // the generations apart.
  const digestOf = (generation: number) => generation.toString(16).padStart(8, '0').repeat(8);
  const [generation, spaceId] = [5000, 'a'.repeat(32)];
  let ancestors = '';
  for (let before = 1; before < generation; before++) ancestors = ancestorsAfter(digestOf(before), ancestors);
  const keys = await deriveSyncKeys('1'.repeat(64), 'b'.repeat(32));
  let file = new Uint8Array();
  const provider: Partial<SyncProvider> = {
    // Answering 'created' ends putSpaceRecord at once, so the stub needs no other method.
    async putSpaceFile(_, bytes) {
      file = new Uint8Array(bytes);
      return 'created';
    },
  };
  await putSpaceRecord(provider as SyncProvider, keys, {
    begunWith: { spaceId, generation, digest: digestOf(generation), ancestors },
    device: { label: '서재'.repeat(40) },
    now: () => new Date().toISOString(),
  });
  const beganWith = await readBeginning(keys, file);
  // Both claim generation 4990, so only the digest can tell the second one apart.
  const versions = [digestOf(4990), digestOf(1)].map((digest) => ({ spaceId, generation: 4990, digest }));
  expect(versions.map(beganWith)).toEqual([true, false]);
});
