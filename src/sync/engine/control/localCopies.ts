// The copies that applies have set aside, and the way back to them.
import { syncSetupTexts } from '../../../i18n';
import { SyncError } from '../../../places';
import { pickTexts } from '../../../platform';
import { hasGivenUp } from '../versions/apply';
import type { SyncDeps } from './deps';
import type { SyncController } from './operations';

/**
 * `hold` comes before the staged version is replaced. `go` is called only when the restore fails,
 * because otherwise the page loads again.
 */
interface Surroundings {
  hold(): Promise<void>;
  go(): Promise<void>;
}

export function localCopyOperations(
  { store, saveEverything, reload, now }: SyncDeps,
  { hold, go }: Surroundings,
): Pick<SyncController, 'listLocalCopies' | 'restoreLocalCopy' | 'deleteConflictCopy'> {
  const refused = (code: 'SYNC_APPLY_FAILED' | 'SYNC_ENTRY_INVALID', text: 'applyFirst' | 'noCopy') =>
    new SyncError(code, pickTexts(syncSetupTexts)[text]);

  return {
    async listLocalCopies() {
      const [preserved, conflicts] = [await store.listPreserved(), await store.listConflicts()];
      return [
        ...preserved.map(({ id, at, generation }) => {
          // A preserved copy has no replacing version or device label; the nulls give both kinds
          // the same shape.
          return { kind: 'preserved' as const, id, at, generation, replacedBy: null, deviceLabel: null };
        }),
        ...conflicts.map(({ id, at, fromGeneration: generation, replacedBy, deviceLabel }) => {
          return { kind: 'conflict' as const, id, at, generation, replacedBy, deviceLabel };
        }),
      ];
    },

    async restoreLocalCopy(kind, id) {
      const [staged, meta] = [await store.getStaging(), await store.getMeta()];
      // A restore uses the same staging place as a received version and would overwrite one that
      // still waits. Only a version whose applying was given up may be replaced.
      if (staged && !hasGivenUp(meta, staged)) throw refused('SYNC_APPLY_FAILED', 'applyFirst');
      const copy = await (kind === 'preserved' ? store.getPreserved(id) : store.getConflict(id));
      if (!copy) throw refused('SYNC_ENTRY_INVALID', 'noCopy');
      await hold();
      try {
        // The copy isn't written over the data here. It is staged as an approved version, to be
        // applied at the reload, with generation 0 where the device has no meta yet.
        await store.change({
          staging: {
            generation: meta?.baseGeneration ?? 0,
            approved: true,
            createdAt: now(),
            manifest: null,
            entries: copy.entries,
            manifestDigest: '',
            fromLabel: null,
            restoreLocalCopy: true,
            ...(kind === 'conflict' && { conflictId: id }),
          },
        });
        await saveEverything();
      } catch (error) {
        // Puts back what was staged before, which may be nothing, so that a failed save doesn't
        // leave a restore waiting for the next start.
        await store.change({ staging: staged });
        await go();
        throw error;
      }
      reload();
    },

    deleteConflictCopy: store.deleteConflict,
  };
}
