import { CircleCheck, TriangleAlert } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import { api } from '../../api';
import { pericopeTexts } from '../../i18n';
import { errorMessage, type Fields, fieldsOf, listOf, textOf, useTexts } from '../../platform';
import { Button, FailureNote } from '../../platform/ui';
import type { PericopeProject } from '../outline';

/** Checks a study against what every study needs, and against a few well-known passages. */
export function PericopeTestSuite({ project }: { project: PericopeProject }) {
  const { testSuite: t } = useTexts(pericopeTexts);
  const [catalogue, setCatalogue] = useState<Fields[] | null>(null);
  const [error, setError] = useState('');
  const [isRunning, setIsRunning] = useState(false);
  const [result, setResult] = useState<Fields | null>(null);
  const matched = fieldsOf(result?.matchedTestCase);

  const load = useEffectEvent(async (isWanted: () => boolean) => {
    try {
      const { items } = fieldsOf((await api.getPellisandTestPericopes()).data);
      if (isWanted()) setCatalogue(listOf(items).map(fieldsOf));
    } catch {
      if (isWanted()) {
        setCatalogue([]);
        setError(t.catalogFailed);
      }
    }
  });
  useEffect(() => {
    let isWanted = true;
    void load(() => isWanted);
    return () => {
      isWanted = false;
    };
  }, []);

  async function run() {
    setIsRunning(true);
    setError('');
    try {
      setResult(fieldsOf(fieldsOf((await api.validatePellisandAnalysis({ project })).data).result));
    } catch (failure) {
      setError(errorMessage(failure) || t.validateFailed);
    }
    setIsRunning(false);
  }

  const mark = (passes: boolean) => {
    const Icon = passes ? CircleCheck : TriangleAlert;
    return <Icon size={15} aria-label={passes ? t.passed : t.failed} />;
  };
  return (
    <div className="hv-test-suite">
      <p className="hvi-hint">{t.hint}</p>
      <Button variant="secondary" size="sm" disabled={isRunning || !project.pericope} onClick={run}>
        {isRunning ? t.validating : t.runValidation}
      </Button>
      {error && <FailureNote message={error} />}
      {result && (
        <section role="status">
          <p className="hv-line hv-verdict" data-pass={result.overallPass === true}>
            {mark(result.overallPass === true)}
            {textOf(result.summary)} ({textOf(result.passCount)}/{textOf(result.totalCount)})
          </p>
          {result.matchedTestCase ? (
            <p className="hv-cap">
              {t.matchedCase}: {textOf(matched.pericope)} · {t.expectedGenre}: {textOf(matched.expectedGenre)}
            </p>
          ) : null}
          <ul>
            {listOf(result.checks)
              .map(fieldsOf)
              .map((check) => (
                <li key={textOf(check.id)} className="hv-line hv-verdict" data-pass={check.pass === true}>
                  {mark(check.pass === true)}
                  <span>
                    {textOf(check.label)} <small>{textOf(check.detail)}</small>
                  </span>
                </li>
              ))}
          </ul>
        </section>
      )}
      {catalogue === null ? (
        <p className="hv-line">
          <span className="hvi-spinner" /> {t.loadingCatalog}
        </p>
      ) : (
        catalogue.length > 0 && (
          <section>
            <h4>
              {t.catalogTitle} ({catalogue.length})
            </h4>
            <ul className="hv-test-cases">
              {catalogue.map((each) => (
                <li key={textOf(each.id)} aria-current={each.id === matched.id || undefined}>
                  <span className="hv-cap">{textOf(each.expectedGenre)}</span> <cite>{textOf(each.pericope)}</cite>{' '}
                  {textOf(each.notes)}
                </li>
              ))}
            </ul>
          </section>
        )
      )}
    </div>
  );
}
