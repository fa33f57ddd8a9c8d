import { useMemo } from 'react';
import { calendarTexts } from '../../i18n';
import { classNames, fillTextPlaceholders as fill, useMediaQuery, useMinWidthMedia, useTexts } from '../../platform';
import { dragToDay, useCanDrag } from '../../platform/calendar';
import { CalendarGrid, DayBar } from '../../platform/calendar/ui';
import { shiftDay } from '../../platform/days';
import { type CalendarItem, countItemsByKind, formatTimeRange, itemsBetween, lengthInDays } from './calendarItems';
import { KindMark } from './KindMark';
import { layoutWeeks, type WeekSegment } from './weekLanes';

interface ScheduleGridProps {
  from: string;
  /** The first of the month whose six weeks are shown; null for a single week. */
  month: string | null;
  selected: string;
  items: readonly CalendarItem[];
  onSelect(day: string): void;
  onMove(day: string): void;
  onAdd(day: string): void;
  onOpen(item: CalendarItem): void;
  /** With the item's key, and the day of the grid that it was taken from, if any. */
  onDrop(day: string, key: string, from: string): void;
}

export function ScheduleGrid({ from, month, items, onOpen, ...grid }: ScheduleGridProps) {
  const t = useTexts(calendarTexts);
  const isPhone = !useMinWidthMedia(600);
  const hasFinePointer = useMediaQuery('(pointer: fine)');
  const canDrag = useCanDrag();
  const [dayCount, mostLanes] = month ? [42, isPhone ? 3 : 4] : [7, isPhone ? 4 : 6];
  const weeks = useMemo(
    () =>
      layoutWeeks(
        Array.from({ length: dayCount }, (_, at) => shiftDay(from, at)),
        items,
        mostLanes,
      ),
    [from, dayCount, items, mostLanes],
  );
  return (
    <CalendarGrid
      {...grid}
      month={month}
      hint={hasFinePointer ? t.dblTapHintPointer : undefined}
      contentsOf={(day) => fill(t.dayCounts, countItemsByKind(itemsBetween(items, day, day)))}
      weeks={weeks.map(({ days, segments, hiddenByCol, laneCount }) => ({
        days,
        lanes: laneCount + 1,
        bars: (
          <>
            {segments.map((segment) => (
              <Bar key={segment.item.key} {...{ segment, isPhone, canDrag, onOpen }} />
            ))}
            {days.map(
              (day, column) =>
                Boolean(hiddenByCol[column]) && (
                  <DayBar
                    key={day}
                    className="hv-bar--more"
                    lane={laneCount}
                    column={column}
                    tabIndex={isPhone ? -1 : undefined}
                    onClick={() => grid.onSelect(day)}
                  >
                    {fill(isPhone ? '+{n}' : t.more, { n: hiddenByCol[column] })}
                  </DayBar>
                ),
            )}
          </>
        ),
      }))}
    />
  );
}

interface BarProps {
  segment: WeekSegment;
  isPhone: boolean;
  canDrag: boolean;
  onOpen(item: CalendarItem): void;
}

function Bar({ segment, isPhone, canDrag, onOpen }: BarProps) {
  const t = useTexts(calendarTexts);
  const { item, startCol, span, lane, isStart, isEnd, single } = segment;
  const time = single ? formatTimeRange(item.startTime, item.endTime) : '';
  const when = single
    ? time || t.allDay
    : `${item.startDate} ~ ${item.endDate} (${fill(t.days, { n: lengthInDays(item) })})`;
  return (
    <DayBar
      {...{ lane, span }}
      column={startCol}
      className={classNames(!isStart && 'is-continued', !isEnd && 'is-continuing', item.virtual && 'is-repetition')}
      data-tone={item.category ?? 'sermon'}
      aria-label={`${t.barKinds[item.kind]}: ${item.title}, ${when}`}
      tabIndex={isPhone ? -1 : undefined}
      draggable={canDrag}
      title={canDrag && item.kind === 'sermon' ? t.dragHint : undefined}
      onDragStart={(event) => dragToDay(event, item.key, item.title, item.kind === 'sermon' ? 'copy' : 'move')}
      onClick={() => onOpen(item)}
    >
      <KindMark kind={item.kind} size={isPhone ? 10 : 12} />
      <span>{item.title}</span> {time && <time className="hv-wide">{time}</time>}
    </DayBar>
  );
}
