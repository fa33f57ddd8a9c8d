import { useEffect, useState } from 'react';
import { getIpcRenderer } from './hosts';
import { isLoopbackHost, isStandaloneMode, MOBILE_SERVER_PORT } from './serverAddress';

/** Put in by the build, from `package.json`. */
const BUILT_IN_APP_VERSION: string = import.meta.env.VITE_APP_VERSION ?? '';

/** What a host or backend reported; the built-in version never stands here, so they are asked again. */
let reported = '';

export const getAppVersion = (): string => BUILT_IN_APP_VERSION;

async function askIpcHost(): Promise<unknown> {
  return getIpcRenderer()?.invoke('app:get-version');
}

async function askBackend(): Promise<unknown> {
  const { port, hostname } = location;
  const isOwn = port === MOBILE_SERVER_PORT || isLoopbackHost(hostname);
  const response = await fetch(`${isOwn ? '' : `http://127.0.0.1:${MOBILE_SERVER_PORT}`}/api/app-version`);
  const answer: { version?: unknown } | null = response.ok ? await response.json() : null;
  return answer?.version;
}

/** The best version known. Standalone, the app is the whole program, and nobody is asked for another. */
export async function resolveAppVersion(): Promise<string> {
  if (reported || isStandaloneMode()) return reported || BUILT_IN_APP_VERSION;
  for (const ask of [askIpcHost, askBackend]) {
    const answer = await ask().catch(() => null);
    reported = typeof answer === 'string' ? answer.trim() : '';
    if (reported) return reported;
  }
  return BUILT_IN_APP_VERSION;
}

export function appVersionLabel(version = ''): string {
  const text = (version || reported || BUILT_IN_APP_VERSION).trim();
  return text.startsWith('v') ? text : `v${text}`;
}

export const fillAppVersion = (text: string, version?: string): string =>
  text.replaceAll('{{APP_VERSION}}', appVersionLabel(version));

export function useAppVersion(): { version: string; label: string } {
  const [version, setVersion] = useState(BUILT_IN_APP_VERSION);
  useEffect(() => {
    let isMounted = true;
    void resolveAppVersion().then((best) => isMounted && setVersion(best));
    return () => {
      isMounted = false;
    };
  }, []);
  return { version, label: appVersionLabel(version) };
}
