import { type AppLocale, type Fields, getAppLocale } from '../../platform';
import { manuscriptBlocks } from '../text/manuscriptBlocks';
import { nonEmptyLines } from '../text/paragraphs';
import { htmlToPlainText } from '../text/plainText';
import { assembleSermonFromFields } from './mainText';
import { isScaffoldText } from './scaffolding';

const HANGUL = /\p{Script=Hangul}/gu;
const LATIN = /\p{Script=Latin}/gu;

/** Undefined for a text without a Korean or Latin letter. */
export function textLanguage(text: string): AppLocale | undefined {
  const [korean, latin] = [HANGUL, LATIN].map((letters) => text.match(letters)?.length ?? 0) as [number, number];
  // A Latin word has about twice the letters.
  return korean || latin ? (2 * korean >= latin ? 'ko' : 'en') : undefined;
}

/** The language of what its preacher wrote, else of its title. Its passage may be in another, and the app too. */
export function sermonLanguage(sermon: Fields): AppLocale {
  const written = manuscriptBlocks(sermon).flatMap(({ section, text }) =>
    section === '본문' || isScaffoldText(text) ? [] : text,
  );
  const fields = nonEmptyLines(assembleSermonFromFields(sermon)).filter((line) => !isScaffoldText(line));
  return (
    textLanguage([...written, ...fields].join(' ')) ?? textLanguage(htmlToPlainText(sermon.title)) ?? getAppLocale()
  );
}
