/*
 * Decides for each module operation whether the IPC host or the page carries it out, and describes
 * the methods that such a host may offer. servedByModuleHost takes a selector for the host's
 * method and a page version with the same arguments and answer, and returns one function that
 * chooses between them at each call. The choice is made per method, so a host that offers only
 * some of them leaves the rest to the page.
 */
import { getElectronAPI } from '../../platform';
import type { BibleBundle, BibleChapter } from '../../scripture/references';
import type { DictionaryRow } from './moduleEntries';
import type { ModuleInstallValues } from './moduleFiles';
import type { BibleBundleHeader, BibleIndexReconcileResult, StoredVerse } from './moduleVerses';

export interface ModuleWriteOptions {
  /** Leaves the change in memory; a later write, flush or closing stores it. For callers that write many batches. */
  deferPersist?: boolean;
}

export interface DictionaryHit {
  headword: string;
  snippet: string;
  /** The lower the better; 0 when the hit was not found through the full-text index. */
  rank: number;
}

export interface VerseHit {
  book: string;
  chapter: number;
  verse: number;
  snippet: string;
  rank: number;
}

/** The module databases that the IPC host keeps as files of its own. */
interface ModuleDbHost {
  /**
   * Takes a key as well as a code: moduleDbHas may ask up to three times, with the code, its
   * storage key and an older stored key.
   */
  has(code: string): Promise<boolean>;
  getBundle(code: string): Promise<unknown>;
  putBundle(code: string, category: string, bundle: unknown): Promise<void>;
  putBundleMeta(code: string, header: BibleBundleHeader): Promise<void>;
  /**
   * The answer is cleaned by moduleDbGetBibleChapter afterwards.
   */
  getBibleChapter(code: string, book: string, chapter: number): Promise<BibleChapter | null>;
  rebuildBibleBundle(code: string, header: BibleBundleHeader): Promise<BibleBundle | null>;
  insertVerses(code: string, rows: readonly StoredVerse[], options?: ModuleWriteOptions): Promise<void>;
  insertFtsVerses(code: string, rows: readonly StoredVerse[], options?: ModuleWriteOptions): Promise<void>;
  rebuildFtsFromVerses(code: string): Promise<number>;
  reconcileBibleIndex(code: string): Promise<BibleIndexReconcileResult>;
  countFtsVerses(code: string): Promise<number>;
  countBibleVerses(code: string): Promise<number>;
  hasBibleVerses(code: string): Promise<boolean>;
  insertDictionary(code: string, rows: readonly DictionaryRow[], options?: ModuleWriteOptions): Promise<void>;
  /**
   * Null means that no install record has been written.
   */
  getInstallState(code: string): Promise<ModuleInstallValues | null>;
  upsertInstallState(code: string, values: ModuleInstallValues, options?: ModuleWriteOptions): Promise<void>;
  clearIndex(code: string, options?: ModuleWriteOptions): Promise<void>;
  listInstalled(category?: string): Promise<string[]>;
  listAllRawKeys(): Promise<string[]>;
  delete(key: string): Promise<void>;
  exportBytes(code: string): Promise<Uint8Array>;
  /**
   * The page version ignores the category and takes the file as it is.
   */
  importBytes(code: string, category: string, bytes: Uint8Array): Promise<void>;
  flushPersist(code: string): Promise<void>;
  getModulesDir(): Promise<string>;
  ensureDictionaryFts(code: string): Promise<boolean>;
  searchDictionary(code: string, query: string, limit: number): Promise<DictionaryHit[]>;
  findDictionaryPassage(
    code: string,
    books: readonly string[],
    chapter: number,
    verse: number | undefined,
    limit: number,
  ): Promise<DictionaryHit[]>;
  searchVersesFts(code: string, query: string, limit?: number): Promise<VerseHit[]>;
  searchVersesLike(code: string, query: string, limit?: number): Promise<VerseHit[]>;
  findVersesWithWord(code: string, word: string): Promise<StoredVerse[]>;
  isFtsEnabled(code: string): Promise<boolean>;
}

/**
 * Partial because any method may be absent. The cast checks nothing at run time, so callers have
 * to test for a method before using it.
 */
export const moduleDbHost = () => getElectronAPI()?.moduleDb as Partial<ModuleDbHost> | undefined;

/** An operation that the IPC host serves when it has it, and the page otherwise. */
export function servedByModuleHost<Args extends unknown[], Answer>(
  onHost: (host: Partial<ModuleDbHost>) => ((...args: Args) => Promise<Answer>) | undefined,
  inPage: (...args: Args) => Promise<Answer>,
): (...args: Args) => Promise<Answer> {
  return (...args) => {
    // Looked up at each call and not when the operation is defined, since the wrappers are built
    // while modules load and a host may appear later, as the fake one does in the tests.
    const host = moduleDbHost();
    const serve = host && onHost(host);
    // The host is passed as this, because the method has been taken off its object. A rejection
    // from the host goes to the caller; the page version isn't tried after it.
    return serve ? serve.apply(host, args) : inPage(...args);
  };
}
