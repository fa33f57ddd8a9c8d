import { freezeMobileSyncProbe, isDesktopSyncPlatform, probeMobileSyncSupport, RESET_MARKER_KEY } from '../../places';
import { getDeviceLabel, isPlainObject, parseJsonLoose, phonePlatform, wait, withTimeout } from '../../platform';
import { applyPendingSyncBeforeMount } from '../applyPendingSync';
import type { OnePassResetDeps } from './onePassResetDeps';
import { type OnePassResetFacts, planOnePassReset, RESET_LOCAL_KEYS } from './resetPlan';

export const RESET_STEP_TIMEOUT_MS = 5000;
const PROBE_TIMEOUT_MS = 3000;

const NOTICE_KEY = 'halvenmoor:onepass:reset-notice:v1';
const KEY_RESET_JOURNAL_KEY = 'halvenmoor:backup-key-reset:v1';
const NAS_CONFIG_KEY = 'halvenmoor:webdav:auto-backup:config:v1';
const PROGRESS_KEY = 'halvenmoor:onepass:reset-progress:v1';

export type ResetStep =
  'read' | 'notice' | 'sync-key' | 'local' | 'secure' | 'sync-store' | 'marker' | 'deadline' | 'unexpected';

export type OnePassResetOutcome =
  | { kind: 'done' | 'skipped' }
  | { kind: 'deferred'; step: 'key-reset' | 'sync-journal' }
  | { kind: 'failed'; step: ResetStep };

export class ResetStepFailed extends Error {
  override name = 'ResetStepFailed';
  constructor(
    readonly step: ResetStep,
    options?: ErrorOptions,
  ) {
    super(`The reset failed at "${step}"`, options);
  }
}

/** Runs one step; whatever goes wrong, also the time, is reported as that step's failure. */
export async function withStepTimeout<T>(step: ResetStep, ms: number, run: () => T | Promise<T>): Promise<T> {
  try {
    return await withTimeout(Promise.resolve(run()), ms);
  } catch (error) {
    throw error instanceof ResetStepFailed ? error : new ResetStepFailed(step, { cause: error });
  }
}

/** The check number of a key in the settings of the automatic backups. */
export function parseKeyFingerprint(text: string | null): string | null {
  const config = parseJsonLoose(text);
  const fingerprint = isPlainObject(config) ? config.keyFingerprint : null;
  return typeof fingerprint === 'string' && /^[\da-f]{8}$/.test(fingerprint) ? fingerprint : null;
}

type Call = <T>(step: ResetStep, run: () => T | Promise<T>) => Promise<T>;

async function readFacts({ storage, secure, keys, sync }: OnePassResetDeps, call: Call): Promise<OnePassResetFacts> {
  const has = (key: string) => storage.getItem(key) !== null;
  const orUnknown = (ask: () => Promise<boolean | null>) => call('read', ask).catch(() => null);
  return {
    presentKeys: await call('read', () => [...RESET_LOCAL_KEYS, NAS_CONFIG_KEY].filter(has)),
    syncJournal: await call('read', sync.hasJournal),
    dataKeyStoreAvailable: await call('read', keys.dataKeyStoreAvailable),
    deviceKeyFp: await call('read', keys.deviceKeyFp),
    syncKeyFp: await call('read', keys.syncKeyFp),
    hasNasPassword: await orUnknown(secure.hasNasPassword),
    hasDriveRefresh: await orUnknown(secure.hasDriveRefresh),
    marked: await call('read', () => has(RESET_MARKER_KEY)),
    keyResetJournal: await call('read', () => has(KEY_RESET_JOURNAL_KEY)),
  };
}

/** What an unfinished reset has done: the next start must not clear again what the user has set up since. */
interface Progress {
  finished: string[];
  syncKeyKept: boolean;
  /** The check number of the sync key that became this device's key. */
  adoptedKeyFp: string | null;
}

function readProgress(storage: OnePassResetDeps['storage']): Progress {
  const stored = parseJsonLoose(storage.getItem(PROGRESS_KEY));
  const { finished, syncKeyKept, adoptedKeyFp } = isPlainObject(stored) ? stored : {};
  return {
    finished: Array.isArray(finished) ? finished.map(String) : [],
    syncKeyKept: syncKeyKept === true,
    adoptedKeyFp: typeof adoptedKeyFp === 'string' ? adoptedKeyFp : null,
  };
}

async function reset(deps: OnePassResetDeps, progress: Progress, call: Call): Promise<OnePassResetOutcome> {
  const { storage, secure, keys, sync, driveSession } = deps;
  const facts = await readFacts(deps, call);
  const plan = planOnePassReset(facts);
  if (plan.kind === 'skip-done') return { kind: 'skipped' };
  if (plan.kind === 'defer') return { kind: 'deferred', step: plan.deferReason };

  const clearsSyncKey = plan.syncKey === 'clear' || plan.syncKey === 'adopt-then-clear';
  const write = (key: string, value: object) => storage.setItem(key, JSON.stringify({ v: 1, ...value }));
  async function once(name: string, step: ResetStep, run: () => unknown): Promise<void> {
    if (progress.finished.includes(name)) return;
    await call(step, run);
    progress.finished.push(name);
  }

  await once('notice', 'notice', () => plan.showNotice && write(NOTICE_KEY, { at: deps.now() }));
  await once('adopt-key', 'sync-key', async () => {
    progress.syncKeyKept = plan.syncKey === 'keep';
    if (plan.syncKey !== 'adopt-then-clear') return;
    if ((await keys.adoptSyncKey()) !== true) throw new ResetStepFailed('sync-key');
    progress.adoptedKeyFp = facts.syncKeyFp;
  });
  await once('clear-key', 'sync-key', () => clearsSyncKey && keys.clearSyncKey());
  await once('local', 'local', () => {
    for (const key of RESET_LOCAL_KEYS) storage.removeItem(key);
    const keyFingerprint =
      progress.adoptedKeyFp ?? parseKeyFingerprint(storage.getItem(NAS_CONFIG_KEY)) ?? facts.deviceKeyFp;
    if (keyFingerprint) storage.setItem(NAS_CONFIG_KEY, JSON.stringify({ keyFingerprint }));
    else storage.removeItem(NAS_CONFIG_KEY);
  });
  await once('nas-password', 'secure', () => plan.clearNasSecret && secure.clearNasPassword());
  await once('nas-account', 'secure', () => plan.clearNasSecret && secure.clearNasAccount());
  await once('drive', 'secure', () => plan.clearDriveSecret && secure.clearDriveRefresh());
  await once('sync-store', 'sync-store', sync.clearMetaObjectsStaging);
  try {
    driveSession.reset();
  } catch {
    // It ends with the page anyway.
  }
  const { syncKeyKept } = progress;
  await call('marker', () => write(RESET_MARKER_KEY, { doneAt: deps.now(), appVersion: deps.appVersion, syncKeyKept }));
  return { kind: 'done' };
}

function saveProgress(storage: OnePassResetDeps['storage'], progress: Progress): void {
  if (progress.finished.length === 0) return;
  try {
    storage.setItem(PROGRESS_KEY, JSON.stringify(progress));
  } catch (error) {
    console.warn('[one-pass reset]', error);
  }
}

/** Once on each device: clears how earlier releases backed up and synced, so that both start from one set-up. */
export async function OnePassResetCheck(bundle?: OnePassResetDeps): Promise<OnePassResetOutcome> {
  let isLate = false;
  const timer = new AbortController();
  try {
    // Every later start is done with one look.
    if (!bundle && localStorage.getItem(RESET_MARKER_KEY) !== null) return { kind: 'skipped' };
    const deps = bundle ?? (await import('./onePassResetDeps')).createOnePassResetDeps();
    const { storage, timeoutMs = RESET_STEP_TIMEOUT_MS } = deps;
    const progress = readProgress(storage);
    const run = reset(deps, progress, (step, task) => {
      if (isLate) throw new ResetStepFailed('deadline');
      return withStepTimeout(step, timeoutMs, task);
    });
    const deadline = wait(timeoutMs * 3, timer).then(() => {
      isLate = true;
      throw new ResetStepFailed('deadline');
    });
    // After the deadline a step may still end; then it counts as done.
    const saveOnFailure = () => saveProgress(storage, progress);
    run.catch(saveOnFailure);
    deadline.catch(() => isLate && saveOnFailure());
    const outcome = await Promise.race([run, deadline]);
    if (outcome.kind === 'done') storage.removeItem(PROGRESS_KEY);
    return outcome;
  } catch (error) {
    return { kind: 'failed', step: error instanceof ResetStepFailed ? error.step : 'unexpected' };
  } finally {
    timer.abort();
  }
}

/** On Android phones: applies what was fetched from other devices, and asks whether the phone can keep the sync key. */
export async function MobileBootProbe(): Promise<void> {
  await applyPendingSyncBeforeMount({ deviceLabel: getDeviceLabel(), rebaseHashesFromLocal: true }).catch(() => {});
  const giveUp = wait(PROBE_TIMEOUT_MS).then(freezeMobileSyncProbe);
  await Promise.race([probeMobileSyncSupport(), giveUp]);
}

/** What must be settled before the first screen may show the user's data. None of it can stop the start. */
export async function runStartupChecks(): Promise<void> {
  if (isDesktopSyncPlatform()) {
    await applyPendingSyncBeforeMount({ deviceLabel: getDeviceLabel() }).catch(() => {});
  } else if (phonePlatform() === 'android') await MobileBootProbe();
  await OnePassResetCheck();
}
