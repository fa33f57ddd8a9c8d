import { expect, test } from 'vitest';
import { aiDb } from '../ai/aiDb';
import { DOCUMENT_ROWS } from '../documents/documentLibrarySchema';
import { ensureDeferredSqliteMaintenanceReady } from '../startup';
import { bookDb } from './browserSqliteStore';
import { readOwnTables } from './ownTables';

test('x', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  const own = await readOwnTables();
  for (const [n, db] of [['book', bookDb], ['ai', aiDb]] as const)
    console.log(n, db.all("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name").map((r) => `${r.name}:${db.all(`SELECT count(*) AS n FROM ${r.name}`)[0]?.n}`).filter((t) => !Object.keys({ ...own[n], ...DOCUMENT_ROWS }).includes(t.split(':')[0]!)).join(' '));
});
