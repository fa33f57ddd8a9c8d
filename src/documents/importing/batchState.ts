import { createStore } from 'zustand/vanilla';
import { pdfBatchTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders as fill, notify, pickTexts, type Words } from '../../platform';
import { filterImportFiles, relativePathOf, type SkippedImportFile } from '../../platform/picker';
import { sqliteDocumentLibraryGetDoc } from '../../storage';
import {
  type BatchImportController,
  type BatchImportRow,
  bringBackBook,
  pendingBatchRow,
  runPdfLibraryBatchImport,
} from '../encyclopedia/registration';

interface BatchState {
  rows: readonly BatchImportRow[];
  includeSubfolders: boolean;
  skipExisting: boolean;
  run: BatchImportController | null;
  isPaused: boolean;
  isCancelled: boolean;
  message?: Words;
  error?: Words;
}

/** Outlives the screen: the pastor goes on working while the shelf is read. */
export const batch = createStore<BatchState>(() => ({
  rows: [],
  includeSubfolders: true,
  skipExisting: true,
  run: null,
  isPaused: false,
  isCancelled: false,
}));

const { compare } = new Intl.Collator('ko', { numeric: true });
const nameInOrder = (file: File) => relativePathOf(file).replace(/\.pdf$/i, '');

const SHOWN_NAMES = 5;
function describeEmptyPdfs(skipped: readonly SkippedImportFile[]): string {
  const names = skipped.flatMap(({ name, reason }) => (reason === 'empty' && /\.pdf$/i.test(name) ? name : []));
  const shown = names.slice(0, SHOWN_NAMES).join(', ') + (names.length > SHOWN_NAMES ? ' …' : '');
  return names.length ? fill(pickTexts(pdfBatchTexts).empty, { count: names.length, names: shown }) : '';
}

/** The picker has sorted its files already, and tells which it skipped. */
export function chooseBatchFiles(files: File[], picked: { skipped?: readonly SkippedImportFile[] } = {}): void {
  const texts = () => pickTexts(pdfBatchTexts);
  const { run, includeSubfolders } = batch.getState();
  const { accepted, skipped } = filterImportFiles(files, ['.pdf'], { includeSubfolders });
  const empty = () => describeEmptyPdfs([...skipped, ...(picked.skipped ?? [])]);
  if (run || !accepted.length) {
    batch.setState({ error: () => (run ? texts().stillRunning : empty() || texts().noPdf) });
    return;
  }
  // "Handbook.pdf" before "Handbook copy.pdf": of two that are the same, the first gives the book its title.
  const rows = accepted
    .sort((a, b) => compare(nameInOrder(a), nameInOrder(b)))
    .map((file) => pendingBatchRow(file, relativePathOf(file)));
  const message = () => [fill(texts().chosen, { count: rows.length }), empty()].filter(Boolean).join(' ');
  batch.setState({ rows, error: undefined, message });
}

const replaceRow = (changed: BatchImportRow) =>
  batch.setState(({ rows }) => ({ rows: rows.map((row) => (row.id === changed.id ? changed : row)) }));

/** Runs these rows from their beginning. */
export function startBatch(chosen: readonly BatchImportRow[]): void {
  if (batch.getState().run || !chosen.length) return;
  const rows = chosen.map(({ file, relativePath }) => pendingBatchRow(file, relativePath));
  rows.forEach(replaceRow);
  const run = runPdfLibraryBatchImport(rows, {
    skipExisting: batch.getState().skipExisting,
    onUpdate: replaceRow,
    onComplete({ cancelled, ...counts }) {
      const message = () => fill(pickTexts(pdfBatchTexts)[cancelled ? 'cancelled' : 'finished'], counts);
      batch.setState({ run: null, message, error: undefined });
      if (!cancelled) notify({ type: counts.failed ? 'warning' : 'success', message: message() });
    },
  });
  batch.setState({ run, isPaused: false, isCancelled: false, error: undefined, message: undefined });
}

const broughtBack = (row: BatchImportRow): BatchImportRow => ({
  ...row,
  status: 'completed',
  documentId: row.trashedId,
  trashedId: undefined,
  phase: 'broughtBack',
});

/** A book may also be taken out of the trash elsewhere, or be deleted there for good. */
export async function followTrash(): Promise<void> {
  for (const row of batch.getState().rows) {
    if (!row.trashedId) continue;
    const book = await sqliteDocumentLibraryGetDoc(row.trashedId);
    // It may have been begun anew in the meantime.
    if (book?.deleted_at || !batch.getState().rows.includes(row)) continue;
    replaceRow(book ? broughtBack(row) : pendingBatchRow(row.file, row.relativePath));
  }
}

export async function bringBackRow(row: BatchImportRow): Promise<void> {
  if (!row.trashedId) return;
  try {
    await bringBackBook(row.trashedId);
    replaceRow(broughtBack(row));
  } catch (error) {
    replaceRow({ ...row, errorMessage: errorMessage(error) });
  }
}

export function toggleBatchPause(): void {
  const { run, isPaused } = batch.getState();
  run?.[isPaused ? 'resume' : 'pause']();
  batch.setState({ isPaused: !isPaused });
}

export function cancelBatch(): void {
  batch.getState().run?.cancel();
  batch.setState({ isCancelled: true });
}
