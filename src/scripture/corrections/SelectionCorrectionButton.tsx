import './corrections.css';
import { SpellCheck2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { collapseSpaces, localizePhrase } from '../../platform';
import { Button } from '../../platform/ui';
import { CorrectionDictionaryEditor, type CorrectionEditorRequest } from './CorrectionDictionaryEditor';
import { lastingScope } from './lastingScope';

const SELECTION_CORRECTION_MAX_CHARS = 60;
const MAX_CONTEXT_CHARS = 40_000;
const SETTLE_MS = 250;

const elementAt = (node: Node | null) => (node instanceof Element ? node : node?.parentElement);

/** The element around a place that says to which resource its text belongs. */
const scopeElementOf = (node: Node | null) => elementAt(node)?.closest<HTMLElement>('[data-correction-scope]');

/** The Greek and Hebrew stay as they are, and selecting them opens their explanation. */
const isOriginalText = (node: Node | null) =>
  Boolean(elementAt(node)?.closest('[data-strong-word]')?.matches(':lang(he), :lang(hbo), :lang(el), :lang(grc)'));

/** What the selected text offers to correct; null for long texts, and for those outside of a single resource. */
function readSelection(): CorrectionEditorRequest | null {
  const selection = getSelection();
  const from = collapseSpaces(selection?.toString() ?? '');
  const element = scopeElementOf(selection?.anchorNode ?? null);
  const isShort = from !== '' && from.length <= SELECTION_CORRECTION_MAX_CHARS;
  if (!isShort || !element || element !== scopeElementOf(selection?.focusNode ?? null)) return null;
  if (isOriginalText(selection?.anchorNode ?? null)) return null;
  const { correctionScope: scope, correctionLabel: scopeLabel } = element.dataset;
  // biome-ignore lint/performance/useDomNodeTextContent: the verses need their line breaks.
  return { from, scope, scopeLabel, contextText: element.innerText.slice(0, MAX_CONTEXT_CHARS) };
}

/** Below the end of the selection, clear of the handles that a finger drags; the styles keep it inside the window. */
function placeAtSelection(button: HTMLButtonElement | null): (() => void) | undefined {
  if (!button) return;
  // A dialog that opens lies over it, unless the text stands in one.
  const isInDialog = elementAt(getSelection()?.anchorNode ?? null)?.closest('[role="dialog"]');
  button.classList.toggle('is-in-dialog', Boolean(isInDialog));
  const place = () => {
    const selection = getSelection();
    if (!selection?.rangeCount) return;
    const { left, width, bottom } = selection.getRangeAt(0).getBoundingClientRect();
    button.style.setProperty('--x', `${left + width / 2 - button.offsetWidth / 2}px`);
    button.style.setProperty('--y', `${bottom}px`);
    button.style.setProperty('--width', `${button.offsetWidth}px`);
  };
  place();
  const listeners = new AbortController();
  const { signal } = listeners;
  document.addEventListener('scroll', place, { capture: true, passive: true, signal });
  document.addEventListener('selectionchange', place, { signal });
  window.addEventListener('resize', place, { signal });
  return () => listeners.abort();
}

/** Offers a rule for the text that the user selects in a Bible or another resource. */
export default function SelectionCorrectionButton() {
  const [offer, setOffer] = useState<CorrectionEditorRequest | null>(null);
  const [isOpen, setIsOpen] = useState(false);

  useEffect(() => {
    if (isOpen) return;
    let settling: ReturnType<typeof setTimeout> | undefined;
    const onChange = () => {
      clearTimeout(settling);
      settling = setTimeout(() => setOffer(readSelection()), SETTLE_MS);
    };
    document.addEventListener('selectionchange', onChange);
    return () => {
      clearTimeout(settling);
      document.removeEventListener('selectionchange', onChange);
    };
  }, [isOpen]);

  useEffect(() => {
    const element = offer && !isOpen && scopeElementOf(getSelection()?.anchorNode ?? null);
    if (!element) return;
    // A screen that is left is only hidden, and keeps its selection.
    const watching = new ResizeObserver(() => element.getClientRects().length || setOffer(null));
    watching.observe(element);
    return () => watching.disconnect();
  }, [offer, isOpen]);

  if (!offer) return null;
  if (isOpen) {
    const close = () => {
      setIsOpen(false);
      setOffer(null);
    };
    return <CorrectionDictionaryEditor initial={offer} onClose={close} />;
  }
  return (
    <Button
      ref={placeAtSelection}
      variant="secondary"
      className="hv-selection-correction"
      // A press must not clear the selection that it is about.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => {
        setOffer({ ...offer, scope: offer.scope && lastingScope(offer.scope) });
        setIsOpen(true);
        getSelection()?.removeAllRanges();
      }}
    >
      <SpellCheck2 size={16} aria-hidden />
      {localizePhrase('교정 사전에 추가')}
    </Button>
  );
}
