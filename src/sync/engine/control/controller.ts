import { SyncError } from '../../../places';
import type { EditLease } from '../../lease';
import { deriveSyncKeys, type SyncKeys } from '../../space';
import { hasGivenUp, losesContent } from '../versions/apply';
import { downloadSyncGeneration } from '../versions/download';
import { publishSyncGeneration } from '../versions/publish';
import { opensSpace } from '../versions/spaceRecord';
import { isChangedSince, metaOf, type SyncMeta } from '../versions/syncStore';
import { compareSyncBinding, folderOfBinding, placeOfBinding, syncBindingKey } from './binding';
import type { SyncDeps } from './deps';
import { localCopyOperations } from './localCopies';
import type { SyncController } from './operations';
import { type SyncFacts, statusOf } from './phase';
import { createSyncScheduler, type Direction, type SyncFailure } from './scheduler';
import { setupOperations } from './setup';
import { INITIAL_SYNC_STATUS, type SyncConnection, type SyncStatus } from './status';

const { phase: _phase, error: _error, ...START } = INITIAL_SYNC_STATUS;
const INITIAL_FACTS: SyncFacts = {
  ...START,
  isSupported: true,
  isOn: false,
  hasKey: false,
  isConnected: false,
  isSignedIn: false,
  isOnline: true,
  mayPublish: false,
  isChecked: false,
  isCompared: false,
  running: null,
  failures: { upload: null, download: null },
  applyFailure: null,
};

interface Standing {
  meta: SyncMeta;
  keys: SyncKeys;
  connection: SyncConnection;
}

export function createSyncController(deps: SyncDeps): SyncController {
  const { store, server, lease, snapshot, now } = deps;

  let facts = INITIAL_FACTS;
  let status = statusOf(facts);
  const listeners = new Set<(status: SyncStatus) => void>();
  let key: string | null = null;
  /** The account has gone over to another space. */
  let isElsewhere = false;
  /** Counts the stored changes, so that one during an upload isn't taken for uploaded. */
  let changes = 0;
  /** Changes were compared with the base, and are real. */
  let isProven = false;
  let downloadsPaused = false;
  let isWatching = false;
  let lastLease = lease.status();
  /** Aborted when what runs is no longer wanted. */
  let work = new AbortController();

  function update(change: Partial<SyncFacts> = {}): void {
    facts = {
      ...facts,
      ...change,
      isSupported: deps.supported(),
      isSignedIn: deps.isSignedIn(),
      isOnline: deps.isOnline(),
      mayPublish: ['mine', 'free'].includes(lease.status()),
    };
    const next = statusOf(facts);
    if (JSON.stringify(next) === JSON.stringify(status)) return;
    status = next;
    for (const listener of [...listeners]) {
      try {
        listener(status);
      } catch (error) {
        console.warn('[device sync]', error);
      }
    }
  }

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

  /** Older records don't say where the space lies; then the first place of that kind is it. */
  async function boundMeta(meta: SyncMeta, connection: SyncConnection, binding: string): Promise<SyncMeta> {
    if (meta.collectionUrl || meta.provider !== connection.kind) return meta;
    const bound = { ...meta, collectionUrl: binding };
    await store.change({ meta: bound });
    return bound;
  }

  /**
   * The user's server may have another name by now, or the folder another place. What lies there is the same space when it
   * opens with the key and holds the newest version. Fails while nobody can tell.
   */
  async function holdsSpace(connection: SyncConnection, keys: SyncKeys): Promise<boolean> {
    if (!deps.isSignedIn() || !deps.isOnline()) throw new SyncError('SYNC_SERVICE_UNAVAILABLE');
    const provider = deps.createProvider(connection);
    const file = await provider.getSpaceFile(keys.spaceId);
    if (!file || !(await opensSpace(keys, file))) return false;
    const { space_id: spaceId, manifest_name: newest } = await server.fetchSyncLease();
    return spaceId !== keys.spaceId || !newest || provider.manifestExists(spaceId, newest);
  }

  /** What a job needs; null while something is missing, which the status then tells. */
  async function resolve(): Promise<Standing | null> {
    let meta = await store.getMeta();
    const isOn = deps.supported() && meta?.enabled === true;
    if (isOn && !key) key = await deps.keys.load().catch(() => null);
    let home = meta?.collectionUrl ?? (meta ? `${meta.provider}:` : '');
    let connection: SyncConnection | null = null;
    let failure: unknown = null;
    try {
      connection = isOn ? await deps.connection(placeOfBinding(home)) : null;
    } catch (error) {
      // Google can't be asked yet, as after every start. Sync is on all the same, and goes on with the sign-in.
      failure = error;
    }
    const binding = connection && syncBindingKey(connection);
    if (meta && connection && binding) {
      meta = await boundMeta(meta, connection, binding);
      home = meta.collectionUrl ?? home;
    }
    let bindingMismatch = binding && home ? compareSyncBinding(home, binding) : null;
    if (meta && key && connection && binding && bindingMismatch === 'other-folder')
      try {
        if (await holdsSpace(connection, await deriveSyncKeys(key, meta.spaceId))) {
          const { spaceId } = meta;
          await store.change({ meta: metaOf(spaceId, () => ({ collectionUrl: binding })) });
          meta = { ...meta, collectionUrl: binding };
          home = binding;
          bindingMismatch = null;
        }
      } catch (error) {
        failure = error;
        bindingMismatch = null;
      }
    deps.keepFolder(isOn ? folderOfBinding(home) : null);
    update({
      isOn,
      hasKey: Boolean(key && meta?.spaceId) && !isElsewhere,
      isConnected: binding !== null || failure !== null,
      bindingMismatch,
      place: home ? placeOfBinding(home) : null,
      spaceId: meta?.spaceId ?? null,
      baseGeneration: meta?.baseGeneration ?? 0,
      lastUploadAt: meta?.lastUploadAt ?? null,
      lastDownloadAt: meta?.lastDownloadAt ?? null,
    });
    if (failure) throw failure;
    if (!isOn || !meta || !key || !connection || !binding) return null;
    if (bindingMismatch) throw new SyncError('SYNC_FOLDER_CHANGED');
    return { meta, connection, keys: await deriveSyncKeys(key, meta.spaceId) };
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
    const standing = await resolve();
    if (!standing || (await store.getStaging())) return;
    if (lease.status() !== 'mine') {
      if (facts.localDirty) await proveChanges(standing.meta);
      if (facts.localDirty && lease.status() === 'free') await lease.acquire();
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
      now,
      onLease: noteLease,
    });
    if (outcome.kind === 'skipped') return;
    setDirty(changes !== seen);
    isProven = false;
    await resolve();
  }

  async function download(): Promise<void> {
    const { signal } = work;
    const standing = await resolve();
    if (!standing) return;
    const { meta, keys, connection } = standing;
    const record = await server.fetchSyncLease();
    noteLease(record);
    isElsewhere = record.space_id !== null && record.space_id !== meta.spaceId && !meta.replaceSpacePending;
    update({ isChecked: true, hasKey: !isElsewhere });
    if (isElsewhere || meta.replaceSpacePending) return;
    if (record.published_generation < meta.baseGeneration) throw new SyncError('SYNC_SERVER_BEHIND');
    if (!record.space_id) return;
    const staged = await store.getStaging();
    if (![meta.baseManifestDigest, staged?.manifestDigest].includes(record.manifest_digest)) {
      update({ running: 'download' });
      const { read: readLocal, validate: validateEntry } = snapshot;
      const provider = deps.createProvider(connection);
      await downloadSyncGeneration({ keys, provider, store, readLocal, validateEntry, now, signal }, record);
      await resolve();
    }
    await readStaged();
  }

  function onEnd(direction: Direction, failure: SyncFailure | null): void {
    const told = failure && !work.signal.aborted ? { ...failure, at: now() } : null;
    update({ running: null, failures: { ...facts.failures, [direction]: told } });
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
      } else if (lastLease === 'free' && facts.localDirty) scheduler.requestUpload();
    });
    deps.onLocalWrite(() => {
      changes++;
      if (!facts.isOn) return;
      if (!facts.localDirty) setDirty(true);
      scheduler.noteLocalChange();
    });
    deps.onVisibility((isVisible) => {
      if (isVisible) scheduler.requestDownload();
      else if (facts.localDirty) scheduler.requestUpload();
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
    await resolve().catch((error) => error instanceof SyncError || console.warn('[device sync]', error));
    await readStaged();
    if (!facts.isOn) return;
    watch();
    scheduler.start();
  }

  /** Also while a failure has put the next try off: the user may have mended what was wrong. */
  async function runNow(): Promise<void> {
    scheduler.requestDownload();
    scheduler.requestUpload({ skipWaits: true });
    await scheduler.runDue();
  }

  async function begin({ skipInitialRequests = false } = {}): Promise<void> {
    const meta = facts.isOn && (await store.getMeta());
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
    getStatus: () => status,
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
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
      key = null;
      update({ hasKey: false });
    },
    invalidateKeyCache() {
      key = null;
    },

    async willConflict() {
      const hashes = (await store.getMeta())?.baseEntryHashes ?? {};
      const [local, staging] = [await snapshot.read(), await store.getStaging()];
      const conflictPending =
        staging !== null && local.some(isChangedSince(hashes)) && (await losesContent(snapshot, staging, local));
      update({ conflictPending });
      return conflictPending;
    },
    async markApplyAndReload() {
      await hold();
      const staging = await store.getStaging();
      if (!staging) {
        await go();
        return false;
      }
      try {
        const meta = await store.getMeta();
        await store.change({
          staging: { ...staging, approved: true },
          // The user's own wish is a new try.
          ...(meta && hasGivenUp(meta, staging) && { meta: { ...meta, applyFailures: null } }),
        });
        await deps.saveEverything();
      } catch (error) {
        await store.change({ staging });
        await go();
        throw error;
      }
      deps.reload();
      return true;
    },

    closeArmed: () =>
      facts.isOn &&
      facts.hasKey &&
      facts.isConnected &&
      facts.localDirty &&
      facts.mayPublish &&
      facts.readyGeneration === null &&
      deps.isSignedIn() &&
      deps.isOnline(),
    async publishForClose() {
      await scheduler.idle();
      if (!facts.localDirty) return;
      scheduler.requestUpload({ skipWaits: true });
      await scheduler.runDue();
    },

    ...setupOperations(deps, {
      async change(run) {
        await hold();
        try {
          await run();
          isElsewhere = false;
          key = null;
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
    ...localCopyOperations(deps, { hold, go }),
  };
}
