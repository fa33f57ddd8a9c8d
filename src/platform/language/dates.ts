/** A stored date; null for none or one that can't be read. */
export function parseDateValue(value: unknown): Date | null {
  if (!value || !(value instanceof Date || typeof value === 'number' || typeof value === 'string')) return null;
  const date = value instanceof Date ? value : new Date(value);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** A day such as 2026-03-07 is taken at noon here, so that it stays that day in every time zone. */
export function parseDateOnly(value: string): Date | null {
  const day = value.trim();
  return parseDateValue(/^\d{4}-\d{2}-\d{2}$/.test(day) ? `${day}T12:00:00` : day);
}

/** Today in the name of a file: 20260307. */
export function todayInFileName(): string {
  const now = new Date();
  const parts = [now.getFullYear(), now.getMonth() + 1, now.getDate()];
  return parts.map((part) => String(part).padStart(2, '0')).join('');
}

const trimmedText = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

/** A date for lists and cards: 2026년 3월 7일, or 3/7/2026 when the locale is "en". A text that is no date is shown as it is. */
export function formatLocalizedDate(value: unknown, locale: string, fallback = '-'): string {
  const date = parseDateValue(value);
  if (!date) return trimmedText(value) || fallback;
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  return locale === 'en' ? `${month}/${day}/${year}` : `${year}년 ${month}월 ${day}일`;
}

/** The same for values that name a day without a time. */
export const formatLocalizedDay = (value: unknown, locale: string, fallback = '-'): string =>
  formatLocalizedDate(typeof value === 'string' ? (parseDateOnly(value) ?? value) : value, locale, fallback);

/** A point in time: 2026년 3월 7일 00:05, or 3/7/2026, 12:05 AM when the language is "en". */
export function formatDateTime(value: unknown, lang: string, fallback = '-'): string {
  const date = parseDateValue(value);
  if (!date) return fallback;
  const day = formatLocalizedDate(date, lang);
  return `${day}${lang === 'en' ? ',' : ''} ${formatTimeOfDay(date, lang)}`;
}

/** 00:05, or 12:05 AM when the language is "en". */
export function formatTimeOfDay(date: Date, lang: string): string {
  const [hours, minutes] = [date.getHours(), String(date.getMinutes()).padStart(2, '0')];
  if (lang === 'en') return `${hours % 12 || 12}:${minutes} ${hours < 12 ? 'AM' : 'PM'}`;
  return `${String(hours).padStart(2, '0')}:${minutes}`;
}

const formats = new Map<string, Intl.DateTimeFormat>();

/** A date in the parts that are asked for. Each format is made once: that is slow, and a month's grid asks 42 times. */
export function formatDateParts(date: Date, locale: string, options: Intl.DateTimeFormatOptions): string {
  const key = locale + JSON.stringify(options);
  let format = formats.get(key);
  if (!format) {
    const isEnglish = locale === 'en';
    // With a long month, Korean puts a short weekday without its brackets: "27일 일".
    const month = options.month === 'long' && !isEnglish ? 'short' : options.month;
    format = new Intl.DateTimeFormat(isEnglish ? 'en-US' : 'ko-KR', { ...options, month });
    formats.set(key, format);
  }
  return format.format(date);
}
