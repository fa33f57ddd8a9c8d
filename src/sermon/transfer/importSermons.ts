// Sermons come from files and go into files with every word of the preacher; what can't come along is told.
import { api, apiHttpClient } from '../../api';
import type { LeftOut } from '../../modules/engine';
import {
  errorMessage,
  getIpcRenderer,
  isPlainObject,
  isStandaloneMode,
  listOf,
  pickLocaleText,
  textOf,
  type Words,
} from '../../platform';
import { plainTextToHtml } from '../documents';
import type { Workspace } from '../open/saveQueue';
import { readManuscriptFile, textWithoutBlanks } from './readManuscript';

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
  error?: Words;
  /** What failed, so that it can be tried again. */
  file?: File;
  /** The same manuscript was there already, and was left alone. */
  isKnown?: boolean;
  /** What the file holds and the sermon doesn't. */
  leftOut?: LeftOut[];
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

/** Who imports a folder a second time for its new files doesn't want the others twice. */
async function findSame(
  ids: readonly string[],
  contents: readonly string[],
  workspace: Workspace,
): Promise<string | undefined> {
  const wanted = contents.map(textWithoutBlanks);
  for (const id of ids) {
    const { data } = await (workspace === 'analysis' ? api.getAnalysisSermon : api.getSermon)(id);
    if (wanted.includes(textWithoutBlanks(data.content))) return id;
  }
  return undefined;
}

async function idsByTitle(workspace: Workspace): Promise<Map<string, string[]>> {
  const { data } = await (workspace === 'analysis' ? api.getAnalysisSermons : api.getSermons)();
  const known = new Map<string, string[]>();
  for (const { id, title = '' } of data) known.set(title, [...(known.get(title) ?? []), id]);
  return known;
}

/** A thousand sermons. In one page as many stand still. */
const MOST_TEXT_MB = 32;
const isTooLong = ({ name, size }: File): boolean => /\.te?xt$/i.test(name) && size > MOST_TEXT_MB * 2 ** 20;
const tooLong = (): string =>
  pickLocaleText(
    `${MOST_TEXT_MB}MB가 넘는 글은 한 편의 설교로 넣을 수 없습니다. 설교마다 파일을 나누어 가져오세요.`,
    `A text above ${MOST_TEXT_MB} MB can't become one sermon. Divide it into a file for each sermon, and import those.`,
  );

async function importHere(file: File, workspace: Workspace, known: Map<string, string[]>): Promise<SermonImportResult> {
  if (isTooLong(file)) return { name: file.name, error: tooLong };
  try {
    const { parseOfficeDocument } = await import('../../documents/office');
    const parsed = await parseOfficeDocument(file, { mode: 'exact', withLooks: workspace === 'management' });
    const { title, topic, passage, day, text, content: html } = readManuscriptFile(parsed);
    const { leftOut } = parsed;
    const content = workspace === 'analysis' ? text : html;
    // Earlier releases called it by its file's name, and kept the lines at its head and the marks of its lists.
    const alike = new Set([title, parsed.title].flatMap((name) => known.get(name) ?? []));
    const same = await findSame([...alike], [content, ...[text, parsed.text].map(plainTextToHtml)], workspace);
    if (same) return { id: same, name: title, leftOut, isKnown: true };
    // Years of manuscripts would all stand on today in the calendar.
    const created_at = new Date(file.lastModified).toISOString();
    const save = workspace === 'analysis' ? api.saveAnalysisSermon : api.saveSermon;
    const { data } = await save({
      title,
      content,
      created_at,
      is_imported: true,
      ...(passage && { bible_reference: passage }),
      ...(topic && { topic }),
      ...(day && { sermon_date: day }),
    });
    known.set(title, [...(known.get(title) ?? []), data.id]);
    return { id: data.id, name: title, leftOut };
  } catch (error) {
    return { name: file.name, file, error: errorMessage(error) };
  }
}

interface ImportRun {
  signal?: AbortSignal;
  onProgress?(done: number): void;
}

/** A file that fails doesn't stop the others. Cancelling ends after the file in hand, and the others are told too. */
export async function importSermonFiles(
  files: readonly File[],
  workspace: Workspace,
  { signal, onProgress }: ImportRun = {},
): Promise<SermonImportResult[]> {
  if (!isStandaloneMode()) {
    const data = new FormData();
    for (const file of files) data.append('files', file);
    const url = `${api.baseUrl}/${workspace === 'analysis' ? 'sermon-analysis' : 'sermons'}/upload-hwpx`;
    const rows = resultsOf((await apiHttpClient({ method: 'POST', url, data, signal })).data);
    return rows.map((row) => (row.id ? row : { ...row, file: files.find(({ name }) => name === row.name) }));
  }
  const results: SermonImportResult[] = [];
  const known = await idsByTitle(workspace);
  for (const file of files) {
    if (signal?.aborted) break;
    results.push(await importHere(file, workspace, known));
    onProgress?.(results.length);
  }
  const left = files.slice(results.length);
  const error = () =>
    pickLocaleText('그만 가져오기를 눌러 읽지 않았습니다.', 'Not read, because you stopped the import.');
  return [...results, ...left.map((file) => ({ name: file.name, file, error }))];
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
