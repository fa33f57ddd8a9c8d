import {
  bookNameFromNumber,
  canonicalBookName,
  KOREAN_BOOK_SET,
  normalizeBookValue,
  resolveBookHeading,
  versesInChapter,
  versesNumbered,
} from '../../../scripture/references';
import { Account, type LeftOut } from '../account';
import { type ParsedVerse, pushImportVerse } from '../payload';
import { aggressiveNormalizeBibleTxt, preprocessBibleTxtSource } from '../textRepairs';
import { remembering } from './biblePayload';
import { splitRunningVerses } from './runningVerses';
import { wrappedLines } from './wrappedLines';

export interface BibleTextOptions {
  defaultBook?: string | null;
  defaultChapter?: number | null;
}

export interface BibleTextReading {
  verses: ParsedVerse[];
  leftOut: LeftOut[];
}

const CHAPTER_HEADING = /^(?:제\s*)?(\d+)\s*[장편](?:\s*[[(].*[\])]|\s+(?!\d).{1,41})?$|^chapter\s*(\d+)|^\\c\s+(\d+)/i;
const BOOK_AND_CHAPTER = /^(.*?\D)\s*(?:(?:제\s*)?(\d{1,3})\s*[장편]|\s(\d{1,3}))$/;
const FIRST_VERSE = /^(?:\[?1\s*[:.]\s*1\b|1\s*장\s*1\s*절|1(?:\s*절|\.?\s))/;
const FIRST_CHAPTER = /^(?:\[?1\s*[:.]\s*1\b|(?:제\s*)?1\s*장|chapter\s+1\b)/i;
/** Tells a book that we don't know from the start of a sentence that cites a verse. */
const LIKE_A_BOOK = /^(?:[1-4]\.?\s?)?[\p{Lu}\p{Lo}][\p{L}'’]*(?: [\p{L}'’]+){0,3}\.?$/u;

/** "[창 1:1] 태초에", as some programs copy their verses. */
const BRACKETED_REFERENCE = /^[[(]([^\][:()]{1,20}\d+\s*:\s*\d+(?:[-–—~]\d+)?)[\])]\s*/;

/** A verse's number, or those of several verses in one text. */
const VERSE = String.raw`(\d+(?:[-–—~]\d+)?)`;
/** What may stand between that and the text. */
const TO_TEXT = String.raw`(?:\s*[:.)\]]\s+|\s+[-–—]\s+|\s+|(?=[^\s\d:.,)\]–—-]))(.+)`;
/** Lines that name their book; the first that fits decides. Some begin with a number of their own. */
const WITH_BOOK = [
  String.raw`^(?:\d+\t)?([^\t]+)\t\s*(\d+)\t\s*${VERSE}\t(.+)`,
  String.raw`^(?:\d+\s*\|)?([^|]+)\|\s*(\d+)\s*\|\s*${VERSE}\s*\|(.+)`,
  String.raw`^(?:\d+,)?([^,]+),\s*(\d+)\s*,\s*${VERSE}\s*,(.+)`,
  String.raw`^([^:]{1,40}?)\s+(\d+)\s*:\s*${VERSE}${TO_TEXT}`,
  String.raw`^([^:\d]{1,40}?)(\d+)\s*:\s*${VERSE}${TO_TEXT}`,
  String.raw`^([^:]{1,40}?)\s*(\d+)\s*[장편]\s*${VERSE}\s*절\s*(.+)`,
].map((form) => new RegExp(form));
const COMMAS = WITH_BOOK[2];
/** A table puts a text with commas or quotation marks between marks of its own, and doubles those inside. */
function unquoted(text: string, form: RegExp): string {
  const inside = /^\s*"(.*)"\s*$/.exec(text)?.[1];
  return inside !== undefined && (form === COMMAS || inside.includes('""')) ? inside.replaceAll('""', '"') : text;
}

const WITH_BOOK_NUMBER = new RegExp(String.raw`^(\d{1,2})(\s+|:)(\d{1,3})\2${VERSE}\s+(.+)`);
const WITH_CHAPTER = [
  new RegExp(String.raw`^(\d+)\s*[장편]\s*${VERSE}\s*절\s*(.+)`),
  new RegExp(String.raw`^\[?(\d+)\s*:\s*${VERSE}\]?${TO_TEXT}`),
  /^(\d+)\s*\|\s*(\d+)\s*\|(?!\s*\d+\s*\|)(.+)/,
  /^(\d+)\.(\d+)\s+(.+)/,
];
const WITH_BARE_CHAPTER = /^(\d{1,3})\s+(\d{1,3})\s+(.+)/;
const VERSE_ONLY = new RegExp(
  String.raw`^(?:\\v\s+)?\(?${VERSE}(?:절\s+|[.)]\s*(?!\d)|\s+|(?=[\p{L}([{"'“‘]))(.+)`,
  'u',
);
/** A place whose text stands on the next line. */
const REFERENCE_ALONE = /^\[?(?:(.{1,30}?)\s*)?(\d+)\s*(?::|장\s*)\s*(\d+(?:\s*[-–—~]\s*\d+)?)\s*절?\]?[.:]?$/;
const NUMBER_ALONE = /^\[?(\d{1,3})\]?\.?$/;
const LIKE_A_REFERENCE = /^[[(]?\d?[^\d:.]{0,30}\d+\s*(?:[:|]|장)\s*\d+/;
const TITLE_OF_PSALM = /^\D*\d+\s*:\s*(?:0|title)\b/i;

function chapterOfHeading(line: string): number {
  const [, ...numbers] = CHAPTER_HEADING.exec(line) ?? [];
  return Number(numbers.find(Boolean) ?? 0);
}

/** A line without a place of its own, and the verse before it. */
interface LooseLine {
  at: number;
  line: string;
  verse?: ParsedVerse;
  isHeading: boolean;
}

/** Reads line by line, and keeps the book and chapter that it is in. */
class BibleTextReader {
  readonly verses: ParsedVerse[] = [];
  readonly loose: LooseLine[] = [];
  /** Named on a line of its own, and waiting for its text. */
  private awaited: { book: string; chapter: string; verse: string } | null = null;
  private book: string;
  private chapter: number;
  private readonly defaultChapter;
  private readonly bookOf = remembering(
    (name) => canonicalBookName(name, false) ?? (LIKE_A_BOOK.test(name) ? normalizeBookValue(name) : ''),
  );

  constructor(
    { defaultBook, defaultChapter }: BibleTextOptions,
    private readonly hasNumbersAlone: boolean,
  ) {
    this.book = normalizeBookValue(defaultBook ?? '');
    this.chapter = defaultChapter ?? 0;
    this.defaultChapter = defaultChapter;
  }

  read(at: number, line: string, standsApart: boolean, next: string): void {
    if (this.readPlace(line) || this.readHeading(line, standsApart, next)) return;
    if (this.readAwaited(line) || this.readVerse(line)) return;
    const isUnknownHeading =
      line.length < 48 && FIRST_CHAPTER.test(next) && (standsApart || /^\p{Lu}.*\p{L}$/u.test(line));
    const last = this.verses.at(-1);
    const goesOn = last?.book === this.book && last.chapter === this.chapter && !LIKE_A_REFERENCE.test(line);
    this.loose.push({ at, line, verse: goesOn ? last : undefined, isHeading: isUnknownHeading });
  }

  /** The text of the place that was named before it, unless that was the heading of numbered verses. */
  private readAwaited(line: string): boolean {
    const awaited = this.awaited;
    this.awaited = null;
    if (!awaited || LIKE_A_REFERENCE.test(line) || Number.parseInt(line, 10) === Number.parseInt(awaited.verse, 10))
      return false;
    return this.record(awaited.book, [awaited.chapter, awaited.verse, line]);
  }

  /** A reference or a number without text. */
  private readPlace(line: string): boolean {
    const [, name, chapter = '', verse] = REFERENCE_ALONE.exec(line) ?? [];
    if (verse) {
      const book = name ? this.bookOf(name.trim()) : this.book;
      if (!book) return false;
      this.enter(book, Number(chapter));
      this.awaited = { book, chapter, verse: verse.replace(/\s+/g, '') };
      return true;
    }
    const number = Number(NUMBER_ALONE.exec(line)?.[1]);
    if (number && this.hasNumbersAlone && this.book && this.chapter && number === this.nextVerse())
      this.awaited = { book: this.book, chapter: `${this.chapter}`, verse: `${number}` };
    return number > 0;
  }

  private nextVerse(): number {
    const last = this.verses.at(-1);
    return last?.book === this.book && last.chapter === this.chapter ? (last.lastVerse ?? last.verse) + 1 : 1;
  }

  private readHeading(line: string, standsApart: boolean, next: string): boolean {
    const chapter = /절/.test(line) && /[장편]\s*\d+\s*절/.test(line) ? 0 : chapterOfHeading(line);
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
    this.awaited = null;
    return true;
  }

  private readVerse(line: string): boolean {
    const numbered = WITH_BOOK_NUMBER.exec(line);
    if (numbered && this.record(bookNameFromNumber(Number(numbered[1])) ?? '', numbered.slice(3))) return true;
    if (this.book) {
      for (const pattern of WITH_CHAPTER) if (this.recordInBook(pattern.exec(line)?.slice(1))) return true;
      const bare = WITH_BARE_CHAPTER.exec(line)?.slice(1);
      const [chapter, verse] = [Number(bare?.[0]), Number(bare?.[1])];
      if (chapter <= 150 && verse <= 250 && chapter === (this.defaultChapter ?? chapter) && this.recordInBook(bare))
        return true;
    }
    for (const pattern of WITH_BOOK) {
      const [, name, chapter = '', verse = '', text = ''] = pattern.exec(line) ?? [];
      if (name && this.record(this.bookOf(name.trim()), [chapter, verse, unquoted(text, pattern)])) return true;
    }
    const [, verse, text = ''] = VERSE_ONLY.exec(line) ?? [];
    return verse !== undefined && this.recordInChapter(verse, text);
  }

  /** A wrapped line may begin with a number as well, "12 tribes": a verse counts on from the one before it. */
  private recordInChapter(number: string, text: string): boolean {
    const { verse } = versesNumbered(number);
    const next = this.nextVerse();
    if (verse === 1 && next > Math.max(1, versesInChapter(this.book, this.chapter) - 2)) this.chapter++;
    else if (next > 1 && (verse < next || verse > next + 5)) return false;
    return this.recordInBook([`${this.chapter}`, number, text]);
  }

  /** A book that begins again at 1:1 is another one, whose heading wasn't understood. */
  private recordInBook(parts: string[] | undefined): boolean {
    if (!parts) return false;
    const last = this.verses.at(-1);
    const beginsAgain =
      Number(parts[0]) === 1 &&
      versesNumbered(parts[1] ?? '').verse === 1 &&
      last?.book === this.book &&
      last.chapter + last.verse > 2;
    return this.record(beginsAgain ? 'Unknown' : this.book, parts);
  }

  private record(book: string, [chapter, verse = '', text = '']: string[]): boolean {
    return (
      pushImportVerse(this.verses, { book, chapter: Number(chapter), ...versesNumbered(verse), text }) &&
      this.enter(book, Number(chapter))
    );
  }
}

/** Where each verse is followed by its reference, it is put before it: "태초에 … (창 1:1)". */
function withReferencesFirst(lines: readonly string[]): readonly string[] {
  const filled = lines.filter(Boolean);
  const AFTER = /^(.+?)\s*[([【]([^()[\]]{1,30}\d+\s*:\s*\d+[^()[\]]{0,5})[)\]】]\.?$/;
  if (filled.filter((line) => AFTER.test(line)).length * 2 > filled.length)
    return lines.map((line) => line.replace(AFTER, '$2 $1'));
  const isReference = (line = '') => REFERENCE_ALONE.test(line);
  const isAfter =
    isReference(filled.at(-1)) && !isReference(filled[0]) && filled.filter(isReference).length * 4 > filled.length;
  if (!isAfter) return lines;
  const turned: string[] = [];
  let text: string[] = [];
  for (const line of lines) {
    if (!isReference(line)) text.push(line);
    else {
      turned.push(line, ...text);
      text = [];
    }
  }
  return [...turned, ...text];
}

/** Between so few lines that go on with a verse, one that nothing wrapped is a title of its own. */
const FEW_LOOSE_LINES = 0.15;

export function parseBibleTextLines(text: string, options: BibleTextOptions = {}): BibleTextReading {
  const lines = withReferencesFirst(text.split('\n').map((line) => line.trim())).map((line) =>
    line.replace(BRACKETED_REFERENCE, '$1 '),
  );
  const filled = lines.filter(Boolean).length;
  const numbersAlone = lines.filter((line) => NUMBER_ALONE.test(line)).length;
  const reader = new BibleTextReader(options, numbersAlone * 4 > filled);
  for (let at = 0; at < lines.length; ) {
    let next = at + 1;
    while (lines[next] === '') next++;
    const line = lines[at];
    if (line) reader.read(at, line, !lines[at - 1], lines[next] ?? '');
    at = next;
  }

  const { verses, loose } = reader;
  const account = new Account();
  const isWrapped = wrappedLines(lines);
  const hasTitles = verses.length >= 20 && loose.length < verses.length * FEW_LOOSE_LINES;
  for (const { at, line, verse, isHeading } of loose) {
    const goesOn = verse && !isHeading && (!hasTitles || isWrapped(at));
    if (goesOn) verse.text += ` ${line}`;
    else account.leaveOut(TITLE_OF_PSALM.test(line) || (verse && hasTitles) ? 'headings' : 'noPlace', line);
  }
  return { verses: splitRunningVerses(verses), leftOut: account.leftOut };
}

/** Reads the text as it is, and then with more and more repairs, until verses come out. */
export function parseBibleTextWithAutoRepair(
  source: string,
  options: BibleTextOptions = {},
): BibleTextReading & { repairs: string[] } {
  let text = source;
  let reading = parseBibleTextLines(text, options);
  const repairs: string[] = [];
  for (const repair of [preprocessBibleTxtSource, aggressiveNormalizeBibleTxt]) {
    if (reading.verses.length) break;
    const repaired = repair(text);
    text = repaired.text;
    repairs.push(...repaired.repairs);
    if (repaired.repairs.length) reading = parseBibleTextLines(text, options);
  }
  return { ...reading, repairs };
}

export const versesOfTheBible = (verses: readonly ParsedVerse[]): number =>
  verses.filter(({ book }) => KOREAN_BOOK_SET.has(book)).length;
