// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest';
import { formatLocalizedDate, formatLocalizedDay } from './dates';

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
