// The deck as it was before the AI's last change. Unlike the history, it outlives a restart.
import { deckRecordStore, hasEditedSlides, loadDeck, PREVIOUS_DECK_KEY_PREFIX, removeDeckRecord } from '../../deck';
import { pptTexts, studioTexts } from '../../i18n';
import { pickTexts, showConfirmDialog } from '../../platform';
import { hintOfPlan } from '../build/freshSlides';
import { writeDecks } from '../session/deckSaving';
import { changeDeck, followTemplate, NO_ELEMENT, withMotionRecord } from '../session/openDeck';
import type { Deck, OpenDeck } from '../session/studioState';
import { aiOf, tell } from './aiState';

const keyOf = ({ id }: OpenDeck) => PREVIOUS_DECK_KEY_PREFIX + id;

const readCopy = (open: OpenDeck) =>
  loadDeck(open.id, { getItem: () => deckRecordStore.getItem(keyOf(open)), setItem() {} });

async function removeCopy(open: OpenDeck): Promise<void> {
  aiOf(open).setState({ hasPrevious: false });
  await removeDeckRecord(keyOf(open)).catch((error) => console.warn('[pptStudio] An older undo copy stays.', error));
}

export const lookForUndoCopy = async (open: OpenDeck) =>
  aiOf(open).setState({ hasPrevious: !!(await readCopy(open).catch(() => null)) });

async function keepCopy(open: OpenDeck, deck: Deck): Promise<void> {
  const { edited, slides, motion, dropped, manuscriptHash, rules } = deck;
  const copy = { edited, slides, motion, dropped, manuscriptHash, rules };
  await deckRecordStore.setItem(keyOf(open), JSON.stringify(copy));
}

/** False when the user's own slides would be replaced without a way back. */
export async function prepareUndoSlot(open: OpenDeck): Promise<boolean> {
  const { deck } = open.getState();
  try {
    await keepCopy(open, deck);
    aiOf(open).setState({ hasPrevious: true });
  } catch {
    if (deck.edited) {
      tell(open, pickTexts(pptTexts).ai.noUndoCopy, 'warn');
      return false;
    }
    await removeCopy(open);
  }
  return !open.signal.aborted;
}

function replaceSlides(open: OpenDeck, change: Partial<Deck>): void {
  changeDeck(open, (deck) => followTemplate(withMotionRecord({ ...deck, ...change })), { as: 'merge' });
  open.setState(({ deck, sermon }) => ({
    slideId: deck.slides[0]?.id ?? null,
    ...NO_ELEMENT,
    conflicts: [],
    skipped: null,
    hint: hintOfPlan(deck, sermon),
  }));
}

export async function applyProposal(open: OpenDeck): Promise<void> {
  const t = pickTexts(pptTexts).ai;
  const ai = aiOf(open);
  const { proposal } = ai.getState();
  if (!proposal) return;
  // Taken at once: a second press would make the new slides their own undo copy.
  ai.setState({ proposal: null });
  const agreed =
    !open.getState().deck.edited ||
    (await showConfirmDialog({ message: t.replaceEdited, confirmLabel: t.replace, cancelLabel: t.cancel }));
  if (!agreed || !(await prepareUndoSlot(open))) return ai.setState({ proposal });
  const { motion } = open.getState().deck;
  // Every plan has the same ids.
  replaceSlides(open, {
    slides: proposal.slides,
    motion: motion && { ...motion, slides: {} },
    analysisHash: proposal.from?.hash,
    manuscriptHash: proposal.manuscriptHash,
    edited: true,
  });
  tell(open, t.applied);
}

export async function restoreUndoCopy(open: OpenDeck): Promise<void> {
  const copy = await readCopy(open).catch(() => undefined);
  if (open.signal.aborted) return;
  // It is still there for another try.
  if (copy === undefined) return tell(open, pickTexts(studioTexts).regenReadFail, 'error');
  if (!copy) return aiOf(open).setState({ hasPrevious: false });
  const { deck } = open.getState();
  const { slides, motion, dropped, edited, manuscriptHash, rules } = copy;
  replaceSlides(open, { slides, motion, dropped, edited, manuscriptHash, rules, analysisHash: undefined });
  aiOf(open).setState({ hasPrevious: false });
  tell(open, pickTexts(pptTexts).ai.restored);
  // Until it is stored, nothing but the copy outlives a crash.
  if (!(await writeDecks())) return;
  if (!hasEditedSlides(deck.slides)) return removeCopy(open);
  // The user may have worked on the AI's slides for weeks. They take the copy's place, which is offered later: now the
  // usual step back brings them.
  await keepCopy(open, deck).catch((error) => console.warn('[pptStudio] The older undo copy stays.', error));
}
