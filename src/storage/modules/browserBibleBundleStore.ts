import { type DBSchema, deleteDB } from 'idb';
import { isPlainObject, recordDb, runOnce } from '../../platform';
import { type BibleBundle, BUILT_IN_BIBLE_CODES, type BuiltInBibleCode } from '../../scripture/references';
import { initBrowserSqlite } from '../book/browserSqliteStore';
import {
  browserGetBibleBundle,
  browserGetBibleMeta,
  browserPurgeLegacyBibleBundlesFromSqlite,
} from '../startup/legacyBundles';

/** Which built-in Bibles have been read on this device, in the order of their first reading. */
export interface BibleLoadStatus {
  loaded: BuiltInBibleCode[];
  loadedAt: number;
}

interface BibleBundles extends DBSchema {
  bundles: { key: string; value: { bundle: BibleBundle; loadedAt: number } };
  meta: { key: string; value: unknown };
}

const NAME = 'korvane_bible_bundles_v1';
const TAKEN_OVER = 'migrated_from_sqlite_v1';

const connect = recordDb<BibleBundles>({
  name: NAME,
  holds: 'cache',
  version: 1,
  upgrade(db) {
    db.createObjectStore('bundles');
    db.createObjectStore('meta');
  },
});

export const hasBooks = (value: unknown): value is BibleBundle => isPlainObject(value) && isPlainObject(value.books);

export const idbGetBibleBundle = async (code: string): Promise<BibleBundle | null> =>
  (await (await connect()).get('bundles', code))?.bundle ?? null;
export const idbHasBibleBundle = async (code: string): Promise<boolean> => hasBooks(await idbGetBibleBundle(code));

export async function idbPutBibleBundle(code: string, bundle: BibleBundle): Promise<void> {
  await (await connect()).put('bundles', { bundle, loadedAt: Date.now() }, code);
}
/** @public */
export async function idbDeleteBibleBundle(code: string): Promise<void> {
  await (await connect()).delete('bundles', code);
}

const isLoadStatus = (value: unknown): value is BibleLoadStatus => isPlainObject(value) && Array.isArray(value.loaded);

export async function idbGetBibleMeta(): Promise<BibleLoadStatus | null> {
  const status = await (await connect()).get('meta', 'status');
  return isLoadStatus(status) ? status : null;
}
export async function idbPutBibleMeta(status: BibleLoadStatus): Promise<void> {
  await (await connect()).put('meta', status, 'status');
}

/** Older releases kept the Bibles and their status in `book.db`. They move here once; what is here already stays. */
async function takeOver(): Promise<void> {
  if ((await (await connect()).get('meta', TAKEN_OVER)) === 'done') return;
  await initBrowserSqlite();
  for (const code of BUILT_IN_BIBLE_CODES) {
    const legacy = await browserGetBibleBundle(code);
    if (hasBooks(legacy) && !(await idbHasBibleBundle(code))) await idbPutBibleBundle(code, legacy);
  }
  const status = await browserGetBibleMeta();
  if (isLoadStatus(status) && !(await idbGetBibleMeta())) await idbPutBibleMeta(status);
  await browserPurgeLegacyBibleBundlesFromSqlite();
  await (await connect()).put('meta', 'done', TAKEN_OVER);
}
let takeOverOnce = runOnce(takeOver);

/** Await it before using the store: it takes over what an older release left. */
export const ensureBrowserBibleBundleStoreReady = (): Promise<void> => takeOverOnce();

export async function idbClearBibleBundleStore(): Promise<void> {
  takeOverOnce = runOnce(takeOver);
  // Another window may hold the database; the browser then deletes it when that window closes.
  await new Promise<void>((resolve, reject) => {
    deleteDB(NAME, { blocked: () => resolve() }).then(resolve, reject);
  });
}
