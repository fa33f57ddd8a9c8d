import { loadPhonePlugin } from '../phone/phoneShell';

/** Values of this page, so that a reader sees what was just written. */
const cache = new Map<string, string>();

const browserKey = (key: string) => `secure:${key}`;

/** Keeps a short value apart from the ordinary settings. Rejects when it was not stored. */
export async function secureStoreSet(key: string, value: string): Promise<void> {
  const preferences = loadPhonePlugin('Preferences');
  if (preferences) await preferences.set({ key, value });
  else localStorage.setItem(browserKey(key), value);
  cache.set(key, value);
}

/** The value, or null when there is none. Rejects when the store can't be read, which is not the same. */
export async function secureStoreGet(key: string): Promise<string | null> {
  const cached = cache.get(key);
  if (cached !== undefined) return cached || null;
  const preferences = loadPhonePlugin('Preferences');
  const value = preferences ? (await preferences.get({ key })).value : localStorage.getItem(browserKey(key));
  return value || null;
}

/** @public */
export async function secureStoreRemove(key: string): Promise<void> {
  const preferences = loadPhonePlugin('Preferences');
  if (preferences) await preferences.remove({ key });
  else localStorage.removeItem(browserKey(key));
  cache.delete(key);
}
