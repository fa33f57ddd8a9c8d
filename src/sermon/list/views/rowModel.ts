/*
 * Turns the facts of a sermon into the texts that the list views show, in the given locale.
 * Missing values become a dash, a substitute text or an empty value here, so the views need only
 * leave out what is empty.
 */
import { sermonListTexts, sermonTexts } from '../../../i18n';
import { formatLocalizedDate, formatLocalizedDay, parseDateOnly, pickTexts, textOf } from '../../../platform';
import { formatDay, formatShortDay } from '../../../platform/days';
import { topicInLanguage } from '../../documents/topic';
import { localizeReference } from '../../text';
import type { SermonFacts } from '../sermonFacts';

/**
 * One formatter for each locale, kept for as long as the module lives, because building an
 * Intl.DateTimeFormat for each row is costly.
 */
const weekdays = new Map<string, Intl.DateTimeFormat>();

function weekdayOf(day: string, locale: string): string {
  const format = weekdays.get(locale) ?? new Intl.DateTimeFormat(locale, { weekday: 'short' });
  weekdays.set(locale, format);
  // A day that cannot be read as a date gives an empty weekday, since formatting without a date
  // would show today's.
  const date = parseDateOnly(day);
  return date ? format.format(date) : '';
}

/** What every view shows of a sermon, each in its own way. */
export function rowModel(facts: SermonFacts, locale: string) {
  const { sermonTypes, serviceTypes, untitled } = pickTexts(sermonTexts);
  const { status } = pickTexts(sermonListTexts);
  const { sermon, day, type, isDraft } = facts;
  // An empty service type stays empty and one with no text gives undefined; serviceLine filters
  // out both, so no separator is left hanging.
  const service = facts.serviceType && (serviceTypes as Readonly<Record<string, string>>)[facts.serviceType];
  return {
    id: sermon.id,
    title: sermon.title.trim() || untitled,
    reference: localizeReference(facts.reference, locale),
    day,
    dayNumber: day.slice(8) || '–',
    /** 2026.03, or Mar 2026. */
    month:
      day && locale === 'en'
        ? formatDay(day, locale, { year: 'numeric', month: 'short' })
        : day.slice(0, 7).replace('-', '.'),
    fullDay: day ? formatShortDay(day, locale) : '–',
    weekday: weekdayOf(day, locale),
    created: formatLocalizedDate(sermon.created_at, locale),
    type: type ? sermonTypes[type].name : sermonTypes.unclassified,
    category: facts.categoryLabel,
    topic: topicInLanguage(sermon.topic, locale).trim(),
    isDraft,
    status: isDraft ? status.draft : status.final,
    service,
    serviceLine: [service, formatLocalizedDay(sermon.sermon_date, locale, ''), textOf(sermon.scheduled_time)]
      .filter(Boolean)
      .join(' · '),
  };
}

export type RowModel = ReturnType<typeof rowModel>;
