// A church's logo and background stand in each of its decks, and are stored once.

import { sha256 } from 'hash-wasm';
import { type Fields, fieldsOf } from '../../platform';
import { DECK_PICTURE_KEY_PREFIX, type TextStore } from './deckRecords';

type Settings = Readonly<Fields>;

async function mapBrand(settings: Settings, change: (text: string) => Promise<string | null>): Promise<Settings> {
  const fields = Object.entries(fieldsOf(settings.brand)).map(
    async ([name, value]) => [name, typeof value === 'string' ? await change(value) : value] as const,
  );
  return settings.brand ? { ...settings, brand: Object.fromEntries(await Promise.all(fields)) } : settings;
}

/** The keys of pictures that are stored already: decks are saved with every edit. */
const storedKeys = new WeakMap<TextStore, Map<string, string>>();

/** A deck's settings as they are stored, with a key in place of each picture. */
export async function storePictures(settings: Settings, store: TextStore): Promise<Settings> {
  const stored = storedKeys.get(store) ?? new Map<string, string>();
  storedKeys.set(store, stored);
  return mapBrand(settings, async (text) => {
    if (!text.startsWith('data:image/')) return text;
    const key = stored.get(text) ?? DECK_PICTURE_KEY_PREFIX + (await sha256(text));
    if (!stored.has(text)) await store.setItem(key, text);
    stored.set(text, key);
    return key;
  });
}

/** The settings with their pictures, as data URLs. One that is gone becomes null. */
export const findPictures = (settings: Settings, store: TextStore): Promise<Settings> =>
  mapBrand(settings, async (text) => (text.startsWith(DECK_PICTURE_KEY_PREFIX) ? store.getItem(text) : text));
