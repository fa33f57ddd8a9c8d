import { sermonDraftingTexts } from '../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../platform';
import { ProgressTrack, StepList } from '../../platform/ui';
import { useChoices } from '../open/choices';
import { fullTypeLabel } from '../open/sermonType';
import { localizeReference } from '../text';
import { GENERATION_STEPS, useGenerationProgress } from './progress';

export function GenerationProgressPanel() {
  const t = useTexts(sermonDraftingTexts).progress;
  const { locale } = useI18n();
  const n = useChoices(({ targetMinutes }) => targetMinutes);
  const { subject, progress, step, stageLabel, detail, elapsed } = useGenerationProgress();
  const shown = t.steps[GENERATION_STEPS[step]?.id ?? 'preparing'];
  if (!subject) return null;
  return (
    <section className="hv-fields" aria-label={t.title}>
      <p className="hvi-note">{t.stayOnScreen}</p>
      <p className="hv-cap">
        {[fullTypeLabel(subject.sermonType), localizeReference(subject.reference, locale), subject.direction]
          .filter(Boolean)
          .join(' · ')}
      </p>
      <p className="hv-line">
        <b role="status">{stageLabel || shown.label}</b>
        <span className="hv-end hv-cap">
          {progress}% · {fillTextPlaceholders(t.elapsed, { n: elapsed })}
        </span>
      </p>
      <ProgressTrack label={t.title} percent={progress} />
      <p className="hvi-hint">{detail || fillTextPlaceholders(shown.detail, { n })}</p>
      <StepList
        title=""
        ariaLabel={t.title}
        steps={GENERATION_STEPS.map(({ id }, index) => ({
          id,
          title: t.steps[id].label,
          state: index < step || progress === 100 ? 'done' : index === step ? 'current' : 'todo',
        }))}
      />
    </section>
  );
}
