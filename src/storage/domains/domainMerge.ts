import type { SqlRow } from '../sqlite/sqliteDatabase';

const filled = (value: unknown) => value !== null && value !== undefined && value !== '';
const present = (value: unknown) => value !== null && value !== undefined;

/** What makes two rows of a table the same record. */
export function domainRowKey(table: string, row: SqlRow): string {
  const { id, key, code, document_id: document, page_number: page, chunk_index: chunk } = row;
  const { normalized_term: term, kind } = row;
  if (filled(id)) return `${table}:id:${id}`;
  if (filled(key)) return `${table}:key:${key}`;
  if (filled(code)) return `${table}:code:${code}`;
  if (present(document) && present(page)) {
    if (present(chunk)) return `${table}:chunk:${document}:${page}:${chunk}`;
    if (present(term) && present(kind)) return `${table}:term:${document}:${page}:${term}:${kind}`;
    return `${table}:page:${document}:${page}`;
  }
  return `${table}:${JSON.stringify(row)}`;
}

/** When a row was changed last, in milliseconds; 0 when it doesn't say. */
export function domainRowTimestamp({ updated_at, last_modified, import_date }: SqlRow): number {
  const time = updated_at ?? last_modified ?? import_date;
  if (typeof time === 'number' && Number.isFinite(time)) return time;
  return Date.parse(String(time ?? '')) || 0;
}

export const isCategoryTable = (table: string) => table === 'sermon_categories' || table === 'analysis_categories';

interface RowsToMerge {
  /** What the file holds now. */
  file: readonly SqlRow[];
  /** What it held when the native database was last copied into it. */
  mirror: readonly SqlRow[];
  native: readonly SqlRow[];
}

/** The rows of the file that the native database lacks or has in an older form. */
export function rowsToImport(table: string, { file, mirror, native }: RowsToMerge): SqlRow[] {
  const keyOf = (row: SqlRow) => domainRowKey(table, row);
  const byKey = new Map(native.map((row) => [keyOf(row), row]));
  const mirrored = new Map(mirror.map((row) => [keyOf(row), row]));
  const names = new Set(isCategoryTable(table) ? native.map(({ name }) => String(name ?? '')) : []);
  return file.filter((row) => {
    if (present(row.name) && names.has(String(row.name))) return false;
    const [twin, before] = [byKey.get(keyOf(row)), mirrored.get(keyOf(row))];
    // It came from the native database and was deleted there since.
    if (!twin) return !isSameRow(row, before);
    const later = domainRowTimestamp(row) - domainRowTimestamp(twin);
    // Categories have no time. The file was written last.
    return later > 0 || (later === 0 && before !== undefined && !isSameRow(row, before));
  });
}

const isSameRow = (row: SqlRow, other: SqlRow | undefined) =>
  other !== undefined && Object.keys(row).every((name) => isSameCell(row[name], other[name]));

const isSameCell = (a: unknown, b: unknown) =>
  a === b ||
  (a instanceof Uint8Array && b instanceof Uint8Array && a.length === b.length && a.every((byte, i) => byte === b[i]));
