// @vitest-environment node
import { expect, test } from 'vitest';
import { buildDeterministicDbBytes, compareSqlValues, readDbPayload } from './nativeSnapshotCodec';

/**
 * `b` comes before `a`, and one column name contains a quote, so both the order of tables and the
 * quoting are put to the test.
 */
const SCHEMA = 'CREATE TABLE b (id INTEGER PRIMARY KEY, v); CREATE TABLE a (k TEXT PRIMARY KEY, "odd ""name" BLOB)';

test('gives equal bytes for equal rows in any order, and the rows back', async () => {
  // The empty row is skipped, since it has no column to insert, and `true` comes back as 1.
  const rows = [{ id: 10, v: true }, { id: 2, v: null }, { id: 3, v: 'x' }, {}];
  const a = [{ k: '2', 'odd "name': [1, 2, 3] }, { k: '10' }];
  const build = (b: object[]) =>
    buildDeterministicDbBytes(
      SCHEMA,
      { b: b as Record<string, unknown>[], a, unknown: [{ x: 1 }] },
      { a: ['odd "name'] },
    );
  const image = await build(rows);
  expect(await build([...rows].reverse())).toEqual(image);
  // An SQLite file keeps its page size in bytes 16 and 17, high byte first.
  expect(new DataView(image.buffer).getUint16(16)).toBe(4096);
  const payload = await readDbPayload(image);
  expect(Object.keys(payload)).toEqual(['a', 'b']);
  expect(payload).toEqual({
    a: [
      { k: '10', 'odd "name': null },
      { k: '2', 'odd "name': new Uint8Array([1, 2, 3]) },
    ],
    b: [
      { id: 2, v: null },
      { id: 3, v: 'x' },
      { id: 10, v: 1 },
    ],
  });
});

// 300 doesn't fit in a byte, even in a BLOB column; [1, 2] would fit, but there `v` isn't named as
// one.
test.each([
  [[1, 2, 300], ['v']],
  [[1, 2], []],
])('refuses the list %o', async (v, blobs) => {
  const image = buildDeterministicDbBytes(SCHEMA, { b: [{ id: 1, v }] }, { b: blobs });
  await expect(image).rejects.toThrow('Unsupported array value in snapshot row');
});

test('orders values by kind, then by value', () => {
  // `true` counts as 1, '10' precedes '2' as text, and a byte list precedes a longer one that it
  // begins.
  const ordered = [null, -1, true, 2, '10', '2', [], [1], new Uint8Array([1, 0]), [2]];
  expect([...ordered].reverse().sort(compareSqlValues)).toEqual(ordered);
});
