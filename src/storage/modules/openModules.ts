import { hasErrorCode, inBackground, ownDatabases, taskQueue } from '../../platform';
import { noteRefusedWrite, noteStored } from '../images/storeTrouble';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import { createModuleTables } from './moduleDbSchema';
import {
  deleteModuleFile,
  hasModuleFile,
  type ModuleSummary,
  moduleDbStorageKey,
  putModuleSummary,
  readModuleFile,
  readModuleSummary,
  tellDamaged,
  writeModuleFile,
} from './moduleFiles';

/** Each open database holds its whole file in memory. */
const MOST_OPEN = 3;
const LONGEST_WAIT_MS = 15_000;

/** By storage key, the one opened first in front. */
const openModuleDbs = new Map<string, SqliteDatabase>();
/** The waiting line of each database in use; what has none may be closed to make room. */
const lines = new Map<string, { users: number; next: ReturnType<typeof taskQueue> }>();
const oneOpeningAtATime = taskQueue();
const waitingForRoom: (() => void)[] = [];

/** Runs the task when its turn comes: each module's database does one thing at a time. */
async function inLine<T>(key: string, task: () => Promise<T>): Promise<T> {
  const line = lines.get(key) ?? { users: 0, next: taskQueue() };
  lines.set(key, line);
  line.users++;
  try {
    return await line.next(task);
  } finally {
    if (--line.users === 0) lines.delete(key);
    for (const resume of waitingForRoom.splice(0)) resume();
  }
}

interface ModuleAccess {
  /** Creates a missing database for a module of this category. */
  create?: string;
  /** Stores the changes before the promise resolves; otherwise a later write, flush or closing does. */
  store?: boolean;
}

/**
 * Gives the task the module's open database, which nobody else uses until the task is done.
 * Null when the module has none: reading never creates one.
 */
export const withModule = <T>(
  code: string,
  task: (db: SqliteDatabase) => T | Promise<T>,
  { create, store }: ModuleAccess = {},
): Promise<T | null> => {
  const key = moduleDbStorageKey(code);
  return inLine(key, async () => {
    const db =
      openModuleDbs.get(key) ?? (await openModule(key, create === undefined ? null : { code, category: create }));
    if (!db) return null;
    const result = await task(db);
    if (store) await storeModule(key);
    return result;
  }).catch((error) => {
    if (isDamage(error)) tellDamaged(key);
    throw error;
  });
};

const isDamage = (error: unknown) => hasErrorCode(error, 'SQLITE_CORRUPT', 'SQLITE_NOTADB');

export const isModuleStoredOrOpen = async (code: string): Promise<boolean> => {
  const key = moduleDbStorageKey(code);
  return openModuleDbs.has(key) || hasModuleFile(key);
};

async function openModule(key: string, isNew: { code: string; category: string } | null) {
  await ownDatabases();
  if (!isNew && !(await hasModuleFile(key))) return null;
  return oneOpeningAtATime(async () => {
    await makeRoom();
    const bytes = await readModuleFile(key).catch((error) => {
      // Importing it again takes the place of the damaged file.
      if (isNew && isDamage(error)) return null;
      throw error;
    });
    if (!bytes && !isNew) return null;
    const db = await openSqlite(bytes ?? undefined);
    if (!bytes && isNew) createModuleTables(db, isNew.code, isNew.category);
    openModuleDbs.set(key, db);
    return db;
  });
}

/** Closes the database opened first of those that nobody uses, or waits for one. */
async function makeRoom(): Promise<void> {
  // What can't be stored stays open: too much memory in use is better than lost work.
  const unstorable = new Set<string>();
  while (openModuleDbs.size >= MOST_OPEN + unstorable.size) {
    const idle = [...openModuleDbs.keys()].find((key) => !lines.has(key) && !unstorable.has(key));
    if (idle === undefined) await new Promise<void>((resolve) => waitingForRoom.push(resolve));
    else await inLine(idle, () => storeAndClose(idle)).catch(() => unstorable.add(idle));
  }
}

async function storeAndClose(key: string): Promise<void> {
  await storeModule(key);
  closeModule(key);
}

function closeModule(key: string): void {
  openModuleDbs.get(key)?.close();
  openModuleDbs.delete(key);
  noteStored(key); // Nothing of it waits for room any more.
}

/** Stores the whole file when something in it changed. Fails when the browser refuses, and is tried again later. */
async function storeModule(key: string): Promise<void> {
  const db = openModuleDbs.get(key);
  if (!db?.file.changed.size) return;
  const blocks = [...db.file.changed];
  db.file.changed.clear();
  try {
    await writeModuleFile(key, db.file, summaryOf(db));
    refusals = 0;
    noteStored(key);
  } catch (error) {
    for (const block of blocks) db.file.changed.add(block);
    noteRefusedWrite(key, error);
    tryAgainLater();
    throw error;
  }
}

let refusals = 0;
let nextTry: ReturnType<typeof setTimeout> | undefined;

function tryAgainLater(): void {
  clearTimeout(nextTry);
  const delay = Math.min(1000 * 2 ** ++refusals, LONGEST_WAIT_MS);
  nextTry = setTimeout(() => inBackground('modules', () => storeOpenModules().catch(() => {})), delay);
}

export const flushModule = (code: string): Promise<void> => {
  const key = moduleDbStorageKey(code);
  return inLine(key, () => storeModule(key));
};

/** Stores what deferred writes have left in memory; call it before the page ends. */
export const storeOpenModules = (): Promise<void> => finishAll([...openModuleDbs.keys()].map(flushModule));

/** Waits for all, also when one fails, and then fails as the first of them did. */
export async function finishAll(tasks: readonly Promise<unknown>[]): Promise<void> {
  const results = await Promise.allSettled(tasks);
  const failed = results.find((result) => result.status === 'rejected');
  if (failed) throw failed.reason;
}

/** Puts other bytes in the place of the module's database; changes not yet stored are dropped. */
export const replaceModule = (code: string, bytes: Uint8Array): Promise<void> => {
  const key = moduleDbStorageKey(code);
  return inLine(key, async () => {
    await ownDatabases();
    await writeModuleFile(key, { data: bytes, size: bytes.length });
    closeModule(key);
  });
};

/** Deletes what is stored under exactly this key, and the open database that belongs to it. */
export const deleteModule = (storedKey: string): Promise<void> => {
  const key = moduleDbStorageKey(storedKey);
  return inLine(key, async () => {
    await ownDatabases();
    closeModule(key);
    await deleteModuleFile(storedKey);
    if (key !== storedKey) await deleteModuleFile(key);
  });
};

/** Closes every database without storing it. */
export async function closeModules(): Promise<void> {
  for (const key of [...openModuleDbs.keys()]) await inLine(key, async () => closeModule(key));
}

/** What lists need to know of a module; null when it has no database. */
export async function moduleSummary(code: string): Promise<ModuleSummary | null> {
  const key = moduleDbStorageKey(code);
  const db = openModuleDbs.get(key);
  // Read at once, also in the middle of an import: no list waits for one.
  if (db) return summaryOf(db);
  return (
    (await readModuleSummary(key)) ??
    withModule(key, async (opened) => {
      const summary = summaryOf(opened);
      if (!opened.file.changed.size) await putModuleSummary(key, summary);
      return summary;
    })
  );
}

function summaryOf(db: SqliteDatabase): ModuleSummary {
  const count = (table: string) => firstRow<{ n: number }>(db, `SELECT count(*) AS n FROM ${table}`)?.n ?? 0;
  return {
    info: firstRow(db, 'SELECT code, category FROM module_info'),
    verses: count('bible_verses'),
    entries: count('dictionary_entries'),
    bytes: db.file.size,
    install: firstRow(
      db,
      'SELECT installed_version, registry_version, indexed_at, fts_indexed FROM module_install_state',
    ),
  };
}

/** Files of other programs may lack any table. */
function firstRow<Row extends object>(db: SqliteDatabase, sql: string): Row | null {
  try {
    return db.get<Row>(sql);
  } catch (error) {
    if (hasErrorCode(error, 'SQLITE_ERROR')) return null;
    throw error;
  }
}
