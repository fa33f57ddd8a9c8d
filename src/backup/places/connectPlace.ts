import { isCommandHostApp, phonePlatform } from '../../platform';
import {
  freshGoogleDriveDesktopSession,
  type GoogleDriveSession,
  getDefaultGoogleDriveSyncTokens,
} from '../../sync/gdrive';
import { readWebDavSyncConnection } from '../../sync/webdav';
import { driveFiles } from './driveBackups';
import type { FileKind, PlaceFiles } from './placeFiles';
import { webDavFiles } from './webDavBackups';

export type RemotePlace = 'nas' | 'drive';

const SESSION_WAIT_MS = 30_000;
/** Android doesn't say how long its token lasts. */
const PHONE_TOKEN_MS = 240_000;

/** Null when Drive isn't connected or doesn't answer. */
export async function freshDriveSession(): Promise<GoogleDriveSession | null> {
  const signal = AbortSignal.timeout(SESSION_WAIT_MS);
  try {
    if (isCommandHostApp()) return await freshGoogleDriveDesktopSession({ signal });
    if (phonePlatform() !== 'android') return null;
    return {
      accessToken: await getDefaultGoogleDriveSyncTokens().get({ signal }),
      expiresAt: Date.now() + PHONE_TOKEN_MS,
    };
  } catch {
    return null;
  }
}

/** With the saved login; null when there is none. */
export async function connectPlace(place: RemotePlace, kind: FileKind = 'backup'): Promise<PlaceFiles | null> {
  if (place === 'drive') return (await freshDriveSession()) && driveFiles(freshDriveSession, kind);
  const connection = await readWebDavSyncConnection();
  return connection && webDavFiles(connection, kind);
}
