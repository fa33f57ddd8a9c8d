import { Plus } from 'lucide-react';
import { sermonCalendarTexts } from '../../i18n';
import { textOf, useI18n, useTexts } from '../../platform';
import { formatDay } from '../../platform/days';
import { Button } from '../../platform/ui';
import { type CalendarActions, pressOccurrence, titleOf } from './calendarContext';
import { doOverlap, type Occurrence, timesOf } from './occurrences';

interface HourViewProps {
  days: readonly string[];
  byDate: ReadonlyMap<string, readonly Occurrence[]>;
  actions: CalendarActions;
}

const HOURS = Array.from({ length: 24 }, (_, hour) => String(hour).padStart(2, '0'));

/** One day or a week, hour by hour. */
export function HourView({ days, byDate, actions }: HourViewProps) {
  const t = useTexts(sermonCalendarTexts);
  const { locale } = useI18n();
  return (
    <div className="hv-sermon-hours" data-days={days.length}>
      {days.map((date) => {
        const occurrences = [...(byDate.get(date) ?? [])].sort((a, b) =>
          textOf(a.sermon.scheduled_time).localeCompare(textOf(b.sermon.scheduled_time)),
        );
        const event = (occurrence: Occurrence, text: string) => (
          <button
            key={occurrence.sermon.id}
            type="button"
            className="hv-sermon-event"
            onClick={() => pressOccurrence(actions, occurrence)}
          >
            {text}
          </button>
        );
        return (
          <section key={date}>
            <h3>{formatDay(date, locale, { month: 'long', day: 'numeric', weekday: 'short' })}</h3>
            {occurrences
              .filter((each) => !timesOf(each).start)
              .map((each) => event(each, `${t.noTime} · ${titleOf(each)}`))}
            <ol className="kv-scroll" aria-label={t.hours}>
              {HOURS.map((hour) => (
                <li key={hour}>
                  <span className="hv-cap">{hour}:00</span>
                  {occurrences
                    .filter((each) => timesOf(each).start.startsWith(hour))
                    .map((each) => {
                      const { start, end } = timesOf(each);
                      const isDouble = occurrences.some((other) => other !== each && doOverlap(each, other));
                      const when = end ? `${start}–${end}` : start;
                      return event(each, [when, titleOf(each), isDouble && t.overlaps].filter(Boolean).join(' · '));
                    })}
                </li>
              ))}
            </ol>
            <Button variant="ghost" size="sm" onClick={() => actions.onCreateOnDate(date)}>
              <Plus size={15} aria-hidden />
              {t.createOnDate}
            </Button>
          </section>
        );
      })}
    </div>
  );
}
