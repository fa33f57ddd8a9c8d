import { joinSpacedArabic, joinSpacedCyrillic, joinSpacedHebrew, spacedLetterJoiner } from './spacedLetters';

/** A number keeps the hyphen of its range: 3:16-⏎18. */
export const joinHyphenatedLineBreaks = (text: string): string =>
  text
    .replace(/(?<=\d)-(?=\s*[\n\u2028\u2029])\s+(?=\d)/g, '-')
    .replace(/(?<=[\p{L}\p{N}])-(?=\s*[\n\u2028\u2029])\s+/gu, '');

const SIGN = '[.,:;/\\\\\\-–—~%]';
const LETTERS = '[OoIl|]+';
const DIGITS = '[OoIl|]*\\d[\\dOoIl|]*';
// Letters without a digit of their own count only where a colon ties them to one: the I of "verse 10 I read" is a word.
// Of a run of bars only the first can begin one: trying each would cost the square of the run. What follows a hyphen
// belongs to a number only where one stands before it: -O6 is an option.
const NUMBER = new RegExp(
  `(?<![A-Za-z\\d])(?<!\\|(?=\\|))(?<!(?<!\\d)-)(?:${LETTERS}:)?${DIGITS}(?::${LETTERS}(?!\\d)|[ \\t]*${SIGN}[ \\t]*${DIGITS})*(?![A-Za-z\\d])`,
  'g',
);

/** Digits that were read as letters: l0:2O is 10:20. */
export const fixOcrDigitConfusions = (text: string): string =>
  text.replace(NUMBER, (number) => {
    if (!/[OoIl|]/.test(number)) return number;
    const digits = number.replace(/[ \t]/g, '').replace(/[Oo]/g, '0').replace(/[Il|]/g, '1');
    return /\d.*\d/.test(digits) ? digits : number;
  });

const LETTER_JOINERS = [
  spacedLetterJoiner('[A-Za-z]', 3),
  spacedLetterJoiner('[가-힣]', 6),
  joinSpacedCyrillic,
  joinSpacedArabic,
  joinSpacedHebrew,
];

/** Joins words that were extracted letter by letter: G o d. */
export const collapseSpacedLetters = (text: string): string =>
  LETTER_JOINERS.reduce((result, join) => join(result), text);
