export {
  acquire,
  applyLeaseFromSync,
  checkOnStartup,
  createSyncLeaseAdapter,
  type EditLeaseState,
  type EditLeaseStatus,
  getState,
  markDirty,
  release,
  type SyncLeaseAdapter,
  sendLeaseHeartbeat,
  setLeaseParticipation,
  subscribe,
} from './editLease';
export { type EditLease, parseEditLease, readLeaseError } from './leaseRecord';
