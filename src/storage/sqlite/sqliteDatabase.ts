import { CodedError, runOnce, yieldToPage } from '../../platform';
import { IMAGE_VFS, type ImageFile, installImageFiles } from '../images/imageFiles';
import type { Engine } from './engine';
import { getSqlJsModule } from './inPageSqlite';
import { type SqlParam, type SqlValue, sqliteValues } from './sqliteValues';

export type SqlRow = Record<string, SqlValue>;

/**
 * An open database in the page's memory. Every call is synchronous, so nothing else runs between two statements;
 * whoever pauses inside a transaction must keep all others out. Errors are `CodedError`s such as SQLITE_CONSTRAINT.
 */
export interface SqliteDatabase {
  /** Runs one statement and gives the number of rows that it inserted, changed or deleted. */
  run(sql: string, params?: readonly SqlParam[]): number;
  /** Every row that one statement gives. The row type is the caller's knowledge of its own columns. */
  all<Row extends object = SqlRow>(sql: string, params?: readonly SqlParam[]): Row[];
  get<Row extends object = SqlRow>(sql: string, params?: readonly SqlParam[]): Row | null;
  /** The rows one by one, for a reader that pauses or can't hold them all. */
  iterate<Row extends object = SqlRow>(sql: string): Generator<Row>;
  /** The names of the columns that a statement gives, also when it gives no row. */
  columns(sql: string): readonly string[];
  /** Runs several statements without values. */
  script(sql: string): void;
  /** All or nothing, also inside another transaction. The task must not wait for anything. */
  transaction<T>(task: () => T): T;
  readonly inTransaction: boolean;
  /** A copy of the whole file; refused inside a transaction, where the file may be half written. */
  export(): Uint8Array<ArrayBuffer>;
  close(): void;
  /** The live file, for stores that follow its changes. */
  readonly file: ImageFile;
}

interface Statement {
  readonly pointer: number;
  readonly parameters: number;
  columns: string[];
  timesReprepared: number;
}

const ROW = 100;
const DONE = 101;
const READ_AND_WRITE = 2;
const KEEP_LONG = 1;
const TIMES_REPREPARED = 5;

/** A loop over one statement prepares it once. */
const KEPT_STATEMENTS = 64;

const sharedEngine = runOnce(async () => {
  const engine = await getSqlJsModule();
  // Starting the engine and opening a first database each take as long as the page may stand still.
  await yieldToPage();
  return { engine, files: installImageFiles(engine), values: sqliteValues(engine) };
});
let opened = 0;

/** A file in write-ahead mode would look for a second file beside it, which doesn't exist here. */
function withoutWriteAhead(bytes: Uint8Array): Uint8Array {
  if (bytes[18] !== 2 && bytes[19] !== 2) return bytes;
  const copy = bytes.slice();
  copy.fill(1, 18, 20);
  return copy;
}

const LIMIT_LENGTH = 0;
const LARGEST_FOREIGN_CELL = 64 * 2 ** 20;
const FOREIGN_SETTINGS = {
  DEFENSIVE: [1010, 1],
  TRIGGERS: [1003, 0],
  VIEWS: [1015, 0],
  TRUSTED_SCHEMA: [1017, 0],
} as const;

/** A file from outside may hold programs: triggers, endless views, cells that compute gigabytes. */
function distrust(capi: Engine['capi'], handle: number): void {
  for (const [name, [setting, value]] of Object.entries(FOREIGN_SETTINGS))
    if (capi.sqlite3_db_config(handle, setting, value, 0)) throw new CodedError('SQLITE_MISUSE', `Can't set ${name}`);
  capi.sqlite3_limit(handle, LIMIT_LENGTH, LARGEST_FOREIGN_CELL);
}

/**
 * Opens a database from the bytes of a file, or a new one. The given bytes are not changed.
 * `untrusted`: nothing that the file itself defines is run.
 */
export async function openSqlite(
  bytes: Uint8Array = new Uint8Array(),
  { untrusted = false } = {},
): Promise<SqliteDatabase> {
  const { engine, files, values } = await sharedEngine();
  const name = `database-${++opened}`;
  const file: ImageFile = { data: withoutWriteAhead(bytes), size: bytes.length, borrowed: true, changed: new Set() };
  files.set(name, file);
  const db = connect(engine, values, { name, file, untrusted }, () => files.delete(name));
  try {
    db.script('PRAGMA journal_mode = MEMORY; PRAGMA temp_store = MEMORY');
    // Damaged bytes open without an error; the first read finds out.
    db.get('PRAGMA schema_version');
    return db;
  } catch (error) {
    db.close();
    throw error;
  }
}

function connect(
  { capi, wasm }: Engine,
  values: ReturnType<typeof sqliteValues>,
  { name, file, untrusted }: { name: string; file: ImageFile; untrusted: boolean },
  forgetFile: () => void,
): SqliteDatabase {
  const sqlite = wasm.exports;
  const statements = new Map<string, Statement>();
  const out = wasm.alloc(8);

  function withText<T>(text: string, use: (at: number) => T): T {
    const at = wasm.allocCString(text);
    try {
      return use(at);
    } finally {
      wasm.dealloc(at);
    }
  }

  const openCode = withText(name, (path) =>
    withText(IMAGE_VFS, (vfs) => sqlite.sqlite3_open_v2!(path, out, READ_AND_WRITE, vfs)),
  );
  let handle = wasm.peekPtr(out);

  function check(code: number): void {
    if (!code) return;
    throw new CodedError(
      // The low byte tells the kind, such as SQLITE_CONSTRAINT.
      capi.sqlite3_js_rc_str(code & 0xff) ?? `SQLITE_${code}`,
      wasm.cstrToJs(sqlite.sqlite3_errmsg!(handle)) ?? 'Unknown database error',
    );
  }

  function columnsOf(statement: number): string[] {
    const count = sqlite.sqlite3_column_count!(statement);
    return Array.from({ length: count }, (_, i) => wasm.cstrToJs(sqlite.sqlite3_column_name!(statement, i)) ?? '');
  }

  function prepare(sql: string): Statement {
    const pointer = withText(sql, (text) => {
      check(sqlite.sqlite3_prepare_v3!(handle, text, -1, KEEP_LONG, out, out + 4));
      const rest = wasm.cstrToJs(wasm.peekPtr(out + 4))?.trim();
      const statement = wasm.peekPtr(out);
      if (statement && !rest) return statement;
      sqlite.sqlite3_finalize!(statement);
      throw new CodedError('SQLITE_MISUSE', `Not one statement: ${sql}`);
    });
    const parameters = sqlite.sqlite3_bind_parameter_count!(pointer);
    return { pointer, parameters, columns: columnsOf(pointer), timesReprepared: 0 };
  }

  /** The statement, prepared now or earlier. The ones used least recently are given up first. */
  function prepared(sql: string): Statement {
    if (!handle) throw new CodedError('SQLITE_MISUSE', 'The database is closed.');
    const statement = statements.get(sql) ?? prepare(sql);
    statements.delete(sql);
    statements.set(sql, statement);
    for (const [oldest, { pointer }] of statements) {
      if (statements.size <= KEPT_STATEMENTS) break;
      sqlite.sqlite3_finalize!(pointer);
      statements.delete(oldest);
    }
    return statement;
  }

  /** Steps through the rows until the visitor answers false. */
  function execute(sql: string, params: readonly SqlParam[], visit?: (row: SqlRow) => boolean): void {
    const statement = prepared(sql);
    const { pointer, parameters } = statement;
    if (params.length !== parameters)
      throw new CodedError('SQLITE_RANGE', `${parameters} values wanted, ${params.length} given: ${sql}`);
    try {
      for (let i = 0; i < parameters; i++) check(values.bind(pointer, i + 1, params[i]));
      let code = sqlite.sqlite3_step!(pointer);
      // A changed table may have changed what SELECT * gives.
      const times = visit ? sqlite.sqlite3_stmt_status!(pointer, TIMES_REPREPARED, 0) : 0;
      if (times > statement.timesReprepared)
        Object.assign(statement, { columns: columnsOf(pointer), timesReprepared: times });
      while (code === ROW) {
        if (visit && !visit(rowOf(statement))) return;
        code = sqlite.sqlite3_step!(pointer);
      }
      if (code !== DONE) check(code);
    } finally {
      sqlite.sqlite3_reset!(pointer);
      sqlite.sqlite3_clear_bindings!(pointer);
    }
  }

  function rowOf({ pointer, columns }: Statement): SqlRow {
    const row: SqlRow = {};
    for (let i = 0; i < columns.length; i++) row[columns[i] as string] = values.read(pointer, i);
    return row;
  }

  const db: SqliteDatabase = {
    file,
    run(sql, params = []) {
      execute(sql, params);
      return sqlite.sqlite3_changes!(handle);
    },
    all<Row extends object>(sql: string, params: readonly SqlParam[] = []) {
      const rows: Row[] = [];
      execute(sql, params, (row) => rows.push(row as Row) > 0);
      return rows;
    },
    get<Row extends object>(sql: string, params: readonly SqlParam[] = []) {
      let first: Row | null = null;
      execute(sql, params, (row) => {
        first = row as Row;
        return false;
      });
      return first;
    },
    *iterate<Row extends object>(sql: string) {
      if (!handle) throw new CodedError('SQLITE_MISUSE', 'The database is closed.');
      const statement = prepare(sql);
      try {
        for (
          let code = sqlite.sqlite3_step!(statement.pointer);
          code !== DONE;
          code = sqlite.sqlite3_step!(statement.pointer)
        ) {
          if (code !== ROW) check(code);
          yield rowOf(statement) as Row;
        }
      } finally {
        sqlite.sqlite3_finalize!(statement.pointer);
      }
    },
    columns: (sql) => prepared(sql).columns,
    script(sql) {
      if (!handle) throw new CodedError('SQLITE_MISUSE', 'The database is closed.');
      withText(sql, (text) => check(sqlite.sqlite3_exec!(handle, text, 0, 0, 0)));
    },
    get inTransaction() {
      return Boolean(handle) && !sqlite.sqlite3_get_autocommit!(handle);
    },
    transaction(task) {
      const nested = db.inTransaction;
      db.run(nested ? 'SAVEPOINT inner_part' : 'BEGIN');
      try {
        const result = task();
        db.run(nested ? 'RELEASE inner_part' : 'COMMIT');
        return result;
      } catch (error) {
        // Some failures, such as a full store, have ended the transaction already.
        if (db.inTransaction) db.script(nested ? 'ROLLBACK TO inner_part; RELEASE inner_part' : 'ROLLBACK');
        throw error;
      }
    },
    export() {
      if (db.inTransaction) throw new CodedError('SQLITE_BUSY', 'A database is not copied inside a transaction.');
      return new Uint8Array(file.data.subarray(0, file.size));
    },
    close() {
      if (!handle) return;
      for (const { pointer } of statements.values()) sqlite.sqlite3_finalize!(pointer);
      statements.clear();
      sqlite.sqlite3_close_v2!(handle);
      handle = 0;
      wasm.dealloc(out);
      forgetFile();
    },
  };

  try {
    check(openCode);
    if (untrusted) distrust(capi, handle);
  } catch (error) {
    db.close();
    throw error;
  }
  return db;
}
