import { SyncError } from '../../../places';
import type { EditLease } from '../../lease';
import { downloadSyncGeneration } from '../versions/download';
import { publishSyncGeneration } from '../versions/publish';
import { isChangedSince, type SyncMeta } from '../versions/syncStore';
import { applyOperations } from './applying';
import type { SyncDeps } from './deps';
import { localCopyOperations } from './localCopies';
import type { SyncController } from './operations';
import { createSyncScheduler, type Direction, type SyncFailure } from './scheduler';
import { setupOperations } from './setup';
import { Situation } from './situation';
import { findStanding } from './standing';

export function createSyncController(deps: SyncDeps): SyncController {
  const { store, server, lease, snapshot, now } = deps;
  const situation = new Situation(deps);
  const update = situation.update.bind(situation);
  const standingNow = () => findStanding(deps, situation);

  /** Counts the stored changes, so that one during an upload isn't taken for uploaded. */
  let changes = 0;
  /** Changes were compared with the base, and are real. */
  let isProven = false;
  /** Nothing of the newest version was missing in the space, or it was sent again. */
  let isSpaceWhole = false;
  let downloadsPaused = false;
  let isWatching = false;
  let lastLease = lease.status();
  /** What a download that failed has fetched already. */
  const received = new Map<string, Uint8Array>();
  /** Aborted when what runs is no longer wanted. */
  let work = new AbortController();

  function setDirty(localDirty: boolean): void {
    isProven &&= localDirty;
    lease.markDirty(localDirty);
    update({ localDirty });
  }

  async function readStaged(): Promise<void> {
    const staging = await store.getStaging();
    const waits = staging && !staging.restoreLocalCopy ? staging : null;
    update({
      readyGeneration: waits?.generation ?? null,
      readyFromLabel: waits?.fromLabel ?? null,
      ...(!waits && { applyFailure: null, conflictPending: false }),
    });
  }

  /** Whoever hears of the lease tells the lease's own module. */
  function noteLease(record: EditLease): void {
    lease.applyFromSync(record);
    update({ serverGeneration: record.published_generation });
  }

  /** Compares with the base: some writes change nothing. */
  async function proveChanges(meta: SyncMeta): Promise<void> {
    if (isProven) return;
    const seen = changes;
    const hasChanged = (await snapshot.read()).some(isChangedSince(meta.baseEntryHashes));
    if (!hasChanged && seen !== changes) return;
    setDirty(hasChanged);
    isProven = hasChanged;
  }

  async function upload(): Promise<void> {
    const standing = await standingNow();
    if (!standing || (await store.getStaging())) return;
    if (lease.status() !== 'mine') {
      if (situation.facts.localDirty) await proveChanges(standing.meta);
      if (situation.facts.localDirty && lease.status() === 'free') await lease.acquire();
      if (lease.status() !== 'mine') return;
    }
    update({ running: 'upload' });
    const seen = changes;
    const outcome = await publishSyncGeneration({
      keys: standing.keys,
      store,
      provider: deps.createProvider(standing.connection),
      server,
      epoch: lease.epoch(),
      readSnapshot: snapshot.read,
      device: { label: deps.deviceLabel().slice(0, 80), platform: deps.platform() },
      appVersion: deps.appVersion,
      mendsSpace: !isSpaceWhole,
      now,
      onLease: noteLease,
    });
    if (outcome.kind === 'skipped') return;
    isSpaceWhole = true;
    setDirty(changes !== seen);
    isProven = false;
    await standingNow();
  }

  async function download(): Promise<void> {
    const { signal } = work;
    const standing = await standingNow();
    if (!standing) return;
    const { meta, keys, connection } = standing;
    const record = await server.fetchSyncLease();
    noteLease(record);
    situation.isElsewhere = record.space_id !== null && record.space_id !== meta.spaceId && !meta.replaceSpacePending;
    update({ isChecked: true, hasKey: !situation.isElsewhere });
    if (situation.isElsewhere || meta.replaceSpacePending) return;
    if (record.published_generation < meta.baseGeneration) throw new SyncError('SYNC_SERVER_BEHIND');
    if (!record.space_id) return;
    const staged = await store.getStaging();
    if (![meta.baseManifestDigest, staged?.manifestDigest].includes(record.manifest_digest)) {
      update({ running: 'download' });
      const { read: readLocal, validate: validateEntry, join } = snapshot;
      const provider = deps.createProvider(connection);
      const context = { keys, provider, store, readLocal, validateEntry, join, now, received, signal };
      const { kind } = await downloadSyncGeneration(context, record);
      const after = await standingNow();
      if (kind === 'same' && after) {
        // What differed from the former base may be what this version holds.
        isProven = false;
        await proveChanges(after.meta);
      }
    }
    await readStaged();
  }

  function onEnd(direction: Direction, failure: SyncFailure | null): void {
    const told = failure && !work.signal.aborted ? { ...failure, at: now() } : null;
    update({ running: null, failures: { ...situation.facts.failures, [direction]: told } });
  }

  const scheduler = createSyncScheduler(
    deps.clock,
    {
      upload,
      download,
      onEnd,
      canRun: () => deps.isSignedIn() && deps.isOnline(),
      canPollDownload: () => !downloadsPaused && deps.isVisible() && lease.status() !== 'mine',
      canScan: () => lease.status() === 'mine',
    },
    deps.timing,
  );

  function requestBoth(): void {
    scheduler.requestDownload();
    scheduler.requestUpload();
  }

  function watch(): void {
    if (isWatching) return;
    isWatching = true;
    lease.subscribe(() => {
      const before = lastLease;
      lastLease = lease.status();
      update();
      if (before === lastLease) return;
      if (lastLease === 'mine') {
        if (!downloadsPaused) scheduler.requestDownload();
        scheduler.requestUpload();
      } else if (lastLease === 'free' && situation.facts.localDirty) scheduler.requestUpload();
    });
    deps.onLocalWrite(() => {
      changes++;
      if (!situation.facts.isOn) return;
      if (!situation.facts.localDirty) setDirty(true);
      scheduler.noteLocalChange();
    });
    deps.onVisibility((isVisible) => {
      if (isVisible) scheduler.requestDownload();
      else if (situation.facts.localDirty) scheduler.requestUpload();
    });
    deps.onCircumstances(() => {
      update({ isChecked: false });
      requestBoth();
    });
  }

  /** Lets what runs end without effect, and nothing new begin. */
  async function hold(): Promise<void> {
    work.abort();
    scheduler.stop();
    await scheduler.idle();
  }

  /** Runs from now on, if sync is on. */
  async function go(): Promise<void> {
    work = new AbortController();
    // What is wrong now may be right at the first job, which tells it if not.
    await standingNow().catch((error) => error instanceof SyncError || console.warn('[device sync]', error));
    await readStaged();
    if (!situation.facts.isOn) return;
    watch();
    scheduler.start();
  }

  /** Also while a failure has put the next try off: the user may have mended what was wrong. */
  async function runNow(): Promise<void> {
    isSpaceWhole = false;
    scheduler.requestDownload();
    scheduler.requestUpload({ skipWaits: true });
    await scheduler.runDue();
  }

  async function begin({ skipInitialRequests = false } = {}): Promise<void> {
    const meta = situation.facts.isOn && (await store.getMeta());
    if (!meta) return;
    await proveChanges(meta);
    update({ isCompared: true });
    if (!skipInitialRequests) await runNow();
  }

  async function start({ skipInitialRequests = false } = {}): Promise<void> {
    const outcome = deps.startOutcome();
    if (outcome.kind === 'failed') update({ applyFailure: { cls: 'stop', code: outcome.code, at: now() } });
    await go();
    await begin({ skipInitialRequests });
  }

  return {
    getStatus: () => situation.status,
    subscribe: situation.subscribe.bind(situation),
    isSupported: deps.supported,
    start,
    pauseDownloads() {
      downloadsPaused = true;
    },
    resumeDownloads() {
      downloadsPaused = false;
    },
    async uploadNow() {
      scheduler.requestUpload();
      await scheduler.runDue();
    },
    async downloadNow() {
      scheduler.requestDownload();
      await scheduler.runDue();
    },
    syncNow: () => (scheduler.isStarted() ? runNow() : start()),
    whenIdle: scheduler.idle,

    async disableSync() {
      work.abort();
      scheduler.stop();
      const meta = await store.getMeta();
      if (meta) await store.change({ meta: (current) => ({ ...(current ?? meta), enabled: false }) });
      deps.keepFolder(null);
      update({ isOn: false });
    },
    async forgetKey() {
      work.abort();
      scheduler.stop();
      await deps.keys.clear();
      situation.key = null;
      update({ hasKey: false });
    },
    invalidateKeyCache() {
      situation.key = null;
    },

    closeArmed() {
      const { isOn, hasKey, isConnected, localDirty, mayPublish, readyGeneration } = situation.facts;
      const isReady = isOn && hasKey && isConnected && localDirty && mayPublish && readyGeneration === null;
      return isReady && deps.isSignedIn() && deps.isOnline();
    },
    async publishForClose() {
      await scheduler.idle();
      if (!situation.facts.localDirty) return;
      scheduler.requestUpload({ skipWaits: true });
      await scheduler.runDue();
    },

    ...setupOperations(deps, {
      async change(run) {
        await hold();
        try {
          await run();
          situation.isElsewhere = false;
          situation.key = null;
          update({
            failures: { upload: null, download: null },
            applyFailure: null,
            isChecked: false,
            isCompared: false,
          });
        } finally {
          await go();
        }
        await begin();
      },
    }),
    ...applyOperations(deps, situation, { hold, go }),
    ...localCopyOperations(deps, { hold, go }),
  };
}
