import { type AppLocale, useI18n } from '../../platform';
import { HELP_CONTENT } from './content';
import { contentInLanguage, type InOneLanguage } from './content/both';

export type HelpContent = InOneLanguage<typeof HELP_CONTENT>;

const built = new Map<AppLocale, HelpContent>();

export function selectHelpContent(locale: AppLocale): HelpContent {
  const content = built.get(locale) ?? contentInLanguage(HELP_CONTENT, locale);
  built.set(locale, content);
  return content;
}

export const useHelpContent = (): HelpContent => selectHelpContent(useI18n().locale);
