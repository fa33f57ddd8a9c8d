import {
  cleanVerseText,
  findKoreanWordMatches,
  isKoreanStemQuery,
  normalizeSearchText,
  tokenizeQuery,
} from '../documents/cleanup';
import { baptismSearchVariants, CodedError, pickLocaleText, yieldToPage } from '../platform';
import { getBibleTranslationBundle } from './builtInBibles';
import { isCoreBibleCode, isWithheldBible } from './coreBibles';
import { getBibleResourceBundle } from './resourceBundles';

export interface BibleWordHit {
  book: string;
  chapter: number;
  verse: number;
  text: string;
}

export interface BibleWordSearchResult {
  bibleCode: string;
  /** What was looked for: the word, and what Bibles with the other term for baptism have in its place. */
  terms: readonly string[];
  /** Verses that begin with the word. */
  primaryHits: BibleWordHit[];
  /** Verses that hold it, or all its words in their order. */
  similarHits: BibleWordHit[];
}

/** Where a verse has a term; -1 when it doesn't. */
type TermFinder = (verseText: string) => number;

const hangulOnly = (text: string) => text.replace(/[^가-힣ㄱ-ㆎ]/g, '');

function holdsInOrder(text: string, words: readonly string[]): boolean {
  let end = 0;
  return words.every((word) => {
    const start = text.indexOf(word, end);
    end = start + word.length;
    return start >= 0;
  });
}

function termFinder(term: string): TermFinder {
  const query = normalizeSearchText(term);
  const words = tokenizeQuery(term);
  const letters = hangulOnly(query);
  const isStem = isKoreanStemQuery(term);
  const firstPart = letters.charAt(0) || (words[0] ?? '');
  return (verseText) => {
    // Nearly every verse ends here.
    if (!verseText.toLowerCase().includes(firstPart)) return -1;
    const text = normalizeSearchText(verseText.replace(/^\s*\d+[.:)\]]/, ''));
    if (isStem) return findKoreanWordMatches(text, query)[0]?.start ?? -1;
    const start = text.indexOf(query);
    if (start >= 0) return start;
    if (words.length > 1 && holdsInOrder(text, words)) return 1;
    // Korean Bibles differ in their spacing.
    return letters.length > 1 ? hangulOnly(text).indexOf(letters) : -1;
  };
}

async function readBible(code: string) {
  if (isWithheldBible(code)) return null;
  return isCoreBibleCode(code) ? getBibleTranslationBundle(code) : getBibleResourceBundle(code);
}

/** Every verse of a Bible that has a word, in canonical order; Korean words also with their particles. */
export async function searchBibleWord(bibleCode: string, word: string): Promise<BibleWordSearchResult> {
  const result: BibleWordSearchResult = {
    bibleCode,
    terms: baptismSearchVariants(word),
    primaryHits: [],
    similarHits: [],
  };
  const finders = result.terms.filter(normalizeSearchText).map(termFinder);
  if (!finders.length) return result;
  const bible = await readBible(bibleCode);
  if (!bible) {
    const message = pickLocaleText('이 성경은 설치되어 있지 않습니다.', 'This Bible is not installed.');
    throw new CodedError('BIBLE_NOT_INSTALLED', message);
  }
  for (const [book, chapters] of Object.entries(bible.books)) {
    for (const { chapter, verses } of chapters)
      for (const { verse, text } of verses) {
        const start = finders.map((find) => find(text)).find((found) => found >= 0);
        if (start === undefined) continue;
        const hits = start === 0 ? result.primaryHits : result.similarHits;
        hits.push({ book, chapter, verse, text: cleanVerseText(text) });
      }
    await yieldToPage();
  }
  return result;
}
