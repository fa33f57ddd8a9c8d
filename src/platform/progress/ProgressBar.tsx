import { Check, X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useCatalogTranslation } from '../language/useCatalogTranslation';
import { Button } from '../widgets/Button';
import { PhoneProgress } from './PhoneProgress';
import { ProgressTrack } from './ProgressTrack';

interface ProgressBarProps {
  message?: string;
  /** In per cent. Without it the bar moves by itself, and never arrives. */
  progress?: number | null;
  active?: boolean;
  onCancel?(): void;
  colorClass?: string;
}

const FULL = 100;
const LAST_SIMULATED = 90;

/** A value that moves quickly at first and rests shortly before the end. */
function useSimulatedProgress(running: boolean): number {
  const [value, setValue] = useState(0);
  useEffect(() => {
    if (!running) return;
    let shown = 0;
    let frame = requestAnimationFrame(function move() {
      shown = Math.min(LAST_SIMULATED, shown + Math.max(0.2, (95 - shown) * 0.02));
      setValue(shown);
      if (shown < LAST_SIMULATED) frame = requestAnimationFrame(move);
    });
    return () => {
      cancelAnimationFrame(frame);
      setValue(0);
    };
  }, [running]);
  return value;
}

/** One line for an import, a search or another job that takes a while. */
export function ProgressBar({ message: ownMessage, progress, active = true, onCancel, colorClass }: ProgressBarProps) {
  const { t } = useCatalogTranslation();
  const message = ownMessage ?? t('progress.processing');
  const simulated = useSimulatedProgress(progress === undefined);
  const percent = progress === undefined ? simulated : (progress ?? 0);
  const figures = `${Math.round(percent)}%`;
  const cancel = t('progress.cancel');
  return (
    <div className="kv-progress">
      <div className="kv-progress__head">
        {active && <span className="hvi-spinner" />}
        {!active && progress !== undefined && percent >= FULL && (
          <Check className="kv-progress__done" size={18} aria-hidden />
        )}
        <span className="kv-progress__message" role="status">
          {message}
        </span>
        <span>{figures}</span>
        {onCancel && (
          <Button variant="ghost" size="sm" icon aria-label={cancel} title={cancel} onClick={onCancel}>
            <X size={16} aria-hidden />
          </Button>
        )}
      </div>
      <ProgressTrack label={message} percent={percent} colorClass={colorClass} />
      {active && <PhoneProgress message={message} percent={percent} figures={figures} onCancel={onCancel} />}
    </div>
  );
}
