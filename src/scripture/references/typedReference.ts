import { BOOKS, chapterCountOfBook, versesInChapter } from './bibleBooks';
import { englishKey, resolveBookName } from './bookNames';
import { resolveEnglishBookName } from './englishAbbreviations';
import { normalizeReferenceInput, parseChapterVerseSpec } from './parsePassageReference';
import type { PassageReference } from './passageReference';
import { rejoinSplitBookNames } from './referenceText';

/** What people write, and how the parser wants it; each rule works on the result of the one before. */
const SPELLINGS: readonly (readonly [RegExp, string])[] = [
  [/요한 ?1서/, '요한일서'],
  [/요한 ?2서/, '요한이서'],
  [/요한 ?3서/, '요한삼서'],
  [/^(1st|first) /i, '1 '],
  [/^(2nd|second) /i, '2 '],
  [/^(3rd|third) /i, '3 '],
  [/제 ?(?=\d)/g, ''],
  [/(\d) ?편/g, '$1장'],
  [/(\d) ?절/g, '$1'],
  [/(\d) ?(장?) ?(?:[-–—~〜]|에서|부터) ?(?=\d)/g, '$1$2-'],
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

/** "마태", "계시록" or "1 Chron" can only be one book; "요한" can't. */
function bookByPartOfName(text: string): string | null {
  const [book, other] = BOOKS.filter(
    ({ name, englishNames: [english] }) => name.includes(text) || englishKey(english).startsWith(englishKey(text)),
  );
  return text.length > 1 && book && !other ? book.name : null;
}

const typedBook = (name: string): string | null =>
  resolveBookName(resolveEnglishBookName(name) ?? name) ?? bookByPartOfName(name);

/** A chapter or a few, without verses. */
const WHOLE_CHAPTERS = /^(\d+)(장?)(?:-(\d+)장?)?$/;

/**
 * Reads what a person types into a reference field. A chapter without a verse is the whole chapter ("창 1", "시편 23편",
 * "마 5-7장"); in a book of one chapter a number is a verse ("Jude 5"). Null for anything that isn't one clear passage.
 */
export function readTypedReference(text: string): PassageReference | null {
  const [, name = '', rest = ''] = /^(\d?\D+)(\d.*)$/.exec(clean(text)) ?? [];
  const book = /\p{L}/u.test(name) ? typedBook(name.replace(/[ .]+$/, '')) : null;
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
  const passage = { book, chapter, startVerse: 1, endVerse: versesInChapter(book, endChapter) };
  return endChapter > chapter ? { ...passage, endChapter } : passage;
}
