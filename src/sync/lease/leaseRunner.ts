import { editLeaseTexts } from '../../i18n';
import {
  fillTextPlaceholders,
  getDeviceLabel,
  inBackground,
  onAppEvent,
  phonePlatform,
  pickTexts,
  showConfirmDialog,
} from '../../platform';
import { onLocalWrite } from '../../storage';
import {
  acquire,
  checkOnStartup,
  type EditLeaseStatus,
  getState,
  HEARTBEAT_INTERVAL_MS,
  hasWaitingChanges,
  isHeldElsewhere,
  setLeaseParticipation,
  setReadOnlyAdvised,
  startHeartbeat,
  subscribe,
} from './editLease';
import { type EditLease, isAbandoned } from './leaseRecord';

const PHONE_OFFLINE_RETRY_MS = 30_000;

/** Until the user names them, all computers have one name: then it must not read as if this one were meant. */
export function leaseHolderLabel(lease: EditLease | null | undefined): string {
  const label = lease?.holder_label?.trim();
  const other = pickTexts(editLeaseTexts).holderFallback;
  if (!label) return other;
  return label === getDeviceLabel() ? `${other} (${label})` : label;
}

export function leaseTitle(lease: EditLease | undefined): string {
  const t = pickTexts(editLeaseTexts);
  return fillTextPlaceholders(isAbandoned(lease) ? t.dialogTitleLeft : t.dialogTitle, {
    holder: leaseHolderLabel(lease),
  });
}

/** Whole minutes since the holder was last heard of, by the service's clock; null when nobody knows. */
export function minutesSinceHeartbeat({ heartbeat_at, server_time }: EditLease): number | null {
  const heard = Date.parse(heartbeat_at ?? '');
  if (Number.isNaN(heard)) return null;
  const asked = Date.parse(server_time ?? '');
  return Math.max(0, Math.floor(((Number.isNaN(asked) ? Date.now() : asked) - heard) / 60_000));
}

/**
 * Makes this the editing device. Changes that wait on the other one are passed over only when the user agrees; with
 * `asks` nothing happens without a yes.
 */
export async function takeOverEditLease({ asks = false } = {}): Promise<'cancelled' | 'done' | 'failed'> {
  const { lease } = getState();
  const t = pickTexts(editLeaseTexts);
  const agrees =
    (!lease?.dirty && !asks) ||
    (await showConfirmDialog({
      title: leaseTitle(lease),
      message: lease?.dirty ? t.takeoverDirtyConfirm : t.takeoverConfirm,
      confirmLabel: t.takeoverDirtyConfirmOk,
      cancelLabel: t.takeoverDirtyConfirmCancel,
    }));
  if (!agrees) return 'cancelled';
  if ((await acquire('takeover')) !== 'mine') return 'failed';
  startHeartbeat();
  return 'done';
}

/**
 * A desktop asks for the lease at once and after each sign-in. Later it tries again when the network was away, and
 * when the lease became free while changes wait.
 */
function runOnDesktop(onHeldElsewhere: () => void): () => void {
  let isStopped = false;
  let isBusy = false;
  let shownEpoch: number | undefined;

  async function take(isQuiet: boolean) {
    if (isBusy) return;
    isBusy = true;
    try {
      let status = await checkOnStartup();
      if (!isStopped && (status === 'free' || status === 'mine'))
        status = await acquire('normal', { respectParticipation: true });
      if (isStopped) return;
      if (status === 'mine') startHeartbeat();
      const epoch = getState().lease?.epoch;
      if (!isHeldElsewhere() || epoch === shownEpoch) return;
      shownEpoch = epoch;
      // Nobody who is typing wants a window in front.
      if (isQuiet) setReadOnlyAdvised(true);
      else onHeldElsewhere();
    } finally {
      isBusy = false;
    }
  }
  const takeFreeLease = () => {
    const { status, lease } = getState();
    if (status === 'free' && hasWaitingChanges() && !isAbandoned(lease)) inBackground('edit lease', () => take(true));
  };
  const tryAgain = () => {
    if (getState().status === 'offline') inBackground('edit lease', () => take(true));
  };

  inBackground('edit lease', () => take(false));
  const stops = [
    onAppEvent('vellicord-session-changed', () => inBackground('edit lease', () => take(false))),
    onAppEvent('halvenmoor-local-data-changed', () => queueMicrotask(takeFreeLease)),
    subscribe(takeFreeLease),
  ];
  const timer = setInterval(tryAgain, HEARTBEAT_INTERVAL_MS);
  window.addEventListener('online', tryAgain);
  return () => {
    isStopped = true;
    clearInterval(timer);
    window.removeEventListener('online', tryAgain);
    for (const stop of stops) stop();
  };
}

interface PhoneLease {
  checkOnStartup(): Promise<EditLeaseStatus>;
  acquire(): Promise<EditLeaseStatus>;
  status(): EditLeaseStatus;
  epoch(): number | null;
  holderDirty(): boolean;
  askTakeover(holderDirty: boolean): Promise<boolean>;
  takeover(): Promise<'done' | 'failed'>;
  onAcquired(): void;
  now(): number;
}

/** A phone is often only read: it asks for the lease at the first change. */
export function createPhoneLeaseRunner(lease: PhoneLease) {
  let askedEpoch: number | null | undefined;
  let isBusy = false;
  let triedAt = Number.NEGATIVE_INFINITY;

  async function reactToEdit(): Promise<void> {
    const status = lease.status();
    if (status === 'offline') {
      if (lease.now() - triedAt < PHONE_OFFLINE_RETRY_MS) return;
      triedAt = lease.now();
    }
    if (['free', 'unknown', 'offline'].includes(status) && (await lease.acquire()) === 'mine')
      return lease.onAcquired();
    if (lease.status() !== 'other' || lease.epoch() === askedEpoch) return;
    askedEpoch = lease.epoch();
    if ((await lease.askTakeover(lease.holderDirty())) && (await lease.takeover()) === 'done') lease.onAcquired();
  }

  return {
    start: () => lease.checkOnStartup(),
    async onLocalEdit(): Promise<void> {
      if (isBusy) return;
      isBusy = true;
      await reactToEdit().finally(() => {
        isBusy = false;
      });
    },
  };
}

function askOnPhone(holderDirty: boolean): Promise<boolean> {
  const t = pickTexts(editLeaseTexts);
  const values = { holder: leaseHolderLabel(getState().lease) };
  const body = fillTextPlaceholders(t.mobileTakeoverBody, values);
  return showConfirmDialog({
    title: fillTextPlaceholders(t.dialogTitle, values),
    message: holderDirty ? `${body}\n${t.mobileTakeoverDirtyNote}` : body,
    confirmLabel: t.mobileTakeoverOk,
    cancelLabel: t.mobileTakeoverCancel,
  });
}

function runOnPhone(): () => void {
  const runner = createPhoneLeaseRunner({
    checkOnStartup,
    acquire: () => acquire('normal', { respectParticipation: true }),
    status: () => getState().status,
    epoch: () => getState().lease?.epoch ?? null,
    holderDirty: () => getState().lease?.dirty ?? false,
    askTakeover: askOnPhone,
    takeover: async () => ((await acquire('takeover')) === 'mine' ? 'done' : 'failed'),
    onAcquired: startHeartbeat,
    now: Date.now,
  });
  const start = () => inBackground('edit lease', runner.start);
  start();
  const stops = [
    onLocalWrite(() => inBackground('edit lease', runner.onLocalEdit)),
    onAppEvent('vellicord-session-changed', start),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Takes part in who edits while device sync is on. Tells when another device does, once for each holder. */
export function runEditLease(participates: boolean, onHeldElsewhere: () => void): () => void {
  inBackground('edit lease', () => setLeaseParticipation(participates));
  if (!participates) return () => {};
  return phonePlatform() === 'android' ? runOnPhone() : runOnDesktop(onHeldElsewhere);
}
