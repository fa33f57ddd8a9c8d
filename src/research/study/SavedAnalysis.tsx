import { useRef } from 'react';
import { bibleTexts, studyGuideTexts } from '../../i18n';
import { FormattedStudyBody } from '../../original/ui';
import { useTexts } from '../../platform';
import { Badge, Button } from '../../platform/ui';
import type { BibleStudyResult } from '../../reader';
import { ExportMenu } from './ExportMenu';
import { analysisExport, readableStudyText } from './studyExport';

const TEXT_SIZE = 16;

const Text = ({ text }: { text: string }) => (
  <div>
    <FormattedStudyBody text={readableStudyText(text)} fontSize={TEXT_SIZE} align="start" />
  </div>
);

/** Names what an analysis holds and leads to each part. */
function DeepAnalysisOverview({ analysis, onJump }: { analysis: BibleStudyResult; onJump(section: string): void }) {
  const { deep } = useTexts(bibleTexts);
  const { overview } = useTexts(studyGuideTexts);
  const { range, illustrations, wordStudies } = analysis;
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
        <Badge tone="ok" text={overview.fromHistory} />
        <ExportMenu study={() => analysisExport(analysis)} />
      </div>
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

/** An analysis of a passage as it was saved. */
export function SavedAnalysis({ analysis }: { analysis: BibleStudyResult }) {
  const { deep: t } = useTexts(bibleTexts);
  const page = useRef<HTMLElement>(null);
  const { summary, intentions, illustrations, wordStudies } = analysis;
  const jump = (section: string) =>
    page.current?.querySelector(`[data-part="${section}"]`)?.scrollIntoView({ behavior: 'smooth' });
  return (
    <article ref={page} className="hv-study-page kv-scroll">
      <DeepAnalysisOverview analysis={analysis} onJump={jump} />
      <section data-part="summary" className="hv-card">
        <h2>{t.summaryTitle}</h2>
        <Text text={summary} />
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
            <Text text={text} />
          </section>
        ))}
      </div>
      {illustrations.length > 0 && (
        <section data-part="illustrations" className="hv-card">
          <h2>{t.illustrationsTitle}</h2>
          {illustrations.map(({ title, content }, index) => (
            <div key={index}>
              <h3>{title}</h3>
              <Text text={content} />
            </div>
          ))}
        </section>
      )}
      {wordStudies.length > 0 && (
        <section data-part="words" className="hv-card">
          <h2>{t.wordStudyTitle}</h2>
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
              <Text text={study.meaning} />
              <dl className="hv-analysis__details">
                {(
                  [
                    [t.wordStudyRoot, study.root],
                    [t.wordStudyGrammar, study.grammar],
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
      )}
    </article>
  );
}
