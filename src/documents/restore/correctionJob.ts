import { pdfReadingTexts } from '../../i18n';
import { type Cancelable, fillTextPlaceholders as fill, pickTexts, yieldToPage } from '../../platform';
import { normalizePdfOcrImportedProse } from './prose';
import type { BookKnowledge, OcrRestoreLog } from './restoreState';

export type PdfCorrectionMode = 'reapply_rules' | 'korean_grammar';

export interface PdfCorrectionProgress {
  currentStep: number;
  totalSteps: number;
  percent: number;
  pageIndex: number;
  pageNumber: number;
  phaseLabel: string;
  mode: PdfCorrectionMode;
}

export interface PdfCorrectionResult {
  body: string;
  changed: boolean;
  logEntry?: OcrRestoreLog;
}

interface CorrectablePage {
  pageNumber: number;
  body: string;
  originalText: string;
}

interface CorrectionOptions extends BookKnowledge, Cancelable {
  mode: PdfCorrectionMode;
  onProgress(progress: PdfCorrectionProgress): void;
}

const LOG_TYPES = { reapply_rules: 'reapply_correction_rules', korean_grammar: 'korean_grammar_cleanup' };
const STEPS_A_PAGE = 3;

/** New bodies for the pages at these indexes; the pages themselves stay as they are. */
export async function runPdfOcrCorrectionBatch(
  pages: readonly CorrectablePage[],
  indexes: readonly number[],
  { mode, onProgress, signal, ...knowledge }: CorrectionOptions,
): Promise<Map<number, PdfCorrectionResult>> {
  const t = pickTexts(pdfReadingTexts).correction;
  const results = new Map<number, PdfCorrectionResult>();
  const totalSteps = Math.max(STEPS_A_PAGE * indexes.length, 1);
  function report(currentStep: number, pageIndex: number, label: string) {
    const pageNumber = pages[pageIndex]?.pageNumber ?? 1;
    const percent = Math.round((100 * currentStep) / totalSteps);
    onProgress({
      currentStep,
      totalSteps,
      percent,
      pageIndex,
      pageNumber,
      mode,
      phaseLabel: fill(label, { pageNumber }),
    });
  }

  for (const index of indexes) {
    const page = pages[index];
    if (!page) continue;
    report(STEPS_A_PAGE * results.size + 1, index, t[mode].running);
    await yieldToPage();
    signal?.throwIfAborted();
    const source = mode === 'reapply_rules' ? page.originalText || page.body : page.body;
    const body = normalizePdfOcrImportedProse(source, {
      ...knowledge,
      guessesEverywhere: mode === 'korean_grammar',
    });
    const changed = body !== page.body;
    const { before: original, after: modified } = t[mode];
    const logEntry = { type: LOG_TYPES[mode], original, modified, confidence: 0.94, applied: true };
    results.set(index, { body, changed, ...(changed && { logEntry }) });
    report(STEPS_A_PAGE * results.size, index, t.pageDone);
  }
  report(totalSteps, indexes.at(-1) ?? 0, t.done);
  return results;
}
