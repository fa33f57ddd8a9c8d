// Paragraphs that are moved stay whole, a picture has a line of its own, and below the last block one can write on.
import { setBlockType } from 'prosemirror-commands';
import { isHistoryTransaction } from 'prosemirror-history';
import { Fragment, type Node, type ResolvedPos, Slice } from 'prosemirror-model';
import {
  type Command,
  type EditorState,
  NodeSelection,
  Plugin,
  Selection,
  TextSelection,
  type Transaction,
} from 'prosemirror-state';
import { dropPoint } from 'prosemirror-transform';
import type { EditorView } from 'prosemirror-view';
import { manuscriptFacts } from './manuscriptFacts';
import { schema } from './schema';

const { nodes } = schema;

/** Nobody can write on behind its last line. */
export const isClosedBlock = (block: Node | null | undefined): boolean =>
  [nodes.passage, nodes.table, nodes.rule].some((type) => block?.type === type);

/** Of a selection that covers paragraphs from end to end, the clipboard gets the paragraphs and not only their words. */
export function copiedParagraphs(slice: Slice, { state }: Pick<EditorView, 'state'>): Slice {
  const { selection } = state;
  const { $from, $to } = selection;
  // A picture can be dragged without being selected.
  if (!(selection instanceof TextSelection && selection.content().eq(slice))) return slice;
  if ($from.parentOffset || $from.node(-1) !== $to.node(-1)) return slice;
  const holder = $from.node(-1);
  if (holder.type === nodes.item || holder.type === nodes.cell) return slice;
  const isWhole = $to.parentOffset === $to.parent.content.size;
  // Shift with an arrow key selects up to the start of the next one.
  const end = $to.index(-1) + ($to.parentOffset || $to.parent === $from.parent ? 1 : 0);
  return isWhole || !$to.parentOffset
    ? new Slice(Fragment.from(holder.children.slice($from.index(-1), end)), 0, 0)
    : slice;
}

const isOfParagraphs = ({ openStart, openEnd, content }: Slice) =>
  !openStart && !openEnd && (content.firstChild?.isTextblock || content.firstChild?.type === nodes.list);

/**
 * The library would put the first line of a list into the paragraph above it, without its mark. A word out of a single
 * line comes with its list too, but belongs into the sentence.
 */
export function withWholeList(slice: Slice): Slice {
  const { firstChild, childCount } = slice.content;
  const hasLines = childCount > 1 || (firstChild?.childCount ?? 0) > 1;
  return firstChild?.type === nodes.list && hasLines ? new Slice(slice.content, 0, 0) : slice;
}

/**
 * At the edge of a paragraph or heading, whole paragraphs come before or behind it; within it, and in the place of some
 * of its words, their words go in.
 */
export function pasteParagraphs({ selection, tr }: EditorState, slice: Slice): Transaction | null {
  const { $from, $to, empty } = selection;
  const { parent, parentOffset } = $from;
  if (!isOfParagraphs(slice) || !parent.inlineContent || !parent.content.size) return null;
  const replacesWhole = !parentOffset && (!$to.parentOffset || $to.parentOffset === $to.parent.content.size);
  if (!empty) return replacesWhole ? null : tr.replaceSelection(Slice.maxOpen(slice.content));
  const isAtEdge = !parentOffset || parentOffset === parent.content.size;
  if (!isAtEdge || [nodes.item, nodes.cell].some((type) => $from.node(-1).type === type))
    return tr.replaceSelection(Slice.maxOpen(slice.content));
  const place = parentOffset ? $from.after() : $from.before();
  tr.insert(place, slice.content);
  return tr.setSelection(Selection.near(tr.doc.resolve(place + slice.content.size), -1));
}

/** Where whole paragraphs are dragged away, no empty line stays. Null for anything else that is dropped. */
export function dropParagraphs(
  { doc, selection, tr }: EditorState,
  slice: Slice,
  { at, isMoved }: { at: number; isMoved: boolean },
): Transaction | null {
  const place = isOfParagraphs(slice) ? dropPoint(doc, at, slice) : null;
  if (place === null) return null;
  const { size } = slice.content;
  if (isMoved) {
    const start = selection instanceof TextSelection ? selection.$from.before() : selection.from;
    if (start <= place && place <= start + size) return tr;
    tr.deleteRange(start, start + size);
  }
  const start = tr.mapping.map(place);
  tr.insert(start, slice.content);
  return tr.setSelection(TextSelection.between(tr.doc.resolve(start), tr.doc.resolve(start + size)));
}

/** The picture goes above a paragraph from its start, and else below: it tears no sentence. */
export const besideSentence = ($place: ResolvedPos): number =>
  $place.parent.isTextblock && $place.parentOffset ? $place.end() : $place.pos;

/** Gives the picture a line of its own between the words before and behind `at`, and tells where one writes on below it. */
export function placePicture(tr: Transaction, at: number, picture: Node): number {
  const { parent, parentOffset } = tr.doc.resolve(at);
  const isAtStart = parent.isTextblock && !parentOffset;
  const isWithin = !isAtStart && parentOffset < parent.content.size && parent.isTextblock;
  if (isWithin) tr.split(at, 1, [{ type: nodes.paragraph }]);
  const place = !parent.isTextblock ? at : isAtStart ? at - 1 : at + 1;
  const next = tr.doc.resolve(place).nodeAfter;
  const isRoomBelow = isAtStart || isWithin || (next?.type === nodes.paragraph && !next.childCount);
  const line = nodes.paragraph.create(null, picture);
  tr.insert(place, isRoomBelow ? line : [line, nodes.paragraph.create()]);
  return place + line.nodeSize + 1;
}

const isPictureLine = (block: Node): boolean =>
  block.type === nodes.paragraph && block.childCount > 0 && block.children.every(({ type }) => type === nodes.image);

/**
 * Beside a picture that has a line of its own, words get one too: above it from its start, and else below. They don't
 * take the place of one that was only clicked.
 */
export const leavePicture: Command = ({ selection, tr }, dispatch) => {
  const { $head, empty } = selection;
  const isClicked = selection instanceof NodeSelection && selection.node.type === nodes.image;
  if (!isPictureLine($head.parent)) {
    if (isClicked) dispatch?.(tr.setSelection(TextSelection.create(tr.doc, selection.to)));
    return isClicked;
  }
  if (!empty && !isClicked) return false;
  const isAbove = empty && !$head.parentOffset;
  const place = isAbove ? $head.before() : $head.after();
  const { nodeBefore, nodeAfter } = tr.doc.resolve(place);
  const next = isAbove ? nodeBefore : nodeAfter;
  const hasRoom = next?.type === nodes.paragraph && !next.childCount;
  if (!hasRoom) tr.insert(place, nodes.paragraph.create());
  dispatch?.(tr.setSelection(TextSelection.create(tr.doc, hasRoom && isAbove ? place - 1 : place + 1)));
  return true;
};

/** Backspace and Delete don't bring words beside a picture: they go over to the other line first. */
export const keepPictureApart =
  (direction: -1 | 1): Command =>
  ({ doc, selection, tr }, dispatch) => {
    const { $head, empty } = selection;
    const { parent, parentOffset } = $head;
    const edge = direction < 0 ? 0 : parent.content.size;
    if (!empty || !parent.isTextblock || !parent.childCount || parentOffset !== edge) return false;
    const $between = doc.resolve(direction < 0 ? $head.before() : $head.after());
    const next = direction < 0 ? $between.nodeBefore : $between.nodeAfter;
    if (!next?.isTextblock || !next.childCount || isPictureLine(next) === isPictureLine(parent)) return false;
    dispatch?.(tr.setSelection(Selection.near($between, direction)).scrollIntoView());
    return true;
  };

/** Empty when there is more in it than pictures. */
function picturesOf({ content }: Slice): Node[] {
  const pictures: Node[] = [];
  let isMore = false;
  content.descendants((node) => {
    if (node.type === nodes.image) pictures.push(node);
    else if (node.isLeaf && node.type !== nodes.break) isMore ||= !node.isText || node.text?.trim() !== '';
  });
  return isMore ? [] : pictures;
}

function insertPictures(tr: Transaction, at: number, pictures: readonly Node[]): Transaction {
  let place = besideSentence(tr.doc.resolve(at));
  for (const picture of pictures) place = placePicture(tr, place, picture);
  return tr.setSelection(Selection.near(tr.doc.resolve(place)));
}

/** Null for anything else that is pasted. */
export function pastePictures({ tr }: EditorState, slice: Slice): Transaction | null {
  const pictures = picturesOf(slice);
  if (!pictures.length) return null;
  return insertPictures(tr.deleteSelection(), tr.selection.from, pictures);
}

/** Null for anything else that is dropped. A picture that is dragged away takes its line with it. */
export function dropPictures(
  { tr }: EditorState,
  slice: Slice,
  { at, moved }: { at: number; moved: Selection | null },
): Transaction | null {
  const pictures = picturesOf(slice);
  if (!pictures.length) return null;
  if (moved) {
    const { $from, from, to } = moved;
    const isOwnLine = $from.parent.isTextblock && $from.parent.content.size === to - from;
    if (isOwnLine && at >= $from.before() && at <= $from.after()) return tr;
    if (isOwnLine && $from.node(-1).childCount > 1) tr.delete($from.before(), $from.after());
    else tr.delete(from, to);
  }
  return insertPictures(tr, tr.mapping.map(at), pictures);
}

/** After "# " was typed at the start of a line: a heading, or a smaller one after "## ". */
export function headingTyped({ selection, tr }: EditorState): Transaction | null {
  const { parent, parentOffset, depth, pos } = selection.$head;
  const [mark] = /^##?\s$/.exec(parent.textBetween(0, parentOffset)) ?? [];
  if (!mark || depth !== 1 || parent.type !== nodes.paragraph) return null;
  const start = pos - mark.length;
  const tag = mark.length === 2 ? 'h2' : 'h3';
  return tr.delete(start, pos).setBlockType(start, start, nodes.heading, { tag }).setMeta(paragraphRules, tag);
}

/** The first Backspace takes the heading away, and the next one the line. */
export const leaveHeading: Command = (state, dispatch) => {
  const { $from, empty } = state.selection;
  return (
    empty &&
    !$from.parentOffset &&
    $from.parent.type === nodes.heading &&
    setBlockType(nodes.paragraph)(state, dispatch)
  );
};

/** Nothing is written in a heading of the empty frame: a line for the first words opens below its first part. */
export function cursorAtStart({ doc, tr }: EditorState): Transaction {
  let place = doc.firstChild?.type === nodes.passage ? doc.firstChild.nodeSize : 0;
  let heading = doc.nodeAt(place);
  if (heading?.type === nodes.heading && !manuscriptFacts(doc).characters) {
    let next: Node | null = heading;
    do {
      heading = next;
      place += heading.nodeSize;
      next = doc.nodeAt(place);
    } while (next?.type === nodes.heading && next.attrs.tag > heading.attrs.tag);
    if (next?.type !== nodes.paragraph) tr.insert(place, nodes.paragraph.create());
  }
  return tr.setSelection(Selection.near(tr.doc.resolve(place)));
}

/** For a click on the page beside or below the text, where the next words would go nowhere. */
export function clickedBeside(view: EditorView, { clientX, clientY }: MouseEvent): Transaction {
  const { doc, tr } = view.state;
  const { left, right, top } = view.dom.getBoundingClientRect();
  const end = view.dom.lastElementChild?.getBoundingClientRect().bottom ?? top;
  const inside = (value: number, from: number, to: number) => Math.max(from + 1, Math.min(to - 1, value));
  const found = view.posAtCoords({ left: inside(clientX, left, right), top: inside(clientY, top, end) });
  if (clientY < end && found) return tr.setSelection(Selection.near(doc.resolve(found.pos)));
  if (doc.lastChild?.type === nodes.box) tr.insert(doc.content.size, nodes.paragraph.create());
  return tr.setSelection(Selection.atEnd(tr.doc));
}

function tidy(changes: readonly Transaction[], before: EditorState, { doc, selection, tr }: EditorState) {
  if (!changes.some(({ docChanged }) => docChanged) || changes.some(isHistoryTransaction)) return null;
  if (isClosedBlock(doc.lastChild)) tr.insert(doc.content.size, nodes.paragraph.create());

  const { $head } = selection;
  // Who pastes a table writes on below it, not in its last cell.
  const isPasted = changes.some((change) => change.getMeta('uiEvent') === 'paste');
  const isInClosed = ($place: typeof $head) => $place.depth > 0 && isClosedBlock($place.node(1));
  if (isPasted && isInClosed($head) && !isInClosed(before.selection.$head))
    tr.setSelection(Selection.near(tr.doc.resolve($head.after(1))));

  // A syllable that is still being composed needs its place, and a new heading its words.
  const isTyped = changes.some(
    (change) => change.getMeta('composition') !== undefined || change.getMeta(paragraphRules),
  );
  const isEmptied = $head.parent.type === nodes.heading && !$head.parent.content.size;
  if (isEmptied && !isTyped && before.selection.$head.parent.content.size)
    tr.setBlockType($head.pos, $head.pos, nodes.paragraph);
  return tr.docChanged || tr.selectionSet ? tr : null;
}

export const paragraphRules: Plugin = new Plugin({ appendTransaction: tidy });
