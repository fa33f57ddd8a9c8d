import { isSyncSupportedPlatform, readHomeRecord } from '../../places';
import { getDefaultGoogleDriveSyncTokens, getGoogleDriveAccountId } from '../../places/gdrive';
import { readWebDavSyncConnection } from '../../places/webdav';
import { hasErrorCode } from '../../platform';
import type { SyncConnection, SyncPlace } from './control/status';

let lastAccountId: string | null = null;

/**
 * The connection that the sync may use without the user at hand. A space stays where it lies, also when backups go to
 * another place from now on; a new one is made in the chosen place. Fails while Google can't be asked whose Drive it is.
 */
export async function readSyncConnection(liesIn?: SyncPlace): Promise<SyncConnection | null> {
  if (!isSyncSupportedPlatform()) return null;
  const place = liesIn ?? (readHomeRecord().choice === 'drive' ? 'gdrive' : 'webdav');
  if (place === 'webdav') {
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
