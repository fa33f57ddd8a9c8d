import { useId, useState } from 'react';
import { sermonAnalysisTexts } from '../../i18n';
import { type Fields, fillTextPlaceholders, storedValue, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { AnalysisReportView } from './AnalysisReportView';

const PREVIEW_CHARS = 300;

const manuscriptCollapsed = storedValue<boolean | null>({
  key: 'halvenmoor.analysis.manuscriptCollapsed',
  read: (text) => ({ 1: true, 0: false })[text],
  write: (isCollapsed) => (isCollapsed ? '1' : '0'),
  fallback: null,
});

/** The manuscript as it was given, and below it what the analysis says. Key it by its record. */
export function AnalysisBundlePanel({ manuscript, report }: { manuscript: string; report: Fields | null }) {
  const t = useTexts(sermonAnalysisTexts).report;
  const textId = useId();
  const [isCollapsed, setIsCollapsed] = useState(() => manuscriptCollapsed.get() ?? report !== null);

  function toggle() {
    manuscriptCollapsed.set(!isCollapsed);
    setIsCollapsed(!isCollapsed);
  }

  return (
    <>
      {manuscript && (
        <section className="hv-given">
          <header className="hv-line">
            <h3>{t.source}</h3>
            <span className="hv-cap">
              {fillTextPlaceholders(t.length, { n: manuscript.length.toLocaleString('en-US') })}
            </span>
            <Button
              variant="ghost"
              size="sm"
              className="hv-end"
              aria-expanded={!isCollapsed}
              aria-controls={textId}
              onClick={toggle}
            >
              {isCollapsed ? t.expand : t.collapse}
            </Button>
          </header>
          <p id={textId} className="kv-scroll" data-collapsed={isCollapsed || undefined}>
            {isCollapsed ? manuscript.slice(0, PREVIEW_CHARS) : manuscript}
          </p>
        </section>
      )}
      {report ? <AnalysisReportView {...{ report, manuscript }} /> : <p className="hvi-hint">{t.none}</p>}
    </>
  );
}
