import { repairBrokenHangul } from './korean/brokenHangul';
import { joinBrokenLines } from './korean/brokenLines';
import { repairDamagedSentences } from './korean/damage';
import { applyOcrLearnedCorrections, type LearnedCorrections } from './korean/learnedCorrections';
import { repairKoreanOcrText } from './korean/ocrRepair';
import { repairKoreanSpacing, singleBlanks } from './korean/spacing';
import { tidyPunctuation } from './punctuation';
import { repairCyrillicOcrText } from './script/cyrillic';
import { fixEnglishOcrLetterConfusions, repairEnglishOcrText, splitEnglishRunWord } from './script/english';
import {
  GLYPH_ID_MARKER,
  removeBlanksInUnspacedScripts,
  stripCidAndPrivateUseGlyphs,
  stripCidAndReplacementGlyphs,
  stripInlineTagsBetweenLetters,
  stripInvisibleCharacters,
} from './script/glyphs';
import { detectScriptFamily, type ScriptFamily } from './script/scriptFamily';
import { joinSpacedArabic, joinSpacedHebrew } from './spacedLetters';

const collapseRtlScriptSpacing = (text: string): string =>
  singleBlanks(tidyPunctuation(joinSpacedHebrew(joinSpacedArabic(text))));

function repairKoreanText(text: string, corrections?: LearnedCorrections): string {
  const readable = stripInlineTagsBetweenLetters(stripInvisibleCharacters(text.replace(GLYPH_ID_MARKER, '')));
  const repaired = repairDamagedSentences(joinBrokenLines(readable), (sentence) =>
    repairKoreanOcrText(repairKoreanSpacing(repairBrokenHangul(sentence)), corrections),
  );
  return singleBlanks(corrections ? applyOcrLearnedCorrections(repaired, corrections) : repaired);
}

function repairMixedScriptText(text: string): string {
  const englishMended = fixEnglishOcrLetterConfusions(text.replace(/\b[A-Za-z]{7,}\b/g, splitEnglishRunWord));
  const cyrillicMended = englishMended.replace(/\p{Script=Cyrillic}{6,}/gu, repairCyrillicOcrText);
  return collapseRtlScriptSpacing(stripCidAndPrivateUseGlyphs(cyrillicMended));
}

/** Repairs text from a PDF or a scan in the way of its script. Good text comes back as it was, on fewer lines. */
export function repairExtractedTextByScript(
  text: string,
  family: ScriptFamily = detectScriptFamily(text),
  corrections?: LearnedCorrections,
): string {
  const joined = removeBlanksInUnspacedScripts(text);
  switch (family) {
    case 'korean':
      return repairKoreanText(joined, corrections);
    case 'mixed':
      return repairMixedScriptText(repairKoreanText(joined, corrections));
    case 'latin':
      return repairEnglishOcrText(fixEnglishOcrLetterConfusions(joined));
    case 'cyrillic':
      return repairCyrillicOcrText(stripCidAndReplacementGlyphs(joined));
    case 'arabic':
    case 'hebrew':
      return collapseRtlScriptSpacing(joined);
    case 'cjk':
    case 'japanese':
    case 'thai':
      return stripCidAndPrivateUseGlyphs(joined);
  }
}
