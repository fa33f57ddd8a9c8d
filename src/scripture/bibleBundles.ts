import { cleanVerseText, joinVerseTexts } from '../documents/cleanup';
import { yieldToPage } from '../platform';
import {
  type BibleBundle,
  type BibleChapter,
  bookNameVariants,
  KOREAN_BOOKS,
  resolveCanonicalBookName,
} from './references';

/** A bundle as files and importers give it: any part may be missing, and numbers may be text. */
export interface LooseBibleBundle {
  versionName?: string;
  source?: string;
  copyright?: string;
  books?: Record<string, readonly LooseChapter[]>;
}
interface LooseChapter {
  chapter?: number | string;
  verses?: readonly LooseVerse[];
}
interface LooseVerse {
  verse?: number | string;
  text?: string | null;
}

/** Texts by chapter and verse. */
type BookTexts = Map<number, Map<number, string>>;
type BibleTexts = Map<string, BookTexts>;

const USER_IMPORT = 'User Import';

/** A bundle in which canonical books stand in their order, with each verse once and no text empty. */
export function normalizeBibleBundle(bundle: LooseBibleBundle): BibleBundle {
  const texts: BibleTexts = new Map();
  for (const [name, chapters] of Object.entries(bundle.books ?? {})) addBook(texts, name, chapters);
  return assembleBundle(bundle, texts);
}

/** The same, book by book, so that the page can paint in between. */
export async function normalizeBibleBundleWithPauses(bundle: LooseBibleBundle): Promise<BibleBundle> {
  const texts: BibleTexts = new Map();
  for (const [name, chapters] of Object.entries(bundle.books ?? {})) {
    addBook(texts, name, chapters);
    await yieldToPage();
  }
  return assembleBundle(bundle, texts);
}

function addBook(texts: BibleTexts, name: string, chapters: readonly LooseChapter[]): void {
  const book = resolveCanonicalBookName(name).canonical;
  if (!book) return;
  const bookTexts: BookTexts = texts.get(book) ?? new Map();
  texts.set(book, bookTexts);
  for (const chapter of chapters) addChapter(bookTexts, chapter);
}

function assembleBundle({ versionName, source, copyright }: LooseBibleBundle, texts: BibleTexts): BibleBundle {
  const title = versionName?.trim() || USER_IMPORT;
  return {
    versionName: title,
    source: source?.trim() || USER_IMPORT,
    copyright: copyright?.trim() || title,
    books: Object.fromEntries(
      KOREAN_BOOKS.flatMap((book) => {
        const chapters = chaptersOf(texts.get(book) ?? new Map());
        return chapters.length ? [[book, chapters]] : [];
      }),
    ),
  };
}

function addChapter(texts: BookTexts, { chapter, verses = [] }: LooseChapter): void {
  const number = Number(chapter);
  if (!(number >= 1 && number < Infinity)) return;
  const chapterTexts = texts.get(number) ?? new Map<number, string>();
  for (const { verse, text } of verses) {
    const verseNumber = Number(verse);
    const added = verseNumber >= 1 && verseNumber < Infinity ? cleanVerseText(text) : '';
    if (added) chapterTexts.set(verseNumber, joinVerseTexts(chapterTexts.get(verseNumber) ?? '', added));
  }
  if (chapterTexts.size) texts.set(number, chapterTexts);
}

const inOrder = <Value>(values: ReadonlyMap<number, Value>) => [...values].sort(([a], [b]) => a - b);

const chaptersOf = (texts: BookTexts): BibleChapter[] =>
  inOrder(texts).map(([chapter, verses]) => ({
    chapter,
    verses: inOrder(verses).map(([verse, text]) => ({ verse, text })),
  }));

export interface BibleVerseRow extends LooseVerse {
  book: string;
  chapter: number | string;
}

export function buildBibleBundleFromRows(
  rows: readonly BibleVerseRow[],
  versionName: string,
  source: string,
  copyright = USER_IMPORT,
): BibleBundle {
  const books = new Map<string, LooseChapter[]>();
  for (const { book, chapter, ...verse } of rows) {
    const chapters = books.get(book) ?? [];
    chapters.push({ chapter, verses: [verse] });
    books.set(book, chapters);
  }
  return normalizeBibleBundle({ versionName, source, copyright, books: Object.fromEntries(books) });
}

const chapterWithVerses = (chapters: readonly BibleChapter[] | undefined, chapter: number) =>
  chapters?.find((candidate) => candidate.chapter === chapter && candidate.verses.length > 0);

/** The chapter of a book, also from a bundle that names the book in another way. */
export function findBundleChapter(
  { books }: Pick<BibleBundle, 'books'>,
  book: string,
  chapter: number,
): BibleChapter | null {
  for (const name of bookNameVariants(book)) {
    const found = Object.hasOwn(books, name) && chapterWithVerses(books[name], chapter);
    if (found) return found;
  }
  const { canonical } = resolveCanonicalBookName(book);
  if (!canonical) return null;
  for (const [name, chapters] of Object.entries(books)) {
    const found = resolveCanonicalBookName(name).canonical === canonical && chapterWithVerses(chapters, chapter);
    if (found) return found;
  }
  return null;
}
