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
