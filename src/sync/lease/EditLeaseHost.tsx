import './editLease.css';
import { TakeoverDialog } from './TakeoverDialog';
import { useEditLeaseRunner } from './useEditLease';

/** Keeps track of which device edits, for the life of the window. */
export default function EditLeaseHost() {
  const { dialogOpen, closeDialog } = useEditLeaseRunner();
  return <TakeoverDialog open={dialogOpen} onClose={closeDialog} />;
}
