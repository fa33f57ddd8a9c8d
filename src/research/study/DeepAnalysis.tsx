import './DeepAnalysis.css';
import { FileText, Footprints, Hammer, History, Languages, Lightbulb, PenLine, ScanText, Sun } from 'lucide-react';
import { useEffect, useState } from 'react';
import { bibleTexts, studyGuideTexts } from '../../i18n';
import { isModernUi, useTexts } from '../../platform';
import { Button, EmptyStateCard, StepList } from '../../platform/ui';
import type { BibleStudyResult } from '../../reader';
import type { PassageReference } from '../../scripture/references';
import { SavedAnalysis } from './SavedAnalysis';
import { findSavedAnalysis } from './savedStudies';

const RESULT_PARTS = [
  ['summaryTitle', FileText],
  ['authorIntent', PenLine],
  ['godIntent', Sun],
  ['application', Footprints],
  ['illustrationsTitle', Lightbulb],
  ['wordStudyTitle', Languages],
] as const;

/** Tells how an analysis comes about and what it holds. */
function DeepAnalysisStartCard({ hasPassage, onOpenHistory }: { hasPassage: boolean; onOpenHistory(): void }) {
  const { start: t } = useTexts(studyGuideTexts);
  const { deep } = useTexts(bibleTexts);
  return (
    <section className="hv-card hv-deep-start" aria-label={t.howTitle}>
      <div>
        <h2>{t.howTitle}</h2>
        <StepList
          title=""
          ariaLabel={t.howTitle}
          steps={[
            { id: 'passage', title: t.step1, hint: t.step1Hint, state: hasPassage ? 'done' : 'current' },
            { id: 'tab', title: t.step2, hint: t.step2Hint, state: hasPassage ? 'current' : 'todo' },
            { id: 'result', title: t.step3, hint: t.step3Hint, state: 'todo' },
          ]}
        />
      </div>
      <div>
        <h2>{t.previewTitle}</h2>
        <ul className="hv-deep-start__parts">
          {RESULT_PARTS.map(([part, Icon]) => (
            <li key={part}>
              <Icon size={16} strokeWidth={1.75} aria-hidden />
              {deep[part]}
            </li>
          ))}
        </ul>
      </div>
      <p className="hv-deep-start__past">
        {t.pastLead}
        <Button variant="secondary" size="sm" onClick={onOpenHistory}>
          <History size={15} aria-hidden />
          {t.openHistory}
        </Button>
      </p>
    </section>
  );
}

/** Undefined while it is looked for. */
function useSavedAnalysis(passage: PassageReference | null): BibleStudyResult | null | undefined {
  const [found, setFound] = useState<{ passage: PassageReference; analysis: BibleStudyResult | null }>();
  useEffect(() => {
    if (!passage) return;
    let isCurrent = true;
    void findSavedAnalysis(passage).then((analysis) => isCurrent && setFound({ passage, analysis }));
    return () => {
      isCurrent = false;
    };
  }, [passage]);
  if (!passage) return null;
  return found?.passage === passage ? found.analysis : undefined;
}

interface DeepAnalysisProps {
  passage: PassageReference | null;
  onOpenHistory(): void;
}

/** The newest saved analysis of the passage, else how to get one. */
export function DeepAnalysis({ passage, onOpenHistory }: DeepAnalysisProps) {
  const { start } = useTexts(studyGuideTexts);
  const { empty } = useTexts(bibleTexts);
  const analysis = useSavedAnalysis(passage);
  if (analysis === undefined) return null;
  if (analysis) return <SavedAnalysis analysis={analysis} />;
  return (
    <div className="hv-study-page kv-scroll">
      <p className="hvi-note hv-deep-note">
        <Hammer size={16} aria-hidden />
        {start.notBuilt}
      </p>
      {isModernUi() ? (
        <DeepAnalysisStartCard hasPassage={passage !== null} onOpenHistory={onOpenHistory} />
      ) : (
        <EmptyStateCard icon={ScanText} title={empty.title} body={empty.hintWithCompare} />
      )}
    </div>
  );
}
