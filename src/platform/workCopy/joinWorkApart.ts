import { getWorkCopyHost } from '../runtime/hosts';
import { tellNotJoined, tellWhatWasJoined } from './copyNotices';
import { hostCopy } from './hostCopy';
import type { JoinFiles } from './joinApart';

/**
 * Joins what stood apart, before any store is read. `joinFiles` does it for databases that only their owner can read, and
 * gives how many records it added and the databases that it has seen to.
 */
export async function joinWorkApart(joinFiles: JoinFiles, onBegin: () => void): Promise<void> {
  const token = getWorkCopyHost()?.token();
  if (!token) return;
  let joined = 0;
  for (const name of await hostCopy(token).toJoin())
    try {
      const { joinFolder } = await import('./joinApart');
      joined += await joinFolder(hostCopy(token, name), joinFiles, onBegin);
    } catch (error) {
      console.warn('[work to join]', error);
      // Another browser may have joined it at the same time. Else it stays, and the next start tries again.
      if ((await hostCopy(token).toJoin()).includes(name)) tellNotJoined(name);
    }
  tellWhatWasJoined(joined);
}
