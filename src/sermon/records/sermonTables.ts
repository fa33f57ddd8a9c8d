// What sermons and analysed sermons share: their lists, the order of their writes, and the news of a change.
import type { SermonListItem, SermonRecord } from '../../api';
import { announce, keptWhileSame, onAppEvent, runOnce, taskQueue, textOf, yieldToPage } from '../../platform';
import { APP_DB, appDbVersion, dbQuery, dbRun, type SqlRow } from '../../storage';
import { ANALYSIS_SERMONS, readSermonRow, SERMONS, type SermonTable, without } from './sermonRow';

export const SERMONS_CHANGED_EVENT = 'halvenmoor:sermons-changed';
const PREVIEW_CHARS = 4000;
/** Some rows hold pictures: so many can be read without the page standing still. */
const ROWS_A_SLICE = 20;
const STAMPS_A_SLICE = 100;

type Scope = 'live' | 'trashed';
type SermonList = readonly Readonly<SermonListItem>[];

/** By table and scope. */
const listers = new Map<string, () => Promise<SermonList>>();
/** List items by table and id, each with the stamp of the row that it was made from. */
const listed = new Map<string, { stamp: string; item: SermonListItem }>();
const keyOf = (table: SermonTable, id: string) => `${table.name}/${id}`;
let isOwnNews = false;

/** Whoever else announces a change, as the sync does, may have changed any row. */
const hearOtherWriters = runOnce(async () =>
  onAppEvent(SERMONS_CHANGED_EVENT, () => {
    if (isOwnNews) return;
    listed.clear();
    listers.clear();
  }),
);

/** For changes of unknown extent. */
export const notifySermonsChanged = (): void => announce(SERMONS_CHANGED_EVENT);

export const forgetListItem = (table: SermonTable, id: string): void => void listed.delete(keyOf(table, id));

/** Announces a change of these rows alone, so that the next list reads only them. */
export function notifyRowsChanged(table: SermonTable, ids: readonly string[] = []): void {
  for (const id of ids) forgetListItem(table, id);
  isOwnNews = true;
  try {
    notifySermonsChanged();
  } finally {
    isOwnNews = false;
  }
}

const queues = new Map<string, { run: ReturnType<typeof taskQueue>; waiting: number }>();

/** Changes of one record take turns, so that each builds on the one before. */
export async function inTurn<T>(table: SermonTable, id: string, change: () => Promise<T>): Promise<T> {
  const key = keyOf(table, id);
  const queue = queues.get(key) ?? { run: taskQueue(), waiting: 0 };
  queues.set(key, queue);
  queue.waiting++;
  try {
    return await queue.run(change);
  } finally {
    if (--queue.waiting === 0) queues.delete(key);
  }
}

/** Also one in the trash. */
export async function readStored(table: SermonTable, id: string): Promise<SermonRecord | null> {
  const [row] = await dbQuery(APP_DB.sermons, `SELECT * FROM ${table.name} WHERE id = ?`, [id]);
  return row ? readSermonRow(row, table) : null;
}

export async function idsOf(table: SermonTable, scope: 'live' | 'trashed'): Promise<string[]> {
  const sql = `SELECT id FROM ${table.name} WHERE deleted_at IS ${scope === 'live' ? '' : 'NOT'} NULL ORDER BY rowid`;
  return (await dbQuery<{ id: string }>(APP_DB.sermons, sql)).map(({ id }) => id);
}

/** The records in the order of their ids, read in slices so that typing never waits for them. */
export async function* readInSlices(
  table: SermonTable,
  ids: readonly string[],
  columns = '*',
): AsyncGenerator<SermonRecord> {
  for (let start = 0; start < ids.length; start += ROWS_A_SLICE) {
    if (start) await yieldToPage();
    const slice = ids.slice(start, start + ROWS_A_SLICE);
    const sql = `SELECT ${columns} FROM ${table.name} WHERE id IN (${slice.map(() => '?')})`;
    const rows = new Map((await dbQuery<SqlRow>(APP_DB.sermons, sql, slice)).map((row) => [row.id, row]));
    for (const row of slice.map((id) => rows.get(id))) if (row) yield readSermonRow(row, table);
  }
}

export function listItemOf(table: SermonTable, record: SermonRecord): SermonListItem {
  const isAnalysis = table === ANALYSIS_SERMONS;
  const text = (isAnalysis && textOf(record.source_manuscript)) || record.content;
  const earlier = ['earlier_studies', 'earlier_texts'];
  const heavy = ['content', ...earlier, ...(isAnalysis ? ['source_manuscript', 'analysis_report', 'body'] : [])];
  // Copied: a slice would keep the whole manuscript in memory, with its pictures.
  const content_preview = text.length > PREVIEW_CHARS ? structuredClone(text.slice(0, PREVIEW_CHARS)) : text;
  return { ...without(record, heavy), content_preview } as SermonListItem;
}

/** What a list needs of a row. The manuscripts, most of the data, are cut before they leave the database. */
function listedColumns(table: SermonTable): string {
  const text = table === ANALYSIS_SERMONS ? "iif(source_manuscript <> '', source_manuscript, content)" : 'content';
  const own = table === ANALYSIS_SERMONS ? 'classification' : 'category, tags, bible_verses';
  return `id, title, topic, substr(${text}, 1, ${PREVIEW_CHARS}) AS content, status, ${own}, created_at, updated_at,
    deleted_at, extra_json`;
}

/** The id of each row with what tells that it has changed, the last changed row first. */
async function readStamps(table: SermonTable): Promise<ReadonlyMap<string, string>> {
  const stamps = new Map<string, string>();
  for (let start = 0; ; start += STAMPS_A_SLICE) {
    const rows = await dbQuery<{ id: string; stamp: string }>(
      APP_DB.sermons,
      `SELECT id, rowid || ' ' || updated_at AS stamp FROM ${table.name} ORDER BY updated_at DESC LIMIT ? OFFSET ?`,
      [STAMPS_A_SLICE, start],
    );
    for (const { id, stamp } of rows) stamps.set(id, stamp);
    if (rows.length < STAMPS_A_SLICE) return stamps;
    await yieldToPage();
  }
}

const listing = taskQueue();

/** The last list of each table and scope. */
const lists = new Map<string, SermonList>();

/** Only rows that changed since the last list are read; without any it is the same list. */
const readList = (table: SermonTable, scope: Scope): Promise<SermonList> =>
  listing(async () => {
    await hearOtherWriters();
    const stamps = await readStamps(table);
    const items = new Map<string, SermonListItem>();
    const stale: string[] = [];
    for (const [id, stamp] of stamps) {
      const known = listed.get(keyOf(table, id));
      if (known?.stamp === stamp) items.set(id, known.item);
      else stale.push(id);
    }
    for await (const record of readInSlices(table, stale, listedColumns(table))) {
      const item = listItemOf(table, record);
      items.set(record.id, item);
      listed.set(keyOf(table, record.id), { stamp: stamps.get(record.id) ?? '', item });
    }
    const list = [...stamps.keys()].flatMap((id) => {
      const item = items.get(id);
      return item && Boolean(item.deleted_at) === (scope === 'trashed') ? item : [];
    });
    const last = lists.get(keyOf(table, scope));
    if (last?.length === list.length && last.every((item, at) => item === list[at])) return last;
    lists.set(keyOf(table, scope), list);
    return list;
  });

/** Last changed first. Whoever gets it may not change it: until a sermon changes, everybody gets the same list. */
export function listSermons(table: SermonTable, scope: Scope): Promise<SermonList> {
  const key = keyOf(table, scope);
  const list =
    listers.get(key) ??
    keptWhileSame(
      () => appDbVersion(APP_DB.sermons),
      () => readList(table, scope),
    );
  listers.set(key, list);
  return list();
}

/** Without a guard or a sync queue. Any stored record can be restored; only a live one can be trashed. */
export async function setTrashTime(table: SermonTable, id: string, time: string | null): Promise<boolean> {
  const [row] = await dbQuery(APP_DB.sermons, `SELECT deleted_at FROM ${table.name} WHERE id = ?`, [id]);
  if (!row || (time && row.deleted_at)) return false;
  const sql = `UPDATE ${table.name} SET deleted_at = ?, updated_at = ? WHERE id = ?`;
  await dbRun(APP_DB.sermons, sql, [time, time ?? new Date().toISOString(), id]);
  return true;
}

/** Deletes the trashed records for good, by the given means or else plainly. */
export async function emptyTrashOf(table: SermonTable, purge?: () => Promise<number>) {
  const ids = await idsOf(table, 'trashed');
  if (!purge) await dbRun(APP_DB.sermons, `DELETE FROM ${table.name} WHERE deleted_at IS NOT NULL`);
  const deleted = purge ? await purge() : ids.length;
  if (deleted) notifyRowsChanged(table, ids);
  // One may have been taken out of the trash meanwhile, or have gone over to the other table under its id.
  const kept = new Set<string>();
  for (const { name } of [SERMONS, ANALYSIS_SERMONS])
    for (const { id } of await dbQuery<{ id: string }>(APP_DB.sermons, `SELECT id FROM ${name}`)) kept.add(id);
  announce('halvenmoor:sermons-erased', { ids: ids.filter((id) => !kept.has(id)) });
  return { data: { success: true, deleted } };
}
