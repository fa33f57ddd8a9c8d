import './editLease.css';
import { useSyncStatus } from '../engine';
import { TakeoverDialog } from './TakeoverDialog';
import { useEditLeaseRunner } from './useEditLease';

/** Keeps track of which device edits, for the life of the window. */
export default function EditLeaseHost() {
  const { dialogOpen, closeDialog } = useEditLeaseRunner();
  // A version that waits to be applied asks first: one question at a time.
  const isAsked = useSyncStatus().readyGeneration !== null;
  return <TakeoverDialog open={dialogOpen && !isAsked} onClose={closeDialog} />;
}
