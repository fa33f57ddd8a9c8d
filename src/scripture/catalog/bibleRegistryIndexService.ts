// One small record tells screens at once which Bibles there are. It lies in memory, in the settings store, which can
// be read before the first paint, and in `book.db`, which outlives a cleared settings store.
import { inBackground, onAppEvent, storedValue, taskQueue } from '../../platform';
import {
  ensureSqliteStorageReady,
  invalidateModuleDbCachesForCode,
  sqliteGetAppMeta,
  sqliteRemoveAppMeta,
  sqliteSetAppMeta,
} from '../../storage';
import { invalidateRegisteredReferenceCache, listDeviceModules } from '../resources/deviceModules';
import { type ImportReports, readImportReports } from '../resources/importReports';
import {
  type BibleRegistrySnapshot,
  buildBibleRegistrySnapshot,
  installedBiblesOf,
  parseBibleRegistrySnapshot,
  withCurrentBuiltIns,
} from './bibleRegistrySnapshot';
import { dispatchHalvenmoorBibleCatalogUpdated } from './localBibleEngine';

const VERSION = 6;
const EARLIER_VERSIONS = [1, 2, 3, 4, 5];

const metaKey = (version: number) => `bible_registry_index:v${version}`;
const setting = (version: number) =>
  storedValue<BibleRegistrySnapshot | null>({
    key: `halvenmoor.bible_registry_index.v${version}`,
    fallback: null,
    read: parseBibleRegistrySnapshot,
    write: JSON.stringify,
  });
const stored = setting(VERSION);

function removeEarlierSettings(): void {
  for (const version of EARLIER_VERSIONS) setting(version).remove();
}

/** The databases can always tell again what a copy held. */
const withMetaCopy = <T>(task: () => Promise<T>): Promise<T | null> =>
  ensureSqliteStorageReady()
    .then(task)
    .catch((error) => {
      console.warn('[bible registry index] the copy in the database is out of reach', error);
      return null;
    });

let latest: BibleRegistrySnapshot | null = null;

/** What is known without a database; null when that is nothing. */
export function peekBibleRegistrySnapshot(): BibleRegistrySnapshot | null {
  if (!latest) {
    latest = stored.get();
    if (latest) removeEarlierSettings();
  }
  return latest && withCurrentBuiltIns(latest);
}

export const getInstantBibleRegistrySnapshot = (): BibleRegistrySnapshot =>
  peekBibleRegistrySnapshot() ?? { ...buildBibleRegistrySnapshot([], new Map()), updatedAt: 0 };

/** The same, else the copy in the database. Never rejects. */
export async function loadBibleRegistrySnapshot(): Promise<BibleRegistrySnapshot | null> {
  const known = peekBibleRegistrySnapshot();
  if (known) return known;
  const copy = parseBibleRegistrySnapshot((await withMetaCopy(() => sqliteGetAppMeta(metaKey(VERSION)))) ?? '');
  if (copy && !latest) {
    latest = copy;
    stored.set(copy);
  }
  removeEarlierSettings();
  return peekBibleRegistrySnapshot();
}

/** Holds at once; resolves when the database has it too. */
export async function persistBibleRegistrySnapshot(snapshot: BibleRegistrySnapshot): Promise<BibleRegistrySnapshot> {
  latest = snapshot;
  stored.set(snapshot);
  removeEarlierSettings();
  await withMetaCopy(() => sqliteSetAppMeta(metaKey(VERSION), JSON.stringify(snapshot)));
  return snapshot;
}

const oneAtATime = taskQueue();

/** Forgets every copy: the next refresh builds it anew. */
export const invalidateBibleRegistryIndex = (): Promise<void> =>
  oneAtATime(async () => {
    for (const version of [VERSION, ...EARLIER_VERSIONS])
      await withMetaCopy(() => sqliteRemoveAppMeta(metaKey(version)));
    latest = null;
    stored.remove();
    removeEarlierSettings();
  });

/** Notes that a Bible of the module registry was installed or removed, without asking the other modules. */
export const patchBibleRegistryCatalogInstall = (code: string, installed: boolean): Promise<BibleRegistrySnapshot> =>
  oneAtATime(async () => {
    const snapshot = (await loadBibleRegistrySnapshot()) ?? getInstantBibleRegistrySnapshot();
    const others = snapshot.installedCatalogCodes.filter((other) => other !== code.trim());
    const installedCatalogCodes = [...others, installed ? code.trim() : ''].filter(Boolean).sort();
    return persistBibleRegistrySnapshot({ ...snapshot, updatedAt: Date.now(), installedCatalogCodes });
  });

interface RefreshOptions {
  /** Asks every module's database anew, not what is remembered of it, and stores what it finds. */
  force?: boolean;
  /** False: a snapshot that was built before is taken unchecked. */
  incremental?: boolean;
}

let waiting: { options: Required<RefreshOptions>; run: Promise<BibleRegistrySnapshot> } | undefined;

/**
 * Asks the databases, and announces "halvenmoor-bible-catalog-updated" when they hold other Bibles than was known.
 * Whoever calls while a run is busy shares the next one, which sees what was just changed and is as thorough as the
 * most demanding of them wants it.
 */
export function refreshBibleRegistryIndex({
  force = false,
  incremental = true,
}: RefreshOptions = {}): Promise<BibleRegistrySnapshot> {
  const options = { force, incremental };
  waiting ??= {
    options,
    run: oneAtATime(async () => {
      waiting = undefined;
      const before = getInstantBibleRegistrySnapshot();
      const held = latest;
      const snapshot = await refresh(options);
      if (latest !== held && biblesOf(snapshot) !== biblesOf(before)) dispatchHalvenmoorBibleCatalogUpdated();
      return snapshot;
    }),
  };
  waiting.options.force ||= force;
  waiting.options.incremental ||= incremental;
  return waiting.run;
}

const biblesOf = (snapshot: BibleRegistrySnapshot) => JSON.stringify(installedBiblesOf(snapshot));
const contentOf = ({ catalog, knownModuleIds, fingerprints, installedCatalogCodes }: BibleRegistrySnapshot) =>
  JSON.stringify([catalog, knownModuleIds, fingerprints, installedCatalogCodes]);

/** As last read. Only an import writes one, and it changes a row and forces a refresh. */
let reports: ImportReports | undefined;

async function refresh({ force, incremental }: RefreshOptions): Promise<BibleRegistrySnapshot> {
  const known = force ? null : await loadBibleRegistrySnapshot();
  if (known?.updatedAt && !incremental) return known;
  await ensureSqliteStorageReady();
  if (force) invalidateModuleDbCachesForCode();
  const before = latest;
  const readable = known ? installedBiblesOf(known).map(({ code }) => code) : [];
  const modules = await listDeviceModules({ readable });
  const isAsKnown = () =>
    known?.updatedAt && reports && contentOf(known) === contentOf(buildBibleRegistrySnapshot(modules, reports));
  if (known && latest === before && isAsKnown()) return known;
  reports = await readImportReports();
  // A Bible that was deleted meanwhile must not come back.
  if (latest !== before) return refresh({ force, incremental: true });
  return known && isAsKnown() ? known : persistBibleRegistrySnapshot(buildBibleRegistrySnapshot(modules, reports));
}

/** A forced refresh after a module was stored, changed or deleted. */
export function patchBibleRegistryIndexForModule(codeOrModuleId: string): Promise<BibleRegistrySnapshot> {
  invalidateRegisteredReferenceCache(codeOrModuleId.trim() || undefined);
  return refreshBibleRegistryIndex({ force: true });
}

type UpdateHandler = (snapshot: BibleRegistrySnapshot) => void;
let updateHandler: UpdateHandler | null = null;
let isListening = false;

/** The one screen that gets what `ensureBibleRegistryIndexListener` finds; null when it closes. */
export function setBibleRegistryIndexUpdateHandler(handler: UpdateHandler | null): void {
  updateHandler = handler;
}

/** From now on, every change of the Bibles rebuilds the snapshot. */
export function ensureBibleRegistryIndexListener(): void {
  if (isListening) return;
  isListening = true;
  const rebuild = () =>
    inBackground('bible registry index', async () => {
      const snapshot = await refreshBibleRegistryIndex({ force: true });
      updateHandler?.(snapshot);
    });
  onAppEvent('halvenmoor-bible-catalog-updated', rebuild);
  onAppEvent('kv-bible-catalog-changed', rebuild);
}
