import { Trash2 } from 'lucide-react';
import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { pdfPreviewTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { Button, Fold, IconButton, Switch } from '../../platform/ui';
import { getOcrLearnedCorrectionMap } from '../../storage';
import { CheckBox, LabelledText, PageTurner } from '../catalogue/controls';
import { OCR_RESTORE_STRENGTHS } from '../restore';
import { M4PdfSyncedBookPreview } from './M4PdfSyncedBookPreview';
import { matchCounter, type PageSearch, type PdfDraft } from './pdfDraft';
import { RuleExamples, TextChange } from './RuleExamples';

/** Screens stay mounted while another is shown, so the keys ask whether the editor can be seen. */
function usePageKeys(draft: PdfDraft, editor: RefObject<HTMLElement | null>) {
  useEffect(() => {
    function turn(event: KeyboardEvent) {
      const { page, pages } = draft.store.getState();
      const wanted = { ArrowLeft: page - 1, ArrowRight: page + 1, ArrowUp: 1, ArrowDown: pages.length }[event.key];
      const isTaken =
        event.target instanceof Element &&
        event.target.closest('input, textarea, select, [contenteditable], dialog, [role="dialog"], [role="menu"]');
      if (!wanted || isTaken || event.altKey || event.ctrlKey || event.metaKey || !editor.current?.offsetParent) return;
      if (draft.turnTo(wanted)) event.preventDefault();
    }
    window.addEventListener('keydown', turn);
    return () => window.removeEventListener('keydown', turn);
  }, [draft, editor]);
}

const QUALITY_BANDS = [
  [90, 'excellent', 'ok'],
  [70, 'good', 'warn'],
  [0, 'poor', 'bad'],
] as const;

/** Every corrected word and every forgotten one changes the draft too, which draws this anew. */
function LearnedCorrections({ draft }: { draft: PdfDraft }) {
  const t = useTexts(pdfPreviewTexts).learned;
  const learned = [...getOcrLearnedCorrectionMap()];
  if (!learned.length) return null;
  return (
    <Fold title={fill(t.heading, { count: learned.length })}>
      <p className="hvi-hint">{t.hint}</p>
      {learned.map(([word, corrected]) => (
        <div key={word} className="hv-pdf-import__bar">
          <TextChange before={word} after={corrected} />
          <IconButton icon={Trash2} name={fill(t.forget, { word })} onClick={() => draft.forgetCorrection(word)} />
        </div>
      ))}
    </Fold>
  );
}

export function PageEditor({ draft }: { draft: PdfDraft }) {
  const t = useTexts(pdfPreviewTexts);
  const { pdf, pages, page, strength, job, status, undo } = useStore(draft.store);
  const [search, setSearch] = useState<PageSearch>({ find: '', isCaseSensitive: false, scope: 'all' });
  const [replacement, setReplacement] = useState('');
  const countMatches = useMemo(() => matchCounter(search), [search]);
  const editor = useRef<HTMLDivElement>(null);
  usePageKeys(draft, editor);
  const shown = pages[page - 1];
  if (!pdf || !shown) return null;

  function changeSearch(change: Partial<PageSearch>) {
    setSearch({ ...search, ...change });
    draft.store.setState({ status: undefined });
  }
  const count = draft.pagesIn(search.scope).reduce((sum, each) => sum + countMatches(each), 0);
  const [, band, tone] = QUALITY_BANDS.find(([least]) => shown.ocrQualityScore >= least) ?? QUALITY_BANDS[2];
  const isBusy = job !== undefined;
  return (
    <div ref={editor} className="hv-pdf-import">
      <h3>{t.heading}</h3>
      <div className="hv-pdf-import__bar">
        <PageTurner page={page} count={pages.length} onTurn={(wanted) => draft.turnTo(wanted)} />
        <span className="hvi-hint hv-wide">{t.keys}</span>
        <span className={`hv-end hvi-badge hvi-badge--${tone}`}>
          {fill(t.quality, { score: shown.ocrQualityScore, band: t.bands[band] })}
        </span>
        <span className="hvi-hint">{t.strength}</span>
        <Switch
          label={t.strength}
          value={strength}
          options={OCR_RESTORE_STRENGTHS.map((value) => ({ value, label: t.strengths[value], disabled: isBusy }))}
          onChange={(value) => draft.chooseStrength(value)}
        />
      </div>
      <M4PdfSyncedBookPreview
        pdfDoc={pdf}
        pageNumber={page}
        lines={shown.lines}
        onPageChange={(wanted) => draft.turnTo(wanted)}
      />
      <LabelledText label={t.body} rows={12} value={shown.body} onChange={(body) => draft.editPage(body)} />
      <div className="hv-pdf-import__fields">
        <LabelledText
          label={t.find}
          placeholder={t.findExample}
          value={search.find}
          onChange={(find) => changeSearch({ find })}
        />
        <LabelledText label={t.replace} placeholder={t.replaceExample} value={replacement} onChange={setReplacement} />
      </div>
      <div className="hv-pdf-import__bar">
        <Switch
          label={t.scope}
          value={search.scope}
          options={(['all', 'current'] as const).map((value) => ({ value, label: t.scopes[value] }))}
          onChange={(scope) => changeSearch({ scope })}
        />
        <CheckBox
          label={t.caseSensitive}
          checked={search.isCaseSensitive}
          onChange={(isCaseSensitive) => changeSearch({ isCaseSensitive })}
        />
        <Button
          variant="secondary"
          size="sm"
          disabled={!search.find}
          onClick={() => draft.replaceAll(search, replacement)}
        >
          {t.replaceAll}
        </Button>
        {(['korean_grammar', 'reapply_rules'] as const).map((mode) => (
          <Button
            key={mode}
            variant="ghost"
            size="sm"
            disabled={isBusy}
            onClick={() => draft.correct(mode, search.scope)}
          >
            {t.corrections[mode].start}
          </Button>
        ))}
        {undo && (
          <Button variant="ghost" size="sm" disabled={isBusy} onClick={() => draft.undoCorrection()}>
            {t.undo}
          </Button>
        )}
      </div>
      <p className="hvi-hint" role="status">
        {status ?? fill(t.matches, { count })}
      </p>
      <RuleExamples />
      <LearnedCorrections draft={draft} />
      {shown.logs.length > 0 && (
        <Fold title={t.logs}>
          {shown.logs.map(({ type, confidence, original, modified }, index) => (
            <div key={index}>
              <span className="hvi-hint">{`${type} (conf: ${Math.round(confidence * 100)}%)`}</span>
              <TextChange before={original} after={modified} />
            </div>
          ))}
        </Fold>
      )}
    </div>
  );
}
