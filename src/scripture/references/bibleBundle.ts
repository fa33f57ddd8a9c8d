/** The Bibles that ship with the app, in the order in which they are offered. */
export const BUILT_IN_BIBLE_CODES = ['krv', 'kjv', 'wlc', 'sblgnt'] as const;
export type BuiltInBibleCode = (typeof BUILT_IN_BIBLE_CODES)[number];

export interface BibleVerse {
  verse: number;
  text: string;
}

export interface BibleChapter {
  chapter: number;
  verses: BibleVerse[];
}

/** A whole Bible as one document; also what the database of a Bible module holds. */
export interface BibleBundle {
  versionName: string;
  source: string;
  /** The credit line that the reader shows. */
  copyright: string;
  /** By canonical Korean book name; only the books it has. */
  books: Record<string, BibleChapter[]>;
}

/** Also for bundles that nobody has checked yet. */
export const bundleHasVerseText = (bundle: { books?: Record<string, { verses?: { text?: string }[] }[]> }): boolean =>
  Object.values(bundle.books ?? {}).some((chapters) =>
    chapters.some(({ verses = [] }) => verses.some(({ text }) => text?.trim())),
  );
