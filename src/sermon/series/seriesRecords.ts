import type { SermonListItem } from '../../api';
import { isPlainObject, textOf } from '../../platform';
import { formatIsoDate } from '../../platform/days';
import { sermonScheduleDate } from '../records';

export const SERIES_STATUSES = ['active', 'planned', 'done'] as const;
export type SeriesStatus = (typeof SERIES_STATUSES)[number];

export interface SermonSeries {
  id: string;
  title: string;
  description: string;
  status: SeriesStatus;
  /** YYYY-MM-DD, or empty. */
  startDate: string;
  endDate: string;
  plannedCount: number;
}

/** Those in progress first, then the planned ones; otherwise as they were stored. */
export function readSeriesList(data: unknown): SermonSeries[] {
  const list = (Array.isArray(data) ? data : []).filter(isPlainObject).map((record) => ({
    id: textOf(record.id),
    title: textOf(record.title),
    description: textOf(record.description),
    status: SERIES_STATUSES.find((status) => status === record.status) ?? 'active',
    startDate: textOf(record.start_date).slice(0, 10),
    endDate: textOf(record.end_date).slice(0, 10),
    plannedCount: Number(record.planned_count) || 0,
  }));
  return SERIES_STATUSES.flatMap((status) => list.filter((series) => series.status === status));
}

const placeOf = (sermon: SermonListItem): number => Number(sermon.series_order) || Number.POSITIVE_INFINITY;

/** The sermons of each series by their place in it; those without one follow by their days. */
export function sermonsBySeries(sermons: readonly SermonListItem[]): ReadonlyMap<string, readonly SermonListItem[]> {
  const ordered = sermons
    .map((sermon) => ({ sermon, place: placeOf(sermon), day: sermonScheduleDate(sermon) ?? '' }))
    .sort((a, b) => (a.place === b.place ? a.day.localeCompare(b.day) : a.place - b.place));
  const bySeries = new Map<string, SermonListItem[]>();
  for (const { sermon } of ordered) {
    const id = textOf(sermon.series_id);
    bySeries.set(id, [...(bySeries.get(id) ?? []), sermon]);
  }
  return bySeries;
}

/** The day on which the next of these sermons is preached, else the last one was; without any, today. */
export function nextDay(sermons: readonly SermonListItem[]): string {
  const today = formatIsoDate(new Date());
  const days = sermons.flatMap((sermon) => textOf(sermon.sermon_date).slice(0, 10) || []).sort();
  return days.find((day) => day >= today) ?? days.at(-1) ?? today;
}

export const progressPercent = (done: number, planned: number): number =>
  Math.min(100, Math.round((done / planned) * 100));
