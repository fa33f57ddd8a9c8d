import { useEffect, useState, useSyncExternalStore } from 'react';
import { type SyncPhase, useSyncStatus } from '../engine';
import { type EditLeaseState, getState, subscribe } from './editLease';
import { runEditLease } from './leaseRunner';

export const useEditLeaseState = (): EditLeaseState => useSyncExternalStore(subscribe, getState);

const isSyncParticipating = (phase: SyncPhase): boolean => phase !== 'off' && phase !== 'unsupported';

/** Keeps the lease for the life of the window, and says when to tell that another device edits. */
export function useEditLeaseRunner(): { dialogOpen: boolean; closeDialog(): void } {
  const participates = isSyncParticipating(useSyncStatus().phase);
  const [dialogOpen, setDialogOpen] = useState(false);
  useEffect(() => {
    const stop = runEditLease(participates, () => setDialogOpen(true));
    return () => {
      stop();
      setDialogOpen(false);
    };
  }, [participates]);
  return { dialogOpen, closeDialog: () => setDialogOpen(false) };
}
