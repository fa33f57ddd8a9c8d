const BLANKS_BEFORE_MARK = /(?<!\s)\s+(?=[,;:!?؟،。！？)\]]|\.(?![\p{Ll}\p{N}]))/gu;
// A capital, or a script without capitals, after more than one letter: not "i.e.", "B.C.", "3.5" or "notes.txt".
const GLUED_SENTENCES = /(?<=(?:[\p{L}\p{M}\p{N}]{2}|[\d)\]}」』”])[.!?؟。！？])(?=[\p{Lu}\p{Lo}])/gu;

/** No blank before a mark, one between two sentences. */
export const tidyPunctuation = (text: string): string =>
  text.replace(BLANKS_BEFORE_MARK, '').replace(GLUED_SENTENCES, ' ');
