import { cleanImportedBodyText, type DictionaryBundle } from '../../documents/cleanup';
import { isPlainObject, yieldToPage } from '../../platform';
import type { BibleBundle } from '../references';
import { type LooseBibleBundle, normalizeBibleBundleWithPauses } from './bibleBundles';

export interface TopicalEntry {
  topic: string;
  body: string;
  scriptureRefs: string[];
}

/** A topical index or encyclopedia as one document. */
export interface TopicalBundle {
  versionName?: string;
  topics: Record<string, TopicalEntry>;
}

/** The whole content of a module. Commentaries have the form of dictionaries. */
export type ResourceBundle = BibleBundle | DictionaryBundle | TopicalBundle;

export const isDictionaryBundle = (value: unknown): value is DictionaryBundle =>
  isPlainObject(value) && isPlainObject(value.entries);
export const isTopicalBundle = (value: unknown): value is TopicalBundle =>
  isPlainObject(value) && isPlainObject(value.topics);

export const withCleanBody = <Entry extends { body: string }>(entry: Entry): Entry => ({
  ...entry,
  body: cleanImportedBodyText(entry.body),
});

const ENTRIES_AT_ONCE = 100;

async function withCleanBodies<Entry extends { body: string }>(
  entries: Record<string, Entry>,
): Promise<Record<string, Entry>> {
  const cleaned: [string, Entry][] = [];
  for (const [key, entry] of Object.entries(entries)) {
    cleaned.push([key, withCleanBody(entry)]);
    if (cleaned.length % ENTRIES_AT_ONCE === 0) await yieldToPage();
  }
  return Object.fromEntries(cleaned);
}

export const cleanDictionary = async (bundle: DictionaryBundle): Promise<DictionaryBundle> => ({
  ...bundle,
  entries: await withCleanBodies(bundle.entries),
});
export const cleanTopics = async (bundle: TopicalBundle): Promise<TopicalBundle> => ({
  ...bundle,
  topics: await withCleanBodies(bundle.topics),
});

/** A module's content as the app keeps and shows it, cleaned with pauses for the page. */
export async function cleanBundle(
  bundle: LooseBibleBundle | DictionaryBundle | TopicalBundle,
): Promise<ResourceBundle> {
  if (isDictionaryBundle(bundle)) return cleanDictionary(bundle);
  if (isTopicalBundle(bundle)) return cleanTopics(bundle);
  return normalizeBibleBundleWithPauses(bundle);
}
