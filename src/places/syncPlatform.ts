import { isCommandHostApp, loadPhonePlugin, phonePlatform } from '../platform';

/** Where automatic backups run and devices are kept in step: the desktop program, on every system. */
export const isDesktopSyncPlatform = (): boolean => isCommandHostApp();

let phoneKeepsKeys = false;
let answersCount = true;

export const isSyncSupportedPlatform = (): boolean => isDesktopSyncPlatform() || phoneKeepsKeys;

/** Asks an Android phone whether it can keep the sync key. A late answer doesn't count: the app has started without. */
export async function probeMobileSyncSupport(): Promise<boolean> {
  if (isCommandHostApp() || phonePlatform() !== 'android') return false;
  const answer = await loadPhonePlugin('SecureStore')
    ?.isAvailable()
    .catch(() => null);
  if (answersCount) phoneKeepsKeys = answer?.available === true;
  return phoneKeepsKeys;
}

export function freezeMobileSyncProbe(): void {
  answersCount = false;
}
