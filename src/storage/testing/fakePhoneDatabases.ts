import type { PhonePlugins } from '../../platform';
import { fakePhoneShell } from '../../platform/testing';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';

const toBytes = (value: unknown) => (Array.isArray(value) ? Uint8Array.from(value) : value) as SqlParam;
const fromBytes = (value: unknown) => (value instanceof Uint8Array ? [...value] : value);

/** A phone with files and its own SQLite until the test ends; both outlive the app's restarts. */
export function fakePhoneDatabases() {
  const files = new Map<string, string>();
  const databases = new Map<string, SqliteDatabase>();
  const phone = { files, databases, isBroken: false };

  function named(database: string): SqliteDatabase {
    const db = databases.get(database);
    if (phone.isBroken || !db) throw new Error(`No connection for ${database}`);
    return db;
  }
  const CapacitorSQLite: Partial<PhonePlugins['CapacitorSQLite']> = {
    isDBOpen: async ({ database }) => ({ result: databases.has(database) }),
    async createConnection({ database }) {
      if (phone.isBroken) throw new Error('The plugin is broken');
      databases.set(database, await openSqlite());
    },
    open: async () => {},
    async query({ database, statement, values }) {
      const rows = named(database).all(statement, values.map(toBytes));
      return {
        values: rows.map((row) => Object.fromEntries(Object.entries(row).map(([name, v]) => [name, fromBytes(v)]))),
      };
    },
    run: async ({ database, statement, values }) => named(database).run(statement, values.map(toBytes)),
    execute: async ({ database, statements }) => named(database).script(statements),
    async executeSet({ database, set }) {
      const db = named(database);
      db.transaction(() => {
        for (const { statement, values } of set) db.run(statement, values.map(toBytes));
      });
    },
    closeConnection: async () => {},
  };
  const move = (isCopy: boolean) => async (paths: { from: string; to: string }) => {
    const data = files.get(paths.from);
    if (data === undefined) throw new Error('File does not exist');
    files.set(paths.to, data);
    if (!isCopy) files.delete(paths.from);
  };
  fakePhoneShell({
    plugins: {
      CapacitorSQLite,
      Filesystem: {
        async readFile({ path }) {
          const data = files.get(path);
          if (data === undefined) throw new Error('File does not exist');
          return { data };
        },
        async writeFile({ path, data }) {
          files.set(path, data);
          return {};
        },
        copy: move(true),
        rename: move(false),
      },
    },
  });
  return phone;
}
