import { X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { calendarTexts } from '../../i18n';
import { storedValue, useMediaQuery, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { CALENDAR_KINDS } from './calendarItems';
import { KindMark } from './KindMark';
import { SCHEDULE_EVENT_CATEGORIES } from './scheduleEvents';

const MOST_DISPLAYS = 5;
const dismissed = storedValue({
  key: 'halvenmoor.schedule.dbltap-hint.dismissed.v1',
  read: (text) => text,
  fallback: '',
});
const timesShown = storedValue({
  key: 'halvenmoor.schedule.dbltap-hint.shown.v1',
  read: (text) => Math.max(0, Number.parseInt(text, 10) || 0),
  fallback: 0,
});

function useAddingHint(): string {
  const t = useTexts(calendarTexts);
  return useMediaQuery('(pointer: fine)') ? t.dblTapHintPointer : t.dblTapHintTouch;
}

interface HelpProps {
  /** Only a grid has days to press. */
  hasGrid: boolean;
}

export function DoubleTapHint({ hasGrid }: HelpProps) {
  const t = useTexts(calendarTexts);
  const hint = useAddingHint();
  const [before] = useState(timesShown.get);
  const [isShown, setShown] = useState(() => dismissed.get() !== '1' && before < MOST_DISPLAYS);
  useEffect(() => {
    if (isShown) timesShown.set(before + 1);
  }, [isShown, before]);
  function dismiss() {
    dismissed.set('1');
    setShown(false);
  }
  return (
    isShown &&
    hasGrid && (
      <p className="hv-line hv-calendar-help">
        {hint}
        <Button
          variant="ghost"
          size="sm"
          icon
          aria-label={t.dblTapHintClose}
          title={t.dblTapHintClose}
          onClick={dismiss}
        >
          <X size={14} aria-hidden />
        </Button>
      </p>
    )
  );
}

export function CalendarHelp({ hasGrid }: HelpProps) {
  const t = useTexts(calendarTexts);
  const hint = useAddingHint();
  return (
    <footer className="hv-calendar-help">
      <ul aria-label={t.legend}>
        {CALENDAR_KINDS.map((kind) => (
          <li key={kind}>
            <KindMark kind={kind} withLabel />
          </li>
        ))}
        {SCHEDULE_EVENT_CATEGORIES.map((category) => (
          <li key={category} className="hv-wide" data-tone={category}>
            {t.categories[category]}
          </li>
        ))}
      </ul>
      <p>{hasGrid ? `${t.deviceOnly} ${hint}` : t.deviceOnly}</p>
    </footer>
  );
}
