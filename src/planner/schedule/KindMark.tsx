import { BookOpenText, CalendarClock, Church } from 'lucide-react';
import { calendarTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { CalendarKind } from './calendarItems';

const ICONS = { sermon: BookOpenText, church: Church, schedule: CalendarClock };

export function KindMark({ kind, size = 12, withLabel }: { kind: CalendarKind; size?: number; withLabel?: boolean }) {
  const t = useTexts(calendarTexts);
  const Icon = ICONS[kind];
  return (
    <span className="hv-kind">
      <Icon size={size} aria-hidden />
      <span className={withLabel ? undefined : 'hvi-sr'}>{t.kinds[kind]}</span>
    </span>
  );
}
