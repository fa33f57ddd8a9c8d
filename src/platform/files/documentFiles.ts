import { showAlertDialog, showExportWaitOverlay } from '../dialogs';
import { errorMessage } from '../errorText';
import { pickLocaleText } from '../language/appLocale';
import { getIpcRenderer, type IpcRenderer, isMobileApp, isPhoneShellApp } from '../runtime';
import { isPlainObject } from '../values';
import { escapeHtml } from '../widgets/safeHtml';
import { saveFile } from './files';

/** Phones refuse names beyond 255 bytes, and add a number to one that is taken. */
const FILE_NAME_BYTES = 200;
const SMALLEST_WORD_FILE = 64;

export const sanitizeFilename = (name: string, fallback = 'document'): string =>
  name.replace(/[\\/:*?"<>|\p{Cc}]/gu, '_').trim() || fallback;

/** Cuts the name at a whole character, so that it fits together with its extension. */
export function fitFileName(base: string, extension: string): string {
  const encoder = new TextEncoder();
  const room = FILE_NAME_BYTES - encoder.encode(extension).length;
  const { read } = encoder.encodeInto(base, new Uint8Array(room));
  return base.slice(0, read).trimEnd() + extension;
}

export function ensureTxtExtension(name: string): string {
  const [, base = '', extension = '.txt'] = /^(.*?)(\.txt)?$/is.exec(sanitizeFilename(name)) ?? [];
  return fitFileName(base, extension);
}

const linesAsHtml = (text: string): string =>
  text
    .split(/\r\n?|\n/)
    .map((line) => `<p style="margin:0;white-space:pre-wrap">${escapeHtml(line) || '&nbsp;'}</p>`)
    .join('');

interface WordDocument {
  /** A fragment or a whole page; its style sheets count. */
  html?: string;
  /** Serves when there is no HTML. */
  text?: string;
  suggestedFilename: string;
}

/** Saves a DOCX file. A user who changes their mind is no error; all other failures reach the caller. */
export async function saveHtmlAsWordDocument({ html, text = '', suggestedFilename }: WordDocument): Promise<void> {
  const fileName = fitFileName(sanitizeFilename(suggestedFilename).replace(/\.docx?$/i, ''), '.docx');
  const removeOverlay = showExportWaitOverlay('word');
  const file = await import('../word/htmlToDocx')
    .then(({ htmlToDocx }) => htmlToDocx(html || linesAsHtml(text)))
    .finally(removeOverlay);
  if (file.size < SMALLEST_WORD_FILE)
    throw new Error(pickLocaleText('Word 파일을 만들지 못했습니다.', 'Could not create the Word file.'));
  await saveFile(file, fileName);
}

export interface SaveTextResult {
  saved: boolean;
  canceled?: boolean;
  filePath?: string;
  revealed?: boolean;
}

interface TextFile {
  text?: string;
  suggestedFilename: string;
  dialogTitle?: string;
  errorMessage?: string;
  revealAfterSave?: boolean;
}

async function saveTextThroughIpc(host: IpcRenderer, file: TextFile): Promise<SaveTextResult> {
  const answer = await host.invoke('save-text-file', {
    text: file.text ?? '',
    suggestedName: ensureTxtExtension(file.suggestedFilename),
    title: file.dialogTitle || pickLocaleText('텍스트 파일 저장', 'Save text file'),
    revealAfterSave: file.revealAfterSave ?? true,
  });
  const reply = isPlainObject(answer) ? answer : {};
  if (reply.canceled) return { saved: false, canceled: true };
  if (!reply.filePath) throw new Error(String(reply.error || 'SAVE_FAILED'));
  return { saved: true, filePath: String(reply.filePath), revealed: Boolean(reply.revealed) };
}

async function saveTextAsBlob({ text = '', suggestedFilename }: TextFile): Promise<SaveTextResult> {
  // Without the mark, the viewers of phones guess another encoding for Korean.
  const mark = isPhoneShellApp() || isMobileApp() ? '\ufeff' : '';
  const result = await saveFile(mark + text, ensureTxtExtension(suggestedFilename));
  return result.saved ? { saved: true, filePath: result.path } : result;
}

/** Saves a UTF-8 text file. Never rejects: it shows a failure itself. */
export async function saveTextFile(file: TextFile): Promise<SaveTextResult> {
  try {
    const host = getIpcRenderer();
    return await (host ? saveTextThroughIpc(host, file) : saveTextAsBlob(file));
  } catch (error) {
    console.error('[saveTextFile]', error);
    const failed =
      file.errorMessage ||
      pickLocaleText('텍스트 파일 저장 중 오류가 발생했습니다.', 'An error occurred while saving the text file.');
    await showAlertDialog(`${failed}\n${errorMessage(error)}`);
    return { saved: false };
  }
}
