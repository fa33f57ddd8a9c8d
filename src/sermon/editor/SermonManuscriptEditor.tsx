/*
 * Joins a ProseMirror view to the open sermon and puts dictation, the picture box and the focus
 * mode around it. A long manuscript is read first, then a layout effect builds the view, attaches
 * it to the sermon and tells the outline's facts. From there each transaction passes through
 * `follow`, which notes typing and renews the facts after a pause, while changes from the sermon
 * come in through `replace`. The effect's cleanup undoes all of this, so the view lives exactly as
 * long as one run of the effect.
 */
import { Maximize2 } from 'lucide-react';
import { closeHistory, isHistoryTransaction } from 'prosemirror-history';
import type { Transaction } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { memo, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { sermonTexts } from '../../i18n';
import { escapeHtml, inBackground, madeOnceFor, useI18n, useTexts, yieldToPage } from '../../platform';
import { Button } from '../../platform/ui';
import { setSermonFocusActive, useSermonFocus } from '../../shell';
import { useDictation } from '../../speech';
import { VoiceInputButton } from '../../speech/ui';
import { openSermonOf } from '../open/openSermon';
import { followTypeHistory } from '../open/sermonType';
import { useWorkspace } from '../open/useOpenSermon';
import { DictationRun } from './dictation';
import { ImageResizeBox } from './ImageResizeBox';
import { selectedImage } from './imageResizer';
import { layOutInPieces } from './layOutInPieces';
import { manuscriptFacts, tellManuscriptFacts } from './manuscriptFacts';
import { readManuscript, writeManuscript } from './manuscriptHtml';
import {
  createManuscriptView,
  FROM_OUTSIDE,
  keepCursorInSight,
  keepPlace,
  makeRoomForWords,
  renewCursor,
  replaceDocument,
} from './manuscriptView';
import { clickedBeside, cursorAtStart } from './paragraphs';
import './manuscript.css';

/**
 * A pause after the last change, not an interval: while changes keep coming, the facts wait.
 */
const FACTS_AFTER_MS = 300;
/** Of the HTML. A longer manuscript is read before its editor is made: the page answers in between. */
const LONG = 50_000;
const MANY_BLOCKS = 200;
/**
 * The early read of a long manuscript drops its result; it pays because the layout effect asks for
 * the same content and locale again.
 */
const readOnce = madeOnceFor(readManuscript);

/** Edits the open sermon. Key it by the opening: it starts afresh for another sermon only. A new `focusKey` takes the cursor. */
export const SermonManuscriptEditor = memo(function SermonManuscriptEditor({ focusKey }: { focusKey: number }) {
  const t = useTexts(sermonTexts).editor;
  const { locale } = useI18n();
  const workspace = useWorkspace();
  const place = useRef<HTMLDivElement>(null);
  const run = useRef(new DictationRun());
  const [view, setView] = useState<EditorView | null>(null);
  const [image, setImage] = useState<HTMLImageElement | null>(null);
  // Must keep its identity: the effect in ImageResizeBox depends on it and would set up its
  // observer and listener again at each render.
  const closeImageBox = useCallback(() => setImage(null), []);

  // Without an open sermon the length is 0 and this starts as true; the layout effect then stops
  // at its own check.
  const [isRead, setIsRead] = useState(() => (openSermonOf(workspace)?.present().content ?? '').length < LONG);
  useEffect(() => {
    if (isRead) return;
    let isGone = false;
    inBackground('long manuscript', async () => {
      await yieldToPage();
      const sermon = openSermonOf(workspace);
      // Checked after each pause, as the component may be gone by then. The sermon is also fetched
      // after the pause, since it may have been closed.
      if (isGone || !sermon) return;
      readOnce(sermon.present().content, locale);
      await yieldToPage();
      if (!isGone) setIsRead(true);
    });
    return () => {
      isGone = true;
    };
  }, [isRead, workspace, locale]);

  useLayoutEffect(() => {
    const sermon = openSermonOf(workspace);
    // While a long manuscript is unread this does nothing; setting `isRead` runs the effect again.
    if (!isRead || !sermon || !place.current) return;
    let factsTimer: ReturnType<typeof setTimeout> | undefined;
    const tellFacts = () => tellManuscriptFacts(workspace, manuscriptFacts(editor.state.doc));
    // Uses `editor`, which is assigned further down, so it must not be called before
    // createManuscriptView has returned.
    const follow = (change: Transaction) => {
      setImage(selectedImage(editor));
      // A mere move of the selection ends here, but it has already updated the picture box.
      if (!change.docChanged) return;
      run.current.follow(change);
      // Changes that carry this mark did not come from the keyboard and must not count as typing.
      if (!change.getMeta(FROM_OUTSIDE)) sermon.noteTyping();
      if (isHistoryTransaction(change)) followTypeHistory();
      clearTimeout(factsTimer);
      factsTimer = setTimeout(tellFacts, FACTS_AFTER_MS);
    };
    const doc = readOnce(sermon.present().content, locale);
    const endLayout = doc.childCount > MANY_BLOCKS ? layOutInPieces(doc.childCount) : undefined;
    const editor = createManuscriptView(place.current, doc, follow, {
      present: () => sermon.present(),
      expectWork: (work) => sermon.expectWork(work),
      takeLatePicture(src, last, withPicture) {
        const picture = `<p><img src="${escapeHtml(src)}"></p>`;
        // If the sermon still reads exactly as `last`, the picture goes to its proper place. If it
        // has changed since, that version would overwrite the newer words, so the picture is added
        // at the end instead.
        const isSame = sermon.present().content === writeManuscript(last, locale);
        sermon.change(
          ({ content }) => ({ content: isSame ? writeManuscript(withPicture, locale) : content + picture }),
          false,
        );
      },
    });
    // The sermon pulls the text through getValue when it needs it, so the HTML is not written at
    // each keystroke.
    const detach = sermon.attach({
      getValue: () => writeManuscript(editor.state.doc, locale),
      replace(html, { isUndoStep }) {
        const change = replaceDocument(editor.state, readManuscript(html, locale), isUndoStep);
        // No change means no dispatch, which leaves the cursor and the history alone.
        if (!change) return;
        editor.dispatch(keepCursorInSight(editor, change));
        renewCursor(editor);
        // Closes the history group, so that typing right after this is a step of its own and does
        // not melt into the one just made.
        if (isUndoStep) editor.dispatch(closeHistory(editor.state.tr));
      },
    });
    tellManuscriptFacts(workspace, {
      reveal(position) {
        const element = editor.nodeDOM(position);
        // nodeDOM can give null or a text node, and neither can be scrolled to.
        if (element instanceof Element) element.scrollIntoView({ behavior: 'smooth', block: 'start' });
      },
      goToText(staysInPlace) {
        editor.focus();
        const change = cursorAtStart(editor.state);
        editor.dispatch(staysInPlace ? change : change.scrollIntoView());
      },
    });
    const page = place.current.closest('.hv-paper__scroll');
    const onMouseDown = (event: Event) => {
      const { target } = event;
      // Only the editor's root and the elements around it contain `editor.dom`. A press on a
      // paragraph has a target inside it and is left to the editor.
      if (!(event instanceof MouseEvent && target instanceof Element) || !target.contains(editor.dom)) return;
      // Behind the outline the page belongs to that.
      if (!editor.dom.checkVisibility()) return;
      // The scroll bar lies beyond the client width: at a width of 800, an offset of 806 is on the
      // bar. Such a press, one with another button or one above the text keeps its usual effect.
      const isOnScrollBar = event.offsetX > target.clientWidth;
      if (event.button || isOnScrollBar || event.clientY < editor.dom.getBoundingClientRect().top) return;
      // Otherwise the browser's own handling of the press could take away the focus and the cursor
      // set here.
      event.preventDefault();
      editor.dispatch(clickedBeside(editor, event));
      editor.focus();
    };
    page?.addEventListener('mousedown', onMouseDown);
    // The store may change in other ways; the place needs keeping only when the focus mode goes on
    // or off.
    const stopKeepingPlace = useSermonFocus.subscribe(
      ({ active }, before) => active !== before.active && keepPlace(editor),
    );
    tellFacts();
    setView(editor);
    // The timer is cleared before the facts are withdrawn, or a late one would read a destroyed
    // editor and put them back. Detaching comes before `destroy`, because getValue reads the
    // editor's state.
    return () => {
      page?.removeEventListener('mousedown', onMouseDown);
      stopKeepingPlace();
      clearTimeout(factsTimer);
      tellManuscriptFacts(workspace);
      detach();
      endLayout?.();
      editor.destroy();
    };
  }, [workspace, locale, isRead]);

  // A key of 0 takes no cursor. The view is a dependency too, so a key that came before the editor
  // was ready still counts once it is.
  useEffect(() => {
    if (focusKey && view && !view.isDestroyed) view.focus();
  }, [focusKey, view]);

  const voice = useDictation(
    (text, mode) => {
      const change = view && run.current.write(view.state, text, mode);
      if (change) view.dispatch(change);
    },
    { accumulate: false },
  );

  function toggleVoice() {
    // A new run begins only at the start. At the stop the old one stays, so words that arrive
    // after it are still written by the run they belong to.
    if (!voice.listening) run.current = new DictationRun();
    if (view && !voice.listening) makeRoomForWords(view.state, view.dispatch);
    voice.toggle();
    view?.focus();
  }

  // React must leave the inner div empty, since the view puts its own elements there. The box
  // shows only while the picture's element is in the page, for the editor may have replaced it.
  // Its key is the length of the picture's markup, so a width going from 200 to 1000 makes the box
  // afresh.
  return (
    <>
      <div className="hv-line hv-dictate hv-foot">
        {voice.error ? (
          <span className="hv-risk" role="status">
            {voice.error}
          </span>
        ) : (
          <span className="hv-wide">{t.voiceHint}</span>
        )}
        <span className="hv-end" />
        <VoiceInputButton listening={voice.listening} onToggle={toggleVoice} label={t.dictate} />
        <Button
          variant="ghost"
          size="sm"
          className="hv-dictate__focus"
          aria-label={t.textOnly}
          onClick={() => {
            // Comes before the focus, so the switch of mode has been told to its subscribers when
            // the cursor returns to the text.
            setSermonFocusActive(true);
            // A phone's keyboard would cover the text that is to be read.
            if (!matchMedia('(pointer: coarse)').matches) view?.focus();
          }}
        >
          <Maximize2 size={14} aria-hidden />
          <span className="hv-wide">{t.textOnly}</span>
        </Button>
      </div>
      <div className="hv-editor" id="sermon-word-editor">
        <div ref={place} />
        {view && image?.isConnected && (
          <ImageResizeBox key={image.outerHTML.length} view={view} image={image} onClose={closeImageBox} />
        )}
      </div>
    </>
  );
});
