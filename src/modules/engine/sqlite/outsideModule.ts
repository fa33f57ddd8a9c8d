// Databases of our own form that come from outside. Once stored, they are opened with full trust.
import { CodedError, hasErrorCode, pickLocaleText, trimmedTextOf } from '../../../platform';
import { resolveCanonicalBookName } from '../../../scripture/references';
import { MODULE_DB_SCHEMA_SQL, type SqliteDatabase, writeModuleInfo } from '../../../storage';
import { Account, type LeftOut } from '../account';
import { countRows, listSqliteTables, orElse, withForeignSqlite } from './foreignSqlite';

export interface ModuleDbContent {
  /** What the database says it is; null when it doesn't say. */
  category: string | null;
  verseCount: number;
  entryCount: number;
}

export const moduleDbContentOf = (db: SqliteDatabase): ModuleDbContent => ({
  category: orElse('', () => trimmedTextOf(db.get('SELECT category FROM module_info')?.category)) || null,
  verseCount: countRows(db, 'bible_verses'),
  entryCount: countRows(db, 'dictionary_entries'),
});

/** Whether a file is a module database of ours, and what it holds. Each has the tables of both kinds. */
export const probeModuleDbCompatibility = (bytes: Uint8Array): Promise<ModuleDbContent & { compatible: boolean }> =>
  withForeignSqlite(bytes, (db) => {
    const tables = listSqliteTables(db).map((table) => table.toLowerCase());
    const has = (table: string) => tables.includes(table);
    if (!has('module_meta') || !has('module_info') || !(has('bible_verses') || has('dictionary_entries')))
      return { compatible: false, category: null, verseCount: 0, entryCount: 0 };
    const content = moduleDbContentOf(db);
    return {
      compatible: true,
      ...content,
      category: content.category ?? (content.verseCount ? 'bible' : 'dictionary'),
    };
  });

function retarget(db: SqliteDatabase, code: string, fallbackCategory: string): Uint8Array<ArrayBuffer> {
  const category = moduleDbContentOf(db).category ?? fallbackCategory;
  db.script(`DROP TABLE IF EXISTS module_info; ${MODULE_DB_SCHEMA_SQL}`);
  writeModuleInfo(db, code, category);
  return db.export();
}

/** The same database under another code: lists and searches know a module by the code inside it. @public */
export const retargetModuleInfo = (
  bytes: Uint8Array,
  code: string,
  fallbackCategory: string,
): Promise<Uint8Array<ArrayBuffer>> => withForeignSqlite(bytes, (db) => retarget(db, code, fallbackCategory));

const PROGRAMS = `SELECT 1 FROM sqlite_master WHERE lower(type) IN ('trigger', 'view')
  UNION ALL SELECT 1 FROM pragma_table_list WHERE type = 'view' OR (type = 'virtual' AND name NOT IN ('fts_bible_verses', 'fts_dictionary'))
  UNION ALL SELECT 1 FROM sqlite_master AS tables, pragma_table_xinfo(tables.name) AS columns WHERE tables.type = 'table' AND columns.hidden > 1`;

/** What the app will ask of it. */
const READINGS = [
  'SELECT book, chapter, verse, text FROM bible_verses',
  'SELECT id, headword, normalized_headword, body, scripture_refs_json, strong_refs_json FROM dictionary_entries',
  'SELECT id, bundle_json FROM bundle_payload',
  'SELECT key, value FROM module_meta',
];

const refusal = (korean: string, english: string) =>
  new CodedError('MODULE_DB_REFUSED', pickLocaleText(korean, english));
const damaged = () =>
  refusal('자료 파일이 손상되어 가져올 수 없습니다.', 'The resource file is damaged and cannot be imported.');

/** The rows that no screen will show. */
function unshownRows(db: SqliteDatabase, { verseCount, entryCount }: ModuleDbContent, isBible: boolean): LeftOut[] {
  const account = new Account();
  account.leaveOut('otherTable', '', isBible ? entryCount : verseCount);
  if (!isBible) return account.leftOut;
  const books = db.all<{ book: string; rows: number; unplaced: number; empty: number }>(
    `SELECT book, count(*) AS rows, sum(chapter < 1 OR verse < 1) AS unplaced, sum(chapter >= 1 AND verse >= 1 AND trim(text) = '') AS empty
     FROM bible_verses GROUP BY book`,
  );
  for (const { book, rows, unplaced, empty } of books)
    if (resolveCanonicalBookName(book).canonical) {
      account.leaveOut('noPlace', book, unplaced);
      account.leaveOut('noText', book, empty);
    } else account.leaveOut('unknownBook', book, rows);
  return account.leftOut;
}

/** Checks a module database from outside and gives it its code on this device. Rejects with a sentence for the user. */
export const adoptModuleDatabase = (
  bytes: Uint8Array,
  { code, category }: { code: string; category: string },
): Promise<ModuleDbContent & { bytes: Uint8Array<ArrayBuffer>; leftOut: LeftOut[] }> =>
  withForeignSqlite(bytes, (db) => {
    if (db.get(PROGRAMS))
      throw refusal(
        '자료 파일에 허용되지 않는 트리거나 뷰가 있어 가져올 수 없습니다.',
        'The resource file holds triggers or views and cannot be imported.',
      );
    if (db.get('PRAGMA quick_check(1)')?.quick_check !== 'ok') throw damaged();
    const content = moduleDbContentOf(db);
    if (!content.verseCount && !content.entryCount)
      throw refusal('자료에 구절이나 항목이 하나도 없습니다.', 'This material holds no verse and no entry.');
    const adopted = retarget(db, code, category);
    for (const sql of READINGS) db.columns(sql);
    return { ...content, bytes: adopted, leftOut: unshownRows(db, content, category === 'bible') };
  }).catch((error) => {
    throw hasErrorCode(error, 'SQLITE_NOTADB', 'SQLITE_CORRUPT', 'SQLITE_ERROR', 'SQLITE_TOOBIG', 'SQLITE_READONLY')
      ? damaged()
      : error;
  });
