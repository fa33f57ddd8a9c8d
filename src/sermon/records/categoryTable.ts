// What the categories of sermons and of analysed sermons share.
import { sermonRecordTexts } from '../../i18n';
import { pickTexts } from '../../platform';
import { APP_DB, dbQuery, dbRun } from '../../storage';
import { notifySermonsChanged } from './sermonTables';

type CategoryTable = 'sermon_categories' | 'analysis_categories';

export type CategoryRow = { id: string; name: string; priority: number; created_at: string };

export const readCategories = (table: CategoryTable): Promise<CategoryRow[]> =>
  dbQuery<CategoryRow>(APP_DB.sermons, `SELECT id, name, priority, created_at FROM ${table} ORDER BY priority, rowid`);

async function insertCategories(table: CategoryTable, rows: readonly CategoryRow[]): Promise<void> {
  await dbRun(
    APP_DB.sermons,
    `INSERT OR IGNORE INTO ${table} (id, name, priority, created_at) VALUES ${rows.map(() => '(?, ?, ?, ?)')}`,
    rows.flatMap(({ id, name, priority, created_at }) => [id, name, priority, created_at]),
  );
}

/** Adds it at the end of the list. */
export async function appendCategory(table: CategoryTable, id: string, name: string): Promise<CategoryRow> {
  const category = { id, name, priority: (await readCategories(table)).length, created_at: new Date().toISOString() };
  await insertCategories(table, [category]);
  return category;
}

export async function requireCategory(table: CategoryTable, id: string): Promise<CategoryRow> {
  const category = (await readCategories(table)).find((each) => each.id === id);
  if (!category) throw new Error(pickTexts(sermonRecordTexts).categoryNotFound);
  return category;
}

/** Two of one name end as one: analysed sermons know only the name, and defaults that stand twice are merged. */
export async function refuseTakenName(table: CategoryTable, name: string, ownId?: string): Promise<void> {
  if ((await readCategories(table)).some((other) => other.id !== ownId && other.name === name))
    throw new Error(pickTexts(sermonRecordTexts).categoryNameTaken);
}

export const setCategoryName = (table: CategoryTable, id: string, name: string): Promise<void> =>
  dbRun(APP_DB.sermons, `UPDATE ${table} SET name = ? WHERE id = ?`, [name, id]);

export const removeCategory = (table: CategoryTable, id: string): Promise<void> =>
  dbRun(APP_DB.sermons, `DELETE FROM ${table} WHERE id = ?`, [id]);

export async function reorderCategories(table: CategoryTable, ids: readonly string[]) {
  for (const [priority, id] of ids.entries())
    await dbRun(APP_DB.sermons, `UPDATE ${table} SET priority = ? WHERE id = ?`, [priority, id]);
  notifySermonsChanged();
  return { data: { success: true } };
}

interface Defaults {
  idPrefix: string;
  names: readonly string[];
  /** Runs before a duplicate is deleted, for whatever refers to it. */
  merge?(duplicateId: string, keptId: string): Promise<void>;
}

const byRank = (a: CategoryRow, b: CategoryRow) =>
  a.priority - b.priority || `${a.created_at} ${a.id}`.localeCompare(`${b.created_at} ${b.id}`);

/** Gives an empty table its defaults, and merges defaults that stand twice. Calls at the same time share one run. */
export function createCategoryEnsurer(table: CategoryTable, { idPrefix, names, merge }: Defaults): () => Promise<void> {
  async function ensure(): Promise<void> {
    const rows = await readCategories(table);
    if (!rows.length) {
      const created_at = new Date().toISOString();
      const defaults = names.map((name, priority) => ({ id: `${idPrefix}-${priority}`, name, priority, created_at }));
      return insertCategories(table, defaults);
    }
    for (const name of names) {
      const [kept, ...duplicates] = rows.filter((row) => row.name === name).sort(byRank);
      if (!kept) continue;
      for (const { id } of duplicates) {
        await merge?.(id, kept.id);
        await removeCategory(table, id);
      }
    }
  }
  let running: Promise<void> | undefined;
  return () => {
    running ??= ensure().finally(() => {
      running = undefined;
    });
    return running;
  };
}
