import { expect, test } from 'vitest';
import { sermonsBySeries } from './seriesRecords';

test('a series holds its sermons by their place; those without one follow by their days', () => {
  const sermon = (id: string, fields: object) => ({ id, series_id: 'john', content_preview: '', ...fields });
  const series = sermonsBySeries([
    sermon('later', { sermon_date: '2026-05-10' }),
    sermon('sooner', { sermon_date: '2026-05-03' }),
    sermon('tenth', { series_order: 10 }),
    sermon('second', { series_order: '2' }),
    sermon('alone', { series_id: null }),
  ] as unknown as Parameters<typeof sermonsBySeries>[0]);
  expect(series.get('john')?.map(({ id }) => id)).toEqual(['second', 'tenth', 'sooner', 'later']);
});
