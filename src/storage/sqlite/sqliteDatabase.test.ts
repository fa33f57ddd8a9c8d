// @vitest-environment node
import { expect, test } from 'vitest';
import { openSqlite } from './sqliteDatabase';

test('gives back every kind of value as it was stored', async () => {
  const db = await openSqlite();
  db.script('CREATE TABLE t (i INTEGER PRIMARY KEY, v)');
  const long = '가나다'.repeat(50_000);
  const values = [
    '',
    '\ufeff태초에 "하나님"이\0',
    long,
    0,
    -7,
    1.5,
    1_700_000_000_000,
    2 ** 52,
    null,
    new Uint8Array(),
    new Uint8Array(100_000).fill(9),
  ];
  for (const value of values) db.run('INSERT INTO t (v) VALUES (?)', [value]);
  expect(db.all<{ v: unknown }>('SELECT v FROM t ORDER BY i').map((row) => row.v)).toEqual(values);
  db.run('INSERT INTO t (v) VALUES (?)', [2n ** 60n]);
  expect(JSON.stringify(db.get('SELECT v FROM t ORDER BY i DESC'))).toBe(`{"v":${2 ** 60}}`);
  expect(db.get('SELECT v FROM t WHERE i = ?', [99])).toBeNull();
  db.close();
});

test('a transaction keeps all or nothing, also inside another one', async () => {
  const db = await openSqlite();
  db.script('CREATE TABLE t (v UNIQUE)');
  const add = (v: number) => db.run('INSERT INTO t VALUES (?)', [v]);
  db.transaction(() => {
    add(1);
    expect(() =>
      db.transaction(() => {
        add(2);
        add(1);
      }),
    ).toThrow(expect.objectContaining({ code: 'SQLITE_CONSTRAINT' }));
    expect(() => db.export()).toThrow(/transaction/);
    add(3);
  });
  expect(db.all('SELECT v FROM t')).toEqual([{ v: 1 }, { v: 3 }]);
  expect(db.run('UPDATE t SET v = v + 10 WHERE v > 1')).toBe(1);
  db.close();
});

test('opens a copy of its own, also from a file in write-ahead mode', async () => {
  const first = await openSqlite();
  first.script('CREATE TABLE t (v); INSERT INTO t VALUES (1)');
  const bytes = first.export();
  bytes.fill(2, 18, 20);
  const before = bytes.slice();
  const second = await openSqlite(bytes);
  second.run('INSERT INTO t VALUES (2)');
  second.script('ALTER TABLE t ADD COLUMN w');
  expect(second.all('SELECT * FROM t')).toEqual([
    { v: 1, w: null },
    { v: 2, w: null },
  ]);
  second.script('ALTER TABLE t RENAME COLUMN w TO x');
  expect(second.get('SELECT * FROM t')).toEqual({ v: 1, x: null });
  expect(bytes).toEqual(before);
  expect(first.all('SELECT * FROM t')).toEqual([{ v: 1 }]);
  second.close();
  expect(() => second.get('SELECT 1')).toThrow(/closed/);
  first.close();
});

test('refuses bytes that are no database and calls that would lose a part', async () => {
  await expect(openSqlite(new TextEncoder().encode('no database '.repeat(100)))).rejects.toMatchObject({
    code: 'SQLITE_NOTADB',
  });
  const db = await openSqlite();
  expect(() => db.run('SELECT 1; SELECT 2')).toThrow(/Not one statement/);
  expect(() => db.run('SELECT ?', [])).toThrow(/1 values wanted/);
  db.close();
});

test('searches and sorts more text than fits in its cache', async () => {
  const db = await openSqlite();
  db.script("CREATE VIRTUAL TABLE verses USING fts5(text, tokenize = 'unicode61'); PRAGMA cache_size = 20");
  db.transaction(() => {
    for (let i = 0; i < 20_000; i++)
      db.run('INSERT INTO verses VALUES (?)', [`하나님이 세상을 ${(i * 7919) % 20_000} 이처럼 사랑하사`]);
  });
  expect(db.all('SELECT text FROM verses WHERE verses MATCH ?', ['"하나님"* AND "7919"'])).toHaveLength(1);
  const sorted = db.all<{ text: string }>('SELECT text FROM verses ORDER BY text DESC').map((row) => row.text);
  expect(sorted[0]).toContain(' 9999 ');
  db.script('VACUUM');
  expect(db.get('PRAGMA integrity_check')).toEqual({ integrity_check: 'ok' });
  db.close();
});
