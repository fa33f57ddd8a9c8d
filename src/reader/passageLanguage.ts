import { isRtlLanguage, toTwoLetterLanguageCode, type VersionPassage } from '../scripture';

const RTL_LETTERS =
  /[\p{Script=Arabic}\p{Script=Hebrew}\p{Script=Syriac}\p{Script=Thaana}\p{Script=Nko}\p{Script=Adlam}]/gu;

/** Languages have too many codes to list, but the letters of a text tell which way it runs. */
function runsToTheLeft({ verses }: VersionPassage, lang: string): boolean {
  const sample = verses
    .slice(0, 3)
    .map(({ text }) => text)
    .join('');
  if (!sample) return isRtlLanguage(lang);
  return (sample.match(RTL_LETTERS)?.length ?? 0) * 2 > (sample.match(/\p{L}/gu)?.length ?? 0);
}

const ORIGINAL_LANGUAGES = { he: 'he', gr: 'grc' } as const;

/** The language marks of a passage: they choose its face, its line breaks and its direction. */
export function passageLanguage(passage: VersionPassage, language = '') {
  const { originalLang } = passage;
  const lang = originalLang ? ORIGINAL_LANGUAGES[originalLang] : toTwoLetterLanguageCode(language);
  return { lang: lang || undefined, dir: runsToTheLeft(passage, lang) ? 'rtl' : undefined };
}
