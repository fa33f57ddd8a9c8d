import { isPlainObject } from '../../platform';

/** The Bibles that ship with the app, in the order in which they are offered. */
export const BUILT_IN_BIBLE_CODES = ['krv', 'kjv', 'wlc', 'sblgnt'] as const;
export type BuiltInBibleCode = (typeof BUILT_IN_BIBLE_CODES)[number];

export interface BibleVerse {
  verse: number;
  text: string;
  /** The same with its Strong's numbers, where the Bible has them. */
  tagged?: string;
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

/** Whether a stored or fetched document is a Bible with something to read. */
export const bundleHasVerseText = (bundle: unknown): bundle is BibleBundle =>
  isPlainObject(bundle) &&
  isPlainObject(bundle.books) &&
  Object.values(bundle.books)
    .flat()
    .some(
      (chapter) =>
        isPlainObject(chapter) &&
        Array.isArray(chapter.verses) &&
        chapter.verses.some((verse) => isPlainObject(verse) && String(verse.text ?? '').trim()),
    );
