import '../catalogue/catalogue.css';
import { useEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { pdfBatchTexts, pdfPreviewTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, ProgressBar, Switch } from '../../platform/ui';
import { CatalogueForm } from '../catalogue/CatalogueForm';
import { FileButton, Outcome, type StepsProps, useStepsDone } from '../catalogue/controls';
import { handleFileSelected, method1 } from './method1State';
import { PageEditor } from './PageEditor';
import { PdfLibraryBatchImportPanel } from './PdfLibraryBatchImportPanel';
import type { PdfDraft } from './pdfDraft';
import { ReadyPages } from './ReadyPages';

interface ImportMethod1PanelProps extends StepsProps {
  /** Another import is running. */
  busy: boolean;
  onOpenLibrary(): void;
}

function DraftView({ draft, busy, onOpenLibrary, ...steps }: ImportMethod1PanelProps & { draft: PdfDraft }) {
  const t = useTexts(pdfPreviewTexts);
  const { start } = useTexts(pdfBatchTexts);
  const { pages, ready, form, showsProblems, job, isRegistering, registered, error, message } = useStore(draft.store);
  useStepsDone(true, registered !== undefined, steps);
  const head = useRef<HTMLParagraphElement>(null);
  useEffect(() => {
    // The long form is gone, and with it the place that was in sight.
    if (registered) head.current?.scrollIntoView({ block: 'center' });
  }, [registered]);
  return (
    <>
      <p ref={head}>{t.selected + draft.file.name}</p>
      <Outcome message={message} />
      {!registered && (
        // What is typed now would not be in the book.
        <div className="hv-pdf-import" inert={isRegistering}>
          <PageEditor draft={draft} />
          {form && (
            <CatalogueForm form={form} showsProblems={showsProblems} onChange={(change) => draft.editForm(change)} />
          )}
        </div>
      )}
      {job && ready.length > 0 && <ReadyPages pages={ready} />}
      {job && (
        <div className="hv-pdf-import__job">
          <ProgressBar message={job.label} progress={job.percent} onCancel={job.cancel} />
          {job.detail && <p className="hvi-hint">{job.detail}</p>}
        </div>
      )}
      <Outcome error={error} message={registered && `${t.registered} ${t.searchable}`} />
      {registered && (
        <div className="hv-pdf-import__bar">
          <Button variant="primary" onClick={onOpenLibrary}>
            {t.openLibrary}
          </Button>
          <FileButton variant="ghost" accept=".pdf" onFile={handleFileSelected}>
            {t.registerAnother}
          </FileButton>
        </div>
      )}
      {!registered && pages.length > 0 && (
        <div className="hv-pdf-import__bar">
          <Button variant="primary" disabled={busy || job !== undefined} onClick={() => draft.register()}>
            {start}
          </Button>
          <span className="hvi-hint">{t.registerHint}</span>
        </div>
      )}
    </>
  );
}

/** PDF books into the library: many at once, or one after a look at its pages. */
export function ImportMethod1Panel(props: ImportMethod1PanelProps) {
  const t = useTexts(pdfPreviewTexts);
  const { mode, draft } = useStore(method1);
  return (
    <div className="hv-pdf-import">
      <Switch
        label={t.mode}
        value={mode}
        options={(['batch', 'preview'] as const).map((value) => ({ value, label: t.modes[value] }))}
        onChange={(chosen) => method1.setState({ mode: chosen })}
      />
      {mode === 'batch' ? (
        <PdfLibraryBatchImportPanel busy={props.busy} onStepsDone={props.onStepsDone} />
      ) : (
        <>
          <FileButton
            variant={draft ? 'secondary' : 'primary'}
            accept=".pdf"
            disabled={props.busy}
            onFile={handleFileSelected}
          >
            {draft ? t.chooseAnother : t.choose}
          </FileButton>
          {draft && <DraftView draft={draft} {...props} />}
        </>
      )}
    </div>
  );
}
