// What a line of a plain-text Bible could be. Which of it the line is, only the lines around it tell: see `verseChain.ts`.
import {
  bookNameFromNumber,
  canonicalBookName,
  KOREAN_BOOK_SET,
  normalizeBookValue,
  resolveBookHeading,
  versesNumbered,
} from '../../../../scripture/references';
import { remembering } from '../biblePayload';

export interface LineReading {
  /** What a line without them goes on with. */
  book?: string;
  chapter?: number;
  /** A heading has none. */
  verse?: number;
  lastVerse?: number;
  /** Empty for a place whose text stands on the next line. */
  text: string;
  /** How the line writes its place: lines that are written alike are likely the same thing. */
  form: string;
}

const CHAPTER_HEADING =
  /^(?:제\s*)?(\d{1,3})\s*[장편](?:\s*[[(].*[\])]|\s+(?!\d).{1,41})?$|^chapter\s*(\d{1,3})|^\\c\s+(\d+)/i;
/** A heading over several chapters, "요한복음 3-4장", begins the first. */
const BOOK_AND_CHAPTER =
  /^(.*?\D)\s*(?:(?:제\s*)?(\d{1,3})(?:\s*[장편]?\s*[-–—~∼]\s*\d{1,3})?\s*[장편]|\s(\d{1,3})(?:\s*[-–—~∼]\s*\d{1,3})?)$/;
/** Tells a book that we don't know from the start of a sentence that cites a verse. */
const LIKE_A_BOOK = /^(?:[1-4]\.?\s?)?[\p{Lu}\p{Lo}][\p{L}'’]*(?: [\p{L}'’]+){0,3}\.?$/u;

/** A verse's number, or those of several verses in one text. */
const VERSE = String.raw`(\d+(?:[-–—~]\d+)?)`;
/** What may stand between that and the text. */
const TO_TEXT = String.raw`(?:\s*[:.)\]]\s+|\s+(?:[-–—]|--)\s+|\s+|(?=[^\s\d:.,)\]–—-]))(.+)`;
/** Lines that name their book; the first that fits decides. */
const WITH_BOOK = [
  String.raw`^([^:]{1,40}?)\s+(\d+)\s*:\s*${VERSE}${TO_TEXT}`,
  String.raw`^((?:[1-4]\s?)?[^:\d]{1,40}?)(\d+)\s*:\s*${VERSE}${TO_TEXT}`,
  String.raw`^([^:]{0,39}?[^:\d])\s*(\d+)\s*[장편]\s*${VERSE}\s*절\s*(?::\s*)?(.+)`,
].map((form) => new RegExp(form));
/** "Gen.1.1 In the beginning", "Matt. 5.3 Blessed": only below a name that we know, for "Version 2.1 is" is written alike. */
const WITH_DOTS = /^((?:[1-3]\s?)?[^:.\d]{1,40}?)[.\s]\s*(\d+)\.(\d+)\s+(.+)/;
const WITH_BOOK_NUMBER = new RegExp(String.raw`^(\d{1,2})(\s+|:)(\d{1,3})\2${VERSE}\s+(.+)`);
const WITH_CHAPTER = [
  new RegExp(String.raw`^(\d+)\s*[장편]\s*${VERSE}\s*절\s*(?::\s*)?(.+)`),
  new RegExp(String.raw`^\[?(\d+)\s*:\s*${VERSE}\]?${TO_TEXT}`),
  /^(\d+)\.(\d+)\s+(.+)/,
  /^(\d{1,3})\s+(\d{1,3})\s+(.+)/,
];
const VERSE_ONLY = new RegExp(
  String.raw`^(?:\\v\s+)?([[(]|(?:vv?\.?|verses?)\s*)?${VERSE}(?!\s*[장편]\s*\d)(\s*절(?:\s*[:.]\s*|\s+)|[.)\]](?:\s+|(?!\d))|\s+|(?=[\p{L}([{"'“‘]))(.+)`,
  'iu',
);
/** A place whose text stands on the next line. */
const REFERENCE_ALONE = /^([[(]?)(?:(.{0,29}?\D)\s*)?(\d+)\s*(?::|장\s*)\s*(\d+(?:\s*[-–—~]\s*\d+)?)\s*절?[\])]?[.:]?$/;
const NUMBER_ALONE = /^(?:\[|v(?:erse\s*)?)?(\d{1,3})\s*절?\]?\.?$/i;

export const isReferenceAlone = (line: string): boolean =>
  line.length < LONGEST_REFERENCE && REFERENCE_ALONE.test(line);

const LONGEST_REFERENCE = 50;
/** No chapter of any Bible has more. */
const LAST_VERSE = 250;
const LONGEST_HEADING = 47;

const bookOf = remembering(
  (name) => canonicalBookName(name, false) ?? (LIKE_A_BOOK.test(name) ? normalizeBookValue(name) : ''),
);
/** The book whose name this is, or nothing. */
export const bookHeadingOf = remembering((line) => resolveBookHeading(line) ?? '');

/** "The First Book of Moses: Called Genesis", "The Second Epistle of Paul the Apostle to the Corinthians". */
const LONG_TITLE =
  /^(?:the|paul[’']s) (?:(first|second|third) )?.*\b(?:book|gospel|good news|epistle|letter)\b.*\b(?<!\bsong )(?:called|of|to|from) (?:(?:the|prophet|saint|st\.?) )*((?:[1-3] )?[a-z ]+)$/i;
const SHORT_TITLE =
  /^the (psalms|proverbs|song of (?:solomon|songs)|lamentations|acts|revelation)(?: (?:of|to) (?:jeremiah|the apostles|jesus christ|(?:(?:saint|st\.?) )?john)(?: the divine)?)?$/i;
/** "Peter’s First Letter" */
const LETTER_OF = /^(peter|john)[’']s (first|second|third) letter$/i;
const ORDINALS = ['first', 'second', 'third'];

const LONGEST_TITLE = 90;

/** The book that an English Bible names in full. */
function titledBook(written: string): string {
  if (written.length > LONGEST_TITLE || !/^(?:T(?:he|HE)|\w+[’']s) /.test(written)) return '';
  const line = written.replace(/\.$/, '');
  const [, writer, which = ''] = LETTER_OF.exec(line) ?? [];
  const [, ordinal = which, name = writer ?? SHORT_TITLE.exec(line)?.[1] ?? ''] = LONG_TITLE.exec(line) ?? [];
  // The third book of Moses has no number in its name.
  return (ordinal && bookHeadingOf(`${ORDINALS.indexOf(ordinal.toLowerCase()) + 1} ${name}`)) || bookHeadingOf(name);
}

/** "■ 창세기", "=== 창세기 ===" */
const DECORATED = /^(?:[\p{So}▷]\s*|[=*-]{2,}\s*)([^=*-]+?)[\s\p{So}=*-]*$/u;

/** "Book 01 Genesis" */
const NUMBER_OF_BOOK = /^book\s+\d{1,2}\s+(?=\S)/i;

function headingReading(line: string): LineReading | null {
  // "Dan," in a line of poetry.
  if (line.endsWith(',')) return null;
  const [, ...numbers] = (!/[장편]\s*\d+\s*절/.test(line) && CHAPTER_HEADING.exec(line)) || [];
  const chapter = Number(numbers.find(Boolean) ?? 0);
  if (chapter) return { chapter, text: '', form: 'chapter' };
  const bracketed = /^[【[《〈]([^:]+)[】\]》〉]$/.exec(line)?.[1] ?? DECORATED.exec(line)?.[1];
  // "창세기 (Genesis)", "창세기 1장 [개역개정]", "[개역개정] 창세기 1장"
  const words = (bracketed ?? line)
    .replace(NUMBER_OF_BOOK, '')
    .replace(/^\[[^\d[\]:]+\]\s*(?=\S)|(?<=\S)\s*(?:\([^():]*\)|\[[^[\]:]*\])$/g, '');
  if (words.length > LONGEST_HEADING || words.includes(':')) return null;
  const book = bookHeadingOf(words);
  if (book) return { book, text: '', form: 'book' };
  const [, name = '', korean, plain] =
    BOOK_AND_CHAPTER.exec(words.replace(/\s+chapter(?=\s)|\s*제(?=\s*\d+\s*장$)/i, '')) ?? [];
  const number = Number(korean ?? plain);
  const of = number >= 1 && number <= 150 ? bookHeadingOf(name) : '';
  return of ? { book: of, chapter: number, text: '', form: 'chapter' } : null;
}

function placeAlone(line: string): LineReading | null {
  const [, bracket, name, chapter, verse] = REFERENCE_ALONE.exec(line) ?? [];
  const book = name && bookOf(name.trim());
  if (!verse || book === '') return null;
  return {
    book,
    chapter: Number(chapter),
    ...versesNumbered(verse.replace(/\s+/g, '')),
    text: '',
    form: `${bracket}:`,
  };
}

/** Everything that a line could be, the most telling first; nothing for one that can only go on with the line before. */
export function readingsOf(line: string): LineReading[] {
  const readings: LineReading[] = [];
  const add = (form: string, book: string | undefined, [chapter, verse = '', text = '']: (string | undefined)[]) => {
    const place = { ...versesNumbered(verse), ...(chapter === undefined ? {} : { chapter: Number(chapter) }) };
    if (place.verse && place.verse <= LAST_VERSE && place.chapter !== 0 && book !== '' && text.trim())
      readings.push({ ...place, ...(book && { book }), text: text.trim(), form });
  };
  const hasNumber = /\d/.test(line.length > 60 ? line.slice(0, 60) : line);
  const title = titledBook(line);
  if (title) return [{ book: title, text: '', form: 'book' }];
  if (!hasNumber && line.length > LONGEST_HEADING) return readings;
  const heading = line.length <= LONGEST_HEADING * 2 ? headingReading(line) : null;
  // "23 장 안에 들어가지 …" may be a verse as well.
  const isMaybeVerse = /^\d+\s+[장편]\s+\S/.test(line);
  if (heading && !isMaybeVerse) return [heading];
  if (heading) readings.push(heading);
  if (!hasNumber) return readings;
  const number = Number(NUMBER_ALONE.exec(line)?.[1] ?? 0);
  if (number && number <= LAST_VERSE) return [{ verse: number, text: '', form: 'number' }];
  const alone = line.length < LONGEST_REFERENCE ? placeAlone(line) : null;
  if (alone) return [alone];
  for (const pattern of WITH_BOOK) {
    const [, name, chapter = '', verse, text = ''] = pattern.exec(line) ?? [];
    const book = name && bookOf(name.trim());
    if (!book) continue;
    add('reference', book, [chapter, verse, text]);
    break;
  }
  const [, name = '', ...dotted] = WITH_DOTS.exec(line) ?? [];
  const known = name && canonicalBookName(name.trim(), false);
  if (known) add('reference', known, dotted);
  if (!/^(?:[\d[(\\]|v(?:v?\.?\s*\d|erse))/i.test(line) || KOREAN_BOOK_SET.has(readings[0]?.book ?? ''))
    return readings;
  const numbered = WITH_BOOK_NUMBER.exec(line);
  if (numbered) add('book number', bookNameFromNumber(Number(numbered[1])) ?? '', numbered.slice(3));
  for (const [at, pattern] of WITH_CHAPTER.entries()) {
    const found = pattern.exec(line);
    if (found) add(`chapter ${at}`, undefined, found.slice(1));
    if (found) break;
  }
  const [, before = '', verse, mark = '', text] = VERSE_ONLY.exec(line) ?? [];
  if (verse) add(`${before.trim()}1${mark.replace(/\s+/g, ' ')}`, undefined, [undefined, verse, text]);
  // What only looks like a reference comes after all that the line may be.
  return readings.sort((a, b) => Number(a.form === 'reference') - Number(b.form === 'reference'));
}
