import type { IDBPDatabase } from 'idb';
import { hasWorkCopy, LOG, SENT } from './changeLog';
import { type CopyHead, type CopyState, type DatabaseChanges, type Mark, SETTINGS } from './copyFormat';
import { entryOf, type Pieces, sendPieces } from './entries';
import type { HostCopy } from './hostCopy';
import { entryName } from './packedValues';
import { anyStands, withWorkDatabases } from './standing';
import { UnsentChanges } from './unsentChanges';
import type { Settings } from './watchedSettings';

async function settingsChanges(host: HostCopy, { changedAt, values }: Settings): Promise<DatabaseChanges> {
  const copied = new Map(await host.entries(SETTINGS));
  const pieces: Pieces = new Map();
  const entries: DatabaseChanges['entries'] = [];
  for (const [key, value] of values) {
    const name = entryName(SETTINGS, key);
    const entry = await entryOf(value, pieces);
    if (JSON.stringify(entry) !== JSON.stringify(copied.get(name))) entries.push([name, entry]);
    copied.delete(name);
  }
  for (const name of copied.keys()) entries.push([name, null]);
  await sendPieces(host, pieces);
  return { mark: { number: changedAt, word: '' }, version: 1, stores: [], entries };
}

/** The last change stays in the log: by it the next start knows that the database is not older than the copy. */
async function forgetSent(db: IDBPDatabase, { number }: Mark, { id, count }: CopyState): Promise<void> {
  const { store, done } = db.transaction(LOG, 'readwrite');
  await Promise.all([store.delete(IDBKeyRange.upperBound(number, true)), store.put({ id, count }, SENT), done]);
}

/** Commits what the copy lacks of these databases, and `more`. Gives the copy's state; null when it lacks nothing. */
export async function sendTo(
  host: HostCopy,
  head: CopyHead,
  all: readonly IDBPDatabase[],
  settings: Settings,
  more: Record<string, DatabaseChanges> = {},
) {
  const unsent = all.map((db) => new UnsentChanges(db, host, head.databases[db.name]));
  do {
    // All begin in one task, so no write to one can be followed by a write to another in between.
    await Promise.all(unsent.map((each) => each.read()));
    for (const each of unsent) await each.send();
  } while (!unsent.every((each) => each.isAllRead));

  const databases: Record<string, DatabaseChanges> = { ...more };
  // A damaged file or list stays in the copy as it was, and needs the blocks and pictures that it had.
  const keepsParts = unsent.some((each) => each.hasDamage);
  for (const [i, { name }] of all.entries()) {
    const changes = unsent[i]?.changes(keepsParts);
    if (changes) databases[name] = changes;
  }
  if (settings.changedAt !== head.databases[SETTINGS]?.mark.number)
    databases[SETTINGS] = await settingsChanges(host, settings);
  if (!Object.keys(databases).length) return null;
  return {
    databases,
    written: await host.commit({ id: head.id, count: head.count, browser: settings.browser, databases }),
  };
}

/**
 * Brings the copy up to date. False, with nothing sent, when the browser lacks work that the copy has: it was lost, or
 * comes from another browser.
 */
export async function sendChanges(host: HostCopy, settings: Settings): Promise<boolean> {
  const head = await host.head();
  return withWorkDatabases(head, async (found) => {
    if (anyStands(found, 'apart') || anyStands(found, 'behind')) return false;
    const all = found.flatMap(({ db }) => (db && hasWorkCopy(db) ? [db] : []));
    const sent = await sendTo(host, head, all, settings);
    for (const db of sent ? all : []) {
      const mark = sent?.databases[db.name]?.mark;
      if (sent && mark) await forgetSent(db, mark, sent.written);
    }
    return true;
  });
}
