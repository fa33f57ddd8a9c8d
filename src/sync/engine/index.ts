// Keeps the user's devices in step: publishes versions of the data, fetches those of other devices, applies them at the start.
// - `data`: this device's data sets as bytes, and back; checks what arrives
// - `versions`: one version sent, fetched or applied, and the record of where this device stands
// - `control`: decides when, tells the status, turns sync on and off
export type { SyncController } from './control/operations';
export type {
  LocalCopyItem,
  SyncPhase,
  SyncStatus,
} from './control/status';
export { syncProblemText } from './problemText';
export {
  /** @public */ checkKeyOpensServerSpace,
  createNewSpace,
  deleteConflictCopy,
  disableSync,
  enableAsFirstDevice,
  /** @public */ fetchServerSpaceMeta,
  getServerSyncSpaceState,
  getSyncController,
  getSyncStatus,
  joinExistingSpace,
  listLocalCopies,
  markApplyAndReload,
  restoreLocalCopy,
  /** @public */ startSync,
  syncAgain,
  useSyncStatus,
} from './syncController';
