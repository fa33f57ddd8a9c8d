import { inBackground, runMoment, runOnce, setDbFilename } from '../../platform';
import { BROWSER_AI_SQLITE_PATH_LABEL, ensureAiSqliteReady } from '../ai/aiDb';
import { runAiOfflineSplitMigration } from '../ai/aiSplit';
import { migrateEachAlone, migrateOnce, sqliteExecMigration } from '../book/appMeta';
import { RESEARCH_HISTORY_SCHEMA_SQL, RESEARCH_HISTORY_V2 } from '../book/bookSchema';
import { BROWSER_SQLITE_PATH_LABEL } from '../book/browserSqliteStore';
import { runModuleSchemaMigration } from '../book/resourcesTable';
import { seedSearchDictionary } from '../book/searchDictionarySeed';
import { ensureDocumentSearchTermsIndexed } from '../documents/documentIndex';
import { ensureMobileDomainDatabases } from '../domains/mobileDomainSqlite';
import { tellWhatIsLost } from '../images/storeTrouble';
import { ensureBrowserBibleBundleStoreReady } from '../modules/browserBibleBundleStore';
import { hostDatabase } from '../sqlite/hostDatabase';
import { ensureBrowserSqliteReady, ensureIpcHostSqliteReady } from '../sqlite/hostSqlite';
import { ensurePdfLibrarySchema, migrateLegacyBrowserStores } from './legacyMoves';
import { migrateBrowserModulesToNative, migrateToPerModuleDatabases } from './moduleMoves';

type Step = readonly [name: string, run: () => unknown];

/** Runs steps one after another; a failing one is logged, runs again at the next start, and doesn't stop the others. */
async function runSteps(steps: readonly Step[]): Promise<void> {
  for (const [name, run] of steps)
    try {
      await run();
    } catch (error) {
      console.warn(`[initSqliteStorage] ${name} failed:`, error);
    }
}

/** Brings the table of the research searches up to date. */
export async function ensureLocalResearchHistorySchema(): Promise<void> {
  await migrateOnce('local_research_history_schema_v1', () => sqliteExecMigration(RESEARCH_HISTORY_SCHEMA_SQL));
  await migrateOnce('local_research_history_schema_v2', () => migrateEachAlone(RESEARCH_HISTORY_V2));
}

let maintenance: Promise<void> = Promise.resolve();

/**
 * Opens the databases and brings them up to date, once. Await it before reading them; the next call after a failure
 * tries again. Older data moves in afterwards, without holding up the first screen.
 */
export const ensureSqliteStorageReady = runOnce(async () => {
  await ensureIpcHostSqliteReady();
  await ensureBrowserSqliteReady();
  await ensureAiSqliteReady();
  // Without this the browser may delete everything when the disk is full.
  inBackground('storage', () => navigator.storage?.persist?.());
  setDbFilename(
    hostDatabase('sqlite') ? 'book.db + ai.db' : `${BROWSER_SQLITE_PATH_LABEL} + ${BROWSER_AI_SQLITE_PATH_LABEL}`,
  );
  await runSteps([
    ['mobile domain SQLite init', ensureMobileDomainDatabases],
    ['local research search history migration', ensureLocalResearchHistorySchema],
    ['AI/offline DB split migration', runAiOfflineSplitMigration],
    ['PDF library schema migration', () => ensurePdfLibrarySchema().then(seedSearchDictionary)],
    ['module schema migration', runModuleSchemaMigration],
    ['stores-open tasks', () => runMoment('stores-open')],
    ['browser module → native file migration', migrateBrowserModulesToNative],
  ]);
  tellWhatIsLost();
  maintenance = runSteps([
    ['idb migration', migrateLegacyBrowserStores],
    ['browser bible bundles', ensureBrowserBibleBundleStoreReady],
    ['module databases', migrateToPerModuleDatabases],
    ['stores-filled tasks', () => runMoment('stores-filled')],
    // Before the first search asks for it. A host sees to its own index.
    ['library index', () => hostDatabase('sqlite') ?? ensureDocumentSearchTermsIndexed()],
  ]);
});
/** @public */
export const initSqliteStorage = ensureSqliteStorageReady;

/** Also waits until older data has moved in. */
export async function ensureDeferredSqliteMaintenanceReady(): Promise<void> {
  await ensureSqliteStorageReady();
  await maintenance;
}
