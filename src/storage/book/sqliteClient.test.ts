/*
 * Runs the database operations both ways: against a fake desktop host put on the window, and
 * against the page's own database when there is none. The host tests pin down who is asked, how
 * often a failing call is repeated and when a repair is tried. The page tests follow the module
 * registry through migration and reset, and learned corrections through a reload. The fakes are
 * shared, so their calls are cleared and the host is removed after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sqliteGetAppMeta, sqliteSetAppMeta } from './appMeta';
import { browserGetAppMeta } from './browserSqliteStore';
import {
  forgetOcrLearnedCorrection,
  getOcrLearnedCorrectionMap,
  initOcrLearnedCorrectionStore,
  recordOcrLearnedCorrections,
  sqliteLearnedDictAddOrIncrement,
  sqliteLearnedDictList,
} from './ocrLearnedCorrectionStore';
import { runModuleSchemaMigration } from './resourcesTable';
import {
  factoryResetSqlite,
  sqliteFlushPersist,
  sqliteGetResourceBundle,
  sqliteGetTaggedMeta,
  sqliteListResources,
  sqliteUpsertResource,
} from './sqliteClient';

/**
 * The host offers only these three operations; anything else asked of it is unsupported.
 */
const sqlite = {
  ensureReady: vi.fn(async () => ({ ok: true }) as { ok: boolean; error?: string }),
  repairDb: vi.fn(async () => ({ ok: true }) as { ok: boolean; error?: string }),
  getAppMeta: vi.fn(async () => 'from the host'),
};
const startInHost = () => {
  window.__KV_IPC_HOST__ = { isIpcHost: true, sqlite };
};

beforeEach(() => vi.spyOn(console, 'warn').mockImplementation(() => {}));
afterEach(() => {
  window.__KV_IPC_HOST__ = undefined;
  vi.restoreAllMocks();
  for (const operation of Object.values(sqlite)) operation.mockClear();
});

test('asks the desktop host when it keeps the database', async () => {
  await sqliteSetAppMeta('place', 'the page');
  startInHost();
  // The page holds 'the page' under this key, so the answer shows which side was asked.
  expect(await sqliteGetAppMeta('place')).toBe('from the host');
  expect(sqlite.getAppMeta).toHaveBeenCalledWith('place');
  await sqliteFlushPersist();
  // An operation that the host lacks fails; it does not fall back to the page's tables.
  await expect(sqliteGetTaggedMeta()).rejects.toMatchObject({ code: 'NOT_SUPPORTED' });
  expect(await browserGetAppMeta('place')).toBe('the page');
});

// A locked database is asked three times without a repair, a malformed one is repaired once
// between two attempts, and other errors are not tried again.
test.each([
  ['database is locked', 3, 0],
  ['database disk image is malformed', 2, 1],
  ['no such table: app_meta', 1, 0],
])('after "%s" it asks %i times and repairs %i times', async (message, asked, repaired) => {
  startInHost();
  // Three failures are queued because that is the most attempts in the table above.
  sqlite.getAppMeta.mockRejectedValueOnce(new Error(message)).mockRejectedValueOnce(new Error(message));
  sqlite.getAppMeta.mockRejectedValueOnce(new Error(message));
  await expect(sqliteGetAppMeta('key')).rejects.toThrow(message);
  expect(sqlite.getAppMeta).toHaveBeenCalledTimes(asked);
  expect(sqlite.repairDb).toHaveBeenCalledTimes(repaired);
  // Cases with fewer than three attempts leave failures in the queue, which would otherwise reach
  // the next case.
  sqlite.getAppMeta.mockReset().mockResolvedValue('from the host');
});

test('says why the database can be neither opened nor repaired', async () => {
  startInHost();
  sqlite.ensureReady.mockResolvedValueOnce({ ok: false, error: 'the disk is gone' });
  // The repair gives no reason of its own, so the message must come from the failed opening.
  sqlite.repairDb.mockResolvedValueOnce({ ok: false });
  await expect(sqliteGetAppMeta('key')).rejects.toThrow('the disk is gone');
});

test('the registry works before and after its tables were brought up to date, and after a reset', async () => {
  const krv = { code: 'krv', title: '개역한글', category: 'bible', install_mode: 'bundled' } as const;
  // This write comes before the migration, so the upsert itself has to see to the `module_id`
  // column.
  await sqliteUpsertResource({ ...krv, module_id: 'id' });
  expect(await runModuleSchemaMigration()).toEqual({ fts5: true });
  expect(await sqliteListResources()).toMatchObject([{ code: 'krv', module_id: 'id' }]);
  await factoryResetSqlite();
  expect(await sqliteListResources()).toEqual([]);
  expect(await sqliteGetAppMeta('module_schema_v1')).toBeNull();
  expect(await sqliteGetResourceBundle('krv')).toBeNull();
});

test('corrections of misread words are there again after a restart, until they are forgotten', async () => {
  await sqliteLearnedDictAddOrIncrement('하나닙', '하나님');
  // Both texts are trimmed: the first pair is stored as '예수넘', and the second is dropped because
  // nothing is left to correct.
  await recordOcrLearnedCorrections([
    { original: ' 예수넘 ', corrected: '예수님' },
    { original: '같은', corrected: ' 같은' },
  ]);
  // Loading the store again stands for the restart.
  await initOcrLearnedCorrectionStore();
  expect([...getOcrLearnedCorrectionMap()]).toEqual([
    ['예수넘', '예수님'],
    ['하나닙', '하나님'],
  ]);
  await forgetOcrLearnedCorrection('예수넘');
  expect([...getOcrLearnedCorrectionMap().keys()]).toEqual(['하나닙']);
  // Forgetting must remove the stored row as well as the entry in the map, or the word would
  // return with the next load.
  expect(await sqliteLearnedDictList()).toMatchObject([{ original: '하나닙' }]);
});
