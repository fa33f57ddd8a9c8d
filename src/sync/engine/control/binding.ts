// A space is bound to the place that it was made in: elsewhere its files are missing.
import type { BindingMismatch, SyncConnection, SyncPlace } from './status';

/** The folder's address in one form, without login, query or fragment; null when it is none. */
export function canonicalSyncFolderUrl(text: string): string | null {
  const url = URL.canParse(text) ? new URL(text) : null;
  if (!url?.hostname || !/^https?:$/.test(url.protocol)) return null;
  return `${url.protocol}//${url.host}${url.pathname.replace(/\/*$/, '/')}`;
}

export function syncBindingKey(connection: SyncConnection): string | null {
  if (connection.kind === 'gdrive')
    return /^[\w-]{1,64}$/.test(connection.accountId) ? `gdrive:${connection.accountId}` : null;
  const folder = canonicalSyncFolderUrl(connection.conn.collectionUrl);
  return folder && `webdav:${folder}`;
}

export function canonicalSyncBinding(text: string): string {
  if (text.startsWith('gdrive:')) return text;
  const folder = canonicalSyncFolderUrl(text.replace(/^webdav:/, ''));
  return folder ? `webdav:${folder}` : text;
}

/** The folder on a NAS; null for Google Drive. */
export const folderOfBinding = (binding: string): string | null =>
  canonicalSyncFolderUrl(binding.replace(/^webdav:/, ''));

export const placeOfBinding = (binding: string): SyncPlace =>
  canonicalSyncBinding(binding).startsWith('gdrive:') ? 'gdrive' : 'webdav';

export function compareSyncBinding(a: string, b: string): BindingMismatch | null {
  if (canonicalSyncBinding(a) === canonicalSyncBinding(b)) return null;
  if (placeOfBinding(a) !== placeOfBinding(b)) return 'other-place';
  return placeOfBinding(a) === 'gdrive' ? 'other-account' : 'other-folder';
}
