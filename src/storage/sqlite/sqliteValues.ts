import type { Engine } from './engine';

/** What a statement takes: true and false become 1 and 0, undefined becomes NULL. */
export type SqlParam = string | number | bigint | boolean | null | undefined | Uint8Array;
export type SqlValue = string | number | null | Uint8Array;

const NUMBERS = [1, 2];
const TEXT = 3;
const BLOB = 4;

const SCRATCH_BYTES = 2 ** 16;
const COPY_AT_ONCE = -1;

const encoder = new TextEncoder();
const decoder = new TextDecoder('utf-8', { ignoreBOM: true });

/** Carries values into the engine's memory and out of it. Binding gives the engine's result code. */
export function sqliteValues({ wasm }: Engine) {
  const sqlite = wasm.exports;
  const scratch = wasm.alloc(SCRATCH_BYTES);

  /** Lends the engine some memory for one call. */
  function withRoom<T>(bytes: number, use: (at: number) => T): T {
    if (bytes <= SCRATCH_BYTES) return use(scratch);
    const at = wasm.alloc(bytes);
    try {
      return use(at);
    } finally {
      wasm.dealloc(at);
    }
  }

  function bindNumber(statement: number, index: number, value: number): number {
    if ((value | 0) === value) return sqlite.sqlite3_bind_int!(statement, index, value);
    if (Number.isSafeInteger(value)) return sqlite.sqlite3_bind_int64!(statement, index, BigInt(value));
    return sqlite.sqlite3_bind_double!(statement, index, value);
  }

  return {
    bind(statement: number, index: number, value: SqlParam): number {
      if (value === null || value === undefined) return sqlite.sqlite3_bind_null!(statement, index);
      if (typeof value === 'number') return bindNumber(statement, index, value);
      if (typeof value === 'boolean') return sqlite.sqlite3_bind_int!(statement, index, Number(value));
      if (typeof value === 'bigint') return sqlite.sqlite3_bind_int64!(statement, index, value);
      if (typeof value === 'string')
        // One character takes up to three bytes.
        return withRoom(value.length * 3, (at) => {
          const { written } = encoder.encodeInto(value, wasm.heap8u().subarray(at));
          return sqlite.sqlite3_bind_text!(statement, index, at, written, COPY_AT_ONCE);
        });
      return withRoom(value.length, (at) => {
        wasm.heap8u().set(value, at);
        return sqlite.sqlite3_bind_blob!(statement, index, at, value.length, COPY_AT_ONCE);
      });
    },

    read(statement: number, column: number): SqlValue {
      const type = sqlite.sqlite3_column_type!(statement, column);
      // Whole numbers too: those beyond 2^53 lose their last digits, but can be written as JSON.
      if (NUMBERS.includes(type)) return sqlite.sqlite3_column_double!(statement, column);
      if (type !== TEXT && type !== BLOB) return null;
      const at =
        type === TEXT ? sqlite.sqlite3_column_text!(statement, column) : sqlite.sqlite3_column_blob!(statement, column);
      const end = at + sqlite.sqlite3_column_bytes!(statement, column);
      return type === TEXT ? decoder.decode(wasm.heap8u().subarray(at, end)) : wasm.heap8u().slice(at, end);
    },
  };
}
