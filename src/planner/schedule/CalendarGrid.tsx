import { type DragEvent, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { calendarTexts } from '../../i18n';
import {
  classNames,
  fillTextPlaceholders as fill,
  useI18n,
  useMediaQuery,
  useMinWidthMedia,
  useTexts,
} from '../../platform';
import { type CalendarHoliday, formatDay, formatIsoDate, shiftDay } from '../../platform/days';
import { type CalendarItem, countItemsByKind, formatTimeRange, itemsBetween, lengthInDays } from './calendarItems';
import { SERMON_DRAG_TYPE, useDayGestures } from './dayGestures';
import { KindMark } from './KindMark';
import { layoutWeeks, type WeekSegment } from './weekLanes';

interface CalendarGridProps {
  from: string;
  /** The first of the month whose six weeks are shown; null for a single week. */
  month: string | null;
  selected: string;
  items: readonly CalendarItem[];
  specialDays: ReadonlyMap<string, readonly CalendarHoliday[]>;
  onSelect(day: string): void;
  /** The arrow keys went on to this day, which may lie outside what is shown. */
  onMove(day: string): void;
  onMore(day: string): void;
  onAdd(day: string): void;
  onOpen(item: CalendarItem): void;
  /** With the key of the agenda's item. */
  onDropSermon(day: string, key: string): void;
}

export function CalendarGrid({ from, month, selected, items, specialDays, ...on }: CalendarGridProps) {
  const t = useTexts(calendarTexts);
  const { locale } = useI18n();
  const isPhone = !useMinWidthMedia(600);
  const hasFinePointer = useMediaQuery('(pointer: fine)');
  const grid = useRef<HTMLDivElement>(null);
  const gesturesOf = useDayGestures({
    ...on,
    onMove(day) {
      flushSync(() => on.onMove(day));
      grid.current?.querySelector<HTMLElement>(`[data-day="${day}"]`)?.focus();
    },
  });
  const [dropTarget, setDropTarget] = useState('');
  const [dayCount, lanes] = month ? [42, isPhone ? 3 : 4] : [7, isPhone ? 4 : 6];
  const weeks = useMemo(
    () =>
      layoutWeeks(
        Array.from({ length: dayCount }, (_, at) => shiftDay(from, at)),
        items,
        lanes,
      ),
    [from, dayCount, items, lanes],
  );
  const today = formatIsoDate(new Date());
  const isShown = weeks.some(({ days }) => days.includes(selected));
  const tabStop = isShown ? selected : (month ?? from);

  /** The week takes the drop, so that the bars that lie over a day don't stand in its way. */
  function dropOn(days: readonly string[]) {
    const dayUnder = ({ currentTarget, clientX }: DragEvent) =>
      days.find((_, col) => {
        const box = currentTarget.children[col]?.getBoundingClientRect();
        return box && clientX >= box.left && clientX <= box.right;
      }) ?? '';
    return {
      onDragOver(event: DragEvent) {
        if (!event.dataTransfer.types.includes(SERMON_DRAG_TYPE)) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'copy';
        setDropTarget(dayUnder(event));
      },
      onDragLeave: () => setDropTarget(''),
      onDrop(event: DragEvent) {
        event.preventDefault();
        setDropTarget('');
        const day = dayUnder(event);
        if (day) on.onDropSermon(day, event.dataTransfer.getData(SERMON_DRAG_TYPE));
      },
    };
  }

  function dayButton(day: string, col: number) {
    const special = specialDays.get(day) ?? [];
    const counts = fill(t.dayCounts, countItemsByKind(itemsBetween(items, day, day)));
    return (
      <button
        key={day}
        type="button"
        className={classNames(
          'hv-day',
          (col === 0 || special.some(({ kind }) => kind === 'national')) && 'is-red',
          month !== null && !day.startsWith(month.slice(0, 7)) && 'is-outside',
          day === dropTarget && 'is-drop-target',
        )}
        style={{ gridColumn: col + 1 }}
        data-day={day}
        aria-current={day === today ? 'date' : undefined}
        aria-pressed={day === selected}
        tabIndex={day === tabStop ? undefined : -1}
        title={hasFinePointer ? t.dblTapHintPointer : undefined}
        {...gesturesOf(day)}
      >
        <b>
          <span role="img" aria-label={`${formatDay(day, locale, { dateStyle: 'full' })}, ${counts}`}>
            {Number(day.slice(8))}
          </span>
        </b>{' '}
        <small>{special[0]?.label}</small>
      </button>
    );
  }

  return (
    <div ref={grid} className="hv-card hv-weeks">
      <div className="hv-weekdays" aria-hidden>
        {t.weekdays.map((name) => (
          <span key={name}>{name}</span>
        ))}
      </div>
      {weeks.map(({ weekStart, days, segments, hiddenByCol, laneCount }) => (
        <div
          key={weekStart}
          className="hv-week"
          style={{ gridTemplateRows: `calc(1.875rem + var(--day-name, 0px)) repeat(${laneCount + 1}, auto) 1fr` }}
          {...dropOn(days)}
        >
          {days.map(dayButton)}
          {segments.map((segment) => (
            <Bar key={segment.item.key} {...{ segment, isPhone }} onOpen={on.onOpen} />
          ))}
          {days.map(
            (day, col) =>
              Boolean(hiddenByCol[col]) && (
                <button
                  key={day}
                  type="button"
                  className="hv-bar hv-bar--more"
                  style={{ gridArea: `${laneCount + 2} / ${col + 1}` }}
                  tabIndex={isPhone ? -1 : undefined}
                  onClick={() => on.onMore(day)}
                >
                  {fill(isPhone ? '+{n}' : t.more, { n: hiddenByCol[col] })}
                </button>
              ),
          )}
        </div>
      ))}
    </div>
  );
}

function Bar({
  segment,
  isPhone,
  onOpen,
}: {
  segment: WeekSegment;
  isPhone: boolean;
  onOpen(item: CalendarItem): void;
}) {
  const t = useTexts(calendarTexts);
  const { item, startCol, span, lane, isStart, isEnd, single } = segment;
  const time = single ? formatTimeRange(item.startTime, item.endTime) : '';
  const when = single
    ? time || t.allDay
    : `${item.startDate} ~ ${item.endDate} (${fill(t.days, { n: lengthInDays(item) })})`;
  return (
    <button
      type="button"
      className={classNames(
        'hv-bar',
        !isStart && 'is-continued',
        !isEnd && 'is-continuing',
        item.virtual && 'is-repetition',
      )}
      style={{ gridArea: `${lane + 2} / ${startCol + 1} / auto / span ${span}` }}
      data-tone={item.category ?? 'sermon'}
      aria-label={`${t.barKinds[item.kind]}: ${item.title}, ${when}`}
      tabIndex={isPhone ? -1 : undefined}
      onClick={() => onOpen(item)}
    >
      <KindMark kind={item.kind} size={isPhone ? 10 : 12} />
      <span>{item.title}</span> {time && <time className="hv-wide">{time}</time>}
    </button>
  );
}
