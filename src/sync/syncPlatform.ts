import { isCommandHostApp, loadPhonePlugin, phonePlatform } from '../platform';

/** Where automatic backups run and devices are kept in step: the desktop program on Windows. */
export const isDesktopSyncPlatform = (): boolean => isCommandHostApp() && /windows/i.test(navigator.userAgent);

let phoneKeepsKeys = false;
let answersCount = true;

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
