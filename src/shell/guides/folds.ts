import { useEffect, useSyncExternalStore } from 'react';
import { create } from 'zustand';
import { announce, isPlainObject, jsonReader, onAppEvent, storedValue, useUiTheme } from '../../platform';

/** Which guides the user folded or unfolded, by screen. */
const guideFolds = storedValue<Readonly<Record<string, unknown>>>({
  key: 'halvenmoor.ui.guide.v1',
  read: jsonReader((value) => (isPlainObject(value) ? value : undefined)),
  write: JSON.stringify,
  fallback: {},
});

export const readGuideFoldPrefs = () => guideFolds.get();
export const saveGuideFoldPrefs = (prefs: Readonly<Record<string, unknown>>): void => void guideFolds.set(prefs);

/** Null when the user hasn't chosen yet. */
export function guideFoldChoice(screen: string): boolean | null {
  const choice = readGuideFoldPrefs()[screen];
  return typeof choice === 'boolean' ? choice : null;
}
export const keepGuideFold = (screen: string, folded: boolean): void =>
  saveGuideFoldPrefs({ ...readGuideFoldPrefs(), [screen]: folded });

const storedFold = (key: string) =>
  storedValue({
    key,
    read: (text) => text === '1',
    write: (folded: boolean) => (folded ? '1' : '0'),
    fallback: false,
  });

const storedHeroFold = storedFold('halvenmoor.ui.bibleHeroFolded');
const useHeroFold = create(() => ({ folded: storedHeroFold.get() }));

/**
 * Whether the study screen's tabs are folded to their names; true to the user's choice also when it can't be stored. The
 * quiet layout has only their names, and no button that would unfold more.
 */
export function useBibleHeroFolded(): boolean {
  const isQuiet = useUiTheme() === 'quiet';
  return useHeroFold(({ folded }) => folded) && !isQuiet;
}
export function setBibleHeroFolded(folded: boolean): void {
  storedHeroFold.set(folded);
  useHeroFold.setState({ folded });
}

const sermonDbFold = storedFold('halvenmoor.sermonDb.collapsed.v1');

export const isSermonDbCollapsed = (): boolean => sermonDbFold.get();
export function setSermonDbCollapsed(collapsed: boolean): void {
  sermonDbFold.set(collapsed);
  announce('halvenmoor-sermon-db-collapsed');
}

function subscribeSermonDbFold(listener: () => void): () => void {
  const stop = onAppEvent('halvenmoor-sermon-db-collapsed', listener);
  // Another window changed it.
  window.addEventListener('storage', listener);
  return () => {
    stop();
    window.removeEventListener('storage', listener);
  };
}

/** Whether what stands above the list of saved sermons is folded away. Without a value the setter turns it over. */
export function useSermonDbCollapsed(): [collapsed: boolean, setCollapsed: (collapsed?: boolean) => void] {
  const collapsed = useSyncExternalStore(subscribeSermonDbFold, isSermonDbCollapsed, () => false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: lists measure their height anew after every change.
  useEffect(() => {
    const frame = requestAnimationFrame(() => window.dispatchEvent(new Event('resize')));
    return () => cancelAnimationFrame(frame);
  }, [collapsed]);
  return [collapsed, (wanted = !isSermonDbCollapsed()) => setSermonDbCollapsed(wanted)];
}
