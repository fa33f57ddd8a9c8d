// A browser that has changes which the copy never got, while another one has written to the copy: its work is set aside in
// a folder of its own, the copy takes its place, and what only this browser had is joined to it (`joinApart.ts`).
import { openDB, unwrap } from 'idb';
import { hasWorkCopy, LOGGED_VERSIONS, prepareLog } from './changeLog';
import { AFTER_LOSS } from './copyFormat';
import { type HostCopy, hostCopy } from './hostCopy';
import { sendTo } from './sendChanges';
import { withWorkDatabases } from './standing';
import type { Settings } from './watchedSettings';

/** Work of a release that kept no copy yet has no log, without which nothing is sent. */
async function addMissingLogs(host: HostCopy): Promise<void> {
  const { databases } = await host.head();
  for (const { name = '', version = 0 } of await indexedDB.databases()) {
    if (!(name in databases) || version > LOGGED_VERSIONS) continue;
    const db = await openDB(name, version + LOGGED_VERSIONS, {
      upgrade: (_db, _old, _new, transaction) => prepareLog(unwrap(transaction), true),
    });
    db.close();
  }
}

/**
 * All that this browser holds goes to a folder of its own. No work in the browser changes. `isAfterLoss` when it had lost
 * its stores, and the running app has stored something in new ones.
 */
export async function setApart(host: HostCopy, settings: Settings, token: string, isAfterLoss: boolean): Promise<void> {
  await addMissingLogs(host);
  // What an app puts into new stores by itself is no change to what the lost ones held.
  const folder = hostCopy(token, await host.beginToJoin(isAfterLoss ? '' : settings.browser));
  const head = await folder.head();
  const mark = { mark: { number: 0, word: '' }, version: 1, stores: [], entries: [] };
  await withWorkDatabases(head, async (found) => {
    const all = found.flatMap(({ db }) => (db && hasWorkCopy(db) ? [db] : []));
    await sendTo(folder, head, all, settings, isAfterLoss ? { [AFTER_LOSS]: mark } : {});
  });
}
