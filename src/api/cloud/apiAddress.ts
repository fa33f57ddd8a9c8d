import { isLoopbackHost } from '../../platform';
import { clientError } from './vellicordError';

/** What this app is called in the service's accounts, records and news. */
export const VELLICORD_PRODUCT_ID = 'varrowin';

/**
 * The service's address, without the `/v1` of its paths. It is chosen when the app is built and can't change while it
 * runs; without a choice the desktop host's own service answers beside the page.
 */
export const getVellicordApiBaseUrl = (): string =>
  import.meta.env.VITE_VELLICORD_API_URL || globalThis.location?.origin || '';

/** Tokens travel encrypted, or don't leave this device. */
const isSafeForTokens = ({ protocol, hostname }: URL) =>
  protocol === 'https:' || (protocol === 'http:' && isLoopbackHost(hostname));

const invalidBase = (korean: string, english: string) => clientError('INVALID_API_BASE_URL', korean, english);

/** An address of the service as it is compared and used, without a slash at its end. */
export function normalizeApiBaseUrl(text: string): string {
  if (!URL.canParse(text))
    throw invalidBase('유효한 Vellicord API 주소를 입력해 주세요.', 'Enter a valid Vellicord API address.');
  const url = new URL(text);
  if (!/^https?:$/.test(url.protocol) || url.username || url.password || url.search || url.hash)
    throw invalidBase(
      'API 주소는 http 또는 https URL이어야 하며 사용자 정보·쿼리·해시를 포함할 수 없습니다.',
      'The API address must be an http or https URL and cannot include user info, query, or hash.',
    );
  if (!isSafeForTokens(url))
    throw clientError(
      'HTTPS_REQUIRED',
      '계정 토큰 보호를 위해 원격 Vellicord 서버에는 HTTPS 주소를 사용해 주세요.',
      'To protect account tokens, use an HTTPS address for a remote Vellicord server.',
    );
  return url.origin + url.pathname.replace(/\/+$/, '');
}

/** Takes the address of this build only, however it is written: a copied setting can't send accounts elsewhere. @public */
export function setVellicordApiBaseUrl(text: string): string {
  const url = normalizeApiBaseUrl(text);
  if (url === normalizeApiBaseUrl(getVellicordApiBaseUrl())) return url;
  throw clientError(
    'API_BASE_LOCKED',
    '이 배포본의 서버 주소는 변경할 수 없습니다.',
    'The server address in this build cannot be changed.',
  );
}

export function buildVellicordUrl(path: string): string {
  const text = getVellicordApiBaseUrl();
  if (!URL.canParse(text) || !isSafeForTokens(new URL(text)))
    throw clientError(
      'API_BASE_NOT_CONFIGURED',
      '배포 서버 설정이 필요합니다.',
      'The deployment server setting is required.',
    );
  const base = normalizeApiBaseUrl(text);
  const root = base.endsWith('/v1') ? base : `${base}/v1`;
  return `${root}/${path.replace(/^\/+/, '')}`;
}
