import { ChevronLeft, ChevronRight } from 'lucide-react';
import { bibleTexts } from '../../i18n';
import { fillTextPlaceholders, useI18n, useMinWidthMedia, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import {
  chapterBeside,
  chapterLabel,
  localizeBookName,
  type PassageReference,
  shortBookName,
  wholeChapter,
} from '../../scripture/references';
import { choosePassage } from './passageReading';

/** Leads on from the end of a passage: to the chapters beside it, or to the whole of its own. */
export function PassageTurn({ passage }: { passage: PassageReference }) {
  const t = useTexts(bibleTexts).turn;
  const { locale } = useI18n();
  const { book, chapter, startVerse, endVerse, endChapter = chapter, verseRanges } = passage;
  const whole = wholeChapter(book, chapter);
  const isWhole = !verseRanges && startVerse === 1 && (endChapter > chapter || endVerse >= whole.endVerse);
  // Three long names side by side are wider than a phone.
  const bookName = useMinWidthMedia(600) ? localizeBookName : shortBookName;
  const nameOf = ({ book, chapter }: PassageReference) =>
    `${bookName(book, locale)} ${book === '시편' ? chapterLabel(book, chapter, locale) : chapter}`;
  const before = chapterBeside(book, chapter, -1);
  const next = chapterBeside(book, endChapter, 1);
  return (
    <nav className="hv-turn" aria-label={t.label}>
      {before && (
        <Button variant="ghost" onClick={() => choosePassage(before)}>
          <ChevronLeft className="hvi-flip" size={16} aria-hidden />
          {nameOf(before)}
        </Button>
      )}
      {!isWhole && (
        <Button variant="ghost" onClick={() => choosePassage(whole)}>
          {fillTextPlaceholders(t.whole, { chapter: nameOf(whole) })}
        </Button>
      )}
      {next && (
        <Button variant="ghost" onClick={() => choosePassage(next)}>
          {nameOf(next)}
          <ChevronRight className="hvi-flip" size={16} aria-hidden />
        </Button>
      )}
    </nav>
  );
}
