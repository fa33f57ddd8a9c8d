import { loadPhonePlugin, requirePhonePlugin } from '../phone/phoneShell';
import { isPhoneShellApp } from '../runtime/runtime';
import { base64FromBlob } from './base64';
import { isSaveCanceled } from './saveOutcome';

/** Holds files while the phone's share sheet is open. */
const SHARE_CACHE_FOLDER = 'halvenmoor-sharing';

async function writeToShareCache(blob: Blob, fileName: string): Promise<string> {
  const files = requirePhonePlugin('Filesystem');
  const place = { path: `${SHARE_CACHE_FOLDER}/${fileName.replace(/[/\\]/g, '_')}`, directory: 'CACHE' } as const;
  await files.writeFile({ ...place, data: await base64FromBlob(blob), recursive: true });
  return (await files.getUri(place)).uri;
}

const openShareSheet = (url: string, fileName: string) =>
  requirePhonePlugin('Share').share({ title: fileName, url, dialogTitle: fileName });

/** Offers a file in the phone's share sheet. Rejects when it could not be shared. */
export async function shareFile(blob: Blob, fileName: string): Promise<'shared' | 'dismissed'> {
  const url = await writeToShareCache(blob, fileName);
  try {
    await openShareSheet(url, fileName);
    return 'shared';
  } catch (error) {
    if (isSaveCanceled(error, fileName)) return 'dismissed';
    throw error;
  }
}

/** Some engines read the file only after the click; released at once, it would be lost. */
const OBJECT_URL_LIFE_MS = 60_000;

export function anchorDownload(blob: Blob, fileName: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(blob);
  link.download = fileName;
  link.rel = 'noopener';
  link.hidden = true;
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(link.href), OBJECT_URL_LIFE_MS);
}

/** Hands a file to the user without telling how that went: shared on the phone, downloaded elsewhere. */
export async function shareOrDownloadBlob(blob: Blob, fileName: string): Promise<void> {
  if (!isPhoneShellApp()) {
    anchorDownload(blob, fileName);
    return;
  }
  try {
    const url = await writeToShareCache(blob, fileName);
    await openShareSheet(url, fileName).catch(() => {});
  } catch (error) {
    console.warn('[shareFiles] the file could not be shared', error);
    anchorDownload(blob, fileName);
  }
}

export const downloadBlob = (blob: Blob, fileName: string): void => void shareOrDownloadBlob(blob, fileName);

/** Removes what was shared. Rejects only when it is still there. */
export async function clearMobileShareCache(): Promise<void> {
  const files = loadPhonePlugin('Filesystem');
  if (!files) return;
  try {
    await files.rmdir({ path: SHARE_CACHE_FOLDER, directory: 'CACHE', recursive: true });
  } catch (error) {
    const left = await files.readdir({ path: '', directory: 'CACHE' });
    const names = left.files.map((entry) => (typeof entry === 'string' ? entry : entry.name));
    if (names.includes(SHARE_CACHE_FOLDER)) throw error;
  }
}
