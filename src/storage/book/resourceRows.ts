import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { bookDb } from './browserSqliteStore';

/** How a module may come onto this device. */
export type InstallMode =
  'bundled' | 'download_only' | 'crosswire_only' | 'download_only_noncommercial' | 'import_only' | 'blocked';

/** One module that the registry knows, installed or not. Its `code` is its key everywhere. */
export interface ResourceRecord {
  /** Only on records read back. */
  id?: number;
  /** A second identity of the user's own modules; the first one written stays. */
  module_id?: string | null;
  code: string;
  title: string;
  category: string;
  language_code?: string | null;
  source_provider?: string | null;
  source_url?: string | null;
  license_name?: string | null;
  license_url?: string | null;
  distribution_license_raw?: string | null;
  redistribution_allowed?: boolean;
  commercial_allowed?: boolean;
  attribution_required?: boolean;
  include_by_default?: boolean;
  install_mode: InstallMode;
  format?: string | null;
  local_path?: string | null;
  checksum?: string | null;
  last_checked_at?: number | null;
  notes?: string | null;
  copyright_notice?: string | null;
}

const FLAGS = ['redistribution_allowed', 'commercial_allowed', 'attribution_required', 'include_by_default'] as const;
const COLUMNS = [
  'module_id',
  'code',
  'title',
  'category',
  'language_code',
  'source_provider',
  'source_url',
  'license_name',
  'license_url',
  'distribution_license_raw',
  ...FLAGS,
  'install_mode',
  'format',
  'local_path',
  'checksum',
  'last_checked_at',
  'notes',
  'copyright_notice',
] as const;

const RESOURCE_UPSERT_SQL = `
  INSERT INTO resources (${COLUMNS.join(', ')}) VALUES (${COLUMNS.map(() => '?').join(', ')})
  ON CONFLICT(code) DO UPDATE SET module_id = COALESCE(resources.module_id, excluded.module_id),
    ${COLUMNS.slice(1)
      .map((column) => `${column} = excluded.${column}`)
      .join(', ')}`;

const isFlag = (column: string): boolean => (FLAGS as readonly string[]).includes(column);
const resourceBindValues = (record: ResourceRecord): SqlParam[] =>
  COLUMNS.map((column) => (isFlag(column) ? Boolean(record[column]) : record[column]));

type StoredResource = Omit<ResourceRecord, (typeof FLAGS)[number]> & Record<(typeof FLAGS)[number], number>;
const toResourceRecord = (row: StoredResource): ResourceRecord => ({
  ...row,
  redistribution_allowed: row.redistribution_allowed === 1,
  commercial_allowed: row.commercial_allowed === 1,
  attribution_required: row.attribution_required === 1,
  include_by_default: row.include_by_default === 1,
});
const SELECT = `SELECT id, ${COLUMNS.join(', ')} FROM resources`;

export const browserUpsertResource = (record: ResourceRecord) => browserUpsertResourcesBatch([record]);
export const browserUpsertResourcesBatch = (records: readonly ResourceRecord[]): Promise<void> =>
  bookDb.change((db) => {
    for (const record of records) db.run(RESOURCE_UPSERT_SQL, resourceBindValues(record));
  });

export interface ResourceFilter {
  category?: string;
  install_mode?: string;
}
export const browserListResources = async ({
  category,
  install_mode,
}: ResourceFilter = {}): Promise<ResourceRecord[]> =>
  bookDb
    .all<StoredResource>(
      `${SELECT} WHERE (?1 IS NULL OR category = ?1) AND (?2 IS NULL OR install_mode = ?2) ORDER BY category, title`,
      [category || null, install_mode || null],
    )
    .map(toResourceRecord);

function resourceWhere(column: 'code' | 'module_id', value: string): ResourceRecord | null {
  const row = bookDb.get<StoredResource>(`${SELECT} WHERE ${column} = ?`, [value]);
  return row && toResourceRecord(row);
}
export const browserGetResourceByCode = async (code: string) => resourceWhere('code', code);
export const browserGetResourceByModuleId = async (moduleId: string) => resourceWhere('module_id', moduleId);
export const browserCountResources = async (): Promise<number> =>
  bookDb.get<{ c: number }>('SELECT COUNT(*) AS c FROM resources')?.c ?? 0;

function deleteResourceContentRows(db: SqliteDatabase, code: string, id: number | null): void {
  for (const table of ['resource_bundles', 'fts_bible_verses', 'fts_dictionary', 'module_install_state'])
    db.run(`DELETE FROM ${table} WHERE resource_code = ?`, [code.trim()]);
  for (const table of ['dictionary_entries', 'bible_verses'])
    db.run(`DELETE FROM ${table} WHERE resource_id = ?`, [id]);
}

/** Deletes a module's registry row with everything that `book.db` holds for it. */
export async function browserDeleteResource(code: string): Promise<void> {
  await bookDb.change((db) => {
    const id = db.get<{ id: number }>('SELECT id FROM resources WHERE code = ?', [code])?.id ?? null;
    deleteResourceContentRows(db, code, id);
    db.run('DELETE FROM resources WHERE code = ?', [code]);
  });
  await bookDb.settle();
}

/** The same by the module's second identity; false when there is no such row. */
export async function browserDeleteResourceByModuleId(moduleId: string): Promise<boolean> {
  const deleted = await bookDb.change((db) => {
    const row = db.get<{ id: number; code: string }>('SELECT id, code FROM resources WHERE module_id = ?', [
      moduleId.trim(),
    ]);
    if (!row) return false;
    deleteResourceContentRows(db, row.code, row.id);
    return db.run('DELETE FROM resources WHERE id = ?', [row.id]) > 0;
  });
  if (deleted) await bookDb.settle();
  return deleted;
}
