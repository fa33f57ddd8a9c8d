import '../passageReader.css';
import { Fragment, useMemo } from 'react';
import { classNames, useI18n } from '../../platform';
import type { VersionPassage } from '../../scripture';
import { EditVerse, useOpensEditor } from '../edits/views/VerseEditing';
import { comparedVerseNumbers, paddedVerseNumber } from '../passage/verseNumbers';
import { passageLanguage } from '../passageLanguage';
import { useOriginalWords } from '../useOriginalWords';
import { VerseWords, VersionText } from './VersionText';

interface VersesComparedProps {
  reference: string;
  passages: readonly VersionPassage[];
  languageOf(version: string): string | undefined;
}

/** Translations in columns, each verse level with the same verse of the others. */
export function VersionColumns({ reference, passages, languageOf }: VersesComparedProps) {
  const numbers = useMemo(() => comparedVerseNumbers(passages), [passages]);
  return (
    <div
      className={classNames('hv-compare', passages.length > 2 && 'hv-compare--many')}
      style={{ '--verses': numbers.length, '--versions': passages.length }}
    >
      {passages.map((passage) => (
        <VersionText
          key={passage.version}
          {...{ reference, passage, numbers }}
          language={languageOf(passage.version)}
        />
      ))}
    </div>
  );
}

/** One verse after the other, each in all translations: for windows too narrow for columns. */
export function VerseByVerse({ reference, passages, languageOf }: VersesComparedProps) {
  const { locale } = useI18n();
  const opensEditor = useOpensEditor();
  const numbers = useMemo(() => comparedVerseNumbers(passages), [passages]);
  const languages = passages.map(({ version }) => languageOf(version));
  const original = useOriginalWords(reference, passages);
  const needsNames = new Set(languages).size < passages.length;
  return (
    <div className={classNames('hv-byverse', needsNames && 'hv-byverse--named')} data-no-swipe-x {...original.handlers}>
      {original.popover}
      {numbers.map((num) => (
        <section key={num} className="hv-byverse__verse" data-verse={num}>
          <h2 className="hv-verse__num">
            {paddedVerseNumber(num)}
            {locale === 'ko' && !num.includes(':') && '절'}
          </h2>
          {passages.map((passage) => {
            const verse = passage.verses.find((candidate) => candidate.num === num);
            return (
              verse && (
                <Fragment key={passage.version}>
                  <span className="hv-byverse__name">{passage.version}</span>
                  <p
                    className="hv-passage"
                    data-correction-scope={passage.version}
                    data-correction-label={passage.version}
                    {...passageLanguage(passage, languageOf(passage.version))}
                  >
                    {original.wordsOf(passage, verse) ?? <VerseWords {...verse} />}
                    {opensEditor(passage.version) && <EditVerse version={passage.version} num={num} />}
                  </p>
                </Fragment>
              )
            );
          })}
        </section>
      ))}
    </div>
  );
}
