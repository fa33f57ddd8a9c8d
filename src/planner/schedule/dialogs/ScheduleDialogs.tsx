import type { WorkspaceSermon } from '../../workspaceSermons';
import type { SermonScheduling } from '../sermonChanges';
import { AddChoiceDialog } from './AddChoiceDialog';
import type { EventDialogStart } from './eventForm';
import { OccurrenceDialog } from './OccurrenceDialog';
import { ScheduleEventDialog } from './ScheduleEventDialog';
import { SermonScheduleDialog } from './SermonScheduleDialog';

export type OpenDialog =
  | { kind: 'add'; date: string }
  | { kind: 'event'; initial: EventDialogStart }
  | { kind: 'sermon'; date: string; sermon?: WorkspaceSermon }
  | { kind: 'occurrence'; date: string; sermon: WorkspaceSermon };

interface ScheduleDialogsProps {
  dialog: OpenDialog;
  sermons: readonly WorkspaceSermon[];
  storeLocked: boolean;
  changes: SermonScheduling;
  onDialog(dialog: OpenDialog | null): void;
}

export function ScheduleDialogs({ dialog, sermons, storeLocked, changes, onDialog }: ScheduleDialogsProps) {
  const onClose = () => onDialog(null);
  if (dialog.kind === 'event') return <ScheduleEventDialog initial={dialog.initial} onClose={onClose} />;
  if (dialog.kind === 'sermon') return <SermonScheduleDialog {...dialog} {...{ sermons, changes, onClose }} />;
  if (dialog.kind === 'occurrence') return <OccurrenceDialog {...dialog} {...{ changes, onClose }} />;
  const { date } = dialog;
  return (
    <AddChoiceDialog
      {...{ date, storeLocked, onClose }}
      onPick={(scope) =>
        onDialog(
          scope === 'sermon' ? { kind: 'sermon', date } : { kind: 'event', initial: { mode: 'create', date, scope } },
        )
      }
    />
  );
}
