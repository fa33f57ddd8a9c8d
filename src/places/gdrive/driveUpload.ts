import { randomUuid } from '../../api';

export const isDriveFileId = (id: unknown): id is string => typeof id === 'string' && /^[\w-]{1,200}$/.test(id);

/** A new file for Google Drive, with its name and folder in the same request. */
export function driveUpload(metadata: Readonly<Record<string, unknown>>, file: Blob) {
  const boundary = `halvenmoor-${randomUuid()}`;
  const part = (type: unknown) => `--${boundary}\r\nContent-Type: ${type}\r\n\r\n`;
  const body = new Blob([
    part('application/json; charset=UTF-8'),
    `${JSON.stringify(metadata)}\r\n`,
    part(metadata.mimeType),
    file,
    `\r\n--${boundary}--\r\n`,
  ]);
  return { method: 'POST', headers: { 'Content-Type': `multipart/related; boundary=${boundary}` }, body };
}
