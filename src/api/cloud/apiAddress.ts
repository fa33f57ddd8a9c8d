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

export function buildVellicordUrl(path: string): string {
  const text = getVellicordApiBaseUrl();
  const base = URL.canParse(text) ? new URL(text) : null;
  if (!base || !isSafeForTokens(base))
    throw clientError(
      'API_BASE_NOT_CONFIGURED',
      '배포 서버 설정이 필요합니다.',
      'The deployment server setting is required.',
    );
  const folder = base.pathname.replace(/\/+$/, '');
  const root = base.origin + (folder.endsWith('/v1') ? folder : `${folder}/v1`);
  return `${root}/${path.replace(/^\/+/, '')}`;
}
