import { safeJsonStringify } from '../../platform';
import { aiDb, ensureAiSqliteReady } from '../ai/aiDb';
import { bookDb } from '../book/browserSqliteStore';
import { sqliteExportDbBytes } from '../book/sqliteClient';
import { APP_DB_NAMES, type AppDbName } from '../domains/domainSchemas';
import { dbQuery, ensureAppDb } from '../domains/mobileDomainSqlite';
import { moduleDbExportRawBytes, moduleDbListInstalled } from '../modules/moduleDb';
import { moduleDbHost } from '../modules/moduleDbHost';
import { moduleSummary } from '../modules/openModules';
import { hostDatabase } from '../sqlite/hostDatabase';
import { listDatabase } from './listDatabases';

/** One store in the device's storage report. */
export interface StorageInventoryEntry {
  id: string;
  name: string;
  kind: 'core' | 'optional' | 'module';
  format: string;
  path: string;
  exists: boolean;
  connected: boolean;
  totalBytes: number;
  /** The size is that of the records, not of a file. */
  isEstimate?: boolean;
  modifiedAt?: string;
  status: 'connected' | 'missing' | 'error';
  error?: string;
}

/** How many records of one kind are live and in the trash. */
export interface StorageInventoryCategory {
  id: string;
  group: string;
  type: string;
  dbName: string;
  active: number;
  trash: number;
  moduleCode?: string;
  moduleCategory?: string;
  verseCount?: number;
  entryCount?: number;
}

const FILE_SIZE = 'SELECT page_count * page_size AS bytes FROM pragma_page_count(), pragma_page_size()';
type FileSize = { bytes: number };

async function domainFileSize(name: AppDbName): Promise<number> {
  await ensureAppDb(name);
  return (await dbQuery<FileSize>(name, FILE_SIZE))[0]?.bytes ?? 0;
}

async function bookFileSize(): Promise<number> {
  // The IPC host tells no size, only the file.
  if (hostDatabase('sqlite')) return (await sqliteExportDbBytes()).length;
  await bookDb.open();
  return bookDb.get<FileSize>(FILE_SIZE)?.bytes ?? 0;
}

/** Null where the IPC host keeps it, which gives neither its size nor its file. */
async function aiFileSize(): Promise<number | null> {
  await ensureAiSqliteReady();
  return hostDatabase('aiDb') ? null : (aiDb.get<FileSize>(FILE_SIZE)?.bytes ?? 0);
}

export type MainDatabase = AppDbName | 'book' | 'ai';

/** The size of each main database in bytes. */
export async function databaseSizes(): Promise<{ id: MainDatabase; bytes: number }[]> {
  const sizes: { id: MainDatabase; bytes: number }[] = [];
  for (const id of APP_DB_NAMES) sizes.push({ id, bytes: await domainFileSize(id) });
  sizes.push({ id: 'book', bytes: await bookFileSize() });
  const ofAi = await aiFileSize();
  return ofAi === null ? sizes : [...sizes, { id: 'ai', bytes: ofAi }];
}

/** What a list and its pictures weigh, about. */
export async function recordStoreBytes(database: string): Promise<number> {
  const { store } = (await listDatabase(database)()).transaction('data');
  let bytes = 0;
  for (let record = await store.openCursor(); record; record = await record.continue())
    bytes += (record.value instanceof Blob ? record.value : new Blob([safeJsonStringify(record.value)])).size;
  return bytes;
}

interface ModuleSize {
  code: string;
  category?: string;
  bytes: number;
  verses?: number;
  entries?: number;
}

/** Every installed module, also those in the trash. */
export async function moduleSizes(): Promise<ModuleSize[]> {
  const modules: ModuleSize[] = [];
  for (const code of await moduleDbListInstalled()) {
    const summary = moduleDbHost() ? null : await moduleSummary(code);
    modules.push(
      summary
        ? { code, category: summary.info?.category, ...summary }
        : { code, bytes: (await moduleDbExportRawBytes(code))?.length ?? 0 },
    );
  }
  return modules;
}
