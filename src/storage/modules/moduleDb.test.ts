/*
 * Tests module storage through its exported functions, with real SQLite databases that the page
 * keeps in IndexedDB; only the last test puts a fake IPC host in front. Modules stay open in
 * memory and are shared by all calls, so each test begins by clearing them. Many tests turn on the
 * difference between what is in memory and what is stored: they defer writes, open enough modules
 * to push others out, or make the browser's storage fail.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeIpcHost } from '../../platform/testing';
import { bookDb } from '../book/browserSqliteStore';
import * as imageRecords from '../images/imageRecords';
import { flushBrowserSqlite } from '../images/openStores';
import { openSqlite } from '../sqlite/sqliteDatabase';
import { heardNotices } from '../testing/heardNotices';
import * as content from './moduleContent';
import * as modules from './moduleDb';
import type { StoredVerse } from './moduleVerses';
import { closeModules, storeOpenModules } from './openModules';

beforeEach(() => modules.moduleDbClearAll());

/**
 * One row for the first verse of a chapter; a test passes only the fields in which its row
 * differs.
 */
const verse = (text: string, at: Partial<StoredVerse> = {}) => ({
  book: '창세기',
  chapter: 1,
  verse: 1,
  text,
  ...at,
});
const addBible = (code: string, text = '태초에') => content.moduleDbInsertVersesBatch(code, [verse(text)]);
/**
 * Gives undefined both when the module is missing and when the chapter is, so tests can use it to
 * see that a module is gone.
 */
const firstVerse = async (code: string) => (await content.moduleDbGetBibleChapter(code, '창세기', 1))?.verses[0]?.text;

// Pairs of a code and its storage key: letters become small, a space becomes an underscore, a code
// with nothing usable such as "!!" becomes "module", and 70 characters are cut to 64.
test.each([
  ['KJV 1769', 'kjv_1769'],
  ['!!', 'module'],
  ['', 'module'],
  ['a'.repeat(70), 'a'.repeat(64)],
])('keeps "%s" under "%s"', async (code, key) => {
  await addBible(code);
  expect(await modules.moduleDbListAllRawKeys()).toEqual([key]);
  // The lookup must reach the same key whatever the case of the letters.
  expect(await modules.moduleDbHas(code.toUpperCase())).toBe(true);
});

test('a fourth module closes the first, which keeps what was not stored yet', async () => {
  await content.moduleDbInsertVersesBatch('a', [verse('하나')], { deferPersist: true });
  // The deferred write has made a database in memory only, so no key is stored yet.
  expect(await modules.moduleDbListAllRawKeys()).toEqual([]);
  // Opening d makes four modules, one more than stay open together. Module a is the oldest and is
  // closed, which has to store its deferred row first.
  for (const code of ['b', 'c', 'd']) await addBible(code);
  expect(await modules.moduleDbListAllRawKeys()).toContain('a');
  // This read has to open a again from its stored file.
  expect(await firstVerse('a')).toBe('하나');
});

// Five modules compete for fewer open places, so databases are closed and reopened while other
// calls are still waiting for them.
test('nobody loses or mixes rows while five modules are filled and read at once', async () => {
  const codes = ['a', 'b', 'c', 'd', 'e'];
  const rows = (code: string) => Array.from({ length: 900 }, (_, i) => verse(code, { verse: i + 1 }));
  // Both batches of a module use verses 1 to 900, so the second must overwrite the first row by
  // row. For a, the final text is "a2" in all 900 rows.
  await Promise.all(
    codes.flatMap((code) => [
      content.moduleDbInsertVersesBatch(code, rows(code), { deferPersist: true }),
      content.moduleDbInsertVersesBatch(code, rows(`${code}2`)),
      content.moduleDbGetBibleChapter(code, '창세기', 1),
    ]),
  );
  for (const code of codes) {
    const verses = (await content.moduleDbGetBibleChapter(code, '창세기', 1))?.verses ?? [];
    // A lost row would change the length; a batch applied in the wrong order, or a row from
    // another module, would put a different text into the set.
    expect([verses.length, new Set(verses.map(({ text }) => text))]).toEqual([900, new Set([`${code}2`])]);
  }
});

test('a failed batch leaves no rows, and the next one works', async () => {
  await addBible('a');
  // A null row makes the batch fail although the row before it is good, which shows whether the
  // whole batch is undone.
  const unreadable = null as never;
  await expect(content.moduleDbInsertFtsVersesBatch('a', [verse('둘'), unreadable])).rejects.toThrow();
  expect(await content.moduleDbCountFtsVerses('a')).toBe(0);
  await content.moduleDbInsertFtsVersesBatch('a', [verse('둘')]);
  expect(await content.moduleDbCountFtsVerses('a')).toBe(1);
});

test('reading a module that is not installed creates nothing', async () => {
  expect(await firstVerse('none')).toBeUndefined();
  expect(await modules.moduleDbGetBundle('none')).toBeNull();
  expect(await modules.moduleDbCountBibleVerses('none')).toBe(0);
  await expect(modules.moduleDbExportRawBytes('none')).rejects.toThrow('Module DB bytes missing for none');
  // Stores whatever is open, so a database that one of the reads had created by mistake would show
  // up as a key below.
  await storeOpenModules();
  expect(await modules.moduleDbListAllRawKeys()).toEqual([]);
});

test('lists modules by category, without cached chapters, empty Bibles and damaged files', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await addBible('KJV');
  // A Bible without verses is listed when no category is asked for, but not under "bible".
  await modules.moduleDbPutBundle('empty', 'bible', {});
  await modules.moduleDbPutBundle('Words', 'dictionary', {});
  // The code has the form of a cached commentary chapter, which the listing skips by its key.
  await modules.moduleDbPutBundle('commentary:mh:GEN:1', 'commentary', {});
  // These bytes are no SQLite file, so reading the summary fails; the listing warns and goes on
  // with the next key.
  await modules.moduleDbImportRawBytes('damaged', 'bible', new Uint8Array(5000).fill(7));
  // A sound SQLite file without the module tables has no code or category of its own. It is listed
  // under its key, and not as a Bible, because it has no verses.
  const foreign = await openSqlite();
  foreign.script('CREATE TABLE other (a)');
  await modules.moduleDbImportRawBytes('foreign', 'bible', foreign.export());
  // Plain text order puts capitals before small letters, so "Words" comes before "empty".
  expect(await modules.moduleDbListInstalled()).toEqual(['KJV', 'Words', 'empty', 'foreign']);
  expect(await modules.moduleDbListInstalled('bible')).toEqual(['KJV']);
  expect(await modules.moduleDbListInstalled('dictionary')).toEqual(['Words']);
});

test('lists installed modules without opening their files again', async () => {
  for (const code of ['a', 'b', 'c', 'd', 'e']) await addBible(code);
  const reads = vi.spyOn(imageRecords, 'readImage');
  // Drops the counts and keys that moduleDb remembers, so the answers below can't come from there.
  modules.invalidateModuleDbCachesForCode();
  expect(await modules.moduleDbListInstalled('bible')).toHaveLength(5);
  expect(await modules.moduleDbHasBibleVerses('a')).toBe(true);
  expect(await modules.moduleDbGetInstallState('a')).toBeNull();
  expect(reads).not.toHaveBeenCalled();
});

test('imported bytes take the place of the open database', async () => {
  await addBible('a', '옛글');
  // Exporting stores pending changes first, so these bytes hold the old text.
  const bytes = await modules.moduleDbExportRawBytes('a');
  // This text exists only in memory. The import must drop it together with the open database, or a
  // later store would write it over the imported file.
  await content.moduleDbInsertVersesBatch('a', [verse('잃을 글')], { deferPersist: true });
  await modules.moduleDbImportRawBytes('a', 'bible', bytes);
  expect(await firstVerse('a')).toBe('옛글');
});

test('finds, renames and deletes a module that an older release stored under its code', async () => {
  await addBible('x');
  // Written straight to the image store, so the key keeps its capitals instead of becoming "niv".
  await imageRecords.putImage(
    'NIV',
    { bytes: new Uint8Array(await modules.moduleDbExportRawBytes('x')), stamp: 0 },
    'modules',
  );
  // The image was put in behind the module functions, so the remembered keys are out of date until
  // this call.
  modules.invalidateModuleDbCachesForCode();
  expect(await firstVerse('niv')).toBe('태초에');
  await addBible('NIV', '새 글');
  // Writing has moved the module to its present key; a leftover "NIV" would be a second copy.
  expect((await modules.moduleDbListAllRawKeys()).sort()).toEqual(['niv', 'x']);
  // One byte is no database, so deletion has to work by key without being able to open the file.
  await imageRecords.putImage('NIV', { bytes: new Uint8Array([1]), stamp: 0 }, 'modules');
  modules.invalidateModuleDbCachesForCode();
  await modules.moduleDbDelete('Niv');
  expect(await modules.moduleDbListAllRawKeys()).toEqual(['x']);
});

test('gives up a module only when the browser has lost it for good', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The fourth module closes a, so the next read of a has to go to the browser's storage.
  for (const code of ['a', 'b', 'c', 'd']) await addBible(code);
  const lost = new DOMException('Data lost due to missing file.', 'NotReadableError');
  // Only one read fails here. The second attempt succeeds, so the module must be kept.
  const read = vi.spyOn(imageRecords, 'readImage').mockRejectedValueOnce(lost);
  expect(await firstVerse('a')).toBe('태초에');

  read.mockRejectedValueOnce(lost);
  // For b the repeated read fails as well, and only then is the module given up.
  const getAgain = vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementationOnce(() => {
    throw lost;
  });
  expect(await firstVerse('b')).toBeUndefined();
  getAgain.mockRestore();
  read.mockRestore();
  expect((await modules.moduleDbListAllRawKeys()).sort()).toEqual(['a', 'c', 'd']);
});

test('a damaged module is named, and can be imported again', async () => {
  const told = heardNotices();
  await addBible('a');
  // Closing makes the next read use the stored file, which is damaged below, and not the copy in
  // memory.
  await closeModules();
  const files = await imageRecords.IMAGE_STORES.modules.connect();
  // Overwrites ten bytes, 9000 to 9009, and leaves the SQLite header whole, so the damage shows
  // only when the pages are read.
  await files.put('module_dbs', imageRecords.bytesOf(await files.get('module_dbs', 'a')).fill(7, 9000, 9010), 'a');
  await expect(firstVerse('a')).rejects.toMatchObject({ code: 'SQLITE_CORRUPT' });
  expect(told).toEqual(['error']);
  // A write may start the module afresh, where the read before it had to fail.
  await addBible('a');
  expect(await firstVerse('a')).toBe('태초에');
});

test('keeps changes in memory while the browser refuses to store them', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const put = vi.spyOn(imageRecords, 'putImage').mockRejectedValue(new DOMException('full', 'QuotaExceededError'));
  // The caller learns that storing failed, but the rows stay in the open database.
  await expect(addBible('a')).rejects.toThrow('full');
  // Three more modules would normally push a out. It can't be stored, so closing it would lose its
  // verse.
  for (const code of ['b', 'c', 'd'])
    await content.moduleDbInsertVersesBatch(code, [verse(code)], { deferPersist: true });
  expect(await firstVerse('a')).toBe('태초에');
  put.mockRestore();
  await storeOpenModules();
  expect((await modules.moduleDbListAllRawKeys()).sort()).toEqual(['a', 'b', 'c', 'd']);
});

test.each([
  ['replaced', (bytes: Uint8Array) => modules.moduleDbImportRawBytes('a', 'bible', bytes)],
  ['deleted', () => modules.moduleDbClearAll()],
])('a module that is %s no longer counts as not saved', async (_, end) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const told = heardNotices();
  await addBible('a');
  const bytes = await modules.moduleDbExportRawBytes('a');
  // Fails just once, so the import in the first case can store its bytes.
  vi.spyOn(imageRecords, 'putImage').mockRejectedValueOnce(new DOMException('full', 'QuotaExceededError'));
  await expect(addBible('a', '둘')).rejects.toThrow('full');
  await end(bytes);
  // The failed store gives the warning. Replacing or deleting the module leaves nothing unsaved,
  // which gives the success notice.
  expect(told).toEqual(['warning', 'success']);
});

test('a main database that can not be stored does not keep the modules from it', async () => {
  await content.moduleDbInsertVersesBatch('a', [verse('하나')], { deferPersist: true });
  // The main database is the one that fails; the call must still reject, yet the deferred module
  // has to be stored.
  vi.spyOn(bookDb, 'flush').mockRejectedValueOnce(new Error('full'));
  await expect(flushBrowserSqlite()).rejects.toThrow('full');
  expect(await modules.moduleDbListAllRawKeys()).toEqual(['a']);
});

test('gives canonical names to the books it knows and leaves the others alone', async () => {
  await content.moduleDbInsertVersesBatch('a', [
    verse('In the beginning', { book: 'Gen' }),
    verse('둘째 날', { verse: 2 }),
    verse('토빗의 이야기', { book: 'Tobit' }),
  ]);
  // The expected counts are 2 although three verses are stored, whereas the full rebuild further
  // down gives 3.
  expect(await content.moduleDbReconcileBibleSearchIndex('a')).toEqual({ verseCount: 2, ftsCount: 2, remapped: true });
  const { books } = (await content.moduleDbRebuildBibleBundleFromVerses('a', {
    versionName: 'A',
    source: '',
    copyright: '',
  })) ?? { books: {} };
  // The verse stored under "Gen" now stands beside the one stored under "창세기", and Tobit keeps its
  // name.
  expect(books).toEqual({
    Tobit: [{ chapter: 1, verses: [{ verse: 1, text: '토빗의 이야기' }] }],
    창세기: [
      {
        chapter: 1,
        verses: [
          { verse: 1, text: 'In the beginning' },
          { verse: 2, text: '둘째 날' },
        ],
      },
    ],
  });
  expect(await content.moduleDbRebuildFtsFromVerses('a')).toBe(3);
  await content.moduleDbClearIndex('a');
  expect(await modules.moduleDbCountBibleVerses('a')).toBe(0);
});

test('reads a chapter under any name of its book', async () => {
  await content.moduleDbInsertVersesBatch('a', [
    verse('태초에', { book: '창' }),
    verse('말씀이 계시니라', { book: 'John' }),
  ]);
  // The row was stored under the short name "창" and is asked for by the full one.
  expect(await firstVerse('a')).toBe('태초에');
  expect(await content.moduleDbGetBibleChapter('a', 'jn', 1)).toEqual({
    chapter: 1,
    verses: [{ verse: 1, text: '말씀이 계시니라' }],
  });
  expect(await content.moduleDbGetBibleChapter('a', 'Tobit', 1)).toBeNull();
});

test('keeps the install record in one row', async () => {
  await addBible('a');
  const state = { installed_version: '1', registry_version: null, indexed_at: 5, fts_indexed: 0 };
  await modules.moduleDbUpsertInstallState('a', state);
  await modules.moduleDbUpsertInstallState('a', { ...state, installed_version: '2' });
  // The resource_code isn't a stored column; it is the code that the caller asked with.
  expect(await modules.moduleDbGetInstallState('a')).toEqual({ ...state, installed_version: '2', resource_code: 'a' });
});

test('lets the IPC host serve what it can, under each key it may know', async () => {
  const asked: unknown[] = [];
  fakeIpcHost({
    bridge: {
      moduleDb: {
        // Says yes only to the old spelling, so the lookup has to go through all its steps.
        has: async (key) => {
          asked.push(key);
          return key === 'Old Key';
        },
        listAllRawKeys: async () => ['other', 'Old Key'],
        getModulesDir: async () => 'C:\\modules',
      },
    },
  });
  // Keys remembered before the fake host was in place would hide the list that it gives.
  modules.invalidateModuleDbCachesForCode();
  expect(await modules.moduleDbHas('old key')).toBe(true);
  // First the code as given, then its storage key, then the stored key that maps to the same
  // storage key. "other" maps elsewhere and is never asked for.
  expect(asked).toEqual(['old key', 'old_key', 'Old Key']);
  // The folder contains a backslash, so the path is joined with one.
  expect(await modules.resolveModuleDbStoragePath('old key')).toEqual({
    kind: 'electron_file',
    path: 'C:\\modules\\old_key.db',
  });
  // The fake host has no getBundle, so the page answers, and it holds no such module.
  expect(await modules.moduleDbGetBundle('old key')).toBeNull();
});
