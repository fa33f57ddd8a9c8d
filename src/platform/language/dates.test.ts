// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest';
import { formatDateParts, formatLocalizedDate, formatLocalizedDay } from './dates';

afterEach(() => vi.unstubAllEnvs());

test.each(['Pacific/Honolulu', 'Asia/Seoul', 'Pacific/Kiritimati'])('a day stays that day in %s', (zone) => {
  vi.stubEnv('TZ', zone);
  expect(formatLocalizedDay(' 2026-03-07 ', 'ko')).toBe('2026년 3월 7일');
  expect(formatLocalizedDay('2026-03-07', 'en')).toBe('3/7/2026');
});

test.each([
  [new Date(2026, 10, 5), '2026년 11월 5일'],
  [new Date(2026, 10, 5).getTime(), '2026년 11월 5일'],
  [' 지난 주일 ', '지난 주일'],
  ['  ', '-'],
  [null, '-'],
  [new Date('no date'), '-'],
])('shows %s as a date', (value, expected) => {
  expect(formatLocalizedDate(value, 'en-US')).toBe(expected);
  expect(formatLocalizedDay(value, 'ko')).toBe(expected);
});

test.each([
  ['ko', '2026년 12월 27일 (일)'],
  ['en', 'Sun, December 27, 2026'],
])('a day with its short weekday reads well (%s)', (locale, expected) => {
  const parts = { year: 'numeric', month: 'long', day: 'numeric', weekday: 'short' } as const;
  expect(formatDateParts(new Date(2026, 11, 27), locale, parts)).toBe(expected);
});
