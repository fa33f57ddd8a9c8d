// The sealed space in the user's own cloud: its files, the places that hold them, and the service that counts versions.
export type { SyncLease, SyncLeaseAdapter } from './contracts';
