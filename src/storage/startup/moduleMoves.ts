import { getElectronAPI, isPlainObject } from '../../platform';
import { BUILT_IN_BIBLE_CODES } from '../../scripture/references';
import { migrateEachAlone, sqliteGetAppMeta, sqliteSetAppMeta } from '../book/appMeta';
import { bookDb } from '../book/browserSqliteStore';
import { browserGetResourceByCode, type ResourceRecord } from '../book/resourceRows';
import { ensureBrowserBibleBundleStoreReady, hasBooks, idbGetBibleBundle } from '../modules/browserBibleBundleStore';
import { moduleDbInsertVersesBatch } from '../modules/moduleContent';
import {
  browserModuleDbExportBytes,
  browserModuleDbListKeys,
  browserModuleDbReadBundle,
  moduleDbHas,
  moduleDbHasBibleVerses,
  moduleDbPutBundle,
} from '../modules/moduleDb';
import type { StoredVerse } from '../modules/moduleVerses';
import { callHost, hostDatabase } from '../sqlite/hostDatabase';
import { browserGetBibleBundle, browserGetResourceBundle, browserListInstalledResourceCodes } from './legacyBundles';

/** Reads a table of older releases, wherever `book.db` is kept. A host that can't read it has none. */
function legacy<Args extends unknown[], Answer>(
  operation: string,
  inPage: (...args: Args) => Promise<Answer>,
  none: Answer,
): (...args: Args) => Promise<Answer> {
  return async (...args) => {
    const host = hostDatabase('sqlite');
    if (host) return host[operation] ? callHost<Answer>(host, operation, args) : none;
    await bookDb.open();
    return inPage(...args);
  };
}
const readLegacyBibleBundle = legacy<[string], unknown>('getBibleBundle', browserGetBibleBundle, null);
const readLegacyResourceBundle = legacy<[string], unknown>('getResourceBundle', browserGetResourceBundle, null);
const listLegacyResourceBundleCodes = legacy<[], string[]>(
  'listInstalledResourceCodes',
  browserListInstalledResourceCodes,
  [],
);
const readResource = legacy<[string], ResourceRecord | null>('getResourceByCode', browserGetResourceByCode, null);

function guessBundleCategory(bundle: unknown): string {
  if (!isPlainObject(bundle) || bundle.books) return 'bible';
  return bundle.entries ? 'dictionary' : bundle.topics ? 'topical' : 'bible';
}

async function moveCoreBible(code: string): Promise<void> {
  if (await moduleDbHas(code)) return;
  const inBook = await readLegacyBibleBundle(code);
  const bundle = hasBooks(inBook) ? inBook : await idbGetBibleBundle(code);
  if (hasBooks(bundle)) await moduleDbPutBundle(code, 'bible', bundle);
}

async function moveResource(code: string): Promise<void> {
  if (await moduleDbHas(code)) return;
  const bundle = await readLegacyResourceBundle(code);
  if (bundle)
    await moduleDbPutBundle(code, (await readResource(code))?.category || guessBundleCategory(bundle), bundle);
}

/** Verses of a module that older releases kept as rows of `book.db`. */
async function moveVerses(code: string): Promise<void> {
  if (await moduleDbHasBibleVerses(code)) return;
  const verses = bookDb.all<StoredVerse>(
    `SELECT book, chapter, verse, text FROM bible_verses JOIN resources ON resources.id = resource_id WHERE code = ?`,
    [code],
  );
  await moduleDbInsertVersesBatch(code, verses);
}

const codesWithVerses = () =>
  bookDb
    .all<{ code: string }>('SELECT DISTINCT code FROM bible_verses JOIN resources ON resources.id = resource_id')
    .map(({ code }) => code);

/**
 * Gives every module a database of its own, once. The old rows go only when all of them are copied; otherwise the next
 * start goes on with what is missing.
 */
export async function migrateToPerModuleDatabases(): Promise<void> {
  if ((await sqliteGetAppMeta('module_db_v2')) === 'done') return;
  console.info('[moduleDb] Migrating to per-module databases…');
  await ensureBrowserBibleBundleStoreReady();
  let failed = false;
  const moveEach = async (codes: readonly string[], move: (code: string) => Promise<void>) => {
    for (const code of codes)
      try {
        await move(code);
      } catch (error) {
        console.warn(`[moduleDb] resource skip ${code}:`, error);
        failed = true;
      }
  };
  await moveEach(BUILT_IN_BIBLE_CODES, moveCoreBible);
  await moveEach(await listLegacyResourceBundleCodes(), moveResource);
  if (!hostDatabase('sqlite')) await moveEach(codesWithVerses(), moveVerses);
  if (failed) throw new Error('Some modules could not be copied; the next start tries again.');

  const emptied = ['resource_bundles', 'bible_bundles', 'module_install_state', 'fts_bible_verses', 'fts_dictionary'];
  await migrateEachAlone(emptied.map((table) => `DELETE FROM ${table}`));
  // The host's verse rows can't be read from here, and those of an unknown module belong to nobody else yet.
  if (!hostDatabase('sqlite'))
    await bookDb.run('DELETE FROM bible_verses WHERE resource_id IN (SELECT id FROM resources)');
  await sqliteSetAppMeta('module_db_v2', 'done');
  console.info('[moduleDb] Per-module database migration complete.');
}

/** Copies modules of the page to the desktop host, which keeps them as files; gives how many. */
export async function migrateBrowserModulesToNative(): Promise<number> {
  const host = getElectronAPI()?.moduleDb;
  if (!host?.importBytes || !host.has) return 0;
  let copied = 0;
  for (const key of await browserModuleDbListKeys())
    try {
      if (await callHost<boolean>(host, 'has', [key])) continue;
      const bytes = await browserModuleDbExportBytes(key);
      if (!bytes.length) continue;
      const bundle = await browserModuleDbReadBundle(key);
      const category = (isPlainObject(bundle) && bundle.category) || 'bible';
      await callHost(host, 'importBytes', [key, category, bytes]);
      copied++;
    } catch (error) {
      console.warn('[moduleDb] native migrate skipped', key, error);
    }
  return copied;
}
