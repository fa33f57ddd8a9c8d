import {
  CodedError,
  isPhoneShellApp,
  isPlainObject,
  pickLocaleText,
  requirePhonePlugin,
  UPDATE_SERVER_HOST,
} from '../../platform';

// Whoever runs the Wi-Fi can answer over plain HTTP, so nothing is ever fetched that way.
const secure = `https://${UPDATE_SERVER_HOST}`;
const securePort = `${secure}:50990`;
/** How older feeds name the server; it is only turned into the two above. */
const plain = `http://${UPDATE_SERVER_HOST}:50990`;

const pathAfter = (address: string, origin: string) =>
  UPDATE_SERVER_HOST && `${address}/`.startsWith(`${origin}/`) ? address.slice(origin.length) : null;

/** A path of the update server; no addresses without one. */
export const updateMirrorUrls = (path: string): string[] =>
  UPDATE_SERVER_HOST ? [secure, securePort].map((origin) => `${origin}/${path.replace(/^\//, '')}`) : [];

/** The addresses to try for one that a feed or notice names. */
export function updateUrlVariants(link: string): string[] {
  const address = link.trim();
  const path = pathAfter(address, plain) ?? pathAfter(address, secure);
  if (path !== null) return [secure + path, securePort + path];
  return /^https:\/\/[^/]/i.test(address) ? [address] : [];
}

export const feedNotFound = () =>
  new CodedError('feed_not_found', pickLocaleText('업그레이드 파일이 없습니다.', 'The upgrade file was not found.'));

async function fetchText(url: string): Promise<string> {
  if (isPhoneShellApp()) return (await requirePhonePlugin('InstallApk').fetchText({ url })).body ?? '';
  const response = await fetch(url, { cache: 'no-store' });
  if (!response.ok) throw feedNotFound();
  return response.text();
}

/** The first record that arrives; rejects with the last failure. */
export async function fetchFirstAvailableJson(addresses: readonly string[]): Promise<Record<string, unknown>> {
  let failure: unknown = feedNotFound();
  for (const address of addresses) {
    try {
      const text = await fetchText(`${address}${address.includes('?') ? '&' : '?'}t=${Date.now()}`);
      const answer: unknown = JSON.parse(text);
      if (isPlainObject(answer)) return answer;
      failure = feedNotFound();
    } catch (error) {
      failure = error instanceof SyntaxError ? feedNotFound() : error;
    }
  }
  throw failure;
}
