import { sermonTexts } from '../../i18n';
import { pickTexts, textOf } from '../../platform';
import { normalizeCompletionStatus, normalizeServiceType } from '../records';
import type { CalendarSermon, Occurrence } from './occurrences';

export interface CalendarActions {
  onOpenSermon(sermon: CalendarSermon): void;
  onCreateOnDate(isoDate: string, sermon?: CalendarSermon): void;
  /** With the day on which it was taken. */
  onCopyToDate(isoDate: string, sermon: CalendarSermon): void;
}

/** Pressing a repetition starts a new sermon for its day; it doesn't open the one that it repeats. */
export const pressOccurrence = (
  { onOpenSermon, onCreateOnDate }: CalendarActions,
  { date, sermon, virtual }: Occurrence,
) => (virtual ? onCreateOnDate(date, sermon) : onOpenSermon(sermon));

export const titleOf = ({ sermon }: Occurrence): string => sermon.title.trim() || pickTexts(sermonTexts).untitled;

export function serviceOf({ sermon }: Occurrence): string {
  const type = normalizeServiceType(sermon.service_type);
  return type && pickTexts(sermonTexts).serviceTypes[type];
}

export const stageOf = ({ sermon }: Occurrence) => normalizeCompletionStatus(sermon.completion_status);

/** "주일예배 · 11:00". */
export const detailsOf = (occurrence: Occurrence, ...more: string[]): string =>
  [serviceOf(occurrence), textOf(occurrence.sermon.scheduled_time), ...more].filter(Boolean).join(' · ');
