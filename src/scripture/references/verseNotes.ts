// What the Korean Revised Version has in place of a verse's own words.

/** Its words stand in the verse before: the two are printed as one. */
export const SHARED_VERSE_NOTE = '(앞절과 동일)';
/** The base text lacks the verse. */
export const ABSENT_VERSE_NOTE = '(없음)';

export const isVerseNote = (text: string): boolean => text === SHARED_VERSE_NOTE || text === ABSENT_VERSE_NOTE;
