// How a line of a commentary says what the comment behind or below it is about.
import { englishBookName, KOREAN_BOOK_NAMES, RANGE_SIGNS } from '../../../../scripture/references';
import { readingsOf } from '../bibles/lineReadings';
import { bookIn } from '../passages';

export interface Heading {
  /** Empty where a heading above names it. */
  book: string;
  /** 0 where a heading above names it, and for a whole book. */
  chapter: number;
  /** Empty for a whole chapter. */
  verses: string;
  /** What the line goes on with. */
  rest: string;
}

/** ", 28-30" after other verses. What follows may also be the number of a book: "Romans 9:1, 2 Corinthians 1:23". */
const MORE_VERSES = String.raw`(?:\s*,\s*\d{1,3}(?:\s*[${RANGE_SIGNS}]\s*\d{1,3})?(?!\d)\s*절?(?!\s*[^\s\d:]+\s*\d+:\d))*`;
const VERSES = String.raw`(\d{1,3}\s*절?(?:\s*[${RANGE_SIGNS}]\s*(?:\d{1,3}\s*[:장편]\s*)?\d{1,3}\s*절?)?${MORE_VERSES})`;
const NAME = String.raw`(?:(\d?[^\d:]{1,30}?(?:[123]서)?)\s*)?`;
const AND_MORE = String.raw`[\])】>]?(?:\s*(?:[:.–—]|--?)(?:\s+|$)|\s+|$)(.*)$`;

/** "마태복음 5:14", "1장 1-5절", "[1:1-5]", and what follows. */
const PASSAGE = new RegExp(String.raw`^[[(【<]?${NAME}(\d{1,3})\s*[:장편]\s*${VERSES}${AND_MORE}`);
/** "시편 23편", "Psalm 108", "제2장", "Chapter 2" */
const CHAPTER = new RegExp(String.raw`^[[(【<]?${NAME}(\d{1,3})\s*[장편]?${AND_MORE}`);
/** "1-5절", "[1-5]", "Verses 1-5", "1-5" */
const VERSES_ALONE = [
  String.raw`^[[(【<]?(?:제\s*)?${VERSES.replace(')*)', ')*)(?<=절)')}${AND_MORE}`,
  String.raw`^[[(【<]?(?:vv?\.|verses?)\s*${VERSES}${AND_MORE}`,
  String.raw`^[[(【<]${VERSES}[\])】>]${AND_MORE}`,
  String.raw`^(\d{1,3}\s*[${RANGE_SIGNS}]\s*\d{1,3})()$`,
].map((form) => new RegExp(form, 'i'));

/** "■ 요나", "## 1장", "**1:1-5**" */
const SIGNS_AROUND = /^(?:[\p{So}\p{Sm}▶▷•#*=-]+\s*)+(?:(.{1,50}?)(?:\*\*|=+))?/u;
const LONGEST_TITLE = 40;
export const isTitle = (text: string): boolean => text.length <= LONGEST_TITLE && !/[.!?]["'”’)]*$/.test(text);

/** Null for a line that names no verses and no chapter. */
export function headingAt(written: string): Heading | null {
  if (!/\d/.test(written.slice(0, 60))) return null;
  const line = written.replace(SIGNS_AROUND, '$1');
  for (const form of VERSES_ALONE) {
    const [, verses, rest = ''] = form.exec(line) ?? [];
    if (verses) return { book: '', chapter: 0, verses: verses.replace(/[\s절]/g, ''), rest };
  }
  const [, name = '', chapter, verses, rest = ''] = PASSAGE.exec(line) ?? [];
  const book = bookIn(name.trim());
  if (verses && (book || !name)) return { book, chapter: Number(chapter), verses: verses.replace(/[\s절]/g, ''), rest };
  return verses ? null : chapterAt(line);
}

function chapterAt(line: string): Heading | null {
  const [, name = '', chapter, rest = ''] = CHAPTER.exec(line) ?? [];
  const before = name.replace(/(?:^|\s+|(?<=[서기음]))(?:제|chapter)\s*$/i, '').trim();
  const book = bookIn(before);
  const isNamed = book || (!before && (name || /^\D?\d+\s*[장편]/.test(line)) && isTitle(rest));
  return chapter && isNamed ? { book, chapter: Number(chapter), verses: '', rest } : null;
}

const BOOKS_IN_TITLES = KOREAN_BOOK_NAMES.flatMap((book) =>
  [book, englishBookName(book)].map((name) => ({ book, name })),
)
  .map(({ book, name }) => ({ book, length: name.length, form: new RegExp(`(?<!\\p{L}|king )${name}(?![a-z])`, 'iu') }))
  .sort((a, b) => b.length - a.length);

/** "야고보서". Above verses or a chapter "야고보서 강해" and "Commentary on James" name it too. */
export function bookAt(written: string, isAbove: boolean): string {
  const line = written.replace(SIGNS_AROUND, '$1');
  if (!isTitle(line)) return '';
  const book = readingsOf(line).find(({ form }) => form === 'book')?.book;
  return book ?? (isAbove ? (BOOKS_IN_TITLES.find(({ form }) => form.test(line))?.book ?? '') : '');
}
