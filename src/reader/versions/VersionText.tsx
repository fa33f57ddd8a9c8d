import { memo, useMemo } from 'react';
import { bibleTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { VersionPassage } from '../../scripture';
import { ReadAloudButton } from '../../speech/ui';
import { CopyButton } from '../CopyButton';
import { EditMark, EditVerse, useOpensEditor } from '../edits/views/VerseEditing';
import { paddedVerseNumber } from '../passage/verseNumbers';
import { formatVersionPassageForInsert } from '../passage/versionPassageText';
import { passageLanguage } from '../passageLanguage';
import { useOriginalWords } from '../useOriginalWords';
import { OfflineMark } from './TextSourceNotes';

type ShownVerse = VersionPassage['verses'][number];

// Psalm 119 in four translations has 704 verses: what few of them need is drawn only there.
export const VerseWords = ({ text, userModified, respaced }: Omit<ShownVerse, 'num'>) => (
  <span>
    {(userModified || respaced) && <EditMark userModified={userModified} />}
    {text}
  </span>
);

interface VersionTextProps {
  reference: string;
  passage: VersionPassage;
  /** The language of the translation, where its list names one. */
  language?: string;
  /** The verses to keep a place for, so that translations stay level. */
  numbers?: readonly string[];
}

/** The text of one translation. */
export const VersionText = memo(function VersionText({ reference, passage, language, numbers }: VersionTextProps) {
  const { version, verses } = passage;
  const { reader, compare } = useTexts(bibleTexts);
  const opensEditor = useOpensEditor()(version);
  const original = useOriginalWords(reference, [passage]);
  const byNumber = useMemo(() => new Map(verses.map((verse) => [verse.num, verse])), [verses]);
  return (
    <section className="hv-version" aria-label={version}>
      <header className="hv-version__head">
        <span title={version}>{version}</span>
        <OfflineMark passage={passage} />
        {verses.length > 0 && (
          <>
            <ReadAloudButton reference={reference} version={version} />
            <CopyButton
              name={compare.copyVersion}
              doneName={compare.copyVersionDone}
              text={() => formatVersionPassageForInsert(version, reference, verses)}
            />
          </>
        )}
      </header>
      {verses.length ? (
        <div
          className="hv-passage"
          data-no-swipe-x
          data-correction-scope={version}
          data-correction-label={version}
          {...passageLanguage(passage, language)}
          {...original.handlers}
        >
          {(numbers ?? [...byNumber.keys()]).map((num) => {
            const verse = byNumber.get(num);
            return (
              <p key={num} className="hv-verse" data-verse={num}>
                {verse && (
                  <>
                    <span className="hv-verse__num">{paddedVerseNumber(num)} </span>
                    {original.wordsOf(passage, verse) ?? <VerseWords {...verse} />}
                    {opensEditor && <EditVerse version={version} num={num} />}
                  </>
                )}
              </p>
            );
          })}
        </div>
      ) : (
        <p className="hv-version__empty">{reader.versionEmpty}</p>
      )}
      {original.popover}
    </section>
  );
});
