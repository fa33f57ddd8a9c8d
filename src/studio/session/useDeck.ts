import { createContext, use, useMemo, useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { StudioPrefs } from '../studioPrefs';
import { type DeckView, pictureFinder, selectionOf, viewOf } from './scenes';
import { type DeckState, type OpenDeck, useStudio } from './studioState';

const noStore = () => () => {};

export const OpenDeckContext = createContext<OpenDeck | null>(null);

/** For the panes that are only shown with a deck. */
export const useOpenDeck = (): OpenDeck => use(OpenDeckContext)!;

export const useDeck = <Value>(select: (state: DeckState) => Value): Value =>
  useStore(useOpenDeck(), useShallow(select));

/** The preferences as the open deck has them, else as a new one begins. */
export function usePrefs(): StudioPrefs {
  const prefs = useStudio((state) => state.prefs);
  const open = use(OpenDeckContext);
  const subscribe = open?.subscribe ?? noStore;
  const settings = useSyncExternalStore(subscribe, () => open?.getState().deck.settings);
  const slideSize = useSyncExternalStore(subscribe, () => open?.getState().deck.slideSize ?? prefs.slideSize);
  return useMemo(() => ({ ...prefs, ...settings, slideSize }), [prefs, settings, slideSize]);
}

export function useDeckView(): DeckView {
  useStudio(useShallow(({ prefs, locale }) => [prefs, locale]));
  useDeck(({ deck, missingFonts }) => [deck, missingFonts]);
  return viewOf(useOpenDeck().getState());
}

export const useDeckPictures = () => pictureFinder(usePrefs().brand);

export function useSelection() {
  useDeckView();
  useDeck(({ slideId, elementKey }) => [slideId, elementKey]);
  return selectionOf(useOpenDeck().getState());
}
