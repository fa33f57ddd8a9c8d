import { containsHangul, toNfc } from '../../platform';

export interface LanguageGuess {
  languageCode: string;
  confidence: 'high' | 'medium';
  reason: string;
}

export interface LanguageClues {
  conversionProfile?: { id: string; languageCode?: string } | null;
  fileNames?: readonly string[];
  folderLabel?: string;
  title?: string;
  sampleText?: string;
}

const KOREAN_TRANSLATION_TITLE_HINTS = /개역개정|개역한글|우리말|쉬운성경|공동번역|새번역|현대인의|성경전서/;

export function hangulRatio(text: string): number {
  const letters = text.slice(0, 8000).replace(/\s/g, '');
  return (letters.match(/[\uAC00-\uD7AF\u1100-\u11FF]/g)?.length ?? 0) / (letters.length || 1);
}

/** Tells Korean from everything else; null for all other languages. */
export function guessModuleLanguage({
  conversionProfile: profile,
  fileNames = [],
  folderLabel,
  title,
  sampleText = '',
}: LanguageClues): LanguageGuess | null {
  if (profile?.languageCode)
    return { languageCode: profile.languageCode, confidence: 'high', reason: `txt_profile:${profile.id}` };
  const names = toNfc([folderLabel, title, ...fileNames].join(' '));
  if (KOREAN_TRANSLATION_TITLE_HINTS.test(names))
    return { languageCode: 'ko', confidence: 'high', reason: 'korean_translation_title' };
  if (containsHangul(names)) return { languageCode: 'ko', confidence: 'medium', reason: 'hangul_in_path' };
  return hangulRatio(sampleText) > 0.08
    ? { languageCode: 'ko', confidence: 'high', reason: 'hangul_in_content' }
    : null;
}

/** The usual code for a language that nobody named. */
export const UNKNOWN_LANGUAGE = 'und';

/** No English goes on so long without these words. */
const ENGLISH = /\b(?:the|and)\b/i;
const LONG_ENOUGH = 200;

/** What a text that isn't Korean is in, if it can't be English: as its file says, or unknown. */
export function foreignLanguage(text: string, named?: string): string | undefined {
  if (ENGLISH.test(text)) return undefined;
  if (named && !/^(?:en|ko)\b/.test(named)) return named;
  const foreign = text.match(/[^\P{L}A-Za-z]/gu)?.length ?? 0;
  return text.length > LONG_ENOUGH || foreign * 10 > text.length ? UNKNOWN_LANGUAGE : undefined;
}

const USUAL_CODES = new Map(Object.entries({ kr: 'ko', kor: 'ko', eng: 'en', heb: 'he', ell: 'el', gre: 'el' }));

export function normalizeImportLanguageCode(
  given: string | null | undefined,
  { koreanContent = false } = {},
): string | null {
  const code = given?.trim().toLowerCase() ?? '';
  // Konkani and Kannada stand next to Korean in lists of languages, and get picked by mistake.
  if (koreanContent && ['', 'kok', 'kn'].includes(code)) return 'ko';
  return USUAL_CODES.get(code) ?? (code || null);
}
