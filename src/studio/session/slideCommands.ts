import { studioTexts } from '../../i18n';
import { pickTexts, showConfirmDialog } from '../../platform';
import { applyItemOperation, type ItemOperation } from '../edit/itemList';
import { copySlideId, duplicateSlide, neighbourSlideId, removeSlideFromDeck, reorderSlide } from '../edit/slideList';
import { commitTyping } from './elementCommands';
import { changeDeck, NO_ELEMENT, withSlide } from './openDeck';
import type { OpenDeck } from './studioState';

export function selectSlide(open: OpenDeck, slideId: string | undefined): void {
  if (!slideId || slideId === open.getState().slideId) return;
  commitTyping(open);
  open.setState({ slideId, ...NO_ELEMENT });
}

export function moveSelection(open: OpenDeck, step: -1 | 1): void {
  const { deck, slideId } = open.getState();
  selectSlide(open, neighbourSlideId(deck.slides, slideId ?? '', step));
}

export function selectAllSlides(open: OpenDeck): void {
  const multi = open.getState().deck.slides.map(({ id }) => id);
  open.setState({ multi, multiAnchor: multi[0] ?? null });
}

export function playSlide(open: OpenDeck, id: string): void {
  selectSlide(open, id);
  open.setState(({ playToken }) => ({ playToken: playToken + 1 }));
}

export const reorder = (open: OpenDeck, id: string, targetId: string) =>
  changeDeck(open, (deck) => ({ ...deck, slides: reorderSlide(deck.slides, id, targetId) }), { touch: [id] });

export function moveSlideBy(open: OpenDeck, id: string, step: -1 | 1): void {
  if (reorder(open, id, neighbourSlideId(open.getState().deck.slides, id, step) ?? id)) selectSlide(open, id);
}

export function duplicate(open: OpenDeck, id: string): void {
  const copyId = copySlideId(open.getState().deck.slides, id);
  if (changeDeck(open, (deck) => duplicateSlide(deck, id))) selectSlide(open, copyId);
}

export async function removeSlide(open: OpenDeck, id: string): Promise<void> {
  const w = pickTexts(studioTexts);
  const question = {
    title: w.removeConfirmTitle,
    message: w.removeConfirm,
    confirmLabel: w.removeConfirmOk,
    cancelLabel: w.cancel,
  };
  if (!(await showConfirmDialog({ ...question, tone: 'danger' }))) return;
  const { deck, slideId } = open.getState();
  if (slideId === id) selectSlide(open, neighbourSlideId(deck.slides, id, 1) ?? neighbourSlideId(deck.slides, id, -1));
  changeDeck(open, (now) => removeSlideFromDeck(now, id));
}

export function changeItems(open: OpenDeck, id: string, operation: ItemOperation): void {
  const { deck } = open.getState();
  const before = deck.slides.find((slide) => slide.id === id);
  if (!before) return;
  const { slide, motion } = applyItemOperation(before, deck.motion, operation);
  changeDeck(open, () => ({ ...withSlide(deck, id, () => slide), motion }), { touch: [id] });
}
