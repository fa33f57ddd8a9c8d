/*
 * Turns what a user types about a WebDAV server into one https folder address, and a connection
 * into what a request needs. The builder checks the server's address first, then the port and the
 * folder path, and joins them into a URL that ends in a slash. The target function parses such an
 * address again, checks it and the login, and makes the Basic header. Input that fails a check
 * throws an error with a text for the user.
 */
import { getVellicordApiBaseUrl } from '../../api';
import { webDavErrorTexts } from '../../i18n';
import { base64FromBytes, pickTexts } from '../../platform';

const CREDENTIALS_MAX_BYTES = 4096;

/** What every WebDAV call takes. */
export interface WebDavConnection {
  /** The folder, as `buildWebDavCollectionUrl` gives it. */
  collectionUrl: string;
  username: string;
  password: string;
  skipCertificateVerification: boolean;
}

export interface WebDavTarget {
  /** Its path ends in one slash. */
  url: URL;
  authorization: string;
}

const refusal = (why: keyof ReturnType<typeof webDavErrorTexts>) => new Error(pickTexts(webDavErrorTexts)[why]);

/** No login, query or fragment. */
export const isPlainAddress = (url: URL): boolean => !(url.username || url.password || url.search || url.hash);

export function percentDecoded(text: string): string | null {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
}

export const hasControlCharacter = (text: string): boolean => [...text].some((sign) => sign < ' ' || sign === '\x7f');

function serverUrl(serverAddress: string): URL {
  const typed = serverAddress.trim();
  if (!typed) throw refusal('noAddress');
  if (/^http:\/\//i.test(typed)) throw refusal('httpsOnly');
  const address = /^https:\/\//i.test(typed) ? typed : `https://${typed}`;
  // Chromium takes a blank for a part of the server's name.
  if (/\s/.test(address) || !URL.canParse(address)) throw refusal('addressFormat');
  const url = new URL(address);
  // A bare host parses to the path "/", so "nas.test/b" stops here: the folder is a parameter of
  // its own.
  if (!isPlainAddress(url) || url.pathname !== '/') throw refusal('hostOnly');
  return url;
}

/** The address of the folder from what the user typed; throws with what to correct. */
export function buildWebDavCollectionUrl(serverAddress: string, port: string | number, folderPath = ''): string {
  const url = serverUrl(serverAddress);
  const number = Number(port);
  if (!Number.isInteger(number) || number < 1 || number > 65535) throw refusal('port');
  if (url.port && Number(url.port) !== number) throw refusal('twoPorts');
  const path = folderPath.trim();
  const decoded = percentDecoded(path);
  if (decoded === null) throw refusal('pathEncoding');
  // %2f, %5c and %25 are looked for in the text as typed, because decoding hides them: "a%2Fb"
  // would look like two folders. Dots are looked for after decoding, so "%2e%2e/b" is refused as
  // "../b".
  if (/[?#\\]|(^|\/)\.\.?(\/|$)/.test(decoded) || hasControlCharacter(decoded) || /%(2f|5c|25)/i.test(path))
    throw refusal('forbiddenPath');
  const inner = path.replace(/^\/+|\/+$/g, '');
  url.port = String(number);
  url.pathname = inner ? `/${inner}/` : '/';
  return url.href;
}

export function webDavCollectionTarget({ collectionUrl, username, password }: WebDavConnection): WebDavTarget {
  const url = URL.canParse(collectionUrl) ? new URL(collectionUrl) : null;
  if (url?.protocol !== 'https:' || !isPlainAddress(url)) throw refusal('folderUrl');
  const service = getVellicordApiBaseUrl();
  if (URL.canParse(service) && new URL(service).origin === url.origin) throw refusal('serviceOrigin');
  // Basic authentication splits the login at its first colon, so the password may contain one but
  // the name may not.
  if (!username || username.includes(':') || !password) throw refusal('credentials');
  const login = new TextEncoder().encode(`${username}:${password}`);
  if (login.length > CREDENTIALS_MAX_BYTES) throw refusal('longCredentials');
  url.pathname = url.pathname.replace(/\/*$/, '/');
  return { url, authorization: `Basic ${base64FromBytes(login)}` };
}
