import type { DictionaryBundle } from '../../documents/cleanup';
import type { BookLines } from '../../storage';
import type { ResourceBundle, TopicalBundle } from './cleanBundle';
import { recentBundles } from './recentBundles';

/** A whole Bible or dictionary takes several megabytes. */
const BUNDLE_MEMORY_CACHE_LIMIT = 4;

/** Bundles as the app shows them. */
export const cleanBundles = recentBundles<ResourceBundle>(BUNDLE_MEMORY_CACHE_LIMIT);
/** Bundles as they are stored: a search cleans only what it finds. */
export const rawBundles = recentBundles<DictionaryBundle | TopicalBundle>(BUNDLE_MEMORY_CACHE_LIMIT);

/** `key` has the same lines in the form in which words are compared. */
export type SearchedBook = BookLines & { key: string };
/**
 * The texts of the installed Bibles that were searched, as the reader shows them: only three databases can be open at
 * once.
 */
export const searchedBibles = new Map<string, Promise<readonly SearchedBook[]>>();

/** The user's edits of a Bible have changed, or without a code what changes all Bibles. */
export function forgetSearchedText(code?: string): void {
  if (code) searchedBibles.delete(code);
  else searchedBibles.clear();
}

const changes = new Map<string, number>();
let changesOfAll = 0;

/**
 * Keeps what `read` gives, unless the module was stored or deleted meanwhile: a slow reader must not bring back
 * what is gone.
 */
export async function readUnlessChanged<T>(
  code: string,
  read: () => Promise<T>,
  keep: (value: T) => unknown,
): Promise<T> {
  const generation = () => `${changesOfAll} ${changes.get(code.trim()) ?? 0}`;
  const before = generation();
  const value = await read();
  if (generation() === before) await keep(value);
  return value;
}

const answers = { installed: new Map<string, boolean>(), readable: new Map<string, boolean>() };

/** Catalogue screens ask again and again; the answer holds until the module changes. */
export async function remembered(
  question: keyof typeof answers,
  code: string,
  ask: () => Promise<boolean>,
): Promise<boolean> {
  const known = answers[question].get(code.trim());
  return known ?? readUnlessChanged(code, ask, (answer) => answers[question].set(code.trim(), answer));
}

export function invalidateReadableBibleCache(code?: string): void {
  for (const known of Object.values(answers)) {
    if (code === undefined) known.clear();
    else known.delete(code.trim());
  }
}

export function clearResourceBundleMemoryCache(): void {
  cleanBundles.clear();
  rawBundles.clear();
  searchedBibles.clear();
}

/** Forgets what is held of a module, or of all. */
export function forgetResourceBundleCache(code?: string): void {
  invalidateReadableBibleCache(code);
  if (code === undefined) {
    changesOfAll++;
    clearResourceBundleMemoryCache();
  } else {
    changes.set(code.trim(), (changes.get(code.trim()) ?? 0) + 1);
    cleanBundles.delete(code);
    rawBundles.delete(code);
    searchedBibles.delete(code.trim());
  }
}

/** Gives the number of bundles that were dropped. @public */
export const pruneResourceBundleMemoryCache = (limit = BUNDLE_MEMORY_CACHE_LIMIT): number =>
  cleanBundles.prune(Math.max(0, Math.floor(limit)));
