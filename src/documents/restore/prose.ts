import { collapseSpaces } from '../../platform';
import { joinBrokenBookReferences, KOREAN_BOOK_NAMES, rejoinSplitBookNames } from '../../scripture/references';
import {
  applyOcrLearnedCorrections,
  attachKoreanParticles,
  formatReadableBody,
  joinHyphenatedLineBreaks,
  repairExtractedTextByScript,
  repairKoreanOcrText,
} from '../cleanup';
import { withAcceptedChanges } from './correctionPairs';
import type { BookKnowledge } from './restoreState';
import { type BookWords, breaksKoreanWord } from './words';

export interface ProseOptions extends BookKnowledge {
  /** The Korean rules for bad scans guess, which spoils good text: only the user may ask for them. */
  guessesEverywhere?: boolean;
}

const paragraphsOf = (text: string): string[] =>
  text
    .split(/\n[ \t]*\n\s*/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);

const UNSPACED = '[\u3040-\u30FF\u3400-\u4DBF\u4E00-\u9FFF\uF900-\uFAFF\u0E00-\u0E7F]';
const UNSPACED_END = new RegExp(`${UNSPACED}$`);
const UNSPACED_START = new RegExp(`^${UNSPACED}`);

/** The lines of one paragraph. `breaksWord` tells of two Korean ones whether the break between them lies in a word. */
export const joinWrappedLines = (paragraph: string, breaksWord: (line: string, next: string) => boolean): string =>
  joinHyphenatedLineBreaks(paragraph)
    .split('\n')
    .map((line) => line.trim())
    .map((line, index, lines) => {
      const next = lines[index + 1] ?? '';
      const isOneWord = breaksWord(line, next) || (UNSPACED_END.test(line) && UNSPACED_START.test(next));
      return isOneWord ? line : `${line} `;
    })
    .join('')
    .trim();

/** Each paragraph on one line. */
export const flowPdfOcrProse = (text: string, words?: BookWords): string =>
  paragraphsOf(joinBrokenBookReferences(rejoinSplitBookNames(text.replaceAll('\r\n', '\n'))))
    .map((paragraph) =>
      collapseSpaces(joinWrappedLines(paragraph, (line, next) => breaksKoreanWord(line, next, words))),
    )
    .join('\n\n');

/** "C.⏎⏎S. Lewis": the stop of an initial ends no paragraph. */
const joinInitialsAcrossLineBreaks = (text: string): string =>
  text.replace(/(?<=\b[A-Z]\.)[ \t]*[\r\n]\s*(?=(?:[A-Z]\.\s*)+[A-Z][a-z])/g, ' ');

/** What sound Korean never has: an ending that stands alone, a sign within a word, "할수있다". */
const DAMAGE =
  /(?<=[가-힣]) (?:[을를는로]|들에게|들보다|에게|으로|까지|습니다|입니다|이며|이다|했다|했지만|던)(?![가-힣])|[가-힣] [,.](?=\s|$)|[가-힣](?:[\uFFFD□■]|\?(?!라[고는]))[가-힣]|[가-힣]수있/g;
const WORDS_TO_A_SIGN = 15;

const damageIn = (text: string) => text.match(DAMAGE)?.length ?? 0;
const lettersOf = (text: string) => text.replace(/\s/g, '');

const SHORT_WORD = /(?<![^\s\p{P}])[가-힣]{1,4}(?![^\s\p{P}])/gu;
const BOOK_NAME = new RegExp(KOREAN_BOOK_NAMES.join('|'), 'g');

/** The rules for bad scans also part 사랑하는, and take 제사 for 제자: blanks need a sign of damage at their place, or many. */
function guessKorean(paragraph: string): string {
  const signs = damageIn(paragraph);
  if (!signs) return paragraph;
  const isBadlyRead = signs * WORDS_TO_A_SIGN >= paragraph.split(' ').length;
  const guessed = repairKoreanOcrText(attachKoreanParticles(paragraph));
  return withAcceptedChanges(paragraph, guessed, ({ original, corrected }) => {
    const [read, meant] = [lettersOf(original), lettersOf(corrected)];
    // A blank before its particle doesn't make a word another one.
    const isOtherWord = read !== meant && original.match(SHORT_WORD)?.some((word) => !meant.includes(word));
    const partsBookName = original.match(BOOK_NAME)?.some((name) => !corrected.includes(name));
    const damage = damageIn(original);
    // Short words are whole: 사랑하는, 안드레는. Only 이책은 lacks a blank.
    const partsWord = read === meant && !damage && /^\S{2,5}$/.test(original) && !/^[이그저] /.test(corrected);
    return !partsWord && !isOtherWord && !partsBookName && damageIn(corrected) <= damage && (isBadlyRead || damage > 0);
  });
}

export function normalizePdfOcrImportedProseForPreview(
  text: string,
  { words, corrections, guessesEverywhere }: ProseOptions = {},
): string {
  const mended = repairExtractedTextByScript(flowPdfOcrProse(joinInitialsAcrossLineBreaks(text), words));
  const corrected = corrections ? applyOcrLearnedCorrections(mended, corrections) : mended;
  return guessesEverywhere ? paragraphsOf(corrected).map(guessKorean).join('\n\n') : corrected;
}

/** The text of a page as it is stored, in short paragraphs. */
export const normalizePdfOcrImportedProse = (text: string, options?: ProseOptions): string =>
  formatReadableBody(normalizePdfOcrImportedProseForPreview(text, options));
