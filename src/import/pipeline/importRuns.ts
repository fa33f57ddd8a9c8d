import {
  allocateImportCode,
  type BibleValidation,
  buildImportNotes,
  freeImportCode,
  linkStrongsDictionaryModule,
  normalizeImportLanguageCode,
  presentModule,
  purgeUserImportReportsByRegisteredCode,
  STRONGS_DICTIONARY_TAG_PREFIX,
  saveUserImportReport,
  type UserImportReport,
} from '../../modules';
import {
  bundleKindForImportKind,
  type ImportFormat,
  type ImportModuleKind,
  mustBeCredited,
} from '../../modules/engine';
import { errorMessage, inWorker, pickLocaleText, startWorker } from '../../platform';
import { type ResourceRecord, sqliteFlushPersist, sqliteGetResourceByCode, USER_IMPORT_PROVIDER } from '../../storage';
import { DEFAULT_IMPORT_LICENSE, type ReadingOptions, readImportSource, titleOfImport } from './filePreview';
import { buildFailedImportReport, buildSuccessImportReport } from './importReports';
import { fileSource, type ImportSource, importSourceOf } from './importSource';
import type { Findings } from './readSource';
import { installModule } from './staging';
import type { ModuleNames } from './writers';

export interface ModuleImportOptions extends ReadingOptions {
  code?: string;
  title?: string;
  /** Without it, the text decides. */
  language?: string;
  license_name?: string;
  license_url?: string;
  attribution_required?: boolean;
  description?: string;
}

export interface ModuleImportResult {
  ok: boolean;
  code: string;
  /** The user chose to keep what was there. */
  skipped?: boolean;
  verseCount?: number;
  entryCount?: number;
  detectedFormat?: ImportFormat;
  detectedCategory?: ImportModuleKind;
  report?: UserImportReport;
  bibleValidation?: BibleValidation;
  error?: string;
}

type RenameJob = { database: Blob; names: ModuleNames };
const renamer = {
  start: () => startWorker('import/pipeline/renameModule'),
  onPage: async ({ database, names }: RenameJob) => (await import('./writers')).renameModuleDatabase(database, names),
};

function registryRow(
  report: UserImportReport,
  { analysis, strongsKind, suggestedLanguage, credit = '' }: Findings,
  options: ModuleImportOptions,
): ResourceRecord {
  const language = normalizeImportLanguageCode(options.language, { koreanContent: suggestedLanguage === 'ko' });
  return {
    module_id: report.moduleId,
    code: report.registeredCode,
    title: report.registeredTitle ?? '',
    category: bundleKindForImportKind(analysis.suggestedCategory),
    language_code: language ?? suggestedLanguage ?? 'en',
    source_provider: USER_IMPORT_PROVIDER,
    license_name: options.license_name,
    license_url: options.license_url,
    distribution_license_raw: options.license_name,
    redistribution_allowed: false,
    commercial_allowed: false,
    attribution_required: options.attribution_required ?? mustBeCredited(credit),
    include_by_default: false,
    install_mode: 'import_only',
    format: analysis.suggestedFormat,
    local_path: report.sourceFileName,
    copyright_notice: credit || null,
    last_checked_at: Date.now(),
    notes: [buildImportNotes(report), options.description, strongsKind && STRONGS_DICTIONARY_TAG_PREFIX + strongsKind]
      .filter(Boolean)
      .join('; '),
  };
}

/** The module is installed, whether or not the screens hear of it. */
async function notifyImportRegistered(row: ResourceRecord, { strongsKind }: Findings): Promise<void> {
  try {
    if (strongsKind) await linkStrongsDictionaryModule(row.code, strongsKind, row.local_path);
    await presentModule(row);
  } catch (error) {
    console.warn('[moduleImport] registry notify failed (offline list may need refresh)', error);
  }
}

async function saveFailure(report: UserImportReport): Promise<void> {
  await purgeUserImportReportsByRegisteredCode(report.registeredCode);
  await saveUserImportReport(report);
  await sqliteFlushPersist();
}

/** Installs a source, or leaves things as they were. A failure is a result; it rejects when cancelled, and leaves no report then. */
export async function importModule(
  source: ImportSource,
  options: ModuleImportOptions = {},
): Promise<ModuleImportResult> {
  const { onProgress, signal } = options;
  const choice = await allocateImportCode(source.label, options.code, {
    promptOnDuplicate: true,
    incomingTitle: options.title,
  });
  const { reusedExisting: replaces } = choice;
  if (choice.skipped) return { ok: true, skipped: true, code: choice.code, detectedCategory: options.category };
  const license = options.license_name || DEFAULT_IMPORT_LICENSE;
  onProgress?.({ stage: 'read', percent: 4, detail: source.label });
  const reading = await readImportSource(
    source,
    { code: choice.code, title: titleOfImport(options.title, choice, {}), license },
    options,
  );
  const title = titleOfImport(options.title, choice, reading);
  // While a large file is read, a module from another device may take the code.
  const code = replaces ? choice.code : await freeImportCode(choice.code);
  // The makers' own words come before ours and the user's.
  const names = { code, title, license: reading.credit ?? license };
  const { module, analysis } = reading;
  const subject = { code, title, fileName: source.label, analysis };
  try {
    if (!module) throw new Error(reading.error);
    onProgress?.({ stage: 'save', percent: 78, detail: title });
    const isNamedSo = JSON.stringify(reading.names) === JSON.stringify(names);
    const database = isNamedSo
      ? module.database
      : await inWorker(renamer, { database: module.database, names }, { signal });
    const moduleId = replaces ? (await sqliteGetResourceByCode(code))?.module_id : null;
    const report = await buildSuccessImportReport({ ...subject, moduleId }, module);
    const row = registryRow(report, reading, options);
    await installModule({ row, report }, database, { replaces, signal });
    onProgress?.({ stage: 'finalize', percent: 96 });
    await notifyImportRegistered(row, reading);
    onProgress?.({ stage: 'done', percent: 100 });
    const { verseCount, entryCount, bibleValidation, category } = module;
    return {
      ok: true,
      code,
      verseCount,
      entryCount,
      bibleValidation,
      report,
      detectedFormat: analysis.suggestedFormat,
      detectedCategory: category,
    };
  } catch (cause) {
    signal?.throwIfAborted();
    const error = errorMessage(cause);
    if (replaces)
      return {
        ok: false,
        code,
        error: `${error} ${pickLocaleText('기존 자료는 그대로 유지했습니다.', 'The existing material was kept.')}`,
      };
    const report = await buildFailedImportReport(subject, error);
    await saveFailure(report).catch((unsaved) => console.warn('[moduleImport] failure report not saved', unsaved));
    return { ok: false, code, error, report };
  }
}

/** @public */
export const importModuleFile = (file: File, options?: ModuleImportOptions) => importModule(fileSource(file), options);
/** @public */
export const importTxtFolder = (files: readonly File[], options?: ModuleImportOptions) =>
  importModule(importSourceOf('texts', files), options);
