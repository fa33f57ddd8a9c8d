import { useState } from 'react';
import { sermonTransferTexts } from '../../i18n';
import { LeftOutLine } from '../../modules/ui';
import {
  errorMessage,
  fillTextPlaceholders,
  formatLocalizedDay,
  getIpcRenderer,
  inBackground,
  isMobileApp,
  notify,
  showAlertDialog,
  useI18n,
  useTexts,
  wordsNow,
} from '../../platform';
import { ImportTilePicker } from '../../platform/picker/ui';
import { Badge, Button } from '../../platform/ui';
import { sermonCategoryLabel } from '../list/categoryLabels';
import { loadSermonList } from '../list/sermonList';
import { useWorkspace } from '../open/useOpenSermon';
import {
  chooseImportFolder,
  importSermonFiles,
  importSermonFolder,
  SERMON_IMPORT_FORMATS_TEXT,
  SERMON_IMPORT_MIME_TYPES,
  type SermonImportResult,
} from './importSermons';

export function SermonImportPanel({ onOpen }: { onOpen(id: string): Promise<boolean> }) {
  const t = useTexts(sermonTransferTexts).import;
  const { locale } = useI18n();
  const workspace = useWorkspace();
  const [running, setRunning] = useState<AbortController | null>(null);
  const [progress, setProgress] = useState('');
  const isBusy = running !== null;
  const [folder, setFolder] = useState('');
  const [results, setResults] = useState<SermonImportResult[]>([]);
  const isManagement = workspace === 'management';

  const read = (files: readonly File[], signal: AbortSignal) =>
    importSermonFiles(files, workspace, {
      signal,
      onProgress: (done) => setProgress(`${done} / ${files.length}`),
    });

  /** `before` are the results of an earlier run, which stay in the list. */
  async function show(run: (signal: AbortSignal) => Promise<SermonImportResult[]>, before: SermonImportResult[] = []) {
    const job = new AbortController();
    setRunning(job);
    setProgress('');
    setResults(before);
    try {
      const rows = [...before, ...(await run(job.signal))];
      const [only] = rows.length === 1 && !job.signal.aborted ? rows : [];
      // The list alone tells what stayed out.
      if (only?.id && !only.leftOut?.length && (await onOpen(only.id))) {
        if (only.isKnown) notify({ type: 'info', message: t.openedKnown });
        return;
      }
      setResults(rows);
      // The page around it may count the sermons.
      await loadSermonList(workspace);
    } catch (error) {
      setResults(results);
      if (!job.signal.aborted) void showAlertDialog(fillTextPlaceholders(t.failed, { error: errorMessage(error) }));
    } finally {
      setRunning(null);
    }
  }

  const retry = () =>
    show(
      (signal) => read(unread, signal),
      results.filter(({ file }) => !file),
    );

  const folderBox = isManagement && getIpcRenderer() && (
    <div className="hv-line">
      <input
        className="hvi-input"
        aria-label={t.folderPath}
        placeholder={t.folderPath}
        value={folder}
        onChange={({ target }) => setFolder(target.value)}
      />
      <Button
        variant="secondary"
        onClick={() => inBackground('import folder', async () => setFolder((await chooseImportFolder()) || folder))}
      >
        {t.selectFolder}
      </Button>
      <Button
        disabled={isBusy || !folder.trim()}
        onClick={() => show((signal) => importSermonFolder(folder, workspace, signal))}
      >
        {t.importFolder}
      </Button>
    </div>
  );
  const detailOf = ({ sermon_date, category, bible_ref }: SermonImportResult) =>
    [formatLocalizedDay(sermon_date, locale, ''), sermonCategoryLabel(category, locale), bible_ref]
      .filter(Boolean)
      .join(' · ');

  const failures = results.filter(({ id }) => !id);
  const known = results.filter(({ isKnown }) => isKnown);
  const imported = results.filter(({ id, isKnown }) => id && !isKnown);
  // A server names a failed folder's files without sending them.
  const unread = failures.flatMap(({ file }) => file ?? []);
  const headOf = (title: string, { length }: SermonImportResult[]) => (
    <h3 className="hv-month">
      <b>{title}</b> · {fillTextPlaceholders(t.count, { count: length })}
    </h3>
  );
  const rowOf = ({ id, ...row }: SermonImportResult, index: number) => (
    <li key={id ?? index} className="hv-line hv-imported">
      <span>
        <b>{row.name}</b>
        <small>{wordsNow(row.error) || detailOf(row)}</small>
        {row.leftOut?.map((each) => (
          <small key={each.reason}>
            {t.leftOut} <LeftOutLine {...each} />
          </small>
        ))}
      </span>
      {row.isKnown ? <Badge text={t.known} /> : <Badge text={id ? t.success : t.failure} tone={id ? 'ok' : 'bad'} />}
      {id && (
        <Button variant="ghost" size="sm" onClick={() => onOpen(id)}>
          {t.openInEditor}
        </Button>
      )}
    </li>
  );

  return (
    <div className="hv-fields">
      {/* For an analysis, the dialog around it says so. */}
      {isManagement && <h2 className="hv-greeting__title">{t.title}</h2>}
      <p className="hv-cap">{t.description}</p>
      <ImportTilePicker
        accept={SERMON_IMPORT_MIME_TYPES}
        acceptLabel={SERMON_IMPORT_FORMATS_TEXT}
        tiles={isManagement && !isMobileApp() ? ['folder', 'files'] : ['files']}
        multipleFiles={!isMobileApp()}
        confirmBeforeImport
        busy={isBusy}
        advanced={folderBox || undefined}
        onImport={(files) => show((signal) => read(files, signal))}
      />
      {running && (
        <p className="hv-line">
          <span className="hvi-spinner" />
          <span role="status">
            {t.running} {progress}
          </span>
          <Button variant="secondary" size="sm" className="hv-end" onClick={() => running.abort()}>
            {t.stop}
          </Button>
        </p>
      )}
      {failures.length > 0 && (
        <section aria-label={t.failures}>
          <div className="hv-line">
            {headOf(t.failures, failures)}
            {unread.length > 0 && (
              <Button variant="secondary" size="sm" className="hv-end" disabled={isBusy} onClick={retry}>
                {t.retry}
              </Button>
            )}
          </div>
          <ul>{failures.map(rowOf)}</ul>
        </section>
      )}
      {imported.length > 0 && (
        <section aria-label={t.results}>
          {headOf(t.results, imported)}
          <ul>{imported.map(rowOf)}</ul>
        </section>
      )}
      {known.length > 0 && (
        <section aria-label={t.known}>
          {headOf(t.known, known)}
          <ul>{known.map(rowOf)}</ul>
        </section>
      )}
    </div>
  );
}
