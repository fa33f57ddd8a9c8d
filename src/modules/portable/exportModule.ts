/*
 * Turns one registered module into a portable file and hands it to whichever outlet is present: a
 * command host, an IPC host or the browser's save dialog. Both save routes build the complete file
 * in memory, send its bytes out, check the reply with the same function and only then note the
 * export in the module's report. A failed or canceled save therefore throws before the report is
 * touched. The folder questions and the folder writer share a marker string, so a caller can pass
 * a picked value straight back.
 */
import {
  base64FromBlob,
  CodedError,
  getCommandHostInvoke,
  getIpcRenderer,
  isPhoneShellApp,
  isPlainObject,
  pickLocaleText,
  sanitizeDownloadName,
  saveExportBlob,
  trimmedTextOf,
} from '../../platform';
import {
  isPdfDocCode,
  moduleDbExportRawBytes,
  moduleDbHas,
  type ResourceRecord,
  sqliteGetResourceByModuleId,
} from '../../storage';
import {
  createModuleId,
  isModuleId,
  loadUserImportReportByModuleId,
  registryRowOf,
  saveUserImportReport,
} from '../userImportReport';
import {
  encodePortableModuleInWorker,
  PORTABLE_MODULE_EXTENSION,
  PORTABLE_MODULE_MIME,
  portableModuleFileName,
} from './portableModuleFile';
import { portableError } from './portableSeal';

export interface PortableExportResult {
  ok: true;
  /** Where the file was saved; only its name where the platform hides the folder. */
  filename: string;
  moduleId: string;
  code: string;
}
/**
 * The built file with its bytes; recorded() drops them, so the result of a save stays small.
 */
type BuiltFile = PortableExportResult & { fileBytes: Uint8Array<ArrayBuffer> };

/**
 * The percentages are fixed marks between steps, not measurements: 5 before building, 60 once the
 * bytes exist, 92 after the host has saved, 100 after the report is updated.
 */
export interface PortableExportProgress {
  percent: number;
  stage: 'preparing' | 'encoding' | 'writing' | 'complete';
}

/** Stands for a folder where no host can write into one: each file is saved through the usual dialog. */
export const BROWSER_SAVE_DIALOG_DIRECTORY = '__kvmodule_browser_save_dialog__';

const commandHost = () => (isPhoneShellApp() ? null : getCommandHostInvoke());

/**
 * No renderer, or a reply that is not a plain object, gives an empty object. savedPath treats that
 * as a failed save because it finds no path; the folder questions treat it as no folder.
 */
async function askIpcHost(channel: string, request?: unknown): Promise<Record<string, unknown>> {
  const reply = await getIpcRenderer()?.invoke(`kvmodule:${channel}`, request);
  return isPlainObject(reply) ? reply : {};
}

/**
 * The stored row wins; the registry is asked only when the database lookup gives nothing.
 */
export const findExportableResource = async (moduleIdOrCode: string): Promise<ResourceRecord | null> =>
  (await sqliteGetResourceByModuleId(moduleIdOrCode.trim())) ?? registryRowOf(moduleIdOrCode);

export async function buildPortableModuleFile(moduleIdOrCode: string): Promise<BuiltFile> {
  const resource = await findExportableResource(moduleIdOrCode);
  if (!resource?.code)
    throw portableError('내보낼 사용자 등록 자료를 찾을 수 없습니다.', 'The registered item to export was not found.');
  const { code, module_id } = resource;
  // Tested before the database is looked for, so that a book gets its own message and not the one
  // about a broken import.
  if (isPdfDocCode(code))
    throw portableError('도서는 자료 파일로 저장할 수 없습니다.', 'Books cannot be saved as resource files.');
  if (!(await moduleDbHas(code)))
    throw portableError(
      '내용이 제대로 들어오지 않은 자료라 저장할 수 없습니다. 먼저 다시 가져와 주세요.',
      'This resource did not come in properly, so it cannot be saved. Import it again first.',
    );
  // A work of the registry has none here, but on the other device it is the user's own.
  const moduleId = module_id && isModuleId(module_id) ? module_id : createModuleId();
  // An id made just above is not stored back in the row, so a later export of the same work asks
  // for another one.
  const report = await loadUserImportReportByModuleId(moduleId);
  const fileBytes = await encodePortableModuleInWorker({
    moduleId,
    resource,
    report,
    moduleDbBytes: await moduleDbExportRawBytes(code),
  });
  return { ok: true, filename: portableModuleFileName(code), moduleId, code, fileBytes };
}

/**
 * Only updates: when the id has no report, nothing is written and nothing is thrown.
 */
export async function recordPortableExport(moduleId: string, code: string, path: string): Promise<void> {
  const report = await loadUserImportReportByModuleId(moduleId);
  if (report)
    await saveUserImportReport({
      ...report,
      registeredCode: code,
      portableFilePath: path,
      portableExportedAt: Date.now(),
    });
}

/** Where a save has put the file; throws when it has not. */
function savedPath({ canceled, error, filePath }: Record<string, unknown>): string {
  // Comes before the error test, so a reply carrying both counts as canceled, which callers can
  // tell from a failure by its code.
  if (canceled)
    throw new CodedError('EXPORT_CANCELED', pickLocaleText('내보내기가 취소되었습니다.', 'Export was canceled.'));
  // A reply without a path is a failure even if it names no error: an empty object ends in the
  // general message.
  if (error || !trimmedTextOf(filePath))
    throw new Error(
      trimmedTextOf(error) || pickLocaleText('자료 파일을 저장하지 못했습니다.', 'Could not save the resource file.'),
    );
  return String(filePath);
}

async function recorded({ moduleId, code }: BuiltFile, filename: string): Promise<PortableExportResult> {
  await recordPortableExport(moduleId, code, filename);
  return { ok: true, filename, moduleId, code };
}

/** Asks where to save. Rejects with the code EXPORT_CANCELED when the user turns away. */
export async function savePortableModuleFile(moduleIdOrCode: string): Promise<PortableExportResult> {
  const built = await buildPortableModuleFile(moduleIdOrCode);
  const { filename, fileBytes } = built;
  const reply = getIpcRenderer()
    ? await askIpcHost('save', { suggestedName: filename, bytes: fileBytes })
    : await saveExportBlob(new Blob([fileBytes], { type: PORTABLE_MODULE_MIME }), filename, {
        description: 'Halvenmoor resource file',
        mimeType: PORTABLE_MODULE_MIME,
        extension: PORTABLE_MODULE_EXTENSION,
      });
  return recorded(built, savedPath(reply));
}

/** Writes into the folder without asking, where a desktop host can. */
export async function writePortableModuleToDirectory(
  moduleIdOrCode: string,
  directory: string | null,
  { filename = '', onProgress }: { filename?: string; onProgress?(progress: PortableExportProgress): void } = {},
): Promise<PortableExportResult> {
  // A command host is sought only for a real folder. With an IPC host the directory goes over as
  // given, null included; with neither, the save dialog takes over.
  const invoke = directory && directory !== BROWSER_SAVE_DIALOG_DIRECTORY ? commandHost() : null;
  if (!invoke && !getIpcRenderer()) return savePortableModuleFile(moduleIdOrCode);
  onProgress?.({ percent: 5, stage: 'preparing' });
  const built = await buildPortableModuleFile(moduleIdOrCode);
  // One .kvmodule ending, in any letter case, is cut before cleaning and the standard one added
  // after, so " Notes.KVMODULE " is cleaned as "Notes" and does not end up with two extensions. A
  // blank name falls back to the built one.
  const fileName = filename.trim()
    ? sanitizeDownloadName(filename.trim().replace(/\.kvmodule$/i, '')) + PORTABLE_MODULE_EXTENSION
    : built.filename;
  onProgress?.({ percent: 60, stage: 'encoding' });
  // The command host is sent base64 and answers with a bare path, which is wrapped into the shape
  // savedPath reads; the IPC host gets the raw bytes.
  const path = savedPath(
    invoke
      ? {
          filePath: await invoke('write_kvmodule_to_directory', {
            directory,
            fileName,
            base64Data: await base64FromBlob(new Blob([built.fileBytes])),
          }),
        }
      : await askIpcHost('write-to-directory', { directory, suggestedName: fileName, bytes: built.fileBytes }),
  );
  onProgress?.({ percent: 92, stage: 'writing' });
  const result = await recorded(built, path);
  onProgress?.({ percent: 100, stage: 'complete' });
  return result;
}

/** Null when the user picks none. */
export async function pickPortableExportDirectory(): Promise<string | null> {
  const invoke = commandHost();
  if (invoke) return trimmedTextOf(await invoke('pick_kvmodule_directory')) || null;
  // Reached only without a command host; with no IPC host either, the marker leads the writer to
  // the save dialog.
  if (!getIpcRenderer()) return BROWSER_SAVE_DIALOG_DIRECTORY;
  const { canceled, directory } = await askIpcHost('pick-directory');
  return (!canceled && trimmedTextOf(directory)) || null;
}

/**
 * Asks the IPC host alone. Null means that this host named no folder.
 */
export const getDefaultPortableExportDirectory = async (): Promise<string | null> =>
  getIpcRenderer()
    ? trimmedTextOf((await askIpcHost('default-directory')).directory) || null
    : BROWSER_SAVE_DIALOG_DIRECTORY;
