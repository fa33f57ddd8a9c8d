/*
 * Gives other features one set of database operations and sends each to the desktop host or to the
 * page's own `book.db`. Most are made by `served` from the name of a host operation and the page
 * function that does the same work. The rest are written out because an answer must be reshaped, a
 * column must exist first, or an older place has to be read too. Whole modules go through the
 * module database functions, and `book.db` is read for them only when there is no host. A reset
 * passes through these stores in turn and is announced at the end.
 */
import { announce, hasErrorCode } from '../../platform';
import type { BibleBundle } from '../../scripture/references';
import { resetAiDatabase } from '../ai/aiDb';
import * as library from '../documents/documentLibrary';
import * as reading from '../documents/documentReading';
import { browserDocumentLibrarySearch } from '../documents/documentSearch';
import {
  type BibleLoadStatus,
  ensureBrowserBibleBundleStoreReady,
  hasBooks,
  idbClearBibleBundleStore,
  idbGetBibleMeta,
  idbPutBibleMeta,
} from '../modules/browserBibleBundleStore';
import { moduleDbClearIndex } from '../modules/moduleContent';
import {
  type ModuleInstallState,
  moduleDbClearAll,
  moduleDbDelete,
  moduleDbGetBundle,
  moduleDbGetInstallState,
  moduleDbHas,
  moduleDbListInstalled,
  moduleDbPutBundle,
  moduleDbUpsertInstallState,
} from '../modules/moduleDb';
import * as rows from '../modules/moduleRows';
import { moduleDbSearchVerses } from '../modules/moduleSearch';
import { callHost, hostDatabase } from '../sqlite/hostDatabase';
import { served } from '../sqlite/hostSqlite';
import { browserGetResourceBundle, browserListInstalledResourceCodes } from '../startup/legacyBundles';
import {
  BROWSER_SQLITE_PATH_LABEL,
  bookDb,
  browserExportDbBytes,
  browserFactoryReset,
  browserGetTablePreview,
  browserImportDbBytes,
  browserListTablesWithCounts,
} from './browserSqliteStore';
import * as lexicons from './lexiconTables';
import * as resources from './resourceRows';
import { ensureModuleIdColumnOnce } from './resourcesTable';
import * as words from './voiceAndWords';

// Every operation on `book.db` that other features may ask for, wherever it is kept: by the IPC host in a file of its
// own, or in the page. Modules have databases of their own.

const ONCE = { once: true };

/** @public */
export const isSqliteAvailable = () => hostDatabase('sqlite') !== null || bookDb.isOpen;

/** What the user is shown as the place of the database. @public */
export async function getSqliteDbPath(): Promise<string | null> {
  // The host is looked up at each call and not remembered, so the answer follows whoever keeps the
  // database at that moment.
  const host = hostDatabase('sqlite');
  if (host) return callHost<string>(host, 'getDbPath');
  // Asking for the path does not open the database: until something else has opened it, the answer
  // is null.
  return bookDb.isOpen ? BROWSER_SQLITE_PATH_LABEL : null;
}

/** Empties all main databases and deletes every module. Whoever remembers their texts hears of it. @public */
export async function factoryResetSqlite(): Promise<void> {
  // The steps run one after another, and a failure ends the reset there: later databases keep
  // their contents and nothing is announced.
  await moduleDbClearAll();
  // `served` only makes the operation; the second pair of parentheses runs it.
  await served('factoryReset', browserFactoryReset, ONCE)();
  await resetAiDatabase();
  // With a host, the record of which Bibles were read is kept there, as sqliteGetBibleMeta shows.
  // In the page it lies outside `book.db`, so the reset above does not reach it.
  if (!hostDatabase('sqlite')) await idbClearBibleBundleStore();
  // Comes last, so that listeners who read again at once find the emptied databases.
  announce('halvenmoor-databases-reset');
}

/** @public */
export const isFts5Enabled = served('isFts5Enabled', rows.browserIsFts5Enabled);
/** @public */
export const sqliteListTables = served('listTables', browserListTablesWithCounts, ONCE);
/** @public */
export const sqliteGetTablePreview = served('getTablePreview', browserGetTablePreview, ONCE);

/** Resolves when every change so far is stored, and fails where one is refused. The host stores each change itself. */
export async function sqliteFlushPersist(): Promise<void> {
  if (!hostDatabase('sqlite')) await bookDb.settle();
}
/**
 * Kept private because its answer still has to be wrapped below.
 */
const exportBytes = served('exportDbBytes', browserExportDbBytes, ONCE);
/**
 * Callers get a Uint8Array whichever form the bytes arrive in, such as a plain array of numbers or
 * an ArrayBuffer.
 */
export const sqliteExportDbBytes = async (): Promise<Uint8Array> => new Uint8Array(await exportBytes());
/** @public */
export const sqliteImportDbBytes = served('importDbBytes', browserImportDbBytes, ONCE);

// Tagged texts and lexicons

export const sqliteGetTaggedBundle = served('getTaggedBundle', lexicons.browserGetTaggedBundle, ONCE);
/**
 * The text in quotes is the name under which the host is asked, so it can't be renamed here alone.
 * The same holds for every `served` operation below.
 */
export const sqlitePutTaggedBundle = served('putTaggedBundle', lexicons.browserPutTaggedBundle, ONCE);
export const sqliteGetTaggedChapter = served('getTaggedChapter', lexicons.browserGetTaggedChapter, ONCE);
export const sqlitePutTaggedChapter = served('putTaggedChapter', lexicons.browserPutTaggedChapter, ONCE);
export const sqlitePutTaggedChaptersBatch = served(
  'putTaggedChaptersBatch',
  lexicons.browserPutTaggedChaptersBatch,
  ONCE,
);
/**
 * With a host that lacks this operation the call fails with NOT_SUPPORTED, even if the page has
 * tagged texts of its own.
 */
export const sqliteGetTaggedMeta = served('getTaggedMeta', lexicons.browserGetTaggedMeta, ONCE);
export const sqlitePutTaggedMeta = served('putTaggedMeta', lexicons.browserPutTaggedMeta, ONCE);
export const sqliteGetStrongsEntry = served('getStrongsEntry', lexicons.browserGetStrongsEntry, ONCE);
export const sqlitePutStrongsEntriesBatch = served(
  'putStrongsEntriesBatch',
  lexicons.browserPutStrongsEntriesBatch,
  ONCE,
);
export const sqliteIsStrongsIndexed = served('isStrongsIndexed', lexicons.browserIsStrongsIndexed, ONCE);
export const sqliteMarkStrongsIndexed = served('markStrongsIndexed', lexicons.browserMarkStrongsIndexed, ONCE);
export const sqliteGetStrongsKo = served('getStrongsKo', lexicons.browserGetStrongsKo, ONCE);
/** @public */
export const sqlitePutStrongsKoBatch = served('putStrongsKoBatch', lexicons.browserPutStrongsKoBatch, ONCE);
/** @public */
export const sqliteGetStrongsKoMeta = served('getStrongsKoMeta', lexicons.browserGetStrongsKoMeta, ONCE);
/** @public */
export const sqliteIsStrongsKoIndexed = served('isStrongsKoIndexed', lexicons.browserIsStrongsKoIndexed, ONCE);
/** @public */
export const sqliteMarkStrongsKoIndexed = served('markStrongsKoIndexed', lexicons.browserMarkStrongsKoIndexed, ONCE);
/** @public */
export const sqliteClearStrongsKo = served('clearStrongsKo', lexicons.browserClearStrongsKo, ONCE);

// The registry of modules

const upsertResources = served('upsertResourcesBatch', resources.browserUpsertResourcesBatch);
/**
 * Not exported, so that callers come through sqliteUpsertResource, which sees to the column first.
 */
const upsertResource = served('upsertResource', resources.browserUpsertResource);
export async function sqliteUpsertResource(record: resources.ResourceRecord): Promise<void> {
  // Records carry a `module_id`, and writing one fails on a table without that column. This lets
  // modules be registered before the schema migration has run.
  await ensureModuleIdColumnOnce();
  await upsertResource(record);
}
export async function sqliteUpsertResourcesBatch(records: readonly resources.ResourceRecord[]): Promise<void> {
  // The batch needs the same order: first the column, then the rows.
  await ensureModuleIdColumnOnce();
  await upsertResources(records);
}
export const sqliteDeleteResource = served('deleteResource', resources.browserDeleteResource);
/**
 * Kept private because ids have to be trimmed and checked before they get here.
 */
const deleteByModuleId = served('deleteResourceByModuleId', resources.browserDeleteResourceByModuleId);
/**
 * A blank id gives false without asking the database. Otherwise the trimmed id is used, so ' abc '
 * deletes the row of 'abc'.
 */
export const sqliteDeleteResourceByModuleId = async (moduleId: string): Promise<boolean> =>
  moduleId.trim() !== '' && deleteByModuleId(moduleId.trim());
export const sqliteListResources = served('listResources', resources.browserListResources);
export const sqliteGetResourceByCode = served('getResourceByCode', resources.browserGetResourceByCode);
export const sqliteGetResourceByModuleId = served('getResourceByModuleId', resources.browserGetResourceByModuleId);
export const sqliteCountResources = served('countResources', resources.browserCountResources);

// Module texts that older releases kept as rows

const insertDictionaryEntry = served('insertDictionaryEntry', rows.browserInsertDictionaryEntry);
/** @public */
export async function sqliteInsertDictionaryEntry(entry: rows.BookDictionaryRow): Promise<number> {
  // An answer of 7 or { id: 7 } gives 7, and an object without an id gives 0. The declared type is
  // wider than what the page function returns, and since TypeScript narrows it to a number on
  // assignment, the other branch needs its cast.
  const answer: number | { id?: number } = await insertDictionaryEntry(entry);
  // The host may answer with the row.
  return typeof answer === 'number' ? answer : ((answer as { id?: number }).id ?? 0);
}
/** @public */
export const sqliteInsertDictionaryEntriesBatch = served(
  'insertDictionaryEntriesBatch',
  rows.browserInsertDictionaryEntriesBatch,
);
/** @public */
export const sqliteInsertBibleVerse = served('insertBibleVerse', rows.browserInsertBibleVerse);
/** @public */
export const sqliteInsertBibleVersesBatch = served('insertBibleVersesBatch', rows.browserInsertBibleVersesBatch);
/** @public */
export const sqliteInsertFtsBibleVersesBatch = served(
  'insertFtsBibleVersesBatch',
  rows.browserInsertFtsBibleVersesBatch,
);
/** @public */
export const sqliteInsertFtsDictionaryBatch = served('insertFtsDictionaryBatch', rows.browserInsertFtsDictionaryBatch);
/** @public */
export const sqliteSearchDictionaryFts = served('searchDictionaryFts', rows.browserSearchDictionaryFts);
/** @public */
export const sqliteSearchDictionaryLike = served('searchDictionaryLike', rows.browserSearchDictionaryLike);

// Whole modules, each in its own database

/** @public */
export async function sqliteGetBibleBundle(code: string): Promise<BibleBundle | null> {
  // The stored document may be of any category, so one that `hasBooks` turns down is answered like
  // a missing module, with null.
  const bundle = await moduleDbGetBundle(code);
  return hasBooks(bundle) ? bundle : null;
}
/** @public */
export const sqlitePutBibleBundle = (code: string, bundle: BibleBundle) => moduleDbPutBundle(code, 'bible', bundle);

/** The module's document; older releases kept it in `book.db`. */
export async function sqliteGetResourceBundle(code: string): Promise<unknown> {
  const bundle = await moduleDbGetBundle(code);
  // A module's own database comes first. With a host its answer is final even when nothing was
  // found, because the older rows are looked for only in the page's `book.db`.
  if (bundle || hostDatabase('sqlite')) return bundle;
  // The older rows are read directly and not through `served`, so the database has to be opened
  // here first.
  await bookDb.open();
  return browserGetResourceBundle(code);
}
/** @public */
export const sqliteSearchBibleVersesFts = (code: string, query: string, limit = 50) =>
  moduleDbSearchVerses(query, code, limit);
/** @public */
export const sqliteSearchBibleVersesLike = (code: string, query: string, limit = 50) =>
  moduleDbSearchVerses(query, code, limit, false);
/** @public */
export const sqliteUpsertModuleInstallState = ({ resource_code, ...state }: ModuleInstallState) =>
  moduleDbUpsertInstallState(resource_code, state);
/** @public */
export const sqliteClearModuleIndex = moduleDbClearIndex;
/** @public */
export const sqliteDeleteBibleBundle = moduleDbDelete;
/** @public */
export const sqliteDeleteResourceBundle = moduleDbDelete;
/** @public */
export const sqliteGetModuleInstallState = moduleDbGetInstallState;
/** @public */
export const sqliteHasBibleBundle = moduleDbHas;
/** @public */
export const sqliteHasResourceBundle = moduleDbHas;
/**
 * Takes the code, the category and the document, in that order; sqlitePutBibleBundle is the same
 * call with the category set to 'bible'.
 */
export { moduleDbPutBundle as sqlitePutResourceBundle };

/** The codes of all modules of a category on this device; a source that can't be read adds none. */
export async function sqliteListInstalledResourceCodes(category?: string): Promise<string[]> {
  // The sources are held as functions, so none starts reading before the list is complete.
  const sources = [() => moduleDbListInstalled(category)];
  if (!hostDatabase('sqlite'))
    sources.push(async () => {
      // Opening inside the source keeps a failure to itself. If this stood before the list, a
      // database that can't be opened would also hide the modules that have their own.
      await bookDb.open();
      return browserListInstalledResourceCodes(category);
    });
  // Waits for every source and does not reject when one fails, as Promise.all would.
  const found = await Promise.allSettled(sources.map((source) => source()));
  // A module can be both in its own database and among the older rows, hence the set: ['krv',
  // 'abc'] and ['krv'] give ['abc', 'krv']. If all sources fail the list is empty, which callers
  // can't tell from a device without modules.
  return [...new Set(found.flatMap((result) => (result.status === 'fulfilled' ? result.value : [])))].sort();
}

/** Which built-in Bibles were read on this device. */
export async function sqliteGetBibleMeta(): Promise<BibleLoadStatus | null> {
  // Written out instead of using `served`, because the page's store must be made ready before it
  // is read.
  const host = hostDatabase('sqlite');
  if (host) return callHost(host, 'getBibleMeta');
  await ensureBrowserBibleBundleStoreReady();
  return idbGetBibleMeta();
}
export async function sqlitePutBibleMeta(status: BibleLoadStatus): Promise<void> {
  const host = hostDatabase('sqlite');
  // The host takes its arguments as a list, so the single status is wrapped in one.
  if (host) return callHost(host, 'putBibleMeta', [status]);
  // The store must be ready before the write, just as before the read above.
  await ensureBrowserBibleBundleStoreReady();
  await idbPutBibleMeta(status);
}

// Words

/** @public */
export const sqliteUserDictAddWord = served('userDictAddWord', words.browserUserDictAddWord);
/** @public */
export const sqliteUserDictDeleteWord = served('userDictDeleteWord', words.browserUserDictDeleteWord);
/** @public */
export const sqliteUserDictListWords = served('userDictListWords', words.browserUserDictListWords);

// The library of imported documents

export const sqliteDocumentLibrarySaveDoc = served('documentLibrarySaveDoc', library.browserDocumentLibrarySaveDoc);
/** @public */
export const sqliteDocumentLibraryDeleteDoc = served(
  'documentLibraryDeleteDoc',
  library.browserDocumentLibraryDeleteDoc,
);
/**
 * Page function and host are called through the same export, so a change to the parameters of one
 * has to be made in the other as well. This goes for all operations of the library.
 */
export const sqliteDocumentLibraryUpdateDoc = served(
  'documentLibraryUpdateDoc',
  library.browserDocumentLibraryUpdateDoc,
);
export const sqliteDocumentLibraryUpdatePageText = served(
  'documentLibraryUpdatePageText',
  library.browserDocumentLibraryUpdatePageText,
);
export const sqliteDocumentLibrarySoftDeleteDocs = served(
  'documentLibrarySoftDeleteDocs',
  library.browserDocumentLibrarySoftDeleteDocs,
);
export const sqliteDocumentLibraryRestoreDocs = served(
  'documentLibraryRestoreDocs',
  library.browserDocumentLibraryRestoreDocs,
);
export const sqliteDocumentLibraryPermanentDeleteDocs = served(
  'documentLibraryPermanentDeleteDocs',
  library.browserDocumentLibraryPermanentDeleteDocs,
);
/** @public */
export const sqliteDocumentLibraryClearTrash = served(
  'documentLibraryClearTrash',
  library.browserDocumentLibraryClearTrash,
);

/**
 * Kept private so that callers get the version below, which copes with a host that lacks the
 * operation.
 */
const findByChecksum = served('documentLibraryFindByChecksum', reading.browserDocumentLibraryFindByChecksum);
/** Null also where the host can't look for it. */
export const sqliteDocumentLibraryFindByChecksum = (checksum: string) =>
  findByChecksum(checksum).catch((error) => {
    // To the caller this looks like a document that was not imported yet, so an import can go on
    // without the check for duplicates.
    if (hasErrorCode(error, 'NOT_SUPPORTED')) return null;
    // Other errors must pass through. Answering null for a database that could not be read would
    // claim that the document is not there.
    throw error;
  });
export const sqliteDocumentLibraryGetDoc = served('documentLibraryGetDoc', reading.browserDocumentLibraryGetDoc);
export const sqliteDocumentLibraryGetPages = served('documentLibraryGetPages', reading.browserDocumentLibraryGetPages);
export const sqliteDocumentLibraryGetVersionHistory = served(
  'documentLibraryGetVersionHistory',
  reading.browserDocumentLibraryGetVersionHistory,
);
export const sqliteDocumentLibraryListDocs = served('documentLibraryListDocs', reading.browserDocumentLibraryListDocs);
/** @public */
export const sqliteDocumentLibraryListMetadataValues = served(
  'documentLibraryListMetadataValues',
  reading.browserDocumentLibraryListMetadataValues,
);
export const sqliteDocumentLibrarySearch = served('documentLibrarySearch', browserDocumentLibrarySearch);
