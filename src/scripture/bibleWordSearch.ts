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
  /** How often the verse has the word; 0 for a beginning that only matches when all blanks are left out. */
  occurrenceCount: number;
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

/** Where a verse has a term, and how often; null when it doesn't. */
type TermFinder = (verseText: string) => { start: number; count: number } | null;

const hangulOnly = (text: string) => text.replace(/[^가-힣ㄱ-ㆎ]/g, '');

function holdsInOrder(text: string, words: readonly string[]): boolean {
  let end = 0;
  return words.every((word) => {
    const start = text.indexOf(word, end);
    end = start + word.length;
    return start >= 0;
  });
}

/** Korean words stand inside longer ones; others count only when they are whole. */
function countWord(text: string, word: string): number {
  if (word.includes(' ')) return 1;
  const places = hangulOnly(word)
    ? text.split(word).length - 1
    : text.split(/\W+/).filter((one) => one === word).length;
  return Math.max(1, places);
}

function termFinder(term: string): TermFinder {
  const query = normalizeSearchText(term);
  const words = tokenizeQuery(term);
  const letters = hangulOnly(query);
  const isStem = isKoreanStemQuery(term);
  const firstPart = letters.charAt(0) || (words[0] ?? '');
  return (verseText) => {
    // Nearly every verse ends here.
    if (!verseText.toLowerCase().includes(firstPart)) return null;
    const text = normalizeSearchText(verseText.replace(/^\s*\d+[.:)\]]/, ''));
    if (isStem) {
      const matches = findKoreanWordMatches(text, query);
      return matches[0] ? { start: matches[0].start, count: matches[0].start ? matches.length : 1 } : null;
    }
    const start = text.indexOf(query);
    if (start >= 0) return { start, count: start ? countWord(text, query) : 1 };
    if (words.length > 1 && holdsInOrder(text, words)) return { start: 1, count: 1 };
    // Korean Bibles differ in their spacing.
    const joined = letters.length > 1 ? hangulOnly(text).indexOf(letters) : -1;
    return joined < 0 ? null : { start: joined, count: joined ? 1 : 0 };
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
        const found = finders.map((find) => find(text)).find(Boolean);
        if (!found) continue;
        const hits = found.start === 0 ? result.primaryHits : result.similarHits;
        hits.push({ book, chapter, verse, text: cleanVerseText(text), occurrenceCount: found.count });
      }
    await yieldToPage();
  }
  return result;
}
