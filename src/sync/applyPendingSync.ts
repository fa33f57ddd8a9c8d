import { freeBytes } from '../platform';
import { applyAtStart, startOutcome } from './engine/versions/startApply';

interface ApplyOptions {
  deviceLabel: string;
  rebaseHashesFromLocal?: boolean;
}

/**
 * Lets a version of another device, to which the user has agreed, take the place of this device's data, before a screen
 * could show the older one. The sync tells how it went.
 */
export async function applyPendingSyncBeforeMount(options: ApplyOptions): Promise<void> {
  if (!applyAtStart.get()) return;
  const [{ applyStagedSync }, { getSyncStore }, snapshot] = await Promise.all([
    import('./engine/versions/apply'),
    import('./engine/versions/syncStore'),
    import('./engine/data/localSnapshot'),
  ]);
  const store = getSyncStore();
  startOutcome.current = await applyStagedSync({
    store,
    readLocal: snapshot.readLocalSnapshot,
    validateEntry: snapshot.validateEntryBytes,
    replace: snapshot.replaceLocalEntries,
    contentOf: snapshot.entryContentOf,
    join: snapshot.joinInWorker,
    freeBytes,
    now: () => new Date().toISOString(),
    ...options,
  }).catch((error) => {
    console.warn('[sync apply]', error);
    return { kind: 'failed', code: 'SYNC_APPLY_FAILED', generation: null };
  });
  if (!(await store.getStaging())?.approved && !(await store.getJournal())) applyAtStart.remove();
}
