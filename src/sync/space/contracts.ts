// What the sync needs of the place that holds the space, of the account service, and of the edit lease.

/** The lease as the service tells it, with the version that was published last. */
export interface SyncLease {
  held: boolean;
  mine: boolean;
  epoch: number;
  holder_label: string | null;
  holder_platform: string | null;
  heartbeat_at: string | null;
  expires_at: string | null;
  dirty: boolean;
  server_time: string | null;
  published_generation: number;
  space_id: string | null;
  provider: string | null;
  manifest_name: string | null;
  manifest_digest: string | null;
  published_at: string | null;
  published_by_label: string | null;
}

/** What the lease module lends to the sync. */
export interface SyncLeaseAdapter {
  /** "mine" while this device holds the lease. */
  status(): string;
  /** 0 when there is no lease. */
  epoch(): number;
  /** Takes the lease unless another device holds it. */
  acquire(): Promise<string>;
  /** Called after every change, until the returned function is called. */
  subscribe(listener: () => void): () => void;
  /** Whether this device has changes that aren't published. */
  markDirty(isDirty: boolean): void;
  /** Takes over a record that the sync has fetched. */
  applyFromSync(lease: SyncLease): void;
}
