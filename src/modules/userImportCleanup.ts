import { errorMessage, isPlainObject, pickLocaleText } from '../platform';
import { clearResourceBundleMemoryCache, forgetExtraCatalogEntry, removeFromPassageSelection } from '../scripture';
import {
  ensureResourcesModuleIdColumn,
  isCatalogImportPlaceholder,
  isMannaCommentaryLabel,
  isPdfDocCode,
  isRawUserImportCode,
  isUntitledUserImportResource,
  isUserImportResource,
  moduleDbDictionarySample,
  moduleDbGetBundle,
  moduleDbHas,
  moduleDbHasBibleVerses,
  moduleDbListInstalled,
  pdfDocIdFromCode,
  type ResourceRecord,
  sqliteDocumentLibraryGetDoc,
  sqliteFlushPersist,
  sqliteGetAppMeta,
  sqliteGetResourceBundle,
  sqliteListResources,
  sqliteSetAppMeta,
  sqliteUpsertResource,
} from '../storage';
import {
  attempt,
  clearCodeStorage,
  type PurgeVerification,
  purgeAllUserImportTraces,
  purgeUserModuleByModuleId,
  verifyUserModulePurged,
} from './userImportPurge';
import {
  createModuleId,
  loadUserImportReport,
  purgeUserImportReportsByRegisteredCode,
  registryRowOf,
  saveUserImportReport,
  USER_MODULE_ID_MIGRATION_KEY,
} from './userImportReport';

const importOnlyRows = () => sqliteListResources({ install_mode: 'import_only' });
/** Without the library's books: they have no database, and would look empty. */
const userImportRows = async () =>
  (await importOnlyRows()).filter((row) => isUserImportResource(row) && !isPdfDocCode(row.code));

/** Whether a module has anything to read. Throws when that can't be found out: an error is no proof of an empty one. */
async function hasContent(code: string): Promise<boolean> {
  if ((await moduleDbHasBibleVerses(code)) || (await moduleDbDictionarySample(code, 1)).length) return true;
  const bundle = await sqliteGetResourceBundle(code);
  const contents = isPlainObject(bundle) ? [bundle.books, bundle.entries, bundle.topics, bundle.verses] : [];
  return contents.some((content) => content && Object.keys(content).length > 0);
}

/** The same for whatever a list of imports holds: a book lies in the library. */
export const hasSomethingToRead = async (code: string): Promise<boolean> =>
  isPdfDocCode(code) ? (await sqliteDocumentLibraryGetDoc(pdfDocIdFromCode(code))) !== null : hasContent(code);

/** Purges each module on its own; gives the codes of those that are gone. */
async function purgeEach(codes: Iterable<string>, step: string): Promise<string[]> {
  const removed: string[] = [];
  for (const code of codes) if (await attempt(step, code, () => purgeAllUserImportTraces(code))) removed.push(code);
  return removed;
}

/** The registry may have been lost, and the module is whole: its own document names it too. */
async function withoutRow(code: string): Promise<Pick<ResourceRecord, 'code' | 'title'>> {
  const bundle = await moduleDbGetBundle(code);
  return { code, title: isPlainObject(bundle) ? String(bundle.versionName ?? '') : '' };
}

/** Removes imports that were cut off before they got a name. */
export async function sweepUntitledUserImportModules(): Promise<string[]> {
  const codes = new Set((await sqliteListResources()).filter(isUntitledUserImportResource).map(({ code }) => code));
  for (const code of await moduleDbListInstalled('bible').catch(() => [])) {
    if (!isRawUserImportCode(code)) continue;
    await attempt('untitled import check', code, async () => {
      if (isUntitledUserImportResource((await registryRowOf(code)) ?? (await withoutRow(code)))) codes.add(code);
    });
  }
  const removed = await purgeEach(codes, 'untitled import purge');
  for (const code of removed) {
    removeFromPassageSelection(code);
    forgetExtraCatalogEntry(code);
  }
  return removed;
}

/** Removes entries of one commentary series that some releases registered without any text. */
export async function sweepEmptyVirtualMannaCommentary(): Promise<string[]> {
  const empty: string[] = [];
  for (const { code, title } of await sqliteListResources({ category: 'commentary' })) {
    if (!isMannaCommentaryLabel(code, title)) continue;
    await attempt('manna commentary check', code, async () => {
      if (!(await hasContent(code))) empty.push(code);
    });
  }
  return purgeEach(empty, 'empty manna commentary purge');
}

export interface FailedCleanup {
  code: string;
  title: string;
  error: string;
}

/** Removes registered imports that have nothing to read. */
export async function sweepBrokenUserImportRegistryRows(): Promise<{ removed: string[]; failed: FailedCleanup[] }> {
  const removed: string[] = [];
  const failed: FailedCleanup[] = [];
  for (const row of await userImportRows()) {
    const { code, title } = row;
    try {
      if (await isReadable(row)) continue;
      await purgeUserImportReportsByRegisteredCode(code);
      const { resourceRecord } = await clearCodeStorage([code]);
      await sqliteFlushPersist();
      if (!resourceRecord)
        throw new Error(pickLocaleText('등록 정보를 삭제하지 못했습니다.', 'Could not delete the registration.'));
      removed.push(code);
    } catch (error) {
      failed.push({ code, title, error: errorMessage(error) });
    }
  }
  return { removed, failed };
}

const isReadable = async ({ code, category }: ResourceRecord) =>
  category === 'bible' ? hasContent(code) : (await moduleDbHas(code)) || (await sqliteGetResourceBundle(code)) !== null;

/** Removes registered imports whose database and document are both gone. */
export async function sweepResidualResourceRecords() {
  const removedModuleIds: string[] = [];
  const failed: { moduleId: string; residual: PurgeVerification['residual'] }[] = [];
  for (const { code, module_id } of await userImportRows()) {
    const moduleId = module_id?.trim();
    if (!moduleId || (await moduleDbHas(code)) || (await sqliteGetResourceBundle(code))) continue;
    await purgeUserModuleByModuleId(moduleId);
    const { ok, residual } = await verifyUserModulePurged(moduleId);
    if (ok) removedModuleIds.push(moduleId);
    else if (residual.some((trace) => trace.startsWith('resource_record:'))) failed.push({ moduleId, residual });
  }
  return { removedModuleIds, failed };
}

/** Removes the rows that catalogues put there for modules that the user could import. */
export async function removeCatalogImportPlaceholderRows(): Promise<string[]> {
  const removed: string[] = [];
  for (const { code } of (await importOnlyRows()).filter(isCatalogImportPlaceholder))
    await attempt('catalog placeholder remove', code, async () => {
      // Somebody has it after all, whatever its row says.
      if (await moduleDbHas(code)) return;
      await purgeUserImportReportsByRegisteredCode(code);
      const { resourceRecord } = await clearCodeStorage([code]);
      await sqliteFlushPersist();
      if (resourceRecord) removed.push(code);
    });
  clearResourceBundleMemoryCache();
  return removed;
}

/** Gives a row without identity one, and its report the new key. */
export async function assignModuleId(row: ResourceRecord): Promise<string> {
  const moduleId = createModuleId();
  await sqliteUpsertResource({ ...row, module_id: moduleId });
  const report = await loadUserImportReport(row.code);
  if (report) {
    await purgeUserImportReportsByRegisteredCode(row.code);
    await saveUserImportReport({ ...report, moduleId, registeredCode: row.code });
  }
  return moduleId;
}

/** Gives every import of older releases an identity. Gives their number. */
export async function backfillUserImportModuleIds(): Promise<number> {
  await ensureResourcesModuleIdColumn();
  const rows = (await userImportRows()).filter((row) => !row.module_id?.trim());
  for (const row of rows) await assignModuleId(row);
  return rows.length;
}

/** Runs once on each installation. */
export async function migrateUserModuleIds(): Promise<{ assigned: number; catalogRemoved: number }> {
  await ensureResourcesModuleIdColumn();
  if ((await sqliteGetAppMeta(USER_MODULE_ID_MIGRATION_KEY)) === '1') return { assigned: 0, catalogRemoved: 0 };
  const catalogRemoved = (await removeCatalogImportPlaceholderRows()).length;
  const assigned = await backfillUserImportModuleIds();
  await sqliteSetAppMeta(USER_MODULE_ID_MIGRATION_KEY, '1');
  return { assigned, catalogRemoved };
}
