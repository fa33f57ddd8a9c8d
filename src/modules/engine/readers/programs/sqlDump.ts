import { collapseSpaces, pickLocaleText } from '../../../../platform';
import { bookIndexFromMyBibleNumber, looksLikeMyBibleBookNumbers } from '../../../../scripture';
import { bookNameFromNumber, KOREAN_BOOK_SET, normalizeBookValue } from '../../../../scripture/references';
import { Account } from '../../account';
import { type BookNumbers, MOST_NUMBERED_BOOKS, ownBookNumbers } from '../../bookNumbers';
import { type ModuleParseRequest, type ParsedVerse, pushImportVerse } from '../../payload';
import { importContentToText } from '../../sourceText';
import { findColumn } from '../../sqlite/foreignSqlite';
import { biblePayload, noVerses, remembering, versionNameOf } from '../biblePayload';

interface Statement {
  table: string;
  columns: string[];
  rows: string[][];
}

const STATEMENT =
  /(?:(?<!-- ?)(?:insert|replace)\s+(?:ignore\s+)?into|^(copy))\s+(?:[`"]?\w+[`"]?\.)?[`"]?(\w+)[`"]?\s*(?:\(([^()]*)\)\s*)?(?:values|from stdin;\n)/gim;
/** Dumps made by hand have comments between their rows. */
const GAP = String.raw`(?:\s|--.*\n|#.*\n|/\*[^]*?\*/)*`;
const tokenOf = (string: string) =>
  new RegExp(String.raw`${GAP}(?:(?:[EN]|_\w+ )?'(${string})'|"([^"]*)"|(?!\w+\()([^\s,()'"]+)|(\w*\(|[),]))`, 'y');
const MYSQL_TOKEN = tokenOf(String.raw`[^'\\]*(?:(?:\\[^]|'')[^'\\]*)*`);
/** In a dump of PostgreSQL a backslash is a letter like any other. */
const STANDARD_TOKEN = tokenOf(`[^']*(?:''[^']*)*`);
const ESCAPES: Record<string, string> = { n: '\n', r: '\r', t: '\t' };

const unescaped = (text: string) =>
  text.replace(/\\(?:u([\da-f]{4})|([\s\S]))/gi, (_, code: string | undefined, sign: string) =>
    code ? String.fromCharCode(Number.parseInt(code, 16)) : (ESCAPES[sign] ?? sign),
  );
const cutOff = () =>
  new Error(
    pickLocaleText(
      'SQL 덤프가 중간에 끊겨 있습니다. 파일을 다시 내보내 주세요.',
      'The SQL dump is cut off. Export the file again.',
    ),
  );

function valuesAt(sql: string, start: number, token: RegExp): { rows: string[][]; end: number } {
  const rows: string[][] = [];
  let row: string[] | null = null;
  /** Where the values of open calls begin. The first one is the text, as in replace('…', '\n', char(10)). */
  const calls: number[] = [];
  for (let end = start; ; end = token.lastIndex) {
    token.lastIndex = end;
    const [found, string, quoted, bare, sign] = token.exec(sql) ?? [];
    if (!row) {
      if (sign === '(') row = [];
      else if (sign !== ',') return { rows, end };
    } else if (!found) throw cutOff();
    else if (sign?.endsWith('(')) calls.push(row.length);
    else if (sign === ')' && calls.length) row.push(row.splice(calls.pop() ?? 0)[0] ?? '');
    else if (sign === ')') {
      rows.push(row);
      row = null;
    } else if (string !== undefined) {
      const text = string.replace(/(\\[\s\S])|''/g, (_, escaped?: string) => escaped ?? "'");
      row.push(token === MYSQL_TOKEN ? unescaped(text) : text);
    } else if (!sign) row.push(quoted ?? (bare?.toUpperCase() === 'NULL' ? '' : (bare ?? '')));
  }
}

function copiedAt(sql: string, start: number): { rows: string[][]; end: number } {
  const end = sql.indexOf('\n\\.', start - 1);
  if (end < 0) throw cutOff();
  const lines = sql.slice(start, end).split('\n');
  return { rows: lines.map((line) => line.split('\t').map((field) => (field === '\\N' ? '' : unescaped(field)))), end };
}

function statementsOf(sql: string): Statement[] {
  const token = /standard_conforming_strings = on/.test(sql.slice(0, 4096)) ? STANDARD_TOKEN : MYSQL_TOKEN;
  const declared = declaredColumns(sql);
  const statements: Statement[] = [];
  const finder = new RegExp(STATEMENT);
  for (let found = finder.exec(sql); found; found = finder.exec(sql)) {
    const [, copy, table = '', columns = ''] = found;
    const { rows, end } = copy ? copiedAt(sql, finder.lastIndex) : valuesAt(sql, finder.lastIndex, token);
    const named = columns.replace(/[`"\s]/g, '');
    statements.push({ table, columns: named ? named.split(',') : (declared.get(table) ?? []), rows });
    finder.lastIndex = end;
  }
  return statements;
}

const COLUMNS = [
  'book book_name bookname bname book_id booknumber book_num bookno bn b',
  'chapter ch cnumber chapter_number cn c',
  'verse vnumber verse_number v vn paragraph startverse',
  'text scripture content verse_text body t sentence versetext',
].map((names) => names.split(' '));

/** Where book, chapter, verse and text stand; -1 for one that isn't named. */
const positionsIn = (columns: string[]) => COLUMNS.map((names) => columns.indexOf(findColumn(columns, names) ?? '?'));
const namesVerses = (positions: number[]) => positions.slice(1).every((at) => at >= 0);

const TABLE =
  /create table (?:if not exists )?(?:[`"]?\w+[`"]?\.)?[`"]?(\w+)[`"]?\s*\(((?:[^()']|'[^']*'|\([^()]*\))*)\)/gi;

/** Most programs name the columns only where the table is made. Used where they tell all four parts of a verse. */
const declaredColumns = (sql: string) =>
  new Map(
    [...sql.matchAll(TABLE)]
      .map(([, table = '', columns = '']): [string, string[]] => [
        table,
        columns
          .replace(/'[^']*'|\([^()]*\)/g, '')
          .split(',')
          .map((column) => /\w+/.exec(column)?.[0] ?? ''),
      ])
      .filter(([, columns]) => positionsIn(columns).every((at) => at >= 0)),
  );

function looksNumeric(fields: string[]): boolean {
  const numbers = fields.slice(0, -1).map((field) => Number.parseInt(field, 10));
  const hasText = (fields.at(-1)?.trim().length ?? 0) >= 2;
  return (
    hasText &&
    numbers.length >= 2 &&
    numbers.every(Number.isInteger) &&
    numbers.slice(-2).every((n) => n >= 1 && n <= 200)
  );
}

const isNumber = (field = '') => /^\d+$/.test(field);
const namesBook = (field = '') => !isNumber(field) && KOREAN_BOOK_SET.has(normalizeBookValue(field));

/** Book, chapter, verse and text of a row. */
function verseFields(row: string[], positions: number[]): (string | undefined)[] {
  if (namesVerses(positions)) return positions.map((at) => row[at]);
  if (row.length <= 4) return row;
  const [bookAt = -1] = positions;
  if (bookAt >= 0)
    return [
      row[bookAt],
      ...row
        .slice(0, -1)
        .filter((field, at) => at !== bookAt && /^\d+$/.test(field))
        .slice(-2),
      row.at(-1),
    ];
  // "1 Samuel" begins like a number.
  if (namesBook(row.at(-4)) && looksNumeric(row.slice(-3))) return row.slice(-4);
  if (Number(row[1]) >= 1 && Number(row[1]) <= 66 && looksNumeric(row.slice(1))) return row.slice(1, 5);
  return looksNumeric(row) ? [...row.slice(0, 3), row.at(-1)] : [];
}

/** A dump may number its books by a table of their names, whose own numbers it may leave to the database. */
function bookNumbersIn(statements: readonly Statement[]): BookNumbers | null {
  const tables = new Map<string, string[][]>();
  for (const { table, rows } of statements) {
    const known = tables.get(table) ?? [];
    tables.set(table, known);
    known.push(...rows);
  }
  const short = [...tables.values()].filter(({ length }) => length <= MOST_NUMBERED_BOOKS);
  return ownBookNumbers(
    short.map((rows) =>
      rows.map((row, at) => [isNumber(row[0]) ? Number(row[0]) : at + 1, row.find((field) => !isNumber(field)) ?? '']),
    ),
  );
}

interface DumpedTable {
  table: string;
  verses: ParsedVerse[];
  account: Account;
}

function versesByTable(statements: readonly Statement[], numbers: BookNumbers | null): DumpedTable[] {
  const read = statements.map(({ table, columns, rows }) => {
    const positions = positionsIn(columns);
    return { table, fields: rows.map((row) => verseFields(row, positions)) };
  });
  const books = new Set(read.flatMap(({ fields }) => fields.map(([book]) => book)));
  const isMyBible = looksLikeMyBibleBookNumbers([...books].filter(isNumber).map(Number));
  const nameOf = (number: number) =>
    isMyBible ? bookNameFromNumber(bookIndexFromMyBibleNumber(number) ?? 0) : numbers?.get(number);
  const bookOf = remembering((book) => normalizeBookValue((isNumber(book) && nameOf(Number(book))) || book));
  const tables = new Map<string, DumpedTable>();
  for (const { table, fields } of read) {
    const found = tables.get(table) ?? { table, verses: [], account: new Account() };
    tables.set(table, found);
    for (const [book, chapter = '', verse = '', text = ''] of fields) {
      if (book === undefined) continue;
      const isRead = pushImportVerse(found.verses, {
        book: bookOf(book) || 'Unknown',
        chapter: Number.parseInt(chapter, 10),
        verse: Number.parseInt(verse, 10),
        text: collapseSpaces(text),
      });
      if (!isRead) found.account.leaveOut(text.trim() ? 'noPlace' : 'noText', `${book} ${chapter}:${verse} ${text}`);
    }
  }
  return [...tables.values()];
}

/** The largest table, and those that add to it. One that mostly repeats its references is another translation. */
function oneTranslation(tables: DumpedTable[], account: Account): ParsedVerse[] {
  const placeOf = ({ book, chapter, verse }: ParsedVerse) => `${book} ${chapter}:${verse}`;
  const places = new Set<string>();
  return tables
    .sort((a, b) => b.verses.length - a.verses.length)
    .flatMap(({ table, verses, account: own }) => {
      if (verses.filter((verse) => places.has(placeOf(verse))).length * 2 > verses.length) {
        account.leaveOut('otherTable', table, verses.length);
        return [];
      }
      for (const verse of verses) places.add(placeOf(verse));
      if (verses.length) account.add(own.leftOut);
      return verses;
    });
}

export function extractSqlDumpVerses(sql: string, account = new Account()): ParsedVerse[] {
  const statements = statementsOf(sql);
  const numbers = bookNumbersIn(statements);
  const likely = statements.filter(
    ({ table, columns }) => /bible|verse|scripture/i.test(table) || namesVerses(positionsIn(columns)),
  );
  const verses = oneTranslation(versesByTable(likely, numbers), account);
  return verses.length
    ? verses
    : oneTranslation(versesByTable(statements, numbers), account).filter(({ book }) => book !== 'Unknown');
}

export async function parseSqlDump(request: ModuleParseRequest) {
  const account = new Account();
  const verses = extractSqlDumpVerses(importContentToText(request.content), account);
  if (verses.length)
    return {
      ...biblePayload(verses, versionNameOf(request), 'MySQL SQL Import', 'User Import (MySQL)'),
      leftOut: account.leftOut,
    };
  throw noVerses(
    'MySQL SQL 덤프에서 INSERT 구문( book/chapter/verse/text 열 )을 찾을 수 없습니다.',
    'Could not find INSERT statements (book/chapter/verse/text columns) in the MySQL SQL dump.',
  );
}
