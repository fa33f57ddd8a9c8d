/*
 * Gets the bytes of a file the user chose, from a picker of the host or from a browser Blob, and
 * makes a short name for the choice. The host's picker is looked up anew on each call, and its
 * loosely typed reply is checked and unpacked before it becomes a File with its path and bytes.
 */
import {
  bytesFromBase64,
  errorMessage,
  getIpcRenderer,
  isPlainObject,
  pickLocaleText,
  textOf,
  toNfc,
} from '../../platform';

declare global {
  interface Window {
    __halvenmoorNativeFileBridge?: { pick?(extensions: readonly string[]): Promise<unknown> };
  }
}

export interface PickedImportFile {
  file: File;
  /** Where it lies on the disk. */
  path: string;
  buffer: Uint8Array;
}

const unreadable = () => pickLocaleText('선택한 파일을 읽지 못했습니다.', 'Could not read the selected file.');

/**
 * The window's bridge goes before IPC. It is bound because its `pick` is later called as a bare
 * function.
 */
function nativePicker(): ((extensions: readonly string[]) => unknown) | null {
  const bridge = window.__halvenmoorNativeFileBridge;
  if (typeof bridge?.pick === 'function') return bridge.pick.bind(bridge);
  const ipc = getIpcRenderer();
  return ipc && ((extensions) => ipc.invoke('kvmodule:pick-import-file', { extensions }));
}

export const hasNativeImportPicker = (): boolean => nativePicker() !== null;

function bytesOf({ bytes, base64 }: Record<string, unknown>): Uint8Array<ArrayBuffer> | null {
  if (bytes instanceof ArrayBuffer) return new Uint8Array(bytes);
  // The slice copies out just the viewed range: a view of 4 bytes at offset 8 gives 4 bytes in a
  // buffer of their own, without the rest of the larger one.
  if (ArrayBuffer.isView(bytes)) return new Uint8Array(bytes.buffer, bytes.byteOffset, bytes.byteLength).slice();
  return typeof base64 === 'string' ? bytesFromBase64(base64) : null;
}

/** Null where the host has no picker of its own, or the user picks nothing. */
export async function pickImportFileNative(extensions: readonly string[]): Promise<PickedImportFile | null> {
  const reply = await nativePicker()?.(extensions);
  if (!isPlainObject(reply) || reply.canceled) return null;
  const [name, path, buffer] = [textOf(reply.fileName), textOf(reply.filePath), bytesOf(reply)];
  // The host's own message wins over the general one. A file of zero bytes passes, since an empty
  // array is still truthy.
  if (reply.error || !name || !path || !buffer) throw new Error(textOf(reply.error) || unreadable());
  return { file: new File([buffer], name), path, buffer };
}

export async function readImportFileBytes(file: Blob): Promise<Uint8Array<ArrayBuffer>> {
  try {
    return new Uint8Array(await file.arrayBuffer());
  } catch (error) {
    throw new Error(`${unreadable()} (${errorMessage(error)})`, { cause: error });
  }
}

export const importFileDisplayName = (file: Pick<File, 'name'>): string => toNfc(file.name);

/** A short name for what the user picked. */
export function describeImportSelection(
  files: readonly (Pick<File, 'name'> & { webkitRelativePath?: string })[],
): string {
  const [first] = files;
  if (!first) return 'txt-directory';
  if (first.webkitRelativePath) return `${toNfc(first.webkitRelativePath.split('/')[0])}/`;
  const names = files.slice(0, 3).map(importFileDisplayName).join(', ');
  // Five files a to e give "5 files: a, b, c +2". The words stay English in either language, as
  // SEVERAL_FILES in importNaming looks for them.
  return files.length === 1
    ? names
    : `${files.length} files: ${names}${files.length > 3 ? ` +${files.length - 3}` : ''}`;
}
