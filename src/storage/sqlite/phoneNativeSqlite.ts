import { isNotImplemented, loadPhonePlugin, type PhonePlugins, pickLocaleText } from '../../platform';
import type { SqlRow } from './sqliteDatabase';
import type { SqlParam } from './sqliteValues';

interface Statement {
  sql: string;
  params?: readonly SqlParam[];
}

/** A database in the phone's own SQLite. */
export interface NativeDatabase {
  all<Row extends object = SqlRow>(sql: string, params?: readonly SqlParam[]): Promise<Row[]>;
  run(sql: string, params?: readonly SqlParam[]): Promise<void>;
  script(sql: string): Promise<void>;
  /** All statements or none. */
  transaction(statements: Iterable<Statement>): Promise<void>;
  /** False when the plugin or the connection has failed, and not only a statement. */
  answers(): Promise<boolean>;
  close(): Promise<void>;
}

/** The plugin's messages are JSON, which has no bytes. */
const toPlugin = (params: readonly SqlParam[] = []): unknown[] =>
  params.map((value) =>
    value instanceof Uint8Array ? [...value] : typeof value === 'boolean' ? Number(value) : (value ?? null),
  );

const fromPlugin = <Row extends object>(row: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(row).map(([name, value]) => [name, Array.isArray(value) ? Uint8Array.from(value) : value]),
  ) as Row;

/** Opens a database by its connection name, or gives null where the phone has no such plugin. */
export async function openNativeSqlite(database: string): Promise<NativeDatabase | null> {
  const plugin = loadPhonePlugin('CapacitorSQLite');
  return plugin && connect(plugin, database);
}

async function connect(plugin: PhonePlugins['CapacitorSQLite'], database: string): Promise<NativeDatabase> {
  const db = { database, readonly: false };
  // A reloaded page finds the connections of the page before it.
  if (!(await plugin.isDBOpen(db).catch(() => null))?.result) {
    await plugin.createConnection({ ...db, encrypted: false, mode: 'no-encryption', version: 1 });
    await plugin.open(db);
  }
  async function all<Row extends object>(statement: string, params?: readonly SqlParam[]): Promise<Row[]> {
    const { values = [] } = await plugin.query({ ...db, statement, values: toPlugin(params) });
    return values.map((row) => fromPlugin<Row>(row));
  }
  return {
    all,
    async run(statement, params) {
      await plugin.run({ ...db, statement, values: toPlugin(params) });
    },
    async script(statements) {
      await plugin.execute({ ...db, statements });
    },
    async transaction(statements) {
      const set = Array.from(statements, ({ sql, params }) => ({ statement: sql, values: toPlugin(params) }));
      try {
        await plugin.executeSet({ ...db, set, transaction: true });
      } catch (error) {
        if (!isNotImplemented(error)) throw error;
        throw new Error(
          pickLocaleText(
            'SQLite 플러그인이 안전한 트랜잭션 복원을 지원하지 않습니다.',
            'The SQLite plugin does not support safe transactional restore.',
          ),
          { cause: error },
        );
      }
    },
    answers: () =>
      all('SELECT 1').then(
        () => true,
        () => false,
      ),
    async close() {
      await all('PRAGMA wal_checkpoint(FULL)').catch(() => {});
      await plugin.closeConnection(db).catch(() => {});
    },
  };
}
