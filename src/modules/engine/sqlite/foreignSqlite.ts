import { collapseSpaces, trimmedTextOf } from '../../../platform';
import {
  bookIndexFromMyBibleNumber,
  isMyBibleNewTestamentNumber,
  looksLikeMyBibleBookNumbers,
  stripVerseMarkup,
} from '../../../scripture';
import { bookNameFromNumber, normalizeBookValue } from '../../../scripture/references';
import { openSqlite, quoteSqlIdentifier, type SqliteDatabase } from '../../../storage';
import { isVersePlace, type ParsedVerse } from '../payload';

/** Which program's tables are looked for first. */
export type SqliteHint = 'generic' | 'esword' | 'mysword';

export interface BibleVerseLayout {
  table: string;
  book: string;
  chapter: string;
  verse: string;
  text: string;
  bookIsNumeric: boolean;
  numbering?: 'myBible';
}

export interface DictionaryLayout {
  table: string;
  headword: string;
  body: string;
}

export interface SqliteTableSummary {
  name: string;
  columns: string[];
  rowCount: number;
}

/** A row of another program, as it stands there. */
export type ForeignVerseRow = Record<'book' | 'chapter' | 'verse' | 'text', unknown>;

/** Opens a file from outside; nothing that it defines is run. */
export const openSqliteFromBytes = (bytes: Uint8Array): Promise<SqliteDatabase> =>
  openSqlite(bytes, { untrusted: true });

/** The same for one task, after which it is closed. */
export async function withForeignSqlite<T>(
  bytes: Uint8Array,
  task: (db: SqliteDatabase) => T | Promise<T>,
): Promise<T> {
  const db = await openSqliteFromBytes(bytes);
  try {
    return await task(db);
  } finally {
    db.close();
  }
}

/** For looks into a foreign file that may fail without harm. */
export function orElse<T>(fallback: T, read: () => T): T {
  try {
    return read();
  } catch {
    return fallback;
  }
}

const names = (rows: { name: string }[]) => rows.map(({ name }) => name);

export const listSqliteTables = (db: SqliteDatabase): string[] =>
  names(db.all("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name"));
export const listOwnTables = (db: SqliteDatabase): string[] =>
  listSqliteTables(db).filter((table) => !/^sqlite_/i.test(table));

/** None for a virtual table of a kind that our engine lacks. */
export const listSqliteColumns = (db: SqliteDatabase, table: string): string[] =>
  orElse([], () => names(db.all(`PRAGMA table_info(${quoteSqlIdentifier(table)})`)));

export const countRows = (db: SqliteDatabase, table: string): number =>
  orElse(0, () => Number(db.get(`SELECT count(*) AS rows FROM ${quoteSqlIdentifier(table)}`)?.rows));

export const summarizeSqliteTables = (db: SqliteDatabase): SqliteTableSummary[] =>
  listOwnTables(db).map((name) => ({ name, columns: listSqliteColumns(db, name), rowCount: countRows(db, name) }));

/** The first candidate that is there, in the table's own spelling. */
export function findColumn(columns: readonly string[], candidates: readonly string[]): string | null {
  for (const candidate of candidates) {
    const found = columns.find((column) => column.toLowerCase() === candidate.toLowerCase());
    if (found !== undefined) return found;
  }
  return null;
}

const words = (list: string) => list.split(', ');
const KNOWN_COLUMNS = {
  book: words('book, book_number, booknumber, b'),
  chapter: words('chapter, ch, c'),
  verse: words('verse, v'),
  text: words('text, scripture, content, verse_text, btext'),
};
const ANY_COLUMNS = {
  book: words('book, book_number, booknumber, book_id, book id, bookid, bnumber, b'),
  chapter: words('chapter, ch, cnumber, c'),
  verse: words('verse, vnumber, v'),
  text: [...KNOWN_COLUMNS.text, 'body'],
};
const HEADWORD_COLUMNS = words('scode, topic, word, term, entry, title, name, heading');
const BODY_COLUMNS = words('dtext, htext, definition, data, content, text, body, html, commentary');

/** Where a program keeps its verses, and the column that it prefers for the text. */
const KNOWN_TABLES = [
  { hints: ['generic', 'esword', 'mysword'], table: 'Bible', text: 'btext', bookIsNumeric: true },
  { hints: ['generic', 'mysword'], table: 'verses', text: 'text', bookIsNumeric: false },
];

/** The layout of a table that has the four columns of a verse; also for tables that aren't SQLite's. */
export function verseLayoutOf(
  table: string,
  columns: readonly string[],
  candidates = ANY_COLUMNS,
): BibleVerseLayout | null {
  const [book, chapter, verse, text] = [candidates.book, candidates.chapter, candidates.verse, candidates.text].map(
    (each) => findColumn(columns, each),
  );
  return book && chapter && verse && text
    ? { table, book, chapter, verse, text, bookIsNumeric: /number|id$/i.test(book) }
    : null;
}

export function dictionaryLayoutOf(table: string, columns: readonly string[]): DictionaryLayout | null {
  const headword = findColumn(columns, HEADWORD_COLUMNS);
  const body = findColumn(columns, BODY_COLUMNS);
  return headword && body ? { table, headword, body } : null;
}

export function findBibleVerseTable(db: SqliteDatabase, hint: SqliteHint = 'generic'): BibleVerseLayout | null {
  const tables = listSqliteTables(db);
  const known = KNOWN_TABLES.map(({ hints, table, text, bookIsNumeric }) => {
    const name = hints.includes(hint) && findColumn(tables, [table]);
    const layout =
      name &&
      verseLayoutOf(name, listSqliteColumns(db, name), { ...KNOWN_COLUMNS, text: [text, ...KNOWN_COLUMNS.text] });
    return layout && { ...layout, bookIsNumeric: bookIsNumeric || layout.bookIsNumeric };
  });
  const layout =
    known.find(Boolean) || tables.map((table) => verseLayoutOf(table, listSqliteColumns(db, table))).find(Boolean);
  if (!layout) return null;
  return layout.bookIsNumeric && hasMyBibleNumbers(db, layout) ? { ...layout, numbering: 'myBible' } : layout;
}

export const distinctBookValues = (db: SqliteDatabase, { table, book }: BibleVerseLayout): unknown[] =>
  orElse([], () =>
    db
      .all(`SELECT DISTINCT ${quoteSqlIdentifier(book)} AS book FROM ${quoteSqlIdentifier(table)}`)
      .map((row) => row.book),
  );

export const countDistinctBooks = (db: SqliteDatabase, layout: BibleVerseLayout): number | undefined =>
  distinctBookValues(db, layout).length || undefined;

function hasMyBibleNumbers(db: SqliteDatabase, layout: BibleVerseLayout): boolean {
  const numbers = distinctBookValues(db, layout).map(Number);
  const booksColumns = listSqliteColumns(db, 'books');
  const hasBooksTable = ['book_number', 'long_name'].every((column) => findColumn(booksColumns, [column]));
  return numbers.every(Number.isFinite) && looksLikeMyBibleBookNumbers(numbers, hasBooksTable);
}

export const findDictionaryTable = (db: SqliteDatabase): DictionaryLayout | null =>
  listSqliteTables(db)
    .map((table) => dictionaryLayoutOf(table, listSqliteColumns(db, table)))
    .find(Boolean) ?? null;

/** Some programs store their texts as blobs. */
const asText = (column: string) => `CAST(${quoteSqlIdentifier(column)} AS TEXT)`;

/** Gives `ForeignVerseRow`s. */
export const selectVerses = ({ table, book, chapter, verse, text }: BibleVerseLayout): string =>
  `SELECT ${quoteSqlIdentifier(book)} AS book, ${quoteSqlIdentifier(chapter)} AS chapter, ${quoteSqlIdentifier(verse)} AS verse,
     ${asText(text)} AS text FROM ${quoteSqlIdentifier(table)}`;

export const selectEntries = ({ table, headword, body }: DictionaryLayout): string =>
  `SELECT ${asText(headword)} AS headword, ${asText(body)} AS body FROM ${quoteSqlIdentifier(table)}`;

const wholeNumber = (value: unknown) => Number.parseInt(trimmedTextOf(value), 10);

/** Empty for a missing value, and for a MyBible book outside the 66. */
export function bookValueToName(value: unknown, isNumeric: boolean, numbering?: 'myBible'): string {
  const text = trimmedTextOf(value);
  if (!text || !isNumeric) return normalizeBookValue(text);
  // The whole text: "1 Samuel" and "1Co" are not the first book.
  const number = Number(text);
  if (numbering === 'myBible') return bookNameFromNumber(bookIndexFromMyBibleNumber(number) ?? 0) ?? '';
  return bookNameFromNumber(number) ?? text;
}

// Letter case matters: <Rf> ends what <RF> began, and <H6> is a Strong's number.
const NOTES = /<RF\b[^>]*>.*?<Rf>|<not>.*?<\/not>/gs;
const HEADINGS_AND_INDENTS = /<TS\d*>.*?<Ts>|<(h[1-6])\b[^>]*>.*?<\/\1>|<\/?t>/gs;

/** The verse without the notes and headings that other programs put into it. */
export function cleanSqliteVerseText(text: string, { numbering }: BibleVerseLayout, bookValue: unknown): string {
  const verse = text.replace(NOTES, '').replace(HEADINGS_AND_INDENTS, ' ');
  if (numbering !== 'myBible') return collapseSpaces(verse);
  return stripVerseMarkup(verse, isMyBibleNewTestamentNumber(Number(bookValue)) ? 'nt' : 'ot');
}

/** The row with its text as it stands; null when it has no place or no text. */
export function rowToNote(row: ForeignVerseRow, { bookIsNumeric, numbering }: BibleVerseLayout): ParsedVerse | null {
  const book = normalizeBookValue(bookValueToName(row.book, bookIsNumeric, numbering));
  const note = {
    book,
    chapter: wholeNumber(row.chapter),
    verse: wholeNumber(row.verse),
    text: trimmedTextOf(row.text),
  };
  return book && isVersePlace(note.chapter) && isVersePlace(note.verse) && note.text ? note : null;
}

export function rowToVerse(row: ForeignVerseRow, layout: BibleVerseLayout): ParsedVerse | null {
  const note = rowToNote(row, layout);
  const text = note && cleanSqliteVerseText(note.text, layout, row.book);
  return text ? { ...note, text } : null;
}

/** A commentary's note on a verse, under the verse's name. */
export function noteToEntry({ book, chapter, verse, text }: ParsedVerse) {
  const headword = `${book} ${chapter}:${verse}`;
  return { headword, body: text, scriptureRefs: [headword] };
}

export function rowToEntry(row: Record<string, unknown>) {
  const entry = { headword: trimmedTextOf(row.headword), body: trimmedTextOf(row.body) };
  return entry.headword && entry.body ? entry : null;
}
