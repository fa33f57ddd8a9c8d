import { hasVellicordSession } from '../../api';
import { syncPlaceTexts } from '../../i18n';
import { SyncError } from '../../places';
import {
  freshGoogleDriveDesktopOutcome,
  type GoogleDriveSession,
  getDefaultGoogleDriveSyncTokens,
} from '../../places/gdrive';
import { OWN_NAS_FOLDER, readWebDavSyncConnection, webDavFolderUrl } from '../../places/webdav';
import { isCommandHostApp, phonePlatform, pickTexts } from '../../platform';
import { driveFiles } from './driveBackups';
import type { FileKind, PlaceFiles } from './placeFiles';
import { webDavFiles } from './webDavBackups';

export type RemotePlace = 'nas' | 'drive';

const SESSION_WAIT_MS = 30_000;
/** Android doesn't say how long its token lasts. */
const PHONE_TOKEN_MS = 240_000;

async function desktopSession(signal: AbortSignal): Promise<GoogleDriveSession | null> {
  const { session, kind } = await freshGoogleDriveDesktopOutcome({ signal }).catch(() => {
    return { session: null, kind: 'deferred' };
  });
  // Who isn't signed in has to connect first.
  if (session || kind !== 'deferred' || !hasVellicordSession()) return session;
  throw new SyncError('SYNC_PROVIDER_UNAVAILABLE', pickTexts(syncPlaceTexts).gdrive.SYNC_PROVIDER_UNAVAILABLE);
}

/** Null when Drive isn't connected. Fails with `SYNC_PROVIDER_UNAVAILABLE` when it is, but can't be reached now. */
export async function freshDriveSession(): Promise<GoogleDriveSession | null> {
  const signal = AbortSignal.timeout(SESSION_WAIT_MS);
  if (isCommandHostApp()) return desktopSession(signal);
  if (phonePlatform() !== 'android') return null;
  try {
    return {
      accessToken: await getDefaultGoogleDriveSyncTokens().get({ signal }),
      expiresAt: Date.now() + PHONE_TOKEN_MS,
    };
  } catch {
    return null;
  }
}

export interface PlaceOptions {
  /** In the folder that the program makes on a NAS by itself, whichever the user has chosen. */
  inOwnFolder?: boolean;
}

/** With the saved login; null when there is none. Fails as `freshDriveSession` does. */
export async function connectPlace(
  place: RemotePlace,
  kind: FileKind = 'backup',
  { inOwnFolder = false }: PlaceOptions = {},
): Promise<PlaceFiles | null> {
  if (place === 'drive') return (await freshDriveSession()) && driveFiles(freshDriveSession, kind);
  const connection = await readWebDavSyncConnection();
  if (!connection || !inOwnFolder) return connection && webDavFiles(connection, kind);
  const collectionUrl = webDavFolderUrl(new URL(connection.collectionUrl), OWN_NAS_FOLDER).href;
  return webDavFiles({ ...connection, collectionUrl }, kind);
}
