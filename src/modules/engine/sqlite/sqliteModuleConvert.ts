/*
 * Copies another program's SQLite database into a new module database, row by row. `sourceOf`
 * picks the table that fits the category and returns a `Source`, whose rows `convert` pulls one at
 * a time and inserts into the target. For a Bible the work is split: SQL maps books through the
 * temp table `book_map`, filters and sorts, then generators clean the text and merge rows of one
 * verse. Generators rely on sorted input, because they compare only neighbouring rows. One
 * `Account` is passed along and filled while rows are pulled, so it is complete only after the
 * copy loop.
 */
import { cleanVerseText, joinVerseRows } from '../../../documents/cleanup';
import { CodedError, collapseSpaces, pickLocaleText, trimmedTextOf } from '../../../platform';
import {
  bookIndexOf,
  bookNameFromUsfmCode,
  KOREAN_BOOK_SET,
  normalizeBookValue,
  versesNumbered,
} from '../../../scripture/references';
import { insertEntry, insertVerse, quoteSqlIdentifier, type SqliteDatabase } from '../../../storage';
import { Account, assertOneTranslation, type LeftOut } from '../account';
import { withoutExtension } from '../formats';
import { bundleKindForImportKind } from '../kinds';
import { dictionaryRowOf, type ParsedDictionaryEntry, type ParsedVerse, sharedVerses } from '../payload';
import { yieldImportProgressUi } from '../progress';
import {
  type BibleVerseLayout,
  bookNameInFile,
  bookValueToName,
  type CommentLayout,
  cleanSqliteVerseText,
  commentToEntry,
  countRows,
  type DictionaryLayout,
  dictionaryLayoutOf,
  distinctBookValues,
  type ForeignCommentRow,
  findBibleVerseTable,
  findCommentTables,
  foreignContentOf,
  listOwnTables,
  listSqliteColumns,
  nameOtherTables,
  orElse,
  rowToEntry,
  selectComments,
  selectEntries,
  selectVerses,
  verseLayoutOf,
  withForeignSqlite,
} from './foreignSqlite';
import { finishModuleDatabase, withNewModuleDatabase } from './moduleDatabase';

/**
 * `processed` counts rows written to the target, not rows read. The first reports, sent before the
 * source is counted, say 0 of 1.
 */
export interface ConversionProgress {
  processed: number;
  total: number;
  percent: number;
  /**
   * "map" is reported for Bibles and commentaries alone.
   */
  stage: 'detect' | 'map' | 'copy' | 'index' | 'pack';
}

export interface SqliteConversionOptions {
  code: string;
  /** Anything but "bible" and "commentary" is read as a dictionary. */
  category: string;
  /**
   * Stored in the module as its `versionName`; the name found in the source is only reported back.
   */
  title: string;
  source?: string;
  copyright?: string;
  fileName?: string;
  /**
   * Awaited, so a returned promise holds the conversion up until it settles, and a throw ends it.
   */
  onProgress?(progress: ConversionProgress): unknown;
}

export interface BookStats {
  book: string;
  chapterCount: number;
  verseCount: number;
}

export interface SqliteConversionResult {
  bytes: Uint8Array<ArrayBuffer>;
  category: string;
  /**
   * Zero unless the category is "bible", in which case `entryCount` is zero. Shared verses are
   * included.
   */
  verseCount: number;
  entryCount: number;
  /** In the table of the source. */
  totalRows: number;
  /** Of the verses, those that only tell where their words are. The source has no rows for them. */
  sharedVerseCount: number;
  bookStats: BookStats[];
  leftOut: LeftOut[];
  /**
   * Taken from the database, or else from the file name without its extension; undefined if both
   * yield nothing.
   */
  detectedName?: string;
  bookStyle: 'none' | 'numeric' | 'korean' | 'osis' | 'english' | 'mixed';
  textStyle: 'unknown' | 'tagged' | 'rtf' | 'html' | 'plain';
  repairs: string[];
}

/**
 * Goes into `module_meta` of the new module and also leads the list of `repairs`.
 */
const ENGINE = 'sqlite_sql_transform';
/**
 * A report also yields to the interface. Nothing else in the copy loop awaits, so a larger number
 * means longer stretches without a yield.
 */
const ROWS_BETWEEN_REPORTS = 4000;
/**
 * Anchored at both ends, so a column such as "book_name" doesn't count as a name.
 */
const NAME_COLUMN = /^(title|name|description|abbreviation|abbr|full_?name|comments?|version)$/i;
/**
 * A longer text is passed over and the search goes on with the next table.
 */
const LONGEST_NAME = 80;

const refusal = (korean: string, english: string) =>
  new CodedError('SQLITE_NOT_UNDERSTOOD', pickLocaleText(korean, english));

/**
 * NULL fails the comparison with '' just as blank text does, so neither uses up the limit.
 */
const firstTexts = (db: SqliteDatabase, table: string, column: string, count: number): string[] =>
  orElse([], () =>
    db.all(
      `SELECT ${quoteSqlIdentifier(column)} AS text FROM ${quoteSqlIdentifier(table)} WHERE trim(${quoteSqlIdentifier(column)}) <> '' LIMIT ?`,
      [count],
    ),
  ).map(({ text }) => trimmedTextOf(text));

/**
 * The first table that yields a usable name wins, so the order of `listOwnTables` decides between
 * several.
 */
function nameInFile(db: SqliteDatabase): string | undefined {
  for (const table of listOwnTables(db)) {
    const columns = listSqliteColumns(db, table);
    // Only the first matching column of a table is tried, even if its values turn out blank.
    const column = columns.find((each) => NAME_COLUMN.test(each));
    // In a table of settings "name" holds the keys, such as "language"; the title is the value of "description".
    const name =
      columns.join() === 'name,value'
        ? orElse('', () =>
            trimmedTextOf(db.get(`SELECT value FROM ${quoteSqlIdentifier(table)} WHERE name = 'description'`)?.value),
          )
        : column && firstTexts(db, table, column, 1)[0];
    if (name && collapseSpaces(name).length <= LONGEST_NAME) return collapseSpaces(name);
  }
}

function bookStyleOf(values: readonly unknown[]): SqliteConversionResult['bookStyle'] {
  // Each value counts for one style at most, and the order of the tests matters: "GEN" would also
  // pass the last test, so codes are tried before English names. A blank value adds nothing. The
  // values "1" and "GEN" together give "mixed", no values give "none".
  const styles = new Set(
    values.map(trimmedTextOf).flatMap((text) => {
      if (/^\d+(\.0+)?$/.test(text)) return 'numeric' as const;
      if (KOREAN_BOOK_SET.has(text)) return 'korean' as const;
      if (bookNameFromUsfmCode(text.toUpperCase())) return 'osis' as const;
      return /^[a-z]/i.test(text) ? ('english' as const) : [];
    }),
  );
  return styles.size > 1 ? 'mixed' : ([...styles][0] ?? 'none');
}

function textStyleOf(samples: readonly string[]): SqliteConversionResult['textStyle'] {
  // The samples are judged as one text, so a single marked one decides for all.
  const text = samples.join('\n');
  if (!text.trim()) return 'unknown';
  // Comes before the HTML test, which a tag such as `<WG123>` would pass as well.
  if (/<W[HG]\d|\[[^\]]+\]\s*\(기본/i.test(text)) return 'tagged';
  if (/^\{\\rtf|\\par\b/i.test(text)) return 'rtf';
  // A letter or slash must follow "<" directly, so "a < b" stays plain.
  return /<\/?[a-z][a-z\d]*[\s/>]/i.test(text) ? 'html' : 'plain';
}

/** What is copied, in its final order. */
interface Source {
  tables: readonly string[];
  textColumn: string;
  bookStyle: SqliteConversionResult['bookStyle'];
  /** Tags for the report. */
  repairs: string[];
  /**
   * For verses and entries, pulling a row is what reads and cleans it and adds to the account. The
   * rows come from a generator and can be walked once.
   */
  rows: Iterable<VerseRow | ParsedDictionaryEntry>;
}

/** `range` is the verse's number where that names several. */
type MappedRow = ParsedVerse & { range: string | null };

/** The rows of the 66 books in canonical order. The engine maps, filters and sorts, so no list of them is held. */
function mappedRows(db: SqliteDatabase, layout: BibleVerseLayout, values: readonly unknown[]): Iterable<MappedRow> {
  // Lives in the temp schema of the source's connection, apart from the source's own tables. It is
  // made when `mappedRows` is called, not when its rows are pulled, and `nameUnmapped` relies on
  // that. A second call on the same connection would fail, as the table would exist already.
  db.run('CREATE TEMP TABLE book_map (src TEXT PRIMARY KEY, book TEXT NOT NULL, sort_order INTEGER NOT NULL)');
  for (const value of values) {
    // A value that doesn't lead to one of the 66 names gets no row in the map. The join then drops
    // its verses, and `nameUnmapped` reports them.
    const book = normalizeBookValue(bookValueToName(value, true, layout.numbering));
    // A column of real numbers reads "1.0".
    for (const src of KOREAN_BOOK_SET.has(book) ? [trimmedTextOf(value), `${trimmedTextOf(value)}.0`] : [])
      db.run('INSERT OR IGNORE INTO temp.book_map VALUES (?, ?, ?)', [src, book, bookIndexOf(book)]);
  }
  // CROSS JOIN makes SQLite walk the source and look each book up by the map's key. In ORDER BY,
  // `chapter` and `verse` are the cast results, so 10 follows 9 even where the source stores text.
  // The cast of "16-18" is 16, which is why the whole value is kept as `range`.
  return db.iterate<MappedRow>(
    `SELECT map.book AS book, CAST(row.chapter AS INTEGER) AS chapter, CAST(row.verse AS INTEGER) AS verse, trim(row.text) AS text,
       CASE WHEN row.verse GLOB '[0-9]*[-–][0-9]*' THEN row.verse END AS range
     FROM (${selectVerses(layout)}) AS row CROSS JOIN temp.book_map AS map ON map.src = trim(CAST(row.book AS TEXT))
     WHERE CAST(row.chapter AS INTEGER) >= 1 AND CAST(row.verse AS INTEGER) >= 1 AND trim(row.text) <> ''
     ORDER BY map.sort_order, chapter, verse`,
  );
}

/**
 * `isShared` is set only on the rows `withShared` adds, so that `convert` can count them apart.
 */
type VerseRow = ParsedVerse & { isShared?: true };

/** A verse and those that share its text, as far as the next doesn't have their number. */
function* withShared(verse: ParsedVerse, next?: ParsedVerse): Generator<VerseRow> {
  yield verse;
  // If 16 shares its text with 17 and 18 and the next row is 18, the end is 18: 17 is added and 18
  // keeps its own words. A next row in another chapter or book sets no limit.
  const end = next?.book === verse.book && next.chapter === verse.chapter ? next.verse : Infinity;
  for (const shared of sharedVerses(verse)) if (shared.verse < end) yield { ...shared, isShared: true };
}

/** Rows of one verse follow each other and become one. */
function* versesOf(rows: Iterable<MappedRow>, layout: BibleVerseLayout, account: Account): Generator<VerseRow> {
  // The verse waits here until a row with another number comes, since more text may follow and
  // `withShared` needs to know the next verse. It may be changed in place because it hasn't been
  // yielded yet.
  let held: ParsedVerse | undefined;
  let texts: string[] = [];
  for (const { book, chapter, verse, range, text: stored } of rows) {
    const text = cleanVerseText(cleanSqliteVerseText(stored, layout, book, account));
    // The query has dropped blank rows already; this catches text that is empty only once its
    // markup is cleaned away. Such a row doesn't end the run of the held verse.
    if (!text) {
      account.leaveOut('noText', `${book} ${chapter}:${verse}`);
      continue;
    }
    if (range) account.leaveOut('severalVerses', `${book} ${chapter}:${range}`);
    if (held?.verse === verse && held.chapter === chapter && held.book === book) {
      texts.push(text);
      // Joined anew from all the pieces, not appended to the last result, so `joinVerseRows` sees
      // each row as it was.
      const whole = joinVerseRows(texts);
      // An unchanged text means that the row brought nothing new, such as a repeat, and it isn't
      // reported as joined.
      if (whole !== held.text) account.leaveOut('joined', `${book} ${chapter}:${verse} ${text}`);
      held.text = whole;
    } else {
      // With a range, `versesNumbered` supplies the verse fields in place of the plain number.
      const next = { book, chapter, text, ...(range ? versesNumbered(range) : { verse }) };
      if (held) yield* withShared(held, next);
      held = next;
      texts = [text];
    }
  }
  // The last verse has no successor to push it out of the loop.
  if (held) yield* withShared(held);
}

/** The rows come in order, and those of one headword become one entry: who looks a name up gets a single one. */
function* entriesOf<Row>(
  rows: Iterable<Row>,
  toEntry: (row: Row) => ParsedDictionaryEntry | null,
): Generator<ParsedDictionaryEntry> {
  let held: ParsedDictionaryEntry | undefined;
  // A set, so equal bodies under one headword are kept once, in the order of their first
  // appearance.
  let bodies = new Set<string>();
  for (const row of rows) {
    const entry = toEntry(row);
    if (!entry) continue;
    // Headwords are compared only with the one before, so the callers must sort first; a headword
    // that came back later would give a second entry.
    if (held && held.headword !== entry.headword) {
      yield { ...held, body: [...bodies].join('\n\n') };
      bodies = new Set();
    }
    // The fields other than the body come from the last row of the group.
    held = entry;
    bodies.add(entry.body);
  }
  if (held) yield { ...held, body: [...bodies].join('\n\n') };
}

/** What the mapping to the 66 books leaves out of a table of verses. */
function nameUnmapped(db: SqliteDatabase, layout: BibleVerseLayout, account: Account): void {
  // Needs `book_map` to be filled. Rows are grouped by book, cause and blankness, so a book of 500
  // verses that isn't in the map gives one line with the count 500, not 500 lines. `min` picks one
  // text as the example for its group.
  const rows = db.all<{ book: string; known: number; isPlaced: number; text: string; rows: number }>(
    `SELECT row.book AS book, src IS NOT NULL AS known, CAST(chapter AS INTEGER) >= 1 AND CAST(verse AS INTEGER) >= 1 AS isPlaced,
       min(substr(trim(text), 1, 200)) AS text, count(*) AS rows
     FROM (${selectVerses(layout)}) AS row LEFT JOIN temp.book_map ON src = trim(CAST(row.book AS TEXT))
     WHERE src IS NULL OR NOT (CAST(chapter AS INTEGER) >= 1 AND CAST(verse AS INTEGER) >= 1) OR coalesce(trim(text), '') = ''
     GROUP BY 1, 2, 3, coalesce(trim(text), '') = ''`,
  );
  for (const { book, known, isPlaced, text, rows: count } of rows) {
    // A row can fail in several ways but gets one reason: empty text comes first, then an unknown
    // book, then a chapter or verse below 1.
    const reason = !trimmedTextOf(text) ? 'noText' : !known ? 'unknownBook' : isPlaced ? 'noText' : 'noPlace';
    const name = bookValueToName(book, true, layout.numbering) || bookNameInFile(db, book) || trimmedTextOf(book);
    // Where the place is unusable, the words themselves tell the reader which row is meant;
    // otherwise the book's name does.
    account.leaveOut(reason, reason === 'noPlace' ? text : name, count);
  }
}

function verseSource(db: SqliteDatabase, layout: BibleVerseLayout, account: Account): Source {
  const values = distinctBookValues(db, layout);
  // Must come before `nameUnmapped`, which reads the temp table made here. The verses themselves
  // are pulled later, by `convert`.
  const rows = mappedRows(db, layout, values);
  const repairs = ['auto_sort:canon'];
  nameUnmapped(db, layout, account);
  nameOtherTables(db, layout, verseLayoutOf, account);
  if (layout.numbering === 'myBible') {
    // Read after `nameUnmapped` has added its counts; earlier it would lack the books left out by
    // the mapping.
    const skipped = account.countOf('unknownBook');
    repairs.push('mybible_numbering', ...(skipped ? [`mybible_apocrypha_skipped:${skipped}`] : []));
  }
  return {
    tables: [layout.table],
    textColumn: layout.text,
    bookStyle: bookStyleOf(values),
    repairs,
    rows: versesOf(rows, layout, account),
  };
}

/** The notes of each table in the order of the Bible, those on a chapter before those on its verses. */
function commentSource(db: SqliteDatabase, layouts: readonly CommentLayout[], account: Account): Source {
  const values = layouts.flatMap((layout) => distinctBookValues(db, layout));
  // Held in memory, unlike verses, because the sort needs the headword that `commentToEntry`
  // makes, which SQL can't see.
  const notes = layouts.flatMap((layout) =>
    db.all<ForeignCommentRow>(selectComments(layout)).flatMap((row) => {
      const entry = commentToEntry(row, layout, account);
      return entry ? { entry, place: [row.chapter, row.verse].map(Number) } : [];
    }),
  );
  // The book is the headword up to its first space. Book index 42, chapter 3, verse 16 give
  // 42003016, and a note on the whole chapter gives 42003000 and so comes first. Chapter and verse
  // must stay below 1000 to keep out of the next field. A place that isn't a number counts as 0.
  // The sort is stable, so notes on the same place keep the order of their tables.
  const order = ({ entry: { headword }, place: [chapter = 0, verse = 0] }: (typeof notes)[number]) =>
    (bookIndexOf(headword.replace(/ .*/, '')) * 1000 + (chapter || 0)) * 1000 + (verse || 0);
  return {
    tables: layouts.map(({ table }) => table),
    textColumn: layouts[0]?.text ?? '',
    bookStyle: bookStyleOf(values),
    repairs: ['auto_sort:canon'],
    rows: entriesOf(
      notes.sort((a, b) => order(a) - order(b)),
      ({ entry }) => entry,
    ),
  };
}

function entrySource(db: SqliteDatabase, layout: DictionaryLayout, account: Account): Source {
  nameOtherTables(db, layout, dictionaryLayoutOf, account);
  // `entriesOf` needs equal headwords side by side. The table's name is put in front because
  // SQLite would take a bare name in ORDER BY for a result alias first.
  const order = `${quoteSqlIdentifier(layout.table)}.${quoteSqlIdentifier(layout.headword)}`;
  return {
    tables: [layout.table],
    textColumn: layout.body,
    bookStyle: 'none',
    repairs: ['auto_sort:headword'],
    rows: entriesOf(db.iterate(`${selectEntries(layout)} ORDER BY ${order}`), (row) =>
      rowToEntry(row, layout, account),
    ),
  };
}

function sourceOf(db: SqliteDatabase, category: string, account: Account): Source {
  if (category === 'bible') {
    const verses = findBibleVerseTable(db);
    if (verses) return verseSource(db, verses, account);
    throw refusal(
      'SQLite 성경 스키마를 자동 인식하지 못했습니다.',
      'Could not automatically detect the SQLite Bible schema.',
    );
  }
  if (category === 'commentary') {
    const comments = findCommentTables(db);
    if (comments.length) return commentSource(db, comments, account);
    throw refusal(
      'SQLite 주석 스키마를 자동 인식하지 못했습니다.',
      'Could not automatically detect the SQLite commentary schema.',
    );
  }
  // Unlike the branches above, this asks what the file holds as a whole, so a file recognised as a
  // Bible is refused here.
  const content = foreignContentOf(db);
  if (content?.kind === 'dictionary') return entrySource(db, content.layout, account);
  throw refusal(
    'SQLite 사전/주석 스키마를 자동 인식하지 못했습니다.',
    'Could not automatically detect the SQLite dictionary/commentary schema.',
  );
}

async function convert(
  db: SqliteDatabase,
  target: SqliteDatabase,
  options: SqliteConversionOptions,
): Promise<SqliteConversionResult> {
  const { category, title, source = 'User Import', copyright = 'User Import', fileName = '', onProgress } = options;
  await onProgress?.({ processed: 0, total: 1, percent: 6, stage: 'detect' });
  const account = new Account();
  // Throws before anything is written if no table fits the category.
  const { tables, textColumn, bookStyle, repairs, rows } = sourceOf(db, category, account);
  const hasBooks = category === 'bible' || category === 'commentary';
  if (hasBooks) await onProgress?.({ processed: 0, total: 1, percent: 12, stage: 'map' });
  const detectedName = nameInFile(db) ?? (withoutExtension(fileName).trim() || undefined);
  const textStyle = textStyleOf(firstTexts(db, tables[0] ?? '', textColumn, 4));
  // Rows of the source, which needn't equal the rows written: merged and dropped rows lower that
  // number, shared verses raise it.
  const totalRows = tables.reduce((sum, table) => sum + countRows(db, table), 0);

  let copied = 0;
  let sharedVerseCount = 0;
  const report = async (stage: ConversionProgress['stage'], percent: number) => {
    // Shared verses can push `copied` past the source's count; the maximum keeps `processed` from
    // exceeding `total`.
    await onProgress?.({ processed: copied, total: Math.max(copied, totalRows), percent, stage });
    await yieldImportProgressUi();
  };
  for (const row of rows) {
    // Only dictionary and comment entries have a headword, so its presence tells the two kinds of
    // row apart.
    if ('headword' in row) insertEntry(target, dictionaryRowOf(row));
    else {
      insertVerse(target, row);
      if (row.isShared) sharedVerseCount++;
    }
    // The copy starts from 10 percent: 4000 of 31000 rows give 10 + 10 = 20. The cap of 90 holds
    // when shared verses outnumber the estimate.
    if (++copied % ROWS_BETWEEN_REPORTS === 0)
      await report('copy', totalRows ? Math.min(90, Math.round((80 * copied) / totalRows) + 10) : 50);
  }
  if (!copied)
    throw refusal(
      '자동 변환에서 저장할 항목을 찾지 못했습니다.',
      'No items to save were found in the automatic conversion.',
    );

  // Has to wait for the loop to end, as joined verses reach the account only while rows are
  // pulled.
  assertOneTranslation(account, copied);

  await report('index', 88);
  // Written before the database is finished, so that the returned bytes contain it.
  target.run("INSERT INTO module_meta (key, value) VALUES ('conversion_engine', ?)", [ENGINE]);
  const { bytes, fts } = finishModuleDatabase(target, { versionName: title, source, copyright, books: {} });
  await report('pack', 96);
  // The book figures are read back from the target, which must therefore still be open after
  // finishing. Tags that don't apply are falsy and drop out of `repairs`.
  return {
    bytes,
    category,
    verseCount: category === 'bible' ? copied : 0,
    entryCount: category === 'bible' ? 0 : copied,
    totalRows,
    sharedVerseCount,
    bookStats: target.all<BookStats>(
      'SELECT book, count(DISTINCT chapter) AS chapterCount, count(*) AS verseCount FROM bible_verses GROUP BY book',
    ),
    leftOut: account.leftOut,
    detectedName,
    bookStyle,
    textStyle,
    repairs: [
      ENGINE,
      hasBooks && `auto_book:${bookStyle}`,
      `auto_text:${textStyle}`,
      ...repairs,
      detectedName && 'auto_name',
      fts && 'auto_index:fts',
    ].flatMap((tag) => tag || []),
  };
}

/** Makes a finished module database of another program's Bible, commentary or dictionary. */
export const convertSqliteToModuleDb = (
  bytes: Uint8Array,
  options: SqliteConversionOptions,
): Promise<SqliteConversionResult> =>
  withForeignSqlite(bytes, (db) =>
    withNewModuleDatabase({ code: options.code, category: bundleKindForImportKind(options.category) }, (target) =>
      convert(db, target, options),
    ),
  );
