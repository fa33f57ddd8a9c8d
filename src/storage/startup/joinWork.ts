// The SQLite files of a browser that stood apart: what it added or changed joins the rows that another one has stored.
import { joinWorkApart, recordsToAdd, type WorkToJoin } from '../../platform';
import { aiDb } from '../ai/aiDb';
import { bookDb } from '../book/browserSqliteStore';
import { withBrowserDomainDb } from '../domains/browserDomainSqlite';
import { APP_DB, APP_DB_FILE } from '../domains/domainSchemas';
import { CHANGES_DATABASE, withBlocks } from '../images/changedBlocks';
import { bytesOf, IMAGE_STORES, stampInHeader, stampKey } from '../images/imageRecords';
import type { PageDatabase } from '../images/pageDatabase';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import { hasTable, insertStatement, quoteSqlIdentifier } from '../sqlite/tableRows';

/** What the user writes there. Where its media lie, a note's come with it. */
const TABLES = {
  [APP_DB.sermons]: ['sermons', 'analysis_sermons', 'sermon_categories', 'analysis_categories'],
  [APP_DB.ideaBank]: ['items', 'blobs'],
  book: ['voice_documents', 'user_dictionary', 'learned_dictionary'],
  ai: ['research_items', 'local_research_search_history'],
};

const inFile =
  (database: PageDatabase) =>
  async <T>(change: (db: SqliteDatabase) => T): Promise<T> => {
    await database.open();
    return database.change(change);
  };

const FILES = [
  { key: APP_DB_FILE.sermons, from: IMAGE_STORES.domains, tables: TABLES.sermons, domain: APP_DB.sermons },
  { key: APP_DB_FILE['idea-bank'], from: IMAGE_STORES.domains, tables: TABLES['idea-bank'], domain: APP_DB.ideaBank },
  { key: 'book.db', from: IMAGE_STORES.main, tables: TABLES.book, change: inFile(bookDb) },
  { key: 'ai.db', from: IMAGE_STORES.main, tables: TABLES.ai, change: inFile(aiDb) },
] as const;

async function readFiles(work: WorkToJoin): Promise<Map<string, Uint8Array>> {
  const stored = new Map<IDBValidKey, unknown>();
  for (const { name } of [IMAGE_STORES.main, IMAGE_STORES.domains])
    for await (const { key, value } of work.values(name)) stored.set(key, value);
  const blocks: { key: [database: string, stamp: number, block: number]; value: Uint8Array }[] = [];
  for await (const { key, value } of work.values(CHANGES_DATABASE))
    blocks.push({ key: key as (typeof blocks)[number]['key'], value: value as Uint8Array });

  const files = new Map<string, Uint8Array>();
  for (const { key } of FILES) {
    const image = bytesOf(stored.get(key));
    const stamp = Number(stored.get(stampKey(key)) ?? stampInHeader(image));
    const later = blocks.filter((block) => stamp && block.key[0] === key && block.key[1] === stamp);
    const blocksOf = later.map(({ value }) => value);
    files.set(
      key,
      withBlocks(
        image,
        later.map((block) => block.key),
        blocksOf,
      ),
    );
  }
  return files;
}

function joinTable(own: SqliteDatabase, db: SqliteDatabase, table: string, since: number): number {
  if (!hasTable(own, table) || !hasTable(db, table)) return 0;
  const all = `SELECT * FROM ${quoteSqlIdentifier(table)}`;
  // These tables have another key than an id.
  const withId = (row: object) => ({ id: Object.values(row)[0], ...row });
  const added = recordsToAdd(own.all(all).map(withId), db.all(all).map(withId), since);
  const columns = new Set(db.columns(all));
  for (const row of added) {
    const known = Object.fromEntries(Object.entries(row).filter(([column]) => columns.has(column)));
    const { sql, params } = insertStatement(table, known as Parameters<typeof insertStatement>[1]);
    db.run(sql, params);
  }
  return added.length;
}

async function joinFiles(work: WorkToJoin) {
  let joined = 0;
  for (const [key, bytes] of await readFiles(work)) {
    const file = FILES.find((each) => each.key === key);
    if (!file || !bytes.length) continue;
    const own = await openSqlite(new Uint8Array(bytes));
    try {
      const join = (db: SqliteDatabase) =>
        file.tables.reduce((sum, table) => sum + joinTable(own, db, table, work.since), 0);
      joined += await ('domain' in file ? withBrowserDomainDb(file.domain, 'readwrite', join) : file.change(join));
    } finally {
      own.close();
    }
  }
  return { joined, databases: [IMAGE_STORES.main.name, IMAGE_STORES.domains.name, CHANGES_DATABASE] };
}

/** Before the first screen: joins the work of this browser that another one has left behind. */
export const joinWork = (onBegin: () => void): Promise<void> => joinWorkApart(joinFiles, onBegin);
