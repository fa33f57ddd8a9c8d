import type { SermonListItem } from '../../api';
import { isPlainObject, textOf } from '../../platform';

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

/** The live sermons of each series. */
export function countBySeries(sermons: readonly SermonListItem[]): ReadonlyMap<string, number> {
  const counts = new Map<string, number>();
  for (const { series_id } of sermons) {
    const id = textOf(series_id);
    if (id) counts.set(id, (counts.get(id) ?? 0) + 1);
  }
  return counts;
}

export const progressPercent = (done: number, planned: number): number =>
  Math.min(100, Math.round((done / planned) * 100));
