import type { Cancelable } from '../../platform';
import { VELLICORD_PRODUCT_ID } from './apiAddress';
import {
  answerRecord,
  postJson,
  readResponseBody,
  requestJson,
  sendVellicordRequest,
  vellicordAuthedJson,
} from './requests';

const releasePath = (route: string, fields: Record<string, string>) =>
  `program-releases/${route}?${new URLSearchParams({ product_id: VELLICORD_PRODUCT_ID, ...fields })}`;

async function latestRelease(platform: string, { signal }: Cancelable) {
  return answerRecord(await requestJson(releasePath('latest', { platform }), { credentials: 'omit', signal }));
}

/** The newest version for a kind of desktop: `release_version`, `notes`, `download_url`. */
export const getLatestDesktopRelease = (platform: 'windows' | 'macos' | 'linux', options: Cancelable = {}) =>
  latestRelease(platform, options);

export const getLatestMobileRelease = (options: Cancelable = {}) => latestRelease('android', options);

/** The version that phones are asked to install (`version`, `url`, `releaseNotes`, `announcementId`), or null. */
export async function getManagedMobileRelease({ signal }: Cancelable = {}): Promise<Record<string, unknown> | null> {
  const path = releasePath('updater', { target: 'android' });
  const response = await sendVellicordRequest(path, { credentials: 'omit', signal });
  return response.ok && response.status !== 204 ? answerRecord(await readResponseBody(response, signal)) : null;
}

interface GoogleAuthorization {
  code: string;
  codeVerifier: string;
  redirectUri: string;
}

/** Trades what Google gave the desktop for its tokens. The service adds the secret that no app can keep. */
export async function exchangeGoogleDesktopAuthorization(
  { code, codeVerifier, redirectUri }: GoogleAuthorization,
  { signal }: Cancelable = {},
): Promise<Record<string, unknown>> {
  const fields = { code, code_verifier: codeVerifier, redirect_uri: redirectUri };
  return answerRecord(await vellicordAuthedJson('backup/google/desktop-exchange', postJson(fields, signal)));
}
