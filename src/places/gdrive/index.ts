// Google Drive's hidden folder of this app: signing in, keeping the sign-in, tokens for background work, the list of backups.
export { type GoogleDriveSession, isBearerToken } from './accessTokens';
export { listGoogleDriveBackups } from './backupInventory';
export { DriveStatusError, driveError } from './driveFailure';
export {
  askDrive,
  DRIVE_FILES,
  driveRefusal,
  driveUpload,
  isDriveFileId,
  requestDrive,
} from './driveRequests';
export {
  /** @public */ connectGoogleDriveDesktop,
} from './googleDriveDesktopOAuth';
export {
  cancelGoogleDriveDesktopRestore,
  freshGoogleDriveDesktopOutcome,
  getGoogleDriveDesktopSession,
  setGoogleDriveDesktopSession,
  subscribeGoogleDriveDesktopSession,
  wireGoogleDriveDesktopSession,
} from './googleDriveSession';
export type { GoogleDriveRestoreOutcome } from './refreshRecord';
export { createDriveSignIn } from './signIns';
export {
  findGoogleDriveSignIn,
  type GoogleDriveSignInChoice,
} from './strategy';
export {
  type GoogleDriveSyncTokens,
  getDefaultGoogleDriveSyncTokens,
  getGoogleDriveAccountId,
  /** @public */ readGoogleDriveSyncAccountId,
  sharedGoogleDriveIdCache,
} from './syncTokens';
