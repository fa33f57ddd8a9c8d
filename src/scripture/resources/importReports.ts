import { isPlainObject, jsonReader, yieldToPage } from '../../platform';
import { sqliteGetAppMeta, sqliteListAppMetaKeys } from '../../storage';

/** What lists show of the report that an import has left. */
interface ImportReportSummary {
  hasFailed: boolean;
  importedAt: number;
  installStatus: string;
  verseCount: number;
  sourceFileName: string | null;
  /** The whole report. */
  stored: Readonly<Record<string, unknown>>;
}

/** By module id. */
export type ImportReports = ReadonlyMap<string, ImportReportSummary>;

const readReport = jsonReader((value): [moduleId: string, ImportReportSummary] | undefined => {
  if (!isPlainObject(value) || value.version !== 1 || !value.moduleId) return;
  const report = {
    hasFailed: value.status === 'failed',
    importedAt: Number(value.importedAt) || 0,
    installStatus: String(value.installStatus ?? ''),
    verseCount: Math.max(Number(value.indexedVerseCount) || 0, Number(value.verseCount) || 0),
    sourceFileName: typeof value.sourceFileName === 'string' ? value.sourceFileName : null,
    stored: value,
  };
  return [String(value.moduleId), report];
});

const REPORTS_AT_ONCE = 32;

/** Of several reports on one module the newest counts, a failed one only where there is no other. */
export async function readImportReports(): Promise<ImportReports> {
  const reports = new Map<string, ImportReportSummary>();
  for (const [index, key] of (await sqliteListAppMetaKeys('user_import_report:')).entries()) {
    if (index && index % REPORTS_AT_ONCE === 0) await yieldToPage();
    const found = readReport((await sqliteGetAppMeta(key)) ?? '');
    if (!found) continue;
    const [moduleId, report] = found;
    const other = reports.get(moduleId) ?? report;
    if (other.hasFailed === report.hasFailed ? report.importedAt >= other.importedAt : other.hasFailed)
      reports.set(moduleId, report);
  }
  return reports;
}
