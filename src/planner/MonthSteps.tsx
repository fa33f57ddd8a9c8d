import './smallMonth.css';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { calendarTexts } from '../i18n';
import { useTexts } from '../platform';
import { shiftMonth } from '../platform/days';
import { Button } from '../platform/ui';

/** The two arrows of a small calendar. `month` is any day of it. */
export function MonthSteps({
  month,
  onChange,
  children,
}: {
  month: string;
  onChange(first: string): void;
  children?: ReactNode;
}) {
  const t = useTexts(calendarTexts);
  return (
    <div className="hv-line justify-between">
      <Button variant="ghost" size="sm" icon aria-label={t.prevMonth} onClick={() => onChange(shiftMonth(month, -1))}>
        <ChevronLeft className="hvi-flip" size={16} aria-hidden />
      </Button>
      {children}
      <Button variant="ghost" size="sm" icon aria-label={t.nextMonth} onClick={() => onChange(shiftMonth(month, 1))}>
        <ChevronRight className="hvi-flip" size={16} aria-hidden />
      </Button>
    </div>
  );
}
