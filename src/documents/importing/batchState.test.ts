import { expect, test } from 'vitest';
import { wordsNow } from '../../platform';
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

test('an empty PDF is named, whether the drop or the picker found it, also after a change of language', () => {
  const told = (what: 'message' | 'error') => wordsNow(batch.getState()[what]);
  const [book, empty] = [new File(['%PDF'], 'a.pdf'), new File([], '빈 책.pdf')];
  chooseBatchFiles([book, empty, new File([], 'b.txt')]);
  expect(batch.getState().rows).toMatchObject([{ file: book }]);
  expect(told('message')).toMatch(/1개.*: 빈 책\.pdf$/);
  localStorage.setItem('halvenmoor_app_locale', 'en');
  expect(told('message')).toMatch(/^Selected 1 PDF.*: 빈 책\.pdf$/);
  chooseBatchFiles([book], { skipped: [{ name: '빈 책.pdf', path: 'x/빈 책.pdf', reason: 'empty' }] });
  expect(told('message')).toContain('빈 책.pdf');
  chooseBatchFiles([empty]);
  expect(told('error')).toContain('빈 책.pdf');
});
