// Google Drive's hidden folder of this app: signing in, keeping the sign-in, tokens for background work, the list of backups.
export { type GoogleDriveSession, isBearerToken } from './accessTokens';
export { connectGoogleDriveAndroid, GoogleDriveAuth, isGoogleDriveAndroidPluginPresent } from './androidAuth';
export {
  type GoogleDriveBackupEntry,
  type GoogleDriveBackupPage,
  listGoogleDriveBackupPage,
  listGoogleDriveBackups,
} from './backupInventory';
export { driveUpload, isDriveFileId } from './driveUpload';
export { connectGoogleDriveDesktop, connectGoogleDriveDesktopGrant } from './googleDriveDesktopOAuth';
export {
  cancelGoogleDriveDesktopRestore,
  freshGoogleDriveDesktopOutcome,
  getGoogleDriveDesktopSession,
  setGoogleDriveDesktopSession,
  subscribeGoogleDriveDesktopSession,
  wireGoogleDriveDesktopSession,
} from './googleDriveSession';
export {
  createGoogleDriveDesktopDeps,
  forgetGoogleDriveDesktopRefresh,
  type GoogleDriveRestoreOutcome,
} from './refreshRecord';
export { createDriveSignIn, type DriveSignIn } from './signIns';
export {
  findGoogleDriveSignIn,
  type GoogleDriveAuthStrategy,
  type GoogleDriveSignInChoice,
  pickGoogleDriveAuthStrategy,
} from './strategy';
export {
  clearSharedGoogleDriveIdCache,
  createGoogleDriveIdCache,
  type GoogleDriveSyncTokens,
  getDefaultGoogleDriveSyncTokens,
  getGoogleDriveAccountId,
  readGoogleDriveSyncAccountId,
  resetGoogleDriveSyncAuthCache,
  sharedGoogleDriveIdCache,
} from './syncTokens';
