import { wait } from '../platform';
import {
  clearResourceBundle,
  clearResourceBundleMemoryCache,
  invalidateInstalledReferenceModulesCache,
  isResourceBundleInstalled,
} from '../scripture';
import {
  moduleDbDelete,
  moduleDbHas,
  moduleDbListAllRawKeys,
  moduleDbStorageKey,
  sqliteDeleteResource,
  sqliteDeleteResourceByModuleId,
  sqliteFlushPersist,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
  sqliteListResources,
} from '../storage';
import {
  codeAndKey,
  loadUserImportReportByModuleId,
  purgeUserImportReportsByModuleId,
  purgeUserImportReportsByRegisteredCode,
  readStoredReport,
  registryRowOf,
  storageCodesForModuleId,
  userImportReportKeys,
} from './userImportReport';

/** What a deletion reached; false where something would not go. */
export interface UserModulePurgeResult {
  moduleId: string;
  moduleDb: boolean;
  bundleCache: boolean;
  resourceRecord: boolean;
  mainIndex: true;
  importReports: number;
  codesPurged: string[];
}

/** Each trace that is left is a kind and a name, such as "module_db:my_bible". */
export interface PurgeVerification {
  ok: boolean;
  residual: string[];
}

/** Runs a step whose failure must not stop the next; tells whether it went well. */
export async function attempt(step: string, subject: string, task: () => Promise<unknown>): Promise<boolean> {
  try {
    await task();
    return true;
  } catch (error) {
    console.warn(`[userImportCleanup] ${step} failed:`, subject, error);
    return false;
  }
}

/** Deletes every row whose module lies in the database of one of the codes. True when none is left. */
export async function deleteRegistryRows(codes: readonly string[]): Promise<boolean> {
  const keys = new Set(codes.map(moduleDbStorageKey));
  const own = async () => (await sqliteListResources()).filter(({ code }) => keys.has(moduleDbStorageKey(code)));
  for (const { code } of await own()) await attempt('resource delete', code, () => sqliteDeleteResource(code));
  return (await own()).length === 0;
}

/** Deletes the databases, stored documents and registry rows of the codes. */
export async function clearCodeStorage(codes: readonly string[]) {
  const cleared = { moduleDb: true, bundleCache: true, resourceRecord: true };
  for (const code of codes) {
    if (!(await attempt('module DB delete', code, () => moduleDbDelete(code)))) cleared.moduleDb = false;
    if (!(await attempt('bundle cache clear', code, () => clearResourceBundle(code)))) cleared.bundleCache = false;
  }
  if (codes.length) cleared.resourceRecord = await deleteRegistryRows(codes);
  return cleared;
}

/** Removes everything that one module of the user's own has left on this device. */
export async function purgeUserModuleByModuleId(moduleId: string): Promise<UserModulePurgeResult> {
  const id = moduleId.trim();
  const codes = await codesOfModule(id);
  // Before the row, which the list of imports makes anew for a report without one.
  const importReports = await purgeUserImportReportsByModuleId(id);
  const cleared = await clearCodeStorage(codes);
  if (id && (await sqliteGetResourceByModuleId(id)))
    cleared.resourceRecord = await attempt('module_id resource delete', id, () => sqliteDeleteResourceByModuleId(id));
  await attempt('flush', id, sqliteFlushPersist);
  clearResourceBundleMemoryCache();
  invalidateInstalledReferenceModulesCache();
  return { moduleId: id, ...cleared, mainIndex: true, importReports, codesPurged: codes };
}

async function codesOfModule(moduleId: string): Promise<string[]> {
  const codes = await storageCodesForModuleId(moduleId);
  if (codes.length) return codes;
  const code = (await loadUserImportReportByModuleId(moduleId))?.registeredCode ?? '';
  // The code may belong to another module by now, such as a second, successful import.
  return (await registryRowOf(code)) ? [] : codeAndKey(code);
}

/** Removes everything that was imported under a code. */
export async function purgeAllUserImportTraces(code: string): Promise<UserModulePurgeResult> {
  const row = await registryRowOf(code);
  if (row?.module_id) return purgeUserModuleByModuleId(row.module_id);
  const codes = codeAndKey(code);
  const importReports = await purgeUserImportReportsByRegisteredCode(code);
  const cleared = await clearCodeStorage(codes);
  await sqliteFlushPersist();
  clearResourceBundleMemoryCache();
  invalidateInstalledReferenceModulesCache();
  return { moduleId: code.trim(), ...cleared, mainIndex: true, importReports, codesPurged: codes };
}

const verified = (residual: readonly string[]): PurgeVerification => ({
  ok: residual.length === 0,
  residual: [...new Set(residual)],
});

async function contentTraces(code: string): Promise<string[]> {
  const traces: string[] = [];
  if (await moduleDbHas(code)) traces.push(`module_db:${code}`);
  if (await isResourceBundleInstalled(code)) traces.push(`bundle:${code}`);
  return traces;
}

export async function verifyUserModulePurged(moduleId: string): Promise<PurgeVerification> {
  const residual = (await sqliteGetResourceByModuleId(moduleId)) ? [`resource_record:${moduleId}`] : [];
  for (const code of await storageCodesForModuleId(moduleId)) residual.push(...(await contentTraces(code)));
  for (const key of await userImportReportKeys()) {
    const { fields } = await readStoredReport(key);
    if (fields.moduleId === moduleId || (!fields.moduleId && key.includes(moduleId)))
      residual.push(`import_report:${key}`);
  }
  return verified(residual);
}

export async function verifyUserImportCodesPurged(codes: readonly string[]): Promise<PurgeVerification> {
  const all = [...new Set(codes.flatMap(codeAndKey))];
  const residual: string[] = [];
  for (const code of all) {
    if (await sqliteGetResourceByCode(code)) residual.push(`resource_record:${code}`);
    residual.push(...(await contentTraces(code)));
  }
  for (const key of await userImportReportKeys()) {
    const { suffix } = await readStoredReport(key);
    if (all.some((code) => suffix === code || suffix.startsWith(`${code}:`))) residual.push(`import_report:${key}`);
  }
  const keys = all.map(moduleDbStorageKey);
  for (const key of await moduleDbListAllRawKeys().catch(() => []))
    if (keys.includes(moduleDbStorageKey(key))) residual.push(`module_db_raw:${key}`);
  return verified(residual);
}

const ATTEMPTS = 5;
const PAUSE_MS = 120;

/** Takes back an import that did not end well, as far as it goes. */
export async function rollbackPartialUserImport(code: string): Promise<void> {
  const moduleId = (await registryRowOf(code))?.module_id;
  for (let left = ATTEMPTS; left > 0; left--) {
    await (moduleId ? purgeUserModuleByModuleId(moduleId) : purgeAllUserImportTraces(code));
    await sqliteFlushPersist();
    const { ok } = await (moduleId ? verifyUserModulePurged(moduleId) : verifyUserImportCodesPurged([code]));
    if (ok) return;
    if (left > 1) await wait(PAUSE_MS);
  }
}
