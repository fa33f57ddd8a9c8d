/*
 * Writes dictionary rows into a module's database. A batch runs through longTransaction and visits
 * its rows one after another, and each row goes through insertEntry.
 */
import { normalizeLookupKey, visitWithPauses } from '../../platform';
import { longTransaction } from '../sqlite/longTransaction';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';

/** An entry of a dictionary, commentary or topical work. */
export interface DictionaryRow {
  headword: string;
  normalized_headword?: string | null;
  body: string;
  /** JSON lists of references and of Strong's numbers. */
  scripture_refs_json?: string | null;
  strong_refs_json?: string | null;
}

/**
 * A lookup key is derived from the headword only when the row brings null or none; an empty string
 * would be kept as given.
 */
export const insertEntry = (db: SqliteDatabase, row: DictionaryRow) =>
  db.run(
    `INSERT INTO dictionary_entries
     (headword, normalized_headword, body, scripture_refs_json, strong_refs_json) VALUES (?, ?, ?, ?, ?)`,
    [
      row.headword,
      row.normalized_headword ?? normalizeLookupKey(row.headword),
      row.body,
      row.scripture_refs_json,
      row.strong_refs_json,
    ],
  );

export const insertEntries = (db: SqliteDatabase, rows: readonly DictionaryRow[]) =>
  longTransaction(db, () => visitWithPauses(rows, (row) => insertEntry(db, row)));
