import type { pdfBatchTexts } from '../../../i18n';

export type BatchStatus = 'pending' | 'extracting' | 'fts_indexing' | 'completed' | 'failed' | 'skipped';

export interface BatchImportRow {
  id: string;
  file: File;
  relativePath: string;
  status: BatchStatus;
  /** What its status doesn't tell. */
  phase?: keyof ReturnType<typeof pdfBatchTexts>['phases'];
  detailLabel?: string;
  progressPercent: number;
  totalPages: number;
  currentPage?: number;
  documentId?: string;
  /** The same book lies in the trash, from where the user can take it. */
  trashedId?: string;
  errorMessage?: string;
}

export const pendingBatchRow = (file: File, relativePath: string): BatchImportRow => ({
  id: [relativePath, file.size, file.lastModified].join(':'),
  file,
  relativePath,
  status: 'pending',
  progressPercent: 0,
  totalPages: 0,
});

export const isActiveRow = ({ status }: BatchImportRow): boolean =>
  status === 'extracting' || status === 'fts_indexing';

export function summarizeBatchRows(rows: readonly BatchImportRow[]) {
  const count = (wanted: BatchStatus) => rows.filter(({ status }) => status === wanted).length;
  const percent = rows.reduce((sum, row) => sum + row.progressPercent, 0) / (rows.length || 1);
  return {
    batchPercent: Math.round(percent),
    completedCount: count('completed'),
    failedCount: count('failed'),
    skippedCount: count('skipped'),
    activeFileNumber: rows.findIndex(isActiveRow) + 1,
    active: rows.find(isActiveRow),
  };
}

export const estimateBatchMinutes = (pages: number, files: number): number =>
  Math.max(1, Math.ceil((0.12 * pages + 5 * files) / 60));
