// Keeps the user's devices in step: publishes versions of the data, fetches those of other devices, applies them at the start.
export type { SyncController } from './operations';
export { syncProblemText } from './problemText';
export {
  INITIAL_SYNC_STATUS,
  type LocalCopyItem,
  type SyncConnection,
  type SyncPhase,
  type SyncStatus,
} from './status';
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
  syncNow,
  useSyncStatus,
} from './syncController';
