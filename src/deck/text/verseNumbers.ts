/*
 * Recognises paragraphs that begin with a verse number and prepares the column in which the
 * numbers hang. The other functions rely on one parser, so they agree on what is numbered. Spans
 * are made from finished lines, so a verse's first line must still carry its number.
 */
import type { TextRun } from '../scene/sceneNode';
import { type MeasuredFont, textWidth } from './textMeasurer';

/**
 * "176 잃은" matches; "12. 푸른" and a number of four digits don't. With the `s` flag the body may
 * contain line breaks.
 */
const VERSE_PARAGRAPH_PATTERN = /^(\d{1,3})\s+(\S.*)$/s;
const MIN_VERSE_DIGITS = 2;
const VERSE_NUMBER_MEASURE_FACTOR = 0.68;

export function parseVerseParagraph(paragraph: string): { num: string; body: string } | null {
  const match = VERSE_PARAGRAPH_PATTERN.exec(paragraph);
  return match && { num: match[1]!, body: match[2]! };
}

export const padDigits = (text: string, length = 2): string => text.padStart(length, '0');

/** How many digits the column of numbers needs; 0 when no paragraph is numbered. */
export function verseNumberDigits(paragraphs: readonly string[]): number {
  const longest = Math.max(0, ...paragraphs.map((paragraph) => parseVerseParagraph(paragraph)?.num.length ?? 0));
  // A lone "7" still reserves two digits, while 0 stays 0.
  return longest && Math.max(MIN_VERSE_DIGITS, longest);
}

export const verseHangWidth = (font: MeasuredFont, digits: number): number =>
  digits > 0
    ? digits * textWidth('0', { ...font, pt: VERSE_NUMBER_MEASURE_FACTOR * font.pt, bold: true }) + textWidth(' ', font)
    : 0;

/** For each line, whether it belongs to a numbered paragraph. */
export function markNumberedLines(
  lineCount: number,
  starts: readonly number[],
  paragraphs: readonly string[],
): boolean[] {
  const rows = new Array<boolean>(lineCount).fill(false);
  paragraphs.forEach((paragraph, i) => {
    // The last paragraph has no next start, and `fill` then runs to the end.
    if (parseVerseParagraph(paragraph)) rows.fill(true, starts[i], starts[i + 1]);
  });
  return rows;
}

export const verseNumberSpans = (lines: readonly string[], starts: readonly number[], color: string): TextRun[][] =>
  lines.map((line, i) => {
    // A further line that happens to begin with a number is not taken for a verse.
    const verse = starts.includes(i) ? parseVerseParagraph(line) : null;
    return verse
      ? [{ text: verse.num, color, sup: true, bold: true, pad: MIN_VERSE_DIGITS }, { text: ` ${verse.body}` }]
      : [{ text: line }];
  });
