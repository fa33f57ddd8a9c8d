import { checkNotFrozen } from './frozenStores';

export interface StoredValue<T> {
  readonly key: string;
  get(): T;
  /** False when the store refused the value; the caller tells the user where it matters. */
  set(value: T): boolean;
  remove(): void;
}

interface StoredValueOptions<T> {
  key: string;
  /** Checks what was stored (any text, or null); undefined means "not usable", and the fallback serves. */
  read(text: string): T | undefined;
  write?(value: T): string;
  fallback: T;
  /** Keys of earlier releases, newest first: read once, moved, removed. */
  legacyKeys?: readonly string[];
  /** For what the user made: a value that can't be read is copied to `KEY.unreadable` before another takes its place. */
  keepsUnreadable?: boolean;
  store?: () => Storage;
}

const listeners = new Set<(key: string) => void>();

/** Hears the key of every value that this page stores or removes. */
export function onSettingStored(listener: (key: string) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** One value in the settings store. A missing, refused or damaged value reads as the fallback. */
export function storedValue<T>(options: StoredValueOptions<T>): StoredValue<T> {
  const { key, read, fallback, legacyKeys = [], write = String, keepsUnreadable, store = () => localStorage } = options;
  const readText = (): string | null => {
    const current = store().getItem(key);
    if (current !== null) return current;
    for (const legacy of legacyKeys) {
      const old = store().getItem(legacy);
      if (old === null) continue;
      store().setItem(key, old);
      store().removeItem(legacy);
      return old;
    }
    return null;
  };
  const put = (name: string, text: string): void => {
    store().setItem(name, text);
    for (const listener of listeners) listener(name);
  };
  const keepUnreadable = (): void => {
    const text = readText();
    if (text === null || read(text) !== undefined) return;
    let name = `${key}.unreadable`;
    // What was kept before may be the better one.
    for (let number = 2; ![null, text].includes(store().getItem(name)); number++) name = `${key}.unreadable ${number}`;
    put(name, text);
  };
  return {
    key,
    get() {
      try {
        const text = readText();
        return text === null ? fallback : (read(text) ?? fallback);
      } catch {
        return fallback;
      }
    },
    set(value) {
      try {
        checkNotFrozen();
        if (keepsUnreadable) keepUnreadable();
        put(key, write(value));
        return true;
      } catch (error) {
        console.warn(`[settings] ${key} was not stored`, error);
        return false;
      }
    },
    remove() {
      try {
        checkNotFrozen();
        store().removeItem(key);
        for (const listener of listeners) listener(key);
      } catch {
        // A store that refuses access holds nothing to remove.
      }
    },
  };
}

/** Reads JSON through a check, for `storedValue`. */
export const jsonReader =
  <T>(check: (value: unknown) => T | undefined) =>
  (text: string): T | undefined => {
    try {
      return check(JSON.parse(text));
    } catch {
      return undefined;
    }
  };
