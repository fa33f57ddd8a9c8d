// A phone keeps media as files of the app; everywhere else they lie in the bank's database, under the same path.
import { ideaBankTexts } from '../../../i18n';
import {
  base64FromBlob,
  bytesFromBase64,
  CodedError,
  fillTextPlaceholders,
  getPhoneShell,
  isPhoneShellApp,
  loadPhonePlugin,
  type PhonePlugins,
  pickTexts,
} from '../../../platform';
import { ideaTables } from '../../../storage';
import { type IdeaMedium, isIdeaMediaPath, newIdeaId } from './ideaItem';

const MIB = 1024 * 1024;
const MOST_PER_FILE = 100 * MIB;
const MOST_IN_BANK = 400 * MIB;

const FOLDERS = {
  images: { prefix: 'img', extension: 'jpg' },
  videos: { prefix: 'vid', extension: 'mp4' },
  audio: { prefix: 'aud', extension: 'webm' },
};
export type MediaFolder = keyof typeof FOLDERS;
export type MediumKeys = Pick<IdeaMedium, 'filePath' | 'blobId'>;
export type PhoneFile = Parameters<PhonePlugins['Filesystem']['readFile']>[0];

const EXTENSIONS = [
  [/png/i, 'png'],
  [/webp/i, 'webp'],
  [/jpe?g/i, 'jpg'],
  [/mp3|mpeg/i, 'mp3'],
  [/webm/i, 'webm'],
  [/quicktime|mov/i, 'mov'],
  [/mp4/i, 'mp4'],
  [/m4a/i, 'm4a'],
] as const;

export function ideaMediaExtension(type: string, folder: MediaFolder): string {
  const extension = EXTENSIONS.find(([pattern]) => pattern.test(type))?.[1] ?? FOLDERS[folder].extension;
  return extension === 'mp4' && folder === 'audio' ? 'm4a' : extension;
}

/** Safari records another type than other browsers, and plays a sound only under its own. */
export const voiceMemoType = ({ filePath }: MediumKeys): string =>
  filePath.endsWith('.m4a') ? 'audio/mp4' : 'audio/webm';

export const phoneFiles = () => (isPhoneShellApp() ? loadPhonePlugin('Filesystem') : null);

export async function readPhoneFile(file: PhoneFile, type: string): Promise<Blob | null> {
  const data = (
    await phoneFiles()
      ?.readFile(file)
      .catch(() => null)
  )?.data;
  return data ? new Blob([typeof data === 'string' ? bytesFromBase64(data) : data], { type }) : null;
}

export async function restoreIdeaMediaFile(path: string, blob: Blob): Promise<void> {
  const files = phoneFiles();
  if (files) await files.writeFile({ path, directory: 'DATA', data: await base64FromBlob(blob), recursive: true });
  else await ideaTables.putBlob(path, new Uint8Array(await blob.arrayBuffer()));
}

/** The bytes that the next file may have, also in place of the one under `replacedKey`. The database is held in memory, so it can't grow without end. */
export async function roomForMedia(replacedKey?: string): Promise<number> {
  const used = (await ideaTables.blobSizes()).reduce((sum, { id, size }) => sum + (id === replacedKey ? 0 : size), 0);
  return Math.min(MOST_PER_FILE, MOST_IN_BANK - used);
}

export const newMediaPath = (folder: MediaFolder, type: string): string =>
  `idea-bank/${folder}/${newIdeaId(FOLDERS[folder].prefix)}.${ideaMediaExtension(type, folder)}`;

/** Gives the new path. What only moves inside the bank takes no further room. */
export async function saveIdeaMediaFile(folder: MediaFolder, blob: Blob, { isMove = false } = {}): Promise<string> {
  if (!isMove && blob.size > (await roomForMedia())) {
    const { tooLarge, bankFull } = pickTexts(ideaBankTexts).capture;
    throw new CodedError(
      'NO_ROOM',
      fillTextPlaceholders(blob.size > MOST_PER_FILE ? tooLarge : bankFull, { size: (blob.size / MIB).toFixed(1) }),
    );
  }
  const path = newMediaPath(folder, blob.type);
  await restoreIdeaMediaFile(path, blob);
  return path;
}

export const blobKeysOf = ({ filePath, blobId }: MediumKeys): string[] =>
  [...new Set([filePath, blobId])].filter(Boolean);

export async function loadIdeaMedia(medium: MediumKeys, type = 'application/octet-stream'): Promise<Blob | null> {
  const file =
    isIdeaMediaPath(medium.filePath) && (await readPhoneFile({ path: medium.filePath, directory: 'DATA' }, type));
  if (file) return file;
  for (const key of blobKeysOf(medium)) {
    const bytes = await ideaTables.getBlob(key);
    if (bytes) return new Blob([bytes], { type });
  }
  return null;
}

/** An address under which a phone plays the file without reading it into memory; empty elsewhere. */
export async function ideaMediaFileSrc(path: string): Promise<string> {
  const file =
    isIdeaMediaPath(path) &&
    (await phoneFiles()
      ?.getUri({ path, directory: 'DATA' })
      .catch(() => null));
  return (file && getPhoneShell()?.convertFileSrc?.(file.uri)) || '';
}

export async function deletePhoneFiles(paths: readonly string[]): Promise<void> {
  for (const path of paths.filter(isIdeaMediaPath))
    await phoneFiles()
      ?.deleteFile({ path, directory: 'DATA' })
      .catch(() => {});
}
