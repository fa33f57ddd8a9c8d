import { createStore } from 'zustand/vanilla';
import { pdfPreviewTexts } from '../../i18n';
import { pickTexts, showConfirmDialog } from '../../platform';
import { rootLabelOf } from '../../platform/picker';
import { chooseBatchFiles } from './batchState';
import { PdfDraft } from './pdfDraft';

/** Outlives the screen, so that a look into the Bible costs no edits. */
export const method1 = createStore<{ mode: 'batch' | 'preview'; draft?: PdfDraft }>(() => ({ mode: 'batch' }));

export const mayDropEdits = async (isEdited = false): Promise<boolean> =>
  !isEdited || showConfirmDialog({ ...pickTexts(pdfPreviewTexts).dropsEdits, tone: 'danger' });

export async function handleFileSelected(file: File): Promise<void> {
  const before = method1.getState().draft;
  const { isEdited, isFormEdited } = { ...before?.store.getState() };
  if (!(await mayDropEdits(isEdited || isFormEdited))) return;
  before?.close();
  const draft = new PdfDraft(file);
  method1.setState({ mode: 'preview', draft });
  await draft.analyze();
}

/** One PDF is looked at; a folder or several files make a batch. */
export async function takeDroppedPdfs(files: File[]): Promise<void> {
  const [file] = files;
  if (file && files.length === 1 && !rootLabelOf(files) && /\.pdf$/i.test(file.name)) return handleFileSelected(file);
  method1.setState({ mode: 'batch' });
  chooseBatchFiles(files);
}
