import { type TouchEvent, useMemo, useRef, useState } from 'react';
import { calendarTexts, classicHomeTexts } from '../../../i18n';
import { classNames, fillTextPlaceholders as fill, useI18n, useTexts } from '../../../platform';
import {
  formatDay,
  formatIsoDate,
  getKoreanHoliday,
  holidayKindClass,
  localNoon,
  monthDotDay,
  monthGridDates,
  shiftMonth,
  weekOf,
} from '../../../platform/days';
import { Switch } from '../../../platform/ui';
import { normalizeCompletionStatus, normalizeServiceType, sermonMonthOccurrences } from '../../../sermon';
import { openScheduleOn } from '../../../shell';
import { MonthSteps } from '../../MonthSteps';
import { openSermon, sermonKey, type WorkspaceSermon } from '../../workspaceSermons';
import { HomeCard, SermonRow } from '../homeParts';

const SWIPE_PX = 48;
const VIEWS = ['month', 'week', 'list'] as const;

export function DashboardMonthCalendar({ sermons, today }: { sermons: readonly WorkspaceSermon[]; today: string }) {
  const t = useTexts(classicHomeTexts).schedule;
  const words = useTexts(calendarTexts);
  const { locale } = useI18n();
  const [chosen, setMonth] = useState<string>();
  const month = chosen ?? shiftMonth(today, 0);
  const [view, setView] = useState<(typeof VIEWS)[number]>('month');
  const touched = useRef<{ clientX: number; clientY: number }>(undefined);
  const byDate = useMemo(() => sermonMonthOccurrences(sermons, localNoon(month)), [sermons, month]);
  const isInMonth = (day: string) => day.startsWith(month.slice(0, 7));
  const days =
    view === 'week' ? weekOf(isInMonth(today) ? today : month) : monthGridDates(localNoon(month)).map(formatIsoDate);

  function labelOf(sermon: WorkspaceSermon): string {
    const [service, stage] = [
      normalizeServiceType(sermon.service_type),
      normalizeCompletionStatus(sermon.completion_status),
    ];
    if (service) return words.serviceTypes[service];
    if (stage !== 'preparing') return words.stages[stage];
    return sermon.status === 'final' ? t.finalShort : words.unspecified;
  }
  function onTouchEnd({ changedTouches }: TouchEvent) {
    const [start, end] = [touched.current, changedTouches[0]];
    if (!start || !end) return;
    const dx = end.clientX - start.clientX;
    if (Math.abs(dx) >= SWIPE_PX && Math.abs(dx) > Math.abs(end.clientY - start.clientY))
      setMonth(shiftMonth(month, -Math.sign(dx)));
  }
  function cell(day: string) {
    const [entries, holiday, most] = [byDate.get(day) ?? [], getKoreanHoliday(day), view === 'week' ? 4 : 2];
    return (
      <div key={day} className={classNames(!isInMonth(day) && 'is-outside')}>
        <button
          type="button"
          className={holidayKindClass(holiday?.kind)}
          title={holiday?.name}
          aria-label={`${day} ${t.viewDay}`}
          aria-current={day === today ? 'date' : undefined}
          onClick={() => openScheduleOn(day)}
        >
          <b>{Number(day.slice(8))}</b> {holiday?.name}
        </button>
        {entries.slice(0, most).map(({ sermon }) => (
          <button
            key={sermonKey(sermon)}
            type="button"
            data-service={normalizeServiceType(sermon.service_type) || 'other'}
            title={`${sermon.title} · ${labelOf(sermon)}`}
            onClick={() => openSermon(sermon)}
          >
            {sermon.completion_status === 'preached' && '✓ '}
            {labelOf(sermon)}
          </button>
        ))}
        {entries.length > most && fill(words.more, { n: entries.length - most })}
      </div>
    );
  }
  const listed = days.filter(isInMonth).flatMap((day) => byDate.get(day) ?? []);

  return (
    <HomeCard
      className="hv-span-12"
      title={t.title}
      end={
        <>
          <MonthSteps month={month} onChange={setMonth}>
            {formatDay(month, locale, { year: 'numeric', month: 'long' })}
          </MonthSteps>
          <Switch
            label={words.view}
            value={view}
            options={VIEWS.map((value) => ({ value, label: words.views[value] }))}
            onChange={setView}
          />
        </>
      }
    >
      <div
        onTouchStart={({ touches }) => {
          touched.current = touches[0];
        }}
        onTouchEnd={onTouchEnd}
      >
        {view === 'list' ? (
          <ul className="hvi-list">
            {!listed.length && <li className="hvi-row hv-cap">{t.empty}</li>}
            {listed.map(({ date, sermon }) => (
              <SermonRow
                key={date + sermonKey(sermon)}
                sermon={sermon}
                start={<time className="hv-muted hv-num">{monthDotDay(date)}</time>}
              >
                <small className="hv-cap">{labelOf(sermon)}</small>
              </SermonRow>
            ))}
          </ul>
        ) : (
          <div className="hv-classic-month">
            {words.weekdays.map((name) => (
              <span key={name}>{name}</span>
            ))}
            {days.map(cell)}
          </div>
        )}
      </div>
    </HomeCard>
  );
}
