/** A number keeps the sign of its range, 3:16-⏎18, and so does what a capital follows. */
export const joinHyphenatedLineBreaks = (text: string): string =>
  text
    .replace(/(?<=\d[-–])(?=\s*[\n\u2028\u2029])\s+(?=\d)/g, '')
    .replace(/(?<=\p{L})-(?=\s*[\n\u2028\u2029])\s+(?=\p{Ll})/gu, '');

const NUMBER = '[OoIl|]*\\d[OoIl|\\d]*';
// A bar beside it parts it from the next words: 3:16|설교.
const REFERENCE = new RegExp(`(?<![A-Za-z\\d:])(?!\\|)${NUMBER}:${NUMBER}(?<!\\|)(?![A-Za-z\\d:])`, 'g');

/** Digits of a reference that were read as letters: l0:2O is 10:20. "10l" and "3|4" may be what they are. */
export const fixOcrDigitConfusions = (text: string): string =>
  text.replace(REFERENCE, (number) => number.replace(/[Oo]/g, '0').replace(/[Il|]/g, '1'));
