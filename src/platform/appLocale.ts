export type AppLocale = 'ko' | 'en';

const KEY = 'halvenmoor_app_locale';
const LEGACY_KEY = 'brindlewood_app_locale';

export function normalizeAppLocale(value: unknown): AppLocale {
  const text = String(value ?? '')
    .trim()
    .toLowerCase();
  return text === 'en' || text === 'english' || text.startsWith('en-') ? 'en' : 'ko';
}

/** The user's stored choice; null when there is none or the settings store refuses access. */
export function readStoredAppLocale(): AppLocale | null {
  try {
    let value = localStorage.getItem(KEY);
    if (!value) {
      value = localStorage.getItem(LEGACY_KEY);
      if (!value) return null;
      localStorage.setItem(KEY, value);
      localStorage.removeItem(LEGACY_KEY);
    }
    return normalizeAppLocale(value);
  } catch {
    return null;
  }
}

/** Read afresh at every call, so a change of language reaches the next text that is built. */
export const getAppLocale = (): AppLocale => readStoredAppLocale() ?? 'ko';
export const isEnglishAppLocale = () => getAppLocale() === 'en';
export const pickLocaleText = <T, U = T>(korean: T, english: U): T | U => (isEnglishAppLocale() ? english : korean);
