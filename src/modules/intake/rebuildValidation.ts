/*
 * Checks the structure of a stored Bible again and saves the result in its import report. Title,
 * code, category and storage are taken from the present state, while most other details come from
 * the old report, with the row filling some gaps.
 */
import { getBibleResourceBundle } from '../../scripture';
import { resolveModuleDbStoragePath, sqliteGetResourceByCode } from '../../storage';
import { loadUserImportReport, saveUserImportReport, type UserImportReport } from '../userImportReport';
import { validateBibleBundleStructure } from './bibleStructure';

/** Measures a registered Bible anew and writes its report again. Other modules keep theirs. @public */
export async function rebuildBibleValidationForImport(code: string): Promise<UserImportReport | null> {
  const old = await loadUserImportReport(code);
  const row = await sqliteGetResourceByCode(code);
  // Without a row, a Bible category or a bundle, the old report goes back unchanged, or null if
  // there was none, and nothing is saved.
  const bundle = row?.category === 'bible' && (await getBibleResourceBundle(code));
  if (!bundle) return old;
  const storage = await resolveModuleDbStoragePath(code);
  // `??` gives way only to null and undefined, so an old count of 0 stays. The counts are carried
  // over, not taken again.
  const report: UserImportReport = {
    version: 1,
    moduleId: old?.moduleId ?? row.module_id ?? '',
    status: old?.status ?? 'success',
    importedAt: old?.importedAt ?? row.last_checked_at ?? Date.now(),
    sourceFileName: old?.sourceFileName ?? row.local_path ?? code,
    registeredTitle: row.title,
    registeredCode: code,
    menuCategory: row.category,
    menuCategoryLabelKo: old?.menuCategoryLabelKo ?? row.category,
    menuCategoryLabelEn: old?.menuCategoryLabelEn ?? row.category,
    storagePath: storage.path,
    storageKind: storage.kind,
    detectedFormat: old?.detectedFormat ?? row.format ?? undefined,
    detectedCategory: old?.detectedCategory ?? row.category,
    verseCount: old?.verseCount,
    entryCount: old?.entryCount,
    indexedVerseCount: old?.indexedVerseCount,
    indexedEntryCount: old?.indexedEntryCount,
    repairs: old?.repairs,
    bibleValidation: validateBibleBundleStructure(bundle),
  };
  // With no module id in the old report or the row, the caller still gets the report, but it isn't
  // stored.
  if (report.moduleId) await saveUserImportReport(report);
  return report;
}
