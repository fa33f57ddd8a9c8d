import { saveLibraryImage } from '../../ai';
import { renderAiAnswer } from '../../ai/answer/ui';
import { libraryTexts } from '../../i18n';
import { type Fields, isPlainObject, textOf, useTexts } from '../../platform';
import { normalizeBibleStudyResult } from '../../reader';
import type { ResearchRecord } from '../../storage';
import { RecordPicture } from './RecordPicture';

const Section = ({ title, text }: { title: string; text: unknown }) =>
  textOf(text) && (
    <section>
      <h3>{title}</h3>
      {renderAiAnswer(textOf(text))}
    </section>
  );

/** The key words of an analysis or of a comparison. */
export function WordList({ title, words }: { title: string; words: readonly Fields[] }) {
  const t = useTexts(libraryTexts).fields;
  if (!words.length) return null;
  return (
    <section>
      <h3>{title}</h3>
      {words.map(({ word, original, pronunciation, root, source, meaning, visualImage }, at) => (
        <div key={at} className="grid gap-1">
          <h4>
            {textOf(word)} <bdi className="hv-words__original">{textOf(original)}</bdi>{' '}
            <span className="hv-cap">{textOf(pronunciation)}</span>
          </h4>
          {renderAiAnswer(textOf(meaning))}
          {[
            [t.root, textOf(root)],
            [t.source, textOf(source)],
            [t.metaphor, textOf(visualImage)],
          ].map(
            ([label, text]) =>
              text && (
                <p key={label} className="hvi-hint">
                  {label}: {text}
                </p>
              ),
          )}
        </div>
      ))}
    </section>
  );
}

/** Its illustrations are for the study screen. */
export function AnalysisView({ record, analysis }: { record: ResearchRecord; analysis: Fields }) {
  const t = useTexts(libraryTexts).fields;
  const intentions = isPlainObject(analysis.intentions) ? analysis.intentions : {};
  const { visual_image: image, query } = record;
  const words = normalizeBibleStudyResult(analysis).wordStudies.map((word) => ({ ...word, visualImage: word.image }));
  return (
    <>
      <Section title={t.summary} text={analysis.summary || analysis.passageText} />
      {image && (
        <RecordPicture
          src={image}
          title={query}
          isGenerated={Boolean(record.visual_engine)}
          onSave={() => saveLibraryImage(image, query)}
        />
      )}
      <Section title={t.authorIntent} text={intentions.author} />
      <Section title={t.godIntent} text={intentions.god} />
      <Section title={t.application} text={intentions.application} />
      <Section title={t.textIntent} text={intentions.text || analysis.text} />
      <WordList title={t.wordStudy} words={words} />
    </>
  );
}
