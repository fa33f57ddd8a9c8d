import {
  cleanVerseText,
  findKoreanWordMatches,
  isKoreanStemQuery,
  normalizeSearchText,
  tokenizeQuery,
} from '../../documents/cleanup';
import { baptismSearchVariants, CodedError, escapeRegExp, pickLocaleText, yieldToPage } from '../../platform';
import { getBibleTranslationBundle } from '../bundles/builtInBibles';
import { isCoreBibleCode, isWithheldBible } from '../bundles/coreBibles';
import { getBibleResourceBundle } from '../bundles/resourceBundles';

export interface BibleWordHit {
  book: string;
  chapter: number;
  verse: number;
  text: string;
  /** How often the verse has the word; 0 for a beginning that only matches when all blanks are left out. */
  occurrenceCount: number;
  matchKind: 'starts_with' | 'similar';
}

export interface BibleWordSearchResult {
  bibleCode: string;
  word: string;
  /** What was looked for: the word, and what Bibles with the other term for baptism have in its place. */
  terms: readonly string[];
  /** Verses that begin with the word. */
  primaryHits: BibleWordHit[];
  /** Verses that hold it, or all its words in their order. */
  similarHits: BibleWordHit[];
  /** The one list after the other. */
  hits: BibleWordHit[];
  verseCount: number;
  primaryVerseCount: number;
  similarVerseCount: number;
  occurrenceCount: number;
}

type Match = Pick<BibleWordHit, 'matchKind' | 'occurrenceCount'>;

const startsWith = (occurrenceCount: number): Match => ({ matchKind: 'starts_with', occurrenceCount });
const similar = (count: number): Match => ({ matchKind: 'similar', occurrenceCount: Math.max(1, count) });

export const hangulOnly = (text: string) => text.replace(/[^가-힣ㄱ-ㆎ]/g, '');

function holdsInOrder(text: string, words: readonly string[]): boolean {
  let end = 0;
  return words.every((word) => {
    const start = text.indexOf(word, end);
    end = start + word.length;
    return start >= 0;
  });
}

/** Korean words stand inside longer ones; others count only when they are whole. */
function wordPattern(word: string): RegExp {
  const edge = hangulOnly(word) ? '' : '\\b';
  return new RegExp(edge + escapeRegExp(word) + edge, 'gi');
}

/** Tells how a verse has a term; null when it doesn't. */
export function termFinder(term: string): (verseText: string) => Match | null {
  const query = normalizeSearchText(term);
  const words = tokenizeQuery(term);
  const letters = hangulOnly(query);
  const isStem = isKoreanStemQuery(term);
  const written = wordPattern(term.trim());
  // Punctuation may stand inside a word: "Lord's", "Beth·el".
  const firstPart = new RegExp([...(letters.charAt(0) || (words[0] ?? ''))].map(escapeRegExp).join('[\\p{P}~]*'), 'iu');
  return (verseText) => {
    // Nearly every verse ends here.
    if (!firstPart.test(verseText)) return null;
    const text = normalizeSearchText(verseText.replace(/^\s*\d+[.:)\]]/, ''));
    if (isStem) {
      const matches = findKoreanWordMatches(text, query);
      if (matches[0]) return matches[0].start ? similar(matches.length) : startsWith(1);
    } else {
      if (text.startsWith(query)) return startsWith(1);
      if (holdsInOrder(text, words)) return similar(words.length > 1 ? 1 : (verseText.match(written)?.length ?? 0));
    }
    // Korean Bibles differ in their spacing, and "기도" only looks like a syllable with a particle.
    const joined = letters.length > 1 ? hangulOnly(text).indexOf(letters) : -1;
    if (joined < 0) return null;
    return joined ? similar(1) : startsWith(0);
  };
}

async function readBible(code: string) {
  if (isWithheldBible(code)) return null;
  return isCoreBibleCode(code) ? getBibleTranslationBundle(code) : getBibleResourceBundle(code);
}

async function findHits(code: string, terms: readonly string[]): Promise<BibleWordHit[]> {
  const finders = terms.filter(normalizeSearchText).map(termFinder);
  if (!finders.length) return [];
  const bible = await readBible(code);
  if (!bible) {
    const message = pickLocaleText('이 성경은 설치되어 있지 않습니다.', 'This Bible is not installed.');
    throw new CodedError('BIBLE_NOT_INSTALLED', message);
  }
  const hits: BibleWordHit[] = [];
  for (const [book, chapters] of Object.entries(bible.books)) {
    for (const { chapter, verses } of chapters)
      for (const { verse, text } of verses) {
        const match = finders.map((find) => find(text)).find(Boolean);
        if (match) hits.push({ book, chapter, verse, text: cleanVerseText(text), ...match });
      }
    await yieldToPage();
  }
  return hits;
}

/** Every verse of a Bible that has a word, in canonical order; Korean words also with their particles. */
export async function searchBibleWord(code: string, word: string): Promise<BibleWordSearchResult> {
  const bibleCode = code.trim().toLowerCase();
  const terms = baptismSearchVariants(word.trim());
  const found = await findHits(bibleCode, terms);
  const primaryHits = found.filter(({ matchKind }) => matchKind === 'starts_with');
  const similarHits = found.filter(({ matchKind }) => matchKind === 'similar');
  return {
    bibleCode,
    word: word.trim(),
    terms,
    primaryHits,
    similarHits,
    hits: [...primaryHits, ...similarHits],
    verseCount: found.length,
    primaryVerseCount: primaryHits.length,
    similarVerseCount: similarHits.length,
    occurrenceCount: found.reduce((sum, hit) => sum + hit.occurrenceCount, 0),
  };
}
