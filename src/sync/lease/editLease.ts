import { hasVellicordSession, vellicordAuthedJson } from '../../api';
import { detectPlatform, getDeviceLabel, holdCloseFor, onAppEvent, storedValue } from '../../platform';
import { type EditLease, isAbandoned, isLeaseSessionError, parseEditLease, readLeaseError } from './leaseRecord';

export const HEARTBEAT_INTERVAL_MS = 60_000;
export const LEASE_RELEASE_TIMEOUT_MS = 3000;

export type EditLeaseStatus =
  /** Nothing was asked yet. */
  'unknown' | 'mine' | 'other' | 'free' | 'signed-out' | 'offline' | 'not-participating';

export interface EditLeaseState {
  status: EditLeaseStatus;
  /** The user chose only to read while another device edits. */
  readOnlyAdvised: boolean;
  /** Who has just taken the lease away, until the user was told. */
  lostNotice: EditLease | null;
  /** As it was last heard of. */
  lease?: EditLease;
}

const INITIAL: EditLeaseState = { status: 'unknown', readOnlyAdvised: false, lostNotice: null };
const lastRole = storedValue({ key: 'halvenmoor.sync.lastRole', read: (text) => text, fallback: '' });

let state = INITIAL;
let participates = true;
let isHeartbeatWanted = false;
let isDirty = false;
let heartbeat: ReturnType<typeof setInterval> | undefined;
let listens = false;
const listeners = new Set<() => void>();

export const getState = (): EditLeaseState => state;

/** Another device edits, or left changes that nobody can fetch yet. */
export const isHeldElsewhere = ({ status, lease } = state): boolean =>
  status === 'other' || (status === 'free' && isAbandoned(lease));

export function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function setEditLeaseState(change: Partial<EditLeaseState>): void {
  state = { ...state, ...change };
  if (change.status && ['mine', 'other', 'free'].includes(change.status)) lastRole.set(change.status);
  for (const listener of [...listeners]) {
    try {
      listener();
    } catch (error) {
      console.warn('[edit lease]', error);
    }
  }
}

/** However it comes out that another device took over, the user is told. */
function applyLeaseRecord(lease: EditLease): void {
  const status = !lease.held ? 'free' : lease.mine ? 'mine' : 'other';
  const isLost = state.status === 'mine' && status === 'other';
  setEditLeaseState({ status, lease, ...(isLost && { lostNotice: lease }) });
}

function applyLeaseError(error: unknown): void {
  clearInterval(heartbeat);
  if (isLeaseSessionError(error)) setEditLeaseState({ status: 'signed-out', lease: undefined });
  else setEditLeaseState({ status: 'offline' });
}

const post = (name: string, body: object, signal?: AbortSignal) =>
  vellicordAuthedJson(`sync/lease/${name}`, { method: 'POST', body: JSON.stringify(body), signal });

function leaseOf(answer: unknown): EditLease {
  const lease = parseEditLease(answer);
  if (!lease) throw new Error('The service did not answer with a lease');
  return lease;
}

const fetchLease = async () => leaseOf(await vellicordAuthedJson('sync/lease'));

function installLeaseListeners(): void {
  if (listens) return;
  listens = true;
  onAppEvent('vellicord-session-changed', async () => {
    if (!participates) return;
    const wasMine = state.status === 'mine';
    if ((await checkOnStartup()) === 'mine' && wasMine && isHeartbeatWanted) startHeartbeat();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) clearInterval(heartbeat);
    else if (isHeartbeatWanted && state.status === 'mine') {
      startHeartbeat();
      void sendLeaseHeartbeat();
    }
  });
  // Else another device would have to wait until the lease runs out.
  holdCloseFor({ isWaiting: () => state.status === 'mine', finish: leaveEditLease });
}

interface AcquireOptions {
  /** Does nothing while this device takes no part, and gives back what it won meanwhile. */
  respectParticipation?: boolean;
}

/**
 * Asks for the lease. "normal" leaves it where another device has it, or had it when it ran out with changes that
 * nobody can fetch yet: the user is asked before those are passed over.
 */
export async function acquire(
  mode: 'normal' | 'takeover' = 'normal',
  { respectParticipation = false }: AcquireOptions = {},
): Promise<EditLeaseStatus> {
  installLeaseListeners();
  const isOut = () => respectParticipation && !participates;
  if (isOut()) return state.status;
  if (!hasVellicordSession()) {
    setEditLeaseState({ status: 'signed-out', lease: undefined });
    return state.status;
  }
  const ask = async (current: EditLease): Promise<EditLease> => {
    if (mode === 'normal' && isAbandoned(current)) return current;
    const answer = leaseOf(
      await post('acquire', {
        mode,
        expected_epoch: current.epoch,
        label: getDeviceLabel(),
        platform: detectPlatform(),
      }),
    );
    return answer.held && !answer.mine ? answer : { ...answer, held: true, mine: true };
  };
  try {
    const lease = await ask(state.lease ?? (await fetchLease())).catch((error) => {
      const { code, lease: current } = readLeaseError(error);
      if (code === 'LEASE_EPOCH_MISMATCH' && mode === 'normal' && current) return ask(current);
      throw error;
    });
    if (isOut()) {
      if (lease.held && lease.mine) await giveBack(lease);
      return state.status;
    }
    applyLeaseRecord(lease);
    if (isHeartbeatWanted) startHeartbeat();
    if (isDirty) void sendLeaseHeartbeat();
  } catch (error) {
    if (isOut()) return state.status;
    const { code, lease } = readLeaseError(error);
    if (code !== 'LEASE_HELD' && code !== 'LEASE_EPOCH_MISMATCH') applyLeaseError(error);
    else if (lease) applyLeaseRecord(lease);
    else setEditLeaseState({ status: 'other' });
  }
  return state.status;
}

/** Tells the service that this device still edits, and whether it has changes that nobody can fetch yet. */
export async function sendLeaseHeartbeat({ signal }: { signal?: AbortSignal } = {}): Promise<void> {
  const { status, lease } = state;
  if (status !== 'mine' || !lease) return;
  try {
    const answer = parseEditLease(await post('heartbeat', { epoch: lease.epoch, dirty: isDirty }, signal));
    if (answer && state.status === 'mine') applyLeaseRecord(answer);
  } catch (error) {
    if (state.status !== 'mine') return;
    const { code, lease: told } = readLeaseError(error);
    if (code === 'LEASE_LOST') {
      clearInterval(heartbeat);
      const current = told ?? (await fetchLease().catch(() => null));
      applyLeaseRecord(current ?? { ...lease, held: true, mine: false, holder_label: null });
    } else if (code === 'LEASE_EPOCH_MISMATCH' && told) applyLeaseRecord(told);
    else if (isLeaseSessionError(error)) applyLeaseError(error);
  }
}

/** Keeps the lease while this device has it and its window is seen. */
export function startHeartbeat(): void {
  installLeaseListeners();
  isHeartbeatWanted = true;
  clearInterval(heartbeat);
  if (state.status === 'mine' && !document.hidden)
    heartbeat = setInterval(() => void sendLeaseHeartbeat(), HEARTBEAT_INTERVAL_MS);
}

export function stopHeartbeat(): void {
  isHeartbeatWanted = false;
  clearInterval(heartbeat);
}

async function check(): Promise<EditLeaseStatus> {
  if (!participates) return state.status;
  if (!hasVellicordSession()) {
    clearInterval(heartbeat);
    setEditLeaseState({ status: 'signed-out', lease: undefined });
    return state.status;
  }
  try {
    const lease = await fetchLease();
    if (participates) applyLeaseRecord(lease);
  } catch (error) {
    if (participates) applyLeaseError(error);
  }
  return state.status;
}

let running: { check: Promise<EditLeaseStatus>; isFresh: boolean } | null = null;
let queued: Promise<EditLeaseStatus> | null = null;

/** Asks how the lease stands. Callers of one turn share a request, and all that come while it runs share the next. */
export function checkOnStartup(): Promise<EditLeaseStatus> {
  installLeaseListeners();
  if (running?.isFresh) return running.check;
  if (running) {
    queued ??= running.check.then(() => {
      queued = null;
      return checkOnStartup();
    });
    return queued;
  }
  const started = { check: check(), isFresh: true };
  running = started;
  queueMicrotask(() => {
    started.isFresh = false;
  });
  const end = () => {
    if (running === started) running = null;
  };
  started.check = started.check.finally(end);
  return started.check;
}

const giveBack = ({ epoch }: EditLease) =>
  post('release', { epoch }, AbortSignal.timeout(LEASE_RELEASE_TIMEOUT_MS)).catch(() => {});

/** Lets another device edit. Call it when everything is published; else say so with `markDirty` and a heartbeat. */
export async function release(): Promise<void> {
  const { lease, status } = state;
  stopHeartbeat();
  isDirty = false;
  if (status !== 'mine' || !lease) return;
  await giveBack(lease);
  if (state.lease === lease)
    setEditLeaseState({ status: 'free', lease: { ...lease, held: false, mine: false, dirty: false } });
}

/** Another device may edit now; where changes still wait here, it is warned of them instead. */
export async function leaveEditLease(): Promise<void> {
  if (isDirty) await sendLeaseHeartbeat({ signal: AbortSignal.timeout(LEASE_RELEASE_TIMEOUT_MS) });
  else await release();
}

/** Follows whether device sync is on. */
export async function setLeaseParticipation(on: boolean): Promise<void> {
  participates = on;
  if (on) return;
  stopHeartbeat();
  await release();
  if (!participates) setEditLeaseState({ status: 'not-participating', lease: undefined, lostNotice: null });
}

/** Whether this device has changes that nobody can fetch yet. */
export const hasWaitingChanges = (): boolean => isDirty;

/**
 * Whether this device has changes that nobody can fetch yet. The service hears of it at once: this window may be closed
 * before the next heartbeat, and the others would be warned of changes that they have, or not of those they lack.
 */
export function markDirty(flag = true): void {
  isDirty = Boolean(flag);
  if (state.lease?.dirty !== isDirty) void sendLeaseHeartbeat();
}

/** Whoever fetched a lease record hands it on, so that a free lease or a new holder is noticed. */
export function applyLeaseFromSync(value: unknown): void {
  const lease = parseEditLease(value);
  if (lease && participates) applyLeaseRecord(lease);
}

export function setReadOnlyAdvised(flag: boolean): void {
  if (state.readOnlyAdvised !== Boolean(flag)) setEditLeaseState({ readOnlyAdvised: Boolean(flag) });
}

export function dismissLostNotice(): void {
  if (state.lostNotice) setEditLeaseState({ lostNotice: null });
}

/** What the sync engine needs of the lease. */
export interface SyncLeaseAdapter {
  status(): EditLeaseStatus;
  /** 0 when no lease is known. */
  epoch(): number;
  acquire(): Promise<EditLeaseStatus>;
  subscribe(listener: () => void): () => void;
  markDirty(flag?: boolean): void;
  applyFromSync(lease: unknown): void;
}

export const createSyncLeaseAdapter = (): SyncLeaseAdapter => ({
  // What another device left unsent bars this one from publishing, though nobody holds the lease any more.
  status: () => (isHeldElsewhere() ? 'other' : state.status),
  epoch: () => state.lease?.epoch ?? 0,
  acquire: () => acquire('normal'),
  subscribe,
  markDirty,
  applyFromSync: applyLeaseFromSync,
});

/** @public */
export function resetEditLeaseState(): void {
  stopHeartbeat();
  state = INITIAL;
  isDirty = false;
  participates = true;
  running = null;
  queued = null;
}
