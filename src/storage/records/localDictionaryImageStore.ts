import { sha256 } from 'hash-wasm';
import type { DBSchema } from 'idb';
import {
  base64FromBytes,
  bytesFromBase64,
  getWorkCopyHost,
  inBackground,
  isPhoneShellApp,
  loadPhonePlugin,
  type PhonePlugins,
  pickLocaleText,
  recordDb,
} from '../../platform';

/** The folder inside a backup. */
export const DICTIONARY_IMAGE_BACKUP_FOLDER = 'dictionary-images/';

const SCHEME = 'local-dictionary-image://';
const FOLDER = 'halvenmoor-bible-dictionary-images';
const EXTENSIONS: Readonly<Record<string, string>> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
};
const FILE_NAME = /^[a-z0-9-]+\.(png|jpg|webp|gif)$/i;
const DIGEST_NAME = /^([0-9a-f]{64})\.(?:png|jpg|webp|gif)$/;

const integrityError = () =>
  new Error(
    pickLocaleText(
      '사전 이미지 백업의 파일 무결성을 확인하지 못했습니다.',
      'Could not verify the file integrity of the dictionary image backup.',
    ),
  );

interface KeptImages extends DBSchema {
  images: { key: string; value: Uint8Array<ArrayBuffer> };
}

/** The host's copy knows no files of the page. Where there is one, each image also lies here, and comes back from here. */
const keptImages = recordDb<KeptImages>({
  name: 'halvenmoor_dictionary_images',
  holds: 'work',
  version: 1,
  upgrade: (db) => db.createObjectStore('images'),
});

async function keepForCopy(name: string, bytes: () => Promise<Uint8Array<ArrayBuffer>>): Promise<void> {
  const kept = getWorkCopyHost() && (await keptImages());
  if (kept && !(await kept.getKey('images', name))) await kept.put('images', await bytes(), name);
}

async function readPageFile(name: string): Promise<File> {
  const read = async () => (await (await imageFolder()).getFileHandle(name)).getFile();
  const file = await read().catch(() => null);
  if (file?.size) {
    inBackground('dictionary images', () => keepForCopy(name, async () => new Uint8Array(await file.arrayBuffer())));
    return file;
  }
  const kept = getWorkCopyHost() && (await (await keptImages()).get('images', name));
  if (kept) await writePageFile(name, kept);
  return read();
}

export const isLocalDictionaryImage = (text: string) => text.startsWith(SCHEME);

/** Stores an image given as a data URL under a name made from its content, and gives the reference to keep. */
export async function saveDictionaryImageLocally(image: string): Promise<string> {
  if (!image.startsWith('data:')) return image;
  const { type, bytes } = decodeDataUrl(image);
  const extension = EXTENSIONS[type];
  if (!extension || bytes.length === 0)
    throw new Error(
      pickLocaleText('지원하지 않는 사전 이미지 형식입니다.', 'This dictionary image format is not supported.'),
    );
  const name = `${await sha256(bytes)}.${extension}`;
  await onPageOrPhone(
    () => writePageFile(name, bytes),
    async (files) => {
      await files.writeFile({ ...phoneFile(name), data: base64FromBytes(bytes), recursive: true });
    },
  );
  await keepForCopy(name, async () => bytes);
  return SCHEME + name;
}

export async function readDictionaryImageFile(reference: string): Promise<Blob> {
  const name = isLocalDictionaryImage(reference) ? reference.slice(SCHEME.length) : '';
  if (!FILE_NAME.test(name))
    throw new Error(pickLocaleText('로컬 이미지 경로가 올바르지 않습니다.', 'The local image path is not valid.'));
  const type = imageType(name);
  return onPageOrPhone(
    async () => {
      const file = await readPageFile(name);
      if (file.size === 0)
        throw new Error(pickLocaleText('로컬 이미지 파일이 비어 있습니다.', 'The local image file is empty.'));
      return new Blob([file], { type });
    },
    async (files) => {
      const { data } = await files.readFile(phoneFile(name));
      return new Blob([typeof data === 'string' ? bytesFromBase64(data) : data], { type });
    },
  );
}

/** Where a backup keeps the image. */
export const dictionaryImageBackupPath = (reference: string) =>
  DICTIONARY_IMAGE_BACKUP_FOLDER + digestName(reference).name;

/** Puts an image of a backup back, when its bytes are the ones that its name promises. */
export async function restoreDictionaryImageAttachment(reference: string, bytes: Uint8Array): Promise<void> {
  const { name, digest } = digestName(reference);
  if ((await sha256(bytes)) !== digest) throw integrityError();
  const stored = await saveDictionaryImageLocally(`data:${imageType(name)};base64,${base64FromBytes(bytes)}`);
  if (stored !== reference) throw integrityError();
}

function digestName(reference: string): { name: string; digest: string } {
  const name = isLocalDictionaryImage(reference) ? reference.slice(SCHEME.length) : '';
  const digest = DIGEST_NAME.exec(name)?.[1];
  if (!digest)
    throw new Error(
      pickLocaleText('사전 이미지 백업 경로가 올바르지 않습니다.', 'The dictionary image backup path is not valid.'),
    );
  return { name, digest };
}

function imageType(name: string): string {
  const extension = name.slice(name.lastIndexOf('.') + 1);
  return extension.toLowerCase() === 'jpg' ? 'image/jpeg' : `image/${extension}`;
}

function decodeDataUrl(url: string): { type: string; bytes: Uint8Array<ArrayBuffer> } {
  const parts = /^data:([^;,]*)(;base64)?,/.exec(url);
  if (!parts)
    throw new Error(pickLocaleText('이미지 데이터 형식이 올바르지 않습니다.', 'The image data format is not valid.'));
  const payload = url.slice(parts[0].length);
  return {
    type: parts[1] || 'application/octet-stream',
    bytes: parts[2] ? bytesFromBase64(payload) : new TextEncoder().encode(decodeURIComponent(payload)),
  };
}

/** The page's own files serve everywhere; phones whose web view has none keep the images in the app's data. */
async function onPageOrPhone<T>(
  inPage: () => Promise<T>,
  onPhone: (files: PhonePlugins['Filesystem']) => Promise<T>,
): Promise<T> {
  try {
    return await inPage();
  } catch (error) {
    const files = phoneFiles();
    if (!files) throw error;
    return onPhone(files);
  }
}

const phoneFiles = () => (isPhoneShellApp() ? loadPhonePlugin('Filesystem') : null);
const phoneFile = (name: string) => ({ path: `${FOLDER}/${name}`, directory: 'DATA' as const });

async function imageFolder(): Promise<FileSystemDirectoryHandle> {
  if (typeof navigator.storage?.getDirectory !== 'function')
    throw new Error(
      pickLocaleText(
        '이 기기에서 로컬 이미지 파일 저장을 지원하지 않습니다.',
        'Saving local image files is not supported on this device.',
      ),
    );
  return (await navigator.storage.getDirectory()).getDirectoryHandle(FOLDER, { create: true });
}

async function writePageFile(name: string, bytes: Uint8Array<ArrayBuffer>): Promise<void> {
  const handle = await (await imageFolder()).getFileHandle(name, { create: true });
  // Same name, same content: only an interrupted write leaves another size.
  if ((await handle.getFile()).size === bytes.length) return;
  const stream = await handle.createWritable();
  try {
    await stream.write(bytes);
    await stream.close();
  } catch (error) {
    await stream.abort().catch(() => {});
    throw error;
  }
}
