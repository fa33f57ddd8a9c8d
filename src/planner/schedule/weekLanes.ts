import { daysBetween, isRealDay, shiftDay } from '../../platform/days';
import { byCodeUnits, type CalendarItem, compareWithinDay, lengthInDays } from './calendarItems';

/** The part of an item that lies in one week. */
export interface WeekSegment {
  item: CalendarItem;
  startCol: number;
  span: number;
  lane: number;
  isStart: boolean;
  isEnd: boolean;
  single: boolean;
}

export interface WeekLayout {
  weekStart: string;
  days: string[];
  segments: WeekSegment[];
  /** For each day, the bars that found no lane. */
  hiddenByCol: number[];
  totalByCol: number[];
  laneCount: number;
}

function clipToWeek(item: CalendarItem, weekStart: string): Omit<WeekSegment, 'lane'>[] {
  const first = daysBetween(weekStart, item.startDate);
  const last = first + lengthInDays(item) - 1;
  if (first > 6 || last < 0 || !isRealDay(item.startDate) || !isRealDay(item.endDate)) return [];
  const startCol = Math.max(0, first);
  return [
    {
      item,
      startCol,
      span: Math.min(6, last) - startCol + 1,
      isStart: first >= 0,
      isEnd: last <= 6,
      single: first === last,
    },
  ];
}

export function layoutWeekLanes(weekStart: string, items: readonly CalendarItem[], maxLanes: number): WeekLayout {
  const allowed = Math.max(1, Math.floor(maxLanes));
  const days = Array.from({ length: 7 }, (_, col) => shiftDay(weekStart, col));
  const bars = items
    .flatMap((item) => clipToWeek(item, weekStart))
    .sort(
      (a, b) =>
        a.startCol - b.startCol ||
        lengthInDays(b.item) - lengthInDays(a.item) ||
        b.span - a.span ||
        compareWithinDay(a.item, b.item) ||
        byCodeUnits(a.item.title, b.item.title) ||
        byCodeUnits(a.item.key, b.item.key),
    );
  const lastColOfLane: number[] = [];
  const placed = bars.map((bar) => {
    const free = lastColOfLane.findIndex((last) => last < bar.startCol);
    const lane = free < 0 ? lastColOfLane.length : free;
    if (lane < allowed) lastColOfLane[lane] = bar.startCol + bar.span - 1;
    return { ...bar, lane };
  });
  const countByCol = (some: readonly WeekSegment[]) =>
    days.map((_, col) => some.filter(({ startCol, span }) => col >= startCol && col < startCol + span).length);
  return {
    weekStart,
    days,
    segments: placed.filter(({ lane }) => lane < allowed),
    hiddenByCol: countByCol(placed.filter(({ lane }) => lane >= allowed)),
    totalByCol: countByCol(placed),
    laneCount: lastColOfLane.length,
  };
}

export const layoutWeeks = (
  dates: readonly string[],
  items: readonly CalendarItem[],
  maxLanes: number,
): WeekLayout[] =>
  dates.length % 7 ? [] : dates.filter((_, at) => at % 7 === 0).map((start) => layoutWeekLanes(start, items, maxLanes));
