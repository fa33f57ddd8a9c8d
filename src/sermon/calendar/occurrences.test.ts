import { expect, test } from 'vitest';
import { countsOfYear, doOverlap, timesOf } from './occurrences';

const at = (scheduled_time: string, scheduled_end_time = '') => ({
  date: '2026-01-04',
  virtual: false,
  sermon: { id: scheduled_time, title: '', scheduled_time, scheduled_end_time },
});

test.each([
  ['10:00', '', '10:00', '', true],
  ['10:00', '11:00', '10:30', '', false],
  ['10:00', '11:00', '10:30', '11:30', true],
  ['10:00', '11:00', '11:00', '12:00', false],
  ['9:00', '', '9:00', '', false],
])('%s–%s and %s–%s overlap: %s', (a, aEnd, b, bEnd, expected) =>
  expect(doOverlap(at(a, aEnd), at(b, bEnd))).toBe(expected),
);

test('an end that does not follow the start is dropped', () =>
  expect(timesOf(at('10:00', '10:00'))).toEqual({ start: '10:00', end: '' }));

test('a year counts repetitions', () => {
  const sermon = {
    id: 'a',
    title: '',
    sermon_date: '2026-01-04',
    recurrence_rule: '{"frequency":"weekly","until":"2026-02-01"}',
  };
  expect(countsOfYear([sermon], 2026).slice(0, 3)).toEqual([4, 1, 0]);
});
