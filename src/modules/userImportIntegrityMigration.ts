// Earlier releases left imports half registered. Each is checked once, and mended from what is stored.

import { errorMessage, isPlainObject, parseJsonLoose } from '../platform';
import {
  isUserImportResource,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbExportRawBytes,
  moduleDbHas,
  moduleDbPutBundle,
  moduleDbReconcileBibleSearchIndex,
  type ResourceRecord,
  sqliteGetAppMeta,
  sqliteGetResourceBundle,
  sqliteListResources,
  sqliteSetAppMeta,
  sqliteUpsertResource,
} from '../storage';
import { bundleHas, dictionaryEntriesFromBundle, flattenBibleBundle } from './engine/payload';
import { countRows, withForeignSqlite } from './engine/sqlite/foreignSqlite';
import { moduleDbContentOf } from './engine/sqlite/outsideModule';
import { fillFromDocument } from './fillFromDocument';
import { hasVerses } from './moduleChanges';
import { isEncyclopediaResourceCategory } from './userBibleRegistryService';
import { assignModuleId } from './userImportCleanup';
import { loadUserImportReportByModuleId, menuCategoryLabels, saveUserImportReport } from './userImportReport';

/**
 * Holds the summary of the finished run as JSON, which also marks the migration as done.
 */
const KEY = 'user_import_integrity_v1';
/**
 * Matches a type only as a whole piece between separators or at an end: format pdf without a path
 * gives pdf/, which matches, while mypdf/ does not.
 */
const DOCUMENT_IMPORT = /(^|[./\\_-])(pdf|docx?|hwp|epub)($|[./\\_-])/i;
const REPAIR_NOTE = 'Automatic repair requires the original source or a stored payload.';

const newSummary = () => ({
  version: 1,
  completedAt: 0,
  scanned: 0,
  skipped: 0,
  moduleIdsAssigned: 0,
  categoriesCorrected: 0,
  indexesRecovered: 0,
  reportsUpdated: 0,
  repairRequired: 0,
  failed: [] as { code: string; error: string }[],
});
export type UserImportIntegritySummary = ReturnType<typeof newSummary>;

/** What the database says it is, and how many of the verses or entries it holds and has indexed. */
async function inspect(code: string, isBible: boolean) {
  // A missing database counts as zero rows, so that check goes on to try a refill from the stored
  // document.
  if (!(await moduleDbHas(code))) return { category: null, rows: 0, indexed: 0 };
  return withForeignSqlite(await moduleDbExportRawBytes(code), (db) => {
    const { category, verseCount, entryCount } = moduleDbContentOf(db);
    return {
      category,
      rows: isBible ? verseCount : entryCount,
      indexed: countRows(db, isBible ? 'fts_bible_verses' : 'fts_dictionary'),
    };
  });
}

/**
 * Mends one import in a fixed order: identity, category, rows, search index, report. Later steps
 * build on earlier ones, and inspect runs again after a refill or reindex because the counts in
 * found are stale by then.
 */
async function check(row: ResourceRecord, summary: UserImportIntegritySummary): Promise<void> {
  const { code } = row;
  const isBible = hasVerses(row.category);
  if (!row.module_id) summary.moduleIdsAssigned++;
  // assignModuleId also moves an old report to the new identity, so the lookup has to come after
  // it.
  const report = await loadUserImportReportByModuleId(row.module_id || (await assignModuleId(row)));
  const bundle = await sqliteGetResourceBundle(code);
  let found = await inspect(code, isBible);

  const isEncyclopedia =
    [report?.menuCategory, report?.detectedCategory, found.category].some((kind) =>
      isEncyclopediaResourceCategory(kind ?? ''),
    ) ||
    (bundleHas(bundle, 'topics') && !bundleHas(bundle, 'books'));
  // Only the category other is ever changed; a row registered as dictionary stays one even if its
  // report names an encyclopedia.
  const category = row.category === 'other' && isEncyclopedia ? 'topical' : row.category;
  if (category !== row.category) {
    await sqliteUpsertResource({ ...row, category });
    if (bundle) await moduleDbPutBundle(code, category, bundle);
    found.category = category;
    summary.categoriesCorrected++;
  }

  // Reads found.category when called, thus after the correction above; null there falls back to
  // category.
  const refill = () =>
    fillFromDocument(
      { code, category: found.category ?? category },
      isBible ? { verses: flattenBibleBundle(bundle) } : { dictionaryEntries: dictionaryEntriesFromBundle(bundle) },
    );
  if (!found.rows && (await refill())) {
    summary.indexesRecovered++;
    found = await inspect(code, isBible);
  }
  // With 30 verses and 12 of them indexed, a Bible's search index is reconciled; equal counts,
  // including 0 and 0, leave it alone.
  if (found.rows !== found.indexed) {
    await (isBible ? moduleDbReconcileBibleSearchIndex(code) : moduleDbEnsureDictionarySearchIndex(code));
    found = await inspect(code, isBible);
  }
  if (!found.rows) summary.repairRequired++;

  // Without a report there is nowhere to record the result, but the counters above still stand.
  if (!report) return;
  const { ko, en } = menuCategoryLabels(category);
  const [verseCount, entryCount] = isBible ? [found.rows, 0] : [0, found.rows];
  await saveUserImportReport({
    ...report,
    menuCategory: category,
    menuCategoryLabelKo: ko,
    menuCategoryLabelEn: en,
    verseCount,
    indexedVerseCount: verseCount,
    entryCount,
    indexedEntryCount: entryCount,
    repairStatus: found.rows ? 'ok' : 'repair_required',
    repairNote: found.rows ? undefined : REPAIR_NOTE,
  });
  summary.reportsUpdated++;
}

export async function runUserImportIntegrityMigration(): Promise<UserImportIntegritySummary> {
  const summary = newSummary();
  const stored = parseJsonLoose(await sqliteGetAppMeta(KEY));
  // The stored values win, and a counter that the stored summary lacks comes out as 0.
  if (isPlainObject(stored)) return { ...summary, ...stored };
  for (const row of await sqliteListResources({ install_mode: 'import_only' })) {
    if (!isUserImportResource(row) || DOCUMENT_IMPORT.test(`${row.format ?? ''}/${row.local_path ?? ''}`))
      summary.skipped++;
    else {
      summary.scanned++;
      // One import that throws is noted and does not stop the rest.
      await check(row, summary).catch((error) => summary.failed.push({ code: row.code, error: errorMessage(error) }));
    }
  }
  summary.completedAt = Date.now();
  // Written last, so a run that is cut off starts over with every row. Entries under failed do not
  // hold this back.
  await sqliteSetAppMeta(KEY, JSON.stringify(summary));
  return summary;
}
