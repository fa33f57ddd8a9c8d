export {
  createSyncLeaseAdapter,
  leaveEditLease,
  release,
  type SyncLeaseAdapter,
} from './editLease';
export { type EditLease, readLeaseError } from './leaseRecord';
export { takeOverEditLease } from './leaseRunner';
