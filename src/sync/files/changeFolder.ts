import { decryptLocalBackup, encryptLocalBackup } from '../../backup';
import { fileExchangeTexts } from '../../i18n';
import { type Cancelable, fillTextPlaceholders, pickTexts } from '../../platform';

export interface ChangeFile {
  id: string;
  name: string;
}

/** "exists": nothing was written. "retry": a passing failure. "blocked": the place won't take it. */
export interface Creation {
  status: 'stored' | 'exists' | 'retry' | 'blocked';
  retryAfterMs?: number;
}

/** The files of one kind in the user's folder. Others are never listed, read, written or removed. */
export interface ChangeFolder {
  provider: 'webdav' | 'google_drive' | 'onedrive' | 'dropbox';
  list(options?: Cancelable): Promise<ChangeFile[]>;
  /** Those with one name; a cloud drive may keep several. */
  find(name: string, options?: Cancelable): Promise<ChangeFile[]>;
  read(file: ChangeFile, mostBytes: number, options?: Cancelable): Promise<Blob>;
  /** Never replaces a file. */
  create(name: string, file: Blob, options?: Cancelable): Promise<Creation>;
  /** False when it may still be there. */
  remove(file: ChangeFile, options?: Cancelable): Promise<boolean>;
}

export interface ChangeFileKind {
  prefix: string;
  pattern: RegExp;
  /** How many a folder may hold. */
  most: number;
}

export const folderError = (
  text: keyof ReturnType<typeof fileExchangeTexts>['folder'],
  values: Record<string, unknown>,
) => new Error(fillTextPlaceholders(pickTexts(fileExchangeTexts).folder[text], values));

/** A file could not be read, and a later try may do better. */
export class PassingFailure extends Error {}

export function readError(place: string, status: number): Error {
  const error = folderError('readFailed', { place, status });
  return isPassingStatus(status) ? new PassingFailure(error.message) : error;
}

export function checkChangeName({ pattern }: ChangeFileKind, name: string): string {
  if (!pattern.test(name)) throw folderError('badName', {});
  return name;
}

export function checkCount<T>(place: string, { most }: ChangeFileKind, files: T[]): T[] {
  if (files.length > most) throw folderError('tooMany', { place, limit: most });
  return files;
}

export const isPassingStatus = (status: number): boolean => status === 408 || status === 429 || status >= 500;

/** Seconds or a date; 0 when the server named no wait. */
export function parseRetryAfter(header: string | null): number {
  if (!header) return 0;
  return /^\d+$/.test(header) ? Number(header) * 1000 : Math.max(0, Date.parse(header) - Date.now());
}

export function refusedCreation({ status, headers }: Response): Creation {
  if (!isPassingStatus(status)) return { status: 'blocked' };
  return { status: 'retry', retryAfterMs: parseRetryAfter(headers.get('Retry-After')) };
}

export const sealText = (text: string, recoveryKey: string): Promise<Blob> =>
  encryptLocalBackup(new TextEncoder().encode(text), recoveryKey);

export const openText = async (file: Blob, recoveryKey: string): Promise<string> =>
  new TextDecoder('utf-8', { fatal: true }).decode(await decryptLocalBackup(file, recoveryKey));

/** Null when none of the keys opens it. Files from before a change of the recovery key need an older one. */
export async function openWithAny(file: Blob, keys: readonly string[]): Promise<string | null> {
  for (const key of keys) {
    const text = await openText(file, key).catch(() => null);
    if (text !== null) return text;
  }
  return null;
}

export async function sha256Text(text: string): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text)));
  return [...digest].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}
