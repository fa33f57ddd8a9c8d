/*
 * Looks up a Bible passage in a module database and gives headwords with their texts. The stages
 * run from explicit references through running text and foreign tables to plain verses and the
 * stored JSON document, and the first one with a result ends the search. Most stages work in two
 * steps: a broad LIKE in SQL narrows the rows, then a regular expression rejects neighbours such
 * as 3:16 when 3:1 was asked. Each stage keeps to the limit itself, and nothing is remembered
 * between calls.
 */
import { escapeLikePattern } from '../documents/cleanup';
import { escapeRegExp } from '../platform';
import type { DictionaryHit } from './moduleDbHost';
import {
  type DocumentFields,
  firstField,
  itemsOf,
  parseDocument,
  recordOf,
  termOf,
  textField,
  verseLabel,
} from './moduleDocument';
import type { SqliteDatabase, SqlRow } from './sqliteDatabase';
import { columnsByTable, LIST_COLUMNS, quoteSqlIdentifier, type TableColumn } from './tableRows';

/** A place in the books that a module may name in several ways. */
export interface PassageToFind {
  /**
   * The order counts: hits for earlier names fill the limit first, and inVerses stops at the first
   * name that has verses.
   */
  books: readonly string[];
  chapter: number;
  /**
   * Left out, the whole chapter is asked for.
   */
  verse?: number;
}

/**
 * The entries of a commentary or dictionary that speak of a chapter or verse, at most `limit`. Modules name their
 * passages in many ways, so the surest is tried first, and the next only when nothing was found.
 */
export function findPassage(db: SqliteDatabase, passage: PassageToFind, limit: number): DictionaryHit[] {
  const found = inReferences(db, passage, limit);
  const stages = [inEntryTexts, inOtherTables, inVerses, inDocument];
  // Results of two stages are never mixed, so the list stays within the limit. A stage that throws
  // has added nothing, and the next one gets its turn.
  for (const stage of stages) {
    if (found.length) break;
    try {
      found.push(...stage(db, passage, limit));
    } catch {
      // Modules of other programs lack some of the tables.
    }
  }
  return found;
}

/**
 * The rank is the same for every hit; only the order of the list says which comes first.
 */
const hit = (headword: string, snippet: string): DictionaryHit => ({ headword, snippet, rank: 0 });
/**
 * Every LIKE that takes this pattern needs ESCAPE '\\', or an escaped % or _ in a book name would
 * be misread.
 */
const containing = (text: string) => `%${escapeLikePattern(text)}%`;

/** The first hits of each kind that differ by their key. */
function firstHits<T>(items: Iterable<T>, limit: number, keyOf: (item: T) => string): T[] {
  const hits = new Map<string, T>();
  for (const item of items) {
    // Checked before an item is looked at, so a generator such as entriesAbout does no further
    // work once the limit is reached.
    if (hits.size >= limit) break;
    if (!hits.has(keyOf(item))) hits.set(keyOf(item), item);
  }
  return [...hits.values()];
}

/** 3:1, 3장 … 1절 or "chapter":3, but neither 13:1 nor 3:16. */
function chapterForms({ chapter, verse }: PassageToFind): RegExp {
  // For 3:1 the lookbehind rejects 13:1 and the lookahead after the verse rejects 3:16. The JSON
  // form covers the chapter alone, and its lookahead keeps "chapter":3 from matching "chapter":31.
  // The s flag lets the text between 장 and 절 run over line breaks.
  const start = `(?<!\\d)${chapter}`;
  const inJson = `"chapter":${chapter}(?!\\d)`;
  return verse
    ? new RegExp(`${start}:${verse}(?!\\d)|${start}장.*?(?<!\\d)${verse}절|${inJson}`, 's')
    : new RegExp(`${start}:|${start}장|${inJson}`);
}

function inReferences(db: SqliteDatabase, passage: PassageToFind, limit: number): DictionaryHit[] {
  const forms = chapterForms(passage);
  // With no verse asked, the empty pattern matches any text and the condition drops out.
  const verseInJson = passage.verse ? new RegExp(`"verse":${passage.verse}(?!\\d)`) : /(?:)/;
  const names = (text: string, book: string) => text.toLowerCase().includes(book.toLowerCase());
  const ids = passage.books.flatMap((book) => {
    // Only a rough selection: %3% also lets 13 and 31 through, and the filter below sorts them
    // out. coalesce turns missing references into text that the patterns can test.
    const rows = db.all<{ id: number; headword: string; refs: string }>(
      `SELECT id, headword, coalesce(scripture_refs_json, '') AS refs FROM dictionary_entries
       WHERE (refs LIKE ?1 ESCAPE '\\' AND refs LIKE ?2) OR (headword LIKE ?1 ESCAPE '\\' AND headword LIKE ?2)
       ORDER BY id`,
      [containing(book), `%${passage.chapter}%`],
    );
    // Book and number must stand in the same field: a book in the headword and a chapter in the
    // references don't make a hit.
    return rows
      .filter(
        ({ headword, refs }) =>
          (names(refs, book) && forms.test(refs) && verseInJson.test(refs)) ||
          (names(headword, book) && forms.test(headword)),
      )
      .slice(0, limit);
  });
  // Bodies are fetched only for the entries that remain, not for every candidate row.
  return firstHits(ids, limit, ({ headword }) => headword).map(({ id, headword }) => {
    const entry = db.get<{ body: string }>('SELECT body FROM dictionary_entries WHERE id = ?', [id]);
    return hit(headword, entry?.body ?? '');
  });
}

/**
 * The text is what LIKE searches for, and isIn then confirms the row.
 */
interface WrittenReference {
  text: string;
  /** True where the text stands alone, not as the beginning of "3:16". */
  isIn(text: string): boolean;
}

/** The passage as it is written in running text, with each asked book. */
function writtenReferences(
  { books, chapter, verse }: PassageToFind,
  forms: readonly string[] = verse
    ? [` ${chapter}:${verse}`, `${chapter}:${verse}`, ` ${chapter}장 ${verse}절`, `${chapter}장 ${verse}절`]
    : [` ${chapter}:`, `${chapter}:`, ` ${chapter}장`, `${chapter}장`],
): WrittenReference[] {
  // A blank name has to go: it would leave just " 3:16", which fits any book.
  const names = books.map((book) => book.trim()).filter(Boolean);
  // Each name is paired with each form. "John" with 3 and 16 gives "John 3:16", "John3:16", "John
  // 3장 16절" and "John3장 16절".
  return names.flatMap((book) =>
    forms.map((form) => {
      // The lookahead is needed only after a verse, as the chapter forms already end in a colon or
      // 장. Without the g flag the pattern keeps no position, so one object can test row after row.
      const pattern = new RegExp(`${escapeRegExp(book + form)}${verse ? '(?!\\d)' : ''}`, 'i');
      return { text: book + form, isIn: (text) => pattern.test(text) };
    }),
  );
}

function inEntryTexts(db: SqliteDatabase, passage: PassageToFind, limit: number): DictionaryHit[] {
  // One query per written form, so an entry that uses two of them comes back twice; firstHits
  // joins them by headword.
  const rows = writtenReferences(passage).flatMap((reference) =>
    db
      .all<{ headword: string; body: string }>(
        `SELECT headword, body FROM dictionary_entries
         WHERE body LIKE ?1 ESCAPE '\\' OR headword LIKE ?1 ESCAPE '\\' ORDER BY id`,
        [containing(reference.text)],
      )
      .filter(({ headword, body }) => body.trim() && (reference.isIn(body) || reference.isIn(headword)))
      .slice(0, limit),
  );
  return firstHits(rows, limit, ({ headword }) => headword).map(({ headword, body }) => hit(headword, body));
}

/**
 * Table and column names go into the SQL text itself, so those with other characters are passed
 * over.
 */
const IDENTIFIER = /^[a-z_]\w*$/i;
const TEXT_COLUMN = /body|content|text|comment|note|definition|article|entry|value|term|title/i;
const BODY_COLUMN = /body|content|text|comment|definition|article/i;
const HEADWORD_COLUMN = /term|title|headword|name/i;

/** Modules of other programs keep their texts in tables of their own. */
function inOtherTables(db: SqliteDatabase, passage: PassageToFind, limit: number): DictionaryHit[] {
  const { chapter, verse } = passage;
  // For a whole chapter only the forms with a space are searched here; undefined brings in the
  // default forms for a verse.
  const references = writtenReferences(passage, verse ? undefined : [` ${chapter}:`, ` ${chapter}장`]);
  const hits = [...columnsByTable(db.all<TableColumn>(LIST_COLUMNS))].flatMap(([table, columns]) => {
    if (!IDENTIFIER.test(table) || table === 'dictionary_entries') return [];
    const names = columns.map(({ name }) => name).filter((name) => IDENTIFIER.test(name));
    return rowsWithReference(db, table, names, references, limit);
  });
  // The table is part of the key, so equal headwords from two tables both stay.
  return firstHits(hits, limit, ({ table, headword }) => JSON.stringify([table, headword])).map(
    ({ headword, snippet }) => hit(headword, snippet),
  );
}

function rowsWithReference(
  db: SqliteDatabase,
  table: string,
  columns: readonly string[],
  references: readonly WrittenReference[],
  limit: number,
) {
  const searched = columns.filter((name) => TEXT_COLUMN.test(name));
  // From the columns id, title and content, the searched ones are title and content, the body is
  // content and the headword title. Where no column fits the body pattern, the first searched one
  // serves.
  const body = searched.find((name) => BODY_COLUMN.test(name)) ?? searched[0];
  if (body === undefined) return [];
  const headword = columns.find((name) => HEADWORD_COLUMN.test(name)) ?? body;
  // A column called name can give the headword without being searched, so it has to be added to
  // the selection.
  const texts = [...new Set([...searched, headword])];
  // The casts let columns of other types be compared and read as text, and the aliases keep the
  // plain column names as the keys textOf uses.
  const select = `SELECT ${texts.map((name) => `CAST(${quoteSqlIdentifier(name)} AS TEXT) AS ${quoteSqlIdentifier(name)}`)}
    FROM ${quoteSqlIdentifier(table)}
    WHERE ${searched.map((name) => `CAST(${quoteSqlIdentifier(name)} AS TEXT) LIKE ?1 ESCAPE '\\'`).join(' OR ')}`;
  const textOf = (row: SqlRow, name: string) => String(row[name] ?? '').trim();
  return references.flatMap((reference) =>
    db
      .all(select, [containing(reference.text)])
      .filter((row) => textOf(row, body) && searched.some((name) => reference.isIn(textOf(row, name))))
      .slice(0, limit)
      .map((row) => ({ table, headword: textOf(row, headword), snippet: textOf(row, body) })),
  );
}

/**
 * Book names are compared exactly here, so a module is found only under a name in the list. A null
 * for the verse switches its condition off and gives the chapter from its first verse up to the
 * limit.
 */
function inVerses(db: SqliteDatabase, { books, chapter, verse }: PassageToFind, limit: number): DictionaryHit[] {
  for (const book of books) {
    const hits = db
      .all<{ verse: number; text: string }>(
        `SELECT verse, text FROM bible_verses WHERE book = ? AND chapter = ? AND (? IS NULL OR verse = ?)
         ORDER BY verse LIMIT ?`,
        [book, chapter, verse ?? null, verse ?? null, limit],
      )
      .map((row) => hit(verseLabel(book, chapter, row.verse), row.text.trim()));
    if (hits.length) return hits;
  }
  return [];
}

function inDocument(db: SqliteDatabase, passage: PassageToFind, limit: number): DictionaryHit[] {
  const stored = db.get<{ bundle_json: string }>('SELECT bundle_json FROM bundle_payload');
  const document = parseDocument(stored?.bundle_json);
  // The document's verses are used only when none of its entries speaks of the passage.
  const entries = firstHits(entriesAbout(document, passage), limit, ({ headword }) => headword);
  return entries.length ? entries : [...versesOfDocument(document, passage)].slice(0, limit);
}

function* entriesAbout(document: DocumentFields, { books, chapter, verse }: PassageToFind) {
  const start = `(?<!\\d)${chapter}`;
  // The chapter must follow a space or begin the text when a colon comes after it; before 장 it's
  // enough that no digit precedes it, so "요한복음3장" fits as well.
  const chapterWritten = new RegExp(`(?:^|\\s)${chapter}[:장]|${start}장`);
  const verseWritten = verse ? new RegExp(`${start}(?::${verse}(?!\\d)|장 ?${verse}절)`) : /(?:)/;
  for (const [key, item] of itemsOf(document.entries)) {
    const headword = termOf(key, item);
    const body = textField(item, 'body', 'text', 'content', 'commentary', 'note');
    // Explicit references go before the headword, which is read as one only when the item has
    // none.
    const named = firstField(item, ['scriptureRefs', 'references', 'scriptures', 'reference', 'ref']) ?? headword;
    const references = Array.isArray(named) ? named.join(' ') : String(named);
    const namesBook = books.some((book) => references.toLowerCase().includes(book.toLowerCase()));
    if (body && namesBook && chapterWritten.test(references) && verseWritten.test(references))
      yield hit(headword, body);
  }
}

function* versesOfDocument(document: DocumentFields, { books, chapter, verse }: PassageToFind) {
  const asked = books.map((book) => book.toLowerCase());
  for (const [name, chapters] of Object.entries(recordOf(document.books))) {
    const book = name.toLowerCase();
    // Either name may contain the other: "Psalm" finds a book called "Psalms", and "Genesis" one
    // called "Gen".
    if (!asked.some((each) => each.includes(book) || book.includes(each))) continue;
    for (const [, { chapter: number, verses }] of itemsOf(chapters)) {
      // Converted first, because a document may hold its numbers as text: "3" counts as 3.
      if (Number(number) !== chapter) continue;
      for (const [, item] of itemsOf(verses)) {
        const text = textField(item, 'text', 'body');
        // The label takes the document's own book name, not the one asked for.
        if (text && (!verse || Number(item.verse) === verse))
          yield hit(verseLabel(name, chapter, Number(item.verse)), text);
      }
    }
  }
}
