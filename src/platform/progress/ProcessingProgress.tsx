import { Circle, CircleCheck } from 'lucide-react';
import { useEffect, useState } from 'react';
import { helpUiTexts } from '../../i18n';
import { pickLocaleText } from '../language/appLocale';
import { useTexts } from '../language/useI18n';
import { Badge } from '../screenKit/Badge';
import { Button } from '../widgets/Button';
import { classNames } from '../widgets/classNames';
import { PhoneProgress } from './PhoneProgress';
import { ProgressTrack } from './ProgressTrack';

/** A stage lasts until the estimate passes its threshold, in per cent. */
export interface ProgressStep {
  threshold: number;
  label: string;
  detail: string;
}

interface ProcessingProgressProps {
  active: boolean;
  title: string;
  badge: string;
  /** By rising threshold. */
  steps: readonly ProgressStep[];
  onCancel?(): void;
  barColorClass?: string;
}

const TICK_MS = 1400;
const FIRST_PERCENT = 8;
/** An estimate: the job says nothing about itself, so it slows down and never claims to be done. */
const nextPercent = (percent: number) => Math.min(92, percent + (percent < 45 ? 3 : percent < 75 ? 2 : 1));

function useEstimate() {
  const [estimate, setEstimate] = useState({ percent: FIRST_PERCENT, seconds: 0 });
  useEffect(() => {
    const start = performance.now();
    const timer = setInterval(() => {
      const seconds = Math.floor((performance.now() - start) / 1000);
      setEstimate(({ percent }) => ({ percent: nextPercent(percent), seconds }));
    }, TICK_MS);
    return () => clearInterval(timer);
  }, []);
  return estimate;
}

/** The stages of an AI or analysis job, while it runs. */
export function ProcessingProgress({ active, ...job }: ProcessingProgressProps) {
  return active && <RunningJob {...job} />;
}

function RunningJob({ title, badge, steps, onCancel, barColorClass }: Omit<ProcessingProgressProps, 'active'>) {
  const { percent, seconds } = useEstimate();
  const t = useTexts(helpUiTexts).processing;
  const current = steps.find((step) => step.threshold >= percent) ?? steps.at(-1);
  if (!current) return null;
  return (
    <section className="hv-card kv-processing">
      <div className="kv-processing__head">
        <div className="kv-processing__stage" role="status">
          <strong>{current.label}</strong> <Badge text={badge} />
          <p className="hvi-hint">{current.detail}</p>
        </div>
        <div className="kv-processing__figures">
          <p className="hv-stat">
            <span className="hv-stat__value">{percent}%</span>
            <span className="hv-stat__sub">{t.progress}</span>
          </p>
          <p className="hv-stat">
            <span className="hv-stat__value">{seconds}s</span>
            <span className="hv-stat__sub">{t.elapsed}</span>
          </p>
          {onCancel && (
            <Button variant="secondary" onClick={onCancel}>
              {t.cancel}
            </Button>
          )}
        </div>
      </div>
      <ProgressTrack label={current.label} percent={percent} colorClass={barColorClass} />
      <ol className="kv-processing__steps">
        {steps.map((step, index) => (
          <li key={step.label} className={classNames(step === current && 'is-current')}>
            <StepMark state={step === current ? 'current' : percent > step.threshold ? 'done' : 'todo'} />
            <span className="hv-num">{String(index + 1).padStart(2, '0')}</span> {step.label}
          </li>
        ))}
      </ol>
      <p className="hvi-hint">{title}</p>
      <PhoneProgress
        message={current.label}
        percent={percent}
        figures={`${percent}% ${t.elapsed}: ${seconds}s`}
        note={`${t.progress} · ${pickLocaleText('예상 진행률', 'Estimated progress')}`}
        onCancel={onCancel}
      />
    </section>
  );
}

function StepMark({ state }: { state: 'done' | 'current' | 'todo' }) {
  if (state === 'current') return <span className="hvi-spinner" />;
  const Icon = state === 'done' ? CircleCheck : Circle;
  return <Icon size={18} strokeWidth={1.75} aria-hidden />;
}
