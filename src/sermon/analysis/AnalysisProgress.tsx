import { sermonAnalysisTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { ProcessingProgress } from '../../platform/ui';
import { cancelGeneration, useAiJob } from '../drafting/aiJob';

const JOBS = {
  analysis: {
    badge: 'Sermon Analysis',
    thresholds: {
      preparing: 8,
      structureFormat: 18,
      biblicalContext: 32,
      multiFlow: 48,
      oneFlow: 62,
      correctionGuide: 76,
      saving: 92,
      complete: 100,
    },
  },
  revision: {
    badge: 'Sermon Revision',
    thresholds: { correctionGuide: 15, oneFlow: 45, saving: 75, complete: 100 },
  },
  conversion: {
    badge: 'Sermon Reformat',
    thresholds: {
      preparing: 10,
      passageManuscript: 24,
      structureDesign: 40,
      manuscriptRewrite: 58,
      researchEnrichment: 74,
      saving: 92,
      complete: 100,
    },
  },
};

export function AnalysisProgress() {
  const t = useTexts(sermonAnalysisTexts).progress;
  const kind = useAiJob(({ job }) => job?.kind);
  if (!kind || kind === 'generation') return null;
  const { thresholds, ...job } = JOBS[kind];
  const texts: Readonly<Record<string, { label: string; detail: string }>> = t[kind].steps;
  const steps = Object.entries(thresholds).map(([id, threshold]) => ({
    threshold,
    label: texts[id]?.label ?? '',
    detail: texts[id]?.detail ?? '',
  }));
  return (
    <ProcessingProgress key={kind} active title={t[kind].title} {...job} steps={steps} onCancel={cancelGeneration} />
  );
}
