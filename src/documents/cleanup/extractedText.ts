import { mendPunctuation } from './damagedPunctuation';
import { attachLoneParticles, mendKoreanWords, splitGluedKorean } from './korean/damagedKorean';
import { fixOcrDigitConfusions } from './ocrDamage';
import { splitCyrillicRuns } from './script/cyrillic';
import { fixEnglishOcrLetterConfusions, splitGluedEnglish } from './script/english';
import { GLYPH_ID_MARKER, stripInvisibleCharacters } from './script/glyphs';
import { collapseSpacedLetters } from './spacedLetters';

/** Blanks that extraction put between the letters of a word, or took from between words. */
export const mendSpacing = (page: string): string =>
  splitCyrillicRuns(splitGluedEnglish(splitGluedKorean(attachLoneParticles(collapseSpacedLetters(page)))));

/** Letters that extraction lost, or took for others. */
export const mendLetters = (page: string): string =>
  mendKoreanWords(fixEnglishOcrLetterConfusions(fixOcrDigitConfusions(page)));

/**
 * Mends a page that came from a scan or a bad text layer. Damage is known by signs that sound text can't have, counted
 * over the whole page, and only the damaged words change: each rule has to leave sound books alone, word for word.
 */
export function repairExtractedTextByScript(page: string): string {
  const readable = stripInvisibleCharacters(page.replace(GLYPH_ID_MARKER, ''));
  const mended = mendLetters(mendSpacing(readable));
  return mended === readable ? readable : mendPunctuation(mended);
}
