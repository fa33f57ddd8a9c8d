import type { MouseEvent, ReactNode } from 'react';
import { reflowNumberedVerseText } from '../../documents/cleanup';
import { originalTexts } from '../../i18n';
import { applyBaptismTerm, classNames, collapseSpaces, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import type { PassageReference } from '../../scripture/references';
import { TaggedWords, useTaggedPassage } from './TaggedWords';
import type { TaggedLanguage } from './taggedBibleService';

interface TaggedPassageProps {
  lang: TaggedLanguage;
  parsed: PassageReference;
  fontSize: number;
  rtl?: boolean;
  /** Shown while there are no tagged verses: a line for each verse, beginning with its number. */
  fallbackText?: string;
  highlightVerseNumber?: number;
  highlightActive?: boolean;
  onVerseClick?(verse: number, text: string): void;
}

interface Row {
  chapter?: number;
  /** None for a heading or a paragraph between verses. */
  verse?: number;
  text: string;
  words?: ReactNode;
}

function fallbackRows(fallbackText: string): Row[] {
  // Numbers with their chapter would be taken apart.
  const lines = /^\d+:\d/m.test(fallbackText) ? fallbackText : reflowNumberedVerseText(fallbackText);
  return applyBaptismTerm(lines)
    .replaceAll('**', '')
    .split(/\n|(?<=[^\d:\n])(?=\d+[.\s])/)
    .filter((line) => line.trim())
    .map((line) => {
      const [, chapter, verse, text = line] = /^(?:(\d+):)?(\d+)\s*\.?\s*(.*)/.exec(line.trim()) ?? [];
      return { chapter: Number(chapter) || undefined, verse: Number(verse) || undefined, text: collapseSpaces(text) };
    });
}

function VerseRow({
  row,
  isMarked,
  onVerseClick,
}: { row: Row; isMarked: boolean } & Pick<TaggedPassageProps, 'onVerseClick'>) {
  const { tagged } = useTexts(originalTexts);
  const { chapter, verse, text, words = text } = row;
  if (!verse) return <p className={text.length < 50 && !/[.!?]$/.test(text) ? 'font-semibold' : 'indent-4'}>{text}</p>;
  const label = chapter ? `${chapter}:${verse}` : String(verse).padStart(2, '0');
  function onClick({ target }: MouseEvent) {
    if (!(target instanceof Element && target.closest('[data-strong-word]')) && getSelection()?.isCollapsed !== false)
      onVerseClick?.(verse ?? 0, text);
  }
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keys press the verse's number
    <p
      className={classNames('tagged-verse', isMarked && 'is-marked', onVerseClick && 'is-pressable')}
      onClick={onVerseClick && onClick}
    >
      {onVerseClick ? (
        <button type="button" className="tagged-verse__num" title={tagged.readVerse}>
          {label}
        </button>
      ) : (
        <span className="tagged-verse__num">{label}</span>
      )}{' '}
      {words}
    </p>
  );
}

/** A passage in Hebrew or Greek. A press on a word, or a selection of several, explains them. */
export function TaggedOriginalPassageText({
  lang,
  parsed,
  fontSize,
  rtl,
  fallbackText = '',
  onVerseClick,
  ...highlight
}: TaggedPassageProps) {
  const { tagged } = useTexts(originalTexts);
  const { verses, hasFailed, retry, handlers, popover } = useTaggedPassage(lang, parsed);
  const rows = verses?.length
    ? verses.map(
        (row): Row => ({
          ...row,
          text: row.words.map(({ word }) => word).join(' '),
          words: <TaggedWords words={row.words} />,
        }),
      )
    : fallbackRows(fallbackText);
  return (
    <div className="tagged-passage">
      {!verses && !hasFailed && (
        <p className="tagged-passage__note is-waiting" role="status">
          <span className="hvi-spinner" /> {rows.length ? tagged.preparing : tagged.loading}
        </p>
      )}
      {hasFailed && !rows.length && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {tagged.failed}
          <Button variant="ghost" size="sm" onClick={retry}>
            {tagged.retry}
          </Button>
        </p>
      )}
      {verses && !rows.length && <p className="tagged-passage__note">{tagged.none}</p>}
      {Boolean(verses?.length) && (
        <p className="tagged-passage__note print:hidden">{onVerseClick ? tagged.hintWithReading : tagged.hint}</p>
      )}
      <div
        className="tagged-passage__text"
        lang={lang === 'he' ? 'he' : 'grc'}
        dir={rtl ? 'rtl' : 'ltr'}
        style={{ fontSize: `${fontSize / 16}rem` }}
        translate="no"
        {...handlers}
      >
        {rows.map((row, at) => (
          <VerseRow
            key={at}
            {...{ row, onVerseClick }}
            isMarked={Boolean(highlight.highlightActive) && row.verse === highlight.highlightVerseNumber}
          />
        ))}
      </div>
      {popover}
    </div>
  );
}
