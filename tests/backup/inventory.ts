/*
 * Turns all that a browser profile stores into sorted lines of text, so that two profiles can be
 * compared line by line. `readProfile` runs in the page, where it makes lines of the settings and
 * records and puts the SQLite files together; `inventoryOf` then writes those files to a temporary
 * folder and adds a line for each filled table. Playwright sends only the source of `readProfile`
 * to the page, so it must not use anything declared outside it.
 */
import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { OpenedApp } from '../app';

/** Runs in the page: a line for each setting and record with its value or a digest of it, and the SQLite files. */
async function readProfile() {
  const done = <T>(request: IDBRequest<T>) =>
    new Promise<T>((ready, failed) => {
      request.onsuccess = () => ready(request.result);
      request.onerror = () => failed(request.error);
    });
  async function digest(value: unknown): Promise<string> {
    // A Blob is read by its bytes, since as JSON every Blob is `{}`. `undefined` has no JSON and
    // counts as empty text.
    const bytes =
      value instanceof Blob ? await value.arrayBuffer() : new TextEncoder().encode(JSON.stringify(value) ?? '');
    return new Uint8Array(await crypto.subtle.digest('SHA-256', bytes)).slice(0, 6).join('.');
  }
  const lines = Object.keys(localStorage).map((key) => `setting ${key}: ${localStorage.getItem(key)}`);
  const files = new Map<string, Uint8Array>();
  const blocks: { file: string; at: number; bytes: Uint8Array }[] = [];
  for (const { name = '' } of await indexedDB.databases()) {
    const db = await done(indexedDB.open(name));
    for (const store of db.objectStoreNames) {
      // A new transaction for each request, because IndexedDB ends one as soon as it has nothing
      // left to do. Keys and values both come in key order, so the same index fits both.
      const records = () => db.transaction(store).objectStore(store);
      const keys = await done(records().getAllKeys());
      const values = await done(records().getAll());
      for (const [at, key] of keys.entries()) {
        if (store === 'blocks') {
          const [file, , block] = key as [string, number, number];
          // Block 3, for example, starts at byte 49,152.
          blocks.push({ file, at: block * 16_384, bytes: values[at] });
        } else if (/\.db$/.test(String(key))) files.set(String(key), values[at]);
        else lines.push(`record ${name}/${store}/${key}: ${await digest(values[at])}`);
      }
    }
    db.close();
  }
  // What has changed since a file was last stored whole.
  for (const { file, at, bytes } of blocks) {
    const before = files.get(file) ?? new Uint8Array();
    // Grows the file if a block reaches past its end: 16,384 bytes and a full block 1 give 32,768.
    // Where blocks overlap, the one applied later wins.
    const whole = new Uint8Array(Math.max(before.length, at + bytes.length));
    whole.set(before);
    whole.set(bytes, at);
    files.set(file, whole);
  }
  const asBase64 = async (bytes: Uint8Array) => {
    const reader = new FileReader();
    reader.readAsDataURL(new Blob([bytes as BufferSource]));
    await new Promise((ready) => reader.addEventListener('load', ready));
    // A data URL has its type before the comma and the base64 after it.
    return String(reader.result).replace(/.*,/, '');
  };
  return {
    lines,
    files: await Promise.all(Array.from(files, async ([name, bytes]) => [name, await asBase64(bytes)] as const)),
  };
}

/** All that the profile holds: settings, records, and each table that has rows. */
export async function inventoryOf({ page }: OpenedApp): Promise<string[]> {
  const { lines, files } = await page.evaluate(readProfile);
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-inventory-'));
  try {
    for (const [name, bytes] of files) {
      const path = join(folder, name);
      await writeFile(path, Buffer.from(bytes, 'base64'));
      // Allows 256 MiB of output; beyond that `execFileSync` throws.
      const ask = (sql: string) => execFileSync('sqlite3', [path, sql], { encoding: 'utf8', maxBuffer: 2 ** 28 });
      // The tables of a search index go with their own tables.
      const tables = ask("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE '%fts%'").trim();
      for (const table of tables.split('\n')) {
        const rows = ask(`SELECT * FROM "${table}"`);
        // An empty table prints nothing and gets no line. The digest also depends on the order of
        // the rows.
        if (rows) lines.push(`table ${name} ${table}: ${createHash('sha256').update(rows).digest('hex').slice(0, 12)}`);
      }
    }
  } finally {
    await rm(folder, { recursive: true });
  }
  return lines.sort();
}
