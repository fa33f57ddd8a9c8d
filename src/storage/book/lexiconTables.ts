import { bookDb } from './browserSqliteStore';

// The tagged Greek and Hebrew texts and the Strong's lexicon, kept as JSON under a key after their first loading.
// Reads give the document as it was stored, or null.

function jsonTable(table: string, keyColumn: string, jsonColumn: string) {
  return {
    async get(key: string): Promise<unknown> {
      const sql = `SELECT ${jsonColumn} AS json FROM ${table} WHERE ${keyColumn} = ?`;
      const row = bookDb.get<{ json: string }>(sql, [key]);
      return row?.json ? JSON.parse(row.json) : null;
    },
    /** All or none. */
    put: (documents: readonly (readonly [key: string, document: unknown])[]): Promise<void> =>
      bookDb.change((db) => {
        for (const [key, document] of documents)
          db.run(`INSERT OR REPLACE INTO ${table} (${keyColumn}, ${jsonColumn}) VALUES (?, ?)`, [
            key,
            JSON.stringify(document),
          ]);
      }),
  };
}

const taggedBundles = jsonTable('tagged_bundles', 'lang', 'bundle_json');
const taggedChapters = jsonTable('tagged_chapters', 'cache_key', 'verses_json');
const taggedMeta = jsonTable('tagged_meta', 'key', 'value_json');
const strongsEntries = jsonTable('strongs_entries', 'strong', 'entry_json');
const strongsMeta = jsonTable('strongs_meta', 'key', 'value_json');
const strongsKoMeta = jsonTable('strongs_ko_meta', 'key', 'value_json');
const STATUS = 'status';

export const browserGetTaggedBundle = (language: string) => taggedBundles.get(language);
export const browserPutTaggedBundle = (language: string, bundle: unknown) => taggedBundles.put([[language, bundle]]);

export interface TaggedChapterItem {
  key: string;
  verses: unknown;
}
export const browserGetTaggedChapter = (cacheKey: string) => taggedChapters.get(cacheKey);
export const browserPutTaggedChapter = (cacheKey: string, verses: unknown) => taggedChapters.put([[cacheKey, verses]]);
export const browserPutTaggedChaptersBatch = (items: readonly TaggedChapterItem[]) =>
  taggedChapters.put(items.map(({ key, verses }) => [key, verses]));

export const browserGetTaggedMeta = () => taggedMeta.get(STATUS);
export const browserPutTaggedMeta = (status: unknown) => taggedMeta.put([[STATUS, status]]);

export interface StrongsItem {
  strong: string;
  entry: unknown;
}
export const browserGetStrongsEntry = (strong: string) => strongsEntries.get(strong);
export const browserPutStrongsEntriesBatch = (items: readonly StrongsItem[]) =>
  strongsEntries.put(items.map(({ strong, entry }) => [strong, entry]));

async function saysIndexed(status: Promise<unknown>, version?: string): Promise<boolean> {
  try {
    const marker = (await status) as { indexed?: unknown; version?: unknown } | null;
    return Boolean(marker?.indexed) && (version === undefined || marker?.version === version);
  } catch {
    return false;
  }
}
/** With a version: whether the stored copy was made from that build of the data. */
export const browserIsStrongsIndexed = (version?: string) => saysIndexed(strongsMeta.get(STATUS), version);
export const browserPutStrongsMeta = (status: unknown) => strongsMeta.put([[STATUS, status]]);
export const browserMarkStrongsIndexed = (version?: string) =>
  browserPutStrongsMeta({ indexed: true, indexedAt: Date.now(), version });

/** A Strong's number in Korean. */
export interface StrongsKoEntry {
  glossKo: string;
  definitionKo: string;
  lang?: string;
}
export async function browserGetStrongsKo(strong: string): Promise<StrongsKoEntry | null> {
  const row = bookDb.get<{ glossKo: string; definitionKo: string; lang: string | null }>(
    'SELECT gloss_ko AS glossKo, definition_ko AS definitionKo, lang FROM strongs_ko WHERE strong = ?',
    [strong],
  );
  return row && { ...row, lang: row.lang || undefined };
}
export const browserPutStrongsKoBatch = (items: readonly (StrongsKoEntry & { strong: string })[]): Promise<void> =>
  bookDb.change((db) => {
    for (const { strong, glossKo, definitionKo, lang } of items)
      db.run('INSERT OR REPLACE INTO strongs_ko (strong, gloss_ko, definition_ko, lang) VALUES (?, ?, ?, ?)', [
        strong,
        glossKo,
        definitionKo,
        lang,
      ]);
  });
export const browserGetStrongsKoMeta = (key = STATUS) => strongsKoMeta.get(key);
export const browserIsStrongsKoIndexed = () => saysIndexed(strongsKoMeta.get(STATUS));
export const browserMarkStrongsKoIndexed = (extra: Record<string, unknown> = {}) =>
  strongsKoMeta.put([[STATUS, { indexed: true, indexedAt: Date.now(), ...extra }]]);
export async function browserClearStrongsKo(): Promise<void> {
  await bookDb.change((db) => db.script('DELETE FROM strongs_ko; DELETE FROM strongs_ko_meta'));
  await bookDb.settle();
}
