import { hasGivenUp, joinStaged } from '../versions/apply';
import type { SyncDeps } from './deps';
import type { SyncController } from './operations';
import type { Situation } from './situation';

interface Surroundings {
  hold(): Promise<void>;
  go(): Promise<void>;
}

/** Taking over the version that waits, which happens at the next start. */
export function applyOperations(
  { store, snapshot, saveEverything, reload }: SyncDeps,
  situation: Situation,
  { hold, go }: Surroundings,
): Pick<SyncController, 'willConflict' | 'markApplyAndReload'> {
  return {
    async willConflict() {
      const [local, staging, meta] = [await snapshot.read(), await store.getStaging(), await store.getMeta()];
      const conflictPending = staging !== null && (await joinStaged(snapshot, staging, meta, local)).conflicts;
      situation.update({ conflictPending });
      return conflictPending;
    },
    async markApplyAndReload() {
      await hold();
      const staging = await store.getStaging();
      if (!staging) {
        await go();
        return false;
      }
      try {
        const meta = await store.getMeta();
        await store.change({
          staging: { ...staging, approved: true },
          // The user's own wish is a new try.
          ...(meta && hasGivenUp(meta, staging) && { meta: { ...meta, applyFailures: null } }),
        });
        await saveEverything();
      } catch (error) {
        await store.change({ staging });
        await go();
        throw error;
      }
      reload();
      return true;
    },
  };
}
