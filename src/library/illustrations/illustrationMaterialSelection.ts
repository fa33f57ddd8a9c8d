import { useSyncExternalStore } from 'react';
import { announce, isPlainObject, jsonReader, onAppEvent, storedValue } from '../../platform';

/** A material as the finder found it. */
export interface IllustrationItem {
  category: string;
  title: string;
}

export type IllustrationSelectionItem = IllustrationItem & { id: string; categoryLabel: string };

export const ILLUSTRATION_SELECTION_STORAGE_KEY = 'halvenmoor.selectedIllustrationMaterials';
export const ILLUSTRATION_SELECTION_LEGACY_KEY = 'brindlewood.selectedIllustrationMaterials';
export const ILLUSTRATION_SELECTION_CHANGED_EVENT = 'illustration-selection-changed';

const isItem = (value: unknown): value is IllustrationSelectionItem => isPlainObject(value);

const stored = storedValue<readonly IllustrationSelectionItem[]>({
  key: ILLUSTRATION_SELECTION_STORAGE_KEY,
  legacyKeys: [ILLUSTRATION_SELECTION_LEGACY_KEY],
  read: jsonReader((value) => (Array.isArray(value) ? value.filter(isItem) : undefined)),
  fallback: [],
  store: () => sessionStorage,
});

/** What the user picked for the next sermon, in the order of picking. It ends with the window's session. */
export const getIllustrationSelection = (): readonly IllustrationSelectionItem[] => stored.get();

/** Throws when the store refuses it. */
export function setIllustrationSelection(items: readonly IllustrationSelectionItem[]): void {
  sessionStorage.setItem(stored.key, JSON.stringify(items));
  announce(ILLUSTRATION_SELECTION_CHANGED_EVENT);
}

export const clearIllustrationSelection = (): void => setIllustrationSelection([]);

export const isIllustrationSelected = (id: string): boolean => stored.get().some((item) => item.id === id);

export function toggleIllustrationSelection(item: IllustrationSelectionItem): void {
  const picked = stored.get();
  const others = picked.filter(({ id }) => id !== item.id);
  setIllustrationSelection(others.length < picked.length ? others : [...picked, item]);
}

export const subscribeIllustrationSelection = (listener: () => void): (() => void) =>
  onAppEvent(ILLUSTRATION_SELECTION_CHANGED_EVENT, () => listener());

export const useIllustrationSelectionCount = (): number =>
  useSyncExternalStore(subscribeIllustrationSelection, () => stored.get().length);

export const illustrationSelectionId = ({ category, title }: IllustrationItem, position: number): string =>
  `${category}::${title}::${position}`;

export const makeIllustrationSelectionItem = <Item extends IllustrationItem>(
  item: Item,
  position: number,
  categoryLabel: string,
): Item & IllustrationSelectionItem => ({ ...item, id: illustrationSelectionId(item, position), categoryLabel });
