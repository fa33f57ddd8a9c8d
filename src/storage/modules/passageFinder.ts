import { escapeLikePattern } from '../../documents/cleanup';
import { escapeRegExp, fieldsOf, isPlainObject, parseJsonLoose } from '../../platform';
import {
  canonicalBookName,
  chapterCountOfBook,
  type PassageReference,
  passageContainsVerse,
  passageSpansChapters,
  RANGE_SIGNS,
  readTypedReference,
  referencesIn,
  verseRangeInChapter,
  versesInChapter,
} from '../../scripture/references';
import { firstField, itemsOf, parseDocument, termOf, textField, verseLabel } from '../documents/moduleDocument';
import type { SqliteDatabase, SqlRow } from '../sqlite/sqliteDatabase';
import { columnsByTable, LIST_COLUMNS, quoteSqlIdentifier, type TableColumn } from '../sqlite/tableRows';
import type { DictionaryHit } from './moduleDbHost';

/** A chapter of a book that the module may name in several ways. */
interface ChapterToFind {
  books: readonly string[];
  chapter: number;
}

/** Verse 0 is the chapter as a whole. */
type IsAbout = (verse: number) => boolean;

interface ChapterEntry extends DictionaryHit {
  isAbout: IsAbout;
}

const entry = (headword: string, snippet: string, isAbout: IsAbout): ChapterEntry => ({
  headword,
  snippet,
  rank: 0,
  isAbout,
});

/** The surest first. */
const STAGES = [inReferences, inEntryTexts, inOtherTables, inVerses, inDocument];

/** The chapter last asked of each database: screens ask for its verses one after another. */
const lastChapters = new WeakMap<SqliteDatabase, { key: string; stages: ChapterEntry[][] }>();

/**
 * The entries of a commentary or dictionary that speak of a chapter or verse, at most `limit`. Modules name their
 * passages in many ways: the next one is tried only when nothing was found for the whole chapter.
 */
export function findPassage(
  db: SqliteDatabase,
  { verse, ...chapter }: ChapterToFind & { verse?: number },
  limit: number,
): DictionaryHit[] {
  const key = JSON.stringify([chapter, db.get('SELECT total_changes()')]);
  const last = lastChapters.get(db);
  const stages = last?.key === key ? last.stages : [];
  lastChapters.set(db, { key, stages });
  for (const [index, stage] of STAGES.entries()) {
    stages[index] ??= entriesOf(() => stage(db, chapter));
    if (!stages[index].length) continue;
    const hits = new Map<string, DictionaryHit>();
    // Several notes on one verse have the same name.
    for (const { isAbout, ...hit } of stages[index])
      if (verse === undefined || isAbout(verse)) hits.set(`${hit.headword}\n${hit.snippet}`, hit);
    return [...hits.values()].slice(0, limit);
  }
  return [];
}

function entriesOf(stage: () => ChapterEntry[]): ChapterEntry[] {
  try {
    return stage();
  } catch {
    return []; // Modules of other programs lack some of the tables.
  }
}

/** A condition for `count` texts, one of which must be in one of the columns. */
const anyContains = (columns: readonly string[], count: number) =>
  columns
    .flatMap((column) => Array.from({ length: count }, (_, index) => `${column} LIKE ?${index + 1} ESCAPE '\\'`))
    .join(' OR ');
const containing = (texts: readonly string[]) => texts.map((text) => `%${escapeLikePattern(text)}%`);

const toReferences = (value: unknown): PassageReference[] => {
  if (Array.isArray(value)) return value.flatMap(toReferences);
  if (isPlainObject(value)) {
    const { book, chapter, verse } = value;
    return toReferences(`${book} ${chapter}${verse ? `:${verse}` : ''}`);
  }
  return String(value ?? '')
    .split(';')
    .flatMap((text) => readTypedReference(text) ?? referencesIn(text).flatMap(({ passage }) => passage ?? []));
};

const isWholeChapter = (reference: PassageReference) =>
  reference.startVerse === 1 &&
  reference.endVerse >= versesInChapter(reference.book, reference.chapter) &&
  !passageSpansChapters(reference);

/** Of which verses an entry with these references speaks; null when of none in the chapter. */
function versesNamed(references: unknown, { books, chapter }: ChapterToFind): IsAbout | null {
  const wanted = books.map((book) => canonicalBookName(book));
  const named = toReferences(references).filter(
    (reference) => wanted.includes(reference.book) && verseRangeInChapter(reference, chapter),
  );
  // What is said of a whole chapter stands in for a verse only when there is nothing better.
  const isAbout: IsAbout = (verse) =>
    named.some((reference) =>
      verse ? !isWholeChapter(reference) && passageContainsVerse(reference, chapter, verse) : isWholeChapter(reference),
    );
  return named.length ? isAbout : null;
}

/** "Psalm" is found with "ps", and "II Kings", as "2 Kings", with "ki". */
const shortestNames = (names: readonly string[]) => {
  const lower = [...new Set(names.map((name) => name.toLowerCase().replace(/^[1-3] ?/, '')))];
  return lower.filter((name) => !lower.some((other) => other !== name && name.includes(other)));
};

/** "창 6:9-9:17" speaks of the chapters between as well, without their numbers. */
const SPANS_CHAPTERS = new RegExp(`[${RANGE_SIGNS}]\\s*\\d+\\s*[:장편]|(?<![:\\d])\\d+\\s*[${RANGE_SIGNS}]`);

function inReferences(db: SqliteDatabase, chapter: ChapterToFind): ChapterEntry[] {
  const names = shortestNames(chapter.books);
  const rows = db.all<{ id: number; headword: string; refs: string | null }>(
    `SELECT id, headword, scripture_refs_json AS refs FROM dictionary_entries
     WHERE ${anyContains(['headword', 'refs'], names.length)} ORDER BY id`,
    containing(names),
  );
  // "Jude 3" is a verse.
  const isOnlyChapter = chapter.books.some((book) => chapterCountOfBook(canonicalBookName(book) ?? '') === 1);
  const hasNumber = new RegExp(isOnlyChapter ? '' : `(?<!\\d)${chapter.chapter}(?!\\d)`);
  return rows.flatMap(({ id, headword, refs }) => {
    const written = `${headword} ${refs}`;
    if (!hasNumber.test(written) && !SPANS_CHAPTERS.test(written)) return [];
    const isAbout = versesNamed([headword, parseJsonLoose(refs)], chapter);
    const body = isAbout && db.get<{ body: string }>('SELECT body FROM dictionary_entries WHERE id = ?', [id])?.body;
    return isAbout && body?.trim() ? entry(headword, body, isAbout) : [];
  });
}

/** A passage in running text. "다시 1:1" doesn't name 시편, nor "1 John 1:1" the Gospel, nor 1:10 the first verse. */
function writtenPassage({ books, chapter }: ChapterToFind, verse?: number): RegExp {
  const names = [...books].sort((a, b) => b.length - a.length).map(escapeRegExp);
  const start = `(?<!\\p{L}|(?<![\\d:])[1-3] ?)(?:${names.join('|')})\\.? ?${chapter}`;
  return new RegExp(start + (verse ? `(?::${verse}(?!\\d)|[장편] ?${verse}절)` : '[:장편]'), 'iu');
}

function versesWritten(text: string, chapter: ChapterToFind): IsAbout | null {
  return writtenPassage(chapter).test(text) ? (verse) => verse > 0 && writtenPassage(chapter, verse).test(text) : null;
}

/** How a chapter begins in running text, for the database to search. */
const writtenStarts = ({ books, chapter }: ChapterToFind) =>
  containing(books.flatMap((book) => [`${book} ${chapter}`, `${book}${chapter}`, `${book}. ${chapter}`]));

function inEntryTexts(db: SqliteDatabase, chapter: ChapterToFind): ChapterEntry[] {
  const starts = writtenStarts(chapter);
  const rows = db.all<{ headword: string; body: string }>(
    `SELECT headword, body FROM dictionary_entries WHERE ${anyContains(['headword', 'body'], starts.length)} ORDER BY id`,
    starts,
  );
  return rows.flatMap(({ headword, body }) => {
    const isAbout = versesWritten(`${headword}\n${body}`, chapter);
    return isAbout && body.trim() ? entry(headword, body, isAbout) : [];
  });
}

const IDENTIFIER = /^[a-z_]\w*$/i;
const TEXT_COLUMN = /body|content|text|comment|note|definition|article|entry|value|term|title/i;
const BODY_COLUMN = /body|content|text|comment|definition|article/i;
const HEADWORD_COLUMN = /term|title|headword|name/i;

/** Modules of other programs keep their texts in tables of their own. */
function inOtherTables(db: SqliteDatabase, chapter: ChapterToFind): ChapterEntry[] {
  return [...columnsByTable(db.all<TableColumn>(LIST_COLUMNS))].flatMap(([table, columns]) => {
    if (!IDENTIFIER.test(table) || table === 'dictionary_entries') return [];
    const names = columns.map(({ name }) => name).filter((name) => IDENTIFIER.test(name));
    return inTable(db, table, names, chapter);
  });
}

function inTable(
  db: SqliteDatabase,
  table: string,
  columns: readonly string[],
  chapter: ChapterToFind,
): ChapterEntry[] {
  const searched = columns.filter((name) => TEXT_COLUMN.test(name));
  const body = searched.find((name) => BODY_COLUMN.test(name)) ?? searched[0];
  if (body === undefined) return [];
  const headword = columns.find((name) => HEADWORD_COLUMN.test(name)) ?? body;
  const asText = (name: string) => `CAST(${quoteSqlIdentifier(name)} AS TEXT)`;
  const starts = writtenStarts(chapter);
  const rows = db.all(
    `SELECT ${[...new Set([...searched, headword])].map((name) => `${asText(name)} AS ${quoteSqlIdentifier(name)}`)}
     FROM ${quoteSqlIdentifier(table)} WHERE ${anyContains(searched.map(asText), starts.length)}`,
    starts,
  );
  const textOf = (row: SqlRow, name: string) => String(row[name] ?? '').trim();
  return rows.flatMap((row) => {
    const isAbout = versesWritten(searched.map((name) => textOf(row, name)).join('\n'), chapter);
    return isAbout && textOf(row, body) ? entry(textOf(row, headword), textOf(row, body), isAbout) : [];
  });
}

function inVerses(db: SqliteDatabase, { books, chapter }: ChapterToFind): ChapterEntry[] {
  for (const book of books) {
    const rows = db.all<{ verse: number; text: string }>(
      'SELECT verse, text FROM bible_verses WHERE book = ? AND chapter = ? ORDER BY verse',
      [book, chapter],
    );
    if (rows.length) return rows.map(({ verse, text }) => verseEntry(book, chapter, verse, text));
  }
  return [];
}

const verseEntry = (book: string, chapter: number, number: number, text: string) =>
  entry(verseLabel(book, chapter, number), text.trim(), (verse) => verse === number);

function inDocument(db: SqliteDatabase, chapter: ChapterToFind): ChapterEntry[] {
  const stored = db.get<{ bundle_json: string }>('SELECT bundle_json FROM bundle_payload');
  const document = parseDocument(stored?.bundle_json);
  const entries = itemsOf(document.entries).flatMap(([key, item]) => {
    const headword = termOf(key, item);
    const body = textField(item, 'body', 'text', 'content', 'commentary', 'note');
    const references = firstField(item, ['scriptureRefs', 'references', 'scriptures', 'reference', 'ref']);
    const isAbout = body ? versesNamed([headword, references], chapter) : null;
    return isAbout ? entry(headword, body, isAbout) : [];
  });
  return entries.length ? entries : versesOfDocument(fieldsOf(document.books), chapter);
}

function versesOfDocument(named: Readonly<Record<string, unknown>>, { books, chapter }: ChapterToFind): ChapterEntry[] {
  const wanted = books.map((book) => canonicalBookName(book));
  return Object.entries(named)
    .filter(([name]) => wanted.includes(canonicalBookName(name)))
    .flatMap(([name, chapters]) =>
      itemsOf(chapters)
        .filter(([, item]) => Number(item.chapter) === chapter)
        .flatMap(([, { verses }]) => itemsOf(verses))
        .flatMap(([, item]) => {
          const text = textField(item, 'text', 'body');
          return text ? verseEntry(name, chapter, Number(item.verse), text) : [];
        }),
    );
}
