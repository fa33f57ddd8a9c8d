import { saveLibraryImage } from '../../ai';
import { libraryTexts } from '../../i18n';
import { OriginalWordListenButton } from '../../original/pronunciation/ui';
import { type Fields, fillTextPlaceholders, getCommonTexts, textOf, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { ResearchRecord } from '../../storage';
import { formatAiTextMarkup, objectsIn } from '../records/recordContent';
import {
  chooseRecordImage,
  deleteRecordImage,
  useRecordDrawing,
  visualExplanationOf,
  visualizeRecord,
} from '../records/recordPictures';
import { candidatesOf, recordImage } from '../records/storedRecords';
import { CandidateImageStrip } from './CandidateImageStrip';
import { RecordPicture } from './RecordPicture';

const Formatted = ({ text }: { text: string }) => (
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it has passed `cleanHtml`.
  <div className="whitespace-pre-wrap" dangerouslySetInnerHTML={{ __html: formatAiTextMarkup(text) }} />
);

const Section = ({ title, text }: { title: string; text: unknown }) =>
  textOf(text) && (
    <section>
      <h3>{title}</h3>
      <Formatted text={textOf(text)} />
    </section>
  );

function DrawButton({ record }: { record: ResearchRecord }) {
  const { generate } = useTexts(libraryTexts).image;
  const { drawing } = useRecordDrawing();
  const isOwn = drawing?.id === record.id;
  return (
    <div className="hv-line">
      <Button variant="secondary" disabled={drawing !== null} onClick={() => visualizeRecord(record)}>
        {isOwn && <span className="hvi-spinner" />}
        {generate}
      </Button>
      {isOwn && (
        <Button variant="ghost" onClick={() => drawing.controller.abort()}>
          {getCommonTexts().cancel}
        </Button>
      )}
    </div>
  );
}

export function DictionaryView({
  record,
  entry,
  isReadOnly,
}: {
  record: ResearchRecord;
  entry: Fields;
  isReadOnly: boolean;
}) {
  const { fields: t, image: pictures } = useTexts(libraryTexts);
  const [term = '', word = '', pronunciation = ''] = [entry.term, entry.originalLanguage, entry.pronunciation].map(
    textOf,
  );
  const [image, explanation, candidates] = [recordImage(record), visualExplanationOf(record), candidatesOf(record)];
  const verses = objectsIn(entry.verses);
  return (
    <>
      <p className="record-view__headword">
        {term !== record.query && <b>{term}</b>}
        <bdi className="hv-words__original">{word}</bdi>
        {pronunciation && <span className="hv-cap">[{pronunciation}]</span>}
        <OriginalWordListenButton text={word} transliteration={pronunciation} />
      </p>
      {image && (
        <RecordPicture
          src={image}
          title={term}
          explanation={explanation}
          isGenerated={Boolean(record.visual_engine)}
          onSave={() => saveLibraryImage(image, term)}
          onDelete={isReadOnly ? undefined : () => deleteRecordImage(record)}
        />
      )}
      {image && !isReadOnly && (
        <CandidateImageStrip
          label={fillTextPlaceholders(pictures.candidates, { count: candidates.length })}
          candidates={candidates}
          current={image}
          onChoose={(candidate) => chooseRecordImage(record, candidate)}
        />
      )}
      <Section title={t.definition} text={entry.definition || ' '} />
      <Section title={t.etymology} text={entry.etymology} />
      <Section title={t.visualAi} text={explanation && `“${explanation}”`} />
      {!image && !isReadOnly && <DrawButton record={record} />}
      <Section title={t.faithAnalysis} text={entry.faithAnalysis} />
      <Section title={t.significance} text={entry.significance} />
      {verses.length > 0 && (
        <section>
          <h3>{t.summaryVerses}</h3>
          {/* The text is what the AI says about a verse, not the words of the verse. */}
          {verses.map(({ ref, text }, at) => (
            <div key={at}>
              <b>{textOf(ref)}</b>
              {textOf(text) && <Formatted text={textOf(text)} />}
            </div>
          ))}
        </section>
      )}
    </>
  );
}
