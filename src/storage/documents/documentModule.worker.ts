/*
 * Builds a module database in memory around one JSON document and hands back its bytes. Each
 * message leads to one answer, holding either the bytes or the error, and askWorker ends the
 * worker after it.
 */
import { createModuleTables } from '../modules/moduleDbSchema';
import { openSqlite } from '../sqlite/sqliteDatabase';

export interface DocumentToStore {
  code: string;
  category: string;
  /** Where the document lies, as JSON. */
  address: string;
}
export type DocumentModule = { bytes: Uint8Array<ArrayBuffer> } | { error: unknown };

async function makeModule({ code, category, address }: DocumentToStore): Promise<Uint8Array<ArrayBuffer>> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${address} (${response.status})`);
  const db = await openSqlite();
  createModuleTables(db, code, category);
  const json = new Uint8Array(await response.arrayBuffer());
  // The cast lets SQLite take the UTF-8 bytes as text directly, so the JSON never becomes a
  // JavaScript string.
  db.run('INSERT INTO bundle_payload (id, bundle_json) VALUES (1, CAST(? AS TEXT))', [json]);
  return db.export();
}

self.onmessage = async ({ data }: MessageEvent<DocumentToStore>) => {
  const answer = (module: DocumentModule, transfer: Transferable[] = []) => self.postMessage(module, { transfer });
  try {
    const bytes = await makeModule(data);
    // The buffer is moved to the receiver, not copied, so the bytes cannot be used here
    // afterwards.
    answer({ bytes }, [bytes.buffer]);
  } catch (error) {
    // A rejection in an async handler does not reach the page's onerror; without this answer
    // askWorker would wait forever.
    answer({ error });
  }
};
