import { afterEach, beforeEach, expect, test } from 'vitest';
import { type LocalAnswers, localAnswer, type SermonRecord } from '../api';
import { type NotifyDetail, onAppEvent } from '../platform';
import { fakeCommandHost } from '../platform/testing';
import { loadPlannedSermons, type PlannedSermon, remindOfDueSermons } from './sermonReminderWatch';
import { sermonOccurrencesInRange } from './sermonSchedule';

const toasts: string[] = [];
let stop: () => void;
beforeEach(() => {
  toasts.length = 0;
  stop = onAppEvent('halvenmoor-notify', ({ message }: NotifyDetail) => toasts.push(message ?? ''));
});
afterEach(() => stop());

let lastId = 0;
function planned(fields: Record<string, unknown>, workspace: PlannedSermon['workspace'] = 'management'): PlannedSermon {
  lastId += 1;
  const sermon = { id: String(lastId), title: '선한 목자', sermon_date: '2026-03-01', reminder_enabled: 1, ...fields };
  return { workspace, sermon };
}
const remindedAt = (sermon: PlannedSermon, time: string) => {
  const before = toasts.length;
  remindOfDueSermons([sermon], new Date(time));
  return toasts.length > before;
};

test.each([
  [
    'an hour before unless told otherwise',
    { scheduled_time: '10:00', reminder_minutes: 0 },
    '2026-03-01T08:59:59',
    '2026-03-01T09:00:00',
  ],
  ['at the start', { scheduled_time: '10:00', reminder_minutes: -5 }, '2026-03-01T09:59:00', '2026-03-01T10:00:00'],
  [
    'once more after a start that was missed',
    { scheduled_time: '10:00' },
    '2026-03-01T10:06:00',
    '2026-03-01T10:04:00',
  ],
  ['after midnight', { scheduled_time: '23:58' }, '2026-03-02T00:04:00', '2026-03-02T00:02:00'],
  [
    'at the time of that date alone',
    {
      scheduled_time: '10:00',
      recurrence_rule: '{"frequency":"weekly","overrides":{"2026-03-08":{"scheduled_time":"19:00"}}}',
    },
    '2026-03-08T09:30:00',
    '2026-03-08T18:00:00',
  ],
])('reminds %s', (_when, fields, quiet, due) => {
  const sermon = planned(fields);
  expect(remindedAt(sermon, quiet)).toBe(false);
  expect(remindedAt(sermon, due)).toBe(true);
  expect(remindedAt(sermon, due)).toBe(false);
});

test('tells the title, the service and the minutes left, once for each workspace and date', () => {
  const fields = { id: 'same', service_type: 'sunday', recurrence_rule: { frequency: 'daily' } };
  const own = planned(fields);
  remindOfDueSermons([own, planned(fields, 'analysis')], new Date('2026-03-01T08:30:00'));
  expect(toasts).toHaveLength(2);
  expect(toasts[0]).toMatch(/선한 목자.*09:00.*30/);
  expect(remindedAt(own, '2026-03-02T08:30:00')).toBe(true);
  // An unknown kind of service is none, whatever its name.
  expect(remindedAt(planned({ service_type: 'constructor' }), '2026-03-01T08:30:00')).toBe(true);
  expect(toasts.at(-1)).not.toContain('function');
});

test('keeps what another window has reminded of', () => {
  const key = 'halvenmoor.sermon-reminders.sent';
  const sermon = planned({});
  localStorage.setItem(key, JSON.stringify({ [`management:${sermon.sermon.id}:2026-03-01`]: 1_772_000_000_000 }));
  expect(remindedAt(sermon, '2026-03-01T08:30:00')).toBe(false);
  expect(remindedAt(planned({}), '2026-03-01T08:30:00')).toBe(true);
  expect(localStorage.getItem(key)).toContain(`:${sermon.sermon.id}:`);
});

test.each([
  ['weekly', '2026-03-01', ['2026-06-07', '2026-06-14'], {}],
  ['weekly', '2026-03-01', ['2026-06-14'], { excludedDates: ['2026-06-07'] }],
  ['weekly', '2026-03-01', ['2026-06-07'], { until: '2026-06-10' }],
  ['biweekly', '2026-03-01', ['2026-06-07'], {}],
  ['monthly', '2026-01-05', ['2026-06-05'], {}],
  ['yearly', '2024-06-09', ['2026-06-09'], {}],
  ['none', '2026-06-03', ['2026-06-03'], {}],
])('a %s sermon from %s on falls on %j', (frequency, sermon_date, dates, more) => {
  const sermon = { sermon_date, recurrence_rule: { frequency, ...more } };
  expect(sermonOccurrencesInRange(sermon, new Date('2026-06-03T00:00'), new Date('2026-06-15T00:00'))).toEqual(dates);
});

test('reminds of the workspace that is there while the other is not', async () => {
  fakeCommandHost();
  const data = [{ id: '7', title: '선한 목자' }] as unknown as SermonRecord[];
  const getAnalysisSermons = async () => ({ data });
  const stopAnswering = localAnswer.analysisSermons.fill(
    async () => ({ getAnalysisSermons }) as unknown as LocalAnswers['analysisSermons'],
  );
  expect(await loadPlannedSermons()).toMatchObject([{ workspace: 'analysis', sermon: { id: '7' } }]);
  stopAnswering();
  expect(await loadPlannedSermons()).toEqual([]);
});
