import { beforeEach, expect, test, vi } from 'vitest';
import {
  fetchAllReadVersions,
  getInstalledReferenceModules,
  readPassageSelection,
  readSermonWritingBiblePreference,
  searchInstalledBibleVerses,
  searchInstalledDictionaries,
  writeSermonWritingBiblePreference,
} from '../scripture';
import * as storage from '../storage';
import * as modules from '.';
import { buildModuleDatabase } from './engine/sqlite/moduleDatabase';
import { isImportCodeTaken } from './intake/importCodes';
import { rebuildBibleValidationForImport } from './intake/rebuildValidation';
import { deleteUserImport } from './moduleDeletion';
import { emptyUserBibleTrash, restoreUserBibleVersions, trashUserBibleVersions } from './moduleTrash';
import { buildPortableModuleFile, recordPortableExport } from './portable/exportModule';
import { decryptPortableModule, encryptPortableModule } from './portable/portableSeal';
import { eBibleMetadataToResource } from './registry/eBibleMetadata';
import { checkModuleUpdates, uninstallModule } from './registry/moduleInstallManager';
import { syncRegistryToResourcesIfNeeded } from './registry/registrySync';
import { getManagedResource, seedResourceRegistryIfNeeded } from './registry/resourceRegistryService';
import { moduleFile, sampleDatabase } from './testing/moduleFiles';
import {
  installUserBibleVersions,
  listBrokenUserImports,
  listUserBibleRegistryEntries,
} from './userBibleRegistryService';
import { backfillUserImportModuleIds } from './userImportCleanup';
import { runUserImportIntegrityMigration } from './userImportIntegrityMigration';
import { isModuleId, loadUserImportReport, userImportReportMetaKey } from './userImportReport';

beforeEach(async () => {
  await storage.ensureDeferredSqliteMaintenanceReady();
  await storage.factoryResetSqlite();
  modules.invalidateUserImportManageList();
  vi.unstubAllGlobals();
});

const bring = async (...given: Parameters<typeof moduleFile>) =>
  modules.importPortableModuleFile(await moduleFile(...given));
const overwrite = { onDuplicate: () => 'overwrite' as const };
const firstVerse = async (code: string) => (await storage.moduleDbGetBibleChapter(code, '창세기', 1))?.verses[0]?.text;
const listed = async (view?: modules.ModuleListView) =>
  (await listUserBibleRegistryEntries(view)).map(({ code }) => code).sort();
const managed = async (view?: modules.ModuleListView, limit = 200) =>
  (await modules.listUserImportsForManage(limit, view)).map(({ code }) => code).sort();
const serve = (answer: unknown, status = 200) =>
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(answer), { status }));

test('the catalogue is written once, beside what the user owns, and is no import', async () => {
  await storage.sqliteUpsertResource({
    code: 'asv',
    title: 'Mine',
    category: 'bible',
    install_mode: 'import_only',
    source_provider: 'User Import',
  });
  const start = async () => [(await seedResourceRegistryIfNeeded()).seeded, await syncRegistryToResourcesIfNeeded()];
  expect([await start(), await start()]).toEqual([
    [12, 9],
    [0, 0],
  ]);
  expect((await getManagedResource('asv'))?.title).toBe('Mine');
  expect([await managed(), await listed()]).toEqual([['asv'], []]);
  expect((await getManagedResource('ckb_bib'))?.copyright_notice).toMatch(/^(?![\s\S]*Biblica)[\s\S]*직접 다운로드/);
  expect([(await modules.installModuleFromRegistry('asv')).ok, (await uninstallModule('asv')).ok]).toEqual([
    false,
    false,
  ]);
  expect(eBibleMetadataToResource({ translation_id: ' ENG ', category: 'COMM', license: 'CC BY-NC' })).toMatchObject({
    code: 'eng',
    category: 'commentary',
    install_mode: 'blocked',
    attribution_required: true,
  });
});

test('installs anew what is half there or old, and keeps it when that fails', async () => {
  const poem = [
    { text: 'my shepherd;', poem: 1 },
    { noteId: 1 },
    { text: 'I shall', poem: 2 },
    { heading: 'No' },
    { lineBreak: true },
    'not',
    { noteId: 2 },
    'want',
    { noteId: 3 },
    '.',
  ];
  await storage.moduleDbInsertVersesBatch('cmn_cu1', [{ book: '창세기', chapter: 1, verse: 1, text: 'half' }]);
  serve({
    books: [
      { id: 'GEN', chapters: [{ chapter: { number: 1, content: [{ type: 'verse', number: 1, content: poem }] } }] },
    ],
  });
  expect(await modules.installModuleFromRegistry('cmn_cu1')).toEqual({ ok: true });
  serve({}, 500);
  expect(await modules.installModuleFromRegistry('cmn_cu1')).toEqual({ ok: true });

  await storage.moduleDbUpsertInstallState('cmn_cu1', {
    installed_version: '0',
    registry_version: '0',
    indexed_at: 1,
    fts_indexed: 1,
  });
  expect(await checkModuleUpdates()).toContainEqual({ code: 'cmn_cu1', update_available: true });
  expect(await modules.installModuleFromRegistry('cmn_cu1')).toEqual({
    ok: false,
    error: 'HelloAO 전체 성경 다운로드 실패 (500): cmn_cu1',
  });
  expect(await firstVerse('cmn_cu1')).toBe('my shepherd; I shall not want.');

  serve({ books: { 창세기: [] } });
  expect([(await modules.installModuleFromRegistry('web')).ok, await storage.moduleDbHas('web')]).toEqual([
    false,
    false,
  ]);
  serve({
    books: ['Psalm 151', 'Genesis'].map((name) => ({
      name,
      chapters: [{ chapter: 1, verses: [{ verse: 1, text: name }] }],
    })),
  });
  await modules.installModuleFromRegistry('czecsp');
  expect([await firstVerse('czecsp'), await storage.moduleDbCountBibleVerses('czecsp')]).toEqual(['Genesis', 1]);
});

test("a newer version is offered of the registry's work, not of the user's own under the same code", async () => {
  const older = { installed_version: '0', registry_version: '0', indexed_at: 1, fts_indexed: 1 };
  for (const code of ['asv', 'ylt']) await storage.moduleDbUpsertInstallState(code, older);
  await storage.sqliteUpsertResource({
    code: 'asv',
    title: 'Mine',
    category: 'bible',
    install_mode: 'import_only',
    source_provider: 'User Import',
  });
  expect(await modules.listOutdatedModules()).toEqual(new Set(['ylt']));
});

test('a topical index of the registry is managed while it is installed, and travels as an encyclopedia', async () => {
  serve({ topics: { AARON: { topic: 'AARON', body: 'Lineage of' } } });
  await modules.installModuleFromRegistry('nave');
  const { fileBytes, filename } = await buildPortableModuleFile('nave');
  expect([await trashUserBibleVersions(['nave']), await emptyUserBibleTrash(), await listed()]).toEqual([1, 1, []]);
  expect(await getManagedResource('nave')).not.toBeNull();
  expect(await modules.importPortableModuleFile(new File([fileBytes], filename))).toMatchObject({
    code: 'nave-2',
    category: 'topical',
  });
  await modules.purgeBrokenUserImports();
  expect((await getInstalledReferenceModules()).topical.map(({ code }) => code)).toEqual(['nave-2']);
});

test('a file never takes the place of a built-in Bible, or of another module without a question', async () => {
  await storage.moduleDbImportRawBytes('krv', 'bible', await sampleDatabase('bible', 'built in'));
  const onDuplicate = vi.fn(() => 'overwrite' as const);
  expect((await modules.importPortableModuleFile(await moduleFile({ code: 'krv' }), { onDuplicate })).code).toBe(
    'krv-2',
  );
  expect((await modules.allocateImportCode('개역개정.txt', '', { onDuplicate })).code).toBe('krv-3');
  expect([onDuplicate.mock.calls, await firstVerse('krv')]).toEqual([[], 'built in']);

  const file = await moduleFile({ code: 'words', category: 'dictionary' });
  const [first, second] = [await modules.importPortableModuleFile(file), await modules.importPortableModuleFile(file)];
  expect(second.moduleId).not.toBe(first.moduleId);
  expect((await searchInstalledDictionaries('text')).map((hit) => hit.resource_code)).toEqual(
    expect.arrayContaining(['words', 'words-2']),
  );
  expect(await modules.importPortableModuleFile(file, { onDuplicate: () => 'skip' })).toMatchObject({
    code: 'words',
    skipped: true,
  });
  expect(isModuleId((await bring({ code: 'old' }, { moduleId: 'old' })).moduleId)).toBe(true);
});

test("a Strong's dictionary replaces the linked one, but not what has taken its code since", async () => {
  const strongs = async (text: string) => moduleFile({ code: 'strongs', category: 'dictionary' }, { text });
  await expect(modules.importStrongsDictionaryPortableModule(await strongs('사랑'), 'english')).rejects.toThrow(
    '영문 스트롱',
  );
  await expect(modules.importStrongsDictionaryPortableModule(await moduleFile({ code: 'a' }))).rejects.toThrow(
    '방법 2',
  );
  await modules.importStrongsDictionaryPortableModule(await strongs('사랑'));
  expect(await modules.importStrongsDictionaryPortableModule(await strongs('은혜'))).toMatchObject({
    code: 'strongs',
    replacedExisting: true,
    strongsDictionaryKind: 'korean',
  });
  await deleteUserImport('strongs');
  await bring({ code: 'strongs' });
  await modules.importStrongsDictionaryPortableModule(await strongs('믿음'));
  expect([(await modules.readStrongsDictionaryLink('korean'))?.code, await firstVerse('strongs')]).toEqual([
    'strongs-2',
    'text',
  ]);
});

test('broken files are each refused in a sentence, and the module that they would replace stays', async () => {
  await bring({ code: 'mine' }, { text: 'mine' });
  const good = new Uint8Array(await (await moduleFile({ code: 'mine' })).arrayBuffer());
  const json = JSON.parse(new TextDecoder().decode(await decryptPortableModule(good)));
  const sealed = (text: string) => encryptPortableModule(new TextEncoder().encode(text));
  const withJson = (change: object) => sealed(JSON.stringify({ ...json, ...change }));
  const withBytes = (bytes: Uint8Array) => withJson({ moduleDbBytes: Buffer.from(bytes).toString('base64') });
  const database = await sampleDatabase('bible', 'text');
  const withSql = async (sql: string) => {
    const db = await storage.openSqlite(database);
    db.script(sql);
    return withBytes(db.export());
  };
  const turned = (at: number) => good.map((byte, index) => (index === at ? byte ^ 1 : byte));
  const ENDLESS = 'WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i FROM n) SELECT i FROM n';
  const broken: [string, Uint8Array<ArrayBuffer>][] = [
    ['너무 짧', new Uint8Array()],
    ['너무 짧', good.slice(0, 49)],
    ['이 프로그램이 만든', good.slice(0, -100)],
    ['자료 파일(.kvmodule)이 아닙니다', turned(0)],
    ['버전 3', turned(4)],
    ['이 프로그램이 만든', turned(10)],
    ['이 프로그램이 만든', turned(5000)],
    ['자료 파일(.kvmodule)이 아닙니다', database],
    ['읽을 수 없습니다', await sealed('no JSON')],
    ['읽을 수 없습니다', await withJson({ moduleDbBytes: '%%%' })],
    ['이 프로그램의 자료 파일이 아닙니다', await withJson({ appId: 'other' })],
    ['등록 정보가 없', await withJson({ resource: { code: {} } })],
    ['비어 있습니다', await withJson({ moduleDbBytes: undefined })],
    ['내용이 손상', await withBytes(good)],
    ['손상', await withBytes(database.slice(0, 20_000))],
    ['손상', await withBytes(database.slice().fill(7, 30_000, 70_000))],
    ['손상', await withSql('ALTER TABLE bible_verses RENAME text TO words')],
    ['트리거', await withSql('CREATE TRIGGER t AFTER INSERT ON module_info BEGIN DELETE FROM bible_verses; END')],
    ['트리거', await withSql(`DROP TABLE module_install_state; CREATE VIEW module_install_state AS ${ENDLESS}`)],
    ['트리거', await withSql('ALTER TABLE bible_verses ADD huge AS (zeroblob(500000000))')],
    ['하나도 없습니다', await withSql('DELETE FROM bible_verses')],
  ];
  for (const [index, [sentence, bytes]] of broken.entries())
    await expect(
      modules.importPortableModuleFile(new File([bytes], 'mine.kvmodule'), overwrite),
      `file ${index}`,
    ).rejects.toThrow(sentence);

  const onProgress = (stage: string) => stage === 'finalizing' && Promise.reject(new Error('disk full'));
  for (const code of ['mine', 'new'])
    await expect(
      modules.importPortableModuleFile(await moduleFile({ code, title: 'Other' }), { ...overwrite, onProgress }),
    ).rejects.toThrow('disk full');
  expect([await firstVerse('mine'), await storage.moduleDbListAllRawKeys()]).toEqual(['mine', ['mine']]);
  expect(await modules.listUserImportsForManage()).toMatchObject([
    { title: 'mine', report: { registeredTitle: 'mine' } },
  ]);

  // Another writer may order and space its JSON otherwise.
  await modules.importPortableModuleFile(
    new File([await sealed(JSON.stringify(json, null, 1))], 'a.KVMODULE'),
    overwrite,
  );
  expect(await firstVerse('mine')).toBe('text');
});

test('the trash hides a module of every kind, gives it back, and is emptied of nothing else', async () => {
  const kinds = ['bible', 'commentary', 'dictionary', 'original', 'topical'];
  const own = [];
  for (const category of kinds) own.push(await bring({ code: category, category }));
  const offered = async () => {
    const { bible, commentary, dictionary, topical } = await getInstalledReferenceModules();
    return [
      [...bible, ...commentary, ...dictionary, ...topical].length,
      (await fetchAllReadVersions()).length,
      readPassageSelection().includes('bible'),
    ];
  };
  const before = await offered();
  expect(before).toEqual([5, 6, true]);
  writeSermonWritingBiblePreference(
    { source: 'user-module', id: 'bible', code: 'bible', title: 'B', language: 'ko' },
    'ko',
  );

  expect(await trashUserBibleVersions([...own.map(({ moduleId }) => moduleId), 'unknown'])).toBe(5);
  expect([await offered(), await managed('trash'), readSermonWritingBiblePreference('ko')]).toEqual([
    [0, 4, false],
    kinds,
    null,
  ]);
  expect([await searchInstalledDictionaries('text'), await searchInstalledBibleVerses('text')]).toEqual([[], []]);
  await modules.restoreRegisteredModules(own.slice(1));
  await restoreUserBibleVersions([own[0]?.moduleId ?? '']);
  expect([await offered(), await listed('trash')]).toEqual([before, []]);

  await modules.trashRegisteredModules(own.slice(0, 3));
  await modules.importPortableModuleFile(await moduleFile({ code: 'bible' }), overwrite);
  expect(await managed('trash', 2)).toEqual(['commentary', 'dictionary']);
  const failed = { version: 1, status: 'failed', importedAt: 1, registeredCode: 'dictionary' } as const;
  await modules.saveUserImportReport({ ...failed, moduleId: modules.createModuleId() });
  expect(await emptyUserBibleTrash()).toBe(2);
  const left = ['bible', 'original', 'topical'];
  expect([
    await managed(),
    await storage.moduleDbListAllRawKeys(),
    await storage.sqliteListAppMetaKeys('user_bible_trash:'),
  ]).toEqual([left, left, []]);
});

test('a new name for a book of the library is also its name there, where the reader looks', async () => {
  const code = storage.pdfDocCode('book');
  await storage.sqliteDocumentLibrarySaveDoc({ id: 'book', title: 'scan0012' }, []);
  await storage.sqliteUpsertResource({
    code,
    title: 'scan0012',
    category: 'topical',
    language_code: 'ko',
    install_mode: 'import_only',
    source_provider: 'User Import',
  });
  expect(await modules.updateUserImportMetadata(code, { title: ' 성경 핸드북 ' })).toEqual({ ok: true });
  expect(await modules.updateUserImportMetadata(code, { language_code: 'en' })).toEqual({ ok: true });
  expect((await storage.sqliteGetResourceByCode(code))?.title).toBe('성경 핸드북');
  expect(await storage.sqliteDocumentLibraryGetDoc('book')).toMatchObject({ title: '성경 핸드북', language: 'en' });
});

test('a whole book is not called damaged because it can be no resource file', async () => {
  const code = storage.pdfDocCode('book');
  await storage.sqliteUpsertResource({ code, title: '성경 핸드북', category: 'topical', install_mode: 'import_only' });
  await expect(modules.savePortableModuleFile(code)).rejects.toThrow('도서는 자료 파일로 저장할 수 없습니다.');
});

test('a failed import is listed as broken, leaves its code free, and is cleaned up alone', async () => {
  await bring({ code: 'good' });
  for (const registeredCode of ['bad', 'good'])
    await modules.saveUserImportReport({
      version: 1,
      moduleId: modules.createModuleId(),
      status: 'failed',
      importedAt: 1,
      registeredCode,
    });
  expect((await listBrokenUserImports()).map(({ code }) => code)).toEqual(['bad']);
  expect(await isImportCodeTaken('bad')).toBe(false);
  expect([await modules.purgeBrokenUserImports(), await managed()]).toEqual([
    { ok: true, removed: 1, failed: [] },
    ['good'],
  ]);
});

test('cleaning up keeps a module that can be read, whatever its report says, and lists it as whole', async () => {
  const { moduleId } = await bring({ code: 'good' });
  await modules.saveUserImportReport({ version: 1, moduleId, status: 'failed', importedAt: 1, registeredCode: 'good' });
  expect((await listBrokenUserImports()).map(({ code }) => code)).toEqual(['good']);
  expect(await modules.purgeBrokenUserImports()).toEqual({ ok: true, removed: 0, failed: [] });
  expect([await managed(), await firstVerse('good'), await listBrokenUserImports()]).toEqual([['good'], 'text', []]);
});

test('imports of earlier releases are mended from their documents, once', async () => {
  const books = { 창세기: [{ chapter: 1, verses: [{ verse: 1, text: 'בראשית' }] }] };
  const old = {
    hebrew: ['original', { books }],
    topics: ['other', { topics: { a: { topic: 'A', body: 'b' } } }],
    lost: ['bible', {}],
  } as const;
  const register = async (code: string, category: string, bundle: object) => {
    await storage.moduleDbImportRawBytes(
      code,
      category,
      (await buildModuleDatabase({ code, category }, { category, bundle })).bytes,
    );
    await storage.sqliteUpsertResource({
      code,
      title: code,
      category,
      install_mode: 'import_only',
      source_provider: 'User Import',
    });
    await storage.sqliteSetAppMeta(
      userImportReportMetaKey(code),
      JSON.stringify({ version: 1, moduleId: code, registeredCode: code }),
    );
  };
  for (const [code, [category, bundle]] of Object.entries(old)) await register(code, category, bundle);
  const summary = await runUserImportIntegrityMigration();
  expect(summary).toMatchObject({
    scanned: 3,
    moduleIdsAssigned: 3,
    categoriesCorrected: 1,
    indexesRecovered: 2,
    repairRequired: 1,
    failed: [],
  });
  expect(await loadUserImportReport('hebrew')).toMatchObject({ verseCount: 1, repairStatus: 'ok' });
  expect(await loadUserImportReport('topics')).toMatchObject({ entryCount: 1, menuCategoryLabelKo: '백과' });

  await register('later', 'bible', { books });
  expect(await runUserImportIntegrityMigration()).toEqual(summary);
  await backfillUserImportModuleIds();
  expect(await installUserBibleVersions(['later', 'lost'])).toEqual({ ok: 1, failed: 1 });
  expect(await storage.moduleDbSearchVerses('בראשית', 'later')).toHaveLength(1);
  expect(await storage.sqliteGetResourceBundle('later')).toEqual({ books });
  expect((await rebuildBibleValidationForImport('later'))?.bibleValidation?.structureStatus).toBe('minimal');
});

test('an export into a folder is noted in the report; a cancelled one is not', async () => {
  const { moduleId } = await bring({ code: 'mine' });
  const invoke = vi.fn(
    async (_: string, request?: Record<string, unknown>) => `/${request?.directory}/${request?.fileName}`,
  );
  vi.stubGlobal('__KV_HOST__', { invoke });
  const percents: number[] = [];
  await modules.writePortableModuleToDirectory(moduleId, 'usb', {
    filename: '../my bible.KVMODULE',
    onProgress: ({ percent }) => percents.push(percent),
  });
  vi.stubGlobal('__KV_HOST_REQUIRE__', () => ({ ipcRenderer: { invoke: async () => ({ canceled: true }) } }));
  await expect(modules.savePortableModuleFile('mine')).rejects.toMatchObject({ code: 'EXPORT_CANCELED' });
  expect([percents, (await loadUserImportReport('mine'))?.portableFilePath]).toEqual([
    [5, 60, 92, 100],
    '/usb/.._my_bible.kvmodule',
  ]);
});

test('a resource from another computer is listed with its file, and with no place on that computer', async () => {
  const { moduleId } = await bring({ code: 'mine' });
  await recordPortableExport(moduleId, 'mine', 'C:\\Kim\\mine.kvmodule');
  const { fileBytes, filename } = await buildPortableModuleFile('mine');
  await modules.importPortableModuleFile(new File([fileBytes], filename), overwrite);
  const [item] = await modules.listUserImportsForManage();
  expect([item?.fileName, item?.report?.portableFilePath]).toEqual(['mine.kvmodule', undefined]);
});
