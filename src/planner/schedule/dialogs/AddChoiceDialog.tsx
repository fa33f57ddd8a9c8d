import { calendarTexts, scheduleDialogTexts } from '../../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../../platform';
import { formatDay, weekdayOf } from '../../../platform/days';
import { Dialog } from '../../../platform/ui';

const CHOICES = ['sermon', 'church', 'general'] as const;

interface AddChoiceDialogProps {
  date: string;
  storeLocked: boolean;
  onPick(choice: (typeof CHOICES)[number]): void;
  onClose(): void;
}

export function AddChoiceDialog({ date, storeLocked, onPick, onClose }: AddChoiceDialogProps) {
  const { addPick } = useTexts(scheduleDialogTexts);
  const { weekdays } = useTexts(calendarTexts);
  const day = formatDay(date, useI18n().locale, { month: 'short', day: 'numeric' });
  return (
    <Dialog
      list
      title={fillTextPlaceholders(addPick.title, { day, weekday: weekdays[weekdayOf(date)] })}
      onClose={onClose}
    >
      <div className="pb-3" role="group" aria-label={addPick.label}>
        {CHOICES.map((choice) => (
          <button
            key={choice}
            type="button"
            className="hv-plan-pick"
            data-autofocus={choice === 'sermon' || undefined}
            disabled={storeLocked && choice !== 'sermon'}
            onClick={() => onPick(choice)}
          >
            <b>{addPick[choice].title}</b>
            <small className="hv-cap">{addPick[choice].description}</small>
          </button>
        ))}
      </div>
    </Dialog>
  );
}
