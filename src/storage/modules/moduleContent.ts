/*
 * Stores, reads, re-indexes and empties the verses and dictionary entries of modules. Each
 * operation goes to the IPC host when that offers a matching method, and otherwise runs in the
 * page on a database that withModule hands over. Where rows need preparing, chapters need cleaning
 * or remembered counts must be dropped, an exported function wraps a private operation, so that
 * this happens on either route. Writes are stored at once unless the caller passes deferPersist.
 */
import { cleanBibleChapter, cleanImportedBodyText, mergeDuplicateVerseRows } from '../../documents/cleanup';
import type { BibleChapter } from '../../scripture/references';
import { hasTable } from '../sqlite/tableRows';
import { invalidateModuleDbCachesForCode } from './moduleDb';
import { type ModuleWriteOptions, servedByModuleHost } from './moduleDbHost';
import { type DictionaryRow, insertEntries } from './moduleEntries';
import {
  bundleFromVerses,
  insertIndexedVerses,
  insertVerses,
  readChapter,
  rebuildIndex,
  reconcileIndex,
  type StoredVerse,
} from './moduleVerses';
import { withModule } from './openModules';

const storeVerses = servedByModuleHost(
  (host) => host.insertVerses,
  async (code, rows, { deferPersist = false }: ModuleWriteOptions = {}) => {
    // An empty batch stops here, because withModule with a create option would otherwise set up a
    // Bible module that has no verses.
    if (rows.length) await withModule(code, (db) => insertVerses(db, rows), { create: 'bible', store: !deferPersist });
  },
);

/** Adds verses; one that is there already gets the new text, and two rows of one verse become one. */
export async function moduleDbInsertVersesBatch(
  code: string,
  rows: readonly StoredVerse[],
  options: ModuleWriteOptions = {},
): Promise<void> {
  // Merging happens before the route is chosen, so the IPC host gets the merged rows too.
  await storeVerses(code, mergeDuplicateVerseRows(rows), options);
  // Without this, moduleDbCountBibleVerses could go on answering with the number from before the
  // batch.
  invalidateModuleDbCachesForCode(code);
}

/** @public */
export const moduleDbInsertFtsVersesBatch = servedByModuleHost(
  (host) => host.insertFtsVerses,
  async (code, rows, { deferPersist = false }: ModuleWriteOptions = {}) => {
    if (rows.length)
      await withModule(code, (db) => insertIndexedVerses(db, rows), { create: 'bible', store: !deferPersist });
  },
);

/** @public */
export const moduleDbRebuildFtsFromVerses = servedByModuleHost(
  (host) => host.rebuildFtsFromVerses,
  async (code) => (await withModule(code, rebuildIndex, { store: true })) ?? 0,
);

/**
 * Nothing is created for a code that has no module: withModule then gives no result, and the
 * answer is zero counts with remapped false.
 */
export const moduleDbReconcileBibleSearchIndex = servedByModuleHost(
  (host) => host.reconcileBibleIndex,
  async (code) =>
    (await withModule(code, reconcileIndex, { store: true })) ?? { verseCount: 0, ftsCount: 0, remapped: false },
);

/** @public */
export const moduleDbCountFtsVerses = servedByModuleHost(
  (host) => host.countFtsVerses,
  async (code) =>
    (await withModule(code, (db) =>
      hasTable(db, 'fts_bible_verses')
        ? db.get<{ count: number }>('SELECT count(*) AS count FROM fts_bible_verses')?.count
        : 0,
    )) ?? 0,
);

const storedChapter = servedByModuleHost(
  (host) => host.getBibleChapter,
  (code, book, chapter) => withModule(code, (db) => readChapter(db, book, chapter)),
);

/**
 * The chapter is cleaned after reading, whichever route served it, and the stored rows stay as
 * they are. A null result is passed on without cleaning.
 */
export async function moduleDbGetBibleChapter(
  code: string,
  book: string,
  chapter: number,
): Promise<BibleChapter | null> {
  const found = await storedChapter(code, book, chapter);
  return found && cleanBibleChapter(found);
}

/** The Bible's verses as one document, under the given credits; null when it has none. */
export const moduleDbRebuildBibleBundleFromVerses = servedByModuleHost(
  (host) => host.rebuildBibleBundle,
  (code, header) => withModule(code, (db) => bundleFromVerses(db, header)),
);

const storeEntries = servedByModuleHost(
  (host) => host.insertDictionary,
  async (code, rows, { deferPersist = false }: ModuleWriteOptions = {}) => {
    if (rows.length)
      await withModule(code, (db) => insertEntries(db, rows), { create: 'dictionary', store: !deferPersist });
  },
);

/** @public */
export const moduleDbInsertDictionaryBatch = (
  code: string,
  rows: readonly DictionaryRow[],
  options: ModuleWriteOptions = {},
): Promise<void> =>
  storeEntries(
    code,
    rows.map((row) => ({ ...row, body: cleanImportedBodyText(row.body) })),
    options,
  );

const clearContent = servedByModuleHost(
  (host) => host.clearIndex,
  async (code, { deferPersist = false }: ModuleWriteOptions = {}) => {
    // There is no create option, so emptying a module that doesn't exist doesn't bring one into
    // being.
    await withModule(
      code,
      (db) =>
        db.transaction(() => {
          // The full-text tables are missing where the engine has no FTS5, and an imported file
          // may lack others, so each table is looked up before its DELETE.
          for (const table of [
            'bible_verses',
            'dictionary_entries',
            'fts_bible_verses',
            'fts_dictionary',
            'module_install_state',
          ])
            if (hasTable(db, table)) db.run(`DELETE FROM ${table}`);
        }),
      { store: !deferPersist },
    );
  },
);

/** Empties a module before it is filled anew; its document and category stay. */
export async function moduleDbClearIndex(code: string, options: ModuleWriteOptions = {}): Promise<void> {
  await clearContent(code, options);
  invalidateModuleDbCachesForCode(code);
}
