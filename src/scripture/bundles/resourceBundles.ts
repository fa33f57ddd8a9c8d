import type { DictionaryBundle } from '../../documents/cleanup';
import { inBackground, isPlainObject } from '../../platform';
import {
  invalidateModuleDbCachesForCode,
  moduleDbDelete,
  moduleDbHas,
  moduleDbHasBibleVerses,
  moduleDbListAllRawKeys,
  moduleDbPutBundle,
  moduleDbRebuildBibleBundleFromVerses,
  moduleDbReconcileBibleSearchIndex,
  sqliteGetResourceBundle,
  sqliteListInstalledResourceCodes,
} from '../../storage';
import { type BibleBundle, bundleHasVerseText } from '../references';
import { getRegistryModule } from '../registry/moduleRegistry';
import { type LooseBibleBundle, normalizeBibleBundleWithPauses } from './bibleBundles';
import { cleanBundles, forgetResourceBundleCache, readUnlessChanged, remembered } from './bundleMemory';
import { cleanBundle, type TopicalBundle } from './cleanBundle';

export type ResourceKind = 'bible' | 'dictionary' | 'commentary' | 'topical';

/** A Bible module's whole text; null when it has none. */
export async function getBibleResourceBundle(code: string): Promise<BibleBundle | null> {
  const held = cleanBundles.get(code);
  if (bundleHasVerseText(held)) return held;
  const { bundle } = await readUnlessChanged(
    code,
    () => readBible(code),
    ({ bundle, isRebuilt }) => {
      if (!bundle) return;
      cleanBundles.set(code, bundle);
      if (isRebuilt) inBackground(`store ${code}`, () => storeRebuiltBible(code, bundle));
    },
  );
  return bundle;
}

async function readBible(code: string): Promise<{ bundle: BibleBundle | null; isRebuilt: boolean }> {
  const stored = await sqliteGetResourceBundle(code);
  if (bundleHasVerseText(stored)) return { bundle: await normalizeBibleBundleWithPauses(stored), isRebuilt: false };
  return { bundle: await rebuildBibleBundleFromModuleVerses(code, stored), isRebuilt: true };
}

/** Writing creates a missing database, so a module that was deleted meanwhile would come back. */
const storeRebuiltBible = (code: string, bundle: BibleBundle) =>
  readUnlessChanged(
    code,
    () => moduleDbHas(code),
    (exists) => exists && moduleDbPutBundle(code, 'bible', bundle),
  );

/** The Bible that a module's verse rows make, under the credits of its stored document; null without verses. */
export async function rebuildBibleBundleFromModuleVerses(code: string, stored: unknown): Promise<BibleBundle | null> {
  const credits = isPlainObject(stored) ? stored : {};
  const credit = (name: string) => String(credits[name] ?? '').trim();
  const rebuilt = await moduleDbRebuildBibleBundleFromVerses(code, {
    versionName: credit('versionName') || code,
    source: credit('source') || 'User Import',
    copyright: credit('copyright') || credit('versionName') || 'User Import',
  });
  return rebuilt && normalizeBibleBundleWithPauses(rebuilt);
}

/** Stores a module's whole content, cleaned as the app shows it. */
export async function storeResourceBundle(
  code: string,
  kind: ResourceKind,
  bundle: LooseBibleBundle | DictionaryBundle | TopicalBundle,
): Promise<void> {
  const clean = await cleanBundle(bundle);
  await moduleDbPutBundle(code, kind, clean);
  forgetResourceBundleCache(code);
  cleanBundles.set(code, clean);
  invalidateModuleDbCachesForCode(code);
}

/** Makes an imported Bible ready: its verses indexed for the search, its document made of them. @public */
export async function finalizeBibleModuleBundle(code: string, bundle: BibleBundle): Promise<BibleBundle> {
  await moduleDbReconcileBibleSearchIndex(code);
  const { versionName, source, copyright } = bundle;
  const fromVerses = await moduleDbRebuildBibleBundleFromVerses(code, { versionName, source, copyright });
  const ready = await normalizeBibleBundleWithPauses(fromVerses ?? bundle);
  await storeResourceBundle(code, 'bible', ready);
  return ready;
}

/** Deletes a module's content and its database. */
export async function clearResourceBundle(code: string): Promise<void> {
  forgetResourceBundleCache(code);
  await moduleDbDelete(code);
  forgetResourceBundleCache(code);
}

export const isResourceBundleInstalled = (code: string): Promise<boolean> =>
  remembered('installed', code, async () => cleanBundles.get(code) !== undefined || moduleDbHas(code));

export const hasReadableBibleModuleContent = (code: string): Promise<boolean> =>
  remembered(
    'readable',
    code,
    async () =>
      (await moduleDbHasBibleVerses(code)) ||
      bundleHasVerseText(cleanBundles.get(code) ?? (await sqliteGetResourceBundle(code))),
  );

/** The codes of the installed modules, in text order. @public */
export async function listInstalledResourceCodes(category?: ResourceKind): Promise<string[]> {
  const codes = await sqliteListInstalledResourceCodes(category);
  if (category !== 'bible') return codes;
  // A Bible stored only as a document doesn't show in its database that it is one.
  const known = (await moduleDbListAllRawKeys()).filter((code) => getRegistryModule(code)?.category === 'bible');
  return [...new Set([...codes, ...known])].sort();
}
