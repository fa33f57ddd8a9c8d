/*
 * Finds an entry by its number in up to three places: a small memory cache, the store, and the
 * lexicon file. Until the store is marked with the current version, the file answers, and loading
 * it starts a background copy into the store. Once that copy is complete, single rows suffice and
 * the file can be let go from memory. An Electron host may supply rows in place of the local
 * store.
 */
import { getElectronAPI, inBackground, isPlainObject, runOnce, taskQueue } from '../../platform';
import {
  sqliteGetStrongsEntry,
  sqliteIsStrongsIndexed,
  sqliteMarkStrongsIndexed,
  sqlitePutStrongsEntriesBatch,
} from '../../storage';
import { readLexiconVersion, type StrongsLexiconFile } from './lexiconFiles';
import { parseStrongNumber, type StrongsEntry } from './strongsNumber';

// Entries by number. The file is large, so it is copied into `book.db` once and later runs read single rows.

const LEXICON_PATH = './bible/strongs/lexicon.json';
const STRONGS_ENTRY_CACHE_LIMIT = 200;
const BATCH = 240;
const IDLE_TIMEOUT_MS = 1200;

/**
 * Both methods are optional, so callers test for the method itself and not just for the host.
 */
interface HostLexicon {
  getStrongsEntry?(strong: string): Promise<StrongsEntry | null | undefined>;
  ensureStrongs?(): Promise<void>;
}
const hostLexicon = () => getElectronAPI()?.bibleData as HostLexicon | undefined;

async function fetchLexicon(): Promise<StrongsLexiconFile> {
  const response = await fetch(LEXICON_PATH);
  if (!response.ok) throw new Error(`Strong's lexicon load failed (${response.status})`);
  const file: StrongsLexiconFile = await response.json();
  isInMemory = true;
  // Not awaited, so the caller has the file at once. Runs go through one queue, and a later run
  // finds the finished index and returns early.
  inBackground('strongsLexiconService', () => indexingRuns(() => indexStrongsLexicon(file.entries)));
  return file;
}

/**
 * Reassigned when memory is released, which is why loadStrongsLexicon calls it through a function
 * and doesn't export it directly.
 */
let load = runOnce(fetchLexicon);
let isInMemory = false;
const indexingRuns = taskQueue();

export const loadStrongsLexicon = (): Promise<StrongsLexiconFile> => load();

/**
 * The timeout keeps a busy page from holding up the copy for good; where requestIdleCallback is
 * missing, setTimeout still lets other work run between batches.
 */
const pageIsIdle = () =>
  new Promise((resolve) =>
    typeof requestIdleCallback === 'function'
      ? requestIdleCallback(resolve, { timeout: IDLE_TIMEOUT_MS })
      : setTimeout(resolve),
  );

async function indexStrongsLexicon(entries: StrongsLexiconFile['entries']): Promise<void> {
  if (await isStrongsLexiconIndexed()) return;
  const items = Object.entries(entries).map(([strong, entry]) => ({ strong, entry }));
  // 500 entries would go in as 240, 240 and 20, with a pause before each batch.
  for (let at = 0; at < items.length; at += BATCH) {
    await pageIsIdle();
    await sqlitePutStrongsEntriesBatch(items.slice(at, at + BATCH));
  }
  // Must come last. If a batch fails, the store stays unmarked, lookups keep using the file, and
  // the next load copies again.
  await sqliteMarkStrongsIndexed(await readLexiconVersion());
}

/** Whether the store holds this build of the lexicon. A store that can't be opened holds none. */
export const isStrongsLexiconIndexed = async (): Promise<boolean> =>
  sqliteIsStrongsIndexed(await readLexiconVersion()).catch(() => false);

/**
 * A Map keeps the order of first insertion, and setting a known key doesn't move it. The oldest
 * entry is thus the one first read, not the one least recently used.
 */
const cache = new Map<string, StrongsEntry>();

/** Drops the oldest entries and tells how many. */
export function pruneStrongsEntryCache(limit = STRONGS_ENTRY_CACHE_LIMIT): number {
  // With 203 entries and a limit of 200, the first three keys go. Below the limit the surplus is 0
  // and no key is copied.
  const surplus = Math.max(0, cache.size - limit);
  for (const strong of surplus ? [...cache.keys()].slice(0, surplus) : []) cache.delete(strong);
  return surplus;
}

/** @public */
export const clearStrongsEntryCache = (): void => cache.clear();

async function storedEntry(strong: string): Promise<StrongsEntry | null> {
  const host = hostLexicon();
  const entry = await (host?.getStrongsEntry ? host.getStrongsEntry(strong) : sqliteGetStrongsEntry(strong));
  // The number asked for is written over the row's own, so that the entry carries the key it was
  // found by.
  return isPlainObject(entry) ? { ...entry, strong } : null;
}

/** Straight from the file; null for anything but a number. */
export async function lookupBundledStrongsEntry(text: string): Promise<StrongsEntry | null> {
  const strong = parseStrongNumber(text);
  return (strong && (await loadStrongsLexicon()).entries[strong]) || null;
}

async function readEntry(strong: string): Promise<StrongsEntry | null> {
  // Here a failed load of the file reaches the caller, since there is nothing else to answer with.
  if (!(await isStrongsLexiconIndexed())) return lookupBundledStrongsEntry(strong);
  const stored = await storedEntry(strong);
  // A row without a word or transliteration is not enough, so the file is tried. If that fails or
  // lacks the number, the incomplete row is still returned.
  if (stored?.word?.trim() && stored.transliteration?.trim()) return stored;
  return (await lookupBundledStrongsEntry(strong).catch(() => null)) ?? stored;
}

/**
 * Expects a number already in the form of parseStrongNumber, since it serves as the cache key
 * unchanged. A null result isn't cached, so a missing number is looked up again each time.
 */
export async function strongsEntryOfNumber(strong: string): Promise<StrongsEntry | null> {
  const entry = cache.get(strong) ?? (await readEntry(strong));
  if (entry) cache.set(strong, entry);
  pruneStrongsEntryCache();
  return entry;
}

export const preloadStrongsLexicon = (): void =>
  inBackground('strongsLexiconService', async () => {
    const host = hostLexicon();
    // A host that can prepare its own lexicon does so, and the page then doesn't load the file.
    if (host?.ensureStrongs) await host.ensureStrongs();
    else if (!(await isStrongsLexiconIndexed())) await loadStrongsLexicon();
  });

/**
 * HEAD asks whether the file is there without downloading it; a network failure counts as no.
 */
export const isOfflineStrongsLexiconAvailable = async (): Promise<boolean> =>
  (await isStrongsLexiconIndexed()) ||
  fetch(LEXICON_PATH, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  );

/** @public */
export async function releaseStrongsLexiconMemoryIfIndexed(): Promise<boolean> {
  // Without a complete store the file is still needed for every uncached lookup, so it is kept.
  if (!isInMemory || !(await isStrongsLexiconIndexed())) return false;
  // A fresh runOnce drops the reference to the loaded file, and a later call fetches it again.
  load = runOnce(fetchLexicon);
  isInMemory = false;
  return true;
}
