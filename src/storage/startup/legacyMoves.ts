import { aiDb } from '../ai/aiDb';
import { importResearchItems } from '../ai/researchItems';
import { migrateEachAlone, migrateOnce, sqliteSetAppMeta } from '../book/appMeta';
import { bookDb, browserIsIdbMigrated } from '../book/browserSqliteStore';
import {
  browserGetTaggedBundle,
  browserIsStrongsIndexed,
  browserMarkStrongsIndexed,
  browserPutStrongsEntriesBatch,
  browserPutStrongsMeta,
  browserPutTaggedBundle,
  browserPutTaggedChaptersBatch,
  browserPutTaggedMeta,
} from '../book/lexiconTables';
import {
  DOCUMENT_CHUNKS_FTS_SQL,
  DOCUMENT_COLUMNS_V2,
  DOCUMENT_TRASH_V3,
  PDF_LIBRARY_SCHEMA_SQL,
} from '../documents/documentLibrarySchema';
import {
  ensureBrowserBibleBundleStoreReady,
  idbHasBibleBundle,
  idbPutBibleBundle,
  idbPutBibleMeta,
} from '../modules/browserBibleBundleStore';
import { served } from '../sqlite/hostSqlite';
import { deleteLegacyBrowserStores, type LegacyStoreExport, readLegacyBrowserStores } from './legacyStores';

/** Adds what is not there yet, so that it can run again after a failure. */
async function browserImportIdbExport(data: LegacyStoreExport): Promise<void> {
  if (data.researchItems) {
    await aiDb.open();
    await importResearchItems(aiDb, data.researchItems);
    await aiDb.flush();
  }
  if (data.bibleBundles || data.bibleMeta) await ensureBrowserBibleBundleStoreReady();
  for (const [code, bundle] of Object.entries(data.bibleBundles ?? {}))
    if (!(await idbHasBibleBundle(code))) await idbPutBibleBundle(code, bundle);
  if (data.bibleMeta) await idbPutBibleMeta(data.bibleMeta);

  for (const [language, bundle] of Object.entries(data.taggedBundles ?? {}))
    if (!(await browserGetTaggedBundle(language))) await browserPutTaggedBundle(language, bundle);
  if (data.taggedChapters) await browserPutTaggedChaptersBatch(data.taggedChapters);
  if (data.taggedMeta) await browserPutTaggedMeta(data.taggedMeta);
  if (!(await browserIsStrongsIndexed())) {
    if (data.strongsEntries) {
      await browserPutStrongsEntriesBatch(data.strongsEntries);
      await browserMarkStrongsIndexed();
    } else if (data.strongsMeta) await browserPutStrongsMeta(data.strongsMeta);
  }
  await bookDb.flush();
}

export const isIdbMigrated = served('isIdbMigrated', browserIsIdbMigrated);
export const importIdbExport = served('importIdbExport', browserImportIdbExport);

/**
 * Takes over what the first release kept in browser databases of its own, once. They are deleted when their content is
 * stored; what can't be read or stored today is tried again at the next start.
 */
export async function migrateLegacyBrowserStores(): Promise<void> {
  if (await isIdbMigrated()) return;
  const { found, read, incomplete } = await readLegacyBrowserStores();
  await importIdbExport(found);
  if (!incomplete) await sqliteSetAppMeta('idb_migration_v1', 'done');
  await deleteLegacyBrowserStores(read);
}

/** Brings the tables of the document library up to date. */
export async function ensurePdfLibrarySchema(): Promise<void> {
  const statements = PDF_LIBRARY_SCHEMA_SQL.split(';').filter((sql) => sql.trim());
  await migrateOnce('pdf_library_schema_v2', () =>
    migrateEachAlone([...statements, DOCUMENT_CHUNKS_FTS_SQL, ...DOCUMENT_COLUMNS_V2]),
  );
  await migrateOnce('pdf_library_schema_v3', () => migrateEachAlone(DOCUMENT_TRASH_V3));
}
