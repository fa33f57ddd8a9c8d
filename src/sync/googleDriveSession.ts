import type { AppRuntime, Cancelable } from '../platform';

export type GoogleDriveAuthStrategy = 'web-gis' | 'desktop-loopback' | 'android-native' | 'unsupported';

interface SignInFacts {
  runtime: AppRuntime;
  userAgent: string;
  webClientId?: string;
  desktopClientId?: string;
  androidEnabled?: boolean;
  androidPluginPresent?: boolean;
}

/** How the user can sign in to Google Drive here. */
export function pickGoogleDriveAuthStrategy(facts: SignInFacts): GoogleDriveAuthStrategy {
  const { runtime, userAgent } = facts;
  if (runtime === 'web' && facts.webClientId) return 'web-gis';
  const isPhoneBrowser = /android|iphone|ipad|ipod/i.test(userAgent);
  if (runtime === 'command-host' && !isPhoneBrowser && facts.desktopClientId) return 'desktop-loopback';
  if (runtime === 'phone' && facts.androidEnabled && facts.androidPluginPresent) return 'android-native';
  return 'unsupported';
}

export interface GoogleDriveSession {
  accessToken: string;
  /** In milliseconds since 1970. */
  expiresAt: number;
}

export interface DriveRestoreOutcome {
  session: GoogleDriveSession | null;
  /** "deferred" is worth another try later; "none": there is nothing to restore. */
  kind: 'current' | 'restored' | 'deferred' | 'none' | 'cancelled' | 'other-account' | 'revoked';
}

let session: GoogleDriveSession | null = null;

export const getGoogleDriveDesktopSession = (): GoogleDriveSession | null => session;

export function setGoogleDriveDesktopSession(next: GoogleDriveSession | null): void {
  session = next;
}

/** The session that is open. NOT_AVAILABLE_YET: nobody signs in to Google Drive, so none can be restored. */
export async function freshGoogleDriveDesktopOutcome({ signal }: Cancelable = {}): Promise<DriveRestoreOutcome> {
  signal?.throwIfAborted();
  return { session, kind: 'none' };
}
