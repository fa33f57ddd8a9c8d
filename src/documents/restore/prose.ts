import { collapseSpaces } from '../../platform';
import { normalizeReferenceText, protectScriptureRefs, restoreScriptureRefs } from '../../scripture/references';
import {
  applyOcrLearnedCorrections,
  attachKoreanParticles,
  breakAtNumberedItems,
  cleanExtractedLine,
  collapseParagraphLineBreaks,
  collapseSpacedLetters,
  detectScriptFamily,
  fixOcrDigitConfusions,
  groupSentencesIntoParagraphs,
  joinHyphenatedLineBreaks,
  markupToPlainTextKeepingStrongs,
  repairDamagedSentences,
  repairExtractedTextByScript,
  repairKoreanOcrText,
  type ScriptFamily,
  splitReadableSentences,
} from '../cleanup';
import type { BookKnowledge } from './restoreState';
import { type BookWords, breaksKoreanWord } from './words';

export interface ProseOptions extends BookKnowledge {
  languageFamily?: ScriptFamily;
  /** The Korean repairs guess, which spoils good text: only the user may ask for them where no damage shows. */
  guessesEverywhere?: boolean;
}

const paragraphsOf = (text: string): string[] =>
  text
    .split(/\n[ \t]*\n\s*/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);

const joinLines = (paragraph: string, words?: BookWords): string =>
  joinHyphenatedLineBreaks(paragraph)
    .split('\n')
    .map((line) => line.trim())
    .map((line, index, lines) => (breaksKoreanWord(line, lines[index + 1] ?? '', words) ? line : `${line} `))
    .join('');

/** One clean line. */
export function normalizeProseParagraph(paragraph: string, family: ScriptFamily, words?: BookWords): string {
  const line = cleanExtractedLine(joinLines(normalizeReferenceText(markupToPlainTextKeepingStrongs(paragraph)), words));
  const repaired = repairExtractedTextByScript(fixOcrDigitConfusions(collapseSpacedLetters(line)), family);
  return collapseSpaces(repaired.replaceAll('|', ' ').replaceAll('\u00AD', ''));
}

export const flowPdfOcrProse = (text: string, family = detectScriptFamily(text), words?: BookWords): string =>
  paragraphsOf(normalizeReferenceText(text.replaceAll('\r\n', '\n')))
    .map((paragraph) => normalizeProseParagraph(paragraph, family, words))
    .filter(Boolean)
    .join('\n\n');

/** Short paragraphs of whole sentences; an item or a heading opens a new one. */
export function applyPdfOcrMeaningParagraphs(text: string): string {
  const paragraphs = paragraphsOf(text).flatMap((paragraph) => {
    const { text: hidden, refs } = protectScriptureRefs(collapseSpaces(paragraph));
    return paragraphsOf(breakAtNumberedItems(hidden))
      .flatMap((item) => groupSentencesIntoParagraphs(splitReadableSentences(item)))
      .map((short) => restoreScriptureRefs(short, refs));
  });
  return collapseParagraphLineBreaks(paragraphs.join('\n\n'));
}

/** "C.⏎⏎S. Lewis": the stop of an initial ends no paragraph. */
const joinInitialsAcrossLineBreaks = (text: string): string =>
  text.replace(/(?<=\b[A-Z]\.)[ \t]*[\r\n]\s*(?=(?:[A-Z]\.\s*)+[A-Z][a-z])/g, ' ');

const guessKorean = (text: string): string => repairKoreanOcrText(attachKoreanParticles(text));

function finish(prose: string, { corrections, guessesEverywhere }: ProseOptions): string {
  const corrected = corrections ? applyOcrLearnedCorrections(prose, corrections) : prose;
  return normalizeReferenceText(
    guessesEverywhere
      ? paragraphsOf(corrected).map(guessKorean).join('\n\n')
      : repairDamagedSentences(corrected, guessKorean),
  );
}

const flow = (text: string, { languageFamily, words }: ProseOptions) =>
  flowPdfOcrProse(joinInitialsAcrossLineBreaks(text), languageFamily, words);

export const normalizePdfOcrImportedProseForPreview = (text: string, options: ProseOptions = {}): string =>
  finish(flow(text, options), options);

/** The text of a page as it is stored. */
export const normalizePdfOcrImportedProse = (text: string, options: ProseOptions = {}): string =>
  finish(applyPdfOcrMeaningParagraphs(flow(text, options)), options);
