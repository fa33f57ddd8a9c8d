import { baseKeymap, chainCommands, toggleMark } from 'prosemirror-commands';
import { closeHistory, history, redo, undo } from 'prosemirror-history';
import { keymap } from 'prosemirror-keymap';
import type { Node } from 'prosemirror-model';
import { liftListItem, splitListItem } from 'prosemirror-schema-list';
import {
  AllSelection,
  type Command,
  EditorState,
  NodeSelection,
  Selection,
  TextSelection,
  type Transaction,
} from 'prosemirror-state';
import { ReplaceStep } from 'prosemirror-transform';
import { EditorView } from 'prosemirror-view';
import { sermonTexts } from '../../i18n';
import { type Fields, inBackground, notify, pickTexts, visibleHeight } from '../../platform';
import { announcePicture, arrivingPictures, placeOfPicture } from './arrivingPictures';
import {
  copiedParagraphs,
  dropParagraphs,
  dropPictures,
  headingTyped,
  keepPictureApart,
  leaveHeading,
  leavePicture,
  paragraphRules,
  pasteParagraphs,
  pastePictures,
  placePicture,
  withWholeList,
} from './paragraphs';
import { cleanPastedHtml, pastedLines, pastedPictures, repairPastedVerses } from './paste';
import { fetchPicture, isHeavyPicture, storablePhoto, storablePicture } from './pictures';
import { schema } from './schema';

const { nodes, marks } = schema;

/** In pixels. The bars above and below the page cover its edges. */
const COVERED_EDGE = 120;

/** What a new passage has replaced can't come back. A press for it goes on to the step before. */
const undoing =
  (command: Command): Command =>
  (state, dispatch) => {
    let now = state;
    let isDone = false;
    const follow = (change: Transaction) => {
      dispatch?.(change);
      now = now.apply(change);
      isDone = change.docChanged;
    };
    if (!dispatch) return command(state);
    while (!isDone && command(now, follow));
    return isDone;
  };
export const undoStep = undoing(undo);
const redoStep = undoing(redo);

const HISTORY_INPUTS: Partial<Record<string, Command>> = { historyUndo: undoStep, historyRedo: redoStep };

const insertBreak: Command = (state, dispatch) => {
  dispatch?.(state.tr.replaceSelectionWith(nodes.break.create()).scrollIntoView());
  return true;
};

/** A new paragraph belongs to the sermon. Within the passage it would be in no export and on no slide. */
export const leavePassage: Command = ({ selection, tr }, dispatch) => {
  const { $from, empty } = selection;
  if (!empty || !$from.depth || $from.node(1).type !== nodes.passage) return false;
  const after = $from.after(1);
  const next = tr.doc.nodeAt(after);
  if (next?.type !== nodes.paragraph || next.childCount) tr.insert(after, nodes.paragraph.create());
  dispatch?.(tr.setSelection(Selection.near(tr.doc.resolve(after + 1))).scrollIntoView());
  return true;
};

/** New words take the place of nothing that is only shown: they go beside a picture, and below the passage. */
export const makeRoomForWords = chainCommands(leavePicture, leavePassage);

export const editorState = (doc: Node): EditorState =>
  EditorState.create({
    doc,
    selection: Selection.atEnd(doc),
    plugins: [
      history({ depth: 200, newGroupDelay: 500 }),
      keymap({
        'Mod-z': undoStep,
        'Mod-y': redoStep,
        // Always handled: on a Mac, and with Caps Lock, the keymap would go on to the key without Shift, which undoes.
        'Shift-Mod-z': (state, dispatch) => redoStep(state, dispatch) || true,
        'Mod-b': toggleMark(marks.bold),
        'Mod-i': toggleMark(marks.italic),
        'Mod-u': toggleMark(marks.underline),
        'Shift-Enter': insertBreak,
        Backspace: chainCommands(leaveHeading, keepPictureApart(-1)),
        Delete: keepPictureApart(1),
        Enter: chainCommands(
          leavePassage,
          splitListItem(nodes.item),
          (state, dispatch) => !state.selection.$from.parent.childCount && liftListItem(nodes.item)(state, dispatch),
        ),
      }),
      keymap(baseKeymap),
      paragraphRules,
      arrivingPictures,
    ],
  });

export const FROM_OUTSIDE = 'fromOutside';

/** One transaction over the range that differs: cursor, undo and a syllable being composed elsewhere stay. */
export function replaceDocument(state: EditorState, next: Node, isUndoStep: boolean): Transaction | null {
  const start = state.doc.content.findDiffStart(next.content);
  const end = state.doc.content.findDiffEnd(next.content);
  if (start === null || !end) return null;
  const overlap = Math.max(0, start - Math.min(end.a, end.b));
  const change = state.tr.setMeta(FROM_OUTSIDE, true);
  change.maybeStep(new ReplaceStep(start, end.a + overlap, next.slice(start, end.b + overlap)));
  if (!change.doc.eq(next)) change.replaceWith(0, change.doc.content.size, next.content);
  return isUndoStep ? closeHistory(change) : change.setMeta('addToHistory', false);
}

/** What arrives above the line that is being written would push it off the screen. An empty page has no such line. */
export function keepCursorInSight(view: EditorView, change: Transaction): Transaction {
  const { childCount, firstChild } = view.state.doc;
  if (!view.hasFocus() || (childCount === 1 && !firstChild?.childCount)) return change;
  const { top, bottom } = view.coordsAtPos(view.state.selection.head);
  return bottom > 0 && top < window.innerHeight ? change.scrollIntoView() : change;
}

/** Behind a picture the cursor stands at its foot, and the library would show the top of a tall one. */
function showFootOfPicture(view: EditorView): boolean {
  const { $head, empty } = view.state.selection;
  const picture = empty && $head.nodeBefore?.type === nodes.image ? view.nodeDOM($head.pos - 1) : null;
  if (!(picture instanceof Element)) return false;
  const { bottom } = picture.getBoundingClientRect();
  if (bottom < COVERED_EDGE || bottom > visibleHeight() - COVERED_EDGE) picture.scrollIntoView({ block: 'end' });
  return true;
}

/** Call it before the text gets another size and page: the line in a third of the screen's height stays there. */
export function keepPlace(view: EditorView): void {
  const page = view.dom.closest('.hv-paper__scroll');
  if (!page || !(page.scrollTop || scrollY)) return;
  const { left, width } = view.dom.getBoundingClientRect();
  const top = innerHeight / 3;
  const line = view.posAtCoords({ left: left + width / 2, top });
  if (!line) return;
  requestAnimationFrame(() => {
    if (view.isDestroyed) return;
    // A phone scrolls the window, and the page only where the text stands by itself.
    for (const scroller of [page, window]) scroller.scrollBy(0, view.coordsAtPos(line.pos).top - top);
  });
}

/** Whether the user can see the end of the selection, and no bar covers it. */
function isUncovered(view: EditorView): boolean {
  const { left, top, bottom } = view.coordsAtPos(view.state.selection.head);
  return view.dom.contains(document.elementFromPoint(left, (top + bottom) / 2));
}

/** After blocks came in above an empty line, Chromium types into them although it reports the cursor where it was. */
export function renewCursor(view: EditorView): void {
  const selection = view.dom.ownerDocument.getSelection();
  if (!selection?.anchorNode || !selection.focusNode || !view.dom.contains(selection.anchorNode) || view.composing)
    return;
  const { anchorNode, anchorOffset, focusNode, focusOffset } = selection;
  selection.removeAllRanges();
  // Else the next click sets it.
  if (view.hasFocus()) selection.setBaseAndExtent(anchorNode, anchorOffset, focusNode, focusOffset);
}

function imagesOf(doc: Node): { position: number; html: Record<string, string> }[] {
  const images: ReturnType<typeof imagesOf> = [];
  doc.descendants(
    (node, position) => void (node.type === nodes.image && images.push({ position, html: node.attrs.html })),
  );
  return images;
}

const isOfWeb = (src = '') => /^\s*(?:https?:)?\/\//i.test(src);

/** Stores the picture itself in the place of a web address or of a heavy picture. False when its server doesn't give it. */
async function keepPicture(view: EditorView, src: string): Promise<boolean> {
  const picture = isOfWeb(src) ? await fetchPicture(src) : src;
  if (!picture) return false;
  const kept = await storablePicture(picture);
  if (view.isDestroyed) return true;
  const change = view.state.tr.setMeta('addToHistory', false);
  for (const { position, html } of imagesOf(change.doc))
    if (html.src === src) change.setNodeAttribute(position, 'html', { ...html, src: kept });
  view.dispatch(keepCursorInSight(view, change));
  return true;
}

const tellLeftOut = () => notify({ type: 'warning', message: pickTexts(sermonTexts).picture.leftOut });

async function keepNewPictures(view: EditorView, before: Node): Promise<void> {
  const known = new Set(imagesOf(before).map(({ html }) => html.src));
  let isLeftOut = false;
  for (const { src = '' } of imagesOf(view.state.doc).map(({ html }) => html)) {
    if (known.has(src) || !(isOfWeb(src) || isHeavyPicture(src))) continue;
    known.add(src);
    if (!(await keepPicture(view, src))) isLeftOut = true;
  }
  if (isLeftOut) tellLeftOut();
}

/** Of a picture that is still on the web only the place is shown: no server hears when a sermon is opened. */
function imageView(node: Node, view: EditorView): { dom: HTMLElement } {
  const { html } = node.attrs;
  if (!isOfWeb(html.src)) return { dom: nodes.image.spec.toDOM?.(node) as HTMLElement };
  const place = document.createElement('button');
  place.type = 'button';
  place.className = 'hv-web-picture';
  place.title = html.src;
  place.textContent = pickTexts(sermonTexts).picture.onWeb;
  place.onclick = () =>
    inBackground('picture of the web', async () => {
      if (!(await keepPicture(view, html.src))) tellLeftOut();
    });
  return { dom: place };
}

/** The sermon to which the document belongs. It outlives the view. */
export interface ManuscriptOwner {
  present(): Fields;
  /** The sermon isn't closed before this has ended. */
  expectWork(work: Promise<unknown>): void;
  /** A picture that was read when the view had gone: `doc` is its last document, `withPicture` the one that it missed. */
  takeLatePicture(src: string, doc: Node, withPicture: Node): void;
}

/** A picture has its height only once it is loaded, and then pushes the cursor below it away. */
function keepInSightOnceLoaded(view: EditorView, src: string): void {
  const { selection } = view.state;
  const pictures = [...view.dom.querySelectorAll('img')].filter((picture) => picture.getAttribute('src') === src);
  const follow = () => {
    if (!view.isDestroyed && view.hasFocus() && view.state.selection.eq(selection))
      view.dispatch(view.state.tr.scrollIntoView());
  };
  for (const picture of pictures) if (!picture.complete) picture.addEventListener('load', follow, { once: true });
}

async function insertPictures(view: EditorView, files: readonly File[], owner?: ManuscriptOwner): Promise<void> {
  for (const file of files) {
    const address = URL.createObjectURL(file);
    if (!view.isDestroyed) view.dispatch(announcePicture(view.state, address).scrollIntoView());
    const src = await storablePhoto(file);
    const { doc, selection } = view.state;
    // An undo takes the picture away and no word.
    const change = closeHistory(view.state.tr);
    const place = placeOfPicture(view.state, address);
    const below = placePicture(change, place, nodes.image.create({ html: { src } }));
    // Who went on elsewhere stays there.
    const isFollowed = selection.empty && selection.head === place;
    if (isFollowed) change.setSelection(Selection.near(change.doc.resolve(below)));
    if (view.isDestroyed) owner?.takeLatePicture(src, doc, change.doc);
    else view.dispatch(keepCursorInSight(view, change.setMeta(arrivingPictures, { remove: address })));
    if (isFollowed) keepInSightOnceLoaded(view, src);
    URL.revokeObjectURL(address);
  }
}

export function createManuscriptView(
  place: HTMLElement,
  doc: Node,
  onTransaction: (change: Transaction) => void,
  owner?: ManuscriptOwner,
): EditorView {
  const t = pickTexts(sermonTexts);
  let lostPictures = 0;
  let isPointed = false;
  let isFollowed = false;
  function takePictures(data: DataTransfer | null, at?: number): boolean {
    const pictures = data ? pastedPictures(data) : [];
    if (lostPictures && !pictures.length) notify({ type: 'warning', message: t.picture.leftOut });
    lostPictures = 0;
    if (!pictures.length) return false;
    if (at !== undefined) {
      // Between the words: what is selected, such as a line across the page, would give way to the photo.
      const spot = view.state.doc.resolve(at);
      view.dispatch(view.state.tr.setSelection(TextSelection.between(spot, spot)));
    }
    const work = insertPictures(view, pictures, owner);
    owner?.expectWork(work);
    inBackground('new picture', () => work);
    return true;
  }
  /**
   * Where everything is selected, a browser would put the first syllable into the heading of the passage. What takes
   * the place of several headings of the frame is text, as after Delete.
   */
  function clearForTyping(): false {
    const { selection, tr } = view.state;
    const { $from, $to } = selection;
    const isFromHeading = $from.parent.type === nodes.heading && !$from.parentOffset && !$from.sameParent($to);
    if (selection instanceof AllSelection || isFromHeading) view.dispatch(tr.deleteSelection());
    else leavePassage(view.state, view.dispatch);
    return false;
  }
  /** A phone's keyboard names no key. Only what follows tells whether the clicked picture stays or is to be deleted. */
  let leftPicture: Selection | null = null;
  const view: EditorView = new EditorView(place, {
    state: editorState(doc),
    attributes: {
      class: 'hv-manuscript',
      role: 'textbox',
      'aria-multiline': 'true',
      'aria-label': t.editor.manuscript,
      spellcheck: 'false',
      'data-placeholder': t.editor.placeholder,
    },
    nodeViews: { image: imageView },
    scrollMargin: COVERED_EDGE,
    scrollThreshold: COVERED_EDGE,
    // Words that move under the mouse would give a double click, or a drag, to another paragraph.
    handleScrollToSelection: () => (isPointed && isUncovered(view)) || showFootOfPicture(view),
    transformPastedHTML(html) {
      const cleaned = cleanPastedHtml(html);
      lostPictures = cleaned.lostPictures;
      return cleaned.html;
    },
    clipboardTextParser: pastedLines,
    transformCopied: copiedParagraphs,
    handlePaste(_, { clipboardData }, slice) {
      leavePassage(view.state, view.dispatch);
      const isPicture = takePictures(clipboardData);
      const change = isPicture
        ? null
        : (pastePictures(view.state, slice) ?? pasteParagraphs(view.state, withWholeList(slice)));
      if (change) view.dispatch(change.scrollIntoView().setMeta('paste', true).setMeta('uiEvent', 'paste'));
      else if (!isPicture) leavePicture(view.state, view.dispatch);
      return isPicture || change !== null;
    },
    handleDrop(_, { clientX, clientY, dataTransfer }, slice, isMoved) {
      const place = view.posAtCoords({ left: clientX, top: clientY });
      if (!isMoved && takePictures(dataTransfer, place?.pos)) return true;
      const { selection } = view.state;
      const dragged = view.dragging && 'node' in view.dragging ? view.dragging.node : null;
      const moved = isMoved ? (dragged instanceof Selection ? dragged : selection) : null;
      const change =
        place &&
        (dropPictures(view.state, slice, { at: place.pos, moved }) ??
          dropParagraphs(view.state, slice, { at: place.pos, isMoved }));
      if (!change) return false;
      view.focus();
      view.dispatch(change.setMeta('uiEvent', 'drop'));
      return true;
    },
    handleKeyPress: clearForTyping,
    handleTextInput(_, __, ___, text, type) {
      if (!/\s$/.test(text)) return false;
      view.dispatch(type());
      const heading = headingTyped(view.state);
      // A step of its own: an undo gives the typed mark back.
      if (heading) view.dispatch(closeHistory(heading));
      return true;
    },
    handleDOMEvents: {
      keydown(_, { key, ctrlKey, metaKey }) {
        const { selection } = view.state;
        const isUnnamed = key === 'Unidentified' && selection instanceof NodeSelection;
        leftPicture = isUnnamed && leavePicture(view.state, view.dispatch) ? selection : null;
        // "Process" begins a syllable, which would be torn if it went elsewhere only then.
        if ((key.length === 1 && !ctrlKey && !metaKey) || key === 'Process')
          makeRoomForWords(view.state, view.dispatch);
        // The library would use up Escape, which leaves focus mode and closes messages.
        return key === 'Escape';
      },
      compositionstart: clearForTyping,
      // Undo from the context menu or a phone's keyboard.
      beforeinput(_, event) {
        const left = leftPicture;
        leftPicture = null;
        if (left && event.inputType.startsWith('delete')) {
          event.preventDefault();
          view.dispatch(view.state.tr.delete(left.from, left.to));
          return true;
        }
        if (event.inputType === 'insertText') clearForTyping();
        const command = HISTORY_INPUTS[event.inputType];
        if (!command) return false;
        event.preventDefault();
        // Browsers also send it when Ctrl+Z is pressed elsewhere, even on another screen.
        return !view.hasFocus() || command(view.state, view.dispatch);
      },
    },
    dispatchTransaction(change) {
      isPointed = Boolean(change.getMeta('pointer'));
      isFollowed = change.scrolledIntoView && !isPointed;
      view.updateState(view.state.apply(change));
      onTransaction(change);
      if (change.getMeta('uiEvent') !== 'paste') return;
      const repair = repairPastedVerses(view.state, change, owner?.present() ?? {});
      if (repair) view.dispatch(repair);
      inBackground('pasted picture', () => keepNewPictures(view, change.before));
    },
  });
  // A picture has its height only now, and has pushed the cursor behind it away.
  const follow = () => isFollowed && view.hasFocus() && view.dispatch(view.state.tr.scrollIntoView());
  view.dom.addEventListener('load', follow, true);
  return view;
}
