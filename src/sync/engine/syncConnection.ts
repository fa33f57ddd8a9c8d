import { isSyncSupportedPlatform, readHomeRecord } from '../../places';
import { getDefaultGoogleDriveSyncTokens, getGoogleDriveAccountId } from '../../places/gdrive';
import { readWebDavSyncConnection } from '../../places/webdav';
import { hasErrorCode } from '../../platform';
import type { SyncConnection } from './control/status';

let lastAccountId: string | null = null;

/** The connection that the sync may use without the user at hand. Fails while Google can't be asked whose Drive it is. */
export async function readSyncConnection(): Promise<SyncConnection | null> {
  if (!isSyncSupportedPlatform()) return null;
  if (readHomeRecord().choice !== 'drive') {
    const conn = await readWebDavSyncConnection();
    return conn && { kind: 'webdav', conn };
  }
  try {
    lastAccountId = await getGoogleDriveAccountId(getDefaultGoogleDriveSyncTokens());
  } catch (error) {
    if (!hasErrorCode(error, 'SYNC_PROVIDER_UNAVAILABLE')) return null;
    if (!lastAccountId) throw error;
  }
  return { kind: 'gdrive', accountId: lastAccountId };
}
