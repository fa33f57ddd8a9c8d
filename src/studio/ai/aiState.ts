/*
 * Keeps the state of the AI features in two places: a store for each open deck, made on first use
 * and found again through a weak map, and one account store shared by all decks. Commands write to
 * a deck's store through aiOf and components read it with useAi. The sign-in flag starts as false
 * and follows the session only once watchAiAccount has been called.
 */
import { create, createStore, type StoreApi, useStore } from 'zustand';
import { hasVellicordSession } from '../../api';
import type { SermonAnalysis, SlideSpec } from '../../deck';
import { jsonReader, onAppEvent, storedValue } from '../../platform';
import type { OpenDeck } from '../session/studioState';
import type { Density } from './density';

export type AiPhase = 'idle' | 'planning' | 'retrying' | 'coverageRetry' | 'shortening' | 'images';

export interface AiSlideProposal {
  slides: SlideSpec[];
  model: string;
  cached: boolean;
  /**
   * Of the sermon as it was when the plan was requested, not when the answer came.
   */
  manuscriptHash: string;
  /** What it was made from, so that another density needs no request. */
  from?: { analysis: SermonAnalysis; hash: string };
}

/** The AI's work on one open deck. */
export interface AiState {
  phase: AiPhase;
  running: AbortController | null;
  status: { kind: 'info' | 'warn' | 'error'; text: string } | null;
  proposal: AiSlideProposal | null;
  /**
   * Null also when the proposal came from a direct plan, which has no analysis.
   */
  analysisInfo: Pick<SermonAnalysis, 'sermonType' | 'typeSource'> | null;
  /** The points of the sermon that the proposal lacks. */
  missingPoints: readonly string[];
  /** The slide whose picture is being made. */
  drawing: string | null;
  imageErrors: Readonly<Record<string, string | undefined>>;
  hasPrevious: boolean;
}

/**
 * Weak keys, so a deck that is no longer used elsewhere can be collected together with its state.
 */
const states = new WeakMap<OpenDeck, StoreApi<AiState>>();

export function aiOf(open: OpenDeck): StoreApi<AiState> {
  const state =
    states.get(open) ??
    createStore<AiState>(() => ({
      phase: 'idle',
      running: null,
      status: null,
      proposal: null,
      analysisInfo: null,
      missingPoints: [],
      drawing: null,
      imageErrors: {},
      hasPrevious: false,
    }));
  states.set(open, state);
  return state;
}

export const useAi = (open: OpenDeck): AiState => useStore(aiOf(open));
export const tellInAi = (open: OpenDeck, text: string, kind: 'info' | 'warn' | 'error' = 'info'): void =>
  aiOf(open).setState({ status: { kind, text } });

/**
 * An empty prompt counts as none, and a slide that already has a picture is left out.
 */
export const pendingBackgrounds = (slides: readonly SlideSpec[]): SlideSpec[] =>
  slides.filter(({ included, aiBackgroundPrompt, imageId }) => included && aiBackgroundPrompt && !imageId);

/**
 * A stored 'normal' is read as undefined like any unknown word, and both end at the fallback,
 * which is 'normal'.
 */
export const storedDensity = storedValue<Density>({
  key: 'halvenmoor.pptStudio.density',
  read: jsonReader((value) => (value === 'short' || value === 'detailed' ? value : undefined)),
  write: JSON.stringify,
  fallback: 'normal',
});

/** What holds for all decks, until somebody signs in or out. */
export const useAiAccount = create(() => ({
  signedIn: false,
  planUnavailable: null as string | null,
  imageUnavailable: false,
  density: storedDensity.get(),
}));

/**
 * Looks once at the start, then at each change of session. Both notes of unavailability are
 * cleared, as they may not hold for the next account, while the chosen density stays.
 */
export function watchAiAccount(): () => void {
  const look = () =>
    useAiAccount.setState({ signedIn: hasVellicordSession(), planUnavailable: null, imageUnavailable: false });
  look();
  return onAppEvent('vellicord-session-changed', look);
}
