/*
 * Fills the opened part of an entry in the import list, either with a form for its details or with
 * a look at its content. Both first ask whether the code is that of a PDF document: if so they
 * show the book screens, loaded on demand, otherwise the module form or a text sample from here.
 * Saving runs through `list.act`, and the parent learns through `mayLeave` whether typed input may
 * be dropped.
 */
import { lazy, type Ref, Suspense, useEffect, useImperativeHandle, useState } from 'react';
import { importListTexts } from '../../i18n';
import { type UserImportManageItem, updateUserImportMetadata } from '../../modules';
import { WorkCredit } from '../../modules/ui';
import { errorMessage, textDirection, useTexts, useUnsavedInput } from '../../platform';
import { Button } from '../../platform/ui';
import { isPdfDocCode, pdfDocIdFromCode } from '../../storage';
import { ImportResultCard } from '../ImportResultCard';
import { type ImportContentSample, loadImportContentSample } from './contentSample';
import type { ImportList } from './useImportList';

/**
 * Both lazy components go through this one import, so the screens are fetched on first use and
 * loaded once.
 */
const bookScreens = () => import('../../documents/catalogue/ui');
const BookForm = lazy(async () => ({ default: (await bookScreens()).BookForm }));
const BookPages = lazy(async () => ({ default: (await bookScreens()).BookPages }));
const spinner = <span className="hvi-spinner" aria-hidden />;

interface ImportEditFormProps {
  item: UserImportManageItem;
  list: ImportList;
  /**
   * Called after a successful save as well as on cancel.
   */
  onClose(): void;
  /** Asks before the form goes with what was typed. */
  mayLeave: Ref<() => Promise<boolean>>;
}

export function ImportEditForm(props: ImportEditFormProps) {
  // Whichever form is shown gets `mayLeave`, so the caller needn't know which one it is.
  const { code } = props.item;
  if (!isPdfDocCode(code)) return <ModuleForm {...props} />;
  return (
    <Suspense fallback={spinner}>
      <BookForm id={pdfDocIdFromCode(code)} onClose={props.onClose} mayLeave={props.mayLeave} />
    </Suspense>
  );
}

function ModuleForm({ item, list, onClose, mayLeave }: ImportEditFormProps) {
  const t = useTexts(importListTexts);
  // The item only gives the starting values; a form that stays mounted doesn't take over later
  // changes to it.
  const [title, setTitle] = useState(item.title);
  const [language, setLanguage] = useState(item.languageCode ?? '');
  // A missing language counts as an empty field here too, or an untouched form would seem changed.
  const mayDiscardInput = useUnsavedInput(title !== item.title || language !== (item.languageCode ?? ''));
  // Puts the question itself into the parent's ref. Without a dependency list it is renewed after
  // each render, so it goes by the current input.
  useImperativeHandle(mayLeave, () => mayDiscardInput);
  async function save() {
    // A language of blanks only is stored as null, not as an empty string.
    const result = await updateUserImportMetadata(item.code, { title, language_code: language.trim() || null });
    // Returning before `onClose` keeps the form open with what was typed, and the error goes to
    // `list.act`. An empty error text is replaced as well.
    if (!result.ok) return { error: result.error || t.updateFailed };
    onClose();
    return {};
  }
  return (
    <form
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault();
        void list.act(save);
      }}
    >
      <div className="hv-import__fields">
        <label className="hvi-field">
          <span className="hvi-label">{t.title}</span>
          <input className="hvi-input" value={title} onChange={({ target }) => setTitle(target.value)} />
        </label>
        <label className="hvi-field">
          <span className="hvi-label">{t.language}</span>
          <input
            className="hvi-input"
            value={language}
            placeholder="ko, en…"
            onChange={({ target }) => setLanguage(target.value)}
          />
        </label>
      </div>
      <div className="hv-line">
        <Button variant="secondary" type="submit" disabled={list.busy}>
          {t.save}
        </Button>
        <Button variant="ghost" disabled={list.busy} onClick={onClose}>
          {t.cancel}
        </Button>
      </div>
    </form>
  );
}

/** Give it a new key when the module changes. */
export function ImportDetail({ item }: { item: UserImportManageItem }) {
  // The credit line and the report come below either kind of content; an item without a report has
  // no result card.
  return (
    <>
      {isPdfDocCode(item.code) ? (
        <Suspense fallback={spinner}>
          <BookPages id={pdfDocIdFromCode(item.code)} />
        </Suspense>
      ) : (
        <ContentSample item={item} />
      )}
      <WorkCredit code={item.code} />
      {item.report && <ImportResultCard report={item.report} />}
    </>
  );
}

function ContentSample({ item: { code, title } }: { item: UserImportManageItem }) {
  const t = useTexts(importListTexts);
  // Undefined means still loading, null that there is no sample to show.
  const [sample, setSample] = useState<ImportContentSample | null>();
  useEffect(() => {
    // A failed load is shown in place of the sample, under the item's own title, so the spinner
    // doesn't stay for good.
    loadImportContentSample(code).then(setSample, (error) =>
      setSample({ sampleTitle: title, sampleText: errorMessage(error) }),
    );
  }, [code, title]);
  // Must test for undefined exactly: a looser test would spin for ever on null.
  if (sample === undefined) return spinner;
  return (
    sample && (
      <section className="hv-import__block">
        <h3>{`${t.sample} · ${sample.sampleTitle}`}</h3>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: a long sample scrolls by keyboard */}
        <p className="hv-import__scroll" dir={textDirection(sample.sampleText)} tabIndex={0}>
          {sample.sampleText}
        </p>
      </section>
    )
  );
}
