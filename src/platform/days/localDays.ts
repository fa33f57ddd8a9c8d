// Days of the local calendar. A day is carried at noon, where no change of the clock moves it to another.

import { trimmedTextOf } from '../fields';
import { parseDateOnly } from '../language/dates';

/** 2026-03-07. */
export const formatIsoDate = (date: Date): string =>
  [String(date.getFullYear()).padStart(4, '0'), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');

/** The day with which a text begins; null for one that doesn't exist. */
export function parseIsoDate(value: unknown): Date | null {
  const day = trimmedTextOf(value).slice(0, 10);
  const date = parseDateOnly(day);
  return date && formatIsoDate(date) === day ? date : null;
}

export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(date.getDate() + days);
  return moved;
}

export const startOfMonth = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), 1, 12);
export const endOfMonth = (date: Date): Date => new Date(date.getFullYear(), date.getMonth() + 1, 0, 12);

/** Six weeks, from the Sunday on or before the first of the month. */
export function monthGridDates(month: Date): Date[] {
  const first = startOfMonth(month);
  return Array.from({ length: 42 }, (_, day) => addDays(first, day - first.getDay()));
}
