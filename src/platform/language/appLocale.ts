import { inBackground } from '../async';
import { loadPhonePlugin } from '../phone/phoneShell';

export type AppLocale = 'ko' | 'en';

export const APP_LOCALE_KEY = 'halvenmoor_app_locale';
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
    let value = localStorage.getItem(APP_LOCALE_KEY);
    if (!value) {
      value = localStorage.getItem(LEGACY_KEY);
      if (!value) return null;
      localStorage.setItem(APP_LOCALE_KEY, value);
      localStorage.removeItem(LEGACY_KEY);
    }
    return normalizeAppLocale(value);
  } catch {
    return null;
  }
}

/** A refused store is no error: the choice then holds until the window closes. */
export function storeAppLocale(locale: AppLocale): void {
  try {
    localStorage.setItem(APP_LOCALE_KEY, locale);
  } catch {}
}

/** Lets the phone's native side speak the same language. */
export const storeAppLocaleInPhonePreferences = (locale: AppLocale): void =>
  inBackground('phone language', () => loadPhonePlugin('Preferences')?.set({ key: APP_LOCALE_KEY, value: locale }));

let localeOfPage: AppLocale = 'ko';

/** English on either side wins, since Korean is also what an untouched setting reads as. */
export const mergeAppLocale = (stored: AppLocale | null, fromSettings: unknown): AppLocale =>
  normalizeAppLocale(fromSettings) === 'en' ? 'en' : (stored ?? localeOfPage);

/** For a worker, which has no settings store, and for a page that has lost its own. */
export function adoptLocaleOfPage(locale: AppLocale): void {
  localeOfPage = locale;
}

/** Read afresh at every call, so a change of language reaches the next text that is built. */
export const getAppLocale = (): AppLocale => readStoredAppLocale() ?? localeOfPage;
export const isEnglishAppLocale = () => getAppLocale() === 'en';
export const pickLocaleText = <T, U = T>(korean: T, english: U): T | U => (isEnglishAppLocale() ? english : korean);
