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

/** A later entry replaces an earlier one of the same headword. */
export function buildDictionaryBundle(
  entries: readonly ImportedDictionaryEntry[],
  versionName: string,
  { source, license = 'User Import' }: { source: string; license?: string },
): DictionaryBundle {
  const named = entries.filter(({ headword }) => headword.trim());
  return {
    versionName,
    source,
    license,
    copyright: versionName,
    entries: Object.fromEntries(
      named.map(({ headword, body, scriptureRefs, strongRefs }) => [
        headword.trim(),
        { term: headword.trim(), body: cleanImportedBodyText(body), scriptureRefs, strongRefs },
      ]),
    ),
  };
}
