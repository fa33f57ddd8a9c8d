import { expect, test } from 'vitest';
import { enrichPdfPageForSearch } from './pageEnrichment';

test('tells what a page speaks of, and where its text came from', async () => {
  const body = '요한복음 3:16\n\n믿음 믿음 사랑 사랑 사랑 그리고 은혜로다 Faith';
  const { structure, analysis } = await enrichPdfPageForSearch({ sourcePath: 'a.pdf', pageNumber: 7, body });
  expect(structure).toMatchObject({ pageNumber: 7, blocks: [{ sourcePath: 'a.pdf#page=7' }, { type: 'heading' }] });
  expect(analysis).toMatchObject({ topics: ['믿음', '은혜'], persons: ['요한'], places: [], events: [] });
  expect(analysis.bibleReferences).toMatchObject([{ normalized: '요한복음 3:16' }]);
  expect(analysis.keywords).toEqual(['사랑', '믿음', 'faith', '요한복음', '은혜로다']);
});
