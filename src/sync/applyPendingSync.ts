export interface SyncApplyResult {
  /** "none": nothing was waiting. */
  status: 'none' | 'applied' | 'failed';
}

/**
 * Applies what other devices changed and this one has fetched, before a screen could show the older data.
 * NOT_AVAILABLE_YET: devices can't be kept in step yet, so nothing was ever fetched.
 */
export async function applyPendingSyncBeforeMount(_options: {
  deviceLabel: string;
  rebaseHashesFromLocal?: boolean;
}): Promise<SyncApplyResult> {
  return { status: 'none' };
}
