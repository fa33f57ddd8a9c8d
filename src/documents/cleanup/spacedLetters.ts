import { atFirstUse } from './atFirstUse';

/** Joins words that were extracted letter by letter, such as "G o d". Real one-letter words seldom stand so many in a row. */
export function spacedLetterJoiner(letter: string, least: number): (text: string) => string {
  const alone = '(?![\\p{L}\\p{M}\\p{N}])';
  const spaced = atFirstUse(
    () => new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])${letter}(?:[ \\t]${letter}${alone}){${least - 1},}`, 'gu'),
  );
  return (text) => text.replace(spaced(), (word) => word.replace(/[ \t]/g, ''));
}

export const joinSpacedCyrillic = spacedLetterJoiner('\\p{Script=Cyrillic}', 4);
export const joinSpacedArabic = spacedLetterJoiner('\\p{Script=Arabic}', 3);
export const joinSpacedHebrew = spacedLetterJoiner('\\p{Script=Hebrew}', 3);
