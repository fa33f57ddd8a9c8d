// What a Bible has in place of a verse's own words.

/** Its words stand in the verse before: the two are printed as one. So the Korean Revised Version says it. */
export const SHARED_VERSE_NOTE = '(앞절과 동일)';
/** The base text lacks the verse. */
export const ABSENT_VERSE_NOTE = '(없음)';

/** The same for a Bible in any language, after the first of the verses that it prints as one: "(15–16)". */
export const sharedVerseNote = (first: number, last: number): string => `(${first}–${last})`;

export const isSharedVerseNote = (text: string): boolean =>
  text === SHARED_VERSE_NOTE || /^\(\d{1,3}–\d{1,3}\)$/.test(text);
export const isVerseNote = (text: string): boolean => text === ABSENT_VERSE_NOTE || isSharedVerseNote(text);
