import { isRtlLanguage, toTwoLetterLanguageCode, type VersionPassage } from '../scripture';

const ORIGINAL_LANGUAGES = { he: 'he', gr: 'grc' } as const;

/** The language marks of a passage: they choose its face, its line breaks and its direction. */
export function passageLanguage({ originalLang }: VersionPassage, language = '') {
  const lang = originalLang ? ORIGINAL_LANGUAGES[originalLang] : toTwoLetterLanguageCode(language);
  return { lang: lang || undefined, dir: isRtlLanguage(lang) ? 'rtl' : undefined };
}
