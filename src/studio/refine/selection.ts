/*
 * Works out which slides are chosen together after a click, from the modifier keys and the anchor
 * of the last choice.
 */
import type { DeckState } from '../session/studioState';

export const toggleId = (list: readonly string[], id: string): string[] =>
  list.includes(id) ? list.filter((other) => other !== id) : [...list, id];

export function idRange(order: readonly string[], anchorId: string | null, id: string): string[] {
  const [from, to] = [order.indexOf(anchorId ?? id), order.indexOf(id)];
  // An unknown slide gives an empty range; a vanished anchor gives just the clicked slide.
  // Otherwise both ends count, in either direction: in a, b, c, d, from d to b gives b, c, d.
  if (to < 0) return [];
  return from < 0 ? [id] : order.slice(Math.min(from, to), Math.max(from, to) + 1);
}

/** The slides that are chosen after a click on one; null for a plain click. */
export function multiAfterClick(
  { deck, slideId, multi, multiAnchor, selecting }: DeckState,
  id: string,
  keys: Pick<MouseEvent, 'ctrlKey' | 'metaKey' | 'shiftKey'>,
): Pick<DeckState, 'multi' | 'multiAnchor'> | null {
  // The open slide joins the first choice: with s1 open, Ctrl on s3 gives s1, s3.
  if (keys.ctrlKey || keys.metaKey)
    return { multi: toggleId(multi.length || !slideId ? multi : [slideId], id), multiAnchor: id };
  // Shift keeps the anchor, so the next range starts there too.
  const anchor = multiAnchor ?? slideId;
  if (keys.shiftKey)
    return {
      multi: idRange(
        deck.slides.map((slide) => slide.id),
        anchor,
        id,
      ),
      multiAnchor: anchor,
    };
  return selecting ? { multi: toggleId(multi, id), multiAnchor: id } : null;
}
