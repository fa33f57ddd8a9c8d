import { base64FromBlob } from '../files/base64';
import { isSaveCanceled, type SaveResult } from '../files/saveOutcome';
import { shareFile, shareOrDownloadBlob } from '../files/shareFiles';
import { pickLocaleText } from '../language/appLocale';
import { isPhoneShellApp } from '../runtime/runtime';
import { suspendAppRelock } from '../settings/appLock';
import { isNotImplemented, loadPhonePlugin, requirePhonePlugin } from './phoneShell';

/** Where the phone says it kept a file. Saying nothing means that it kept none. */
export function savedPlace({ path, uri }: { path?: string; uri?: string }, standardPath: string) {
  if (!path && !uri)
    throw new Error(pickLocaleText('저장 경로를 만들지 못했습니다.', 'Could not create the save path.'));
  return { path: path || standardPath, uri };
}

/** Saves a file where the user chooses on the phone. */
export async function saveBlobOnPhone(blob: Blob, fileName: string, mimeType: string): Promise<SaveResult> {
  const allowRelock = suspendAppRelock();
  try {
    const base64 = await base64FromBlob(blob);
    const answer = await requirePhonePlugin('SaveDownload').saveBytes({
      fileName,
      mimeType,
      base64,
      byteLength: blob.size,
    });
    const place = savedPlace(answer, fileName);
    if (answer.size && answer.size > 0 && answer.size !== blob.size)
      throw new Error(
        pickLocaleText('저장된 파일 크기가 원본과 다릅니다.', 'The saved file size does not match the original.'),
      );
    return { saved: true, ...place };
  } catch (error) {
    if (!isNotImplemented(error)) throw error;
    const outcome = await shareFile(blob, fileName);
    return outcome === 'shared' ? { saved: true, path: fileName } : { saved: false, canceled: true };
  } finally {
    allowRelock();
  }
}

/** Writes a text into the phone's Download folder; elsewhere it is downloaded. @public */
export async function saveTextToDownloads(fileName: string, text: string): Promise<{ path: string; uri?: string }> {
  if (isPhoneShellApp() || loadPhonePlugin('SaveDownload')) {
    try {
      const answer = await requirePhonePlugin('SaveDownload').saveText({ fileName, text });
      return savedPlace(answer, `Download/${fileName}`);
    } catch (error) {
      if (isPhoneShellApp() || isSaveCanceled(error, fileName)) throw error;
    }
  }
  await shareOrDownloadBlob(new Blob([text], { type: 'application/octet-stream' }), fileName);
  return { path: fileName };
}
