import { cleanVerseText, joinVerseTexts } from '../../documents/cleanup';
import { yieldToPage } from '../../platform';
import { type BibleBundle, type BibleChapter, KOREAN_BOOKS, resolveCanonicalBookName } from '../references';

/** A bundle as files and importers give it: any part may be missing, and numbers may be text. */
export interface LooseBibleBundle {
  versionName?: string;
  source?: string;
  copyright?: string;
  books?: Record<string, readonly LooseChapter[]>;
}
interface LooseChapter {
  chapter?: number | string;
  verses?: readonly LooseVerse[] | null;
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
  if (!book || !Array.isArray(chapters)) return;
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

const isPlace = (number: number) => Number.isFinite(number) && number >= 1;

function addChapter(texts: BookTexts, { chapter, verses }: LooseChapter): void {
  const number = Number(chapter);
  if (!isPlace(number)) return;
  const chapterTexts = texts.get(number) ?? new Map<number, string>();
  for (const { verse, text } of verses ?? []) {
    const verseNumber = Number(verse);
    const added = isPlace(verseNumber) && cleanVerseText(text);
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

const bookNamedBy = (name: string): string => {
  const { canonical, raw } = resolveCanonicalBookName(name);
  return canonical ?? raw;
};

/** The chapter of a book, also from a bundle that names the book in another way. */
export function findBundleChapter(
  { books }: Pick<BibleBundle, 'books'>,
  book: string,
  chapter: number,
): BibleChapter | null {
  const wanted = bookNamedBy(book);
  for (const [name, chapters] of Object.entries(books)) {
    if (bookNamedBy(name) !== wanted) continue;
    const found = chapters.find((candidate) => candidate.chapter === chapter && candidate.verses.length > 0);
    if (found) return found;
  }
  return null;
}
