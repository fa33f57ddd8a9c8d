import type { Cancelable } from '../../platform';
import { VELLICORD_PRODUCT_ID } from './apiAddress';
import { answerRecord, readResponseBody, requestJson, sendVellicordRequest } from './requests';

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
