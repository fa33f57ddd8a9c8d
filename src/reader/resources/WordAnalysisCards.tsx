import { collapseRepeatedLabel, wordStudyCopyText } from '../../documents/cleanup';
import { bibleTexts } from '../../i18n';
import { FormattedStudyBody } from '../../original/ui';
import { useTexts } from '../../platform';
import { CopyButton } from '../CopyButton';
import type { WordAnalysis } from '../passage/studyResult';
import { useBaptismTextFormatter } from '../passage/useBaptismText';

const MEANING_SIZE = 15;

/** What a saved study tells about the words of its passage. */
export function WordAnalysisCards({ words }: { words: readonly WordAnalysis[] }) {
  const t = useTexts(bibleTexts);
  const display = useBaptismTextFormatter();
  return (
    <section className="hv-words" aria-label={t.compare.wordAnalysisTitle}>
      <h2 className="hv-words__title">
        {t.compare.wordAnalysisTitle}{' '}
        <small className="hvi-hint font-normal" lang="en">
          {t.compare.wordAnalysisSubtitle}
        </small>
      </h2>
      {words.map((study, index) => (
        <article key={index} className="hv-card">
          <header className="hv-words__head">
            <h3>
              {display(study.word)} {study.original && <bdi className="hv-words__original">{study.original}</bdi>}{' '}
              {study.pronunciation && <span className="hv-muted">[{collapseRepeatedLabel(study.pronunciation)}]</span>}
            </h3>
            <CopyButton
              name={t.compare.copyWord}
              doneName={t.compare.copiedWord}
              text={() =>
                display(wordStudyCopyText({ ...study, pronunciation: collapseRepeatedLabel(study.pronunciation) }))
              }
            />
          </header>
          <FormattedStudyBody
            text={[study.root, study.source].filter(Boolean).join(' · ').toLowerCase()}
            fontSize={MEANING_SIZE}
            align="start"
            colorClass="hv-muted"
          />
          <FormattedStudyBody text={study.meaning} fontSize={MEANING_SIZE} align="start" />
        </article>
      ))}
    </section>
  );
}
