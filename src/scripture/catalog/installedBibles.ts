// The one place that knows which Bibles this device can read. A small record tells it at once: it lies in memory, in the
// settings store, which can be read before the first paint, and in `book.db`, which outlives a cleared settings store.
import { announce, inBackground, onAppEvent, storedValue, taskQueue } from '../../platform';
import {
  ensureSqliteStorageReady,
  invalidateModuleDbCachesForCode,
  sqliteGetAppMeta,
  sqliteRemoveAppMeta,
  sqliteSetAppMeta,
} from '../../storage';
import { getInstantBundledCatalog } from '../bundles/coreBibles';
import { invalidateRegisteredReferenceCache, listDeviceModules } from '../resources/deviceModules';
import { type ImportReports, readImportReports } from '../resources/importReports';
import type { ReadVersionOption } from './installedBible';
import {
  type BibleRegistrySnapshot,
  buildBibleRegistrySnapshot,
  installedBiblesOf,
  parseBibleRegistrySnapshot,
  readableBiblesOf,
  withCurrentBuiltIns,
  writeBibleRegistrySnapshot,
} from './installedBiblesRecord';

/** The built-in Bibles, then the others. "halvenmoor-bible-catalog-updated" tells when there is another list to ask for. */
export const installedBibles = {
  /** As last known. The databases are asked behind it. */
  now(): ReadVersionOption[] {
    inBackground('installed Bibles', () => refreshBibleRegistryIndex());
    return readableBiblesOf(getInstantBibleRegistrySnapshot());
  },
  /** As the databases hold them; rejects when they can't be asked. */
  ready: async (): Promise<ReadVersionOption[]> => readableBiblesOf(await refreshBibleRegistryIndex()),
};

const VERSION = 6;
const EARLIER_VERSIONS = [1, 2, 3, 4, 5];

const metaKey = (version: number) => `bible_registry_index:v${version}`;
const setting = (version: number) =>
  storedValue<BibleRegistrySnapshot | null>({
    key: `halvenmoor.bible_registry_index.v${version}`,
    fallback: null,
    read: parseBibleRegistrySnapshot,
    write: writeBibleRegistrySnapshot,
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
      console.warn('[installed Bibles] the copy in the database is out of reach', error);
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
  await withMetaCopy(() => sqliteSetAppMeta(metaKey(VERSION), writeBibleRegistrySnapshot(snapshot)));
  return snapshot;
}

const oneAtATime = taskQueue();

/** Forgets every copy: the next refresh builds it anew. @public */
export const invalidateBibleRegistryIndex = (): Promise<void> =>
  oneAtATime(async () => {
    for (const version of [VERSION, ...EARLIER_VERSIONS])
      await withMetaCopy(() => sqliteRemoveAppMeta(metaKey(version)));
    latest = null;
    stored.remove();
    removeEarlierSettings();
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

/** A forced refresh after a module was stored, changed or deleted. @public */
export function patchBibleRegistryIndexForModule(codeOrModuleId: string): Promise<BibleRegistrySnapshot> {
  invalidateRegisteredReferenceCache(codeOrModuleId.trim() || undefined);
  return refreshBibleRegistryIndex({ force: true });
}

/** Tells the screens that a Bible was installed, changed or removed. */
export const dispatchHalvenmoorBibleCatalogUpdated = (): void => {
  if (typeof window !== 'undefined') announce('halvenmoor-bible-catalog-updated');
};

/** Has every list ask again after a Bible was added, changed or removed; without a code, after any may have been. */
export function dispatchBibleCatalogChanged(code?: string): void {
  invalidateRegisteredReferenceCache(code);
  // Begun at once, so that whoever hears of it waits for it.
  const refreshed = refreshBibleRegistryIndex();
  inBackground('installed Bibles', () => refreshed);
  announce('kv-bible-catalog-changed');
  dispatchHalvenmoorBibleCatalogUpdated();
}

/** Takes a deleted Bible out of the lists at once, before the databases are asked. */
export function forgetExtraCatalogEntry(givenCode: string): void {
  const code = givenCode.trim();
  const snapshot = getInstantBibleRegistrySnapshot();
  if (!installedBiblesOf(snapshot).some((bible) => bible.code === code)) return;
  const stored = persistBibleRegistrySnapshot({
    ...snapshot,
    catalog: snapshot.catalog.filter((bible) => bible.code !== code),
    installedCatalogCodes: snapshot.installedCatalogCodes.filter((other) => other !== code),
  });
  inBackground('installed Bibles', () => stored);
}

/** The same as one call, with the built-in Bibles alone when the databases can't be asked. @public */
export async function fetchLocalBibleCatalog({ skipBundledProbe = false } = {}) {
  const bibles = skipBundledProbe
    ? installedBibles.now()
    : await installedBibles.ready().catch(getInstantBundledCatalog);
  return bibles.map((bible) => ({ ...bible, available: true }));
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
    inBackground('installed Bibles', async () => {
      const snapshot = await refreshBibleRegistryIndex({ force: true });
      updateHandler?.(snapshot);
    });
  onAppEvent('halvenmoor-bible-catalog-updated', rebuild);
}
