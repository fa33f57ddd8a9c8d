import { getAppLocale } from '../../platform';

/** Words in brackets or quotation marks may be in any language: they explain, or quote. */
const SET_APART =
  /\([^()]*\)|\[[^[\]]*\]|“[^”]*”|‘[^’]*’|"[^"]*"|(?<![\p{L}\d])'[^'\n]*'(?![a-z])|「[^」]*」|『[^』]*』|《[^》]*》/gu;
const OTHER_SCRIPT =
  /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Cyrillic}\p{Script=Arabic}\p{Script=Thai}]+/u;
/** At least five words, since a Korean text may have English names and terms. */
const LATIN_SENTENCE = /(?:\p{Script=Latin}[\p{Script=Latin}'’-]*[\s,;:]+){4,}\p{Script=Latin}+/u;
const FOREIGN = {
  ko: [OTHER_SCRIPT, LATIN_SENTENCE],
  en: [OTHER_SCRIPT, /\p{Script=Hangul}+(?:\s+\p{Script=Hangul}+)*/u],
} as const;

/** The first words of a text that are in another language than the app's; empty when there are none. */
export function foreignWordsIn(text: string): string {
  const own = text.replace(SET_APART, ' ');
  return FOREIGN[getAppLocale()].map((words) => words.exec(own)?.[0]).find(Boolean) ?? '';
}
