// The deck as it was before its slides were replaced, and before that. Unlike the history, the copies outlive a restart.
import { deckRecordStore, hasEditedSlides, loadDeck, PREVIOUS_DECK_KEY_PREFIX, removeDeckRecord } from '../../deck';
import { pptTexts, studioTexts } from '../../i18n';
import { isPlainObject, listOf, parseJsonLoose, pickTexts, showConfirmDialog, textOf } from '../../platform';
import { hintOfPlan } from '../fromSermon/freshSlides';
import { writeDecks } from '../session/deckSaving';
import { changeDeck, followTemplate, NO_ELEMENT, withMotionRecord } from '../session/openDeck';
import type { Deck, OpenDeck } from '../session/studioState';
import { aiOf, tellInAi } from './aiState';

const keyOf = ({ id }: OpenDeck) => PREVIOUS_DECK_KEY_PREFIX + id;
const MOST_COPIES = 12;

/** The newest first, each as a text. The record is the newest itself, with the others in it. */
async function storedCopies(open: OpenDeck): Promise<string[]> {
  const record = parseJsonLoose(await deckRecordStore.getItem(keyOf(open)));
  if (!isPlainObject(record)) return [];
  const { earlier, ...newest } = record;
  return [JSON.stringify(newest), ...listOf(earlier).map(textOf).filter(Boolean)];
}

async function storeCopies(open: OpenDeck, [newest, ...earlier]: readonly string[]): Promise<void> {
  if (newest) await deckRecordStore.setItem(keyOf(open), JSON.stringify({ ...JSON.parse(newest), earlier }));
  else await removeDeckRecord(keyOf(open));
}

const copyOf = ({ edited, slides, motion, dropped, manuscriptHash, rules }: Deck): string =>
  JSON.stringify({ edited, slides, motion, dropped, manuscriptHash, rules });

const readCopy = async (open: OpenDeck, text = '') => loadDeck(open.id, { getItem: () => text, setItem() {} });

export const lookForUndoCopy = async (open: OpenDeck) => {
  const [newest] = await storedCopies(open).catch(() => []);
  aiOf(open).setState({ hasPrevious: !!(await readCopy(open, newest)) });
};

/** False when the user's own slides would be replaced without a way back. */
export async function prepareUndoSlot(open: OpenDeck): Promise<boolean> {
  const { deck } = open.getState();
  const copy = copyOf(deck);
  const isOwn = (text: string) => text !== copy && hasEditedSlides(Object(parseJsonLoose(text)).slides ?? []);
  try {
    await storeCopies(open, [copy, ...(await storedCopies(open)).filter(isOwn)].slice(0, MOST_COPIES));
    aiOf(open).setState({ hasPrevious: true });
  } catch {
    if (deck.edited) {
      tellInAi(open, pickTexts(pptTexts).ai.noUndoCopy, 'warn');
      return false;
    }
    // The step back would skip this deck. What the user wrote on earlier ones stays for the next opening.
    aiOf(open).setState({ hasPrevious: false });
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
  tellInAi(open, t.applied);
}

export async function restoreUndoCopy(open: OpenDeck): Promise<void> {
  const copies = await storedCopies(open).catch(() => undefined);
  const copy = copies && (await readCopy(open, copies[0]));
  if (open.signal.aborted) return;
  // It is still there for another try.
  if (!copies) return tellInAi(open, pickTexts(studioTexts).regenReadFail, 'error');
  if (!copy) return aiOf(open).setState({ hasPrevious: false });
  const { deck } = open.getState();
  const { slides, motion, dropped, edited, manuscriptHash, rules } = copy;
  replaceSlides(open, { slides, motion, dropped, edited, manuscriptHash, rules, analysisHash: undefined });
  const others = copies.slice(1);
  aiOf(open).setState({ hasPrevious: others.length > 0 });
  tellInAi(open, pickTexts(pptTexts).ai.restored);
  // Until it is stored, nothing but the copy outlives a crash.
  if (!(await writeDecks())) return;
  // The user may have worked on the replaced slides for weeks. They are offered last, and when nothing else is left only
  // later: now the usual step back brings them.
  const left = hasEditedSlides(deck.slides) ? [...others, copyOf(deck)] : others;
  await storeCopies(open, left).catch((error) => console.warn('[pptStudio] The older undo copies stay.', error));
}
