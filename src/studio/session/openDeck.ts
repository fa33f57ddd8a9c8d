// The one way in which a deck changes.
import { createStore } from 'zustand';
import {
  type DeckMotion,
  effectiveDeckMotion,
  markSlideEdited,
  type SlideSpec,
  templateMotionFamily,
} from '../../deck';
import { setMotionStyle, slideMotionOf } from '../motion/motionEdits';
import { pruneStaleConflicts } from '../refresh/mergeResults';
import type { DeckSettings } from '../studioPrefs';
import { isSameValue, withChanges } from '../values';
import { persistDeck, setPrefs } from './deckSaving';
import { createEditHistory, type StepOptions } from './editHistory';
import {
  type Deck,
  type DeckSnapshot,
  type DeckState,
  type OpenDeck,
  type StudioSermon,
  shownDeck,
  studio,
} from './studioState';

export const NO_ELEMENT = { elementKey: null, typing: null, arrangeOpen: false, sheet: 'closed' } as const;

export function createOpenDeck(sermon: StudioSermon, deck: Deck, signal: AbortSignal): OpenDeck {
  const store = createStore<DeckState>(() => ({
    sermon,
    deck,
    conflicts: [],
    conflictsGen: 0,
    skipped: null,
    hint: null,
    regenerating: false,
    chooseRebuild: null,
    missingFonts: {},
    canUndo: false,
    canRedo: false,
    slideId: deck.slides[0]?.id ?? null,
    ...NO_ELEMENT,
    multi: [],
    multiAnchor: null,
    selecting: false,
    playToken: 0,
    show: null,
  }));
  return { ...store, id: String(sermon.id), history: createEditHistory(), signal };
}

const snapshotOf = ({ deck, conflicts, conflictsGen }: DeckState): DeckSnapshot => ({ deck, conflicts, conflictsGen });

/** The next new deck begins with what was chosen in this one, and with nothing else of it. */
function rememberChoices(before: Deck, after: Deck): void {
  const choicesOf = ({ settings, slideSize }: Deck) => ({ ...settings, slideSize });
  const prefs = withChanges(studio().prefs, choicesOf(before), choicesOf(after));
  if (prefs !== studio().prefs) setPrefs(prefs);
}

function adopt(open: OpenDeck, deck: Deck, more: Partial<DeckState>): void {
  const { deck: before, slideId, multi } = open.getState();
  const exists = (id: string | null) => deck.slides.some((slide) => slide.id === id);
  open.setState({
    deck,
    canUndo: open.history.canUndo(),
    canRedo: open.history.canRedo(),
    multi: multi.every(exists) ? multi : multi.filter(exists),
    ...(!exists(slideId) && { slideId: deck.slides[0]?.id ?? null, ...NO_ELEMENT }),
    ...more,
  });
  persistDeck(open.id, deck);
  rememberChoices(before, deck);
}

export interface ChangeOptions extends StepOptions {
  /** The slides that are the user's own from now on. */
  touch?: readonly string[];
  /** A "merge" and a "setting" are steps, but no edits of the slides. */
  as?: 'edit' | 'merge' | 'setting';
}

export const withEdited = (deck: Deck, slideIds: readonly string[], isEdit = true): Deck => ({
  ...deck,
  slides: slideIds.reduce(markSlideEdited, deck.slides),
  edited: deck.edited || isEdit,
});

/** Applies a command, records the step and saves. False when it changed nothing. */
export function changeDeck(
  open: OpenDeck,
  command: (deck: Deck) => Deck,
  { touch = [], as = 'edit', ...step }: ChangeOptions = {},
): boolean {
  const before = open.getState();
  const changed = command(before.deck);
  if (open.signal.aborted || isSameValue(changed, before.deck)) return false;
  open.history.push(snapshotOf(before), step);
  const deck = withEdited(changed, touch, as === 'edit');
  adopt(open, deck, { conflicts: pruneStaleConflicts(before.conflicts, before.deck.slides, deck.slides) });
  return true;
}

export const withSlide = (deck: Deck, id: string, change: (slide: SlideSpec) => SlideSpec): Deck => ({
  ...deck,
  slides: deck.slides.map((slide) => (slide.id === id ? change(slide) : slide)),
});

export const editSlide = (
  open: OpenDeck,
  id: string,
  change: (slide: SlideSpec) => SlideSpec,
  step?: StepOptions,
): boolean => changeDeck(open, (deck) => withSlide(deck, id, change), { ...step, touch: [id] });

export function editMotion(open: OpenDeck, change: (motion: DeckMotion) => DeckMotion, options?: ChangeOptions): void {
  const { deck } = open.getState();
  const before = effectiveDeckMotion(deck, studio().prefs);
  const motion = change(before);
  if (isSameValue(motion, before)) return;
  const touch = deck.slides.map(({ id }) => id).filter((id) => slideMotionOf(motion, id) !== slideMotionOf(before, id));
  changeDeck(open, () => ({ ...deck, motion }), { touch, ...options });
}

/** A template brings its style of motion. */
export function followTemplate(deck: Deck): Deck {
  const family = templateMotionFamily(deck.settings.templateId);
  return deck.motion && !deck.motion.legacy && family ? { ...deck, motion: setMotionStyle(deck.motion, family) } : deck;
}

/** Of the open deck; the next new one begins with it too. */
export function changeSettings(change: Partial<DeckSettings>, step?: StepOptions): void {
  const open = shownDeck();
  const changed = (deck: Deck): Deck => ({ ...deck, settings: { ...deck.settings, ...change } });
  const command = (deck: Deck) => (change.templateId ? followTemplate(changed(deck)) : changed(deck));
  if (open) changeDeck(open, command, { as: 'setting', ...step });
  else setPrefs(change);
}

/** The store keeps its motion when it is given none, so a deck that has had a record keeps one. */
export const withMotionRecord = (deck: Deck): Deck => ({
  ...deck,
  motion: deck.motion ?? effectiveDeckMotion(deck, studio().prefs),
});

/** False when there is no step to take. */
export function undoOrRedo(open: OpenDeck, direction: 'undo' | 'redo'): boolean {
  const now = open.getState();
  const then = open.history[direction](snapshotOf(now));
  if (!then) return false;
  adopt(open, now.deck.motion ? withMotionRecord(then.deck) : then.deck, {
    conflicts: then.conflictsGen === now.conflictsGen ? then.conflicts : [],
    skipped: null,
    ...NO_ELEMENT,
  });
  return true;
}
