import { cleanImportedBodyText } from './importedBody';

export interface DictionaryBundleEntry {
  term: string;
  body: string;
  scriptureRefs: string[];
  strongRefs: string[];
}

/** A whole dictionary as one document, its entries by headword. */
export interface DictionaryBundle {
  versionName: string;
  source: string;
  license: string;
  copyright: string;
  entries: Record<string, DictionaryBundleEntry>;
}

const withCleanBody = <Entry extends { body: string }>(entry: Entry): Entry => ({
  ...entry,
  body: cleanImportedBodyText(entry.body),
});

// Built from entries, so that a headword such as "constructor" is one like any other.
const withCleanBodies = <Entry extends { body: string }>(entries: Record<string, Entry> = {}): Record<string, Entry> =>
  Object.fromEntries(Object.entries(entries).map(([key, entry]) => [key, withCleanBody(entry)]));

/** @public */
export const cleanDictionaryRows = <Row extends { body: string }>(rows: readonly Row[]): Row[] =>
  rows.map(withCleanBody);

/** @public */
export const cleanDictionaryBundle = (bundle: DictionaryBundle): DictionaryBundle => ({
  ...bundle,
  entries: withCleanBodies(bundle.entries),
});

/** @public */
export const cleanTopicalBundle = <Topic extends { body: string }, Bundle extends { topics?: Record<string, Topic> }>(
  bundle: Bundle,
): Bundle => ({ ...bundle, topics: withCleanBodies(bundle.topics) });

export interface ImportedDictionaryEntry extends Omit<DictionaryBundleEntry, 'term'> {
  headword: string;
}

const distinct = (items: readonly string[]) => [...new Set(items)];

/** Several entries of one headword, such as three women called Mary, become one. */
export function buildDictionaryBundle(
  entries: readonly ImportedDictionaryEntry[],
  versionName: string,
  { source, license = 'User Import' }: { source: string; license?: string },
): DictionaryBundle {
  const named = new Map<string, ImportedDictionaryEntry[]>();
  for (const entry of entries) {
    const term = entry.headword.trim();
    const same = named.get(term);
    if (same) same.push(entry);
    else if (term) named.set(term, [entry]);
  }
  return {
    versionName,
    source,
    license,
    copyright: versionName,
    entries: Object.fromEntries(
      [...named].map(([term, same]) => [
        term,
        {
          term,
          body: distinct(same.map(({ body }) => cleanImportedBodyText(body))).join('\n\n'),
          scriptureRefs: distinct(same.flatMap(({ scriptureRefs }) => scriptureRefs)),
          strongRefs: distinct(same.flatMap(({ strongRefs }) => strongRefs)),
        },
      ]),
    ),
  };
}
