import { deckKeysOf, eraseDecksOf, listDeckRecordKeys } from '../deck';
import { inWorker, isPlainObject, jsonReader, startWorker, storedValue } from '../platform';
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
      start: () => startWorker('sync/engine/data/sermonIds'),
      onPage: sermonIdsIn,
    },
    [...files.values()],
  );
  return new Set(ids);
}

/** So long a sermon may come back from a backup of the device that deleted it, which has only that one's slides. */
const PATIENCE_MS = 30 * 86_400_000;

/** When this device first found each sermon gone whose slides it still has. */
const goneSince = storedValue<Record<string, unknown>>({
  key: 'halvenmoor.sync.sermonsGoneSince',
  read: jsonReader((times) => (isPlainObject(times) ? times : undefined)),
  write: JSON.stringify,
  fallback: {},
});

function goneForLong(sermonIds: readonly string[]): string[] {
  const [known, now] = [goneSince.get(), Date.now()];
  // A clock that was years ahead must not keep them for years.
  const times = sermonIds.map((id) => [id, Math.min(Number(known[id]) || now, now)] as const);
  if (times.length) goneSince.set(Object.fromEntries(times));
  else goneSince.remove();
  return times.flatMap(([id, time]) => (now - time >= PATIENCE_MS ? id : []));
}

/**
 * Slides don't travel, so each device takes away its own: those of the sermons given, and later of others that were deleted
 * for good anywhere. Whoever takes back a copy wants its slides too, so they wait until no copy has the sermon.
 */
export async function eraseSlidesOfErased(sermonIds: readonly string[] = []): Promise<void> {
  const keys = new Set(await listDeckRecordKeys());
  const others = (await listErasedSermons()).filter((id) => deckKeysOf([id]).some((key) => keys.has(key)));
  const erased = [...new Set([...sermonIds, ...goneForLong(others)])];
  if (!erased.length) return;
  const kept = await sermonsInCopies();
  await eraseDecksOf(erased.filter((id) => !kept.has(id)));
}
