import { sha256Hex } from '../../../modules';
import { errorMessage, hasErrorCode } from '../../../platform';
import { sqliteDocumentLibraryFindByChecksum } from '../../../storage';
import { withPdf } from '../../pdf';
import { createPdfNoTextError, isPdfNoTextError } from '../../pdf/text';
import { ensurePdfEncyclopediaSearchIndex } from '../pageStore';
import { type BatchImportRow, summarizeBatchRows } from './batchRows';
import { registerPdf } from './registerPdf';

export interface BatchImportController {
  pause(): void;
  resume(): void;
  cancel(): void;
}

interface BatchOptions {
  skipExisting: boolean;
  onUpdate(row: BatchImportRow): void;
  onComplete(summary: { completed: number; failed: number; skipped: number; cancelled: boolean }): void;
}

type Update = (change: Partial<BatchImportRow>) => void;

/** The book stays registered whatever happens here. */
async function makeSearchable(documentId: string, update: Update): Promise<void> {
  update({ status: 'fts_indexing', phase: 'extracting', progressPercent: 25 });
  try {
    const { searchablePages } = await ensurePdfEncyclopediaSearchIndex(documentId, ({ phase, done, total }) =>
      update({
        phase: phase === 'save' ? 'indexing' : 'extracting',
        currentPage: done,
        progressPercent: 25 + Math.round((60 * done) / total),
      }),
    );
    if (!searchablePages) throw createPdfNoTextError();
    update({ phase: undefined });
  } catch (error) {
    update({ phase: isPdfNoTextError(error) ? 'notSearchable' : 'indexLater', detailLabel: errorMessage(error) });
  }
  update({ status: 'completed', progressPercent: 100 });
}

async function importFile(file: File, skipExisting: boolean, update: Update): Promise<void> {
  update({ status: 'extracting', phase: 'analyzing', progressPercent: 2 });
  const bytes = await file.arrayBuffer();
  const checksum = await sha256Hex(new Uint8Array(bytes));
  const known = await sqliteDocumentLibraryFindByChecksum(checksum);
  // Another copy beside it would only come back with it.
  if (known?.isTrashed)
    return update({
      status: 'skipped',
      phase: 'inTrash',
      detailLabel: known.title,
      trashedId: known.id,
      progressPercent: 100,
    });
  if (known && skipExisting)
    return update({ status: 'skipped', phase: 'skipped', detailLabel: known.title, progressPercent: 100 });
  // A file that doesn't open must leave nothing behind.
  const pageCount = await withPdf(bytes, ({ numPages }) => numPages);
  update({ phase: 'saving', progressPercent: 20, totalPages: pageCount });
  const pdf = { file, bytes, record: { pageCount } };
  const { id } = await registerPdf({ ...pdf, checksum }).catch((error) => {
    // The library refuses a checksum that it holds; the user asked for a second copy.
    if (hasErrorCode(error, 'SAME_FILE')) return registerPdf({ ...pdf, checksum: null });
    throw error;
  });
  update({ documentId: id });
  await makeSearchable(id, update);
}

/** Imports the files one after another. Pausing and cancelling let the running one finish. */
export function runPdfLibraryBatchImport(
  given: readonly BatchImportRow[],
  { skipExisting, onUpdate, onComplete }: BatchOptions,
): BatchImportController {
  const rows = given.map((row) => ({ ...row }));
  let cancelled = false;
  let paused: Promise<void> | undefined;
  let resume = () => {};

  async function run() {
    for (const row of rows.filter(({ status }) => status !== 'completed' && status !== 'skipped')) {
      await paused;
      if (cancelled) break;
      const update: Update = (change) => onUpdate({ ...Object.assign(row, change) });
      await importFile(row.file, skipExisting, update).catch((error) => {
        update({ status: 'failed', phase: undefined, errorMessage: errorMessage(error), progressPercent: 100 });
      });
    }
    const { completedCount, failedCount, skippedCount } = summarizeBatchRows(rows);
    onComplete({ completed: completedCount, failed: failedCount, skipped: skippedCount, cancelled });
  }
  void run();

  return {
    pause() {
      resume();
      paused = new Promise((resolve) => {
        resume = resolve;
      });
    },
    resume: () => resume(),
    cancel() {
      cancelled = true;
      resume();
    },
  };
}
