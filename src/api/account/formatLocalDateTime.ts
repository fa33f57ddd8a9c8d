/*
 * Formats a date for the locale; an unparsable value gives a dash.
 */
import { parseDateValue } from '../../platform';

export const formatLocalDateTime = (value: unknown, locale: string): string =>
  parseDateValue(value)?.toLocaleString(locale) ?? '—';
