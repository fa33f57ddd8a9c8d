import { isPlainObject, jsonReader, storedValue } from '../../platform';

export interface DictationSettings {
  language: 'ko' | 'en';
  /** The language tag to listen for, when it was chosen by hand. */
  recognitionLocale: string;
  languageManual: boolean;
  /** 0 to 100: how soft a voice may be. */
  micSensitivity: number;
}

/** The recognition locale that follows what is heard. */
export const DICTATION_AUTO_LOCALE = 'auto';

const recognitionLocaleForLanguage = (language: unknown): string => (language === 'en' ? 'en-US' : 'ko-KR');

const DEFAULT_SENSITIVITY = 65;

function clampMicSensitivity(value: unknown): number {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number)
    ? Math.min(100, Math.max(0, Math.round(number)))
    : DEFAULT_SENSITIVITY;
}

const stored = storedValue<DictationSettings>({
  key: 'olvex_stt_settings',
  legacyKeys: ['olvex_whisper_stt_settings'],
  read: jsonReader((value) => {
    if (!isPlainObject(value)) return undefined;
    const { language, recognitionLocale, languageManual, micSensitivity } = value;
    const chosen = typeof recognitionLocale === 'string' ? recognitionLocale.trim() : '';
    return {
      language: language === 'en' ? 'en' : 'ko',
      recognitionLocale: chosen || recognitionLocaleForLanguage(language),
      languageManual: languageManual === true,
      micSensitivity: clampMicSensitivity(micSensitivity),
    };
  }),
  write: JSON.stringify,
  fallback: {
    language: 'ko',
    recognitionLocale: recognitionLocaleForLanguage('ko'),
    languageManual: false,
    micSensitivity: DEFAULT_SENSITIVITY,
  },
});

export const readVoiceInputSettings = (): DictationSettings => stored.get();

/** Changes some of the settings, for the next dictation. False when the browser refused to keep them. */
export const saveVoiceInputSettings = (patch: Partial<DictationSettings>): boolean =>
  stored.set({ ...stored.get(), ...patch });

export interface MicOptions {
  noiseSuppression: boolean;
  /** How much louder a voice is taken at least, and at most. */
  gainBoost: number;
  softwareAgcMaxGain: number;
}

/** Who speaks softly would be taken for noise. */
export const micOptionsForSensitivity = (sensitivity: number): MicOptions => ({
  noiseSuppression: sensitivity < 80,
  gainBoost: 1 + 0.03 * sensitivity,
  softwareAgcMaxGain: 6 + 0.08 * sensitivity,
});

/** Below this level nobody is heard. */
export const micSilenceThreshold = (sensitivity: number): number => 0.008 - 0.00007 * sensitivity;

const FULL_TAGS: Record<string, string> = {
  ko: 'ko-KR',
  en: 'en-US',
  ja: 'ja-JP',
  zh: 'zh-CN',
  pt: 'pt-BR',
  es: 'es-ES',
  fr: 'fr-FR',
  de: 'de-DE',
};

/** Recognisers want a region, too: "ko" and "KO" are "ko-KR". */
export function normalizeLanguageTag(tag: string): string {
  const [language = '', ...region] = tag.trim().replaceAll('_', '-').split('-');
  if (region.length) return [language.toLowerCase(), ...region].join('-');
  return FULL_TAGS[language.toLowerCase() || 'en'] ?? language;
}

/** Listens for this language from now on, or for whatever is spoken. */
export function saveRecognitionLanguage(tag: string): boolean {
  if (tag === DICTATION_AUTO_LOCALE) return saveVoiceInputSettings({ languageManual: false });
  const recognitionLocale = normalizeLanguageTag(tag);
  const language = recognitionLocale.startsWith('ko') ? 'ko' : 'en';
  return saveVoiceInputSettings({ languageManual: true, recognitionLocale, language });
}

/** The language tag to listen for, or `DICTATION_AUTO_LOCALE`. */
export function resolveRecognitionLanguage(): string {
  const { languageManual, recognitionLocale } = readVoiceInputSettings();
  const locale = languageManual ? normalizeLanguageTag(recognitionLocale) : DICTATION_AUTO_LOCALE;
  return locale.toLowerCase() === DICTATION_AUTO_LOCALE ? DICTATION_AUTO_LOCALE : locale;
}

const detectedLocale = storedValue<string>({
  key: 'halvenmoor_stt_last_locale',
  read: (text) => text && normalizeLanguageTag(text),
  fallback: '',
  store: () => sessionStorage,
});
/** The language that was heard last, until the window closes; empty when none was. */
export const lastDetectedLocale = (): string => detectedLocale.get();
export const rememberDetectedLocale = (locale: string): boolean => detectedLocale.set(locale);

const SCRIPTS: readonly [locale: string, letters: RegExp][] = [
  ['ko-KR', /\p{Script=Hangul}/gu],
  ['ja-JP', /[\p{Script=Hiragana}\p{Script=Katakana}]/gu],
  ['zh-CN', /\p{Script=Han}/gu],
  ['ar-SA', /\p{Script=Arabic}/gu],
  ['ru-RU', /\p{Script=Cyrillic}/gu],
  ['en-US', /\p{Script=Latin}/gu],
];

/** The language that most letters belong to; null when too little tells. */
export function guessLocaleFromScript(text: string): string | null {
  const letters = text.replace(/\s+/g, '');
  const counts = SCRIPTS.map(([locale, script]) => ({ locale, count: letters.match(script)?.length ?? 0 }));
  const isJapanese = counts.some(({ locale, count }) => locale === 'ja-JP' && count > 0);
  const [most] = counts.filter(({ locale }) => !(isJapanese && locale === 'zh-CN')).sort((a, b) => b.count - a.count);
  return most && most.count >= 2 && most.count >= 0.35 * letters.length ? most.locale : null;
}
