import { bookOfOption } from './bibleBooks';
import { type BookToken, KOREAN_BOOK_NAMES, leadingBookToken, resolveBookName } from './bookNames';
import {
  formatPassageReference,
  formatPassageReferenceForLanguage,
  type PassageReference,
  type VerseRange,
} from './passageReference';
import { RANGE_SIGNS } from './referencePatterns';

type ChapterAndVerses = Omit<PassageReference, 'book'>;

const tidy = (text: string) =>
  text
    .normalize('NFC')
    .replace(/：/g, ':')
    .replace(/[∼～〜]/g, '~')
    .replace(/[\u2010\u2011]/g, '-')
    .replace(/\s+/g, ' ')
    // Its first word alone is another book.
    .replace('예레미야 애가', '예레미야애가')
    .trim()
    // As it is copied out of a sermon: "(요 3:16)".
    .replace(/^(?:\(([^()]*)\)|\[([^[\]]*)\])$/, '$1$2');

/** Drops what people write after a reference: a title behind a spaced dash, a note in parentheses. */
export function normalizeReferenceInput(text: string): string {
  const input = tidy(text);
  const title = / [-–—] (.*)/.exec(input);
  const goesOn = /^\d+ ?[장:]/.test(title?.[1] ?? '');
  const reference = title && !goesOn ? input.slice(0, title.index) : input;
  return (reference.split('(')[0] ?? '').trim();
}

const DASH = ' ?[-–—~] ?';
const VERSES = `(\\d+)(?:${DASH}(\\d+))?`;
const whole = (pattern: string) => new RegExp(`^${pattern}$`, 'i');

const INTO_LATER_CHAPTER = [
  whole(`제? ?(\\d+) ?장 ?(\\d+) ?절?${DASH}(\\d+) ?장 ?(\\d+) ?절?`),
  whole(`(\\d+) ?: ?(\\d+)${DASH}(\\d+) ?: ?(\\d+)`),
];
const VERSE_LIST = whole('제? ?(\\d+) ?[장:](.+,.+)');
const LIST_ITEM = whole(` ?${VERSES} ?절? ?`);
const ONE_CHAPTER = [
  whole(`제? ?(\\d+) ?장(?: ?${VERSES} ?절?)?`),
  whole(`(?:ch\\.?|chapter)? ?(\\d+)(?:(?: ?[:.] ?| | ?[:.]? ?(?:v\\.?|verse) ?)${VERSES})?`),
];

/** The numbers that the first fitting pattern finds; an optional one may be missing. */
function numbersIn(text: string, ...patterns: RegExp[]): (number | undefined)[] {
  for (const pattern of patterns) {
    const match = pattern.exec(text);
    if (match) return match.slice(1).map((digits) => (digits ? Number(digits) : undefined));
  }
  return [];
}

const isRange = ({ startVerse, endVerse }: VerseRange) => startVerse >= 1 && endVerse >= startVerse;

/** Reads what follows the book: "3:16", "제3장 16-18절", "1:31-2:3", "8:1, 28-30", "ch. 3 v. 16", "3". */
export function parseChapterVerseSpec(text: string): ChapterAndVerses | null {
  const spec = tidy(text);
  const span = numbersIn(spec, ...INTO_LATER_CHAPTER);
  if (span.length) return spanOf(span);
  const [, listChapter, list] = VERSE_LIST.exec(spec) ?? [];
  if (list) return verseList(Number(listChapter), list);

  const [chapter = 0, startVerse = 1, endVerse = startVerse] = numbersIn(spec, ...ONE_CHAPTER);
  return chapter >= 1 && isRange({ startVerse, endVerse }) ? { chapter, startVerse, endVerse } : null;
}

function spanOf([chapter = 0, startVerse = 0, endChapter = 0, endVerse = 0]: (number | undefined)[]) {
  if (chapter < 1 || startVerse < 1 || endVerse < 1 || endChapter < chapter) return null;
  if (endChapter > chapter) return { chapter, startVerse, endVerse, endChapter };
  return endVerse >= startVerse ? { chapter, startVerse, endVerse } : null;
}

function verseList(chapter: number, list: string): ChapterAndVerses | null {
  const verseRanges = list.split(',').map((item) => {
    const [startVerse = 0, endVerse = startVerse] = numbersIn(item, LIST_ITEM);
    return { startVerse, endVerse };
  });
  const [first] = verseRanges;
  return first && chapter >= 1 && verseRanges.every(isRange) ? { chapter, ...first, verseRanges } : null;
}

const BEFORE_CHAPTER = /[\s\d:]/;

export const matchLeadingBookToken = (text: string): BookToken | null =>
  leadingBookToken(normalizeReferenceInput(text), BEFORE_CHAPTER);

function referenceIn(book: string | null, spec: string): PassageReference | null {
  const verses = book ? parseChapterVerseSpec(spec) : null;
  return book && verses ? { book, ...verses } : null;
}

/** For books that begin with a digit ("1 Cor. 13:4") or are one ("40 1:1"). */
function parseAfterWords(text: string): PassageReference | null {
  const words = text.split(' ');
  for (let count = Math.min(3, words.length - 1); count > 0; count--) {
    const head = words.slice(0, count).join(' ');
    // A head such as "창세기 1:1-3," already holds a reference; what follows it isn't the whole passage.
    if (/^\d*\D.*\d/.test(head)) continue;
    const reference = referenceIn(resolveBookName(head), words.slice(count).join(' '));
    if (reference) return reference;
  }
  return null;
}

export function parsePassageReference(text: string): PassageReference | null {
  const input = normalizeReferenceInput(text);
  const leading = leadingBookToken(input, BEFORE_CHAPTER);
  const direct = leading && referenceIn(leading.book, input.slice(leading.token.length));
  if (direct) return direct;
  const [, head = '', spec = ''] = /^(\D+)(\d.*)$/.exec(input) ?? [];
  return referenceIn(resolveBookName(head), spec) ?? parseAfterWords(input);
}

const CITATION_REFERENCE_PATTERN = new RegExp(
  `(?:${KOREAN_BOOK_NAMES.join('|')})\\s*(?:${[
    `\\d+\\s*장\\s*\\d+\\s*절?\\s*[${RANGE_SIGNS}]\\s*\\d+\\s*장\\s*\\d+\\s*절?`,
    `\\d+\\s*:\\s*\\d+\\s*[${RANGE_SIGNS}]\\s*\\d+\\s*:\\s*\\d+`,
    `\\d+\\s*장\\s*\\d+(?:\\s*[${RANGE_SIGNS}]\\s*\\d+)?\\s*절?`,
    `\\d+\\s*:\\s*\\d+(?:\\s*[${RANGE_SIGNS}]\\s*\\d+)?`,
  ].join('|')})`,
);

/** Also finds a reference with a full Korean book name inside a longer line. */
export function resolvePassageFromCitationLine(line: string): PassageReference | null {
  const found = CITATION_REFERENCE_PATTERN.exec(line)?.[0];
  return parsePassageReference(line) ?? (found ? parsePassageReference(found) : null);
}

export function extractLeadingBookName(text: string): string | null {
  const input = normalizeReferenceInput(text);
  return leadingBookToken(input, BEFORE_CHAPTER)?.book ?? resolveBookName(input.split(' ')[0] ?? '');
}

/** The full Korean text of a reference; one without a book belongs to the book that the user is looking at. */
export function buildPassageReference(text: string, currentBook: string): string {
  const input = text.trim();
  if (!input) return '';
  const full = extractLeadingBookName(input) ? input : `${bookOfOption(currentBook)} ${input}`;
  const reference = parsePassageReference(full);
  return reference ? formatPassageReference(reference) : full;
}

export const resolveStudyPassage = (text: string, currentBook: string): PassageReference | null =>
  parsePassageReference(buildPassageReference(text, currentBook));

/** The same chapter and verses in the book that the user is looking at; what can't be read stays as it is. @public */
export function rebindPassageToBook(text: string, currentBook: string, language = 'ko'): string {
  const reference = parsePassageReference(text) ?? resolveStudyPassage(text, currentBook);
  if (!reference) return text.trim();
  return formatPassageReferenceForLanguage({ ...reference, book: bookOfOption(currentBook) }, language);
}
