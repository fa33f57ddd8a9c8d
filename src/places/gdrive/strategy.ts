import { getGoogleDesktopClientId } from '../../api';
import { type AppRuntime, type Cancelable, getAppRuntime } from '../../platform';
import { isGoogleDriveAndroidPluginPresent } from './androidAuth';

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

export interface GoogleDriveSignInChoice {
  strategy: GoogleDriveAuthStrategy;
  /** Empty on Android, where the app's signature names the client. */
  clientId: string;
}

/** The desktop's client is the one that the user named to the service; rejects when that doesn't answer. */
export async function findGoogleDriveSignIn(options: Cancelable = {}): Promise<GoogleDriveSignInChoice> {
  const runtime = getAppRuntime();
  const webClientId: string = import.meta.env.VITE_GOOGLE_WEB_CLIENT_ID ?? '';
  const desktopClientId = (runtime === 'command-host' && (await getGoogleDesktopClientId(options))) || '';
  const strategy = pickGoogleDriveAuthStrategy({
    runtime,
    userAgent: navigator.userAgent,
    webClientId,
    desktopClientId,
    androidEnabled: true,
    androidPluginPresent: isGoogleDriveAndroidPluginPresent(),
  });
  return { strategy, clientId: strategy === 'web-gis' ? webClientId : desktopClientId };
}
