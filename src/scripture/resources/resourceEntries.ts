import type { DictionaryBundle, DictionaryEntry } from '../../documents/cleanup';
import { normalizeLookupKey } from '../../platform';
import { sqliteGetResourceBundle } from '../../storage';
import { cleanBundles, rawBundles, readUnlessChanged } from '../bundles/bundleMemory';
import {
  cleanDictionary,
  cleanTopics,
  isDictionaryBundle,
  isTopicalBundle,
  type TopicalBundle,
  type TopicalEntry,
  withCleanBody,
} from '../bundles/cleanBundle';
import { compareLabels } from '../catalog/languageNames';

/** A module's entries as they come quickest, clean or not: cleaning a whole dictionary takes a third of a second. */
const quickBundle = async (code: string): Promise<unknown> =>
  cleanBundles.get(code) ??
  rawBundles.get(code) ??
  readUnlessChanged(
    code,
    () => sqliteGetResourceBundle(code),
    (stored) => {
      if (isDictionaryBundle(stored) || isTopicalBundle(stored)) rawBundles.set(code, stored);
    },
  );

/** A whole dictionary or commentary with clean bodies; null when the module is none. */
export async function getDictionaryResourceBundle(code: string): Promise<DictionaryBundle | null> {
  const held = cleanBundles.get(code);
  if (isDictionaryBundle(held)) return held;
  const bundle = await quickBundle(code);
  if (!isDictionaryBundle(bundle)) return null;
  return readUnlessChanged(
    code,
    () => cleanDictionary(bundle),
    (clean) => cleanBundles.set(code, clean),
  );
}

export const isTopicalModule = async (code: string): Promise<boolean> => isTopicalBundle(await quickBundle(code));

/** A whole topical index or encyclopedia with clean bodies; null when the module is none. */
export async function getTopicalResourceBundle(code: string): Promise<TopicalBundle | null> {
  const bundle = await quickBundle(code);
  return isTopicalBundle(bundle) ? cleanTopics(bundle) : null;
}

/** The entry of a headword, however it is written. */
export async function lookupDictionaryEntry(code: string, term: string): Promise<DictionaryEntry | null> {
  const bundle = await quickBundle(code);
  const wanted = normalizeLookupKey(term);
  if (!wanted || !isDictionaryBundle(bundle)) return null;
  const { entries } = bundle;
  const key =
    [term.trim(), wanted].find((name) => Object.hasOwn(entries, name)) ??
    Object.keys(entries).find((name) =>
      [name, entries[name]?.term ?? ''].some((title) => normalizeLookupKey(title) === wanted),
    );
  const entry = key === undefined ? undefined : entries[key];
  return entry ? withCleanBody(entry) : null;
}

/** "Aaron's rod" finds Aaron, and "aar" does too. */
function titleMatches(title: string | undefined, query: string): boolean {
  const key = normalizeLookupKey(title ?? '');
  return key !== '' && (key.includes(query) || query.includes(key));
}

/** The first entries whose headword contains the query or is contained in it, by headword. */
export async function searchDictionaryEntries(code: string, query: string, limit = 30): Promise<DictionaryEntry[]> {
  const bundle = await quickBundle(code);
  const wanted = normalizeLookupKey(query);
  if (!wanted || !isDictionaryBundle(bundle)) return [];
  const found: DictionaryEntry[] = [];
  for (const entry of Object.values(bundle.entries)) {
    if (found.length >= limit) break;
    if (titleMatches(entry.term, wanted)) found.push(withCleanBody(entry));
  }
  return found.sort((a, b) => compareLabels(a.term, b.term));
}

const searchableText = (text: string) => text.normalize('NFKC').toLowerCase();

/** Topics by title; with `includeBody` also those that only speak of the query, after the others. */
export async function searchTopicalTopics(
  code: string,
  query: string,
  limit = 30,
  { includeBody = false }: { includeBody?: boolean } = {},
): Promise<TopicalEntry[]> {
  const bundle = await quickBundle(code);
  const wanted = normalizeLookupKey(query);
  if (!wanted || !isTopicalBundle(bundle)) return [];
  const wantedInBody = searchableText(query.trim());
  const byTitle: TopicalEntry[] = [];
  const byBody: TopicalEntry[] = [];
  for (const topic of Object.values(bundle.topics)) {
    if (byTitle.length >= limit) break;
    if (titleMatches(topic.topic, wanted)) byTitle.push(topic);
    else if (
      includeBody &&
      byBody.length < limit &&
      wantedInBody.length >= 2 &&
      searchableText(topic.body).includes(wantedInBody)
    )
      byBody.push(topic);
  }
  byTitle.sort((a, b) => compareLabels(a.topic, b.topic));
  return [...byTitle, ...byBody].slice(0, limit).map(withCleanBody);
}
