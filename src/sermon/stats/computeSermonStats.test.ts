/*
 * Checks the figures against small lists of sermons whose counts can be followed by hand. The
 * clock is fixed at NOW, so what counts as past, planned or within twelve months doesn't depend on
 * the day of the run. preached builds a dated record and statsOf computes with the whole time as
 * default period.
 */
import { expect, test } from 'vitest';
import { computeSermonStats, statsYears } from './computeSermonStats';
import type { StatsSermon } from './statsFacts';

/**
 * Months count from 0, so this is 15 June 2026, nine o'clock local time.
 */
const NOW = new Date(2026, 5, 15, 9);
/**
 * The day doubles as the id, so sermons in one list need different days.
 */
const preached = (sermon_date: string, more: StatsSermon = {}): StatsSermon => ({
  id: sermon_date,
  sermon_date,
  ...more,
});
const statsOf = (sermons: StatsSermon[], ...rest: [Parameters<typeof computeSermonStats>[1]?, 'sunday'?]) =>
  computeSermonStats(sermons, rest[0] ?? { kind: 'all' }, NOW, rest[1]);

// Twelve months back from NOW reach 2025-06-15, which still counts, while the day before it and
// 2026-06-16, a day ahead, don't. A whole year does include days to come.
test.each([
  [{ kind: 'year', year: 2026 }, ['2026-01-04', '2026-06-16']],
  [{ kind: 'last12' }, ['2026-01-04', '2025-06-15']],
  [{ kind: 'all' }, ['2026-01-04', '2026-06-16', '2025-06-15', '2025-06-14']],
] as const)('%j counts %j', (period, dates) => {
  const sermons = ['2026-01-04', '2026-06-16', '2025-06-15', '2025-06-14'].map((date) => preached(date));
  // A deleted sermon and one without a day are left out in every period.
  sermons.push(preached('2026-02-01', { deleted_at: '2026-02-02' }), { id: 'undated', title: '날짜 없음' });
  const { total, rhythm } = statsOf(sermons, period);
  expect(total).toBe(dates.length);
  // Of 2026 just 4 January is held, in cell 0. The sermon of 16 June is still planned: it adds to
  // its month but not to the weeks.
  expect(rhythm.weeks.map((isHeld, week) => (isHeld ? week : -1)).filter((week) => week >= 0)).toEqual([0]);
  expect([rhythm.monthly[0], rhythm.monthly[5]]).toEqual([1, 1]);
});

// Cells are seven days long from 1 January. 2026-12-31 is day 364 counted from 0, and 364 / 7
// gives 52; the day before gives 51. In the leap year 2024, day 364 is 30 December.
test.each([
  ['2026-12-31', 52],
  ['2024-12-30', 52],
  ['2026-12-30', 51],
])('%s falls in week cell %i', (date, week) => {
  const year = Number(date.slice(0, 4));
  // These days of 2026 lie after NOW, so the cell is filled because of the status.
  const { weeks } = statsOf([preached(date, { completion_status: 'preached' })], { kind: 'year', year }).rhythm;
  expect(weeks.indexOf(true)).toBe(week);
});

// Two verses of John in one sermon count once, and the unknown book is the one unrecognized. Four
// of 66 books are cited, which leaves 62.
test('books are found in the verses, else where the list finds the passage; none is said to be never preached', () => {
  const { books, unrecognized, neverCount, stalest } = statsOf([
    preached('2026-01-04', { bible_verses: '["요한복음 3:16","요한복음 3:17","없는책 1:1",""]' }),
    preached('2025-01-05', { bible_verses: '[]', bible_reference: '요한1서 4:7' }),
    preached('2024-01-07', { topic: '부르심 [창세기 12:1, 4]' }),
    preached('2023-01-01', { content_preview: '<h2>[본문]</h2><p>로마서 8:28</p>' }),
  ]).bible;
  expect(books.filter(({ count }) => count).map(({ name, count }) => name + count)).toEqual([
    '창세기1',
    '요한복음1',
    '로마서1',
    '요한일서1',
  ]);
  expect([unrecognized, neverCount, stalest[0]]).toEqual([1, 62, { name: '로마서', lastDate: '2023-01-01' }]);
});

// Romans keeps its day in 2025 despite the plan for 2027, and Ruth stays among the 65 never
// preached. Jonah, marked as preached ahead of its day, brings them down to 64.
test('what is only planned was not preached, and its year can be chosen', () => {
  const sermons = [
    preached('2025-01-05', { bible_reference: '로마서 8:28' }),
    preached('2027-01-03', { bible_reference: '로마서 12:1' }),
    preached('2027-02-07', { bible_reference: '룻기 1:1' }),
  ];
  const { stalest, neverCount } = statsOf(sermons).bible;
  expect([stalest, neverCount]).toEqual([[{ name: '로마서', lastDate: '2025-01-05' }], 65]);
  const early = preached('2026-06-21', { bible_reference: '요나 1:1', completion_status: 'preached' });
  expect(statsOf([...sermons, early]).bible.neverCount).toBe(64);
  expect(statsYears(sermons, 2026).slice(0, 3)).toEqual([2027, 2026, 2025]);
});

// 8000 Korean letters make 30 minutes, as do 16,000 Latin ones. Against a target of 30, 36.4 is
// over the limit of 36 and 23.6 under that of 24. Targets of 61 and 'many' aren't accepted, else 0
// minutes would be marked short.
test.each([
  ['가', 8000, 30, 30, undefined],
  ['가', 9700, 30, 36.4, 'long'],
  ['가', 6300, 30, 23.6, 'short'],
  ['a', 16_000, 30, 30, undefined],
  ['a', 8000, 30, 15, 'short'],
  ['가', 8, 61, 0, undefined],
  ['가', 8, 'many', 0, undefined],
])('%s, %i times, for %s minutes takes %f', (letter, letters, targetMinutes, minutes, badge) => {
  const content = `<p>${letter.repeat(letters)}</p>`;
  // What the preacher asked the AI for.
  for (const told of [{ sermon_grounding: { targetMinutes } }, { sermon_target_minutes: targetMinutes }]) {
    const [item] = statsOf([preached('2026-01-04', { content, events: JSON.stringify(told) })]).length.items;
    expect([item?.chars, item?.minutes, item?.badge]).toEqual([letters, minutes, badge]);
  }
});

// The doubled tag counts once, and the marker among the tags sets the format instead of being
// counted. '본문' is an earlier name of c1 and joins it; the id without a category goes under the
// empty key.
test('tags and categories are counted once a sermon, and a tag of long ago is stale', () => {
  const categories = [{ id: 'c1', name: '강해', previous_names: ['본문'] }];
  const sermons = [
    preached('2026-01-04', { tags: '["은혜","은혜","__SERMON_TYPE_ONE_POINT__"]', category: '본문' }),
    preached('2025-01-05', { tags: '은혜, 소망', category: '00000000-0000-4000-8000-000000000000' }),
    preached('2024-01-07', { tags: '["감사"]', category: 'c1', service_type: 'sunday' }),
    preached('2024-01-14', { tags: '2024' }),
  ];
  const { balance } = computeSermonStats(sermons, { kind: 'all' }, NOW, 'all', categories);
  expect(balance).toEqual({
    topTags: [
      { tag: '은혜', count: 2 },
      { tag: '감사', count: 1 },
      { tag: '소망', count: 1 },
    ],
    categories: [
      { category: 'c1', count: 2 },
      { category: '', count: 1 },
    ],
    types: { onePoint: 1, multiPoint: 0, unspecified: 3 },
    staleTags: [
      { tag: '소망', count: 1 },
      { tag: '감사', count: 1 },
    ],
  });
  // With a service chosen the total falls to 1, but the split by service and the stale tags still
  // count the other sermons.
  const sundays = statsOf(sermons, { kind: 'all' }, 'sunday');
  expect([sundays.total, sundays.rhythm.byService.unspecified, sundays.balance.staleTags.length]).toEqual([1, 3, 2]);
});

// Averages and medians of nothing are 0, not NaN, and all 66 books remain.
test('without sermons everything is zero', () => {
  const { total, length, bible } = statsOf([]);
  expect([total, length.avgChars, length.medianChars, bible.neverCount]).toEqual([0, 0, 0, 66]);
});
