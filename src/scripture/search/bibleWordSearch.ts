import {
  cleanVerseText,
  findKoreanWordMatches,
  isKoreanStemQuery,
  KOREAN_PARTICLES,
  normalizeSearchText,
  particleFitsStem,
  withoutAccents,
  withoutPunctuation,
} from '../../documents/cleanup';
import { baptismSearchVariants, CodedError, escapeRegExp, pickLocaleText, yieldToPage } from '../../platform';
import { getBibleTranslationBundle } from '../bundles/builtInBibles';
import { isCoreBibleCode, isWithheldBible } from '../bundles/coreBibles';
import { getBibleResourceBundle } from '../bundles/resourceBundles';
import { withoutStrongs } from '../bundles/verseMarkup';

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

export const hangulOnly = (text: string) => text.replace(/[^가-힣ㄱ-ㆎ]/g, '');

/** The form in which texts and queries are compared: "Beth-el" is Bethel, and "the LORD's" has the word Lord. */
const foldText = (text: string) => normalizeSearchText(foldWords(text));
const foldWords = (text: string) =>
  withoutAccents(text)
    .replace(/[-‐‑](?=\p{L})/gu, '')
    .replace(/['’]/g, ' ');
const VERSE_NUMBER = /(?<=^|\t)\s*\d+[.:)\]]/g;

/** The same for many verses at once, each behind a tab in a line of its own. */
export const foldLines = (lines: string): string =>
  withoutPunctuation(foldWords(lines.replace(VERSE_NUMBER, '')))
    // Each blank replaced by itself would take ten times as long.
    .replace(/[^\S\n\t ]/g, ' ')
    .replace(/ {2,}/g, ' ')
    .toLowerCase();

export const foldedWords = (query: string): string[] => foldText(query).split(' ').filter(Boolean);

/** How a verse has what was typed, from best to worst. */
export enum MatchRank {
  /** Word for word. */
  phrase,
  /** In this order, each word with particles of its own, or as an old Bible has it: "하나님의 나라" for "하나님 나라". */
  order,
  /** All its words, anywhere. */
  words,
  /** Its letters, with other blanks or inside of other words. */
  letters,
}

export interface VerseMatch {
  rank: MatchRank;
  matchKind: BibleWordHit['matchKind'];
  occurrenceCount: number;
}

const PARTICLES = `(?:${KOREAN_PARTICLES.join('|')})*`;
const isHangul = (word: string) => /^[가-힣]/.test(word);
/** "다윗과" asks for 다윗, whatever particle a verse gives him. */
export function withoutParticle(word: string): string {
  const [, stem = '', particle = ''] = /^([가-힣]{2,})([와과을를은는이가의])$/.exec(word) ?? [];
  return stem && particleFitsStem(stem, particle) ? stem : word;
}
/** As a pattern: Bibles differ in "neighbour", "for ever" and "burnt-offering". An apostrophe's "king s" stays apart. */
const anySpelling = (words: string): string =>
  escapeRegExp(words)
    .replace(/(?<=\p{Script=Latin}{3}) (?=\p{Script=Latin}{3})/gu, ' ?')
    .replace(/\b(?:for(?=ever\b)|every(?=one\b)|to(?=(?:day|night|morrow)\b))/g, '$& ?')
    .replace(/(?<=[a-z]{3})ou?r/g, 'ou?r');
/** Also the words that an old Bible has for them: "thy", "thyself", "endureth". */
export const anyAge = (words: string): string =>
  anySpelling(words)
    .replace(/\byour(?=(?:self)?\b)/g, '(?:your|thy|thine)')
    .replace(/\byou\b/g, '(?:you|thee|thou)')
    .replace(/(?<=[a-z]{2}[^\W\disu])s\b/g, '(?:s|e?th)');
const NO_LETTER_BEFORE = String.raw`(?<![\p{L}\p{N}])`;
const NO_LETTER_AFTER = String.raw`(?![\p{L}\p{N}])`;
/** Korean endings are written onto their word; a single syllable may only have particles. */
const wordEnd = (word: string) =>
  !isHangul(word) ? NO_LETTER_AFTER : word.length > 1 ? '' : PARTICLES + NO_LETTER_AFTER;

/** Tells how a verse has a term; null when it doesn't. */
export function termFinder(term: string): (verseText: string) => VerseMatch | null {
  const find = foldedTermFinder(term);
  const [first = ''] = foldedWords(term);
  // Punctuation may stand inside a word: "Lord's", "Beth·el".
  const firstPart = new RegExp(
    anyAge(hangulOnly(first).charAt(0) || first).replace(/[\p{L}\p{N}](?!\?)/gu, '$&[\\p{P}~]*'),
    'iu',
  );
  return (written) => {
    const text = withoutAccents(written);
    // Nearly every verse ends here.
    return firstPart.test(text) ? find(foldText(text.replace(VERSE_NUMBER, ''))) : null;
  };
}

/** The same for a text that is folded already. */
export function foldedTermFinder(term: string): (text: string) => VerseMatch | null {
  const words = foldedWords(term);
  const query = words.join(' ');
  const letters = hangulOnly(query);
  const isStem = isKoreanStemQuery(term);
  const pattern = (source: string) => new RegExp(source, 'gu');
  const [last = ''] = words.slice(-1);
  const isOneWord = words.length === 1;
  const phrase = pattern(
    (isOneWord && letters && !isStem ? '' : NO_LETTER_BEFORE) + anySpelling(query) + (letters ? '' : wordEnd(last)),
  );
  const inOrder = pattern(
    NO_LETTER_BEFORE + (letters ? words.map(escapeRegExp).join(`${PARTICLES} `) : anyAge(query) + wordEnd(last)),
  );
  const asWords = words.map(withoutParticle).map((word) => pattern(NO_LETTER_BEFORE + anyAge(word) + wordEnd(word)));

  const match = (rank: MatchRank, at: number, occurrenceCount: number): VerseMatch => ({
    rank,
    occurrenceCount,
    matchKind: at ? 'similar' : 'starts_with',
  });
  return (text) => {
    if (isStem) {
      const matches = findKoreanWordMatches(text, query);
      if (matches[0]) return match(MatchRank.phrase, matches[0].start, matches[0].start ? matches.length : 1);
    }
    // "기도" only looks like a syllable with a particle: "기도하라" has it too.
    if (!isStem || letters.length > 1) {
      const at = text.search(phrase);
      if (at >= 0) return match(MatchRank.phrase, at, at && isOneWord ? (text.match(phrase)?.length ?? 1) : 1);
      if (!isOneWord && text.search(inOrder) >= 0) return match(MatchRank.order, 1, 1);
      if (!isOneWord && asWords.every((word) => text.search(word) >= 0)) return match(MatchRank.words, 1, 1);
    }
    // Korean Bibles differ in their spacing.
    const joined = letters.length > 1 ? hangulOnly(text).indexOf(letters) : letters ? -1 : text.indexOf(query);
    return joined < 0 ? null : match(MatchRank.letters, joined, Number(joined > 0));
  };
}

export async function readBible(code: string) {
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
      for (const { verse, text: written } of verses) {
        const text = withoutStrongs(written);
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
