// A module's whole database is made in memory and stored in one step, so that no device ever holds half of one.
import { cleanImportedBodyText } from '../../../documents/cleanup';
import { isPlainObject } from '../../../platform';
import {
  createModuleTables,
  hasTable,
  insertEntry,
  insertVerse,
  openSqlite,
  type SqliteDatabase,
} from '../../../storage';
import {
  dictionaryRowOf,
  IMPORT_MODULE_VERSION,
  type ParsedModulePayload,
  type ValidatedVerses,
  validateParsedVerses,
} from '../payload';

export interface NewModule {
  code: string;
  /** As the database names it. */
  category: string;
  version?: string;
}

/** Gives the task an empty module database, inside a transaction that `finishModuleDatabase` ends. */
export async function withNewModuleDatabase<T>(
  { code, category }: NewModule,
  task: (db: SqliteDatabase) => Promise<T>,
): Promise<T> {
  const db = await openSqlite();
  try {
    db.run('BEGIN');
    createModuleTables(db, code, category);
    return await task(db);
  } finally {
    db.close();
  }
}

/** Indexes what was inserted and marks the module as installed. */
export function finishModuleDatabase(db: SqliteDatabase, bundle: unknown, version = IMPORT_MODULE_VERSION) {
  const fts = hasTable(db, 'fts_bible_verses');
  if (fts)
    db.script(`INSERT INTO fts_bible_verses (book, chapter, verse, text) SELECT book, chapter, verse, text FROM bible_verses;
      INSERT INTO fts_dictionary (headword, body) SELECT headword, body FROM dictionary_entries`);
  if (isPlainObject(bundle))
    db.run('INSERT INTO bundle_payload (id, bundle_json) VALUES (1, ?)', [JSON.stringify(bundle)]);
  db.run(
    'INSERT INTO module_install_state (installed_version, registry_version, indexed_at, fts_indexed) VALUES (?1, ?1, ?2, ?3)',
    [version, Date.now(), Number(fts)],
  );
  db.run('COMMIT');
  return { bytes: db.export(), fts };
}

export interface BuiltModuleDatabase extends Omit<ValidatedVerses, 'rows'> {
  bytes: Uint8Array<ArrayBuffer>;
  verseCount: number;
  entryCount: number;
  fts: boolean;
}

/** The finished database of a payload: its rows, their index, its bundle and the install state. */
export async function buildModuleDatabase(
  module: NewModule,
  payload: ParsedModulePayload,
): Promise<BuiltModuleDatabase> {
  const { rows, ...dropped } = await validateParsedVerses(payload);
  const entries = payload.dictionaryEntries ?? [];
  return withNewModuleDatabase(module, async (db) => {
    for (const row of rows) insertVerse(db, row);
    for (const entry of entries)
      insertEntry(
        db,
        dictionaryRowOf(payload.keepsMarkup ? entry : { ...entry, body: cleanImportedBodyText(entry.body) }),
      );
    return {
      ...finishModuleDatabase(db, payload.bundle, module.version),
      verseCount: rows.length,
      entryCount: entries.length,
      ...dropped,
    };
  });
}
