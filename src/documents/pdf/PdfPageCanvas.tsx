import './PdfPageCanvas.css';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { PDFDocumentProxy } from '../../documents/pdf';
import { useLatest, wait } from '../../platform';
import { getFittedPageViewport, type PageViewport, pageCanvasSize } from './pageGeometry';
import { useElementSize } from './useElementSize';

interface PdfPageCanvasProps {
  pdfDoc: PDFDocumentProxy;
  pageNumber: number;
  /** "width" takes the height that the page needs; "contain" shows the whole page. */
  fit?: 'contain' | 'width';
  /** How far the page is zoomed, so that it stays sharp. */
  qualityScale?: number;
  /** Lies over the page once it is drawn. */
  overlay?(viewport: PageViewport): ReactNode;
  onError?(error: unknown): void;
}

const PADDING = 8;
const LEAST_SIDE = 40;
const ENDLESS = 100_000;
const SETTLE_MS = 160;

/** A zoom gesture changes its scale at every step; the page is only drawn again when the fingers rest. */
function useSettled(value: number): number {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [value]);
  return settled;
}

interface PageDrawing extends Required<Omit<PdfPageCanvasProps, 'fit' | 'overlay' | 'onError'>> {
  frame: { width: number; height: number };
}

/** Draws on a canvas of its own, so that the page before stays until this one is ready. */
async function drawPage({ pdfDoc, pageNumber, qualityScale, frame }: PageDrawing, signal: AbortSignal) {
  // Several changes at once make one drawing.
  await wait(0, { signal });
  const { page, viewport } = await getFittedPageViewport(pdfDoc, pageNumber, frame.width, frame.height, PADDING);
  signal.throwIfAborted();
  const canvas = document.createElement('canvas');
  Object.assign(canvas, pageCanvasSize(viewport, devicePixelRatio, qualityScale));
  canvas.style.inlineSize = `${viewport.width}px`;
  canvas.style.blockSize = `${viewport.height}px`;
  const canvasContext = canvas.getContext('2d', { alpha: false });
  if (!canvasContext) throw new Error('There is no room for another canvas');
  canvasContext.imageSmoothingQuality = 'high';
  const transform = [canvas.width / viewport.width, 0, 0, canvas.height / viewport.height, 0, 0];
  const task = page.render({ canvas: null, canvasContext, viewport, transform, intent: 'display' });
  signal.addEventListener('abort', () => task.cancel());
  await task.promise;
  return { canvas, viewport };
}

/** One page of an open PDF document, fitted into the element around it. */
export function PdfPageCanvas({
  pdfDoc,
  pageNumber,
  fit = 'contain',
  qualityScale = 1,
  overlay,
  onError,
}: PdfPageCanvasProps) {
  const host = useRef<HTMLDivElement>(null);
  const sheet = useRef<HTMLDivElement>(null);
  const [isBusy, setBusy] = useState(true);
  const [drawn, setDrawn] = useState<PageViewport>();
  const tellError = useLatest(onError);
  const size = useElementSize(host);
  const quality = Math.max(1, useSettled(qualityScale));
  const { width } = size;
  const height = fit === 'width' ? ENDLESS : size.height;

  useEffect(() => {
    if (width < LEAST_SIDE || height < LEAST_SIDE) return;
    const drawing = new AbortController();
    setBusy(true);
    drawPage({ pdfDoc, pageNumber, qualityScale: quality, frame: { width, height } }, drawing.signal)
      .then(({ canvas, viewport }) => {
        sheet.current?.replaceChildren(canvas);
        setDrawn(viewport);
      })
      .catch((error) => {
        if (drawing.signal.aborted) return;
        console.warn('[pdf] The page could not be drawn', error);
        sheet.current?.replaceChildren();
        tellError.current?.(error);
      })
      .finally(() => drawing.signal.aborted || setBusy(false));
    return () => drawing.abort();
  }, [pdfDoc, pageNumber, width, height, quality, tellError]);

  return (
    <div ref={host} className={`pdf-page pdf-page--${fit}`} aria-busy={isBusy}>
      <div ref={sheet} className="pdf-page__sheet" />
      {!isBusy && drawn && overlay?.(drawn)}
      {isBusy && (
        <div className="pdf-page__busy">
          <span className="hvi-spinner" />
        </div>
      )}
    </div>
  );
}
