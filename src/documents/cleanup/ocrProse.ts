import { collapseSpaces } from '../../platform';
import { repairExtractedTextByScript } from './extractedText';
import { joinBrokenLines } from './korean/brokenLines';
import type { LearnedCorrections } from './korean/learnedCorrections';
import { markupToPlainTextKeepingStrongs } from './markup';
import { collapseSpacedLetters, fixOcrDigitConfusions, joinHyphenatedLineBreaks } from './ocrDamage';
import { tidyPunctuation } from './punctuation';
import { GLYPH_ID_MARKER } from './script/glyphs';

/** One clean line of prose from a fragment of a scan, a PDF or an imported module. */
export function cleanOcrProseText(text: string | null | undefined, corrections?: LearnedCorrections): string {
  // Hyphens first: once the lines are joined, nobody can tell them from those of a range.
  const line = collapseSpaces(joinBrokenLines(joinHyphenatedLineBreaks(markupToPlainTextKeepingStrongs(text))));
  const lettersMended = collapseSpacedLetters(fixOcrDigitConfusions(line));
  const repaired = repairExtractedTextByScript(lettersMended, undefined, corrections);
  return collapseSpaces(
    tidyPunctuation(repaired.replace(GLYPH_ID_MARKER, ' ').replace(/[\uE000-\uF8FF\uFFFD□■]/g, ' ')),
  );
}

/** The same for a line that may hold the bars of a table. */
export const cleanPdfTextLine = (text: string | null | undefined, corrections?: LearnedCorrections): string =>
  collapseSpaces(cleanOcrProseText(text, corrections).replaceAll('|', ' '));
