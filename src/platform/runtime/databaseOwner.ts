import { runOnce } from '../async';

/**
 * Waits until this page alone may open the databases, and keeps them until it is gone: two pages would overwrite each
 * other's changes. Gives false where the browser has no locks (a page on plain http from another machine).
 */
export const ownDatabases = runOnce(async () => {
  const locks = globalThis.navigator?.locks;
  if (!locks) return false;
  await new Promise<void>((resolve, reject) => {
    const keep = () => {
      resolve();
      return new Promise(() => {});
    };
    locks.request('halvenmoor-databases', keep).catch(reject);
  });
  return true;
});
