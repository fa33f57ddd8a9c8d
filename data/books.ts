import {
  BIBLE_BOOK_CODES,
  BIBLE_BOOK_VERSE_COUNTS,
  englishBookName,
  KOREAN_BOOKS,
  OT_BOOK_COUNT,
} from '../src/scripture/references';

export interface Book {
  readonly korean: string;
  readonly english: string;
  readonly code: string;
  readonly osis: string;
  /** The number of verses of each chapter, as the King James Version divides them. */
  readonly verses: readonly number[];
}

const OSIS_NAMES = `
Gen Exod Lev Num Deut Josh Judg Ruth 1Sam 2Sam 1Kgs 2Kgs 1Chr 2Chr Ezra Neh Esth Job Ps Prov Eccl Song Isa Jer
Lam Ezek Dan Hos Joel Amos Obad Jonah Mic Nah Hab Zeph Hag Zech Mal Matt Mark Luke John Acts Rom 1Cor 2Cor Gal
Eph Phil Col 1Thess 2Thess 1Tim 2Tim Titus Phlm Heb Jas 1Pet 2Pet 1John 2John 3John Jude Rev`
  .trim()
  .split(/\s+/);

/** The app counts the verses of these chapters as the Korean Revised Version does. */
const COUNTED_OTHERWISE: Record<string, number> = { '2Cor.13': 14, '3John.1': 14 };

export const BOOKS: readonly Book[] = KOREAN_BOOKS.map((korean, index) => {
  const osis = OSIS_NAMES[index] ?? '';
  const counts = BIBLE_BOOK_VERSE_COUNTS.get(korean) ?? [];
  return {
    korean,
    english: englishBookName(korean),
    code: BIBLE_BOOK_CODES[index] ?? '',
    osis,
    verses: counts.map((count, before) => COUNTED_OTHERWISE[`${osis}.${before + 1}`] ?? count),
  };
});
export const OLD_TESTAMENT = BOOKS.slice(0, OT_BOOK_COUNT);
export const NEW_TESTAMENT = BOOKS.slice(OT_BOOK_COUNT);
