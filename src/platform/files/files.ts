import { errorMessage } from '../errorText';
import { notify } from '../events';
import { pickLocaleText } from '../language/appLocale';
import { saveBlobOnPhone } from '../phone/phoneFiles';
import { getCommandHostInvoke, getElectronAPI } from '../runtime/hosts';
import { isPhoneShellApp, isServedByDesktopHost } from '../runtime/runtime';
import { isPlainObject } from '../values';
import { base64FromBlob } from './base64';
import { fileExtensionOf, mimeTypeForFileName, withFileExtension } from './fileNames';
import { leaveBytesWithHost } from './hostBytes';
import { saveWithPicker } from './saveFilePicker';
import { isSaveCanceled, type SaveResult, saveUnlessCanceled } from './saveOutcome';
import { anchorDownload, shareFile } from './shareFiles';

/** Stops an empty or damaged document before a save dialog opens. */
async function validateSaveBlob(blob: Blob, fileName: string): Promise<void> {
  if (!blob.size)
    throw new Error(pickLocaleText('저장할 파일 내용이 비어 있습니다.', 'The file content to save is empty.'));
  const start = await blob.slice(0, 8).text();
  const extension = fileExtensionOf(fileName);
  if (extension === '.pdf' && !(start.startsWith('%PDF') && blob.size >= 5))
    throw new Error(pickLocaleText('PDF 파일이 올바르지 않습니다.', 'The PDF file is not valid.'));
  if (extension === '.docx' && !(start.startsWith('PK') && blob.size >= 4))
    throw new Error(pickLocaleText('Word 파일이 올바르지 않습니다.', 'The Word file is not valid.'));
}

/**
 * Saves a file where the user chooses; "saved" only when it was written. Rejects with a message for the user.
 * `onDownload` hears that nobody was asked: the browser has put it into its folder for downloads.
 */
export async function saveBlobWithPathPicker(
  blob: Blob,
  fileName: string,
  mimeType?: string,
  onDownload?: () => void,
): Promise<SaveResult> {
  await validateSaveBlob(blob, fileName);
  const type = mimeType || blob.type || mimeTypeForFileName(fileName);
  return saveUnlessCanceled(fileName, async () => {
    const invoke = getCommandHostInvoke();
    if (invoke) {
      const bytesId = await leaveBytesWithHost(blob);
      const content = bytesId ? { bytesId } : { base64Data: await base64FromBlob(blob) };
      const path = await invoke('save_export_file', { fileName, ...content });
      return path ? { saved: true, path: String(path) } : { saved: false, canceled: true };
    }
    if (isPhoneShellApp()) return saveBlobOnPhone(blob, fileName, type);
    const chosenName = await saveWithPicker(blob, {
      fileName,
      description: fileName,
      mimeType: type,
      extension: fileExtensionOf(fileName),
      ofAnyWindow: true,
    });
    if (!chosenName) {
      anchorDownload(blob, fileName);
      onDownload?.();
    }
    return { saved: true, path: chosenName ?? fileName };
  });
}

/** Says what the saved file is called and where it is, in a notice that moves nothing on the screen. */
export function tellSaved(result: SaveResult, isDownload = false): void {
  if (!result.saved) return;
  const { path } = result;
  const message = isDownload
    ? pickLocaleText(`다운로드 폴더에 저장했습니다: ${path}`, `Saved in the downloads folder: ${path}`)
    : pickLocaleText(`저장했습니다: ${path}`, `Saved: ${path}`);
  notify({ type: 'success', message });
}

/**
 * The usual way to save a file or a text: the user chooses where, a notice names the place, and the answer says how it
 * went. Rejects with a message for the user.
 */
export async function saveFile(content: Blob | string, fileName: string): Promise<SaveResult> {
  const file = typeof content === 'string' ? new Blob([content], { type: 'text/plain;charset=utf-8' }) : content;
  let isDownload = false;
  const result = await saveBlobWithPathPicker(file, fileName, mimeTypeForFileName(fileName, file.type), () => {
    isDownload = true;
  });
  tellSaved(result, isDownload);
  return result;
}

/** Which way saved an export. */
export type ExportMethod = 'share' | 'ipc-host' | 'host' | 'picker' | 'download';
export type ExportSaveResult =
  { ok: true; filePath: string; method: ExportMethod } | { ok: false; canceled?: true; error?: string };

export interface ExportOptions {
  extension?: string;
  description?: string;
  mimeType?: string;
}

/** What a host answers to a save; null when it says nothing usable and the next way should serve. */
function readSaveReply(reply: unknown, method: ExportMethod): ExportSaveResult | null {
  if (!isPlainObject(reply)) return null;
  if (reply.canceled) return { ok: false, canceled: true };
  if (reply.filePath) return { ok: true, filePath: String(reply.filePath), method };
  return reply.error ? { ok: false, error: String(reply.error) } : null;
}

async function saveViaDesktopHostRoute(blob: Blob, suggestedName: string): Promise<ExportSaveResult | null> {
  if (!isServedByDesktopHost()) return null;
  try {
    // Put together as a blob: a text of this length holds up the page ten times as long.
    const body = new Blob([
      '{"suggestedName":',
      JSON.stringify(suggestedName),
      ',"base64":"',
      await base64FromBlob(blob),
      '"}',
    ]);
    const response = await fetch('/__kv/save-blob', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body,
    });
    return readSaveReply(await response.json(), 'host');
  } catch (error) {
    console.warn('[saveBlobWithDialog] the host did not save the file', error);
    return null;
  }
}

async function saveViaPicker(blob: Blob, fileName: string, options: ExportOptions): Promise<ExportSaveResult | null> {
  const { extension = '.wav', description = 'WAV audio', mimeType = 'audio/wav' } = options;
  try {
    const chosenName = await saveWithPicker(blob, { fileName, description, mimeType, extension });
    return chosenName === null ? null : { ok: true, filePath: chosenName, method: 'picker' };
  } catch (error) {
    if (isSaveCanceled(error, fileName)) return { ok: false, canceled: true };
    console.warn('[saveExportBlob] the picker did not save the file', error);
    return null;
  }
}

async function saveExport(blob: Blob, fileName: string, options: ExportOptions): Promise<ExportSaveResult> {
  if (isPhoneShellApp()) {
    const outcome = await shareFile(blob, fileName);
    return outcome === 'shared' ? { ok: true, filePath: fileName, method: 'share' } : { ok: false, canceled: true };
  }
  const reply = await getElectronAPI()?.exportBlob?.({ suggestedName: fileName, base64: await base64FromBlob(blob) });
  const saved =
    readSaveReply(reply, 'ipc-host') ??
    (await saveViaDesktopHostRoute(blob, fileName)) ??
    (await saveViaPicker(blob, fileName, options));
  if (saved) return saved;
  anchorDownload(blob, fileName);
  return { ok: true, filePath: fileName, method: 'download' };
}

/** Saves what the user exports (a recording unless the options say otherwise) and tells how that went. Never rejects. */
export async function saveExportBlob(
  blob: Blob,
  fileName: string,
  options: ExportOptions = {},
): Promise<ExportSaveResult> {
  const name = withFileExtension(fileName, options.extension ?? '.wav');
  try {
    return await saveExport(blob, name, options);
  } catch (error) {
    return isSaveCanceled(error, name) ? { ok: false, canceled: true } : { ok: false, error: errorMessage(error) };
  }
}

export async function saveTextExport(text: string, fileName: string): Promise<ExportSaveResult> {
  const content = text.trim();
  if (!content) return { ok: false, error: 'empty' };
  return saveExportBlob(new Blob([content], { type: 'text/plain;charset=utf-8' }), fileName, {
    description: 'Text file',
    mimeType: 'text/plain',
    extension: '.txt',
  });
}
