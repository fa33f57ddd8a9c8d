import { attachKoreanParticles } from './korean/brokenLines';

/** A number keeps the hyphen of its range: 3:16-⏎18. */
export const joinHyphenatedLineBreaks = (text: string): string =>
  text
    .replace(/(?<=\d)-(?=\s*[\n\u2028\u2029])\s+(?=\d)/g, '-')
    .replace(/(?<=[\p{L}\p{N}])-(?=\s*[\n\u2028\u2029])\s+/gu, '');

const SIGN = '[.,:;/\\\\\\-–—~%]';
const LETTERS = '[OoIl|]+';
const DIGITS = '[OoIl|]*\\d[\\dOoIl|]*';
// Letters without a digit of their own count only where a sign ties them to one: in "verse 10 I read" the I is a word.
const NUMBER = new RegExp(
  `(?<![A-Za-z\\d])(?:${LETTERS}${SIGN})?${DIGITS}(?:${SIGN}${LETTERS}(?!\\d)|[ \\t]*${SIGN}[ \\t]*${DIGITS})*(?![A-Za-z\\d])`,
  'g',
);

/** Digits that were read as letters: l0:2O is 10:20. */
export const fixOcrDigitConfusions = (text: string): string =>
  text.replace(NUMBER, (number) => {
    if (!/[OoIl|]/.test(number)) return number;
    const digits = number.replace(/[ \t]/g, '').replace(/[Oo]/g, '0').replace(/[Il|]/g, '1');
    return /\d.*\d/.test(digits) ? digits : number;
  });

const SPACED_LETTERS = [
  /(?<![\dA-Za-z])[A-Za-z](?:[ \t][A-Za-z](?![\dA-Za-z])){2,}/g,
  /[가-힣](?:[ \t][가-힣]){2,}/g,
  /\p{Script=Cyrillic}(?:[ \t]\p{Script=Cyrillic}){2,}/gu,
  /\p{Script=Arabic}(?:[ \t]\p{Script=Arabic}){2,}/gu,
  /\p{Script=Hebrew}(?:[ \t]\p{Script=Hebrew}){2,}/gu,
];

/** Joins words that were extracted letter by letter: G o d. */
export const collapseSpacedLetters = (text: string): string =>
  attachKoreanParticles(
    SPACED_LETTERS.reduce(
      (result, spaced) => result.replace(spaced, (word) => word.replace(/[ \t]/g, '')),
      text,
    ).replace(/([가-힣])[ \t]+([은는이가을를에의도만로와과])(?=[\s.,!?;:)\]}]|$)/g, '$1$2'),
  );
