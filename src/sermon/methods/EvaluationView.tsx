/*
 * Shows the score of a sermon's manuscript, or the way to get one. There are three states, tested
 * in this order: a scoring that runs, no score yet, and a finished score with its criteria and
 * lists. The running and saved states come from the shared evaluation store by sermon id, while
 * the score itself comes in as a prop. A running evaluation therefore hides an older score until
 * it ends or is cancelled.
 */
import { bigIdeaTexts, methodStudyTexts, pericopeTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { PreachingMethod } from '../open/methodResults';
import { useWorkspace } from '../open/useOpenSermon';
import { type BigIdeaProject, METHOD_CRITERIA } from '../outline';
import { LabeledList } from '../wizards/ResearchParts';
import { cancelEvaluation, evaluateSermon, useEvaluations } from './evaluation';

/**
 * The bounds belong to the better tone: 85 is ok, 84 and 70 are warn, 69 is bad.
 */
const toneOf = (total: number) => (total >= 85 ? 'ok' : total >= 70 ? 'warn' : 'bad');

interface EvaluationViewProps {
  method: PreachingMethod;
  sermonId: string;
  evaluation: BigIdeaProject['evaluation'];
}

/** The score of a manuscript, and the button that has it scored. */
export function EvaluationView({ method, sermonId, evaluation }: EvaluationViewProps) {
  const { evaluation: t, buttons } = useTexts(methodStudyTexts);
  // Both sets of labels are read on each drawing, so that the order of the hooks does not depend
  // on the method.
  const labels: Readonly<Record<string, string>> = {
    ostrel: useTexts(bigIdeaTexts).criteria,
    pellisand: useTexts(pericopeTexts).criteria,
  }[method];
  const workspace = useWorkspace();
  const isRunning = useEvaluations(({ running }) => running[sermonId] !== undefined);
  const isSaved = useEvaluations(({ savedId }) => savedId === sermonId);
  const run = () => evaluateSermon(method, workspace);
  if (isRunning)
    return (
      <div className="hv-line">
        <p className="hv-line" role="status">
          <span className="hvi-spinner" /> {t.loading}
        </p>
        <Button variant="ghost" size="sm" className="hv-end" onClick={() => cancelEvaluation(sermonId)}>
          {buttons.cancel}
        </Button>
      </div>
    );
  // The loose comparison catches both null and undefined. A total of 0 is a score and goes on to
  // the full view.
  if (evaluation?.total == null)
    return (
      <div className="hv-score-empty">
        <p className="hvi-hint">{t.empty}</p>
        <Button variant="secondary" size="sm" onClick={run}>
          {buttons.runEvaluate}
        </Button>
      </div>
    );
  // A total that is not a number is shown as 0, not as NaN.
  const total = Number(evaluation.total) || 0;
  return (
    <div className="hv-score">
      {isSaved && (
        <p className="hvi-hint" role="status">
          {t.saved}
        </p>
      )}
      <p className="hv-line">
        {t.total}
        <strong data-tone={method === 'ostrel' ? toneOf(total) : undefined}>{total}/100</strong>
        <Button variant="ghost" size="sm" className="hv-end" onClick={run}>
          {buttons.reEvaluate}
        </Button>
      </p>
      {evaluation.is_partial === true && <p className="hvi-note hvi-note--warn">{t.partial}</p>}
      <dl>
        {Object.entries(METHOD_CRITERIA[method]).map(([name, most]) => {
          // The bar stops at the most a criterion can give, but the text does not: 12 out of 10
          // fills the bar and reads "12/10". A criterion without a score has an empty bar and a
          // dash, which sets it apart from a real 0.
          const score = Number(evaluation[name]) || 0;
          return (
            <div key={name}>
              <dt>{labels[name] ?? name}</dt>
              <dd>
                <meter min={0} max={most} value={Math.min(score, most)} aria-hidden />
                {evaluation[name] == null ? '–' : score}/{most}
              </dd>
            </div>
          );
        })}
      </dl>
      <LabeledList label={t.strengths} items={evaluation.strengths} />
      <LabeledList label={t.criticalIssues} items={evaluation.criticalIssues} />
      <LabeledList label={t.recommendations} items={evaluation.recommendations} />
    </div>
  );
}
