// The phase is worked out from what is known, so it can't say "synced" while something waits or has failed.
import type { Direction, SyncFailure } from './scheduler';
import type { SyncPhase, SyncStatus } from './status';

type Failure = SyncFailure & { at: string };

export interface SyncFacts extends Omit<SyncStatus, 'phase' | 'error'> {
  isSupported: boolean;
  isOn: boolean;
  /** There is a key, and it belongs to the account's space. */
  hasKey: boolean;
  isConnected: boolean;
  isSignedIn: boolean;
  isOnline: boolean;
  /** This device has the edit lease, or nobody has it. */
  mayPublish: boolean;
  /** The service was asked since the last sign-in. */
  isChecked: boolean;
  /** This device's data was compared with its last version, so `localDirty` can be trusted. */
  isCompared: boolean;
  running: Direction | null;
  failures: Record<Direction, Failure | null>;
  /** The version that waits could not be applied at this start. */
  applyFailure: Failure | null;
}

function phaseOf(facts: SyncFacts, failure: Failure | null): SyncPhase {
  if (!facts.isSupported) return 'unsupported';
  if (!facts.isOn) return 'off';
  if (!facts.hasKey) return 'needs-key';
  if (facts.bindingMismatch) return 'error';
  // Drive doesn't even tell whose it is to somebody who isn't signed in.
  if (!facts.isConnected && facts.isSignedIn && facts.isOnline) return 'needs-webdav';
  if (facts.running) return facts.running === 'upload' ? 'uploading' : 'downloading';
  if (facts.applyFailure) return 'error';
  if (facts.readyGeneration !== null) return 'apply-ready';
  if (!facts.isSignedIn) return 'signed-out';
  if (!facts.isOnline) return 'offline';
  if (failure?.cls === 'auth') return 'needs-webdav';
  if (failure?.cls === 'stop' && failure.code !== 'SYNC_LEASE_LOST') return 'error';
  if (failure?.cls === 'retry') return facts.failures.upload ? 'pending' : 'retrying';
  if (facts.localDirty) return facts.mayPublish ? 'pending' : 'read-only';
  return facts.isChecked && facts.isCompared ? 'idle' : 'downloading';
}

const ORDER = ['stop', 'auth', 'retry', 'refresh'];

/** The one that says most about what to do. */
const worst = ({ upload, download }: SyncFacts['failures']): Failure | null =>
  [upload, download]
    .filter((failure) => failure !== null)
    .sort((a, b) => ORDER.indexOf(a.cls) - ORDER.indexOf(b.cls))[0] ?? null;

export function syncStatusOf(facts: SyncFacts): SyncStatus {
  const failure = facts.applyFailure ?? worst(facts.failures);
  const phase = phaseOf(facts, failure);
  // Where a newer version has come, what failed before it is over.
  const isTold = failure !== null && failure.cls !== 'refresh' && facts.isOn && phase !== 'apply-ready';
  const {
    isSupported,
    isOn,
    hasKey,
    isConnected,
    isSignedIn,
    isOnline,
    mayPublish,
    isChecked,
    isCompared,
    running,
    failures,
    applyFailure,
    ...status
  } = facts;
  const error = isTold ? { code: failure.code, at: failure.at } : null;
  return {
    ...status,
    phase,
    error: facts.bindingMismatch && isOn ? { code: 'SYNC_FOLDER_CHANGED', at: error?.at ?? '' } : error,
  };
}
