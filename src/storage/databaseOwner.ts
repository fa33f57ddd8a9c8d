import { announce, runOnce, wait } from '../platform';

/** A reloading page needs a moment to give the databases back; that is no reason to trouble the user. */
const PATIENCE_MS = 1000;

/**
 * Waits until this page alone may open the databases, and keeps them until it is gone: two pages would overwrite each
 * other's changes. Gives false where the browser has no locks (a page on plain http from another machine).
 */
export const ownDatabases = runOnce(async () => {
  const locks = globalThis.navigator?.locks;
  if (!locks) return false;
  let owned = false;
  const granted = new Promise<void>((resolve, reject) => {
    locks
      .request('halvenmoor-databases', () => {
        owned = true;
        resolve();
        return new Promise(() => {});
      })
      .catch(reject);
  });
  await Promise.race([granted, wait(PATIENCE_MS)]);
  if (owned) return true;
  announce('halvenmoor-open-elsewhere', true);
  await granted;
  announce('halvenmoor-open-elsewhere', false);
  return true;
});
