/*
 * Works out how a Hebrew or Greek word is to be shown: its language, lemma, transliteration, and
 * the language tag, direction and classes for the markup. Language comes from a label, sample
 * letters, an entry or the letter of a number, and the display helpers take the result, including
 * null for unknown.
 */
import { classNames } from '../../platform';
import { type OriginalLanguage, pickPrimaryLemma, type StrongsEntry } from './strongsNumber';

/** A word of the Hebrew or Greek text. Prefixes and some particles have no number. */
export interface TaggedWord {
  readonly word: string;
  readonly strong?: string;
  readonly morph?: string;
  readonly gloss?: string;
  readonly transliteration?: string;
}

type Entry = StrongsEntry | null | undefined;
type Language = OriginalLanguage | null | undefined;

/** The label wins over the sample. */
export function detectOriginalLanguage(label?: string | null, sample = ''): OriginalLanguage | null {
  // A label with "히브리" gives Hebrew even if the sample is Greek. The sample decides only when the
  // label names neither language.
  if (/hebrew|히브리/i.test(label ?? '')) return 'hebrew';
  if (/greek|헬라/i.test(label ?? '')) return 'greek';
  if (/[\u0590-\u05ff]/.test(sample)) return 'hebrew';
  // Words such as ὁ and ἡ are made of accented letters alone.
  return /[\u0370-\u03ff\u1f00-\u1fff]/.test(sample) ? 'greek' : null;
}

export function resolveEntryLanguage(strong: string | undefined, entry?: Entry): OriginalLanguage | null {
  const letter = strong?.trim()[0]?.toUpperCase();
  // The entry's own language comes first; without it " g26" is trimmed and raised to "G", hence
  // Greek. Any other first letter gives null.
  return entry?.lang || (letter === 'G' ? 'greek' : letter === 'H' ? 'hebrew' : null);
}

/**
 * An empty transliteration on the word also falls through to the entry's, which ?? would not do.
 */
export const resolveWordTransliteration = (word: TaggedWord, entry: Entry): string =>
  (word.transliteration || entry?.transliteration || '').trim();

export const resolveDisplayLemma = (word: TaggedWord, entry: Entry): string =>
  pickPrimaryLemma(entry?.word) || word.word.trim();

/**
 * Undefined for an unknown language lets the attribute be left out.
 */
export const originalLanguageTag = (language: Language) =>
  language ? { hebrew: 'he', greek: 'el' }[language] : undefined;

export const originalTextDirection = (language: Language) => (language === 'hebrew' ? 'rtl' : undefined);

/**
 * The popover option changes only the Hebrew class; Greek has the same one in both places.
 */
export const originalWordClassName = (language: Language, options: { size?: 'hero'; popover?: boolean } = {}): string =>
  classNames(
    'kv-original-word-display',
    options.size === 'hero' && 'kv-original-word-hero',
    language === 'greek' && 'original-script-greek',
    language === 'hebrew' && (options.popover ? 'original-script-hebrew-word' : 'original-script-hebrew'),
  );
