/*
 * Splits the question in two: an outer part decides from the shared lease state whether there is
 * anything to ask, and an inner one holds the progress of the answer. Reading only and editing
 * anyway are stored as advice in the lease state, where the banner finds them; a takeover goes
 * through the lease runner.
 */
import { useState } from 'react';
import { editLeaseTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { isHeldElsewhere, setReadOnlyAdvised } from './editLease';
import { leaseTitle, minutesSinceHeartbeat, takeOverEditLease } from './leaseRunner';
import { useEditLeaseState } from './useEditLease';

/** Tells which other device edits, and lets the user take editing over. */
export function TakeoverDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  const state = useEditLeaseState();
  const { lease } = state;
  // The inner dialog is mounted only while it shows, so a "failed" from last time is forgotten at
  // the next opening. It also disappears by itself when the lease is no longer held elsewhere.
  return open && lease && isHeldElsewhere(state) ? <OpenDialog lease={lease} onClose={onClose} /> : null;
}

function OpenDialog({ lease, onClose }: { lease: Parameters<typeof minutesSinceHeartbeat>[0]; onClose(): void }) {
  const t = useTexts(editLeaseTexts);
  const [state, setState] = useState<'asking' | 'taking' | 'failed'>('asking');
  const minutes = minutesSinceHeartbeat(lease);

  function choose(isReadOnly: boolean) {
    setReadOnlyAdvised(isReadOnly);
    onClose();
  }
  async function takeOver() {
    setState('taking');
    const result = await takeOverEditLease();
    // Any result but "failed" enables the button again. Only "done" closes the dialog, and it does
    // so without touching the read-only advice here.
    setState(result === 'failed' ? 'failed' : 'asking');
    if (result === 'done') onClose();
  }

  // Dismissing the dialog counts as choosing to read only, the same as the button that has the
  // focus. The age shown is at least one minute: a heartbeat 0 minutes ago reads as 1.
  return (
    <Dialog
      unasked
      title={leaseTitle(lease)}
      onClose={() => choose(true)}
      className="hv-takeover"
      actions={
        <>
          <Button variant="ghost" onClick={() => choose(false)}>
            {t.editAnyway}
          </Button>
          <Button variant="secondary" disabled={state === 'taking'} onClick={takeOver}>
            {t.takeover}
          </Button>
          <Button data-autofocus onClick={() => choose(true)}>
            {t.readOnly}
          </Button>
        </>
      }
    >
      <p>
        {minutes === null ? t.dialogBodyUnknown : fillTextPlaceholders(t.dialogBody, { minutes: Math.max(1, minutes) })}
      </p>
      {lease.dirty && <p>{t.dialogDirtyNote}</p>}
      <p>
        {t.dialogClosed} {!lease.dirty && t.dialogReleased}
      </p>
      <p className="hvi-hint">{t.dialogHint}</p>
      {state === 'failed' && (
        <p role="alert" className="hvi-error">
          {t.takeoverFailed}
        </p>
      )}
    </Dialog>
  );
}
