import { placeErrorTexts } from '../../i18n';
import {
  type BackupEntry,
  isAutoBackupFileName,
  isBackupFileName,
  isKeyWrapFileName,
  readBoundedResponse,
} from '../../places';
import { type Cancelable, fillTextPlaceholders, pickTexts, yieldToPage } from '../../platform';
import {
  ENCRYPTED_BACKUP_MAX_FILE_BYTES,
  ENCRYPTED_BACKUP_MIME,
  hasEncryptedBackupHeader,
} from '../archive/sealedFile';

/** The files of one kind at one place. Files with other names are never listed, read, written or deleted. */
export interface PlaceFiles {
  list(options?: Cancelable): Promise<BackupEntry[]>;
  get(entry: BackupEntry, options?: Cancelable): Promise<File>;
  /** Never replaces a file. */
  put(name: string, file: Blob, options?: Cancelable): Promise<BackupEntry>;
  /** A file that is gone already counts as removed. */
  remove(entry: BackupEntry, options?: Cancelable): Promise<void>;
}

export type FileKind = 'backup' | 'keyFile' | 'picture';

export const PICTURE_FOLDER = 'Halvenmoor-Dictionary-Images';

export const IS_NAME_OF: Record<FileKind, (name: string) => boolean> = {
  backup: isBackupFileName,
  keyFile: isKeyWrapFileName,
  picture: (name) => /^image-[\da-f-]{36}\.(jpg|png|webp|gif)\.hvimg$/.test(name),
};

export const placeTexts = () => pickTexts(placeErrorTexts);
export const placeError = (text: string, values = {}) => new Error(fillTextPlaceholders(text, values));

export function checkBackupName(kind: FileKind, name: string): string {
  if (!IS_NAME_OF[kind](name)) throw placeError(placeTexts().badName);
  return name;
}

/** Nothing of the user's leaves the device unsealed. */
export async function checkUpload(kind: FileKind, name: string, file: Blob): Promise<void> {
  checkBackupName(kind, name);
  if (kind !== 'keyFile' && !(await hasEncryptedBackupHeader(file))) throw placeError(placeTexts().notSealed);
}

export function checkRemoval(kind: FileKind, name: string): void {
  if (kind === 'backup' && !isAutoBackupFileName(name)) throw placeError(placeTexts().onlyAutomatic);
  checkBackupName(kind, name);
}

export async function readDownload(
  kind: FileKind,
  name: string,
  response: Response,
  options?: Cancelable,
): Promise<File> {
  const parts: Blob[] = [];
  for (const chunk of await readBoundedResponse(
    response,
    kind === 'keyFile' ? 8192 : ENCRYPTED_BACKUP_MAX_FILE_BYTES,
    options,
  )) {
    parts.push(new Blob([chunk]));
    await yieldToPage();
  }
  const file = new File(parts, name, { type: ENCRYPTED_BACKUP_MIME });
  if (kind !== 'keyFile' && !(await hasEncryptedBackupHeader(file))) throw placeError(placeTexts().notABackup);
  return file;
}
