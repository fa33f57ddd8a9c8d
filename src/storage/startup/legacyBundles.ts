import { bookDb } from '../book/browserSqliteStore';

// Older releases kept each module as one document in `book.db`. They are read once, copied to where modules live now,
// and removed.

function parsedBundle(sql: string, key: string): unknown {
  const json = bookDb.get<{ json: string }>(sql, [key])?.json;
  return json ? JSON.parse(json) : null;
}

export const browserGetResourceBundle = async (code: string) =>
  parsedBundle('SELECT bundle_json AS json FROM resource_bundles WHERE resource_code = ?', code);
export const browserGetBibleBundle = async (translationId: string) =>
  parsedBundle('SELECT bundle_json AS json FROM bible_bundles WHERE translation_id = ?', translationId);
export const browserGetBibleMeta = async () =>
  parsedBundle('SELECT value_json AS json FROM bible_meta WHERE key = ?', 'status');

export const browserListInstalledResourceCodes = async (category?: string): Promise<string[]> =>
  bookDb
    .all<{ code: string }>(
      `SELECT resource_code AS code FROM resource_bundles WHERE (?1 IS NULL OR category = ?1) ORDER BY resource_code`,
      [category],
    )
    .map(({ code }) => code);

export async function browserPurgeLegacyBibleBundlesFromSqlite(): Promise<void> {
  await bookDb.change((db) => db.script("DELETE FROM bible_bundles; DELETE FROM bible_meta WHERE key = 'status'"));
  await bookDb.flush();
}
