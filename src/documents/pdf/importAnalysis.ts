import { pdfReadingTexts } from '../../i18n';
import { type Cancelable, fillTextPlaceholders as fill, pickTexts } from '../../platform';
import type { OcrRestoreStrength } from '../restore';
import { closePdf, openPdf } from './openPdf';
import { readBookAsTaught } from './pageTexts';
import { loadPdfjsModule, type PDFDocumentProxy } from './pdfLibrary';
import type { BookStep, ExtractedPdfMetadata, ReadBook, ReadBookOptions } from './text';

export type PdfImportPhase = keyof ReturnType<typeof pdfReadingTexts>['phases'];

export interface PdfImportProgress {
  percent: number;
  phase: PdfImportPhase;
  phaseLabel: string;
  detailLabel: string;
  currentPage?: number;
  totalPages?: number;
}

export interface PdfImportAnalysisOptions extends Cancelable {
  file: File;
  arrayBuffer?: ArrayBuffer;
  restoreStrength?: OcrRestoreStrength;
  /** For a batch: restores weakly. */
  fastMode?: boolean;
  previewMode?: boolean;
  retainPdfDocument?: boolean;
  onReadyPages?: ReadBookOptions['onReadyPages'];
}

export interface PdfImportAnalysisResult extends ReadBook {
  /** The caller closes it. */
  pdf: PDFDocumentProxy | null;
  numPages: number;
  extractedMetadata: ExtractedPdfMetadata;
}

type Stage = readonly [PdfImportPhase, fromPercent: number, toPercent: number];
const STAGES: Record<BookStep['stage'], readonly [native: Stage, restoring: Stage]> = {
  sample: [
    ['detect_mode', 14, 26],
    ['detect_mode', 14, 26],
  ],
  read: [
    ['read_page', 26, 60],
    ['extract_page', 26, 74],
  ],
  margins: [
    ['filter_marginalia', 62, 68],
    ['filter_marginalia', 75, 78],
  ],
  clean: [
    ['read_page', 68, 92],
    ['restore_page', 78, 96],
  ],
};

function progressAt(phase: PdfImportPhase, percent: number, step?: BookStep): PdfImportProgress {
  const t = pickTexts(pdfReadingTexts);
  const { label, detail } = t.phases[phase];
  return {
    phase,
    percent: Math.round(percent),
    phaseLabel: fill(label, { ...step }),
    detailLabel: phase === 'detect_mode' && step?.restores ? t.looksScanned : fill(detail, { ...step }),
    currentPage: step?.page,
    totalPages: step?.total,
  };
}

/** A step of reading a book, as the screens show it. */
export function describeBookStep(step: BookStep): PdfImportProgress {
  const [phase, from, to] = STAGES[step.stage][step.restores ? 1 : 0];
  return progressAt(phase, from + ((to - from) * step.page) / step.total, step);
}

const REPORTED_PAGES = 5;

/** Drawing the progress of every page would cost more than reading it. */
export const isStepWorthTelling = ({ page, total }: BookStep): boolean =>
  page === 1 || page === total || page % REPORTED_PAGES === 0;

/** The pages of a PDF file and what it says about itself. */
export async function runPdfImportAnalysis(
  { file, arrayBuffer, signal, retainPdfDocument = true, ...options }: PdfImportAnalysisOptions,
  onProgress: (progress: PdfImportProgress) => void,
): Promise<PdfImportAnalysisResult> {
  onProgress(progressAt('read_file', 0));
  const bytes = arrayBuffer ?? (await file.arrayBuffer());
  onProgress(progressAt('load_engine', 5));
  const [{ readPdfMetadata }] = await Promise.all([import('./text'), loadPdfjsModule()]);
  onProgress(progressAt('open_document', 9));
  const document = await openPdf(bytes);
  let pdf: PDFDocumentProxy | null = null;
  try {
    const book = await readBookAsTaught(document, {
      signal,
      strength: options.fastMode ? 'weak' : options.restoreStrength,
      forPreview: options.previewMode,
      onReadyPages: options.onReadyPages,
      onStep: (step) => isStepWorthTelling(step) && onProgress(describeBookStep(step)),
    });
    onProgress(progressAt('metadata', 96));
    const extractedMetadata = await readPdfMetadata(document, file.name, book.pages);
    signal?.throwIfAborted();
    onProgress(progressAt('finalize', 100));
    if (retainPdfDocument) pdf = document;
    return { ...book, pdf, numPages: document.numPages, extractedMetadata };
  } finally {
    if (!pdf) await closePdf(document);
  }
}
