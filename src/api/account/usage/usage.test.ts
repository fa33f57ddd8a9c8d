import { expect, test } from 'vitest';
import { signInAs, startServer } from '../../testing/service';
import { usageCsv } from './usageCsv';
import { readAllUsage } from './usageExport';
import { usagePeriodRange } from './usagePeriod';

const counts = { input_tokens: 1200, output_tokens: 34, cache_tokens: 0, image_count: 0, is_estimated: true };

test.each([
  ['-new', "'-new"],
  ['=1+1', "'=1+1"],
  [' @cmd', "' @cmd"],
  ['설교, 예화', '"설교, 예화"'],
  ['그는 "예"라 했다', '"그는 ""예""라 했다"'],
])('writes the unknown feature %s as a cell that no spreadsheet runs', (feature, cell) => {
  const record = { request_id: '1', created_at: '2026-12-18T00:00:00Z', feature, status: 'failed', ...counts };
  expect(
    usageCsv([{ ...record, image_count: -3 }])
      .split('\r\n')
      .slice(1),
  ).toEqual([`2026-12-18T00:00:00Z,${cell},실패,1200,34,0,1234,-3,추정`, '']);
});

const local = (year: number, month: number, day: number) => new Date(year, month - 1, day).toISOString();
test.each([
  ['all', '', undefined],
  ['year', '2026-12-18', { from: local(2026, 1, 1), to: local(2027, 1, 1) }],
  ['month', '2026-12-18', { from: local(2026, 12, 1), to: local(2027, 1, 1) }],
  ['day', '2026-12-31', { from: local(2026, 12, 31), to: local(2027, 1, 1) }],
  ['day', '', null],
  ['day', '2026-12', null],
  ['month', '2026-x-1', null],
] as const)('the %s around "%s"', (period, day, range) => {
  expect(usagePeriodRange(period, day)).toEqual(range);
});

test('a service that repeats a page does not keep the export running', async () => {
  await startServer({ 'GET /v1/usage/history': () => ({ items: [], next_after: 'same' }) });
  signInAs('a');
  await expect(readAllUsage()).rejects.toThrow('기간을 좁혀');
});
