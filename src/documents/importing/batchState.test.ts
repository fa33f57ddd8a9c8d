import { expect, test } from 'vitest';
import { batch, chooseBatchFiles } from './batchState';

test('a book comes before its copies, so that it is not they that give it its title', () => {
  const names = ['백과 (1).pdf', '백과 copy.pdf', '백과 10.pdf', '백과 2.pdf', '백과.PDF'];
  chooseBatchFiles(names.map((name) => new File(['%PDF'], name)));
  expect(batch.getState().rows.map(({ file }) => file.name)).toEqual([
    '백과.PDF',
    '백과 (1).pdf',
    '백과 2.pdf',
    '백과 10.pdf',
    '백과 copy.pdf',
  ]);
});
