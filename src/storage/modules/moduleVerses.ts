/*
 * Reads and writes the verses of one module database: the table bible_verses and, beside it, the
 * full-text index fts_bible_verses. Readers that go through the whole module list the distinct
 * book names first, then fetch book by book with a pause after each; bulk writes go row by row
 * inside longTransaction. The index is derived data: rebuildIndex and reconcileIndex read the
 * verses into memory, then empty it and fill it anew. Only reconcileIndex renames books in the
 * table; readChapter and bundleFromVerses resolve names while reading, so they also work where
 * other names are stored.
 */
import { visitWithPauses, yieldToPage } from '../../platform';
import {
  type BibleBundle,
  type BibleChapter,
  type BibleVerse,
  bookNameVariants,
  resolveCanonicalBookName,
} from '../../scripture/references';
import { longTransaction } from '../sqlite/longTransaction';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import { hasTable } from '../sqlite/tableRows';

export interface StoredVerse {
  book: string;
  chapter: number;
  verse: number;
  text: string;
}

export interface BibleIndexReconcileResult {
  verseCount: number;
  /**
   * Equals verseCount when the index was filled, and is 0 when filling it failed although the
   * verses are stored.
   */
  ftsCount: number;
  /** True when a stored book name was replaced by its canonical one. */
  remapped: boolean;
}

export type BibleBundleHeader = Pick<BibleBundle, 'versionName' | 'source' | 'copyright'>;

const STORED_BOOKS = 'SELECT DISTINCT book FROM bible_verses ORDER BY book';
const VERSES_OF_BOOK = 'SELECT book, chapter, verse, text FROM bible_verses WHERE book = ? ORDER BY chapter, verse';
/**
 * Writing a verse again replaces its text, so the last of several rows for one verse wins. The
 * conflict clause needs a unique key over book, chapter and verse.
 */
const INSERT_VERSE = `INSERT INTO bible_verses (book, chapter, verse, text) VALUES (?, ?, ?, ?)
  ON CONFLICT (book, chapter, verse) DO UPDATE SET text = excluded.text`;
/**
 * Without a conflict clause a second row for the same verse is simply added, which is why
 * replaceIndex empties the index first.
 */
const INSERT_INDEX_ROW = 'INSERT INTO fts_bible_verses (book, chapter, verse, text) VALUES (?, ?, ?, ?)';

const isReadable = ({ book, chapter, verse, text }: StoredVerse) =>
  Boolean(book.trim()) && chapter >= 1 && verse >= 1 && Boolean(text.trim());

const storedBooks = (db: SqliteDatabase) => db.all<{ book: string }>(STORED_BOOKS).map(({ book }) => book);

/** Every verse, book by book, so that the page can paint in between. */
async function readVerses(db: SqliteDatabase): Promise<StoredVerse[]> {
  const rows: StoredVerse[] = [];
  for (const book of storedBooks(db)) {
    rows.push(...db.all<StoredVerse>(VERSES_OF_BOOK, [book]));
    await yieldToPage();
  }
  return rows;
}

const insertRows = (db: SqliteDatabase, sql: string, rows: readonly StoredVerse[]) =>
  visitWithPauses(rows, ({ book, chapter, verse, text }) => db.run(sql, [book, chapter, verse, text]));

export const insertVerse = (db: SqliteDatabase, { book, chapter, verse, text }: StoredVerse) =>
  db.run(INSERT_VERSE, [book, chapter, verse, text]);

export const insertVerses = (db: SqliteDatabase, rows: readonly StoredVerse[]) =>
  longTransaction(db, () => insertRows(db, INSERT_VERSE, rows));

/**
 * Writes to the index alone; the verses themselves get into bible_verses through insertVerses.
 */
export const insertIndexedVerses = (db: SqliteDatabase, rows: readonly StoredVerse[]) =>
  longTransaction(db, () => insertRows(db, INSERT_INDEX_ROW, rows));

const replaceIndex = (db: SqliteDatabase, rows: readonly StoredVerse[]) =>
  longTransaction(db, async () => {
    // Emptying and filling belong in one transaction: apart, a failure between them would leave
    // the index empty or half filled.
    db.run('DELETE FROM fts_bible_verses');
    await insertRows(db, INSERT_INDEX_ROW, rows);
  });

/** Fills the full-text index from the verses and gives the number of rows; 0 where the engine has no such index. */
export async function rebuildIndex(db: SqliteDatabase): Promise<number> {
  if (!hasTable(db, 'fts_bible_verses')) return 0;
  // Index rows keep the stored book name, only trimmed; canonical names come in through
  // reconcileIndex.
  const rows = (await readVerses(db))
    .filter(isReadable)
    .map((row) => ({ ...row, book: row.book.trim(), text: row.text.trim() }));
  await replaceIndex(db, rows);
  return rows.length;
}

/** Writes every verse under its book's canonical name and indexes it. Books outside the 66 stay as they are, unindexed. */
export async function reconcileIndex(db: SqliteDatabase): Promise<BibleIndexReconcileResult> {
  const names = new Map(storedBooks(db).map((book) => [book, resolveCanonicalBookName(book).canonical]));
  const known = (await readVerses(db)).filter((row) => names.get(row.book) && isReadable(row));
  // Leaves before anything is deleted, so a module with no known book keeps its verses and its
  // index as they were.
  if (!known.length) return { verseCount: 0, ftsCount: 0, remapped: false };
  const rows = known.map((row) => ({ ...row, book: names.get(row.book) ?? row.book }));

  await longTransaction(db, async () => {
    // All old names are cleared before the first insert. Deleting and inserting book by book could
    // remove verses just written, when a canonical name is itself one of the stored names still to
    // come.
    for (const [stored, canonical] of names) if (canonical) db.run('DELETE FROM bible_verses WHERE book = ?', [stored]);
    await insertRows(db, INSERT_VERSE, rows);
  });
  // Runs after the verses have their own transaction behind them, so a failure here doesn't undo
  // them. A missing index table also ends up as false, because the DELETE fails.
  const indexed = await replaceIndex(db, rows).then(
    () => true,
    () => false, // Without an index the verses can still be read and searched.
  );
  return {
    verseCount: rows.length,
    ftsCount: indexed ? rows.length : 0,
    remapped: known.some((row, i) => row.book !== rows[i]?.book),
  };
}

/**
 * Takes the first name that has readable verses and doesn't merge several. The usual variants are
 * looked up directly; the names in the database are listed and resolved only when those give
 * nothing.
 */
export function readChapter(db: SqliteDatabase, book: string, chapter: number): BibleChapter | null {
  const versesUnder = (name: string) =>
    db
      .all<BibleVerse>('SELECT verse, text FROM bible_verses WHERE book = ? AND chapter = ? ORDER BY verse', [
        name,
        chapter,
      ])
      .filter(({ verse, text }) => verse >= 1 && text.trim());
  const firstFilled = (names: Iterable<string>) => {
    for (const name of names) {
      const verses = versesUnder(name);
      if (verses.length) return { chapter, verses };
    }
    return null;
  };
  const { canonical } = resolveCanonicalBookName(book);
  const otherNames = () => storedBooks(db).filter((each) => resolveCanonicalBookName(each).canonical === canonical);
  // Without a canonical name the second search is skipped: otherwise unknown books, which all lack
  // one, would count as the same book.
  return firstFilled(bookNameVariants(book)) ?? (canonical ? firstFilled(otherNames()) : null);
}

/** The module's verses as one document; null when it has none. */
export async function bundleFromVerses(db: SqliteDatabase, header: BibleBundleHeader): Promise<BibleBundle | null> {
  const books = new Map<string, Map<number, BibleVerse[]>>();
  for (const stored of storedBooks(db)) {
    const { canonical, raw } = resolveCanonicalBookName(stored);
    // Stored names with the same canonical name share one map, so their chapters end up in one
    // book, the later name's verses behind the earlier one's.
    const chapters = books.get(canonical ?? raw) ?? new Map<number, BibleVerse[]>();
    for (const { chapter, verse, text } of db.all<StoredVerse>(VERSES_OF_BOOK, [stored]).filter(isReadable))
      chapters.set(chapter, [...(chapters.get(chapter) ?? []), { verse, text }]);
    // A book with no readable verse is left out, so an empty map below means that the module has
    // nothing to show.
    if (chapters.size) books.set(canonical ?? raw, chapters);
    await yieldToPage();
  }
  if (books.size === 0) return null;
  const { versionName, source, copyright } = header;
  const chaptersOf = (chapters: Map<number, BibleVerse[]>) =>
    [...chapters].map(([chapter, verses]) => ({ chapter, verses }));
  return {
    versionName,
    source,
    copyright,
    books: Object.fromEntries([...books].map(([book, chapters]) => [book, chaptersOf(chapters)])),
  };
}

/** All verses of a book as one text. Each stands on a line of its own: "\n3 16\tFor God so loved". */
export interface BookLines {
  book: string;
  lines: string;
}

/**
 * The line break in front of every verse, the first included, and the tab behind its number make
 * "\n3 16\t" an exact key: it matches neither 13 16 nor 3 160. Line breaks within a text become
 * spaces, or one verse would take up several lines. The order comes from the inner query.
 */
const LINES_OF_BOOK = `SELECT group_concat(char(10) || chapter || ' ' || verse || char(9) || replace(text, char(10), ' '), '')
  AS lines FROM (${VERSES_OF_BOOK})`;

/** Several times quicker than reading the verses one by one. */
export async function readBookLines(db: SqliteDatabase): Promise<BookLines[]> {
  const books: BookLines[] = [];
  for (const book of storedBooks(db)) {
    books.push({ book, lines: db.get<{ lines: string }>(LINES_OF_BOOK, [book])?.lines ?? '' });
    await yieldToPage();
  }
  return books;
}
