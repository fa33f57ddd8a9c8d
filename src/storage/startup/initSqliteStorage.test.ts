import { afterEach, expect, test, vi } from 'vitest';
import { moments } from '../../platform';
import * as aiDb from '../ai/aiDb';
import { sqliteGetAppMeta, sqliteListAppMetaKeys } from '../book/appMeta';
import { bookDb } from '../book/browserSqliteStore';
import * as mobileDomainSqlite from '../domains/mobileDomainSqlite';
import { ensureDeferredSqliteMaintenanceReady, ensureSqliteStorageReady } from './initSqliteStorage';

afterEach(() => vi.restoreAllMocks());

test('opens and readies everything once, whatever step fails', async () => {
  const warnings = vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(bookDb, 'open').mockRejectedValueOnce(new Error('locked'));
  await expect(Promise.all([ensureSqliteStorageReady(), ensureSqliteStorageReady()])).rejects.toThrow('locked');

  const order: string[] = [];
  const remove = moments.add(
    { moment: 'stores-filled', name: 'sync', run: () => order.push('filled') },
    { moment: 'stores-open', name: 'seed', run: () => order.push('open') },
  );
  const opened = vi.spyOn(aiDb, 'ensureAiSqliteReady');
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation((key) => {
    if (key.endsWith('db_filename')) throw new DOMException('full', 'QuotaExceededError');
  });
  vi.spyOn(mobileDomainSqlite, 'ensureMobileDomainDatabases').mockRejectedValueOnce(new Error('no plugin'));
  await Promise.all([ensureSqliteStorageReady(), ensureSqliteStorageReady()]);
  expect(opened).toHaveBeenCalledTimes(1);
  expect(warnings.mock.calls.map(([text]) => text)).toEqual([
    expect.stringMatching(/^\[settings\] .* was not stored$/),
    '[initSqliteStorage] mobile domain SQLite init failed:',
  ]);
  expect(order).toEqual(['open']);
  expect(await sqliteGetAppMeta('ai_offline_db_split_v1')).toBe('1');

  await ensureDeferredSqliteMaintenanceReady();
  expect(order).toEqual(['open', 'filled']);
  expect(await sqliteListAppMetaKeys('')).toEqual([
    'ai_offline_db_split_v1',
    'fts5_available',
    'idb_migration_v1',
    'local_research_history_schema_v1',
    'local_research_history_schema_v2',
    'module_db_v2',
    'module_schema_v1',
    'pdf_library_schema_v2',
    'pdf_library_schema_v3',
  ]);
  remove();
});
