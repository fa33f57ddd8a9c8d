import {
  bookNameFromNumber,
  canonicalBookName,
  normalizeBookValue,
  resolveBookHeading,
} from '../../../scripture/references';
import { type ParsedVerse, pushImportVerse } from '../payload';
import { aggressiveNormalizeBibleTxt, preprocessBibleTxtSource } from '../textRepairs';
import { remembering } from './biblePayload';

export interface BibleTextOptions {
  defaultBook?: string | null;
  defaultChapter?: number | null;
}

const CHAPTER_HEADING = /^(?:제\s*)?(\d+)\s*장(?:\s*[[(].*[\])]|\s+(?!\d).{1,41})?$|^chapter\s*(\d+)|^\\c\s+(\d+)/i;
const BOOK_AND_CHAPTER = /^(.*?\D)\s*(?:(?:제\s*)?(\d{1,3})\s*장|\s(\d{1,3}))$/;
const FIRST_VERSE = /^(?:\[?1\s*[:.]\s*1\b|1\s*장\s*1\s*절|1(?:\s*절|\.?\s))/;
const FIRST_CHAPTER = /^(?:\[?1\s*[:.]\s*1\b|(?:제\s*)?1\s*장|chapter\s+1\b)/i;
/** Bare numbers and references without text. */
const NO_TEXT = /^\[?\d+(?:\s*:\s*\d+)?\]?$/;
/** Tells a book that we don't know from the start of a sentence that cites a verse. */
const LIKE_A_BOOK = /^(?:[1-4]\.?\s?)?[\p{Lu}\p{Lo}][\p{L}'’]*(?: [\p{L}'’]+){0,3}\.?$/u;

/** "[창 1:1] 태초에", as some programs copy their verses. */
const BRACKETED_REFERENCE = /^\[([^\][:]{1,20}\d+\s*:\s*\d+)\]\s*/;

/** Lines that name their book; the first that fits decides. */
const WITH_BOOK = [
  /^([^\t]+)\t(\d+)\t(\d+)\t(.+)/,
  /^([^|]+)\|\s*(\d+)\s*\|\s*(\d+)\s*\|(.+)/,
  /^([^,]+),\s*(\d+)\s*,\s*(\d+)\s*,(.+)/,
  /^([^:]{1,40}?)\s+(\d+)\s*:\s*(\d+)(?:\s*[-–—]\s*\d+)?\s+(.+)/,
  /^([^:]{1,40}?)\s*(\d+)\s*장\s*(\d+)\s*절\s*(.+)/,
];
const WITH_BOOK_NUMBER = /^(\d{1,2})\s+(\d{1,3})\s+(\d{1,3})\s+(.+)/;
const WITH_CHAPTER = [
  /^(\d+)\s*장\s*(\d+)\s*절\s*(.+)/,
  /^\[?(\d+)\s*:\s*(\d+)\]?\s+(.+)/,
  /^(\d+)\s*\|\s*(\d+)\s*\|(.+)/,
  /^(\d+)\.(\d+)\s+(.+)/,
];
const WITH_BARE_CHAPTER = /^(\d{1,3})\s+(\d{1,3})\s+(.+)/;
const VERSE_ONLY = /^(?:\\v\s+)?(\d+)(?:\s*절\s*|\.\s+(?!\d+\.)|\s+)(.+)/;

function chapterOfHeading(line: string): number {
  const [, ...numbers] = CHAPTER_HEADING.exec(line) ?? [];
  return Number(numbers.find(Boolean) ?? 0);
}

/** Reads line by line, and keeps the book and chapter that it is in. */
class BibleTextReader {
  readonly verses: ParsedVerse[] = [];
  private book: string;
  private chapter: number;
  private readonly defaultChapter;
  private readonly bookOf = remembering(
    (name) => canonicalBookName(name, false) ?? (LIKE_A_BOOK.test(name) ? normalizeBookValue(name) : ''),
  );

  constructor({ defaultBook, defaultChapter }: BibleTextOptions) {
    this.book = normalizeBookValue(defaultBook ?? '');
    this.chapter = defaultChapter ?? 0;
    this.defaultChapter = defaultChapter;
  }

  read(line: string, standsApart: boolean, next: string): void {
    if (NO_TEXT.test(line) || this.readHeading(line, standsApart, next) || this.readVerse(line)) return;
    const isUnknownHeading =
      line.length < 48 && FIRST_CHAPTER.test(next) && (standsApart || /^\p{Lu}.*\p{L}$/u.test(line));
    const last = this.verses.at(-1);
    if (!isUnknownHeading && last?.book === this.book && last.chapter === this.chapter) last.text += ` ${line}`;
  }

  private readHeading(line: string, standsApart: boolean, next: string): boolean {
    const chapter = /절/.test(line) && /장\s*\d+\s*절/.test(line) ? 0 : chapterOfHeading(line);
    if (chapter) return this.enter(this.book, chapter);
    const bracketed = /^[【[《〈]([^:]+)[】\]》〉]$/.exec(line)?.[1];
    if (bracketed) return this.enter(resolveBookHeading(bracketed));
    if (line.length >= 48 || line.includes(':')) return false;
    // The last word of a wrapped verse may be a book too: "Micah.", "song."
    const nextChapter = chapterOfHeading(next);
    const opensBook = nextChapter ? nextChapter !== this.chapter + 1 : FIRST_VERSE.test(next);
    if ((standsApart || opensBook) && this.enter(resolveBookHeading(line))) return true;
    const [, name, korean, plain] =
      BOOK_AND_CHAPTER.exec(line.replace(/\s+chapter(?=\s)|\s*제(?=\s*\d+\s*장$)/i, '')) ?? [];
    const number = Number(korean ?? plain);
    return number >= 1 && number <= 150 && this.enter(resolveBookHeading(name), number);
  }

  private enter(book: string | null, chapter = this.chapter): boolean {
    if (book === null) return false;
    this.book = book;
    this.chapter = chapter;
    return true;
  }

  private readVerse(line: string): boolean {
    const numbered = WITH_BOOK_NUMBER.exec(line);
    if (numbered && this.record(bookNameFromNumber(Number(numbered[1])) ?? '', numbered.slice(2))) return true;
    if (this.book) {
      for (const pattern of WITH_CHAPTER) if (this.recordInBook(pattern.exec(line)?.slice(1))) return true;
      const bare = WITH_BARE_CHAPTER.exec(line)?.slice(1);
      const [chapter, verse] = [Number(bare?.[0]), Number(bare?.[1])];
      if (chapter <= 150 && verse <= 250 && chapter === (this.defaultChapter ?? chapter) && this.recordInBook(bare))
        return true;
    }
    for (const pattern of WITH_BOOK) {
      const [, name, ...rest] = pattern.exec(line) ?? [];
      if (name && this.record(this.bookOf(name.trim()), rest)) return true;
    }
    const verseOnly = VERSE_ONLY.exec(line);
    return verseOnly !== null && this.recordInBook([`${this.chapter}`, ...verseOnly.slice(1)]);
  }

  /** A book that begins again at 1:1 is another one, whose heading wasn't understood. */
  private recordInBook(parts: string[] | undefined): boolean {
    if (!parts) return false;
    const last = this.verses.at(-1);
    const beginsAgain =
      Number(parts[0]) === 1 && Number(parts[1]) === 1 && last?.book === this.book && last.chapter + last.verse > 2;
    return this.record(beginsAgain ? 'Unknown' : this.book, parts);
  }

  private record(book: string, [chapter, verse, text = '']: string[]): boolean {
    return (
      pushImportVerse(this.verses, { book, chapter: Number(chapter), verse: Number(verse), text }) &&
      this.enter(book, Number(chapter))
    );
  }
}

export function parseBibleTextLines(text: string, options: BibleTextOptions = {}): ParsedVerse[] {
  const reader = new BibleTextReader(options);
  const lines = text.split('\n').map((line) => line.trim().replace(BRACKETED_REFERENCE, '$1 '));
  for (let at = 0; at < lines.length; ) {
    let next = at + 1;
    while (lines[next] === '') next++;
    const line = lines[at];
    if (line) reader.read(line, !lines[at - 1], lines[next] ?? '');
    at = next;
  }
  return reader.verses;
}

/** Reads the text as it is, and then with more and more repairs, until verses come out. */
export function parseBibleTextWithAutoRepair(
  source: string,
  options: BibleTextOptions = {},
): { verses: ParsedVerse[]; repairs: string[] } {
  let text = source;
  let verses = parseBibleTextLines(text, options);
  const repairs: string[] = [];
  for (const repair of [preprocessBibleTxtSource, aggressiveNormalizeBibleTxt]) {
    if (verses.length) break;
    const repaired = repair(text);
    text = repaired.text;
    repairs.push(...repaired.repairs);
    if (repaired.repairs.length) verses = parseBibleTextLines(text, options);
  }
  return { verses, repairs };
}
