// The container in which anything of the user's leaves the device.
import { bytesFromHex, readKey } from '../keys/keyForm';
import { type Bytes, MOST_ARCHIVE_BYTES } from './content';
import { refusal } from './refusal';

/** The last byte is the version. */
const MAGIC = [...'HVBAK\r\n\x01'].map((sign) => sign.charCodeAt(0));
const HEADER_BYTES = 20;
const TAG_BYTES = 16;

export const ENCRYPTED_BACKUP_EXTENSION = '.hvbak';
export const ENCRYPTED_BACKUP_MIME = 'application/octet-stream';
export const ENCRYPTED_BACKUP_MAX_FILE_BYTES = MOST_ARCHIVE_BYTES + HEADER_BYTES + TAG_BYTES;

const startOf = async (file: Blob) => new Uint8Array(await file.slice(0, MAGIC.length).arrayBuffer());

export async function hasEncryptedBackupHeader(file: Blob): Promise<boolean> {
  const start = await startOf(file);
  return file.size > HEADER_BYTES + TAG_BYTES && MAGIC.every((byte, index) => start[index] === byte);
}

export async function requireSealedBackup(file: Blob): Promise<void> {
  if (await hasEncryptedBackupHeader(file)) return;
  const start = await startOf(file);
  const isNamed = MAGIC.slice(0, -1).every((byte, index) => start[index] === byte);
  throw refusal(isNamed && (start.at(-1) ?? 0) > 1 ? 'BACKUP_VERSION' : 'BACKUP_FORMAT');
}

export function requireRecoveryKey(text: string): string {
  const key = readKey(text);
  if (!key) throw refusal('BACKUP_KEY_FORM');
  return key;
}

function importKey(text: string, use: KeyUsage): Promise<CryptoKey> {
  if (!globalThis.crypto?.subtle) throw refusal('BACKUP_NO_CRYPTO');
  const bytes = bytesFromHex(requireRecoveryKey(text));
  return crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, [use]).finally(() => bytes.fill(0));
}

const cipherOf = (header: Bytes) => ({ name: 'AES-GCM', iv: header.slice(MAGIC.length), additionalData: header });

export async function encryptLocalBackup(archive: Bytes, key: string): Promise<Blob> {
  if (archive.length > MOST_ARCHIVE_BYTES) throw refusal('BACKUP_TOO_LARGE');
  const cipherKey = await importKey(key, 'encrypt');
  const header = crypto.getRandomValues(new Uint8Array(HEADER_BYTES));
  header.set(MAGIC);
  const sealed = await crypto.subtle.encrypt(cipherOf(header), cipherKey, archive);
  return new Blob([header, new Uint8Array(sealed)], { type: ENCRYPTED_BACKUP_MIME });
}

/** A wrong key and a damaged file can't be told apart: both are `BACKUP_WRONG_KEY`. */
export async function decryptLocalBackup(file: Blob, key: string): Promise<Bytes> {
  if (file.size > ENCRYPTED_BACKUP_MAX_FILE_BYTES) throw refusal('ZIP_TOO_LARGE');
  await requireSealedBackup(file);
  const cipherKey = await importKey(key, 'decrypt');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const opening = crypto.subtle.decrypt(
    cipherOf(bytes.slice(0, HEADER_BYTES)),
    cipherKey,
    bytes.subarray(HEADER_BYTES),
  );
  return new Uint8Array(await opening.catch<never>(() => Promise.reject(refusal('BACKUP_WRONG_KEY'))));
}
