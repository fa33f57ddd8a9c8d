import { isPlainObject, jsonReader, storedValue } from '../../platform';

export interface DictationSettings {
  /** The language to listen for; null follows what is heard. */
  locale: string | null;
  /** 0 to 100: how soft a voice may be. */
  micSensitivity: number;
}

const DEFAULT_SENSITIVITY = 65;

function readSensitivity(value: unknown): number {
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
    const chosen = String(recognitionLocale ?? '').trim() || (language === 'en' ? 'en-US' : 'ko-KR');
    return {
      locale: languageManual === true && chosen.toLowerCase() !== 'auto' ? chosen : null,
      micSensitivity: readSensitivity(micSensitivity),
    };
  }),
  fallback: { locale: null, micSensitivity: DEFAULT_SENSITIVITY },
});

export const readVoiceInputSettings = (): DictationSettings => stored.get();

/** The language that was heard last, until the window closes. */
export const lastDetectedLocale = storedValue<string>({
  key: 'halvenmoor_stt_last_locale',
  read: (text) => text || undefined,
  fallback: '',
  store: () => sessionStorage,
});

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
