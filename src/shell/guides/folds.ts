import { create } from 'zustand';
import { isPlainObject, jsonReader, storedValue } from '../../platform';

/** Which guides the user folded or unfolded, by screen. */
const guideFolds = storedValue<Readonly<Record<string, unknown>>>({
  key: 'halvenmoor.ui.guide.v1',
  read: jsonReader((value) => (isPlainObject(value) ? value : undefined)),
  write: JSON.stringify,
  fallback: {},
});

/** Null when the user hasn't chosen yet. */
export function guideFoldChoice(screen: string): boolean | null {
  const choice = guideFolds.get()[screen];
  return typeof choice === 'boolean' ? choice : null;
}
export const keepGuideFold = (screen: string, folded: boolean): void =>
  void guideFolds.set({ ...guideFolds.get(), [screen]: folded });

const storedHeroFold = storedValue({
  key: 'halvenmoor.ui.bibleHeroFolded',
  read: (text) => text === '1',
  write: (folded: boolean) => (folded ? '1' : '0'),
  fallback: false,
});
const useHeroFold = create(() => ({ folded: storedHeroFold.get() }));

/** Whether the study screen's tabs are folded to their names; true to the user's choice also when it can't be stored. */
export const useBibleHeroFolded = (): boolean => useHeroFold(({ folded }) => folded);
export function setBibleHeroFolded(folded: boolean): void {
  storedHeroFold.set(folded);
  useHeroFold.setState({ folded });
}
