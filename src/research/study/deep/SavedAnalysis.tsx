import { RefreshCw } from 'lucide-react';
import { useRef } from 'react';
import { bibleTexts, sermonDocumentTexts, studyGuideTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { Badge, Button } from '../../../platform/ui';
import { ExportMenu } from '../ExportMenu';
import { analysisExport, readableStudyText } from '../studyExport';
import { AnalysisText } from './AnalysisText';
import { type OpenAnalysis, runDeepAnalysis, storeAnalysis, useDeepAnalysis } from './deepAnalysis';
import { IllustrationCard } from './IllustrationCard';

/** Names what an analysis holds and leads to each part. */
function DeepAnalysisOverview({ analysis, onJump }: { analysis: OpenAnalysis; onJump(section: string): void }) {
  const { deep } = useTexts(bibleTexts);
  const { overview, analysis: t } = useTexts(studyGuideTexts);
  const isRunning = useDeepAnalysis(({ running }) => running !== null);
  const { range, illustrations, wordStudies } = analysis.result;
  const parts: [section: string, label: string, count?: number | string][] = [
    ['summary', deep.summaryTitle],
    ['intent', overview.intentGroup, overview.intentCount],
    ['illustrations', deep.illustrationsTitle, illustrations.length],
    ['words', deep.wordStudyTitle, wordStudies.length],
  ];
  return (
    <header className="hv-analysis__head">
      <p className="hv-muted">{deep.analyzedPassage}</p>
      <h1 className="hv-reader__ref">{range}</h1>
      <div className="hv-analysis__parts">
        {analysis.isStored && (
          <Badge tone="ok" text={analysis.fromHistory ? overview.fromHistory : overview.savedNow} />
        )}
        <ExportMenu study={() => analysisExport(analysis.result)} />
        {/* One that names no passage can't be made again. */}
        {analysis.key && (
          <Button variant="ghost" size="sm" disabled={isRunning} onClick={() => runDeepAnalysis(true)}>
            <RefreshCw size={15} aria-hidden />
            {t.again}
          </Button>
        )}
      </div>
      {!analysis.isStored && (
        <div className="hvi-note hvi-note--warn items-center" role="alert">
          {analysis.isPartial ? t.partial : t.notStored}
          <Button variant="secondary" size="sm" onClick={() => storeAnalysis(analysis)}>
            {analysis.isPartial ? t.storePart : t.store}
          </Button>
        </div>
      )}
      <nav className="hv-analysis__parts">
        {parts.map(([section, label, count]) => (
          <Button key={section} variant="secondary" size="sm" disabled={count === 0} onClick={() => onJump(section)}>
            {label} {count === 0 ? '–' : count}
          </Button>
        ))}
      </nav>
    </header>
  );
}

/** The analysis of a passage. */
export function SavedAnalysis({ analysis }: { analysis: OpenAnalysis }) {
  const { deep: t } = useTexts(bibleTexts);
  const { word: words } = useTexts(sermonDocumentTexts);
  const page = useRef<HTMLElement>(null);
  const { summary, intentions, illustrations, wordStudies } = analysis.result;
  const jump = (section: string) =>
    page.current?.querySelector(`[data-part="${section}"]`)?.scrollIntoView({ behavior: 'smooth' });
  return (
    <article ref={page} className="hv-analysis">
      <DeepAnalysisOverview analysis={analysis} onJump={jump} />
      <section data-part="summary" className="hv-card">
        <h2>{t.summaryTitle}</h2>
        <AnalysisText text={summary} />
      </section>
      <div data-part="intent" className="hv-analysis__intent">
        {(
          [
            [t.authorIntent, intentions.author],
            [t.godIntent, intentions.god],
            [t.application, intentions.application],
          ] as const
        ).map(([title, text]) => (
          <section key={title} className="hv-card">
            <h2>{title}</h2>
            <AnalysisText text={text} />
          </section>
        ))}
      </div>
      {illustrations.length > 0 && (
        <section data-part="illustrations" className="hv-card">
          <h2>{t.illustrationsTitle}</h2>
          {illustrations.map((illustration, index) => (
            <IllustrationCard key={index} {...{ analysis, illustration, index }} />
          ))}
        </section>
      )}
      <section data-part="words" className="hv-card">
        <h2>{t.wordStudyTitle}</h2>
        {wordStudies.length === 0 && <p className="hv-muted">{t.wordStudyEmpty}</p>}
        {wordStudies.map((study, index) => (
          <div key={index}>
            <h3>
              {study.word} {study.original && <bdi className="hv-words__original">{study.original}</bdi>}{' '}
              {study.pronunciation && <span className="hv-muted">({study.pronunciation})</span>}
            </h3>
            {study.strongsNumber && (
              <p className="hv-muted">
                {t.wordStudyStrong}: {study.strongsNumber}
              </p>
            )}
            <AnalysisText text={study.meaning} />
            <dl className="hv-analysis__details">
              {(
                [
                  [t.wordStudyRoot, study.root],
                  [t.wordStudyGrammar, study.grammar],
                  [words.tense, study.tense],
                  [words.image, study.image],
                  [t.wordStudyContext, study.context],
                ] as const
              ).map(
                ([label, text]) =>
                  text && (
                    <div key={label}>
                      <dt>{label}</dt>
                      <dd>{readableStudyText(text).replaceAll('**', '')}</dd>
                    </div>
                  ),
              )}
            </dl>
          </div>
        ))}
      </section>
      {analysis.isStored && <p className="hvi-hint">{t.archiveSaved}</p>}
    </article>
  );
}
