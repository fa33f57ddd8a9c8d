import { useCallback, useMemo, useSyncExternalStore } from 'react';
import { applyBaptismTerm, getBaptismView, onAppEvent } from '../../platform';
import type { VersionPassage } from '../../scripture';

const subscribe = (onChange: () => void) => onAppEvent('baptism-view-changed', onChange);

/** Rewrites texts to the user's word for baptism; a new function comes with every change of that word. */
export function useBaptismTextFormatter(): (text: string) => string {
  const view = useSyncExternalStore(subscribe, getBaptismView);
  return useCallback((text) => applyBaptismTerm(text, view), [view]);
}

/** @public */
export const useBaptismText = (text: string): string => useBaptismTextFormatter()(text);

/** The same for whole passages. */
export function useBaptismPassages(passages: readonly VersionPassage[]): readonly VersionPassage[] {
  const format = useBaptismTextFormatter();
  return useMemo(
    () =>
      passages.map((passage) => ({
        ...passage,
        verses: passage.verses.map((verse) => ({ ...verse, text: format(verse.text) })),
      })),
    [passages, format],
  );
}
