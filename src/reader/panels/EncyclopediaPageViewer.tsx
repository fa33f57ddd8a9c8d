import './EncyclopediaPageViewer.css';
import { ArrowLeft, BookOpen, ChevronLeft, ChevronRight } from 'lucide-react';
import { useRef, useState } from 'react';
import { saveCorrectedEncyclopediaPdf } from '../../documents/encyclopedia';
import { PdfPageCanvas } from '../../documents/pdf/ui';
import { referencePanelTexts } from '../../i18n';
import { ReferenceLibraryFormattedBody } from '../../original/ui';
import { classNames, errorMessage, showAlertDialog, useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { applyTextCorrections, useCorrectionDictionaryVersion } from '../../scripture/corrections';
import { pdfDocIdFromCode } from '../../storage/documents';
import { isZoomed } from './pageGestures';
import type { OpenBook } from './useOpenBook';
import { usePageGestures } from './usePageGestures';

const FONT_SIZE = 15;

interface EncyclopediaPageViewerProps {
  book: OpenBook;
  onStep(delta: 1 | -1): void;
  onClose(): void;
}

/** A page of a book over the whole window: as it was printed, else its text. */
export function EncyclopediaPageViewer({ book, onStep, onClose }: EncyclopediaPageViewerProps) {
  const t = useTexts(referencePanelTexts).viewer;
  const body = useRef<HTMLDivElement>(null);
  const { title, page, pages, pdfDoc, code } = book;
  const index = pages.findIndex(({ pageNumber }) => pageNumber === page);
  const turn = (delta: 1 | -1) => {
    showWholePage();
    body.current?.scrollTo({ top: 0 });
    onStep(delta);
  };
  const { zoom, showWholePage } = usePageGestures(body, turn);
  const zoomed = isZoomed(zoom);
  // A rule can be made on this very page.
  useCorrectionDictionaryVersion();
  const text = applyTextCorrections(pages[index]?.body ?? '', [code, pdfDocIdFromCode(code)]).trim();
  const [isSaving, setSaving] = useState(false);
  function saveCorrected() {
    setSaving(true);
    void saveCorrectedEncyclopediaPdf(pdfDocIdFromCode(code), title)
      .catch((error) => showAlertDialog({ message: errorMessage(error) }))
      .finally(() => setSaving(false));
  }
  const canTurn = { [-1]: index > 0, 1: index < pages.length - 1 };
  const turners = [
    { delta: -1, name: t.previous, Icon: ChevronLeft },
    { delta: 1, name: t.next, Icon: ChevronRight },
  ] as const;
  const [previous, next] = turners.map(({ delta, name, Icon }) => (
    <Button
      key={delta}
      variant="ghost"
      icon
      aria-label={name}
      title={name}
      disabled={!canTurn[delta]}
      onClick={() => turn(delta)}
    >
      <Icon size={18} aria-hidden className="hvi-flip" />
    </Button>
  ));
  return (
    <ModalFrame onClose={onClose} layerClassName="hvi-scrim hv-book-layer" className="hv-book" aria-label={title}>
      <header className="hv-book__bar">
        <Button variant="ghost" onClick={onClose} title={t.back}>
          <ArrowLeft size={18} aria-hidden className="hvi-flip" />
          {t.back}
        </Button>
        <BookOpen size={16} aria-hidden />
        <h2 className="hv-book__title">{title}</h2>
        <Button
          variant="ghost"
          size="sm"
          className="hv-book__save"
          title={t.saveHint}
          disabled={isSaving}
          onClick={saveCorrected}
        >
          {isSaving ? t.saving : t.save}
        </Button>
        {previous}
        <span className="hv-num">
          {page} / {pages.length}
        </span>
        {next}
      </header>
      <div ref={body} className={classNames('hv-book__body kv-scroll', zoomed && 'hv-book__body--zoomed')}>
        <div className="hv-book__edges" hidden={zoomed}>
          {turners.map(({ delta, name }) => (
            <button key={delta} type="button" tabIndex={-1} aria-label={name} onClick={() => turn(delta)} />
          ))}
        </div>
        <div>
          <div
            className={pdfDoc ? 'hv-book__print' : 'hv-book__text'}
            style={{ transform: `translate(${zoom.x}px, ${zoom.y}px) scale(${zoom.scale})` }}
            data-correction-scope={code}
            data-correction-label={title}
          >
            {pdfDoc ? (
              <PdfPageCanvas pdfDoc={pdfDoc} pageNumber={page} fit="width" qualityScale={zoom.scale} />
            ) : text ? (
              <ReferenceLibraryFormattedBody text={text} fontSize={FONT_SIZE} align="start" />
            ) : (
              <p className="hv-muted">{t.noText}</p>
            )}
          </div>
        </div>
      </div>
    </ModalFrame>
  );
}
