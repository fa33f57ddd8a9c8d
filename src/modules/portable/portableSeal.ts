// A module file: "KVPK", version, a spare byte, salt, initialisation vector, then the payload under AES-256-GCM.
import { CodedError, pickLocaleText } from '../../platform';

/** Every copy of the app has it: it keeps files whole, not secret. Never change it, or older files no longer open. */
const PORTABLE_MODULE_PASSPHRASE = 'korvane-portable-module-7Qm2xV9dLr4TzK8wHs3N';

const MAGIC = 'KVPK';
const PORTABLE_MODULE_FORMAT_VERSION = 2;
const PORTABLE_MODULE_V1_ITERATIONS = 120_000;
const PORTABLE_MODULE_V2_ITERATIONS = 12_000;
const [VERSION_AT, SALT_AT, IV_AT, SEALED_AT] = [4, 6, 22, 34];
const TAG_BYTES = 16;

type Bytes = Uint8Array<ArrayBuffer>;

export const portableError = (korean: string, english: string) =>
  new CodedError('PORTABLE_MODULE_REFUSED', pickLocaleText(korean, english));

export async function derivePortableModuleKey(salt: Bytes, iterations: number): Promise<CryptoKey> {
  if (!globalThis.crypto?.subtle) throw new Error('Web Crypto is unavailable in this environment.');
  const secret = await crypto.subtle.importKey(
    'raw',
    new TextEncoder().encode(PORTABLE_MODULE_PASSPHRASE),
    'PBKDF2',
    false,
    ['deriveKey'],
  );
  return crypto.subtle.deriveKey(
    { name: 'PBKDF2', hash: 'SHA-256', salt, iterations },
    secret,
    { name: 'AES-GCM', length: 256 },
    false,
    ['encrypt', 'decrypt'],
  );
}

const cipherOf = (file: Bytes) => ({ name: 'AES-GCM', iv: file.subarray(IV_AT, SEALED_AT) });

export async function encryptPortableModule(plain: Bytes): Promise<Bytes> {
  const file = new Uint8Array(SEALED_AT + plain.length + TAG_BYTES);
  new TextEncoder().encodeInto(MAGIC, file);
  file[VERSION_AT] = PORTABLE_MODULE_FORMAT_VERSION;
  crypto.getRandomValues(file.subarray(SALT_AT, SEALED_AT));
  const key = await derivePortableModuleKey(file.subarray(SALT_AT, IV_AT), PORTABLE_MODULE_V2_ITERATIONS);
  file.set(new Uint8Array(await crypto.subtle.encrypt(cipherOf(file), key, plain)), SEALED_AT);
  return file;
}

export async function decryptPortableModule(file: Bytes): Promise<Bytes> {
  if (file.length < SEALED_AT + TAG_BYTES)
    throw portableError(
      '파일이 너무 짧거나 이 프로그램의 자료 파일이 아닙니다.',
      'The file is too short, or it is not a resource file of this program.',
    );
  if (String.fromCharCode(...file.subarray(0, VERSION_AT)) !== MAGIC)
    throw portableError('자료 파일(.kvmodule)이 아닙니다.', 'This is not a resource file (.kvmodule).');
  const version = file[VERSION_AT];
  if (version !== 1 && version !== 2)
    throw portableError(
      `이 프로그램이 모르는 자료 파일입니다 (버전 ${version}). 새 버전의 프로그램에서 열어 주세요.`,
      `This program does not know this kind of resource file (version ${version}). Open it in a newer version.`,
    );
  const key = await derivePortableModuleKey(
    file.subarray(SALT_AT, IV_AT),
    version === 1 ? PORTABLE_MODULE_V1_ITERATIONS : PORTABLE_MODULE_V2_ITERATIONS,
  );
  try {
    return new Uint8Array(await crypto.subtle.decrypt(cipherOf(file), key, file.subarray(SEALED_AT)));
  } catch {
    throw portableError(
      '자료 파일을 열지 못했습니다. 이 프로그램이 만든 .kvmodule 파일인지 확인해 주세요.',
      'The resource file could not be opened. Check that it is a .kvmodule file made by this program.',
    );
  }
}
