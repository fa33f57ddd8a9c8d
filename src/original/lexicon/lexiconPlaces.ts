import {
  bookNameFromUsfmCode,
  formatReferenceParts,
  type PassageReference,
  parsePassageReference,
  passageSpansChapters,
} from '../../scripture/references';
import type { StrongsEntry } from './strongsNumber';

/** Reads "Gen.1.1" and "Jhn 3:16"; null for more than one verse. */
export function singleVerse(text: string): PassageReference | null {
  const [, book, chapter, verse, range] =
    /(?:^|[(\s])([1-3]?\s*\p{L}+)[.\s]+(\d+)[.:](\d+)(\s*[-–])?/u.exec(text) ?? [];
  const passage = parsePassageReference(
    book ? `${bookNameFromUsfmCode(book.toUpperCase()) ?? book} ${chapter}:${verse}` : text,
  );
  if (!passage || range || passageSpansChapters(passage) || passage.verseRanges) return null;
  return passage.startVerse === passage.endVerse ? passage : null;
}

/** The first places that an entry names, as the user writes them: the lexicon has "Mat.9.13". */
export const firstPlaces = ({ refs = [] }: StrongsEntry, most: number, language: string): string[] =>
  refs.slice(0, most).map((text) => {
    const verse = singleVerse(text);
    return verse ? formatReferenceParts(verse, language) : text;
  });
