export { type BackupPlace, resolveBackupPlace } from './backupPlace';
export {
  type DriveRestoreOutcome,
  freshGoogleDriveDesktopOutcome,
  type GoogleDriveSession,
  getGoogleDriveDesktopSession,
  pickGoogleDriveAuthStrategy,
  setGoogleDriveDesktopSession,
} from './googleDriveSession';
export { readSavedWebDavSettings, type SavedWebDav } from './savedWebDav';
export { isDesktopSyncPlatform } from './syncPlatform';
