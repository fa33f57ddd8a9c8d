import { openSqlite } from '../sqlite/sqliteDatabase';

export type DocumentText = { json: Uint8Array<ArrayBuffer> | null } | { error: unknown };

self.onmessage = async ({ data }: MessageEvent<Uint8Array<ArrayBuffer>>) => {
  const answer = (text: DocumentText, transfer: Transferable[] = []) => self.postMessage(text, { transfer });
  try {
    const db = await openSqlite(data);
    const { json = null } =
      db.get<{ json: Uint8Array<ArrayBuffer> }>('SELECT CAST(bundle_json AS BLOB) AS json FROM bundle_payload') ?? {};
    answer({ json }, json ? [json.buffer] : []);
  } catch (error) {
    answer({ error });
  }
};
