import { createModuleId, menuCategoryLabels, type UserImportReport } from '../../modules';
import { bundleKindForImportKind } from '../../modules/engine';
import { resolveModuleDbStoragePath } from '../../storage';
import type { ImportFileAnalysis } from './fileAnalysis';
import type { WrittenModule } from './writers';

interface ReportSubject {
  code: string;
  title: string;
  fileName: string;
  analysis: ImportFileAnalysis;
  moduleId?: string | null;
}

async function reportOn({ code, title, fileName, analysis, moduleId }: ReportSubject) {
  const storage = await resolveModuleDbStoragePath(code);
  const labels = menuCategoryLabels(analysis.suggestedCategory);
  return {
    version: 1,
    moduleId: moduleId || createModuleId(),
    importedAt: Date.now(),
    sourceFileName: fileName,
    registeredTitle: title,
    registeredCode: code,
    menuCategory: bundleKindForImportKind(analysis.suggestedCategory),
    menuCategoryLabelKo: labels.ko,
    menuCategoryLabelEn: labels.en,
    storagePath: storage.path,
    storageKind: storage.kind,
    detectedFormat: analysis.suggestedFormat,
    detectedCategory: analysis.suggestedCategory,
  } as const;
}

const unlessEmpty = <T>(list: T[]) => (list.length ? list : undefined);

export const buildSuccessImportReport = async (
  subject: ReportSubject,
  module: WrittenModule,
): Promise<UserImportReport> => ({
  ...(await reportOn(subject)),
  status: 'success',
  installStatus: 'installed',
  verseCount: module.verseCount,
  entryCount: module.entryCount,
  indexedVerseCount: module.verseCount,
  indexedEntryCount: module.entryCount,
  droppedVerseCount: module.droppedVerseCount || undefined,
  droppedVerseReasons: module.droppedVerseReasons,
  leftOut: unlessEmpty(module.leftOut),
  repairs: unlessEmpty(module.repairs),
  bibleValidation: module.bibleValidation,
  structureHints: unlessEmpty(subject.analysis.structureHints),
});

export const buildFailedImportReport = async (subject: ReportSubject, error: string): Promise<UserImportReport> => ({
  ...(await reportOn(subject)),
  status: 'failed',
  error,
});
