import type { SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import type { TableRows } from '../sqlite/tableRows';
import type { AppDbName } from './domainSchemas';

/** How one kind of runtime keeps the domain databases. */
export interface DomainSqlite {
  /** Another one after every change of the database; undefined where that isn't known. */
  version(name: AppDbName): string | undefined;
  /** Opens the database and creates what its schema lacks, once while the app runs. */
  ensure(name: AppDbName): Promise<void>;
  /** The row type is the caller's knowledge of its own columns. */
  query<Row extends object = SqlRow>(name: AppDbName, sql: string, values?: readonly SqlParam[]): Promise<Row[]>;
  run(name: AppDbName, sql: string, values?: readonly SqlParam[]): Promise<void>;
  /** Runs all of the statements or none, as one write. */
  runAll(name: AppDbName, writes: readonly { sql: string; values: readonly SqlParam[] }[]): Promise<void>;
  exec(name: AppDbName, script: string): Promise<void>;
  exportBytes(name: AppDbName): Promise<Uint8Array>;
  /** Replaces all rows of the given tables, or changes nothing and fails. */
  replaceRows(name: AppDbName, rows: TableRows): Promise<void>;
  /** Lets the next operation on each database check its schema again. */
  forgetOpened(): void;
  close(): Promise<void>;
}

/** Opens each database once, also for callers at the same time; a failed opening is tried again. */
export function openedOnce(open: (name: AppDbName) => Promise<void>) {
  const opened = new Map<AppDbName, Promise<void>>();
  return {
    ensure(name: AppDbName): Promise<void> {
      const opening =
        opened.get(name) ??
        open(name).catch((error) => {
          opened.delete(name);
          throw error;
        });
      opened.set(name, opening);
      return opening;
    },
    forget: (name: AppDbName) => void opened.delete(name),
    forgetAll: () => opened.clear(),
  };
}
