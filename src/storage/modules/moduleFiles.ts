import { type DBSchema, openDB } from 'idb';
import { isChecksumKey, isLostValueError, recordDb, runOnce } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import { IMAGE_STORES, putImages } from '../images/imageRecords';
import { type FileBytes, loadImage, writeModuleImage } from '../images/imageWorker';
import { noteDamagedModule } from '../images/storeTrouble';

/** The name under which a module's database is kept: codes that differ only in case or punctuation share one. */
export const moduleDbStorageKey = (code: string): string =>
  (code || 'module')
    .trim()
    .toLowerCase()
    .replace(/[^a-z0-9_-]+/g, '_')
    .replace(/^_+|_+$/g, '')
    .slice(0, 64) || 'module';

export interface ModuleInstallValues {
  installed_version: string | null;
  registry_version: string | null;
  indexed_at: number | null;
  fts_indexed: number;
}

/** What lists of modules ask for, kept beside the files: opening each file takes a tenth of a second. */
export interface ModuleSummary {
  /** Null in a database that doesn't say what it is. */
  info: { code: string | null; category: string } | null;
  verses: number;
  entries: number;
  bytes: number;
  install: ModuleInstallValues | null;
}

interface Summaries extends DBSchema {
  summaries: { key: string; value: ModuleSummary };
}

const summaries = recordDb<Summaries>({
  name: 'halvenmoor_module_summaries_v2',
  holds: 'cache',
  version: 1,
  upgrade: (db) => db.createObjectStore('summaries'),
});
const files = IMAGE_STORES.modules;

const newKeyList = () =>
  runOnce(async () =>
    (await (await files.connect()).getAllKeys(files.store)).map(String).filter((key) => !isChecksumKey(key)),
  );
let keyList = newKeyList();

/** Every key as it is stored; read once, until this page stores or deletes one. */
export const storedModuleKeys = async (): Promise<string[]> => [...(await keyList())];
export const forgetStoredModuleKeys = () => {
  keyList = newKeyList();
};

/** Where the file of a storage key lies: under itself, or under the code that an older release used. */
async function storedKeyOf(key: string): Promise<string | undefined> {
  const keys = await storedModuleKeys();
  return keys.includes(key) ? key : keys.find((each) => moduleDbStorageKey(each) === key);
}

export const hasModuleFile = async (key: string): Promise<boolean> => (await storedKeyOf(key)) !== undefined;

/** The bytes of a module's database, or null when there is none. Fails with SQLITE_CORRUPT where the disk has damaged it. */
export async function readModuleFile(key: string): Promise<Uint8Array | null> {
  const storedKey = await storedKeyOf(key);
  if (storedKey === undefined) return null;
  try {
    const bytes = await readPatiently(storedKey);
    return bytes.length ? bytes : null;
  } catch (error) {
    if (!isLostValueError(error)) throw error;
    console.warn(`[modules] the browser has lost the database "${storedKey}"`, error);
    await deleteModuleFile(storedKey);
    tellDamaged(key);
    return null;
  }
}

/** Names the module to the user as their list of resources does. */
export function tellDamaged(key: string): void {
  const resources = bookDb.isOpen
    ? bookDb.all<{ code: string; title: string }>('SELECT code, title FROM resources')
    : [];
  noteDamagedModule(resources.find(({ code }) => moduleDbStorageKey(code) === key)?.title || key);
}

/** A large value that can't be read is often there again on a new connection. */
async function readPatiently(key: string): Promise<Uint8Array> {
  try {
    return (await loadImage(key, 'modules')).bytes;
  } catch (error) {
    if (!isLostValueError(error)) throw error;
    const db = await openDB(files.name);
    try {
      return new Uint8Array(await db.get(files.store, key));
    } finally {
      db.close();
    }
  }
}

/** Stores a module's whole file. A page that ends in between leaves no summary, never a wrong one. */
export async function writeModuleFile(key: string, file: FileBytes, summary?: ModuleSummary): Promise<void> {
  await (await summaries()).delete('summaries', key);
  await writeModuleImage(key, file);
  forgetStoredModuleKeys();
  for (const older of await storedModuleKeys())
    if (older !== key && moduleDbStorageKey(older) === key) await deleteModuleFile(older);
  if (summary) await putModuleSummary(key, summary);
}

export async function deleteModuleFile(key: string): Promise<void> {
  await (await summaries()).delete('summaries', moduleDbStorageKey(key));
  await putImages([[key, null]], 'modules');
  forgetStoredModuleKeys();
}

export async function clearModuleFiles(): Promise<void> {
  await (await summaries()).clear('summaries');
  await (await files.connect()).clear(files.store);
  forgetStoredModuleKeys();
}

export const readModuleSummary = async (key: string) => (await summaries()).get('summaries', key);
export const putModuleSummary = async (key: string, summary: ModuleSummary) =>
  void (await (await summaries()).put('summaries', summary, key));
