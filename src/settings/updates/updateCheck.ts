import {
  errorMessage,
  hasErrorCode,
  isCommandHostApp,
  isPlainObject,
  jsonReader,
  type StoredValue,
  storedValue,
} from '../../platform';
import { isAndroidShell, lookupMobileRelease } from './androidRelease';
import { desktopPlatform, findDesktopRelease } from './desktopRelease';
import { compareVersions } from './versions';

const KINDS = ['uptodate', 'available', 'unpublished', 'failed', 'unsupported'] as const;
const REASONS = ['offline', 'timeout', 'server'] as const;

export interface UpdateCheckResult {
  kind: (typeof KINDS)[number];
  /** The version that was running. */
  currentVersion: string;
  checkedAt: string;
  latestVersion?: string;
  notes?: string;
  downloadUrl?: string;
  reason?: (typeof REASONS)[number];
}

const DESKTOP_TIMEOUT_MS = 8000;

function readResult(value: unknown): UpdateCheckResult | undefined {
  if (!isPlainObject(value)) return undefined;
  const { currentVersion, checkedAt } = value;
  const kind = KINDS.find((known) => known === value.kind);
  if (!kind || typeof currentVersion !== 'string' || typeof checkedAt !== 'string') return undefined;
  if (Number.isNaN(Date.parse(checkedAt))) return undefined;
  const text = (name: string) => (typeof value[name] === 'string' ? value[name] : undefined);
  return {
    kind,
    currentVersion,
    checkedAt,
    latestVersion: text('latestVersion'),
    notes: text('notes'),
    downloadUrl: text('downloadUrl'),
    reason: REASONS.find((known) => known === value.reason),
  };
}

const lastCheck: StoredValue<UpdateCheckResult | null> = storedValue<UpdateCheckResult | null>({
  key: 'halvenmoor.app-update.last-check.v1',
  read: jsonReader(readResult),
  write: JSON.stringify,
  fallback: null,
});

/** What an earlier version found says nothing about this one. */
export function readLastUpdateCheck(currentVersion: string): UpdateCheckResult | null {
  const stored = lastCheck.get();
  return stored?.currentVersion === currentVersion ? stored : null;
}

function failureReason(error: unknown): UpdateCheckResult['reason'] {
  const { name } = error instanceof Error ? error : { name: '' };
  const message = errorMessage(error);
  if (/^(Timeout|Abort)Error$/.test(name) || /time(d)?\s*out|시간\s*초과/i.test(message)) return 'timeout';
  const isOffline = !navigator.onLine || error instanceof TypeError || hasErrorCode(error, 'NETWORK_UNAVAILABLE');
  return isOffline || /failed to fetch|fetch failed|network ?error|offline/i.test(message) ? 'offline' : 'server';
}

type Outcome = Omit<UpdateCheckResult, 'currentVersion' | 'checkedAt'>;

const compared = (current: string, latestVersion: string, notes: string, downloadUrl?: string): Outcome =>
  compareVersions(latestVersion, current) > 0
    ? { kind: 'available', latestVersion, notes, downloadUrl }
    : { kind: 'uptodate', latestVersion };

async function look(current: string): Promise<Outcome> {
  if (isCommandHostApp() && desktopPlatform()) {
    const release = await findDesktopRelease({ signal: AbortSignal.timeout(DESKTOP_TIMEOUT_MS) });
    if (!release) return { kind: 'unpublished' };
    return compared(current, release.version, release.notes, release.downloadUrl ?? undefined);
  }
  if (!isAndroidShell()) return { kind: 'unsupported' };
  const { availableVersion, releaseNotes, downloadUrl } = await lookupMobileRelease(current);
  return compared(current, availableVersion, releaseNotes, downloadUrl);
}

/** Never rejects: what went wrong is part of the result, which is kept. */
export async function checkForUpdates(currentVersion: string): Promise<UpdateCheckResult> {
  const checkedAt = new Date().toISOString();
  const outcome = await look(currentVersion).catch(
    (error): Outcome =>
      hasErrorCode(error, 'feed_not_found')
        ? { kind: 'unpublished' }
        : { kind: 'failed', reason: failureReason(error) },
  );
  const result = { ...outcome, currentVersion, checkedAt };
  lastCheck.set(result);
  return result;
}
