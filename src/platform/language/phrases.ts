import { uiPhraseMap } from '../../i18n';
import { isEnglishAppLocale } from './appLocale';

/** A Korean phrase written in place, in the user's language; one without an English row stays Korean. */
export const localizePhrase = (phrase: string): string =>
  isEnglishAppLocale() && Object.hasOwn(uiPhraseMap, phrase) ? (uiPhraseMap[phrase] as string) : phrase;
