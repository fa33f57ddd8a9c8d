import { runOnce, wait } from '../../platform';
import { ensureSqliteStorageReady, sqliteListResources } from '../../storage';
import { isWithheldBible } from '../bundles/coreBibles';
import type { ResourceKind } from '../bundles/resourceBundles';
import { isBibleTranslationReady } from '../catalog/bibleCatalog';
import { compareLabels } from '../catalog/languageNames';
import { BUILT_IN_BIBLE_CODES, type BuiltInBibleCode } from '../references';
import { type DeviceModule, listDeviceModules } from './deviceModules';

const RETRY_MS = 350;

/** Resolves when the databases can be asked; tries three times, so that a busy moment doesn't fail a search. */
export const ensureReferenceLibraryDbReady = runOnce(async () => {
  for (const attempt of [1, 2]) {
    try {
      return await ensureSqliteStorageReady();
    } catch (error) {
      console.warn('[reference library] the databases are not ready yet', error);
      await wait(RETRY_MS * attempt);
    }
  }
  return ensureSqliteStorageReady();
});

/** The user's own modules first. */
export const byOwnerAndName = (a: Pick<DeviceModule, 'isUserImport' | 'name'>, b: typeof a): number =>
  Number(b.isUserImport) - Number(a.isUserImport) || compareLabels(a.name, b.name);

/** What can be searched on this device; the user's own modules come first. */
export interface InstalledReferenceModules extends Record<ResourceKind, DeviceModule[]> {
  coreBibles: BuiltInBibleCode[];
  /** Every code of the registry, also of modules in no group. */
  installedCodes: string[];
}

async function listInstalledModules(): Promise<InstalledReferenceModules> {
  await ensureReferenceLibraryDbReady();
  const modules = (await listDeviceModules())
    .filter(({ isInstalled, trashedAt }) => isInstalled && trashedAt === undefined)
    .sort(byOwnerAndName);
  const ofKind = (kind: ResourceKind) => modules.filter((module) => module.kind === kind);
  const areReady = await Promise.all(BUILT_IN_BIBLE_CODES.map(isBibleTranslationReady));
  return {
    bible: ofKind('bible'),
    dictionary: ofKind('dictionary'),
    topical: ofKind('topical'),
    commentary: ofKind('commentary'),
    coreBibles: BUILT_IN_BIBLE_CODES.filter((code, index) => areReady[index] && !isWithheldBible(code)),
    installedCodes: [...new Set((await sqliteListResources()).flatMap(({ code }) => code.trim() || []))],
  };
}

/** A search and the suggestions after it ask within moments. */
const CACHE_MS = 5000;
let cache: { takenAt: number; modules: Promise<InstalledReferenceModules> } | undefined;

/** Call it after adding or removing a module. */
export function invalidateInstalledReferenceModulesCache(): void {
  cache = undefined;
}

export function getInstalledReferenceModules(): Promise<InstalledReferenceModules> {
  if (!cache || Date.now() - cache.takenAt >= CACHE_MS) {
    cache = { takenAt: Date.now(), modules: listInstalledModules() };
    cache.modules.catch(invalidateInstalledReferenceModulesCache);
  }
  return cache.modules;
}
