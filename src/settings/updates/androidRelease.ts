import { getLatestMobileRelease, getManagedMobileRelease } from '../../api';
import {
  hasErrorCode,
  isNonIosBuild,
  isPhoneShellApp,
  phonePlatform,
  pickLocaleText,
  requirePhonePlugin,
  trimmedTextOf,
} from '../../platform';
import { saveEverything } from '../../shell';
import { feedNotFound, fetchFirstAvailableJson, updateMirrorUrls, updateUrlVariants } from './updateServer';
import { compareVersions } from './versions';

/** A release for Android phones. */
export interface MobileReleaseInfo {
  currentVersion: string;
  availableVersion: string;
  downloadUrl: string;
  releaseNotes: string;
  newer: boolean;
  /** The announcement that carries the same notes. */
  announcementId?: string;
}

type Found = Omit<MobileReleaseInfo, 'currentVersion' | 'newer'>;

const CLOUD_TIMEOUT_MS = 5000;
const FEED_PATH = '/updates/halvenmoor-mobile';

/** The one shell that can install a release. */
export const isAndroidShell = (): boolean => isPhoneShellApp() && phonePlatform() === 'android' && isNonIosBuild();

async function fromManaged(): Promise<Found | null> {
  const release = await getManagedMobileRelease({ signal: AbortSignal.timeout(CLOUD_TIMEOUT_MS) });
  const availableVersion = trimmedTextOf(release?.version);
  const downloadUrl = trimmedTextOf(release?.url);
  const releaseNotes = trimmedTextOf(release?.releaseNotes);
  const announcementId = trimmedTextOf(release?.announcementId) || undefined;
  return availableVersion && downloadUrl && releaseNotes
    ? { availableVersion, downloadUrl, releaseNotes, announcementId }
    : null;
}

async function fromCloud(): Promise<Found | null> {
  const release = await getLatestMobileRelease({ signal: AbortSignal.timeout(CLOUD_TIMEOUT_MS) });
  const availableVersion = trimmedTextOf(release.release_version);
  const downloadUrl = trimmedTextOf(release.download_url);
  const releaseNotes = trimmedTextOf(release.notes);
  return availableVersion && downloadUrl && releaseNotes ? { availableVersion, downloadUrl, releaseNotes } : null;
}

const withoutEndSlash = (address: string) => address.replace(/\/+$/, '');

async function updateBases(): Promise<string[]> {
  const feed = await fetchFirstAvailableJson(updateMirrorUrls('/v1/releases/halvenmoor-mobile/feed')).catch(() => null);
  const named = updateUrlVariants(trimmedTextOf(feed?.feedUrl)).map(withoutEndSlash);
  return [...new Set([...named, ...updateMirrorUrls(FEED_PATH)])];
}

async function fromUpdateServer(): Promise<Found | null> {
  let answered = false;
  let failure: unknown;
  for (const base of await updateBases()) {
    try {
      const document = await fetchFirstAvailableJson([`${base}/latest-mobile.json`]);
      const availableVersion = trimmedTextOf(document.version);
      const url = trimmedTextOf(document.url);
      const address = /^[a-z][a-z\d+.-]*:/i.test(url) ? url : `${base}/${url.replace(/^\/+/, '')}`;
      const [downloadUrl] = updateUrlVariants(address);
      answered = true;
      if (availableVersion && url && downloadUrl)
        return { availableVersion, downloadUrl, releaseNotes: trimmedTextOf(document.releaseNotes) };
    } catch (error) {
      failure ??= error;
    }
  }
  if (failure && !answered) throw failure;
  return null;
}

const isAnswer = (error: unknown) => hasErrorCode(error, 'RELEASE_NOT_FOUND', 'feed_not_found');

let lastRelease: MobileReleaseInfo | null = null;
export const getLastMobileRelease = (): MobileReleaseInfo | null => lastRelease;

/** The newest release. Rejects with `feed_not_found` when a source said that there is none, else with what went wrong. */
export async function lookupMobileRelease(currentVersion: string): Promise<MobileReleaseInfo> {
  let answered = false;
  let failure: unknown;
  for (const ask of [fromManaged, fromCloud, fromUpdateServer]) {
    try {
      const found = await ask();
      if (found) {
        const newer = compareVersions(found.availableVersion, currentVersion) > 0;
        lastRelease = { ...found, currentVersion, newer };
        return lastRelease;
      }
      // Without an update server nobody was asked.
      answered ||= ask !== fromUpdateServer || updateMirrorUrls('').length > 0;
    } catch (error) {
      if (isAnswer(error)) answered = true;
      else failure ??= error;
    }
  }
  throw answered ? feedNotFound() : (failure ?? feedNotFound());
}

/** A name that could lead out of the download folder is never used. */
export function apkFileName(address: string): string {
  const name = decodeURIComponent(address.split('?', 1)[0]?.split('/').at(-1) ?? '');
  return /\.apk$/i.test(name) && !/[/\\]/.test(name) ? name : 'halvenmoor-update.apk';
}

export async function downloadReleaseApk(
  address: string,
  onProgress: (percent: number) => void,
): Promise<{ path: string }> {
  if (!isPhoneShellApp())
    throw new Error(
      pickLocaleText('Android 앱에서만 다운로드할 수 있습니다.', 'Download is available only in the Android app.'),
    );
  const plugin = requirePhonePlugin('InstallApk');
  const listening = await plugin.addListener('progress', ({ percent }) => onProgress(percent ?? 0));
  let failure: unknown;
  try {
    for (const url of updateUrlVariants(address)) {
      try {
        const { path = '' } = await plugin.download({ url, fileName: apkFileName(url) });
        return { path };
      } catch (error) {
        failure = error;
      }
    }
  } finally {
    listening.remove();
  }
  throw failure instanceof Error
    ? failure
    : new Error(pickLocaleText('다운로드에 실패했습니다.', 'The download failed.'));
}

/** Saves all work, then hands the file to the system's installer. */
export async function installReleaseApk(path: string, expectedVersion: string): Promise<unknown> {
  if (!isAndroidShell())
    throw new Error(
      pickLocaleText('Android 앱에서만 설치할 수 있습니다.', 'Installation is available only in the Android app.'),
    );
  if (!path || !/^\d+\.\d+\.\d+$/.test(expectedVersion))
    throw new Error(
      pickLocaleText(
        '설치에 동의한 버전과 다운로드 파일을 확인하세요.',
        'Check that the downloaded file matches the version you agreed to install.',
      ),
    );
  await saveEverything();
  return requirePhonePlugin('InstallApk').install({ path, expectedVersion });
}

/** Opens the page or file of a release outside the app. */
export async function openUpdateUrl(address: string): Promise<void> {
  const addresses = updateUrlVariants(address);
  if (isPhoneShellApp())
    for (const url of addresses) {
      try {
        await requirePhonePlugin('InstallApk').openUrl({ url });
        return;
      } catch {
        // The next form of the address.
      }
    }
  if (addresses[0]) window.open(addresses[0], '_blank', 'noopener,noreferrer');
}
