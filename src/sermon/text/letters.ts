import { ILLUSTRATION_MARKER } from './tags';

/** Two texts say the same whose letters are the same: blanks and lines come and go on the way through a manuscript. */
export const compact = (text: string): string => text.replace(/\s/g, '');

export const lettersOf = (text: string) => compact(text.replaceAll(ILLUSTRATION_MARKER, ''));

export const holdsText = (whole: string, part: string): boolean => lettersOf(whole).includes(lettersOf(part));
