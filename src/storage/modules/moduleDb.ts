import { runOnce } from '../../platform';
import type { BibleBundle } from '../../scripture/references';
import { isCommentaryChapterCacheKey } from '../book/resourceOrigin';
import { type ModuleWriteOptions, moduleDbHost, servedByModuleHost } from './moduleDbHost';
import { writeModuleInfo } from './moduleDbSchema';
import {
  clearModuleFiles,
  forgetStoredModuleKeys,
  type ModuleInstallValues,
  moduleDbStorageKey,
  readModuleFile,
  storedModuleKeys,
} from './moduleFiles';
import type { BibleBundleHeader } from './moduleVerses';
import {
  closeModules,
  deleteModule,
  flushModule,
  isModuleStoredOrOpen,
  moduleSummary,
  replaceModule,
  withModule,
} from './openModules';

export interface ModuleInstallState extends ModuleInstallValues {
  resource_code: string;
}

/** Where a module's database lives; import reports keep it. */
export interface ModuleDbStoragePath {
  kind: 'electron_file' | 'browser_indexeddb';
  path: string;
}

// What catalogue screens ask again and again, by trimmed code.
const verseCounts = new Map<string, number>();
const haveVerses = new Map<string, boolean>();
const newRawKeys = () => runOnce(() => moduleDbListAllRawKeys());
let rawKeys = newRawKeys();

/** Forgets what is remembered of a module, or of all. Call it after writing a module other than through its rows. */
export function invalidateModuleDbCachesForCode(code?: string): void {
  rawKeys = newRawKeys();
  forgetStoredModuleKeys();
  if (code) {
    verseCounts.delete(code.trim());
    haveVerses.delete(code.trim());
  } else {
    verseCounts.clear();
    haveVerses.clear();
  }
}
/** @public */
export const invalidateModuleDbRawKeysCache = () => invalidateModuleDbCachesForCode();

/** @public */
export function rememberModuleDbHasBibleVerses(code: string, value = true): void {
  if (code.trim()) haveVerses.set(code.trim(), value);
}

/** Every key under which a module database is stored, exactly as it is stored. */
export const moduleDbListAllRawKeys = servedByModuleHost((host) => host.listAllRawKeys, storedModuleKeys);

/** Asks for the code, then its storage key, then the key that an older release gave it, until the answer isn't empty. */
async function firstAnswer<T>(code: string, ask: (key: string) => Promise<T>): Promise<T> {
  const key = moduleDbStorageKey(code);
  const answer = (await ask(code.trim())) || (await ask(key));
  if (answer) return answer;
  const older = (await rawKeys()).find((each) => moduleDbStorageKey(each) === key);
  return older === undefined || older === key || older === code.trim() ? answer : ask(older);
}

const hasModule = servedByModuleHost((host) => host.has, isModuleStoredOrOpen);
export const moduleDbHas = (code: string): Promise<boolean> => firstAnswer(code, hasModule);

const countVerses = servedByModuleHost(
  (host) => host.countBibleVerses,
  async (code) => (await moduleSummary(code))?.verses ?? 0,
);
const hasVerses = servedByModuleHost(
  (host) => host.hasBibleVerses,
  async (code) => (await countVerses(code)) > 0,
);

export async function moduleDbCountBibleVerses(code: string): Promise<number> {
  const count = verseCounts.get(code.trim()) ?? (await firstAnswer(code, countVerses));
  verseCounts.set(code.trim(), count);
  return count;
}

export async function moduleDbHasBibleVerses(code: string): Promise<boolean> {
  const count = verseCounts.get(code.trim());
  const answer = haveVerses.get(code.trim()) ?? (count === undefined ? await firstAnswer(code, hasVerses) : count > 0);
  haveVerses.set(code.trim(), answer);
  return answer;
}

/** The codes of the installed modules of a category, or of all, in text order. A damaged module is left out. */
export const moduleDbListInstalled = servedByModuleHost(
  (host) => host.listInstalled,
  async (category?: string) => {
    const codes = new Set<string>();
    for (const key of await storedModuleKeys()) {
      const code = await listedCode(key, category).catch((error) =>
        console.warn(`[modules] "${key}" is damaged`, error),
      );
      if (code && !isCommentaryChapterCacheKey(code)) codes.add(code);
    }
    return [...codes].sort();
  },
);

async function listedCode(key: string, category?: string): Promise<string | null> {
  if (isCommentaryChapterCacheKey(key)) return null;
  const summary = await moduleSummary(key);
  if (!summary || (category === 'bible' && summary.verses === 0)) return null;
  // A database that doesn't say what it is can only be known as a Bible, by its verses.
  const matches = !category || category === (summary.info?.category ?? 'bible');
  return matches ? (summary.info?.code ?? key) : null;
}

/** The module's document as it was stored; null when there is none or it can't be read. */
export const moduleDbGetBundle = servedByModuleHost(
  (host) => host.getBundle,
  (code) => browserModuleDbReadBundle(code),
);

const putBundle = (code: string, category: string, bundle: unknown, { deferPersist = false }: ModuleWriteOptions) =>
  withModule(
    code,
    (db) => {
      writeModuleInfo(db, code, category);
      db.run('INSERT OR REPLACE INTO bundle_payload (id, bundle_json) VALUES (1, ?)', [JSON.stringify(bundle)]);
    },
    { create: category, store: !deferPersist },
  );

export const moduleDbPutBundle = servedByModuleHost(
  (host) => host.putBundle,
  async (code, category, bundle) => void (await putBundle(code, category, bundle, {})),
);

/** Stores a Bible's credits without its text, which lies in the verse rows. @public */
export const moduleDbPutBundleMeta = servedByModuleHost(
  (host) => host.putBundleMeta,
  async (code, { versionName, source, copyright }: BibleBundleHeader) => {
    const bundle: BibleBundle = { versionName, source, copyright, books: {} };
    await putBundle(code, 'bible', bundle, { deferPersist: true });
  },
);

const installValues = servedByModuleHost(
  (host) => host.getInstallState,
  async (code) => (await moduleSummary(code))?.install ?? null,
);

export async function moduleDbGetInstallState(code: string): Promise<ModuleInstallState | null> {
  const values = (await moduleDbHas(code)) ? await installValues(code) : null;
  return (
    values && {
      resource_code: code,
      installed_version: values.installed_version ?? null,
      registry_version: values.registry_version ?? null,
      indexed_at: values.indexed_at ?? null,
      fts_indexed: Number(values.fts_indexed ?? 0),
    }
  );
}

export const moduleDbUpsertInstallState = servedByModuleHost(
  (host) => host.upsertInstallState,
  async (code, values, { deferPersist = false }: ModuleWriteOptions = {}) => {
    await withModule(
      code,
      (db) =>
        db.transaction(() => {
          db.run('DELETE FROM module_install_state');
          db.run(
            `INSERT INTO module_install_state (installed_version, registry_version, indexed_at, fts_indexed)
             VALUES (?, ?, ?, ?)`,
            [values.installed_version, values.registry_version, values.indexed_at, values.fts_indexed],
          );
        }),
      { create: 'bible', store: !deferPersist },
    );
  },
);

/** Stores what deferred writes of the module have left in memory. @public */
export const moduleDbFlushPersist = servedByModuleHost((host) => host.flushPersist, flushModule);

/** The module's whole SQLite file. */
export const moduleDbExportRawBytes = servedByModuleHost(
  (host) => host.exportBytes,
  (code) => browserModuleDbExportBytes(code),
);

/** Puts a whole SQLite file in the place of the module's database. */
export const moduleDbImportRawBytes = servedByModuleHost(
  (host) => host.importBytes,
  (code, _category, bytes) => replaceModule(code, bytes),
);

/** Deletes the database that is stored under exactly this key. */
export const moduleDbForceDeleteRawKey = servedByModuleHost(
  (host) => host.delete,
  async (key) => {
    if (key.trim()) await deleteModule(key.trim());
  },
);

/** Deletes every stored database that belongs to the code. */
export async function moduleDbDelete(code: string): Promise<void> {
  const key = moduleDbStorageKey(code);
  const stored = await moduleDbListAllRawKeys().catch(() => []);
  const own = stored.filter((each) => moduleDbStorageKey(each) === key);
  for (const each of new Set([code.trim(), key, ...own])) await moduleDbForceDeleteRawKey(each);
  invalidateModuleDbCachesForCode(code);
}

export async function moduleDbClearAll(): Promise<void> {
  const host = moduleDbHost();
  if (host?.listInstalled && host.delete) for (const code of await host.listInstalled()) await host.delete(code);
  else {
    await closeModules();
    await clearModuleFiles();
  }
  invalidateModuleDbCachesForCode();
}

export async function resolveModuleDbStoragePath(code: string): Promise<ModuleDbStoragePath> {
  const key = moduleDbStorageKey(code);
  const folder = await moduleDbHost()?.getModulesDir?.();
  if (folder === undefined)
    return { kind: 'browser_indexeddb', path: `IndexedDB:korvane_modules_v2/module_dbs/${key}` };
  return { kind: 'electron_file', path: `${folder}${folder.includes('\\') ? '\\' : '/'}${key}.db` };
}

// What the page itself holds, also where the IPC host serves the modules: the start-up copies it over.

export const browserModuleDbListKeys = storedModuleKeys;

export async function browserModuleDbExportBytes(code: string): Promise<Uint8Array> {
  await flushModule(code);
  const bytes = await readModuleFile(moduleDbStorageKey(code));
  if (!bytes) throw new Error(`Module DB bytes missing for ${code}`);
  return bytes;
}

export async function browserModuleDbReadBundle(code: string): Promise<unknown> {
  const row = await withModule(code, (db) => db.get<{ bundle_json: string }>('SELECT bundle_json FROM bundle_payload'));
  try {
    return row && JSON.parse(row.bundle_json);
  } catch {
    return null;
  }
}
