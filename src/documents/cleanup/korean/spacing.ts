import { stripInlineTagsBetweenLetters, stripInvisibleCharacters } from '../script/glyphs';
import { repairBrokenHangul } from './brokenHangul';
import { attachKoreanParticles, joinBrokenLines } from './brokenLines';
import { segmentLongHangulRuns, splitLeadingConjunctions, splitNumberWordDemonstrative } from './knownWordSpacing';
import {
  applyKoreanSpacingRules,
  attachSeparatedParticles,
  fixBookPhraseSpacing,
  fixDemonstrativePhrases,
  joinKnownSplitWords,
  joinPluralAndEndingFragments,
  joinSpacedKnownWords,
} from './spacingRules';

/** The output of one step feeds the next, so some of them run again. */
const STEPS = [
  stripInvisibleCharacters,
  stripInlineTagsBetweenLetters,
  joinBrokenLines,
  repairBrokenHangul,
  splitNumberWordDemonstrative,
  splitLeadingConjunctions,
  segmentLongHangulRuns,
  joinKnownSplitWords,
  joinPluralAndEndingFragments,
  joinSpacedKnownWords,
  applyKoreanSpacingRules,
  attachSeparatedParticles,
  fixDemonstrativePhrases,
  splitLeadingConjunctions,
  segmentLongHangulRuns,
  applyKoreanSpacingRules,
  fixBookPhraseSpacing,
  attachKoreanParticles,
  splitNumberWordDemonstrative,
  fixBookPhraseSpacing,
  repairBrokenHangul,
];

export const singleBlanks = (text: string): string => text.replace(/[ \t]{2,}/g, ' ').trim();

/** Gives Korean text the blanks it lost and takes those it gained. */
export const repairKoreanSpacing = (text: string): string =>
  singleBlanks(STEPS.reduce((result, step) => step(result), text));
