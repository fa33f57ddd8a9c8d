import { useEffect, useState } from 'react';
import { importListTexts } from '../../i18n';
import { type UserImportManageItem, updateUserImportMetadata } from '../../modules';
import { errorMessage, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { ImportResultCard } from '../ImportResultCard';
import { type ImportContentSample, loadImportContentSample } from './contentSample';
import type { ImportList } from './useImportList';

export function ImportEditForm({
  item,
  list,
  onClose,
}: {
  item: UserImportManageItem;
  list: ImportList;
  onClose(): void;
}) {
  const t = useTexts(importListTexts);
  const [title, setTitle] = useState(item.title);
  const [language, setLanguage] = useState(item.languageCode ?? '');
  async function save() {
    const result = await updateUserImportMetadata(item.code, { title, language_code: language.trim() || null });
    if (!result.ok) return { error: result.error || t.updateFailed };
    onClose();
    return {};
  }
  return (
    <form
      onSubmit={(event) => {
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
export function ImportDetail({ item: { code, title, report } }: { item: UserImportManageItem }) {
  const t = useTexts(importListTexts);
  const [sample, setSample] = useState<ImportContentSample | null>();
  useEffect(() => {
    loadImportContentSample(code).then(setSample, (error) =>
      setSample({ sampleTitle: title, sampleText: errorMessage(error) }),
    );
  }, [code, title]);
  return (
    <>
      {sample === undefined && <span className="hvi-spinner" aria-hidden />}
      {sample && (
        <section className="hv-import__block">
          <h3>{`${t.sample} · ${sample.sampleTitle}`}</h3>
          <p className="hv-import__scroll">{sample.sampleText}</p>
        </section>
      )}
      {report && <ImportResultCard report={report} />}
    </>
  );
}
