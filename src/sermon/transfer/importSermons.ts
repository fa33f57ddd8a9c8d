import { api, apiHttpClient } from '../../api';
import { errorMessage, getIpcRenderer, isPlainObject, isStandaloneMode, listOf, textOf } from '../../platform';
import { plainTextToHtml } from '../documents';
import type { Workspace } from '../open/saveQueue';

export const SERMON_IMPORT_EXTENSIONS = [
  '.hwp',
  '.hwpx',
  '.pdf',
  '.doc',
  '.docx',
  '.txt',
  '.text',
  '.html',
  '.htm',
  '.rtf',
];
export const SERMON_IMPORT_MIME_TYPES = [
  ...SERMON_IMPORT_EXTENSIONS,
  ...[
    'application/x-hwp',
    'application/haansofthwp',
    'application/vnd.hancom.hwp',
    'application/vnd.hancom.hwpx',
    'application/hwp+zip',
  ],
  ...['application/msword', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ...['application/pdf', 'application/rtf', 'text/rtf', 'text/plain', 'text/html'],
];
export const SERMON_IMPORT_FORMATS_TEXT = 'HWP, HWPX, DOC, DOCX, PDF, TXT/TEXT, HTML, RTF';

export interface SermonImportResult {
  /** Absent when the file didn't become a sermon. */
  id?: string;
  name: string;
  error?: string;
  /** What a backend read from the document. */
  sermon_date?: string;
  category?: string;
  bible_ref?: string;
}

const resultsOf = (answer: unknown): SermonImportResult[] =>
  listOf(isPlainObject(answer) && answer.results)
    .filter(isPlainObject)
    .map((row) => ({
      id: row.success ? textOf(row.id) || undefined : undefined,
      name: textOf(row.title) || textOf(row.filename) || (textOf(row.filePath).split(/[/\\]/).at(-1) ?? ''),
      error: textOf(row.error),
      sermon_date: textOf(row.sermon_date),
      category: textOf(row.category),
      bible_ref: textOf(row.bible_ref),
    }));

async function importHere(file: File, workspace: Workspace): Promise<SermonImportResult> {
  try {
    const { parseOfficeDocument } = await import('../../documents/office');
    const { title, text } = await parseOfficeDocument(file, { mode: 'exact' });
    // As HTML the manuscript keeps the preacher's lines and every letter; plain text would be tidied like an AI's answer.
    const { data } = await (workspace === 'analysis'
      ? api.saveAnalysisSermon({ title, content: text })
      : api.saveSermon({ title, content: plainTextToHtml(text) }));
    return { id: data.id, name: title };
  } catch (error) {
    return { name: file.name, error: errorMessage(error) };
  }
}

interface ImportRun {
  signal?: AbortSignal;
  onProgress?(done: number): void;
}

/** A file that fails doesn't stop the others. Cancelling ends after the file in hand, and what was imported is told. */
export async function importSermonFiles(
  files: readonly File[],
  workspace: Workspace,
  { signal, onProgress }: ImportRun = {},
): Promise<SermonImportResult[]> {
  if (!isStandaloneMode()) {
    const data = new FormData();
    for (const file of files) data.append('files', file);
    const url = `${api.baseUrl}/${workspace === 'analysis' ? 'sermon-analysis' : 'sermons'}/upload-hwpx`;
    return resultsOf((await apiHttpClient({ method: 'POST', url, data, signal })).data);
  }
  const results: SermonImportResult[] = [];
  for (const file of files) {
    if (signal?.aborted) break;
    results.push(await importHere(file, workspace));
    onProgress?.(results.length);
  }
  return results;
}

export const importSermonFolder = async (
  path: string,
  workspace: Workspace,
  signal?: AbortSignal,
): Promise<SermonImportResult[]> =>
  resultsOf(
    (
      await (workspace === 'analysis' ? api.importAnalysisHwpxDirectory : api.importHwpxDirectory)(path.trim(), {
        signal,
      })
    ).data,
  );

/** Empty when the user chose none. */
export async function chooseImportFolder(): Promise<string> {
  const answer = await getIpcRenderer()?.invoke('show-open-dialog');
  return isPlainObject(answer) && !answer.canceled ? textOf(listOf(answer.filePaths)[0]) : '';
}
