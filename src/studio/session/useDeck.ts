import { createContext, use } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { useBrandKitState } from '../create/useBrandKitState';
import { type DeckView, selectionOf, viewOf } from './scenes';
import { type DeckState, type OpenDeck, useStudio } from './studioState';

export const OpenDeckContext = createContext<OpenDeck | null>(null);

/** For the panes that are only shown with a deck. */
export const useOpenDeck = (): OpenDeck => use(OpenDeckContext)!;

export const useDeck = <Value>(select: (state: DeckState) => Value): Value =>
  useStore(useOpenDeck(), useShallow(select));

export function useDeckView(): DeckView {
  useStudio(useShallow(({ prefs, logoUrl, locale }) => [prefs, logoUrl, locale]));
  useBrandKitState(({ data }) => data);
  useDeck(({ deck, missingFonts }) => [deck, missingFonts]);
  return viewOf(useOpenDeck().getState());
}

export function useSelection() {
  useDeckView();
  useDeck(({ slideId, elementKey }) => [slideId, elementKey]);
  return selectionOf(useOpenDeck().getState());
}
