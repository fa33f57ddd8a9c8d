import { runOnce } from '../../platform';
import { ensureIpcHostSqliteReady } from '../sqlite/hostSqlite';
import { migrateEachAlone, migrateOnce, sqliteExecMigration, sqliteGetAppMeta, sqliteSetAppMeta } from './appMeta';
import {
  MODULE_INDEX_SCHEMA_SQL,
  MODULE_INSTALL_STATE_SQL,
  RESOURCE_COLUMNS_V2,
  RESOURCE_MODULE_ID,
} from './bookSchema';

/** Makes sure that the registry can tell the user's own modules by their second identity. */
export async function ensureResourcesModuleIdColumn(): Promise<void> {
  // A statement may fail because the column is there, but not because nobody answers.
  await ensureIpcHostSqliteReady();
  await migrateEachAlone(RESOURCE_MODULE_ID);
}

/** The same before the first write to the registry. */
export const ensureModuleIdColumnOnce = runOnce(ensureResourcesModuleIdColumn);

export const isFts5Available = async () => (await sqliteGetAppMeta('fts5_available')) === '1';

/** Brings the registry's tables up to date; tells whether texts can be searched through a full-text index. */
export async function runModuleSchemaMigration(): Promise<{ fts5: boolean }> {
  await migrateOnce('module_schema_v1', async () => {
    await sqliteSetAppMeta('fts5_available', (await createModuleIndex()) ? '1' : '0');
    await migrateEachAlone(RESOURCE_COLUMNS_V2);
  });
  await ensureResourcesModuleIdColumn();
  return { fts5: await isFts5Available() };
}

async function createModuleIndex(): Promise<boolean> {
  try {
    await sqliteExecMigration(MODULE_INDEX_SCHEMA_SQL);
    return true;
  } catch (error) {
    console.warn(
      '[moduleSchemaMigration] FTS5 unavailable — module search uses enhanced LIKE fallback (token AND + ranking):',
      error,
    );
  }
  await sqliteExecMigration(MODULE_INSTALL_STATE_SQL).catch((error) =>
    console.warn('[moduleSchemaMigration] module_install_state failed:', error),
  );
  return false;
}
