import { bookHeadingOf } from './lineReadings';

const LONGEST_HEADING = 50;
/** The number of a page may stand on either side. */
const HEADING = /^([\d\s]*)(\D*?)[,.]?\s+([IVXLC]+)\b\.?([\d\s]*)$/i;
const VALUES: Record<string, number> = { I: 1, V: 5, X: 10, L: 50, C: 100 };

function numberOf(roman: string): number {
  const values = Array.from(roman.toUpperCase(), (letter) => VALUES[letter] ?? 0);
  return values.reduce((sum, value, at) => sum + (value < (values[at + 1] ?? 0) ? -value : value), 0);
}

/** "CHAPTER IV.", "EZRA, IV.", "PSALM XXIII": old prints count so. */
export const withoutRomanNumbers = (lines: readonly string[]): readonly string[] =>
  lines.map((line) => {
    const [, before, name = '', roman = '', after] = (line.length <= LONGEST_HEADING && HEADING.exec(line)) || [];
    const isHeading = name && (/^(?:chap(?:ter)?|psalm)$/i.test(name) || bookHeadingOf(name));
    return isHeading ? `${before}${/^chap$/i.test(name) ? 'CHAPTER' : name} ${numberOf(roman)}${after}` : line;
  });
