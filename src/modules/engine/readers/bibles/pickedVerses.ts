import type { ParsedVerse } from '../../payload';

/** In a Bible each verse follows the one before. */
export function areScattered(verses: readonly ParsedVerse[]): boolean {
  const following = verses.filter(({ chapter, verse, lastVerse }, at) => {
    const before = verses[at - 1];
    return (
      !lastVerse && (verse === 1 || (before?.chapter === chapter && (before.lastVerse ?? before.verse) + 1 === verse))
    );
  });
  return following.length * 2 < verses.length;
}

const FEWEST_TITLES = 10;
const LONGEST_TITLES = 30;

/** Hymns and sermons have a passage beside them too, but so short are no verses, on the average. */
export function areTitles(verses: readonly ParsedVerse[]): boolean {
  const letters = verses.reduce((sum, { text }) => sum + text.length, 0);
  return verses.length >= FEWEST_TITLES && letters < verses.length * LONGEST_TITLES && areScattered(verses);
}
