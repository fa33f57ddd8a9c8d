import { memo, useEffect } from 'react';
import { useStore } from 'zustand';
import { pdfBatchTexts } from '../../i18n';
import { fillTextPlaceholders as fill, inBackground, onAppEvent, useTexts } from '../../platform';
import { ImportTilePicker } from '../../platform/picker/ui';
import { Button, ProgressBar, ProgressTrack } from '../../platform/ui';
import { CheckBox, Outcome, type StepsProps, useStepsDone } from '../catalogue/controls';
import {
  type BatchImportRow,
  estimateBatchMinutes,
  isActiveRow,
  summarizeBatchRows,
} from '../encyclopedia/registration';
import {
  batch,
  bringBackRow,
  cancelBatch,
  chooseBatchFiles,
  followTrash,
  startBatch,
  toggleBatchPause,
} from './batchState';

const TONES = {
  pending: 'wait',
  extracting: 'info',
  fts_indexing: 'info',
  completed: 'ok',
  failed: 'bad',
  skipped: 'warn',
};
const GUESSED_PAGES = 12;

const BatchRow = memo(function BatchRow({ row }: { row: BatchImportRow }) {
  const t = useTexts(pdfBatchTexts);
  const status = t.status[row.status];
  const notes = [row.phase && t.phases[row.phase], row.detailLabel].filter(Boolean).join(' · ');
  return (
    <li className="hv-pdf-import__row">
      <div className="hv-pdf-import__bar">
        <b>{row.relativePath}</b>
        <span className={`hv-end hvi-badge hvi-badge--${TONES[row.status]}`}>
          {isActiveRow(row) ? `${status} ${row.progressPercent}%` : status}
        </span>
      </div>
      {notes && <p className="hvi-hint">{notes}</p>}
      {row.errorMessage && <p className="hvi-error">{row.errorMessage}</p>}
      {row.trashedId && (
        <Button variant="secondary" size="sm" onClick={() => bringBackRow(row)}>
          {t.bringBack}
        </Button>
      )}
      {isActiveRow(row) && <ProgressTrack label={row.relativePath} percent={row.progressPercent} />}
    </li>
  );
});

function BatchFigures() {
  const t = useTexts(pdfBatchTexts);
  const { rows, run, isPaused, isCancelled } = useStore(batch);
  const isRunning = run !== null;
  const { batchPercent, completedCount, failedCount, skippedCount, active, activeFileNumber } =
    summarizeBatchRows(rows);
  const count = rows.length;
  const inTrash = rows.filter(({ trashedId }) => trashedId).length;
  const pages = rows.reduce((sum, { totalPages }) => sum + totalPages, 0);
  function stateLine() {
    // Both let the running file finish.
    if (isRunning && (isPaused || isCancelled)) return active ? t.state.ending : t.state.paused;
    if (isRunning) return active?.phase ? t.phases[active.phase] : t.state.running;
    if (inTrash) return fill(t.state.inTrash, { count: inTrash });
    if (skippedCount === count) return t.state.skipped;
    if (completedCount + failedCount + skippedCount < count) return t.state.ready;
    return failedCount && !completedCount ? t.state.failed : t.state.finished;
  }
  const figures = [
    `${t.figures.files} ${count}`,
    `${t.figures.pages} ${pages || '—'}`,
    `${t.figures.time} ${fill(t.figures.minutes, { minutes: estimateBatchMinutes(pages || GUESSED_PAGES * count, count) })}`,
  ];
  const counter = [
    active && fill(t.counter.file, { number: activeFileNumber, count, name: active.relativePath }),
    active?.currentPage && fill(t.counter.page, { ...active }),
    fill(t.counter.done, { done: completedCount, count }),
    skippedCount && fill(t.counter.skipped, { count: skippedCount }),
    failedCount && fill(t.counter.failed, { count: failedCount }),
  ];
  return (
    <>
      <p className="hvi-hint">{figures.join(' · ')}</p>
      {isRunning ? (
        <ProgressBar progress={batchPercent} message={stateLine()} />
      ) : (
        batchPercent > 0 && <b>{stateLine()}</b>
      )}
      {batchPercent > 0 && <p className="hvi-hint">{counter.filter(Boolean).join(' · ')}</p>}
      {!isRunning && !inTrash && skippedCount === count && <p className="hvi-note hvi-note--warn">{t.allSkipped}</p>}
    </>
  );
}

export function PdfLibraryBatchImportPanel({ busy, ...steps }: StepsProps & { busy: boolean }) {
  const t = useTexts(pdfBatchTexts);
  const { rows, run, isPaused, isCancelled, includeSubfolders, skipExisting, ...outcome } = useStore(batch);
  const isLocked = busy || run !== null;
  useEffect(() => {
    const follow = () => inBackground('books in the trash', followTrash);
    follow();
    return onAppEvent('kv-reference-resources-changed', follow);
  }, []);
  const having = (...wanted: BatchImportRow['status'][]) => rows.filter(({ status }) => wanted.includes(status));
  const [waiting, failed] = [having('pending'), having('failed')];
  useStepsDone(rows.length > 0, !run && having('completed').length > 0, steps);
  const next = waiting.length ? [...waiting, ...failed] : having('failed', 'skipped');
  function startLabel() {
    if (run) return t.converting;
    if (waiting.length || !rows.length) return t.start;
    return having('skipped').length === rows.length ? t.retry : t.again;
  }
  return (
    <>
      <p className="hvi-hint">{t.lead}</p>
      <ImportTilePicker
        accept={['.pdf']}
        acceptLabel="PDF"
        confirmBeforeImport={false}
        includeSubfolders={includeSubfolders}
        disabled={isLocked}
        compact
        onImport={chooseBatchFiles}
      />
      <div className="hv-pdf-import__bar">
        <CheckBox
          label={t.subfolders}
          checked={includeSubfolders}
          onChange={(on) => batch.setState({ includeSubfolders: on })}
        />
        <CheckBox
          label={t.skipExisting}
          checked={skipExisting}
          onChange={(on) => batch.setState({ skipExisting: on })}
        />
      </div>
      <div className="hv-pdf-import__bar">
        <Button
          variant="primary"
          title={rows.length ? undefined : t.chooseFirst}
          disabled={isLocked || !next.length}
          onClick={() => startBatch(next)}
        >
          {startLabel()}
        </Button>
        {run && (
          <Button variant="ghost" disabled={isCancelled} onClick={toggleBatchPause}>
            {isPaused ? t.resume : t.pause}
          </Button>
        )}
        {run && (
          <Button variant="ghost" disabled={isCancelled} onClick={cancelBatch}>
            {t.cancel}
          </Button>
        )}
        {!isLocked && failed.length > 0 && (
          <Button variant="ghost" onClick={() => startBatch(failed)}>
            {t.retryFailed}
          </Button>
        )}
      </div>
      <Outcome {...outcome} />
      {rows.length > 0 && <BatchFigures />}
      <ul>
        {rows.map((row) => (
          <BatchRow key={row.id} row={row} />
        ))}
      </ul>
    </>
  );
}
