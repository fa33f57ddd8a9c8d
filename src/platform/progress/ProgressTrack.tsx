import './progress.css';
import { classNames } from '../widgets/classNames';

interface ProgressTrackProps {
  /** What is under way. */
  label: string;
  percent: number;
  /** Another colour than the accent. */
  colorClass?: string;
}

export function ProgressTrack({ label, percent, colorClass }: ProgressTrackProps) {
  const done = Math.min(100, Math.max(0, percent));
  return (
    <div className="kv-progress__track" role="progressbar" aria-label={label} aria-valuenow={Math.round(done)}>
      <div className={classNames('kv-progress__fill', colorClass)} style={{ inlineSize: `${done}%` }} />
    </div>
  );
}
