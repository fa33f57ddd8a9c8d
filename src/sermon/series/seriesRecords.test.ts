/*
 * Checks how sermons are grouped and ordered within a series, and which day the calendar opens on.
 */
import { expect, test } from 'vitest';
import { nextDay, sermonsBySeries } from './seriesRecords';

test('a series holds its sermons by their place; those without one follow by their days', () => {
  const sermon = (id: string, fields: object) => ({ id, series_id: 'john', content_preview: '', ...fields });
  const series = sermonsBySeries([
    sermon('later', { sermon_date: '2026-05-10' }),
    sermon('sooner', { sermon_date: '2026-05-03' }),
    sermon('tenth', { series_order: 10 }),
    sermon('second', { series_order: '2' }),
    sermon('alone', { series_id: null }),
  ] as unknown as Parameters<typeof sermonsBySeries>[0]);
  // Places 10 and '2' show that the order is numeric even for text, since '10' would come before
  // '2' alphabetically. The sermon without a series is absent.
  expect(series.get('john')?.map(({ id }) => id)).toEqual(['second', 'tenth', 'sooner', 'later']);
});

// The first row expects the earliest coming day, not the first listed. The second has only past
// days and an empty one, and expects the latest.
test.each([
  [['2999-03-07', '2020-01-05', '2999-02-07'], '2999-02-07'],
  [['2020-01-05', '', '2020-01-12'], '2020-01-12'],
])('the calendar opens for sermons of %j on %s', (days, day) =>
  expect(nextDay(days.map((sermon_date) => ({ sermon_date })) as unknown as Parameters<typeof nextDay>[0])).toBe(day),
);
