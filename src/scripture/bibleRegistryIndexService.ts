import { inBackground, isPlainObject, jsonReader, onAppEvent, storedValue, taskQueue } from '../platform';
import { ensureSqliteStorageReady, isUntitledUserImportResource } from '../storage';
import { getInstantBundledCatalog } from './coreBibles';
import { type DeviceModule, invalidateRegisteredReferenceCache, listDeviceModules } from './deviceModules';
import {
  dispatchHalvenmoorBibleCatalogUpdated,
  type LocalBibleCatalogEntry,
  localKvSourceFile,
} from './localBibleEngine';

/** A module that the user manages. */
export interface BibleRegistryEntry {
  moduleId: string;
  code: string;
  title: string;
  language: string;
  category: string;
  importedAt: number;
  verseCount: number;
  installed: boolean;
  trashed: boolean;
  trashedAt?: number;
  fileName: string | null;
}

/** What the databases held when they were last asked. */
export interface BibleRegistrySnapshot {
  /** 0 before they were asked for the first time. */
  updatedAt: number;
  /** The built-in Bibles, then the installed ones. */
  catalog: readonly LocalBibleCatalogEntry[];
  /** The newest first. */
  registryActive: readonly BibleRegistryEntry[];
  registryTrash: readonly BibleRegistryEntry[];
}

/** What takes longer to read than the first screen can wait is left to the refresh. */
const MOST_STORED_BIBLES = 40;
const KEY = 'halvenmoor.bible_registry_index';

/** Kept without the built-in Bibles, whose titles follow the language. */
const stored = storedValue<BibleRegistrySnapshot | null>({
  key: `${KEY}.v6`,
  legacyKeys: [5, 4, 3, 2, 1].map((version) => `${KEY}.v${version}`),
  fallback: null,
  read: jsonReader((value) => {
    if (!isPlainObject(value) || (value.version !== 4 && value.version !== 5) || !Array.isArray(value.catalog)) return;
    const catalog = value.catalog.filter((entry) => entry?.source === 'user-module' && entry.available !== false);
    if (catalog.length > MOST_STORED_BIBLES) return;
    const listOf = (list: unknown) => (Array.isArray(list) ? list : []);
    return {
      updatedAt: Number(value.updatedAt) || 0,
      catalog,
      registryActive: listOf(value.registryActive),
      registryTrash: listOf(value.registryTrash),
    };
  }),
  write: (snapshot) => JSON.stringify({ version: 5, ...snapshot }),
});

/** Holds also where the settings store refuses the snapshot. */
let latest: BibleRegistrySnapshot | undefined;

/** What is known without a database; null when that is nothing. */
export function peekBibleRegistrySnapshot(): BibleRegistrySnapshot | null {
  const known = latest ?? stored.get();
  return known && { ...known, catalog: [...getInstantBundledCatalog(), ...known.catalog] };
}

export const getInstantBibleRegistrySnapshot = (): BibleRegistrySnapshot =>
  peekBibleRegistrySnapshot() ?? {
    updatedAt: 0,
    catalog: getInstantBundledCatalog(),
    registryActive: [],
    registryTrash: [],
  };

export function persistBibleRegistrySnapshot(snapshot: BibleRegistrySnapshot): void {
  latest = { ...snapshot, catalog: snapshot.catalog.filter(({ source }) => source === 'user-module') };
  stored.set(latest);
}

const oneAtATime = taskQueue();
let next: Promise<BibleRegistrySnapshot> | undefined;

/**
 * Asks the databases, and announces "halvenmoor-bible-catalog-updated" when they hold other Bibles than was known.
 * Whoever calls while a run is busy shares the next one, which sees what was just changed.
 */
export function refreshBibleRegistryIndex(): Promise<BibleRegistrySnapshot> {
  next ??= oneAtATime(async () => {
    next = undefined;
    await ensureSqliteStorageReady();
    let modules: DeviceModule[];
    let before: typeof latest;
    do {
      before = latest;
      modules = await listDeviceModules();
      // A Bible that was deleted meanwhile must not come back.
    } while (latest !== before);
    const known = JSON.stringify(getInstantBibleRegistrySnapshot().catalog);
    persistBibleRegistrySnapshot(snapshotOf(modules));
    const found = getInstantBibleRegistrySnapshot();
    if (JSON.stringify(found.catalog) !== known) dispatchHalvenmoorBibleCatalogUpdated();
    return found;
  });
  return next;
}

/** The same after a module was stored, changed or deleted. */
export function patchBibleRegistryIndexForModule(code: string): Promise<BibleRegistrySnapshot> {
  invalidateRegisteredReferenceCache(code.trim() || undefined);
  return refreshBibleRegistryIndex();
}

function snapshotOf(modules: readonly DeviceModule[]): BibleRegistrySnapshot {
  const managed = modules.filter(({ moduleId }) => moduleId).map(toRegistryEntry);
  const since = ({ trashedAt, importedAt }: BibleRegistryEntry) => trashedAt ?? importedAt;
  const newestFirst = managed.sort((a, b) => since(b) - since(a));
  return {
    updatedAt: Date.now(),
    catalog: modules.filter(isReadableBible).map(({ code, name, language }) => toLocalEntry(code, name, language)),
    registryActive: newestFirst.filter(({ trashed }) => !trashed),
    registryTrash: newestFirst.filter(({ trashed }) => trashed),
  };
}

const isReadableBible = ({ code, name, kind, isInstalled, trashedAt }: DeviceModule) =>
  kind === 'bible' && isInstalled && trashedAt === undefined && !isUntitledUserImportResource({ code, title: name });

export const toLocalEntry = (code: string, title: string, language: string): LocalBibleCatalogEntry => ({
  id: code,
  code,
  title,
  language,
  source: 'user-module',
  available: true,
  sourceFile: localKvSourceFile(code),
  kvCode: code,
});

const toRegistryEntry = ({ name, isInstalled, trashedAt, ...module }: DeviceModule): BibleRegistryEntry => ({
  moduleId: module.moduleId,
  code: module.code,
  title: name,
  language: module.language,
  category: module.category,
  importedAt: module.importedAt,
  verseCount: module.verseCount,
  installed: isInstalled,
  trashed: trashedAt !== undefined,
  trashedAt,
  fileName: module.fileName,
});

let stopUpdates: (() => void) | undefined;

/** Follows every change of the Bibles for one screen, until it hands in null or another one takes over. */
export function setBibleRegistryIndexUpdateHandler(handler: ((snapshot: BibleRegistrySnapshot) => void) | null): void {
  stopUpdates?.();
  stopUpdates = undefined;
  if (!handler) return;
  let isStopped = false;
  const refresh = () =>
    inBackground('bible registry index', async () => {
      const snapshot = await refreshBibleRegistryIndex();
      if (!isStopped) handler(snapshot);
    });
  const stops = [
    onAppEvent('halvenmoor-bible-catalog-updated', refresh),
    onAppEvent('kv-bible-catalog-changed', refresh),
  ];
  stopUpdates = () => {
    isStopped = true;
    for (const stop of stops) stop();
  };
}
