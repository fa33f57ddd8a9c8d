/*
 * Opens the posted bytes as an SQLite database and posts back its bundle_json text, null where
 * there is none, or the error caught.
 */
import { openSqlite } from './sqliteDatabase';

export type DocumentText = { text: string | null } | { error: unknown };

self.onmessage = async ({ data }: MessageEvent<Uint8Array<ArrayBuffer>>) => {
  const answer = (text: DocumentText) => self.postMessage(text);
  try {
    const db = await openSqlite(data);
    answer({ text: db.get<{ bundle_json: string }>('SELECT bundle_json FROM bundle_payload')?.bundle_json ?? null });
  } catch (error) {
    answer({ error });
  }
};
