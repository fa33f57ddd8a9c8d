/*
 * Reads another program's SQLite database whole into memory and returns its verses or entries as a
 * payload. `readModule` tries a verse table, then comment tables, then a dictionary table; the
 * category decides which of these steps run and whether a failure ends the search or passes on to
 * the next. One `Account` collects what the row converters leave out and goes into the result.
 * `sqliteFileParser` prepares a request's bytes and category for `parseSqliteModule`.
 */
import { CodedError, hasErrorCode, pickLocaleText } from '../../../platform';
import { buildBibleBundleFromRows } from '../../../scripture';
import type { SqliteDatabase } from '../../../storage';
import { Account } from '../account';
import { withoutExtension } from '../formats';
import { gunzipIfNeeded } from '../gzip';
import { type ImportModuleKind, isImportModuleKind } from '../kinds';
import {
  dictionaryBundleOf,
  type ModuleParseRequest,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
} from '../payload';
import { importContentToBytes } from '../sourceText';
import {
  commentToEntry,
  dictionaryLayoutOf,
  type ForeignCommentRow,
  type ForeignVerseRow,
  findBibleVerseTable,
  findCommentTables,
  findDictionaryTable,
  keepsMarkup,
  nameOtherTables,
  rowToEntry,
  rowToVerse,
  selectComments,
  selectEntries,
  selectVerses,
  verseLayoutOf,
  withForeignSqlite,
} from './foreignSqlite';

export interface SqliteReadOptions {
  versionName?: string;
  source?: string;
  /**
   * Without it the content is guessed: verses first, then a dictionary. Comment tables are
   * searched only when "commentary" is asked for.
   */
  category?: ImportModuleKind;
}

const refusal = (korean: string, english: string) =>
  new CodedError('SQLITE_NOT_UNDERSTOOD', pickLocaleText(korean, english));

function readModule(
  db: SqliteDatabase,
  { versionName = 'SQLite Import', source = 'SQLite Import', category }: SqliteReadOptions,
): ParsedModulePayload {
  const account = new Account();
  // Call it once all rows are read and other tables are named, so that the account it hands on is
  // complete. The category asked for is kept, even where the entries of a commentary come from a
  // dictionary table.
  const withEntries = (dictionaryEntries: ParsedDictionaryEntry[]) => ({
    category: category ?? 'dictionary',
    bundle: dictionaryBundleOf(dictionaryEntries, versionName, source),
    dictionaryEntries,
    leftOut: account.leftOut,
  });
  if ((category ?? 'bible') === 'bible') {
    const layout = findBibleVerseTable(db);
    const rows = layout ? db.all<ForeignVerseRow>(selectVerses(layout)) : [];
    // Drops the rows that `rowToVerse` rejects, so `rows` can be full while `verses` is empty; the
    // refusals below tell these cases apart.
    const verses = rows.flatMap((row) => (layout && rowToVerse(row, layout, account)) || []);
    if (layout) nameOtherTables(db, layout, verseLayoutOf, account);
    if (verses.length)
      return {
        category: 'bible',
        bundle: buildBibleBundleFromRows(verses, versionName, source, 'User Import (SQLite)'),
        verses,
        leftOut: account.leftOut,
      };
    // Only an explicit wish for a Bible ends here. When guessing, a verse table that yields
    // nothing lets the search go on to the dictionary.
    if (layout && category)
      throw rows.length
        ? refusal('SQLite에서 유효한 구절을 읽지 못했습니다.', 'Could not read valid verses from SQLite.')
        : refusal('SQLite 성경 테이블이 비어 있습니다.', 'The SQLite Bible table is empty.');
  }
  // Reached with this category only if no verse table was found, since one that was found has
  // returned or thrown by now.
  if (category === 'bible')
    throw refusal(
      'SQLite 파일에서 성경 구절 테이블을 찾지 못했습니다. 사전/주석 DB는 종류를 「사전」 또는 「주석」으로 선택해 주세요.',
      'No Bible verse table was found in the SQLite file. For dictionary or commentary DBs, choose “Dictionary” or “Commentary” as the type.',
    );
  if (category === 'commentary') {
    const notes = findCommentTables(db).flatMap((layout) =>
      db.all<ForeignCommentRow>(selectComments(layout)).flatMap((row) => commentToEntry(row, layout, account) ?? []),
    );
    // With no usable note the search falls through to the dictionary table.
    if (notes.length) return withEntries(notes);
  }
  const dictionary = findDictionaryTable(db);
  if (!dictionary)
    throw refusal(
      '지원되는 SQLite 스키마를 찾지 못했습니다. (e-Sword Bible, MySword verses, book/chapter/verse/text 열)',
      'No supported SQLite schema was found. (e-Sword Bible, MySword verses, or book/chapter/verse/text columns)',
    );
  const entries = db.all(selectEntries(dictionary)).flatMap((row) => rowToEntry(row, dictionary, account) ?? []);
  // Must precede `withEntries`, which passes the account on.
  nameOtherTables(db, dictionary, dictionaryLayoutOf, account);
  // Markup is reported for dictionary tables alone; notes return earlier, without this flag.
  if (entries.length) return { ...withEntries(entries), keepsMarkup: keepsMarkup(dictionary) };
  throw refusal('SQLite 사전/주석 테이블이 비어 있습니다.', 'The SQLite dictionary/commentary table is empty.');
}

/** All verses or entries of another program's database. */
export const parseSqliteModule = (bytes: Uint8Array, options: SqliteReadOptions = {}): Promise<ParsedModulePayload> =>
  withForeignSqlite(bytes, (db) => readModule(db, options)).catch((error) => {
    // An encrypted file has no readable SQLite header and fails with one of these codes. Errors
    // with another code, the refusals of `readModule` among them, pass through unchanged.
    if (!hasErrorCode(error, 'SQLITE_NOTADB', 'SQLITE_CORRUPT')) throw error;
    throw refusal(
      'SQLite 파일을 열 수 없습니다. 암호화된 e-Sword 모듈은 먼저 e-Sword에서 SQLite/JSON으로 내보낸 후 가져와 주세요.',
      'Could not open the SQLite file. Export an encrypted e-Sword module from e-Sword as SQLite or JSON first, then import it.',
    );
  });

/**
 * The label is bound first, so one function serves several formats and names each in `source`. An
 * unknown or absent category becomes "dictionary", so the guess for a Bible in `readModule` is
 * never used from here. Compressed content is unpacked before it is opened.
 */
export const sqliteFileParser =
  (label: string) =>
  async ({ content, fileName = '', code, category }: ModuleParseRequest): Promise<ParsedModulePayload> =>
    parseSqliteModule(await gunzipIfNeeded(importContentToBytes(content), fileName), {
      versionName: withoutExtension(fileName) || code,
      source: `${label} Import`,
      category: isImportModuleKind(category) ? category : 'dictionary',
    });
