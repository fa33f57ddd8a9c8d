import { type Cancelable, invokeDesktopCommandQuietly, isAbortError } from '../../platform';
import { cleanKeyRing, KEY_RING_MAX } from './keyForm';
import { type KeyWrapStore, keyWrapPlaceFor, openKeyWrapStore, type UnlockedKeys } from './keyWrapStore';

export function keyRingFromUnlock(unlocked: UnlockedKeys): UnlockedKeys {
  if (!unlocked.ok) return unlocked;
  const keys = cleanKeyRing(unlocked.keys);
  return keys.length > 0 ? { ok: true, keys } : { ok: false, reason: 'unreadable' };
}

interface UnlockOptions extends Cancelable {
  openStore?(place: string | null): Pick<KeyWrapStore, 'unlock'> | Promise<Pick<KeyWrapStore, 'unlock'>>;
}

/** Opens the key files of a backup place. Only a cancellation is thrown. */
export async function unlockKeyRing(
  place: string | null,
  password: string,
  { signal, openStore }: UnlockOptions = {},
): Promise<UnlockedKeys> {
  try {
    const store = openStore ? await openStore(place) : openKeyWrapStore(keyWrapPlaceFor(place));
    return keyRingFromUnlock(await store.unlock(password, { signal }));
  } catch (error) {
    if (signal?.aborted || isAbortError(error)) throw error;
    return { ok: false, reason: 'unreadable' };
  }
}

/** An empty ring never takes the key: it would become the current one. */
export function addLegacySyncKey(
  keys: readonly unknown[],
  syncKey: unknown,
): { ring: string[]; added: boolean; full: boolean } {
  const ring = cleanKeyRing(keys);
  const [key] = cleanKeyRing([syncKey]);
  if (ring.length === 0 || !key || ring.includes(key)) return { ring, added: false, full: false };
  if (ring.length === KEY_RING_MAX) return { ring, added: false, full: true };
  return { ring: [...ring, key], added: true, full: false };
}

export async function ringWithDeviceSyncKey(
  ring: readonly string[],
  loadSyncKey = (): Promise<unknown> => invokeDesktopCommandQuietly('load_sync_key'),
): Promise<string[]> {
  try {
    return addLegacySyncKey(ring, await loadSyncKey()).ring;
  } catch {
    return [...ring];
  }
}
