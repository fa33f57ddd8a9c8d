import {
  getLoopbackDevOrigin,
  getMobileServerUrl,
  isLoopbackHost,
  isLoopbackUrl,
  MOBILE_SERVER_PORT,
  usesConfiguredServerUrl,
} from '../../platform';

const LOCAL_BACKEND = `http://127.0.0.1:${MOBILE_SERVER_PORT}`;

/** Empty where the backend serves the page itself, or a developer's machine passes its requests on. */
function localBase(): string {
  const { hostname, port } = location;
  return port === MOBILE_SERVER_PORT || isLoopbackHost(hostname) ? '' : LOCAL_BACKEND;
}

/** What every address of the backend starts with; empty for the page's own origin. */
export const BASE_URL: string = usesConfiguredServerUrl() ? getMobileServerUrl() : localBase();
export const API_BASE = `${BASE_URL}/api`;
export const VAULT_EVENTS_URL = `${API_BASE}/vault/events`;
/** The PDF of a book of the vault. A new `version` is fetched anew. */
export const vaultPdfUrl = (bookId: number, version: number): string => `${API_BASE}/pdf-vault/${bookId}?t=${version}`;
export const AI_SETUP_PULL_STREAM_URL = `${API_BASE}/ai/setup/pull-stream`;

/** Where a phone's requests go now: the user may have named another PC since the page was loaded. */
function currentTarget(): string {
  const developer = getLoopbackDevOrigin();
  const server = getMobileServerUrl();
  return developer && (!server || isLoopbackUrl(server)) ? developer : server;
}

export function rewriteBackendUrl(url: string): string {
  const target = currentTarget();
  if (!url || !target) return url;
  if (url.startsWith(LOCAL_BACKEND)) return target + url.slice(LOCAL_BACKEND.length);
  if (getLoopbackDevOrigin() && url.startsWith('http://127.0.0.1:') && URL.canParse(url)) {
    const { pathname, search, hash } = new URL(url);
    return target + pathname + search + hash;
  }
  return url.startsWith('/') ? target + url : url;
}

const originOf = (url: string) => (URL.canParse(url, location.href) ? new URL(url, location.href).origin : '');

/** False for other sites, which have no business knowing this device. */
export const isBackendUrl = (url: string): boolean =>
  ['', BASE_URL, LOCAL_BACKEND, currentTarget()].map(originOf).includes(originOf(url));

/** The address at which a picture can be shown; stored references to the backend start with a slash. */
export const getImageUrl = (reference: string): string =>
  !reference || /^(data:image|http)/.test(reference) ? reference : BASE_URL + reference;
