import { expect, test, vi } from 'vitest';
import { formatIsoDate, monthGridDates } from '../../platform/days';
import {
  applySermonOccurrenceEdit,
  sermonMonthOccurrences,
  sermonMonthSummary,
  validateSermonScheduleEdit,
} from './calendar';
import { changeRecurrenceRule, sermonOccurrencesInRange, sermonScheduleDate } from './schedule';
import { sermonStepStatus } from './sermonSteps';

test.each([
  ['weekly', '2026-03-01', ['2026-06-07', '2026-06-14'], {}],
  ['weekly', '2026-03-01', ['2026-06-14'], { excludedDates: ['2026-06-07'] }],
  ['weekly', '2026-03-01', ['2026-06-07'], { until: '2026-06-10' }],
  ['biweekly', '2026-03-01', ['2026-06-07'], {}],
  ['monthly', '2026-01-05', ['2026-06-05'], {}],
  ['yearly', '2024-06-09', ['2026-06-09'], {}],
  ['none', '2026-06-03', ['2026-06-03'], {}],
  ['daily', '2026-02-30', [], {}],
])('a %s sermon from %s on falls on %j', (frequency, sermon_date, dates, more) => {
  const sermon = { sermon_date, recurrence_rule: { frequency, ...more } };
  expect(sermonOccurrencesInRange(sermon, new Date('2026-06-03T00:00'), new Date('2026-06-15T00:00'))).toEqual(dates);
});

test('a sermon that stops repeating and starts again has no end, and leaves out the days that it left out', () => {
  const stored = { frequency: 'weekly', excludedDates: ['2026-06-07'], overrides: { '2026-06-14': { title: '양' } } };
  const off = changeRecurrenceRule(JSON.stringify({ ...stored, until: '2026-06-21' }), { frequency: 'none' });
  expect(changeRecurrenceRule(off, { frequency: 'weekly' })).toEqual(stored);
});

test('a sermon without a date stands on the day on which it was begun here', () => {
  vi.stubEnv('TZ', 'Asia/Seoul');
  expect(
    ['2026-03-07T23:30:00.000Z', '2026-03-08', ''].map((created_at) => sermonScheduleDate({ created_at })),
  ).toEqual(['2026-03-08', '2026-03-08', null]);
  vi.unstubAllEnvs();
});

test('a month shows a repeating sermon with the edit of one date, and counts it', () => {
  const march = new Date(2026, 2, 20);
  const weekly = { title: '목자', sermon_date: '2026-03-01', recurrence_rule: '{"frequency":"weekly","note":1}' };
  const edited = JSON.parse(JSON.stringify(applySermonOccurrenceEdit(weekly, '2026-03-08', { title: ' 양 ' })));
  const month = sermonMonthOccurrences([edited], march);
  expect(month.get('2026-03-01')).toMatchObject([
    { virtual: false, sermon: { title: '목자', recurrence_rule: { note: 1 } } },
  ]);
  expect(month.get('2026-03-08')).toMatchObject([{ virtual: true, sermon: { title: '양' } }]);
  expect(
    sermonMonthSummary([edited, { created_at: '2026-03-31T23:00:00', completion_status: 'ready' }], march),
  ).toEqual({
    total: 2,
    ready: 1,
    preached: 0,
    preparing: 1,
    missingDate: 1,
    occurrenceCount: 6,
  });
  const grid = monthGridDates(new Date(2026, 3, 5)).map(formatIsoDate);
  expect([grid[0], grid.at(-1)]).toEqual(['2026-03-29', '2026-05-09']);
});

test('a repeating sermon that was preached is prepared anew for its dates to come', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-29T20:00:00') });
  const weekly = { sermon_date: '2026-12-20', completion_status: 'preached', recurrence_rule: { frequency: 'weekly' } };
  const month = sermonMonthOccurrences([weekly], new Date());
  expect(
    ['2026-12-20', '2026-12-27', '2027-01-03'].map((day) => month.get(day)?.[0]?.sermon.completion_status),
  ).toEqual(['preached', 'preached', 'preparing']);
  vi.useRealTimers();
});

test('a sermon that was written for one date of a repeating one stands there in its place', () => {
  const weekly = { id: 'w', title: '목자', sermon_date: '2026-03-01', recurrence_rule: '{"frequency":"weekly"}' };
  const written = { id: 'a', title: '양', sermon_date: '2026-03-08', instead_of: 'w' };
  const titlesOn = (sermons: Readonly<Record<string, unknown>>[], day: string) =>
    sermonMonthOccurrences(sermons, new Date(2026, 2, 20))
      .get(day)
      ?.map(({ sermon }) => sermon.title);
  const days = ['2026-03-01', '2026-03-08', '2026-03-15'];
  expect(days.map((day) => titlesOn([weekly, written], day))).toEqual([['목자'], ['양'], ['목자']]);
  // The repeating sermon has a manuscript of its own, which is never hidden.
  const moved = { ...written, sermon_date: '2026-03-01' };
  expect(days.map((day) => titlesOn([weekly, moved], day))).toEqual([['목자', '양'], ['목자'], ['목자']]);
});

test.each([
  [' ', '', '', 'title'],
  ['목자', '24:00', '', 'time'],
  ['목자', '', '10:00', 'time'],
  ['목자', '10:00', '10:00', 'time'],
  ['목자', '09:00', '10:30', null],
])('an edit %j from %j to %j', (title, scheduled_time, scheduled_end_time, fault) =>
  expect(validateSermonScheduleEdit({ title, scheduled_time, scheduled_end_time })).toBe(fault),
);

test.each([
  ['', 'todo'],
  ['preparing', 'partial'],
  ['ready', 'partial'],
  ['preached', 'done'],
])('the review of a sermon that is %j is %s', (completionStatus, state) =>
  expect(sermonStepStatus({ completionStatus })[2]?.state).toBe(state),
);

test.each([
  [0, 'todo 0'],
  [299, 'partial 299'],
  [1234, 'done 1,234'],
])('a manuscript of %i characters: %s', (characters, step) => {
  const { state, value } = sermonStepStatus({ characters, completionStatus: 'preparing' })[1]!;
  expect(`${state} ${value}`).toBe(step);
});
