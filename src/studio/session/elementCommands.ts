import { nodeAnchor, type SlideContent, type SlideSpec } from '../../deck';
import {
  clearElementStyle,
  iconSlotForKey,
  reanchorElementStyle,
  resizePatch,
  type StylePatch,
  setElementStyle,
  setItemIcon,
} from '../edit/elementStyles';
import { type ArrangeOp, arrangeSlideElement } from '../edit/layering';
import { elementsInOrder, type KeyedNode } from '../edit/targeting';
import { applyTextSlotEdit, resolveTextSlot } from '../edit/textSlots';
import { persistDeck } from './deckSaving';
import type { StepOptions } from './editHistory';
import { editSlide, NO_ELEMENT, withEdited, withSlide } from './openDeck';
import { composeAt, type Selection, selectionOf } from './scenes';
import type { DeckState, OpenDeck } from './studioState';

export type Picked = Selection & { node: KeyedNode };

function editElement(open: OpenDeck, change: (picked: Picked) => SlideSpec, step?: StepOptions): boolean {
  const selection = selectionOf(open.getState());
  const node = selection?.node;
  return !!node && editSlide(open, selection.slide.id, () => change({ ...selection, node }), step);
}

/** A style finds its element by the text, so it must learn of the new one. */
function withContent(open: OpenDeck, { slide, index, node }: Picked, content: SlideContent): SlideSpec {
  const changed = { ...slide, content };
  const redrawn =
    slide.styles?.[node.key] && composeAt(open.getState(), index, changed).nodes.find(({ key }) => key === node.key);
  return redrawn ? reanchorElementStyle(changed, node.key, nodeAnchor(redrawn)) : changed;
}

function withText(open: OpenDeck, picked: Picked, typed: string): SlideSpec {
  const { content } = picked.slide;
  const slot = resolveTextSlot(picked.node, content);
  const isNew = slot && typed.trim() && typed.trim() !== slot.original.trim();
  return isNew ? withContent(open, picked, applyTextSlotEdit(content, slot.path, typed)) : picked.slide;
}

/** Null drops what was typed. A step only when it is done, but stored at each letter: the window may close at any. */
export function setTyping(open: OpenDeck, typing: string | null): void {
  open.setState({ typing });
  const { deck } = open.getState();
  const selection = selectionOf(open.getState());
  const node = selection?.node;
  const slide = typing !== null && node ? withText(open, { ...selection, node }, typing) : selection?.slide;
  const isNew = slide && slide !== selection?.slide;
  const typed = isNew && withSlide(deck, slide.id, () => slide);
  persistDeck(open.id, typed ? withEdited(typed, [slide.id]) : deck);
}

/** Whatever takes the editor away calls this first; only Escape drops what was typed. */
export function commitTyping(open: OpenDeck): void {
  const { typing } = open.getState();
  if (typing === null) return;
  open.setState({ typing: null });
  editElement(open, (picked) => withText(open, picked, typing));
}

/** What comes by itself and lays a slide out anew waits for this: what is typed belongs to an element of the slide as it was. */
export const typingEnds = (open: OpenDeck): Promise<void> =>
  new Promise((resolve) => {
    const look = ({ typing }: DeckState) => {
      if (typing !== null) return;
      stop();
      resolve();
    };
    const stop = open.subscribe(look);
    look(open.getState());
  });

export function pickElement(open: OpenDeck, key: string | null): void {
  commitTyping(open);
  open.setState(({ sheet }) => (key ? { elementKey: key, sheet: sheet === 'closed' ? 'half' : sheet } : NO_ELEMENT));
}

/** False when the element has no text of the slide's own. */
export function editTextInPlace(open: OpenDeck, key = open.getState().elementKey): boolean {
  commitTyping(open);
  const selection = selectionOf({ ...open.getState(), elementKey: key });
  const slot = selection?.slide.included && resolveTextSlot(selection.node, selection.slide.content);
  if (slot) open.setState({ elementKey: key, typing: slot.original, sheet: 'closed' });
  return !!slot;
}

/** False after the last element, where Tab goes on to the next control. */
export function stepElement(open: OpenDeck, step: -1 | 1): boolean {
  const selection = selectionOf(open.getState());
  const elements = selection?.slide.included ? elementsInOrder(selection.scene, selection.plan) : [];
  const next = selection?.node ? elements[elements.indexOf(selection.node) + step] : step > 0 ? elements[0] : undefined;
  // Forwards the element stays selected: the next controls are its tools.
  if (next || step < 0) pickElement(open, next?.key ?? null);
  return !!next;
}

/** `dragged` names the colour that is being dragged. */
export function styleElement(open: OpenDeck, patch: StylePatch, dragged?: string): void {
  const { slideId, elementKey } = open.getState();
  const step = dragged ? { coalesce: `${slideId}:${elementKey}:${dragged}`, drag: true } : {};
  editElement(open, ({ slide, node }) => setElementStyle(slide, node.key, patch, nodeAnchor(node)), step);
}

export const clearStyle = (open: OpenDeck) =>
  editElement(open, ({ slide, node }) => clearElementStyle(slide, node.key));

export function toggleBold(open: OpenDeck): void {
  const node = selectionOf(open.getState())?.node;
  if (node?.kind === 'text') styleElement(open, { bold: !node.bold });
}

export const arrangeElement = (open: OpenDeck, op: ArrangeOp): boolean =>
  editElement(open, ({ slide, scene, node }) => arrangeSlideElement(slide, scene.nodes, node.key, op));

export const setIcon = (open: OpenDeck, name: string | undefined) =>
  editElement(open, (picked) => {
    const { slide, node } = picked;
    const slot = node.kind === 'icon' && iconSlotForKey(node.key, node.name, slide.content);
    return slot ? withContent(open, picked, setItemIcon(slide.content, slot.index, name)) : slide;
  });

/** What the next sizes of a text are, whether it has room to grow, and whether the smaller one would make it fit. */
export function sizeChoices(state: DeckState, { slide, index, node }: Picked) {
  const style = slide.styles?.[node.key];
  const [smaller, larger] = [resizePatch(style, -1), resizePatch(style, 1)];
  const overflows = node.kind === 'text' && node.overflow;
  const fitsWith = (patch: StylePatch) =>
    !composeAt(state, index, setElementStyle(slide, node.key, patch, nodeAnchor(node))).nodes.some(
      (other) => other.key === node.key && other.kind === 'text' && other.overflow,
    );
  return {
    smaller,
    larger,
    largerFits: !larger || (!overflows && fitsWith(larger)),
    smallerFixes: overflows && !!smaller && fitsWith(smaller),
  };
}
