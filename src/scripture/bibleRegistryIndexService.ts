import { isPlainObject, jsonReader, storedValue, taskQueue } from '../platform';
import { ensureSqliteStorageReady } from '../storage';
import { type DeviceModule, listDeviceModules } from './deviceModules';
import { type LocalBibleCatalogEntry, localKvSourceFile } from './localBibleEngine';

/** What takes longer to read than the first screen can wait is left to the refresh. */
const MOST_STORED_BIBLES = 40;
const KEY = 'halvenmoor.bible_registry_index';

/** The installed Bibles, remembered so that lists are there before a database is open. */
const stored = storedValue<readonly LocalBibleCatalogEntry[]>({
  key: `${KEY}.v6`,
  legacyKeys: [5, 4, 3, 2, 1].map((version) => `${KEY}.v${version}`),
  fallback: [],
  read: jsonReader((value) => {
    if (!isPlainObject(value) || (value.version !== 4 && value.version !== 5) || !Array.isArray(value.catalog)) return;
    // Other releases also keep the built-in Bibles here, under titles of the language at that time.
    const own = value.catalog.filter((entry) => entry?.source === 'user-module' && entry.available !== false);
    return own.length > MOST_STORED_BIBLES ? undefined : own;
  }),
  write: (catalog) => JSON.stringify({ version: 5, updatedAt: Date.now(), catalog }),
});

/** Holds also where the settings store refuses the list. */
let latest: readonly LocalBibleCatalogEntry[] | undefined;

/** The Bibles that were installed when the databases were last asked. */
export const peekBibleRegistryIndex = (): readonly LocalBibleCatalogEntry[] => latest ?? stored.get();

const oneAtATime = taskQueue();
let next: Promise<readonly LocalBibleCatalogEntry[]> | undefined;

/** Asks the databases. Whoever calls while a run is busy shares the next one, which sees what was just changed. */
export function refreshBibleRegistryIndex(): Promise<readonly LocalBibleCatalogEntry[]> {
  next ??= oneAtATime(async () => {
    next = undefined;
    await ensureSqliteStorageReady();
    latest = (await listDeviceModules()).filter(isReadableBible).map(toCatalogEntry);
    stored.set(latest);
    return latest;
  });
  return next;
}

const isReadableBible = ({ kind, isInstalled, trashedAt }: DeviceModule) =>
  kind === 'bible' && isInstalled && trashedAt === undefined;

const toCatalogEntry = ({ code, name, language }: DeviceModule): LocalBibleCatalogEntry => ({
  id: code,
  code,
  title: name,
  language,
  source: 'user-module',
  available: true,
  sourceFile: localKvSourceFile(code),
  kvCode: code,
});
