import { describeBookStep, isStepWorthTelling, PdfParser } from '../../documents/pdf';
import { allocateImportCode, type BibleValidation } from '../../modules';
import {
  hasEnding,
  type ImportFormat,
  type ImportModuleKind,
  type LeftOut,
  type UserImportProgress,
} from '../../modules/engine';
import { type Cancelable, errorMessage, inWorker, startWorker, toNfc } from '../../platform';
import { analyzeImportFile } from './fileAnalysis';
import type { ImportSource } from './importSource';
import type { Findings, ReadingJob, SourceReading } from './readSource';
import type { ModuleNames } from './writers';

export interface ReadingOptions extends Cancelable {
  /** Only what the user chose; the rest is found out. */
  category?: ImportModuleKind;
  format?: ImportFormat;
  onProgress?(progress: UserImportProgress): void;
}

/** What an import would give. */
export interface ImportPreview extends Findings {
  sourceLabel: string;
  code: string;
  title: string;
  detectedFormat: ImportFormat;
  detectedCategory: ImportModuleKind;
  canImport: boolean;
  previewError?: string;
  verseCount?: number;
  entryCount?: number;
  leftOut?: LeftOut[];
  bibleValidation?: BibleValidation;
}

export const DEFAULT_IMPORT_LICENSE = 'User Import';

const reader = {
  start: () => startWorker('import/pipeline/readSource'),
  onPage: async (job: ReadingJob, report: (progress: UserImportProgress) => void) =>
    (await import('./readSource')).readSource(job, report),
};

/** Undefined for every other source. */
async function readPdf({ kind, label, files }: ImportSource, { category, signal, onProgress }: ReadingOptions) {
  if (kind !== 'file' || !files[0] || !/\.pdf$/i.test(label)) return undefined;
  return PdfParser.parse({
    content: await files[0].file.arrayBuffer(),
    fileName: label,
    category: category ?? 'encyclopedia',
    signal,
    onStep(step) {
      const { percent, phaseLabel } = describeBookStep(step);
      if (isStepWorthTelling(step)) onProgress?.({ stage: 'parse', percent: percent / 2, detail: phaseLabel });
    },
  });
}

/** A commentary that a pastor wrote in Word or Hangul is read as the text that it holds, and so is a web page. */
export const WRITTEN_DOCUMENTS = ['.docx', '.doc', '.hwpx', '.hwp', '.rtf', '.html', '.htm', '.epub'];

async function withPlainText(
  source: ImportSource,
  { signal, category }: ReadingOptions,
): Promise<{ source: ImportSource; leftOut: LeftOut[] }> {
  const [written] = source.files;
  if (source.kind !== 'file' || !written || !hasEnding(source.label, ...WRITTEN_DOCUMENTS))
    return { source, leftOut: [] };
  const { parseOfficeDocument } = await import('../../documents/office');
  const dictionary = category === 'dictionary' ? 'chosen' : 'maybe';
  const { text, leftOut } = await parseOfficeDocument(written.file, { mode: 'exact', dictionary, signal });
  return { source: { ...source, files: [{ ...written, file: new File([text], written.name) }] }, leftOut };
}

type NamedReading = SourceReading & { names: ModuleNames };

/** What the preview has built serves the conversion, for as long as a screen holds the source. */
const readings = new WeakMap<ImportSource, NamedReading & Pick<ReadingOptions, 'format'>>();

/** The source as a module, under these names or under those of an earlier reading. Rejects only when cancelled. */
export async function readImportSource(
  source: ImportSource,
  names: ModuleNames,
  { category, format, signal, onProgress }: ReadingOptions,
): Promise<NamedReading> {
  const known = readings.get(source);
  if (known?.module && known.format === format && known.module.category === category) return known;
  const reading = await Promise.all([
    withPlainText(source, { signal, category }),
    readPdf(source, { category, signal, onProgress }),
  ])
    .then(async ([{ source, leftOut }, pdf]) => {
      const read = await inWorker(reader, { source, names, category, format, pdf }, { signal, onProgress });
      read.module?.leftOut.push(...leftOut);
      return read;
    })
    .catch(
      (error): SourceReading => ({
        analysis: analyzeImportFile(new Uint8Array(), source.label),
        error: errorMessage(error),
      }),
    );
  signal?.throwIfAborted();
  readings.set(source, { ...reading, names, format });
  return { ...reading, names };
}

/** The user's word comes first, then the name that the work has here already, then its own. */
export const titleOfImport = (
  typed: string | undefined,
  { title, reusedExisting, overwritten }: { title: string; reusedExisting: boolean; overwritten?: true },
  { ownTitle }: Pick<Findings, 'ownTitle'>,
): string => toNfc(typed?.trim() || ((!reusedExisting || overwritten) && ownTitle) || title);

/** Reads a source without writing anything. Rejects only when cancelled. */
export async function previewImport(
  source: ImportSource,
  options: ReadingOptions & { code?: string; title?: string } = {},
): Promise<ImportPreview> {
  const proposed = await allocateImportCode(source.label, options.code);
  const names = {
    code: proposed.code,
    title: titleOfImport(options.title, proposed, {}),
    license: DEFAULT_IMPORT_LICENSE,
  };
  const reading = await readImportSource(source, names, options);
  const { module, error, analysis, sqliteAnalysis, txtDirStats, otherFiles, strongsKind, suggestedLanguage } = reading;
  return {
    sourceLabel: source.label,
    code: names.code,
    title: titleOfImport(options.title, proposed, reading),
    analysis,
    sqliteAnalysis,
    txtDirStats,
    otherFiles,
    strongsKind,
    suggestedLanguage,
    detectedFormat: analysis.suggestedFormat,
    detectedCategory: analysis.suggestedCategory,
    canImport: module !== undefined,
    previewError: error,
    verseCount: module?.verseCount,
    entryCount: module?.entryCount,
    leftOut: module?.leftOut,
    bibleValidation: module?.bibleValidation,
  };
}
