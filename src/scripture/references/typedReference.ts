import { BOOKS, chapterCountOfBook, versesInChapter } from './bibleBooks';
import { canonicalBookName, resolveBookName } from './bookNames';
import { englishKey } from './englishAbbreviations';
import { normalizeReferenceInput, parseChapterVerseSpec } from './parsePassageReference';
import type { PassageReference, VerseRange } from './passageReference';
import { rejoinSplitBookNames } from './referenceText';

/** What people write, and how the parser wants it; each rule works on the result of the one before. */
const SPELLINGS: readonly (readonly [RegExp, string])[] = [
  [/요한 ?1서/, '요한일서'],
  [/요한 ?2서/, '요한이서'],
  [/요한 ?3서/, '요한삼서'],
  [/^(?:st\.?|saint) (?=matt|mark|luke|john)/i, ''],
  [/^(1st|first) /i, '1 '],
  [/^(2nd|second) /i, '2 '],
  [/^(3rd|third) /i, '3 '],
  [/제 ?(?=\d)/g, ''],
  [/(\d) ?편/g, '$1장'],
  [/(\d) ?절/g, '$1'],
  // Half a verse, as lectionaries name it: "95:1-7a", "2:4하반절".
  [/(\d)(?:[a-d]| ?[상하](?:반절)?)(?![\p{L}\d])/gu, '$1'],
  [/(\d) ?(장?) ?(?:[-\u2010–—~∼〜]|에서|부터) ?(?=\d)/g, '$1$2-'],
  [/(\d장?) ?까지$/, '$1'],
  // Not "1 Ch 29", which is Chronicles.
  [/([a-z]\.?) (?:chapters?|ch\.?) ?(?=\d)/i, '$1 '],
  [/(\d),? ?(?:verses?|vv?\.?) ?(?=\d)/gi, '$1:'],
  [/[.,;]$/, ''],
];

const clean = (text: string) =>
  normalizeReferenceInput(
    // Also turns the wide digits and signs of East Asian keyboards into plain ones.
    SPELLINGS.reduce(
      (result, [written, wanted]) => result.replace(written, wanted),
      rejoinSplitBookNames(text.normalize('NFKC').replace(/\s+/g, ' ').trim()),
    ),
  );

/** "마태", "계시록" or "1 Chron" can only be one book; "요한" alone means the Gospel. */
function bookByPartOfName(text: string): string | null {
  if (text === '요한') return '요한복음';
  const [book, other] = BOOKS.filter(
    ({ name, englishNames: [english] }) => name.includes(text) || englishKey(english).startsWith(englishKey(text)),
  );
  return text.length > 1 && book && !other ? book.name : null;
}

function typedBook(name: string, rest = ''): string | null {
  // "로마서 강해 12" is the twelfth sermon of a series.
  const isCounted = /^\d+$/.test(rest) && /\p{L} \p{L}/u.test(name);
  return (isCounted ? canonicalBookName(name, false) : resolveBookName(name)) ?? bookByPartOfName(name);
}

function splitTyped(text: string): { book: string | null; rest: string } {
  const [, name = '', rest = ''] = /^(\d?\D+)(\d.*)$/.exec(clean(text)) ?? [];
  return { book: /\p{L}/u.test(name) ? typedBook(name.replace(/[ .]+$/, ''), rest) : null, rest };
}

/** A chapter or a few, without verses. */
const WHOLE_CHAPTERS = /^(\d+)(장?)(?:-(\d+)장?)?$/;

/** A passage as a person named it. */
export interface NamedPassage extends PassageReference {
  /** Named without verses: it has all those of its chapters, or of its book. */
  whole?: 'chapters' | 'book';
}

/** A book alone: "갈라디아서", "1 John". */
export function readWholeBook(text: string): NamedPassage | null {
  const name = clean(text);
  const book = /^\d?[\p{L}\s.]+$/u.test(name) ? typedBook(name) : null;
  return book ? { ...chaptersOf(book, 1, chapterCountOfBook(book)), whole: 'book' } : null;
}

const chaptersOf = (book: string, chapter: number, endChapter: number): PassageReference => ({
  book,
  chapter,
  startVerse: 1,
  endVerse: versesInChapter(book, endChapter),
  ...(endChapter > chapter && { endChapter }),
});

export function readNamedPassage(text: string): NamedPassage | null {
  const { book, rest } = splitTyped(text);
  if (!book) return null;

  const whole = WHOLE_CHAPTERS.exec(rest);
  const chapters = chapterCountOfBook(book);
  if (!whole || (chapters === 1 && !whole[2] && rest !== '1')) {
    const verses = parseChapterVerseSpec(whole ? `1:${rest}` : rest);
    return verses && { book, ...verses };
  }
  const chapter = Number(whole[1]);
  const endChapter = Number(whole[3] ?? chapter);
  if (chapter < 1 || endChapter < chapter || endChapter > chapters) return null;
  return { ...chaptersOf(book, chapter, endChapter), whole: 'chapters' };
}

/**
 * Reads what a person types into a reference field. A chapter without a verse is the whole chapter ("창 1", "시편 23편",
 * "마 5-7장"); in a book of one chapter a number is a verse ("Jude 5"). Null for anything that isn't one clear passage.
 */
export function readTypedReference(text: string): PassageReference | null {
  const { whole: _, ...passage } = readNamedPassage(text) ?? {};
  return 'book' in passage ? passage : null;
}

/** The book, when a text asks for a chapter beyond its last: "요 22", "시 151:1", "마 27-29". */
export function bookWithoutTypedChapter(text: string): string | null {
  const { book, rest } = splitTyped(text);
  const [, first, , last = first] = WHOLE_CHAPTERS.exec(rest) ?? [];
  const chapter = readTypedReference(text)?.chapter ?? Number(last);
  return book && chapter > chapterCountOfBook(book) ? book : null;
}

/** A range that goes on beyond its chapter or book ends where that does. */
export function endWithinBook(passage: PassageReference): PassageReference {
  const { book, chapter, endChapter, verseRanges } = passage;
  const chapters = chapterCountOfBook(book);
  if (chapter > chapters) return passage;
  if (endChapter) {
    const last = Math.min(endChapter, chapters);
    const endVerse = Math.min(last < endChapter ? Infinity : passage.endVerse, versesInChapter(book, last));
    return { ...passage, endChapter: last > chapter ? last : undefined, endVerse };
  }
  const verses = versesInChapter(book, chapter);
  const cut = <Range extends VerseRange>(range: Range): Range =>
    range.startVerse <= verses && range.endVerse > verses ? { ...range, endVerse: verses } : range;
  return verseRanges ? { ...cut(passage), verseRanges: verseRanges.map(cut) } : cut(passage);
}
