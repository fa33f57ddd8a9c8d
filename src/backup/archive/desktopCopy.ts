// A second copy as SQLite files, which older releases and other tools read.
import { bytesFromBase64, fieldsOf } from '../../platform';
import { openSqlite, type SqlParam } from '../../storage';
import { parsedJson, type Row, rowsOf, type SettingValues } from './content';

/**
 * Column names, split at the spaces by databaseFile. Their order is also the order of the bound
 * values.
 */
const TEXTS =
  'id title topic bible_verses bible_text events content sermon_date opening_prayer introduction body conclusion closing_prayer recommended_hymn historical_context word_studies core_verses tags status';
const SCHEDULE =
  'service_type scheduled_time scheduled_end_time completion_status reminder_enabled reminder_minutes recurrence_rule';
const CATEGORY = 'id name priority created_at';
const DATES = 'deleted_at created_at updated_at';

/**
 * By file, then by table, the columns. The table names are also the keys of the rows that
 * buildDesktopCopy gathers; a table without such a key would stay empty.
 */
const FILES: Record<string, Record<string, string>> = {
  'sermons.db': {
    sermons: `${TEXTS} created_at updated_at deleted_at sermon_type category source_file_path ${SCHEDULE} series_id series_order`,
    sermon_categories: CATEGORY,
    sermon_series: `id title description color status start_date end_date planned_count ${DATES}`,
    sermon_todos: `id title due_date due_time done sermon_id series_id sort_order ${DATES}`,
    generated_images: 'id prompt file_name mime_type source sermon_id bytes deleted_at created_at',
  },
  'sermon_analysis.db': {
    analysis_sermons: `${TEXTS} category sermon_type source_manuscript analysis_report ${DATES} ${SCHEDULE}`,
    analysis_sermon_categories: CATEGORY,
  },
  'research.db': {
    research_records:
      'id type query content visual_image visual_explanation visual_images_history visual_engine deleted_at created_at',
  },
  'illustration.db': {
    illustration_searches: `id topic keywords comment categories intent_summary search_focus result_json item_count ${DATES}`,
  },
};
export const DESKTOP_COPY_FILES = Object.keys(FILES);

/**
 * These columns are declared INTEGER, the others TEXT. The pattern covers sort_order and
 * series_order with one group, and reminder_enabled with its last choice.
 */
const WHOLE_NUMBERS =
  /^(done|bytes|priority|item_count|reminder_minutes|planned_count|(sort|series)_order|.*_enabled)$/;
/**
 * So id becomes "id TEXT PRIMARY KEY", done "done INTEGER" and title "title TEXT".
 */
const declared = (column: string) =>
  `${column} ${column === 'id' ? 'TEXT PRIMARY KEY' : WHOLE_NUMBERS.test(column) ? 'INTEGER' : 'TEXT'}`;

/**
 * Empty text becomes NULL, as absent values do, and objects become JSON. Numbers are bound as
 * text: 3 goes in as "3", which SQLite turns back into a number in an INTEGER column.
 */
function cellOf(value: unknown): SqlParam {
  if (value === null || value === undefined || value === '') return null;
  if (typeof value === 'boolean') return Number(value);
  if (typeof value === 'number' && !Number.isFinite(value)) return null;
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

/**
 * Fields kept inside extra_json become columns of their own. Where the row has the same field, the
 * row wins, even with null.
 */
const withExtraFields = (rows: unknown) =>
  rowsOf(rows).map((row) => ({ ...fieldsOf(parsedJson(row.extra_json)), ...row }));

/**
 * Without a stored size it is estimated from the Base64, where four characters hold three bytes:
 * 4000 characters give 3000. Padding and a data URL's prefix are counted too, so this is only near
 * the truth.
 */
const imageRow = (record: Row): Row => ({
  ...record,
  file_name: record.file_name || `${record.id}.png`,
  mime_type: record.mime_type || 'image/png',
  source: record.source || 'standalone',
  sermon_id: record.sermon_id ?? record.sermonId,
  bytes: record.bytes ?? Math.round(String(record.imageBase64 ?? '').length * 0.75),
});

/**
 * A stored count or result is kept, a count of 0 too. Only what is null or absent is made from the
 * items.
 */
function illustrationRow(record: Row): Row {
  const { items = [], intent_summary = null, search_focus = [] } = record;
  const item_count = record.item_count ?? (Array.isArray(items) ? items.length : 0);
  return { ...record, item_count, result_json: record.result_json ?? { items, intent_summary, search_focus } };
}

async function databaseFile(tables: Record<string, string>, rows: Record<string, Row[]>): Promise<Uint8Array> {
  const db = await openSqlite();
  try {
    db.transaction(() => {
      for (const [table, names] of Object.entries(tables)) {
        const columns = names.split(' ');
        db.script(`CREATE TABLE ${table} (${columns.map(declared).join(', ')})`);
        // Of rows that share an id the last one stays, where a plain INSERT would fail and cost
        // the whole copy. The array of question marks joins with commas, so three columns give
        // "VALUES (?,?,?)".
        const insert = `INSERT OR REPLACE INTO ${table} VALUES (${columns.map(() => '?')})`;
        const cells = (row: Row) => columns.map((column) => cellOf(row[column]));
        for (const row of rows[table] ?? []) db.run(insert, cells(row));
      }
    });
    return db.export();
  } finally {
    // Also reached after an error, which then goes on to desktopCopyOf.
    db.close();
  }
}

export async function buildDesktopCopy(
  sermons: Row,
  stores: Row,
  local: SettingValues,
): Promise<Map<string, Uint8Array>> {
  const images = rowsOf(stores['generated-images']).map(imageRow);
  const rows = {
    sermons: withExtraFields(sermons.sermons),
    sermon_categories: withExtraFields(sermons.sermon_categories),
    sermon_series: rowsOf(parsedJson(local['halvenmoor.mobile.series'])),
    sermon_todos: rowsOf(parsedJson(local['halvenmoor.mobile.todos'])),
    generated_images: images,
    analysis_sermons: withExtraFields(sermons.analysis_sermons),
    analysis_sermon_categories: withExtraFields(sermons.analysis_categories),
    research_records: rowsOf(stores['research-records']),
    illustration_searches: rowsOf(stores.illustrations).map(illustrationRow),
  };
  const files = new Map<string, Uint8Array>();
  for (const [name, tables] of Object.entries(FILES)) files.set(name, await databaseFile(tables, rows));
  for (const { file_name: name, imageBase64: text } of images) {
    // Any other name might make a reader refuse the whole archive.
    if (typeof text !== 'string' || !text || !/^\w[\w.-]{0,80}$/.test(String(name))) continue;
    try {
      // Decodes what follows the first comma, as in a data URL. Without a comma indexOf gives -1
      // and the slice starts at 0, so bare Base64 is taken whole.
      files.set(`media/generated-images/${name}`, bytesFromBase64(text.slice(text.indexOf(',') + 1)));
    } catch {
      // Its record is still there.
    }
  }
  return files;
}
