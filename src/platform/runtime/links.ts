import { ownErrorWords } from '../codedError';
import { isServedByDesktopHost } from './runtime';

export type OpenLinkResult = { ok: true } | { ok: false; error: string };

let hostAnswered = false;
let probe: Promise<boolean> | undefined;

async function probeDesktopHost(): Promise<boolean> {
  try {
    const response = await fetch('/__kv/app-feed', { cache: 'no-store', credentials: 'same-origin' });
    hostAnswered = response.ok;
  } catch {
    hostAnswered = false;
  }
  return hostAnswered;
}

/** Whether the routes of the desktop host answer. Callers share one request; only a success is remembered. */
export async function isDesktopHostReachable(): Promise<boolean> {
  if (!isServedByDesktopHost()) return false;
  if (hostAnswered) return true;
  probe ??= probeDesktopHost().finally(() => {
    probe = undefined;
  });
  return probe;
}

const isWebLink = (link: string) => /^https?:\/\//i.test(link);

/** Hands a link to the user's own browser through the desktop host. */
export async function openExternalUrlViaDesktopHost(link: string): Promise<OpenLinkResult> {
  const url = link.trim();
  if (!isWebLink(url)) return { ok: false, error: 'unsupported_url' };
  if (!(await isDesktopHostReachable())) return { ok: false, error: 'host_unavailable' };
  try {
    const response = await fetch('/__kv/open-external-url', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ url }),
      cache: 'no-store',
      credentials: 'same-origin',
    });
    const reply: { ok?: unknown; error?: unknown } | null = await response.json();
    return reply?.ok === true ? { ok: true } : { ok: false, error: String(reply?.error || 'open_failed') };
  } catch (error) {
    return { ok: false, error: ownErrorWords(error) };
  }
}

/** The maker's download and update host, set at build time; empty when there is none. */
export const UPDATE_SERVER_HOST: string = import.meta.env.VITE_UPDATE_SERVER_HOST ?? '';

/** Where the maker offers new versions, set at build time; empty when there is no such page. */
export const DOWNLOAD_PAGE: string = import.meta.env.VITE_DOWNLOAD_PAGE ?? '';

/** How users reach whoever gave them the program, set at build time; empty when there is no support desk. */
export const SUPPORT_EMAIL: string = import.meta.env.VITE_SUPPORT_EMAIL ?? '';
export const SUPPORT_PHONE: string = import.meta.env.VITE_SUPPORT_PHONE ?? '';

/** Older notices still link to the update server's plain port. */
export function toSecureServerUrl(link: string): string {
  const url = link.trim();
  const plain = `http://${UPDATE_SERVER_HOST}:50990`;
  const usesPlainPort = UPDATE_SERVER_HOST !== '' && `${url}/`.startsWith(`${plain}/`);
  return usesPlainPort ? `https://${UPDATE_SERVER_HOST}${url.slice(plain.length)}` : url;
}

/** Opens a web link outside the app; links of any other kind are ignored. */
export async function openExternalUrl(link: string): Promise<void> {
  const url = toSecureServerUrl(link);
  if (!isWebLink(url)) return;
  if (isServedByDesktopHost() && (await openExternalUrlViaDesktopHost(url)).ok) return;
  window.open(url, '_blank', 'noopener,noreferrer');
}
