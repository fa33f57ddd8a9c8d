import { createContext, useContext } from 'react';
import { appTexts, type Texts, type TextTable } from '../../i18n';
import { type AppLocale, getAppLocale } from './appLocale';

export interface I18nContextValue {
  locale: AppLocale;
  /** The frame's texts in the current language; a screen takes its own table with `useTexts`. */
  t: ReturnType<typeof appTexts>;
  /** `persist` false: the caller saves the whole settings record itself. */
  setLocale(locale: AppLocale, persist?: boolean): Promise<void>;
  refreshLocale(): Promise<void>;
}

export const I18nContext = createContext<I18nContextValue | null>(null);

export function useI18n(): I18nContextValue {
  const value = useContext(I18nContext);
  if (!value) throw new Error('useI18n must be used within I18nProvider');
  return value;
}

/** A screen's own texts in the current language. */
export const useTexts = <Tree>(table: TextTable<Tree>): Texts<Tree> => table(useI18n().locale);

/** The same outside of components: services, error screens. */
export const pickTexts = <Tree>(table: TextTable<Tree>): Texts<Tree> => table(getAppLocale());

export const getCommonTexts = () => pickTexts(appTexts).common;
export const imageSaveFailedText = (): string => getCommonTexts().imageSaveFailed;
