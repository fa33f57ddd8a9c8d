import type { Fields } from '../../platform';
import { APP_DB, dbRunAll } from '../../storage';
import { ANALYSIS_SERMONS, replaceRowStatement } from './sermonRow';

interface LegacyList {
  sermons: readonly Fields[];
  categories: readonly Fields[];
}

const categoryStatement = (table: string, { id, name, priority, created_at }: Fields) => ({
  sql: `INSERT OR REPLACE INTO ${table} (id, name, priority, created_at) VALUES (?, ?, ?, ?)`,
  params: [String(id), String(name), Number(priority), String(created_at)],
});

/** Writes the sermons and analyses of an older backup as they are, all or none, over those with the same id. */
export const importLegacySermonLists = (own?: LegacyList, analysed?: LegacyList): Promise<void> =>
  dbRunAll(APP_DB.sermons, [
    ...(own?.categories ?? []).map((row) => categoryStatement('sermon_categories', row)),
    ...(analysed?.categories ?? []).map((row) => categoryStatement('analysis_categories', row)),
    ...(own?.sermons ?? []).map((row) => replaceRowStatement(row)),
    ...(analysed?.sermons ?? []).map((row) => replaceRowStatement(row, ANALYSIS_SERMONS)),
  ]);
