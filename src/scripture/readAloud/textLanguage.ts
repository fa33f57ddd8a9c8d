import type { AppLocale } from '../../platform';
import {
  languageDisplayName,
  regionDisplayName,
  type SpeechLanguageSlot,
  speechLanguageSlot,
  speechLocaleTag,
} from '../catalog/languageNames';
import {
  collectCountriesForLanguage,
  formatBibleLanguageRegionGroup,
  languageGroupKey,
} from '../catalog/languageRegions';
import { countScripts, scriptShares, type TextScript } from './textScripts';

type Confidence = 'high' | 'medium' | 'low';

export interface SpokenLanguage {
  code: string;
  confidence: Confidence;
}

/** The first script whose share of the letters is above its bar decides. */
const LANGUAGE_OF_SCRIPT: readonly [TextScript, number, string, Confidence][] = [
  ['hebrew', 0.12, 'he', 'high'],
  ['greek', 0.12, 'grc', 'high'],
  ['hangul', 0.08, 'ko', 'high'],
  ['arabic', 0.12, 'ar', 'high'],
  ['cyrillic', 0.12, 'ru', 'medium'],
  ['japanese', 0.02, 'ja', 'medium'],
  ['cjk', 0.12, 'zh', 'medium'],
  ['latin', 0.4, 'en', 'low'],
];

export function guessTextLanguage(text: string): SpokenLanguage | null {
  const counts = [...countScripts(text).values()];
  const letters = counts.reduce((sum, count) => sum + count, 0);
  const share = scriptShares(text, letters);
  const most = Math.max(...counts) / letters;
  // A sentence that explains a Greek word isn't Greek.
  const isQuoted = (script: TextScript) => (script === 'hebrew' || script === 'greek') && share(script) < most;
  const found = LANGUAGE_OF_SCRIPT.find(([script, bar]) => share(script) > bar && !isQuoted(script));
  return found ? { code: found[2], confidence: found[3] } : null;
}

/** The language of a text, for speaking it and for naming it on screen. */
export interface TextLanguageHint {
  languageCode: string;
  languageLabel: string;
  countryCodes: string[];
  countryDisplay: string;
  regionLine: string;
  detectedFrom: 'metadata' | 'text' | 'both';
  suggestedTtsLang: SpeechLanguageSlot;
  ttsBcp47: string;
  confidence: Confidence;
}

type Decision = Pick<TextLanguageHint, 'languageCode' | 'detectedFrom' | 'confidence'>;

function decideLanguage(guess: SpokenLanguage | null, declared: string, preferTextScript: boolean): Decision {
  const fromText = (languageCode: string): Decision => ({
    languageCode,
    detectedFrom: 'text',
    confidence: guess?.confidence ?? 'low',
  });
  if (!declared) return fromText(guess?.code ?? 'en');
  if (!guess) return { languageCode: declared, detectedFrom: 'metadata', confidence: 'low' };
  if (languageGroupKey(guess.code) === languageGroupKey(declared)) {
    return { languageCode: declared, detectedFrom: 'both', confidence: 'high' };
  }
  if (preferTextScript || guess.confidence === 'high') return fromText(guess.code);
  return { languageCode: declared, detectedFrom: 'metadata', confidence: 'medium' };
}

/** Weighs the language that a source declares against the letters of the text. */
export function resolveTextLanguageHint(
  text: string,
  declaredLanguage?: string | null,
  uiLocale: AppLocale = 'ko',
  { preferTextScript = false }: { preferTextScript?: boolean } = {},
): TextLanguageHint {
  const decision = decideLanguage(guessTextLanguage(text), (declaredLanguage ?? '').trim(), preferTextScript);
  const { languageCode } = decision;
  const countryCodes = collectCountriesForLanguage(languageCode);
  return {
    ...decision,
    languageLabel: languageDisplayName(languageCode, uiLocale),
    countryCodes,
    countryDisplay: countryCodes.map((country) => regionDisplayName(country, uiLocale)).join(', '),
    regionLine: formatBibleLanguageRegionGroup(languageCode, uiLocale),
    suggestedTtsLang: speechLanguageSlot(languageCode),
    ttsBcp47: speechLocaleTag(languageCode),
  };
}

export const resolveTextLanguageHintFromScript = (
  text: string,
  declaredLanguage?: string | null,
  uiLocale?: AppLocale,
): TextLanguageHint => resolveTextLanguageHint(text, declaredLanguage, uiLocale, { preferTextScript: true });

export const suggestSpeechLanguage = (
  text: string,
  declaredLanguage?: string | null,
  options?: { preferTextScript?: boolean },
): SpeechLanguageSlot =>
  text.trim() ? resolveTextLanguageHint(text, declaredLanguage, 'ko', options).suggestedTtsLang : 'en';
