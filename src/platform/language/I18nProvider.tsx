import { cloneElement, isValidElement, type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { appTexts } from '../../i18n';
import { scheduleDeferredStartup } from '../runtime/deferredStartup';
import {
  type AppLocale,
  getAppLocale,
  mergeAppLocale,
  normalizeAppLocale,
  readStoredAppLocale,
  storeAppLocale,
  storeAppLocaleInPhonePreferences,
} from './appLocale';
import { applyUiDocumentLang, catalogLanguageFor, isFurtherLanguage, writeUiLanguageMode } from './uiLanguageMode';
import { I18nContext } from './useI18n';

/** The settings record, which takes the language along to other devices. */
export interface LocaleSettings {
  getSettings(): Promise<{ appLocale?: unknown }>;
  saveSettings(change: { appLocale: AppLocale }): Promise<unknown>;
}

interface I18nProviderProps {
  settings?: LocaleSettings;
  children: ReactNode;
}

/** New elements make everything below render again, so texts that were picked without the context change too. */
function afresh(node: ReactNode): ReactNode {
  if (Array.isArray(node)) return node.map(afresh);
  if (!isValidElement<{ children?: ReactNode }>(node)) return node;
  const { children } = node.props;
  return cloneElement(node, undefined, ...(Array.isArray(children) ? children : [children]).map(afresh));
}

/** Owns the app's language; stands once at the top of every window. */
export function I18nProvider({ settings, children }: I18nProviderProps) {
  const [locale, showLocale] = useState(() => {
    const first = getAppLocale();
    // Before any screen starts the catalogs, or they would go by the browser's languages.
    writeUiLanguageMode(catalogLanguageFor(first));
    return first;
  });
  // Counts the user's choices, so that a slow answer of the settings can't undo a newer one.
  const choices = useRef(0);

  const choose = useCallback((next: AppLocale) => {
    storeAppLocale(next);
    showLocale(next);
  }, []);

  const saveToSettings = useCallback(
    async (appLocale: AppLocale) => {
      try {
        await settings?.saveSettings({ appLocale });
      } catch (error) {
        console.warn('[i18n] The language was not saved with the settings', error);
      }
    },
    [settings],
  );

  const setLocale = useCallback(
    async (next: AppLocale, persist = true) => {
      choices.current += 1;
      choose(next);
      if (persist) await saveToSettings(next);
    },
    [choose, saveToSettings],
  );

  const refreshLocale = useCallback(async () => {
    const stored = readStoredAppLocale();
    const asked = choices.current;
    const record = await settings?.getSettings().catch(() => null);
    if (choices.current !== asked) return;
    if (!record) {
      if (stored) choose(stored);
      return;
    }
    choose(mergeAppLocale(stored, record.appLocale));
    if (stored === 'en' && normalizeAppLocale(record.appLocale) === 'ko') await saveToSettings('en');
  }, [settings, choose, saveToSettings]);

  useEffect(() => void refreshLocale(), [refreshLocale]);

  useEffect(() => {
    applyUiDocumentLang(catalogLanguageFor(locale));
    document.body.lang = locale;
    document.body.dir = 'ltr';
    storeAppLocaleInPhonePreferences(locale);
  }, [locale]);

  // The catalogs follow the app's language; they load once the first screen stands. Korean and English don't wait for it.
  useEffect(() => {
    let current = true;
    scheduleDeferredStartup(
      async () => {
        if (!current) return;
        const { setUiLanguageMode } = await import('./catalogI18n');
        // Asked only now: the user may have picked another one meanwhile.
        if (current) await setUiLanguageMode(catalogLanguageFor(locale));
      },
      isFurtherLanguage(catalogLanguageFor(locale)) ? 200 : undefined,
    );
    return () => {
      current = false;
    };
  }, [locale]);

  const value = useMemo(
    () => ({ locale, t: appTexts(locale), setLocale, refreshLocale }),
    [locale, setLocale, refreshLocale],
  );
  return afresh(<I18nContext value={value}>{children}</I18nContext>);
}
