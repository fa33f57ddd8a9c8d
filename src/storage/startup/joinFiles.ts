// The SQLite files of a browser that stood apart: what it added or changed joins the rows that another one has stored.
import { joinedValue, recordsToAdd, type WorkToJoin } from '../../platform';
import { aiDb } from '../ai/aiDb';
import { bookDb } from '../book/browserSqliteStore';
import { DOCUMENT_ROWS } from '../documents/documentLibrarySchema';
import { withBrowserDomainDb } from '../domains/browserDomainSqlite';
import { APP_DB, APP_DB_FILE } from '../domains/domainSchemas';
import {
  type Apart,
  haveBoth,
  JOINED_TABLES,
  joinMedia,
  joinTable,
  keyedRowsOf,
  putRows,
} from '../domains/joinDomainFiles';
import { CHANGES_DATABASE, withBlocks } from '../images/changedBlocks';
import { bytesOf, IMAGE_STORES, stampInHeader, stampKey } from '../images/imageRecords';
import type { PageDatabase } from '../images/pageDatabase';
import { moduleDbStorageKey } from '../modules/moduleFiles';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';

/** What the user writes there. */
const TABLES = {
  book: ['voice_documents', 'user_dictionary', 'learned_dictionary', 'document_bookmarks'],
  ai: ['research_items', 'local_research_search_history'],
};

const inFile =
  (database: PageDatabase) =>
  async <T>(change: (db: SqliteDatabase) => T): Promise<T> => {
    await database.open();
    return database.change(change);
  };

const FILES = [
  { key: APP_DB_FILE.sermons, from: IMAGE_STORES.domains, tables: JOINED_TABLES.sermons ?? [], domain: APP_DB.sermons },
  {
    key: APP_DB_FILE['idea-bank'],
    from: IMAGE_STORES.domains,
    tables: JOINED_TABLES['idea-bank'] ?? [],
    domain: APP_DB.ideaBank,
  },
  { key: 'book.db', from: IMAGE_STORES.main, tables: TABLES.book, change: inFile(bookDb) },
  { key: 'ai.db', from: IMAGE_STORES.main, tables: TABLES.ai, change: inFile(aiDb) },
] as const;

async function readFiles(values: WorkToJoin['values']): Promise<Map<string, Uint8Array>> {
  const stored = new Map<IDBValidKey, unknown>();
  for (const { name } of [IMAGE_STORES.main, IMAGE_STORES.domains])
    for await (const { key, value } of values(name)) stored.set(key, value);
  const blocks: { key: [database: string, stamp: number, block: number]; value: Uint8Array }[] = [];
  for await (const { key, value } of values(CHANGES_DATABASE))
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

/** A book is there once, as it was changed last: its text comes from a file. */
function joinBooks({ own, before }: Apart, db: SqliteDatabase): number {
  const books = 'imported_documents';
  if (!haveBoth(own, db, books)) return 0;
  const [there, old] = [db, before].map((file) => new Map(keyedRowsOf(file, books).map((row) => [row.id, row])));
  const changed = recordsToAdd(keyedRowsOf(own, books), [], keyedRowsOf(before, books)) as ReturnType<
    typeof keyedRowsOf
  >;
  const added = changed.filter((row) => joinedValue(row, there?.get(row.id), old?.get(row.id)) !== undefined);
  for (const { id } of added)
    for (const [table, column] of Object.entries({ ...DOCUMENT_ROWS, [books]: 'id' })) {
      if (!haveBoth(own, db, table)) continue;
      const ofBook = `FROM ${table} WHERE ${column} = ?`;
      const rows = own.all(`SELECT * ${ofBook}`, [id]);
      db.run(`DELETE ${ofBook}`, [id]);
      // What is only counted may have its number from another book.
      putRows(db, table, table === 'document_version_history' ? rows.map(({ id: _, ...row }) => row) : rows);
    }
  return added.length;
}

/** The files of the modules are joined one by one; in this list the app finds those that were installed here. */
function joinRegistry(own: SqliteDatabase, db: SqliteDatabase, installed: ReadonlySet<IDBValidKey>): void {
  if (!haveBoth(own, db, 'resources')) return;
  const known = new Set(db.all('SELECT code FROM resources').map(({ code }) => code));
  const lacking = own
    .all('SELECT * FROM resources')
    .filter(({ code }) => !known.has(code ?? null) && installed.has(moduleDbStorageKey(String(code))));
  putRows(
    db,
    'resources',
    lacking.map(({ id: _, ...row }) => row),
  );
}

export async function joinFiles(work: WorkToJoin) {
  let joined = 0;
  const installed = new Set<IDBValidKey>();
  for await (const { key } of work.changes(IMAGE_STORES.modules.name)) installed.add(key);
  const databases = [IMAGE_STORES.main.name, IMAGE_STORES.domains.name, CHANGES_DATABASE];
  const filesBefore = await readFiles(work.valuesBefore);
  for (const [key, bytes] of await readFiles(work.values)) {
    const file = FILES.find((each) => each.key === key);
    if (!file || !bytes.length) continue;
    const own = await openSqlite(new Uint8Array(bytes));
    const bytesBefore = filesBefore.get(key);
    const before = bytesBefore?.length ? await openSqlite(new Uint8Array(bytesBefore)) : null;
    const apart = { own, before };
    try {
      const join = (db: SqliteDatabase) => {
        if (key === 'book.db') joinRegistry(own, db, installed);
        const books = key === 'book.db' ? joinBooks(apart, db) : 0;
        const added = file.tables.flatMap((table) => joinTable(apart, db, table));
        joinMedia(apart, db, added);
        return books + added.length;
      };
      joined += await ('domain' in file ? withBrowserDomainDb(file.domain, 'readwrite', join) : file.change(join));
    } finally {
      own.close();
      before?.close();
    }
  }
  return { joined, databases };
}
