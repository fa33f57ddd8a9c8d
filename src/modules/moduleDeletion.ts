import { errorMessage, pickLocaleText, wait } from '../platform';
import { unmarkModuleTrashed } from '../scripture';
import {
  moduleDbHas,
  type ResourceRecord,
  sqliteDeleteResourceByModuleId,
  sqliteFlushPersist,
  sqliteGetResourceByModuleId,
} from '../storage';
import { deleteLibraryBook } from './libraryBooks';
import { invalidateUserImportManageList, notifyUserImportChanged, withdrawModule } from './moduleChanges';
import {
  isManagedUserImportRow,
  listBrokenUserImports,
  resolveUserImportResource,
  type UserImportManageItem,
} from './userBibleRegistryService';
import {
  assignModuleId,
  backfillUserImportModuleIds,
  type FailedCleanup,
  hasSomethingToRead,
  removeCatalogImportPlaceholderRows,
  sweepBrokenUserImportRegistryRows,
  sweepResidualResourceRecords,
} from './userImportCleanup';
import {
  purgeAllUserImportTraces,
  purgeUserModuleByModuleId,
  type UserModulePurgeResult,
  verifyUserModulePurged,
} from './userImportPurge';
import {
  isModuleId,
  loadUserImportReport,
  loadUserImportReportByModuleId,
  purgeUserImportReportsByRegisteredCode,
  registryRowOf,
  saveUserImportReport,
} from './userImportReport';

/** A module as lists name it. */
export interface ModuleRef {
  code: string;
  moduleId?: string;
}

export interface UserImportDeleteResult {
  /** The registration is gone. */
  ok: boolean;
  error?: string;
  moduleId: string;
  code: string;
  title: string;
  removed: {
    resourceRecord: boolean;
    moduleDb: boolean;
    bundleCache: boolean;
    mainIndex: boolean;
    importReports: number;
  };
  /** No trace is left. */
  verified: boolean;
  warnings: string[];
  residual?: string[];
  codesPurged: string[];
}

const PASSES = 5;
/** Lets the writes that other stores have begun come to their end. */
const PAUSE_MS = 180;

const tracesRemain = () =>
  pickLocaleText('삭제 후에도 자료 흔적이 남아 있습니다.', 'Traces of the item remain after deletion.');

const nothingDeleted = (moduleId: string, code: string, title: string): UserImportDeleteResult => ({
  ok: false,
  moduleId,
  code,
  title,
  removed: { resourceRecord: false, moduleDb: false, bundleCache: false, mainIndex: false, importReports: 0 },
  verified: false,
  warnings: [],
  codesPurged: [],
});

function addPass(result: UserImportDeleteResult, pass: UserModulePurgeResult): void {
  for (const flag of ['resourceRecord', 'moduleDb', 'bundleCache', 'mainIndex'] as const)
    result.removed[flag] ||= pass[flag];
  result.removed.importReports += pass.importReports;
  result.codesPurged = [...new Set([...result.codesPurged, ...pass.codesPurged])];
}

export const findModuleRow = async ({ code, moduleId }: ModuleRef): Promise<ResourceRecord | null> =>
  (moduleId && (await sqliteGetResourceByModuleId(moduleId.trim()))) || resolveUserImportResource(code);

/** The row's module id; one that has none gets it now. */
export const ensureResourceModuleId = async (row: ResourceRecord): Promise<string> =>
  row.module_id?.trim() || assignModuleId(row);

const isLocalUserImport = async (row: ResourceRecord) =>
  isManagedUserImportRow(row) || (await moduleDbHas(row.code)) || (await loadUserImportReport(row.code)) !== null;

const notLocal = () =>
  pickLocaleText(
    '이 기기에 등록된 로컬 자료만 이 목록에서 삭제할 수 있습니다.',
    'Only local items registered on this device can be deleted from this list.',
  );

/** Purges until nothing is left, and gives what is left all the same. */
async function purgeInPasses(result: UserImportDeleteResult): Promise<string[]> {
  const { moduleId } = result;
  for (let pass = 1; ; pass++) {
    addPass(result, await purgeUserModuleByModuleId(moduleId));
    const { ok, residual } = await verifyUserModulePurged(moduleId);
    if (ok) return [];
    if (pass < PASSES) await wait(PAUSE_MS);
    else if (!residual.some((trace) => trace.startsWith('resource_record:'))) return residual;
    else break;
  }
  await sqliteDeleteResourceByModuleId(moduleId);
  return (await verifyUserModulePurged(moduleId)).residual;
}

function warningOf(ok: boolean, residual: readonly string[]): string {
  if (ok) return pickLocaleText('등록 정보는 삭제되었습니다.', 'The registration was deleted.');
  const list = residual.length ? ` (${residual.slice(0, 3).join(', ')}${residual.length > 3 ? '…' : ''})` : '';
  return pickLocaleText(
    `일부 데이터가 남아 있을 수 있습니다${list}. 「깨진 자료 일괄 정리」로 완전 삭제를 시도해 보세요.`,
    `Some data may remain${list}. Try “Clean up broken imports” to delete it completely.`,
  );
}

/** Removes every trace of a module, and says what is left. */
export async function deleteUserImportByModuleId(givenId: string): Promise<UserImportDeleteResult> {
  const moduleId = givenId.trim();
  const row = await sqliteGetResourceByModuleId(moduleId);
  const report = await loadUserImportReportByModuleId(moduleId);
  const code = row?.code ?? report?.registeredCode?.trim() ?? '';
  const result = nothingDeleted(moduleId, code, row?.title ?? report?.registeredTitle ?? moduleId);
  if (!row && !report) {
    const error = pickLocaleText(
      '가져온 자료를 찾을 수 없습니다. 이미 삭제되었거나 ID가 일치하지 않습니다.',
      'Imported item not found. It may already be deleted or the ID does not match.',
    );
    return { ...result, verified: true, error };
  }
  if (row && !report && !(await isLocalUserImport(row))) return { ...result, error: notLocal() };
  try {
    // An old report may name a code that belongs to another module by now.
    const ownsCode = Boolean(code) && (row !== null || !(await registryRowOf(code)));
    if (row) await deleteLibraryBook(row.code);
    const residual = await purgeInPasses(result);
    const ok = !(await sqliteGetResourceByModuleId(moduleId)) && !(ownsCode && (await registryRowOf(code)));
    const verified = ok && !residual.length;
    if (ok) await unmarkModuleTrashed(moduleId);
    if (ok && ownsCode) {
      // The report of an earlier, failed import would bring the module back into the list.
      result.removed.importReports += await purgeUserImportReportsByRegisteredCode(code);
      const gone = row ?? { code, category: report?.menuCategory ?? 'bible' };
      withdrawModule(gone);
      await notifyUserImportChanged(gone);
    }
    await sqliteFlushPersist();
    return {
      ...result,
      ok,
      verified,
      warnings: verified ? [] : [warningOf(ok, residual)],
      ...(!ok && { error: tracesRemain() }),
      ...(residual.length > 0 && { residual }),
    };
  } catch (error) {
    return { ...result, error: errorMessage(error) };
  } finally {
    invalidateUserImportManageList();
  }
}

/** The same for a module that may have no id, or no row. Never rejects. */
export async function deleteStoreUserImport(module: ModuleRef): Promise<UserImportDeleteResult> {
  const code = module.code.trim();
  const result = nothingDeleted('', code, code);
  try {
    await backfillUserImportModuleIds();
    const row = await findModuleRow(module);
    if (row && !(await isLocalUserImport(row))) return { ...result, error: notLocal() };
    if (row) return await deleteUserImportByModuleId(await ensureResourceModuleId(row));
    addPass(result, await purgeAllUserImportTraces(code));
    if (await registryRowOf(code))
      return {
        ...result,
        error: tracesRemain(),
        warnings: [pickLocaleText('일부 DB 파일이 남아 있을 수 있습니다.', 'Some database files may remain.')],
      };
    withdrawModule({ code, category: 'bible' });
    invalidateUserImportManageList();
    return { ...result, ok: true, verified: true };
  } catch (error) {
    return { ...result, error: errorMessage(error) };
  }
}

export const deleteUserImport = (codeOrModuleId: string): Promise<UserImportDeleteResult> =>
  isModuleId(codeOrModuleId)
    ? deleteUserImportByModuleId(codeOrModuleId)
    : deleteStoreUserImport({ code: codeOrModuleId });

/** Old reports call imports failed that can be read, and some have none. Such a module stays, with a report that says so. */
async function keepIfReadable({ moduleId, code, importedAt, report }: UserImportManageItem): Promise<boolean> {
  try {
    if (!(await hasSomethingToRead(code))) return false;
    const kept = { version: 1, importedAt, ...report, moduleId, registeredCode: code } as const;
    if (moduleId) await saveUserImportReport({ ...kept, status: 'success', error: undefined });
  } catch (error) {
    // It is no proof that nothing is there.
    console.warn('[purgeBrokenUserImports] not looked into:', code, error);
  }
  return true;
}

/** Removes the imports that failed or have nothing to read. */
export async function purgeBrokenUserImports(): Promise<{ ok: boolean; removed: number; failed: FailedCleanup[] }> {
  await backfillUserImportModuleIds();
  await removeCatalogImportPlaceholderRows();
  invalidateUserImportManageList();
  const purged: string[] = [];
  for (const item of await listBrokenUserImports()) {
    const { moduleId, code, report } = item;
    // A failed import may name the code of a module that works: only its report goes.
    const isOfAnother = report?.status === 'failed' && report.moduleId !== moduleId;
    if (!isOfAnother && (await keepIfReadable(item))) continue;
    purged.push(code);
    const target = isOfAnother ? report.moduleId : moduleId || code;
    const { ok, error } = await deleteUserImport(target);
    if (!ok) console.warn('[purgeBrokenUserImports] purge failed:', target, error);
  }
  const emptyRows = await sweepBrokenUserImportRegistryRows();
  const leftOver = await sweepResidualResourceRecords();
  await sqliteFlushPersist();
  invalidateUserImportManageList();
  const failed = (await listBrokenUserImports()).map(({ code, title, moduleId }) => {
    const residual = leftOver.failed.find((each) => each.moduleId === moduleId)?.residual;
    const error =
      emptyRows.failed.find((each) => each.code === code)?.error ??
      (residual
        ? `${pickLocaleText('잔여', 'Remaining')}: ${residual.join(', ')}`
        : pickLocaleText('삭제 후에도 목록에 남아 있습니다.', 'Still listed after deletion.'));
    return { code, title, error };
  });
  const gone = purged.filter((code) => !failed.some((each) => each.code === code));
  const removed = gone.length + leftOver.removedModuleIds.length;
  return { ok: !failed.length && !leftOver.failed.length, removed, failed };
}
