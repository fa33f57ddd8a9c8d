import { textDirection } from '../platform';
import { isRtlLanguage, toTwoLetterLanguageCode, type VersionPassage } from '../scripture';

/** Languages have too many codes to list, but the letters of a text tell which way it runs. */
function runsToTheLeft({ verses }: VersionPassage, lang: string): boolean {
  const sample = verses
    .slice(0, 3)
    .map(({ text }) => text)
    .join('');
  return sample ? textDirection(sample) === 'rtl' : isRtlLanguage(lang);
}

const ORIGINAL_LANGUAGES = { he: 'he', gr: 'grc' } as const;

/** The language marks of a passage: they choose its face, its line breaks and its direction. */
export function passageLanguage(passage: VersionPassage, language = '') {
  const { originalLang } = passage;
  const lang = originalLang ? ORIGINAL_LANGUAGES[originalLang] : toTwoLetterLanguageCode(language);
  return { lang: lang || undefined, dir: runsToTheLeft(passage, lang) ? 'rtl' : undefined };
}
