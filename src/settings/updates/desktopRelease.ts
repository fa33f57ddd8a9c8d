import { getLatestDesktopRelease } from '../../api';
import { type Cancelable, DOWNLOAD_PAGE, hasErrorCode, trimmedTextOf } from '../../platform';

const PLATFORMS = [
  ['windows', /windows/i],
  ['macos', /macintosh/i],
  ['linux', /linux|x11/i],
] as const;

export function desktopPlatform(userAgent = navigator.userAgent) {
  if (/android/i.test(userAgent)) return null;
  return PLATFORMS.find(([, mark]) => mark.test(userAgent))?.[0] ?? null;
}

export interface DesktopRelease {
  version: string;
  notes: string;
  downloadUrl: string | null;
}

/** The newest release for this desktop; null when the service has none. */
export async function findDesktopRelease(options: Cancelable = {}): Promise<DesktopRelease | null> {
  const platform = desktopPlatform();
  if (!platform) return null;
  try {
    const release = await getLatestDesktopRelease(platform, options);
    const version = trimmedTextOf(release.release_version);
    const downloadUrl = trimmedTextOf(release.download_url) || null;
    return version ? { version, notes: trimmedTextOf(release.notes), downloadUrl } : null;
  } catch (error) {
    if (hasErrorCode(error, 'RELEASE_NOT_FOUND')) return null;
    throw error;
  }
}

/** A page that may be opened for a release, else the maker's own; null when there is neither. */
export function downloadPageOf(address: string | null | undefined): string | null {
  for (const page of [address, DOWNLOAD_PAGE]) {
    const url = page && URL.canParse(page) ? new URL(page) : null;
    const isPlain = url && !url.username && !url.password && !/[?#]/.test(page ?? '');
    if (url?.protocol === 'https:' && isPlain) return url.href;
  }
  return null;
}
