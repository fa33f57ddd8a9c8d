import { type TouchEvent, useEffect, useRef, useState } from 'react';
import { pdfPreviewTexts } from '../../i18n';
import { errorMessage, useTexts } from '../../platform';
import { type PDFDocumentProxy, textItemToViewportRect } from '../pdf';
import type { PageViewport } from '../pdf/pageGeometry';
import type { PdfTextLine } from '../pdf/text';
import { PdfPageCanvas } from '../pdf/ui';

interface PaneProps {
  pdfDoc: PDFDocumentProxy;
  pageNumber: number;
  /** Laid over the page where they were found. */
  lines?: readonly PdfTextLine[];
}

function Pane({ title, lines, ...page }: PaneProps & { title: string }) {
  const t = useTexts(pdfPreviewTexts).panes;
  const [error, setError] = useState<unknown>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: an error belongs to its page
  useEffect(() => setError(undefined), [page.pageNumber]);
  const overlay = (viewport: PageViewport) =>
    lines && (
      <svg
        className="hv-pdf-import__overlay"
        role="group"
        aria-label={t.layout}
        width={viewport.width}
        height={viewport.height}
      >
        {lines.map((line) => {
          const { left, top, width, fontSize } = textItemToViewportRect(line, viewport);
          // Another font than the book's own would run into the next column.
          const fitted = { textLength: width, lengthAdjust: 'spacingAndGlyphs' };
          return (
            <text key={`${line.x} ${line.y}`} x={left} y={top} fontSize={fontSize} {...fitted}>
              {line.text}
            </text>
          );
        })}
      </svg>
    );
  return (
    <figure>
      <figcaption className="hvi-label">{title}</figcaption>
      <div className="hv-pdf-import__pane">
        <PdfPageCanvas {...page} overlay={overlay} onError={setError} />
      </div>
      {lines?.length === 0 && <p className="hvi-hint">{t.noText}</p>}
      {error !== undefined && <p className="hvi-error">{t.failed + errorMessage(error)}</p>}
    </figure>
  );
}

const LEAST_SWIPE = 50;

/** A page as it is printed, beside what was read from it. */
export function M4PdfSyncedBookPreview({
  lines,
  onPageChange,
  ...page
}: PaneProps & { onPageChange(page: number): void }) {
  const t = useTexts(pdfPreviewTexts).panes;
  const start = useRef<{ clientX: number; clientY: number }>(undefined);
  function endSwipe({ changedTouches: { 0: end } }: TouchEvent) {
    if (!end || !start.current) return;
    const [across, down] = [end.clientX - start.current.clientX, end.clientY - start.current.clientY];
    if (Math.abs(across) >= Math.max(LEAST_SWIPE, Math.abs(down))) onPageChange(page.pageNumber - Math.sign(across));
  }
  return (
    <>
      <p className="hvi-hint">{t.hint}</p>
      <div
        className="hv-pdf-import__panes"
        onTouchStart={({ touches }) => {
          start.current = touches.length === 1 ? touches[0] : undefined;
        }}
        onTouchEnd={endSwipe}
      >
        <Pane title={t.original} {...page} />
        <Pane title={t.extracted} {...page} lines={lines} />
      </div>
    </>
  );
}
