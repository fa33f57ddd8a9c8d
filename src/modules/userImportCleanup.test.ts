/*
 * Runs purging, rollback, the start-up sweeps and the identity migration against the storage
 * functions themselves; nothing but console.warn is replaced. Each test starts from a reset store,
 * seeds it through small helpers, calls the clean-up, and then reads back what is left. Registry
 * row, module database and import report are seeded separately, so leaving one out builds the
 * half-finished imports that the clean-up has to tell apart.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  ensureBrowserSqliteReady,
  factoryResetSqlite,
  moduleDbHas,
  moduleDbImportRawBytes,
  moduleDbInsertDictionaryBatch,
  moduleDbInsertVersesBatch,
  moduleDbListAllRawKeys,
  moduleDbPutBundle,
  type ResourceRecord,
  sqliteGetResourceByCode,
  sqliteListAppMetaKeys,
  sqliteListResources,
  sqliteSetAppMeta,
  sqliteUpsertResource,
} from '../storage';
import { listUserImportsForManage } from './userBibleRegistryService';
import * as cleanup from './userImportCleanup';
import * as purge from './userImportPurge';
import * as reports from './userImportReport';

const ID = '0f8fad5b-d9cb-469f-a165-70867728950e';

beforeEach(async () => {
  await ensureBrowserSqliteReady();
  await factoryResetSqlite();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/**
 * Without module_id unless a test passes one, which decides whether a purge goes by identity or by
 * code.
 */
const register = (code: string, fields: Partial<ResourceRecord> = {}) =>
  sqliteUpsertResource({
    code,
    title: code,
    category: 'bible',
    install_mode: 'import_only',
    source_provider: 'User Import',
    ...fields,
  });
const addVerse = (code: string) =>
  moduleDbInsertVersesBatch(code, [{ book: '창세기', chapter: 1, verse: 1, text: '태초에' }]);
const addReport = (registeredCode: string, moduleId = ID, fields = {}) =>
  reports.saveUserImportReport({ version: 1, moduleId, status: 'success', importedAt: 1, registeredCode, ...fields });
const codes = async () => (await sqliteListResources()).map(({ code }) => code).sort();

test('removes every trace of a module, under each name that it goes by', async () => {
  await register('My Bible', { module_id: ID });
  // Row and verse spell the name differently, but both map to the storage key my_bible, so the
  // purge has to find the database from the registered code.
  await addVerse('my bible');
  await addReport('My Bible');
  // Filed under the code and without a moduleId, so a purge by identity does not count it as its
  // own; only the check by code reports it afterwards.
  await sqliteSetAppMeta('user_import_report:my_bible:old', '{}');
  await register('kept');
  await addVerse('kept');
  expect((await purge.verifyUserModulePurged(ID)).residual).toEqual([
    `resource_record:${ID}`,
    'module_db:My Bible',
    'bundle:My Bible',
    'module_db:my_bible',
    'bundle:my_bible',
    `import_report:user_import_report:${ID}`,
  ]);
  expect(await purge.purgeAllUserImportTraces(' My Bible ')).toMatchObject({
    moduleId: ID,
    moduleDb: true,
    resourceRecord: true,
    importReports: 1,
    codesPurged: ['My Bible', 'my_bible'],
  });
  expect(await purge.verifyUserModulePurged(ID)).toEqual({ ok: true, residual: [] });
  expect((await purge.verifyUserImportCodesPurged(['My Bible'])).residual).toEqual([
    'import_report:user_import_report:my_bible:old',
  ]);
  expect([await codes(), await moduleDbListAllRawKeys()]).toEqual([['kept'], ['kept']]);
});

test('leaves a module alone that took over the code of a failed import', async () => {
  await addReport('a', ID, { status: 'failed' });
  await register('a', { module_id: reports.createModuleId() });
  await addVerse('a');
  // No row carries ID, so the code comes from the failed report. As a row with another identity
  // now holds that code, codesOfModule returns nothing to delete, and only the report goes.
  await purge.purgeUserModuleByModuleId(ID);
  expect([await codes(), await moduleDbHas('a')]).toEqual([['a'], true]);
  expect(await sqliteListAppMetaKeys('user_import_report:')).toEqual([]);
});

test('takes back a partial import', async () => {
  await register('import-abc');
  await addVerse('import-abc');
  await purge.rollbackPartialUserImport('import-abc');
  expect([await codes(), await moduleDbListAllRawKeys()]).toEqual([[], []]);
});

test('a list that is read while an import is taken back does not register it again', async () => {
  await register('half', { module_id: ID });
  await addVerse('half');
  await addReport('half');
  let isGone = false;
  // Not awaited yet, so that its steps interleave with the list reads below. A purge that deleted
  // the row before the report would let the list make the row again.
  const goes = purge.rollbackPartialUserImport('half').then(() => {
    isGone = true;
  });
  // The limit ends the loop if the rollback rejects, as isGone then stays false; the await after
  // it passes the error on.
  for (let reads = 0; !isGone && reads < 200; reads++) await listUserImportsForManage(200, 'active', true);
  await goes;
  expect(await codes()).toEqual([]);
});

test('the start-up removes what is proven empty, and nothing that can be read', async () => {
  await register('import-x1', { title: '' });
  // Has a database but neither row nor document, so withoutRow yields an empty title and the sweep
  // takes it as untitled.
  await addVerse('import-x2');
  await register('만나주석', { category: 'commentary' });
  await register('manna', { category: 'commentary' });
  await moduleDbInsertDictionaryBatch('manna', [{ headword: '창 1:1', body: '태초에' }]);
  await register('만나 주석 2', { category: 'commentary' });
  await moduleDbPutBundle('만나 주석 2', 'commentary', { entries: { a: { body: '글' } } });
  expect((await cleanup.sweepUntitledUserImportModules()).sort()).toEqual(['import-x1', 'import-x2']);
  expect(await cleanup.sweepEmptyVirtualMannaCommentary()).toEqual(['만나주석']);
  expect(await codes()).toEqual(['manna', '만나 주석 2']);
});

test('the start-up keeps a named Bible that the registry no longer knows', async () => {
  // The books are empty, yet versionName counts as the title; this sweep looks for a missing name,
  // not for missing text.
  await moduleDbPutBundle('import-x3', 'bible', { versionName: '새한글성경', books: {} });
  await addVerse('import-x3');
  expect(await cleanup.sweepUntitledUserImportModules()).toEqual([]);
  expect(await moduleDbHas('import-x3')).toBe(true);
});

test('removes broken registrations, but keeps those that could not be checked', async () => {
  await register('full');
  await addVerse('full');
  await register('empty');
  await register('words', { category: 'dictionary' });
  // An empty document is enough to keep a dictionary, as isReadable asks for content only from
  // Bibles.
  await moduleDbPutBundle('words', 'dictionary', {});
  await register('unreadable');
  // Bytes that SQLite cannot open make the check throw, which puts the row under failed instead of
  // removed.
  await moduleDbImportRawBytes('unreadable', 'bible', new Uint8Array(5000).fill(7));
  await register('gone', { module_id: ID });
  // Has to run first: it takes only rows with a module_id, here the last one, which the next sweep
  // would otherwise remove and list itself.
  expect(await cleanup.sweepResidualResourceRecords()).toEqual({ removedModuleIds: [ID], failed: [] });
  expect(await cleanup.sweepBrokenUserImportRegistryRows()).toEqual({
    removed: ['empty'],
    failed: [expect.objectContaining({ code: 'unreadable', error: expect.stringContaining('not a database') })],
  });
  expect(await codes()).toEqual(['full', 'unreadable', 'words']);
});

test('gives imports of older releases an identity, once', async () => {
  await register('a');
  await register('placeholder', { source_provider: 'Catalogue' });
  await register('installed', { source_provider: 'Catalogue' });
  await addVerse('installed');
  await sqliteSetAppMeta('user_import_report:a', JSON.stringify({ version: 1, moduleId: 'a', registeredCode: 'a' }));
  expect(await cleanup.migrateUserModuleIds()).toEqual({ assigned: 1, catalogRemoved: 1 });
  const moduleId = (await sqliteGetResourceByCode('a'))?.module_id ?? '';
  expect(reports.isModuleId(moduleId)).toBe(true);
  expect(await reports.loadUserImportReport('a')).toMatchObject({ moduleId, registeredCode: 'a' });
  // Has no module_id either, but the stored flag ends the second run before it looks at any row.
  await register('b');
  expect(await cleanup.migrateUserModuleIds()).toEqual({ assigned: 0, catalogRemoved: 0 });
  expect(await moduleDbHas('installed')).toBe(true);
});
