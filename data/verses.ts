import type { Book } from './books';

export interface VersePlace {
  readonly book: Book;
  readonly chapter: number;
  readonly verse: number;
}

export interface VerseRow extends VersePlace {
  readonly text: string;
}

/** A word of an original text; `strong` and `morph` are empty where the source has no tag. */
export interface TaggedWord {
  readonly word: string;
  readonly strong: string;
  readonly morph: string;
  readonly gloss?: string;
}

export interface TaggedVerse<Word extends TaggedWord = TaggedWord> extends VerseRow {
  readonly words: readonly Word[];
}

interface Chapter<Content> {
  chapter: number;
  verses: (Content & { verse: number })[];
}

/** The form that the app reads: Korean book name, then chapters and verses in order. */
export type BooksOf<Content> = Record<string, Chapter<Content>[]>;

export function groupVerses<Row extends VersePlace, Content>(
  rows: Iterable<Row>,
  contentOf: (row: Row) => Content,
): BooksOf<Content> {
  const books: BooksOf<Content> = {};
  for (const row of rows) {
    const chapters = books[row.book.korean] ?? [];
    books[row.book.korean] = chapters;
    let chapter = chapters.at(-1);
    if (chapter?.chapter !== row.chapter) {
      chapter = { chapter: row.chapter, verses: [] };
      chapters.push(chapter);
    }
    chapter.verses.push({ verse: row.verse, ...contentOf(row) });
  }
  return books;
}

export const countVerses = (books: BooksOf<unknown>) =>
  Object.values(books)
    .flat()
    .reduce((sum, { verses }) => sum + verses.length, 0);
