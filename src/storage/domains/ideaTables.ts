import { bytesFromBase64 } from '../../platform';
import { openSqlite } from '../sqlite/sqliteDatabase';
import { APP_DB } from './domainSchemas';
import { dbQuery, dbRun, domainSqlite } from './mobileDomainSqlite';

const BANK = APP_DB.ideaBank;

/** What the columns copy from a note. The whole note is stored as JSON, and only that is read. */
export interface IdeaRow {
  id: string;
  updatedAt: string;
  deletedAt: string;
  kind: string;
  year: number;
  month: number;
}

interface IdeaChange {
  put?: readonly IdeaRow[];
  remove?: readonly string[];
  removeBlobs?: readonly string[];
  tags?: readonly string[];
}

export const ideaTables = {
  readItems: async () => (await dbQuery<{ json: string }>(BANK, 'SELECT json FROM items')).map(({ json }) => json),
  readTags: async () =>
    (await dbQuery<{ value: string }>(BANK, 'SELECT value FROM meta WHERE key = ?', ['tags']))[0]?.value,

  /** All of it or nothing, as one write. */
  change: ({ put = [], remove = [], removeBlobs = [], tags }: IdeaChange) =>
    domainSqlite().runAll(BANK, [
      ...put.map((item) => ({
        sql: 'INSERT OR REPLACE INTO items (id, json, updated_at, deleted_at, kind, year, month) VALUES (?, ?, ?, ?, ?, ?, ?)',
        values: [item.id, JSON.stringify(item), item.updatedAt, item.deletedAt, item.kind, item.year, item.month],
      })),
      ...remove.map((id) => ({ sql: 'DELETE FROM items WHERE id = ?', values: [id] })),
      ...removeBlobs.map((id) => ({ sql: 'DELETE FROM blobs WHERE id = ?', values: [id] })),
      ...(tags
        ? [{ sql: 'INSERT OR REPLACE INTO meta (key, value) VALUES (?, ?)', values: ['tags', JSON.stringify(tags)] }]
        : []),
    ]),

  putBlob: (id: string, data: Uint8Array) =>
    dbRun(BANK, 'INSERT OR REPLACE INTO blobs (id, data) VALUES (?, ?)', [id, data]),
  async getBlob(id: string): Promise<Uint8Array<ArrayBuffer> | null> {
    const data = (await dbQuery<{ data: unknown }>(BANK, 'SELECT data FROM blobs WHERE id = ?', [id]))[0]?.data;
    if (typeof data === 'string') return bytesFromBase64(data);
    if (data instanceof ArrayBuffer) return new Uint8Array(data);
    return data instanceof Uint8Array ? new Uint8Array(data) : null;
  },
  blobSizes: () => dbQuery<{ id: string; size: number }>(BANK, 'SELECT id, length(data) AS size FROM blobs'),
};

/** The notes alone, as a database file of their own. */
export async function writeIdeaBankFile(items: readonly { id: string }[]): Promise<Uint8Array<ArrayBuffer>> {
  const db = await openSqlite();
  try {
    db.script('CREATE TABLE items (id TEXT PRIMARY KEY, json TEXT NOT NULL)');
    db.transaction(() => {
      for (const item of items) db.run('INSERT INTO items (id, json) VALUES (?, ?)', [item.id, JSON.stringify(item)]);
    });
    return db.export();
  } finally {
    db.close();
  }
}

export async function readIdeaBankFile(bytes: Uint8Array): Promise<unknown[]> {
  const db = await openSqlite(bytes, { untrusted: true });
  try {
    return db.all('SELECT json FROM items').map(({ json }) => json);
  } finally {
    db.close();
  }
}
