import { englishBookName, KOREAN_BOOK_SET, KOREAN_BOOKS } from './bibleBooks';
import { canonicalBookName } from './bookNames';
import { resolveEnglishBookName } from './englishAbbreviations';
import { formatReferenceParts } from './passageReference';
import { readPassages } from './sermonPassages';
import type { NamedPassage } from './typedReference';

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

/** Longest English name first. @public */
export const englishBookPrefixes = (): { korean: string; english: string }[] =>
  KOREAN_BOOKS.map((book) => ({ korean: sermonSpelling(book), english: englishBookName(book) })).sort(
    (a, b) => b.english.length - a.english.length,
  );

export const bilingualBookKoreanPart = (name: string): string =>
  compactSpelling(canonicalSermonBook(name) ?? name.replace(/\s+/g, ''));

/** "요한일서 (1 John)", or "1 John (요한일서)" in English. @public */
export function formatBilingualBookName(name: string, language: string): string {
  const korean = bilingualBookKoreanPart(name);
  const english = KOREAN_BOOK_SET.has(korean) ? englishBookName(korean) : name;
  return language === 'en' ? `${english} (${korean})` : `${korean} (${english})`;
}

/** The book in the spelling of sermons. */
export type SermonReference = NamedPassage;

const asSermonReference = (passage: NamedPassage): SermonReference => ({
  ...passage,
  book: sermonSpelling(passage.book),
});

/** The reference with which a text begins. A book alone is a word like others in running text. */
export function parseReferenceText(text: string): SermonReference | null {
  const [first] = /\d/.test(text) ? readPassages(text).passages : [];
  return first && first.whole !== 'book' ? asSermonReference(first) : null;
}

/** Null also when the text goes on with another passage, which writing it anew would lose. */
export function parseSingleReference(text: string): SermonReference | null {
  if (!/\d/.test(text)) return null;
  const { passages, unread } = readPassages(text);
  const [reference, another] = passages;
  if (!reference || another || reference.whole === 'book') return null;
  // "요한복음 3장 16절 말씀은 …" is a sentence.
  return unread && (!text.includes(':') || /\d/.test(unread)) ? null : asSermonReference(reference);
}

/** The reference for display, or the text as it was written when it couldn't be read. */
export function formatParsedReference(reference: SermonReference | null, rawText = '', language = 'ko'): string {
  if (!reference) return rawText.trim();
  const book = language === 'en' ? englishBookName(compactSpelling(reference.book)) : reference.book;
  if (!reference.whole) return formatReferenceParts({ ...reference, book }, language === 'en' ? 'en' : 'ko');
  const { chapter, endChapter } = reference;
  return reference.whole === 'book' ? book : `${book} ${chapter}${endChapter ? `-${endChapter}` : ''}`;
}

/** The form in which a sermon stores its passage: "로마서 8:1, 28-30". */
export function normalizeSermonReference(text: string): string {
  const reference = parseSingleReference(text);
  // "시편 23편" says it better than "시편 23".
  const isSaidWell = reference?.whole && !/\d$/.test(text.trim());
  return formatParsedReference(isSaidWell ? null : reference, text).replace(/\s*절$/, '');
}

export const hasVerseNumber = (text: string): boolean => /:\d/.test(text);
