import { storedValue } from '../settings/storedValue';
import { getAppRuntime, isPhoneShellApp } from './runtime';

/** The port of the backend on a PC. */
export const MOBILE_SERVER_PORT = '50011';
const LOOPBACK_HOSTS = ['127.0.0.1', 'localhost', '[::1]', '::1'];

export const isLoopbackHost = (host: string): boolean => LOOPBACK_HOSTS.includes(host.toLowerCase());

export function normalizeServerUrl(text: string): string {
  const url = text.trim().replace(/\/+$/, '');
  return !url || /^https?:\/\//i.test(url) ? url : `http://${url}`;
}

export function isLoopbackUrl(text: string): boolean {
  const url = normalizeServerUrl(text);
  return URL.canParse(url) && isLoopbackHost(new URL(url).hostname);
}

const mobileServerUrl = storedValue({
  key: 'halvenmoor.mobile.serverUrl',
  read: normalizeServerUrl,
  fallback: '',
});

/** The address of the PC that the user's phone works against; empty when there is none. */
export const getMobileServerUrl = (): string => mobileServerUrl.get();

/** The address of a phone page that a developer's own machine serves; empty elsewhere. */
export function getLoopbackDevOrigin(): string {
  if (!isPhoneShellApp()) return '';
  const { hostname, port, origin } = location;
  return isLoopbackHost(hostname) && port !== '' && port !== MOBILE_SERVER_PORT ? origin : '';
}

export const usesConfiguredServerUrl = (): boolean => isPhoneShellApp() || getMobileServerUrl() !== '';

/** True when the app serves every operation itself, without a backend. Read afresh, since the user may set an address at any time. */
export function isStandaloneMode(): boolean {
  const runtime = getAppRuntime();
  if (runtime !== 'phone') return runtime === 'command-host';
  const server = getMobileServerUrl();
  return server === '' || isLoopbackUrl(server);
}
