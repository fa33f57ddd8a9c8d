import { ChevronLeft, ChevronRight, Maximize, Minimize, ZoomIn, ZoomOut } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { vaultPdfUrl } from '../../../api';
import { bookTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../../platform';
import { IconButton, Switch } from '../../../platform/ui';
import { closePdf, openPdf, type PDFDocumentProxy } from '../../pdf';
import { PdfPageCanvas } from '../../pdf/ui';
import { clampPage, zoomedIn, zoomedOut } from './pdfZoom';

interface VaultPdfPageViewerProps {
  bookId: number;
  /** A new value loads the file again. */
  refreshKey: number;
  page: number;
  onPageChange(page: number): void;
  /** Keys turn pages only while it is shown. */
  active: boolean;
  /** Further tools for the bar. */
  children?: ReactNode;
}

async function loadDocument(bookId: number, refreshKey: number, signal: AbortSignal): Promise<PDFDocumentProxy> {
  const response = await fetch(vaultPdfUrl(bookId, refreshKey), { signal });
  if (!response.ok) throw new Error(`The book's PDF answered ${response.status}`);
  const opened = await openPdf(await response.arrayBuffer());
  if (!signal.aborted) return opened;
  await closePdf(opened);
  throw signal.reason;
}

function useVaultPdf(bookId: number, refreshKey: number) {
  const [loaded, setLoaded] = useState<PDFDocumentProxy | 'failed' | null>(null);
  useEffect(() => {
    const loading = new AbortController();
    const document = loadDocument(bookId, refreshKey, loading.signal);
    setLoaded(null);
    document.then(setLoaded, (error) => {
      if (loading.signal.aborted) return;
      console.warn('PDF load failed:', error);
      setLoaded('failed');
    });
    return () => {
      loading.abort();
      document.then(closePdf, () => {});
    };
  }, [bookId, refreshKey]);
  return loaded;
}

const isTyping = ({ target }: Event) =>
  target instanceof HTMLElement && (target.isContentEditable || /^(INPUT|TEXTAREA|SELECT)$/.test(target.tagName));

/** One page at a time of a book's PDF, as the backend sends it. */
export function VaultPdfPageViewer(props: VaultPdfPageViewerProps) {
  const { page, onPageChange, active } = props;
  const t = useTexts(bookTexts).detailExtras;
  const loaded = useVaultPdf(props.bookId, props.refreshKey);
  const pdf = loaded === 'failed' ? null : loaded;
  const count = pdf?.numPages ?? 0;
  const frame = useRef<HTMLElement>(null);
  const area = useRef<HTMLDivElement>(null);
  const [typed, setTyped] = useState<string | null>(null);
  const [fit, setFit] = useState<'width' | 'contain'>('width');
  const [zoom, setZoom] = useState(1);
  const [isFull, setFull] = useState(false);
  const shown = clampPage(page, count);

  useEffect(() => {
    if (count && shown !== page) onPageChange(shown);
  }, [count, shown, page, onPageChange]);

  useEffect(() => {
    const follow = () => setFull(frame.current !== null && document.fullscreenElement === frame.current);
    document.addEventListener('fullscreenchange', follow);
    return () => document.removeEventListener('fullscreenchange', follow);
  }, []);

  const turnTo = (wanted: number) => onPageChange(clampPage(wanted, count));
  function fitTo(wanted: 'width' | 'contain') {
    setFit(wanted);
    setZoom(1);
  }
  const toggleFull = () =>
    (document.fullscreenElement ? document.exitFullscreen() : frame.current?.requestFullscreen())?.catch((error) =>
      console.warn('Fullscreen toggle failed:', error),
    );

  const keys: Record<string, () => unknown> = {
    ArrowLeft: () => turnTo(shown - 1),
    PageUp: () => turnTo(shown - 1),
    ArrowRight: () => turnTo(shown + 1),
    PageDown: () => turnTo(shown + 1),
    ArrowUp: () => turnTo(1),
    ArrowDown: () => turnTo(count),
    '+': () => setZoom(zoomedIn),
    '=': () => setZoom(zoomedIn),
    '-': () => setZoom(zoomedOut),
    0: () => fitTo('width'),
    f: toggleFull,
    F: toggleFull,
  };
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    // With these the browser itself zooms and searches.
    if (!active || !pdf || event.ctrlKey || event.metaKey || event.altKey || isTyping(event)) return;
    if (!Object.hasOwn(keys, event.key)) return;
    event.preventDefault();
    keys[event.key]?.();
  });
  const onWheel = useEffectEvent((event: WheelEvent) => {
    if (!event.ctrlKey && !event.metaKey) return;
    event.preventDefault();
    setZoom(event.deltaY < 0 ? zoomedIn : zoomedOut);
  });
  useEffect(() => {
    const listeners = new AbortController();
    const { signal } = listeners;
    document.addEventListener('keydown', (event) => onKey(event), { signal });
    area.current?.addEventListener('wheel', (event) => onWheel(event), { signal, passive: false });
    return () => listeners.abort();
  }, []);

  function leaveField() {
    if (typed) turnTo(Number(typed));
    setTyped(null);
  }

  const { tooltips } = t;
  const total = count || '—';
  return (
    <section ref={frame} className="book-pdf">
      <div className="book-pdf__bar">
        <IconButton
          icon={ChevronLeft}
          name={tooltips.pdfPrevPage}
          disabled={!pdf || shown <= 1}
          onClick={() => turnTo(shown - 1)}
        />
        <input
          className="hvi-input"
          inputMode="numeric"
          aria-label={fill(t.pdfPageOf, { page: shown, total })}
          value={typed ?? shown}
          disabled={!pdf}
          onChange={({ target }) => setTyped(target.value.replace(/\D/g, ''))}
          onBlur={leaveField}
          onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
        />
        <span className="hv-num">/ {total}</span>
        <IconButton
          icon={ChevronRight}
          name={tooltips.pdfNextPage}
          disabled={!pdf || shown >= count}
          onClick={() => turnTo(shown + 1)}
        />
        <IconButton
          icon={ZoomOut}
          name={tooltips.pdfZoomOut}
          disabled={!pdf || zoomedOut(zoom) === zoom}
          onClick={() => setZoom(zoomedOut)}
        />
        <span className="hv-num">{fill(t.pdfZoomLevel, { percent: Math.round(zoom * 100) })}</span>
        <IconButton
          icon={ZoomIn}
          name={tooltips.pdfZoomIn}
          disabled={!pdf || zoomedIn(zoom) === zoom}
          onClick={() => setZoom(zoomedIn)}
        />
        <Switch
          label={tooltips.pdfFitWidth}
          value={zoom === 1 ? fit : null}
          options={[
            { value: 'width', label: tooltips.pdfFitWidth, disabled: !pdf },
            { value: 'contain', label: tooltips.pdfFitPage, disabled: !pdf },
          ]}
          onChange={fitTo}
        />
        <IconButton
          icon={isFull ? Minimize : Maximize}
          name={isFull ? tooltips.pdfExitFullscreen : tooltips.pdfFullscreen}
          disabled={!pdf}
          onClick={toggleFull}
        />
        {props.children}
      </div>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: a page scrolls by keyboard */}
      <div ref={area} className="book-pdf__area kv-scroll" tabIndex={0}>
        {loaded === 'failed' && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {t.pdfLoadError}
          </p>
        )}
        {loaded === null && (
          <p className="hv-line" role="status">
            <span className="hvi-spinner" />
            {t.pdfLoading}
          </p>
        )}
        {pdf && (
          <div
            className="book-pdf__page"
            style={{ inlineSize: `${zoom * 100}%`, blockSize: fit === 'contain' ? `${zoom * 100}%` : undefined }}
          >
            <PdfPageCanvas pdfDoc={pdf} pageNumber={shown} fit={fit} />
          </div>
        )}
      </div>
    </section>
  );
}
