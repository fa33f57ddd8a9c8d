// Stores a finished module so that, wherever the app ends, the next start has the old one or the new one, whole.
import {
  invalidateUserImportManageList,
  loadUserImportReportByModuleId,
  purgeUserImportReportsByModuleId,
  purgeUserImportReportsByRegisteredCode,
  rollbackPartialUserImport,
  saveUserImportReport,
  type UserImportReport,
} from '../../modules';
import { type Cancelable, pickLocaleText, withWindowLock } from '../../platform';
import { invalidateRegisteredReferenceCache, unmarkModuleTrashed } from '../../scripture';
import {
  moduleDbDelete,
  moduleDbExportRawBytes,
  moduleDbHas,
  moduleDbImportRawBytes,
  moduleDbStorageKey,
  type ResourceRecord,
  sqliteDeleteResource,
  sqliteFlushPersist,
  sqliteGetAppMeta,
  sqliteGetResourceByCode,
  sqliteRemoveAppMeta,
  sqliteSetAppMeta,
  sqliteUpsertResource,
} from '../../storage';
import { PENDING_IMPORT_PREFIX, pendingImportKeys } from './pendingImports';

export interface Registration {
  row: ResourceRecord;
  report: UserImportReport;
}

/** A staged copy is a database alone. Its row and report wait in the note, so that no list shows it. */
type PendingImport = { code: string } & (
  | { phase: 'first' }
  | { phase: 'staging'; stagingCode: string }
  | ({ phase: 'swapping'; stagingCode: string } & Registration)
);

/** A window that starts must not take another one's running import for an interrupted one. */
const exclusively = <T>(task: () => Promise<T>) => withWindowLock('module-import', task);

export function makeStagingCode(finalCode: string, suffix = Math.random().toString(36).slice(2, 10)): string {
  const tail =
    suffix
      .toLowerCase()
      .replace(/[^a-z0-9]/g, '')
      .slice(0, 10) || 'tmp';
  return moduleDbStorageKey(`${moduleDbStorageKey(finalCode).slice(0, 40)}-stg-${tail}`);
}

async function note(pending: PendingImport): Promise<void> {
  await sqliteSetAppMeta(PENDING_IMPORT_PREFIX + pending.code, JSON.stringify(pending));
  await sqliteFlushPersist();
}

async function dropNote(code: string): Promise<void> {
  await sqliteRemoveAppMeta(PENDING_IMPORT_PREFIX + code);
  await sqliteFlushPersist();
}

async function dropStaged(code: string, stagingCode: string): Promise<void> {
  await moduleDbDelete(stagingCode);
  await dropNote(code);
}

async function storeDatabase(
  { code, category }: Pick<ResourceRecord, 'code' | 'category'>,
  bytes: Uint8Array,
): Promise<void> {
  await moduleDbImportRawBytes(code, category, bytes);
  invalidateRegisteredReferenceCache(code);
  if (!(await moduleDbHas(code)))
    throw new Error(
      pickLocaleText('자료를 이 기기에 저장하지 못했습니다.', 'Could not store the resource on this device.'),
    );
}

async function register({ row, report }: Registration): Promise<void> {
  await sqliteUpsertResource(row);
  await saveUserImportReport(report);
  await unmarkModuleTrashed(report.moduleId);
  await sqliteFlushPersist();
  invalidateUserImportManageList();
}

/** Ends an import that was interrupted: a swap that had begun is done again, anything else is taken back. */
async function settle(code: string): Promise<void> {
  const text = await sqliteGetAppMeta(PENDING_IMPORT_PREFIX + code);
  if (!text) return;
  const pending: PendingImport = JSON.parse(text);
  if (pending.phase === 'first') {
    await rollbackPartialUserImport(code);
    return dropNote(code);
  }
  const staged =
    pending.phase === 'swapping' &&
    (await moduleDbHas(pending.stagingCode)) &&
    (await moduleDbExportRawBytes(pending.stagingCode));
  if (staged) {
    await storeDatabase(pending.row, staged);
    await register(pending);
  }
  await dropStaged(code, pending.stagingCode);
}

export const settleInterruptedImports = (): Promise<void> =>
  exclusively(async () => {
    for (const key of await pendingImportKeys()) await settle(key.slice(PENDING_IMPORT_PREFIX.length));
  });

async function installFirst(registration: Registration, database: Blob, signal?: AbortSignal): Promise<void> {
  const { code } = registration.row;
  // Failed tries have left their reports, and a row to show them.
  if (await sqliteGetResourceByCode(code)) await rollbackPartialUserImport(code);
  await purgeUserImportReportsByRegisteredCode(code);
  try {
    await note({ code, phase: 'first' });
    await storeDatabase(registration.row, new Uint8Array(await database.arrayBuffer()));
    signal?.throwIfAborted();
    await register(registration);
    await dropNote(code);
  } catch (error) {
    await settle(code).catch((cause) => console.warn('[moduleImport] rollback failed', cause));
    throw error;
  }
}

/** Gives what puts the module back as it is now. */
async function restorerOf({ row: { code, category }, report: { moduleId } }: Registration) {
  const row = await sqliteGetResourceByCode(code);
  const report = await loadUserImportReportByModuleId(moduleId);
  const bytes = (await moduleDbHas(code)) ? await moduleDbExportRawBytes(code) : null;
  return async () => {
    await (bytes ? storeDatabase({ code, category: row?.category ?? category }, bytes) : moduleDbDelete(code));
    await (row ? sqliteUpsertResource(row) : sqliteDeleteResource(code));
    await (report ? saveUserImportReport(report) : purgeUserImportReportsByModuleId(moduleId));
    await sqliteFlushPersist();
  };
}

async function safeOverwrite(registration: Registration, database: Blob, signal?: AbortSignal): Promise<void> {
  const { code, category } = registration.row;
  const stagingCode = makeStagingCode(code);
  const bytes = async () => new Uint8Array(await database.arrayBuffer());
  const cleanUp = () =>
    dropStaged(code, stagingCode).catch((cause) => console.warn('[safeOverwrite] staging cleanup failed', cause));
  let restore: (() => Promise<void>) | undefined;
  try {
    await note({ code, stagingCode, phase: 'staging' });
    await storeDatabase({ code: stagingCode, category }, await bytes());
    signal?.throwIfAborted();
    restore = await restorerOf(registration);
    await note({ code, stagingCode, phase: 'swapping', ...registration });
    await storeDatabase(registration.row, await bytes());
    await register(registration);
  } catch (error) {
    // While neither the old nor the new module is whole, the staged copy and its note stay for the next start.
    await (restore?.() ?? Promise.resolve()).then(cleanUp, (cause) =>
      console.warn('[safeOverwrite] restoring the previous module failed', cause),
    );
    throw error;
  }
  await cleanUp();
}

/** When it rejects, what stood under the code stands there still. */
export const installModule = (
  registration: Registration,
  database: Blob,
  { replaces, signal }: Cancelable & { replaces: boolean },
): Promise<void> =>
  exclusively(async () => {
    signal?.throwIfAborted();
    await settle(registration.row.code);
    await (replaces ? safeOverwrite : installFirst)(registration, database, signal);
  });
