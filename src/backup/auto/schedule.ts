// When a backup is due, and which old ones may go. Times are in milliseconds.
import { autoBackupTimeFromName } from '../../places';
import type { AutoBackupConfig, AutoBackupErrorCode, AutoBackupState } from './autoState';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const CHANGE_DELAY = 30 * MINUTE;
/** A stored time further ahead than this was made by a wrong clock. */
const CLOCK_SKEW = HOUR;
const LONGEST_RETRY = 6 * HOUR;
export const FIRST_RETRY = 5 * MINUTE;

/** Only the user can mend these, so trying again is no use. */
export const isBlocking = (code: AutoBackupErrorCode | null): boolean =>
  code === 'AUTO_WEBDAV_AUTH' || code === 'AUTO_KEY' || code === 'AUTO_DRIVE_AUTH';

const timeOf = (iso: string | null) => (iso ? Date.parse(iso) : 0);
const lastLook = (state: AutoBackupState) => Math.max(timeOf(state.lastSuccessAt), timeOf(state.lastCheckAt));

/** Null when nothing is planned. `followsChanges` is off on a metered connection. */
export function nextDueTime(config: AutoBackupConfig, state: AutoBackupState, followsChanges: boolean): number | null {
  if (!config.enabled || isBlocking(state.lastError)) return null;
  if (state.nextRetryAt) return timeOf(state.nextRetryAt);
  const interval = state.lastSkip === 'empty' ? CHANGE_DELAY : config.intervalHours * HOUR;
  const times = [
    lastLook(state) && lastLook(state) + interval,
    followsChanges && state.dirtyAt ? timeOf(state.dirtyAt) + CHANGE_DELAY : 0,
  ].filter(Boolean);
  return times.length ? Math.min(...times) : null;
}

export function isDue(now: number, config: AutoBackupConfig, state: AutoBackupState, followsChanges: boolean): boolean {
  const due = nextDueTime(config, state, followsChanges) ?? 0;
  if (state.nextRetryAt) return now >= due || due - now > Math.max(LONGEST_RETRY, config.intervalHours * HOUR);
  const latest = Math.max(lastLook(state), followsChanges ? timeOf(state.dirtyAt) : 0);
  return !lastLook(state) || now >= due || latest > now + CLOCK_SKEW;
}

export function retryDelay(code: AutoBackupErrorCode, failures: number, { intervalHours }: AutoBackupConfig): number {
  if (code === 'AUTO_BUSY') return FIRST_RETRY;
  if (['AUTO_TOO_LARGE', 'AUTO_DRIVE_QUOTA', 'AUTO_NO_SPACE'].includes(code)) return intervalHours * HOUR;
  return Math.min(LONGEST_RETRY, FIRST_RETRY * 2 ** (failures - 1));
}

const KEPT_PERIODS = [
  { length: DAY, count: 14 },
  { length: 7 * DAY, count: 8 },
];
const MOST_DELETIONS = 20;

interface Pruning {
  listed: readonly string[];
  ownNames: readonly string[];
  newName: string;
  recent: number;
  now: number;
}

/**
 * Oldest first. Days and weeks are fixed ones: counted back from now, no backup would ever grow old. Those without a
 * backup don't count, so that neither months away nor a clock a year ahead costs the older backups.
 */
export function selectAutoBackupsToPrune({ listed, ownNames, newName, recent, now }: Pruning): string[] {
  if (!listed.includes(newName)) return [];
  const own = ownNames.filter((name) => listed.includes(name)).sort();
  const kept = new Set([newName, ...own.slice(-recent)]);
  const dated: [number, string][] = [];
  for (const name of own) {
    const time = autoBackupTimeFromName(name);
    if (time === null || time > now + CLOCK_SKEW) kept.add(name);
    else dated.push([time, name]);
  }
  for (const { length, count } of KEPT_PERIODS) {
    const newest = new Map(dated.map(([time, name]) => [Math.floor(time / length), name]));
    for (const name of [...newest.values()].slice(-count)) kept.add(name);
  }
  return own.filter((name) => !kept.has(name)).slice(0, MOST_DELETIONS);
}
