import { englishBookName, KOREAN_BOOK_SET, KOREAN_BOOKS } from './bibleBooks';
import { canonicalBookName } from './bookNames';
import { resolveEnglishBookName } from './englishAbbreviations';
import { formatReferenceParts, type VerseRange } from './passageReference';

/** Sermons write four books otherwise than the rest of the app. */
export const COMPACT_BOOK_SPELLINGS: ReadonlyMap<string, string> = new Map([
  ['예레미야애가', '예레미야 애가'],
  ['요한일서', '요한1서'],
  ['요한이서', '요한2서'],
  ['요한삼서', '요한3서'],
]);
export const BILINGUAL_BOOK_SPELLINGS: ReadonlyMap<string, string> = new Map(
  [...COMPACT_BOOK_SPELLINGS].map(([compact, sermon]) => [sermon, compact]),
);

const sermonSpelling = (book: string) => COMPACT_BOOK_SPELLINGS.get(book) ?? book;
const compactSpelling = (book: string) => BILINGUAL_BOOK_SPELLINGS.get(book) ?? book;

export const SERMON_BOOK_NAMES_KO: readonly string[] = KOREAN_BOOKS.map(sermonSpelling);
export const SERMON_BOOK_NAMES_EN: readonly string[] = KOREAN_BOOKS.map(englishBookName);

const OLDER_ENGLISH_NAMES = new Map([
  ['canticles', '아가'],
  ['revelation of john', '요한계시록'],
  ['apocalypse', '요한계시록'],
]);

function bookNamed(name: string): string | null {
  const book =
    OLDER_ENGLISH_NAMES.get(name.toLowerCase()) ??
    canonicalBookName(resolveEnglishBookName(name) ?? compactSpelling(name), false);
  return book && sermonSpelling(book);
}

/** The book in the spelling of sermons, given in that spelling or in English. */
export function canonicalSermonBook(name: string): string | null {
  const book = name.trim();
  if (SERMON_BOOK_NAMES_KO.includes(book)) return book;
  return /[a-z]/i.test(book) ? bookNamed(book) : null;
}

/** Longest English name first. */
export const englishBookPrefixes = (): { korean: string; english: string }[] =>
  KOREAN_BOOKS.map((book) => ({ korean: sermonSpelling(book), english: englishBookName(book) })).sort(
    (a, b) => b.english.length - a.english.length,
  );

export const bilingualBookKoreanPart = (name: string): string =>
  compactSpelling(canonicalSermonBook(name) ?? name.replace(/\s+/g, ''));

/** "요한일서 (1 John)", or "1 John (요한일서)" in English. */
export function formatBilingualBookName(name: string, language: string): string {
  const korean = bilingualBookKoreanPart(name);
  const english = KOREAN_BOOK_SET.has(korean) ? englishBookName(korean) : name;
  return language === 'en' ? `${english} (${korean})` : `${korean} (${english})`;
}

/** A reference as a sermon names it. A whole chapter has no verses. */
export interface SermonReference extends Partial<VerseRange> {
  /** In the spelling of sermons. */
  book: string;
  chapter: number;
  endChapter?: number;
  verseRanges?: VerseRange[];
}

const BOOK_AND_REST = /^(요한\s*[123]서|\d?\D+?)[\s.]*(\d.*)$/s;
const CROSS_CHAPTER = /^(\d+)[:장](\d+)절?-(\d+)[:장](\d+)절?/;
// A number before a colon is the next chapter, not a verse.
const VERSES = String.raw`\d+(?:절?-\d+)?(?![\d:장])절?`;
const VERSE_LIST = new RegExp(String.raw`^(\d+)([:장])(${VERSES}(?:,${VERSES})*)`);

/** The reference with which a text begins, and what follows it. */
function readReference(text: string): { reference: SermonReference; rest: string } | null {
  const [, name = '', written = ''] = BOOK_AND_REST.exec(text.normalize('NFC').trim()) ?? [];
  const book = /\p{L}/u.test(name) ? bookNamed(name.replace(/^요한\s+(?=\d)/, '요한')) : null;
  if (!book) return null;
  const numbers = written.replace(/[–—~]/g, '-').replace(/\s*([-:,장절])\s*/g, '$1');
  if (/^\d+$/.test(numbers)) return { reference: { book, chapter: Number(numbers) }, rest: '' };

  const across = CROSS_CHAPTER.exec(numbers);
  if (across) {
    const [chapter = 0, startVerse, endChapter, endVerse] = across.slice(1).map(Number);
    return { reference: { book, chapter, startVerse, endChapter, endVerse }, rest: numbers.slice(across[0].length) };
  }
  const [read = '', chapter, separator, list] = VERSE_LIST.exec(numbers) ?? [];
  const rest = numbers.slice(read.length);
  // "요한복음 3장 16절은 …" is a sentence.
  if (!list || (separator === '장' && rest)) return null;
  const verseRanges = list.split(',').map((item) => {
    const [startVerse = 0, endVerse = startVerse] = item.replaceAll('절', '').split('-').map(Number);
    return { startVerse, endVerse };
  });
  const several = verseRanges.length > 1 ? { verseRanges } : {};
  return { reference: { book, chapter: Number(chapter), ...verseRanges[0], ...several }, rest };
}

export const parseReferenceText = (text: string): SermonReference | null => readReference(text)?.reference ?? null;

/** Null also when the text goes on with another passage, which writing it anew would lose. */
export function parseSingleReference(text: string): SermonReference | null {
  const read = readReference(text);
  return read && !/\d/.test(read.rest) ? read.reference : null;
}

/** The reference for display, or the text as it was written when it couldn't be read. */
export function formatParsedReference(reference: SermonReference | null, rawText = '', language = 'ko'): string {
  if (!reference) return rawText.trim();
  const { chapter, startVerse, endVerse = startVerse } = reference;
  const book = language === 'en' ? englishBookName(compactSpelling(reference.book)) : reference.book;
  if (startVerse === undefined || endVerse === undefined) return `${book} ${chapter}`;
  return formatReferenceParts({ ...reference, book, startVerse, endVerse }, language === 'en' ? 'en' : 'ko');
}

/** The form in which a sermon stores its passage: "로마서 8:1, 28-30". */
export const normalizeSermonReference = (text: string): string =>
  formatParsedReference(parseSingleReference(text), text).replace(/\s*절$/, '');

export const hasVerseNumber = (text: string): boolean => /:\d/.test(text);
