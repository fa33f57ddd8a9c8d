// Keeps the user's devices in step: publishes versions of the data, fetches those of other devices, applies them at the start.
// - `data`: this device's data sets as bytes, and back; checks what arrives
// - `versions`: one version sent, fetched or applied, and the record of where this device stands
// - `control`: decides when, tells the status, turns sync on and off
export type { SyncController } from './control/operations';
export {
  INITIAL_SYNC_STATUS,
  type LocalCopyItem,
  type SyncConnection,
  type SyncPhase,
  type SyncStatus,
} from './control/status';
export { syncProblemText } from './problemText';
export {
  checkKeyOpensServerSpace,
  createNewSpace,
  deleteConflictCopy,
  disableSync,
  enableAsFirstDevice,
  fetchServerSpaceMeta,
  getServerSyncSpaceState,
  getSyncController,
  getSyncStatus,
  joinExistingSpace,
  listLocalCopies,
  markApplyAndReload,
  restoreLocalCopy,
  startSync,
  subscribeSync,
  syncAgain,
  syncNow,
  useSyncStatus,
} from './syncController';
