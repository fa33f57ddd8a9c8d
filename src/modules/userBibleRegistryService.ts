import { errorMessage, toNfc } from '../platform';
import {
  type BibleRegistryEntry,
  getBibleResourceBundle,
  readTrashedModuleTimes,
  refreshBibleRegistryIndex,
} from '../scripture';
import {
  categoryOfKind,
  ensureSqliteStorageReady,
  isCatalogImportPlaceholder,
  isUserImportResource,
  kindOfCategory,
  moduleDbHasBibleVerses,
  type ResourceRecord,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
  sqliteListResources,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../storage';
import { flattenBibleBundle } from './engine/payload';
import { fillFromDocument } from './fillFromDocument';
import { updateLibraryBook } from './libraryBooks';
import { hasVerses, moduleChangeCount, notifyUserImportChanged, presentModule } from './moduleChanges';
import { type InstallResult, refused } from './registry/moduleInstallManager';
import { attempt } from './userImportPurge';
import {
  buildUserImportReportByModuleIdIndex,
  isModuleId,
  loadUserImportReport,
  loadUserImportReportByModuleId,
  registryRowOf,
  saveUserImportReport,
  type UserImportReport,
} from './userImportReport';

export type ModuleListView = 'active' | 'trash';

/** A row of the list of imports. */
export interface UserImportManageItem {
  /** Empty for a row that has none yet. */
  moduleId: string;
  code: string;
  title: string;
  category: string;
  format: string | null;
  fileName: string | null;
  languageCode: string | null;
  importedAt: number;
  verseCount: number;
  entryCount: number;
  installed: boolean;
  report: UserImportReport | null;
  trashedAt?: number;
}

/** In a row of the module registry the path only says where the work can be fetched. */
const hasOwnPath = (row: ResourceRecord) => row.install_mode === 'import_only' && Boolean(row.local_path);

export const isManagedUserImportRow = (row: ResourceRecord): boolean => isUserImportResource(row) || hasOwnPath(row);
export const isEncyclopediaResourceCategory = (category: string): boolean =>
  kindOfCategory(category.trim().toLowerCase()) === 'encyclopedia';
/** @public */
export const shouldIncludeInUserBibleRegistry = (row: ResourceRecord): boolean =>
  isUserImportResource(row) || (!isCatalogImportPlaceholder(row) && isEncyclopediaResourceCategory(row.category));
export const registryModuleIdForResource = (row: ResourceRecord): string =>
  row.module_id?.trim() || (isEncyclopediaResourceCategory(row.category) ? row.code.trim() : '');

export const isUserBibleTrashed = async (moduleId: string): Promise<boolean> =>
  (await readTrashedModuleTimes()).has(moduleId.trim());

export const resolveUserImportResource = (codeOrModuleId: string): Promise<ResourceRecord | null> =>
  isModuleId(codeOrModuleId) ? sqliteGetResourceByModuleId(codeOrModuleId.trim()) : registryRowOf(codeOrModuleId);

function manageItemOf(row: ResourceRecord, report: UserImportReport | null, trashedAt?: number): UserImportManageItem {
  return {
    moduleId: row.module_id?.trim() ?? '',
    code: row.code,
    title: toNfc(row.title),
    category: row.category,
    format: row.format ?? null,
    // The row of a module from another computer only names the place of its database.
    fileName: report?.sourceFileName ?? row.local_path ?? null,
    languageCode: row.language_code ?? null,
    importedAt: row.last_checked_at ?? report?.importedAt ?? 0,
    verseCount: report?.indexedVerseCount ?? report?.verseCount ?? 0,
    entryCount: report?.indexedEntryCount ?? report?.entryCount ?? 0,
    installed: report?.status === 'success' || hasOwnPath(row),
    report,
    trashedAt,
  };
}

function rowFromReport(report: UserImportReport, code: string): ResourceRecord {
  const category = categoryOfKind(report.menuCategory ?? '');
  return {
    module_id: report.moduleId,
    code,
    title: report.registeredTitle || code,
    category: ['bible', 'original', 'dictionary', 'topical', 'commentary', 'general_book'].includes(category)
      ? category
      : 'other',
    source_provider: USER_IMPORT_PROVIDER,
    license_name: USER_IMPORT_PROVIDER,
    distribution_license_raw: USER_IMPORT_PROVIDER,
    install_mode: 'import_only',
    format: report.detectedFormat ?? null,
    local_path: report.storagePath ?? null,
    last_checked_at: report.importedAt,
    notes: `Imported: ${report.sourceFileName ?? code}`,
  };
}

/** Every import, trashed or not, the newest first. One that has only its report left gets its row back. */
async function readManageItems(): Promise<UserImportManageItem[]> {
  const [rows, reports, trashed] = await Promise.all([
    sqliteListResources().catch((): ResourceRecord[] => []),
    buildUserImportReportByModuleIdIndex().catch(() => new Map<string, UserImportReport>()),
    readTrashedModuleTimes().catch(() => new Map<string, number>()),
  ]);
  const reportsByCode = new Map(
    [...reports.values()].map((report) => [String(report.registeredCode ?? '').trim(), report]),
  );
  for (const [code, report] of reportsByCode) {
    if (!code || rows.some((row) => row.code === code)) continue;
    const row = rowFromReport(report, code);
    rows.push(row);
    // Asked again: the list above is empty also when it could not be read, and the module may just be going.
    await attempt('register again', code, async () => {
      if (await sqliteGetResourceByCode(code)) return;
      if (await loadUserImportReportByModuleId(report.moduleId)) await sqliteUpsertResource(row);
    });
  }
  return rows
    .flatMap((row) => {
      const moduleId = row.module_id?.trim() ?? '';
      const report = reports.get(moduleId) ?? reportsByCode.get(row.code) ?? null;
      return report || isManagedUserImportRow(row) ? manageItemOf(row, report, trashed.get(moduleId)) : [];
    })
    .sort((a, b) => b.importedAt - a.importedAt);
}

const FRESH_MS = 30_000;
let held: { at: number; changes: number; items: UserImportManageItem[] } | undefined;

export async function listUserImportsForManage(
  limit = 200,
  view: ModuleListView = 'active',
  force = false,
): Promise<UserImportManageItem[]> {
  // An import that was interrupted is taken back first: it would show here and be gone at the next look.
  await ensureSqliteStorageReady();
  const changes = moduleChangeCount();
  if (force || held?.changes !== changes || Date.now() - held.at >= FRESH_MS)
    held = { at: Date.now(), changes, items: await readManageItems() };
  return held.items.filter(({ trashedAt }) => (trashedAt !== undefined) === (view === 'trash')).slice(0, limit);
}

export function isBrokenUserImportItem({ report, category, installed }: UserImportManageItem): boolean {
  if (report?.status === 'failed') return true;
  if (category === 'bible' && (report?.installStatus === 'pending' || report?.verseCount)) return false;
  return !installed;
}

export const listBrokenUserImports = async (): Promise<UserImportManageItem[]> =>
  (await listUserImportsForManage(Infinity)).filter(isBrokenUserImportItem);

/** @public */
export async function getUserImportManageDetail(code: string): Promise<UserImportManageItem | null> {
  const row = await sqliteGetResourceByCode(code.trim());
  return row && isUserImportResource(row) ? manageItemOf(row, await loadUserImportReport(code)) : null;
}

/** What the manager shows. */
export async function listUserBibleRegistryEntries(
  view: ModuleListView = 'active',
): Promise<readonly BibleRegistryEntry[]> {
  const { registryActive, registryTrash } = await refreshBibleRegistryIndex({ force: true });
  return view === 'trash' ? registryTrash : registryActive;
}

/** @public */
export const listTrashedUserBibleModuleIds = async (): Promise<string[]> =>
  (await listUserBibleRegistryEntries('trash')).map(({ moduleId }) => moduleId);

/** Renames an import or changes its language; it moves to the top of the lists. */
export async function updateUserImportMetadata(
  code: string,
  changes: { title?: string; language_code?: string | null },
): Promise<InstallResult> {
  const row = await sqliteGetResourceByCode(code.trim());
  if (!row || !isUserImportResource(row)) return refused('가져온 자료를 찾을 수 없습니다.', 'Imported item not found.');
  const title = changes.title?.trim();
  if (title === '') return refused('이름은 비울 수 없습니다.', 'Name cannot be empty.');
  const { language_code = row.language_code } = changes;
  const now = Date.now();
  await updateLibraryBook(row.code, { title: title ?? row.title, language: language_code });
  await sqliteUpsertResource({ ...row, title: title ?? row.title, language_code, last_checked_at: now });
  const report = title && (await loadUserImportReport(code));
  if (report) await saveUserImportReport({ ...report, registeredTitle: title, importedAt: now });
  await notifyUserImportChanged(row);
  return { ok: true };
}

/** Writes the verses of a Bible that is stored only as a document. Never rejects. */
export async function installUserBibleVersion(givenCode: string): Promise<InstallResult> {
  const code = givenCode.trim();
  if (!code) return refused('역본 코드가 없습니다.', 'The version code is missing.');
  try {
    const row = await sqliteGetResourceByCode(code);
    if (!row?.module_id || !hasVerses(row.category) || row.install_mode !== 'import_only')
      return refused('등록된 역본을 찾을 수 없습니다.', 'The registered version could not be found.');
    if (await isUserBibleTrashed(row.module_id))
      return refused(
        '휴지통에 있는 역본은 먼저 복원한 뒤 설치하세요.',
        'Restore the version from Trash before installing it.',
      );
    if (await moduleDbHasBibleVerses(code)) return { ok: true };
    const bundle = await getBibleResourceBundle(code);
    if (!bundle)
      return refused(
        '역본 데이터를 찾을 수 없습니다. ‘자료 가져오기’에서 다시 넣어 주세요.',
        'Version data could not be found. Add it again with “Import resources”.',
      );
    const verses = flattenBibleBundle(bundle);
    if (!verses.length)
      return refused('역본에서 구절을 읽지 못했습니다.', 'Could not read the passage from this version.');
    const verseCount = await fillFromDocument({ code, category: row.category }, { verses });
    const report = await loadUserImportReport(code);
    if (report)
      await saveUserImportReport({
        ...report,
        indexedVerseCount: verseCount,
        verseCount: Math.max(report.verseCount ?? 0, verseCount),
        installStatus: 'installed',
      });
    await presentModule(row);
    return { ok: true };
  } catch (error) {
    return { ok: false, error: errorMessage(error) };
  }
}

export async function installUserBibleVersions(codes: readonly string[]): Promise<{ ok: number; failed: number }> {
  let ok = 0;
  for (const code of codes) if ((await installUserBibleVersion(code)).ok) ok++;
  return { ok, failed: codes.length - ok };
}
