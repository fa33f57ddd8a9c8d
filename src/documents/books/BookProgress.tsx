import { useStore } from 'zustand';
import { bookTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { ProgressTrack } from '../../platform/ui';
import { parseProgressPercent, percentOf, pickCurrentTask } from './taskProgress';
import { vaultWork } from './vaultEvents';

const UNKNOWN_SHARE = 15;

interface BookAnalysisProgressCardProps {
  /** A folder is being opened or a book sent, which comes before any analysis. */
  sending?: { name: string; message: string } | null;
}

/** How far the books are read, while they are. */
export function BookAnalysisProgressCard({ sending }: BookAnalysisProgressCardProps) {
  const t = useTexts(bookTexts).progress;
  const { tasks, batch } = useStore(vaultWork);
  const current = pickCurrentTask(tasks, batch?.currentFile);
  if (!sending && !current) return null;
  const [file, task] = current ?? [];
  const name = sending?.name ?? file;
  const message = sending?.message ?? (task?.progress || t.processing);
  const percent = sending
    ? batch?.total
      ? percentOf(batch.processed, batch.total)
      : UNKNOWN_SHARE
    : parseProgressPercent(task?.progress);
  return (
    <section className="books__progress" aria-label={t.inlineTitle}>
      <div className="hv-line">
        <b>{name ? fill(t.currentBookLabel, { name }) : t.inlineTitle}</b>
        <span className="hv-end hv-num">
          {batch && batch.total > 1 && `${fill(t.batchCount, { ...batch })} · `}
          {percent}%
        </span>
      </div>
      <ProgressTrack label={t.inlineTitle} percent={percent} />
      <p className="hvi-hint">{message}</p>
    </section>
  );
}
