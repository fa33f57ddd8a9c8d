import { collapseRepeatedLabel } from '../documents/cleanup';
import { bibleTexts } from '../i18n';
import { FormattedStudyBody } from '../original/ui';
import { useTexts } from '../platform';
import type { WordAnalysis } from './passage/studyResult';
import { useBaptismTextFormatter } from './passage/useBaptismText';

const MEANING_SIZE = 15;

/** What a saved study tells about the words of its passage. */
export function WordAnalysisCards({ words }: { words: readonly WordAnalysis[] }) {
  const t = useTexts(bibleTexts);
  const display = useBaptismTextFormatter();
  return (
    <section className="hv-words" aria-label={t.compare.wordAnalysisTitle}>
      <h2 className="hv-words__title">{t.compare.wordAnalysisTitle}</h2>
      {words.map(({ word, original, pronunciation, root, source, meaning }, index) => (
        <article key={index} className="hv-card">
          <h3 className="hv-words__word">
            {display(word)} {original && <bdi className="hv-words__original">{original}</bdi>}{' '}
            {pronunciation && <span className="hv-muted">[{collapseRepeatedLabel(pronunciation)}]</span>}
          </h3>
          {(root || source) && <p className="hv-muted">{[root, source].filter(Boolean).join(' · ').toLowerCase()}</p>}
          <FormattedStudyBody text={meaning} fontSize={MEANING_SIZE} align="start" />
        </article>
      ))}
    </section>
  );
}
