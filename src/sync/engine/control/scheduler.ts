// Decides when the next upload or download runs. One job runs at a time.

import { SyncError, type SyncErrorCode } from '../../../places';
import { hasErrorCode, isFullDisk } from '../../../platform';

export interface SyncClock {
  now(): number;
  setTimer(run: () => void, ms: number): unknown;
  clearTimer(timer: unknown): void;
}

export const SYNC_TIMING = {
  /** An upload waits until nothing has changed for so long… */
  quietMs: 5000,
  /** …but not longer than this after the first change. */
  maxWaitMs: 30_000,
  minPublishGapMs: 15_000,
  pollDownloadMs: 60_000,
  /** How often to look whether the space still holds the newest version. */
  scanMs: 300_000,
  backoffBaseMs: 30_000,
  backoffMaxMs: 600_000,
};
export type SyncTiming = typeof SYNC_TIMING;

export type Direction = 'upload' | 'download';

export interface SyncFailure {
  /** "refresh": another version was first. "auth" and "stop" wait for the user. */
  cls: 'retry' | 'auth' | 'refresh' | 'stop';
  code: SyncErrorCode;
}

const CLASSES: Partial<Record<SyncErrorCode, SyncFailure['cls']>> = {
  SYNC_PROVIDER_UNAVAILABLE: 'retry',
  SYNC_PROVIDER_CERTIFICATE: 'retry',
  SYNC_FOLDER_MISSING: 'retry',
  SYNC_SERVICE_UNAVAILABLE: 'retry',
  SYNC_PROVIDER_AUTH: 'auth',
  SYNC_GENERATION_MISMATCH: 'refresh',
};

export const syncBackoffDelay = (failures: number, { backoffBaseMs, backoffMaxMs }: SyncTiming): number =>
  Math.min(backoffBaseMs * 2 ** Math.min(Math.max(failures, 0), 20), backoffMaxMs);

const NETWORK_REASONS = ['host-not-found', 'certificate', 'timeout', 'unknown'];
const isSyncNetworkError = (error: unknown): boolean =>
  error instanceof Error &&
  (error.name === 'WebDavNetworkError' ||
    (error instanceof TypeError && 'reason' in error && NETWORK_REASONS.includes(String(error.reason))));

/** The sign-in ended during the job: it goes on with the next one. */
const isSessionError = (error: unknown) =>
  hasErrorCode(error, 'SESSION_CHANGED', 'AUTH_REQUIRED') ||
  (error instanceof Error && 'status' in error && error.status === 401);

export function classifySyncFailure(error: unknown): SyncFailure {
  if (error instanceof SyncError) return { cls: CLASSES[error.code] ?? 'stop', code: error.code };
  if (isFullDisk(error)) return { cls: 'retry', code: 'SYNC_STORAGE_FULL' };
  if (isSessionError(error)) return { cls: 'retry', code: 'SYNC_SERVICE_UNAVAILABLE' };
  return { cls: isSyncNetworkError(error) ? 'retry' : 'stop', code: 'SYNC_PROVIDER_UNAVAILABLE' };
}

export interface SchedulerJobs {
  upload(): Promise<void>;
  download(): Promise<void>;
  /** `null`: the job went well. */
  onEnd(direction: Direction, failure: SyncFailure | null): void;
  /** False while nobody is signed in or the network is gone: what is wanted waits. */
  canRun(): boolean;
  canPollDownload(): boolean;
  canScan(): boolean;
}

export function createSyncScheduler(clock: SyncClock, jobs: SchedulerJobs, timing: SyncTiming = SYNC_TIMING) {
  let isStarted = false;
  const timers: { due?: unknown; poll?: unknown; scan?: unknown } = {};
  const up = {
    isWanted: false,
    isUrgent: false,
    firstChange: 0,
    lastChange: 0,
    notBefore: 0,
    failures: 0,
    isStopped: false,
    /** It was stopped by a full place, which may have room again without a word to this device. */
    lacksRoom: false,
    endedAt: null as number | null,
  };
  const down = { dueAt: null as number | null, failures: 0, isStopped: false };
  let running: Promise<void> | null = null;

  function noteChange(isUrgent: boolean) {
    const now = clock.now();
    if (!up.isWanted) up.firstChange = now;
    up.isWanted = true;
    up.lastChange = now;
    up.isUrgent ||= isUrgent;
  }

  function uploadDue(): number | null {
    if (!up.isWanted || up.isStopped) return null;
    const wanted = up.isUrgent
      ? clock.now()
      : Math.min(up.lastChange + timing.quietMs, up.firstChange + timing.maxWaitMs);
    return Math.max(wanted, up.notBefore, up.endedAt === null ? 0 : up.endedAt + timing.minPublishGapMs);
  }

  function nextJob(): { direction: Direction; at: number } | null {
    if (!isStarted || !jobs.canRun()) return null;
    const upload = uploadDue();
    const download = down.isStopped ? null : down.dueAt;
    if (download !== null && (upload === null || download <= upload)) return { direction: 'download', at: download };
    return upload === null ? null : { direction: 'upload', at: upload };
  }

  function plan(): void {
    clock.clearTimer(timers.due);
    const job = nextJob();
    if (job) timers.due = clock.setTimer(() => void runDue(), Math.max(0, job.at - clock.now()));
  }

  async function upload(): Promise<void> {
    const { firstChange } = up;
    Object.assign(up, { isWanted: false, isUrgent: false });
    try {
      await jobs.upload();
      up.failures = 0;
      jobs.onEnd('upload', null);
    } catch (error) {
      const failure = classifySyncFailure(error);
      const now = clock.now();
      if (!up.isWanted) Object.assign(up, { isWanted: true, firstChange: firstChange || now, lastChange: now });
      if (failure.cls === 'retry') up.notBefore = now + syncBackoffDelay(up.failures++, timing);
      else if (failure.cls === 'refresh') {
        // A version that can't be fetched must not be asked for again and again.
        if (up.failures++) up.notBefore = now + syncBackoffDelay(up.failures - 2, timing);
        Object.assign(down, { dueAt: 0, isStopped: false });
      } else Object.assign(up, { isStopped: true, lacksRoom: failure.code === 'SYNC_PROVIDER_FULL' });
      if (failure.cls === 'stop') console.warn('[sync upload]', error);
      jobs.onEnd('upload', failure);
    } finally {
      up.endedAt = clock.now();
    }
  }

  async function download(): Promise<void> {
    down.dueAt = null;
    try {
      await jobs.download();
      down.failures = 0;
      jobs.onEnd('download', null);
    } catch (error) {
      const failure = classifySyncFailure(error);
      if (failure.cls === 'retry') down.dueAt = clock.now() + syncBackoffDelay(down.failures++, timing);
      else down.isStopped = true;
      if (failure.cls === 'stop') console.warn('[sync download]', error);
      jobs.onEnd('download', failure);
    }
  }

  async function loop(): Promise<void> {
    for (let job = nextJob(); job && job.at <= clock.now(); job = nextJob())
      await (job.direction === 'upload' ? upload() : download());
  }

  /** Runs every job that is due; callers at the same time share the run. */
  function runDue(): Promise<void> {
    running ??= loop().finally(() => {
      running = null;
      plan();
    });
    return running;
  }

  function every(name: 'poll' | 'scan', ms: number, run: () => void): void {
    timers[name] = clock.setTimer(() => {
      if (!isStarted) return;
      run();
      every(name, ms, run);
      plan();
    }, ms);
  }

  return {
    start(): void {
      if (isStarted) return;
      isStarted = true;
      every('poll', timing.pollDownloadMs, () => {
        if (!down.isStopped && jobs.canPollDownload()) down.dueAt = clock.now();
      });
      every('scan', timing.scanMs, () => {
        up.isStopped &&= !up.lacksRoom;
        if (!up.isStopped && jobs.canScan()) noteChange(true);
      });
      plan();
    },
    /** What is under way ends by itself: see `idle`. */
    stop(): void {
      isStarted = false;
      for (const timer of Object.values(timers)) clock.clearTimer(timer);
      Object.assign(up, { isWanted: false, isUrgent: false });
      down.dueAt = null;
    },
    isStarted: () => isStarted,
    noteLocalChange(): void {
      if (!isStarted) return;
      noteChange(false);
      plan();
    },
    /** At once, also after a failure that waits for the user. `skipWaits`: the user asks, or the app is about to end. */
    requestUpload({ skipWaits = false } = {}): void {
      if (!isStarted) return;
      up.isStopped = false;
      if (skipWaits) Object.assign(up, { notBefore: 0, endedAt: null });
      noteChange(true);
      plan();
    },
    requestDownload(): void {
      if (!isStarted) return;
      Object.assign(down, { isStopped: false, dueAt: clock.now() });
      plan();
    },
    runDue,
    idle: async (): Promise<void> => void (await running),
  };
}
