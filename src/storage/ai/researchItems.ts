import { pickLocaleText } from '../../platform';
import type { PageDatabase } from '../images/pageDatabase';
import { inScope, type TrashScope } from '../records/trashScope';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import { extractResearchPayload } from './researchPayload';

/** A study result that the user keeps. */
export interface ResearchItem {
  id: number;
  type: string;
  title: string;
  createdAt: number;
  deletedAt: number | null;
  /** The result itself, in the shape of its type. */
  data?: unknown;
}

/** What is saved: any further members go into the stored document. */
export interface ResearchItemInput {
  id?: number;
  type: string;
  title?: string;
  createdAt?: number;
  deletedAt?: number | null;
  [member: string]: unknown;
}

/** A research item as its table holds it. */
export interface ResearchItemRow {
  type: string;
  title: string;
  created_at: number;
  deleted_at: number | null;
  payload_json: string;
}

/**
 * Gives the id. An item of the same type and title is replaced, also one in the trash: saving a study again updates it.
 */
export function saveResearchItem(database: PageDatabase, item: ResearchItemInput): Promise<number> {
  const { id: givenId, deletedAt: _, ...payload } = item;
  const title = item.title?.trim() ?? '';
  return database.change((db) => {
    const sameTitle = 'SELECT id FROM research_items WHERE type = ? AND trim(title) = ? LIMIT 1';
    const old = givenId
      ? db.get<{ id: number }>('SELECT id FROM research_items WHERE id = ?', [givenId])
      : title && db.get<{ id: number }>(sameTitle, [item.type, title]);
    const createdAt = old ? Date.now() : (item.createdAt ?? Date.now());
    const saved = db.get<{ id: number }>(
      `INSERT OR REPLACE INTO research_items (id, type, title, created_at, deleted_at, payload_json)
       VALUES (?, ?, ?, ?, NULL, ?) RETURNING id`,
      [
        old ? old.id : givenId || null,
        item.type,
        item.title ?? title,
        createdAt,
        JSON.stringify({ ...payload, createdAt }),
      ],
    );
    return saved?.id ?? 0;
  });
}

export const getResearchItems = (database: PageDatabase, scope: TrashScope = 'active', type?: string): ResearchItem[] =>
  database
    .all<ResearchItemRow & { id: number }>(
      `SELECT * FROM research_items WHERE ${inScope(scope)} AND (?1 IS NULL OR type = ?1) ORDER BY created_at DESC`,
      [type],
    )
    .map(toResearchItem);

function toResearchItem(row: ResearchItemRow & { id: number }): ResearchItem {
  const payload = parsed(row.payload_json);
  const members = (typeof payload === 'object' && payload !== null ? payload : {}) as Partial<ResearchItemInput>;
  const type = row.type || members.type || 'exploration';
  const data = extractResearchPayload(type, payload) ?? extractResearchPayload(type, members.data) ?? payload;
  return {
    id: row.id,
    type,
    title: row.title || members.title || pickLocaleText('제목 없음', 'Untitled'),
    createdAt: row.created_at || members.createdAt || Date.now(),
    deletedAt: row.deleted_at,
    ...(typeof data === 'object' && data !== null && { data }),
  };
}

function parsed(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return null;
  }
}

export async function setResearchItemDeleted(
  database: PageDatabase,
  id: number,
  deletedAt: number | null,
): Promise<void> {
  await database.run('UPDATE research_items SET deleted_at = ? WHERE id = ?', [deletedAt, id]);
}
export async function deleteResearchItemPermanently(database: PageDatabase, id: number): Promise<void> {
  await database.run('DELETE FROM research_items WHERE id = ?', [id]);
}
export async function clearResearchItems(database: PageDatabase, scope: TrashScope = 'all'): Promise<void> {
  await database.run(`DELETE FROM research_items WHERE ${inScope(scope)}`);
}

/** Moves older items of the same type and title to the trash; gives how many. */
export function removeDuplicateResearchItems(database: PageDatabase): Promise<number> {
  return database.change((db) => {
    const rows = db.all<{ id: number; type: string; title: string }>(
      'SELECT id, type, title FROM research_items WHERE deleted_at IS NULL ORDER BY created_at DESC',
    );
    const seen = new Set<string>();
    const older = rows.filter(({ type, title }) => {
      const key = `${type}::${title.trim().toLowerCase()}`;
      return seen.has(key) || !seen.add(key);
    });
    for (const { id } of older) db.run('UPDATE research_items SET deleted_at = ? WHERE id = ?', [Date.now(), id]);
    return older.length;
  });
}

/** Adds the items that are not there yet, so that an import can be repeated; gives how many. */
export const importResearchItems = (database: PageDatabase, items: readonly ResearchItemInput[]): Promise<number> =>
  database.change((db) => addMissingResearchItems(db, items.map(toRow)));

const toRow = ({ id: _, ...payload }: ResearchItemInput): ResearchItemRow => ({
  type: payload.type ?? '',
  title: payload.title ?? '',
  created_at: payload.createdAt ?? Date.now(),
  deleted_at: payload.deletedAt ?? null,
  payload_json: JSON.stringify(payload),
});

// An item without a time got the one of its import: there its document tells that it is the same.
const SAME_ITEM =
  'SELECT 1 FROM research_items WHERE type = ?1 AND title = ?2 AND (created_at = ?3 OR payload_json = ?4)';
const identityOf = (row: ResearchItemRow) => [row.type, row.title, row.created_at, row.payload_json];

export const hasResearchItem = (database: PageDatabase, row: ResearchItemRow): boolean =>
  database.get(SAME_ITEM, identityOf(row)) !== null;

export function addMissingResearchItems(db: SqliteDatabase, rows: readonly ResearchItemRow[]): number {
  // Untitled items of one import have the same time; they are not the same item.
  const last = db.get<{ id: number | null }>('SELECT max(id) AS id FROM research_items')?.id ?? 0;
  let added = 0;
  for (const row of rows)
    added += db.run(
      `INSERT INTO research_items (type, title, created_at, payload_json, deleted_at)
       SELECT ?1, ?2, ?3, ?4, ?5 WHERE NOT EXISTS (${SAME_ITEM} AND id <= ?6)`,
      [...identityOf(row), row.deleted_at, last],
    );
  return added;
}
