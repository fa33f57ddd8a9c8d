// @vitest-environment node
import { expect, test } from 'vitest';
import { buildSermonPrepChecklist, parseSermonDate, pickUpcomingSermons, prepChecklistSummary } from './sermonPrep';

test.each([
  { status: 'Preparing', passage: true, ko: '5단계 중 3단계', en: 'Step 3 of 5', tone: 'wait' },
  { status: 'ready', passage: true, ko: '5단계 중 5단계', en: 'Step 5 of 5', tone: 'wait' },
  { status: 'preached', passage: true, ko: '5단계 중 3 완료', en: '3 of 5 done', tone: undefined },
  { status: null, passage: false, ko: '5단계 중 0 완료', en: '0 of 5 done', tone: undefined },
])('a sermon with the status $status is at "$en"', ({ status, passage, ko, en, tone }) => {
  const steps = buildSermonPrepChecklist(status, passage);
  expect(prepChecklistSummary(steps, 'ko')).toEqual({ text: ko, tone });
  expect(prepChecklistSummary(steps, 'en').text).toBe(en);
});

test.each([
  ['2025-03-09T10:00', '2025-03-09'],
  ['2025-02-30', undefined],
  ['2025-13-01', undefined],
  [20250309, undefined],
])('the date %s is read as %s', (value, iso) => expect(parseSermonDate(value)?.iso).toBe(iso));

const NOW = new Date(2025, 2, 6, 23, 30).getTime();
const sermons = (...dates: string[]) => dates.map((date) => ({ id: date, title: date, sermon_date: date }));
const picked = (...dates: string[]) => {
  const { rows, later } = pickUpcomingSermons(sermons(...dates), NOW);
  return { rows: rows.map((row) => row.date), later: later?.date ?? null };
};

test('the coming days begin today and hold three sermons at most', () => {
  expect(picked('2025-03-12', '2025-03-05', '2025-03-06', '2025-03-09', '2025-03-11')).toEqual({
    rows: ['2025-03-06', '2025-03-09', '2025-03-11'],
    later: null,
  });
  expect(picked('2025-03-20', '2025-03-13', '2025-03-05')).toEqual({ rows: [], later: '2025-03-13' });
});

test('a sermon keeps its passage and a service that we know', () => {
  const sermon = { id: '1', title: '말씀', sermon_date: '2025-03-09', service_type: 'revival', bible_text: ' 요 1:1 ' };
  expect(pickUpcomingSermons([sermon], NOW).rows).toEqual([
    { id: '1', title: '말씀', date: '2025-03-09', serviceType: null, passage: '요 1:1' },
  ]);
});
