import { Download } from 'lucide-react';
import { aiAnswerToPlainText, parseChatTranscript, saveLibraryImage } from '../../ai';
import { WithTables } from '../../ai/answer/ui';
import { libraryTexts } from '../../i18n';
import { type Fields, fillTextPlaceholders, textOf, useTexts } from '../../platform';
import { IconButton } from '../../platform/ui';
import { type GeneratedImageGroup, isImageGroup, type LibraryItem } from '../records/libraryItems';
import { objectsIn, readRecordContent } from '../records/recordContent';
import { AnalysisView, WordList } from './AnalysisView';
import { DictionaryView } from './DictionaryView';
import { EnlargeableImage } from './FullViewImage';

function GalleryView({ group: { query, visual_images } }: { group: GeneratedImageGroup }) {
  const { image: t, actions } = useTexts(libraryTexts);
  return (
    <>
      <p className="hv-cap">{fillTextPlaceholders(t.count, { count: visual_images.length })}</p>
      <ul className="picture-grid">
        {visual_images.map((src, at) => {
          const save = () => saveLibraryImage(src, `${query}_${at + 1}`);
          return (
            <li key={src}>
              <EnlargeableImage src={src} title={query} alt={`${query} ${at + 1}`} isGenerated onSave={save} />
              <div className="hv-line justify-between">
                {fillTextPlaceholders(t.numbered, { number: at + 1 })}
                <IconButton icon={Download} name={actions.saveImage} onClick={save} />
              </div>
            </li>
          );
        })}
      </ul>
    </>
  );
}

function TranscriptView({ messages }: { messages: readonly Fields[] }) {
  const t = useTexts(libraryTexts).detail;
  return parseChatTranscript(messages).map(({ role, content }, at) => (
    <div key={at} className={role === 'user' ? 'record-view__question' : undefined}>
      <small className="hv-cap">{role === 'user' ? t.chatUser : t.chatAssistant}</small>
      {role === 'user' ? (
        <p className="whitespace-pre-wrap">{content}</p>
      ) : (
        <WithTables
          text={aiAnswerToPlainText(content)}
          prose={(words) => <p className="whitespace-pre-wrap">{words}</p>}
        />
      )}
    </div>
  ));
}

function ComparisonView({ study }: { study: Fields }) {
  const t = useTexts(libraryTexts).fields;
  return (
    <>
      <div className="record-view__versions">
        {objectsIn(study.results).map(({ version, verses }, at) => (
          <section key={at}>
            <h3>{textOf(version)}</h3>
            {objectsIn(verses).map(({ num, text }, line) => (
              <p key={line} dir="auto" className="record-view__scripture">
                <cite>{textOf(num).padStart(2, '0')}</cite> {textOf(text)}
              </p>
            ))}
          </section>
        ))}
      </div>
      <WordList title={t.wordAnalysis} words={objectsIn(study.wordAnalysis)} />
    </>
  );
}

/** A record as a page to read, in the layout of its kind. */
export function RecordDetailBody({ record, isReadOnly }: { record: LibraryItem; isReadOnly: boolean }) {
  if (isImageGroup(record)) return <GalleryView group={record} />;
  const { kind, value } = readRecordContent(record);
  switch (kind) {
    case 'dictionary':
      return <DictionaryView record={record} entry={value} isReadOnly={isReadOnly} />;
    case 'analysis':
      return <AnalysisView record={record} analysis={value} />;
    case 'comparison':
      return <ComparisonView study={value} />;
    case 'messages':
      return <TranscriptView messages={value} />;
    case 'note':
      return <p className="whitespace-pre-wrap">{textOf(value.text)}</p>;
    case 'text':
      return (
        <p className="whitespace-pre-wrap">{typeof value === 'string' ? value : JSON.stringify(value, null, 2)}</p>
      );
  }
}
