import { getPhoneShell, phonePlatform } from '../phone/phoneShell';
import { getCommandHostInvoke, getElectronAPI } from './hosts';

/** What the page runs in: the phone shell, one of the two desktop hosts, or a plain browser. */
export type AppRuntime = 'phone' | 'command-host' | 'ipc-host' | 'web';

const PHONE_SCHEMES = /^(capacitor|ionic):/i;
const ANDROID_SHELL_MARKER = /\bHalvenmoorAndroid\b/i;

export function isPhoneShellApp(): boolean {
  if (!globalThis.window) return false;
  return (
    getPhoneShell()?.isNativePlatform?.() === true ||
    ['android', 'ios'].includes(phonePlatform()) ||
    PHONE_SCHEMES.test(location.protocol) ||
    ANDROID_SHELL_MARKER.test(navigator.userAgent)
  );
}

export const isCommandHostApp = (): boolean => getCommandHostInvoke() !== null;

export function getAppRuntime(): AppRuntime {
  // First, since a phone shell may also expose objects of the other hosts.
  if (isPhoneShellApp()) return 'phone';
  if (isCommandHostApp()) return 'command-host';
  return getElectronAPI() ? 'ipc-host' : 'web';
}

/** False on iPhones and iPads, where the store allows no other way to pay, to sign up or to update. */
export const isNonIosBuild = (): boolean => phonePlatform() !== 'ios';

const DEVELOPMENT_PORTS = ['3000', '3001', '5173'];

/** True when the page comes from the desktop host's own server, which also answers the routes under `/__kv/`. */
export function isServedByDesktopHost(): boolean {
  if (!globalThis.window) return false;
  const { hostname, port, search } = location;
  if (new URLSearchParams(search).has('kvv')) return true;
  return ['127.0.0.1', 'localhost'].includes(hostname) && port !== '' && !DEVELOPMENT_PORTS.includes(port);
}
