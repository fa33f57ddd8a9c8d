// Archives of older releases hold only SQLite files.
import { base64FromBlob, fieldsOf } from '../../platform';
import { hasTable, openSqlite } from '../../storage';
import { type LegacySermons, parsedJson, type RestorePayload, type Row } from '../archive/content';
import { refusal } from '../archive/refusal';

/** What the preacher wrote stays text, also where it looks like JSON. */
const PROSE =
  /^(title|topic|content|bible_text|opening_prayer|introduction|body|conclusion|closing_prayer|source_manuscript)$/;

const PROGRAMS = `SELECT 1 FROM sqlite_master WHERE lower(type) IN ('trigger', 'view')
  UNION ALL SELECT 1 FROM pragma_table_list WHERE type IN ('view', 'virtual')
  UNION ALL SELECT 1 FROM sqlite_master AS tables, pragma_table_xinfo(tables.name) AS columns
    WHERE tables.type = 'table' AND columns.hidden > 1`;

function withParsedJson(table: string, row: Row): Row {
  const staysText = (column: string) => column === 'name' || (table.endsWith('sermons') && PROSE.test(column));
  return Object.fromEntries(
    Object.entries(row).map(([column, value]) => {
      const isJson = typeof value === 'string' && !staysText(column) && /^(\{.*\}|\[.*\])$/s.test(value.trim());
      return [column, isJson ? (parsedJson(value) ?? value) : value];
    }),
  );
}

async function readSoundFile(file: Blob, tables: string[]): Promise<(Row[] | undefined)[]> {
  const db = await openSqlite(new Uint8Array(await file.arrayBuffer()), { untrusted: true });
  try {
    if (db.get(PROGRAMS) || db.get('PRAGMA quick_check(1)')?.quick_check !== 'ok')
      throw new Error('Not a plain database');
    const rows = (table: string) => db.all(`SELECT * FROM ${table}`).map((row) => withParsedJson(table, row));
    return tables.map((table) => (hasTable(db, table) ? rows(table) : undefined));
  } finally {
    db.close();
  }
}

/** The first table must be there. Nothing for a file that the archive lacks. */
async function readTables(file: Blob | undefined, tables: string[]): Promise<(Row[] | undefined)[]> {
  if (!file) return [];
  const found = await readSoundFile(file, tables).catch((error) => Promise.reject(refusal('OLDER_DAMAGED', {}, error)));
  if (!found[0]) throw refusal('OLDER_TABLE', { table: tables[0] });
  return found;
}

const filled = (value: unknown) => (typeof value === 'string' && value.trim() ? value : undefined);

function idOf({ id }: Row): string {
  if (!filled(id) && !Number.isSafeInteger(id)) throw refusal('OLDER_ID');
  return String(id);
}

const normalizeLegacySermons = ({ sermons, categories }: LegacySermons, now: string): LegacySermons => ({
  sermons: sermons.map((row) => ({
    ...row,
    id: idOf(row),
    created_at: filled(row.created_at) ?? filled(row.updated_at) ?? now,
    updated_at: filled(row.updated_at) ?? filled(row.created_at) ?? now,
    deleted_at: filled(row.deleted_at) ?? null,
  })),
  categories: categories.map((row) => {
    if (!filled(row.name)) throw refusal('OLDER_CATEGORY');
    const priority = Number.isSafeInteger(Number(row.priority)) ? Number(row.priority) : 0;
    return { id: idOf(row), name: row.name, priority, created_at: filled(row.created_at) ?? now };
  }),
});

function illustrationOf(row: Row): Row {
  const result = fieldsOf(row.result_json);
  return {
    ...row,
    items: row.items ?? result.items ?? [],
    intent_summary: row.intent_summary ?? result.intent_summary ?? null,
    search_focus: row.search_focus ?? result.search_focus ?? [],
  };
}

export async function readLegacyBackupDatabases(files: ReadonlyMap<string, Blob>): Promise<RestorePayload> {
  const now = new Date().toISOString();
  const [sermons, categories = [], series, todos, images] = await readTables(files.get('sermons.db'), [
    'sermons',
    'sermon_categories',
    'sermon_series',
    'sermon_todos',
    'generated_images',
  ]);
  const [analyses, analysisCategories = []] = await readTables(files.get('sermon_analysis.db'), [
    'analysis_sermons',
    'analysis_sermon_categories',
  ]);
  const [studies] = await readTables(files.get('research.db'), ['research_records']);
  const [illustrations] = await readTables(files.get('illustration.db'), ['illustration_searches']);

  async function imageOf(row: Row): Promise<Row> {
    const file_name = row.file_name || `${row.id}.png`;
    const file = files.get(`media/generated-images/${file_name}`) ?? files.get(`media/${file_name}`);
    return {
      ...row,
      file_name,
      sermonId: row.sermon_id ?? row.sermonId,
      imageBase64: file ? await base64FromBlob(file) : '',
    };
  }
  return {
    sqlite: {},
    leftOut: {},
    stores: {
      'research-records':
        studies?.map((row) => ({ ...row, updated_at: row.updated_at ?? row.created_at ?? now })) ?? null,
      illustrations: illustrations?.map(illustrationOf) ?? null,
      'generated-images': images ? await Promise.all(images.map(imageOf)) : null,
    },
    local: {
      ...(series?.length ? { 'halvenmoor.mobile.series': JSON.stringify(series) } : {}),
      ...(todos?.length ? { 'halvenmoor.mobile.todos': JSON.stringify(todos) } : {}),
    },
    legacySermons: sermons && normalizeLegacySermons({ sermons, categories }, now),
    legacyAnalysis: analyses && normalizeLegacySermons({ sermons: analyses, categories: analysisCategories }, now),
  };
}

export type LegacyCounts = Record<'sermons' | 'analysis' | 'categories' | 'trashed', number>;

/** Null for a backup of today's layout. */
export function legacyCountsOf({ legacySermons, legacyAnalysis }: RestorePayload): LegacyCounts | null {
  const lists = [legacySermons, legacyAnalysis].flatMap((list) => list ?? []);
  if (!lists.length) return null;
  return {
    sermons: legacySermons?.sermons.length ?? 0,
    analysis: legacyAnalysis?.sermons.length ?? 0,
    categories: lists.flatMap(({ categories }) => categories).length,
    trashed: lists.flatMap(({ sermons }) => sermons).filter(({ deleted_at }) => deleted_at).length,
  };
}
