import { deckKeysOf, eraseDecksOf, listDeckRecordKeys } from '../deck';
import { inWorker } from '../platform';
import { listErasedSermons } from '../storage';
import { sermonIdsIn } from './engine/data/sermonIds';
import { getSyncStore } from './engine/versions/syncStore';

/** The sermons that this device could still take back: those in the copies that were set aside, and in a version that waits. */
async function sermonsInCopies(): Promise<Set<string>> {
  const store = getSyncStore();
  const copies = [...(await store.listPreserved()), ...(await store.listConflicts()), await store.getStaging()];
  const databases = copies.flatMap((copy) => copy?.entries.filter(({ name }) => name === 'sermons') ?? []);
  const files = new Map(databases.map(({ sha256, file }) => [sha256, file]));
  if (!files.size) return new Set();
  const ids = await inWorker(
    {
      start: () => new Worker(new URL('./engine/data/sermonIds.worker.ts', import.meta.url), { type: 'module' }),
      onPage: sermonIdsIn,
    },
    [...files.values()],
  );
  return new Set(ids);
}

/**
 * Slides don't travel, so each device takes away its own: those of the sermons given, and of others that were deleted for
 * good anywhere. Whoever takes back a copy wants its slides too, so they wait until no copy has the sermon.
 */
export async function eraseSlidesOfErased(sermonIds: readonly string[] = []): Promise<void> {
  const keys = new Set(await listDeckRecordKeys());
  const others = (await listErasedSermons()).filter((id) => deckKeysOf([id]).some((key) => keys.has(key)));
  const erased = [...new Set([...sermonIds, ...others])];
  if (!erased.length) return;
  const kept = await sermonsInCopies();
  await eraseDecksOf(erased.filter((id) => !kept.has(id)));
}
