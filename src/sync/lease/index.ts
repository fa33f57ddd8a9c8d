export {
  acquire,
  applyLeaseFromSync,
  checkOnStartup,
  createSyncLeaseAdapter,
  dismissLostNotice,
  type EditLeaseState,
  type EditLeaseStatus,
  getState,
  leaveEditLease,
  markDirty,
  release,
  type SyncLeaseAdapter,
  sendLeaseHeartbeat,
  setLeaseParticipation,
  setReadOnlyAdvised,
  subscribe,
} from './editLease';
export { type EditLease, parseEditLease, readLeaseError } from './leaseRecord';
