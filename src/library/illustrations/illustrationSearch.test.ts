import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { cancelIllustrationSearch, runIllustrationSearch, useIllustrationFinder } from './illustrationSearch';
import { formatIllustrationItemText, readIllustrationResult } from './itemText';

test('the end of a cancelled search leaves the next one alone, whose answer shows also when it was not kept', async () => {
  const ends: { resolve(answer: never): void; reject(error: Error): void }[] = [];
  const search = vi
    .spyOn(api, 'searchIllustrationMaterials')
    .mockImplementation(() => new Promise((resolve, reject) => ends.push({ resolve, reject })));
  useIllustrationFinder.setState({ topic: ' 용서 ', keywords: ' ', selectedKinds: [] });
  const first = runIllustrationSearch();
  cancelIllustrationSearch();
  const second = runIllustrationSearch();
  ends[0]?.reject(new DOMException('', 'AbortError'));
  await first;
  expect(useIllustrationFinder.getState()).toMatchObject({ search: expect.anything(), wasCancelled: false });
  ends[1]?.resolve({ data: { items: [{ title: '탕자' }, null] }, isStored: false } as never);
  await second;
  expect(useIllustrationFinder.getState()).toMatchObject({
    search: null,
    isStored: false,
    result: { items: [{ title: '탕자' }] },
  });
  expect(search.mock.calls[0]?.[0]).toEqual({ topic: '용서', categories: expect.objectContaining({ length: 5 }) });
});

test('a corrected form searches anew and its answer wins, while the same form asks only once', async () => {
  const asked: { signal?: AbortSignal; answer(data: unknown): void }[] = [];
  vi.spyOn(api, 'searchIllustrationMaterials').mockImplementation(
    (_, { signal } = {}) => new Promise((answer) => asked.push({ signal, answer })) as never,
  );
  useIllustrationFinder.setState({ topic: '용수' });
  const first = runIllustrationSearch();
  await runIllustrationSearch();
  expect(asked).toHaveLength(1);
  useIllustrationFinder.setState({ topic: '용서' });
  const second = runIllustrationSearch();
  expect(asked[0]?.signal?.aborted).toBe(true);
  asked[1]?.answer({ data: { items: [{ title: '탕자' }] }, isStored: true });
  asked[0]?.answer({ data: { items: [{ title: '용수철' }] }, isStored: true });
  await Promise.all([first, second]);
  const found = { search: null, result: { items: [{ title: '탕자' }] } };
  expect(useIllustrationFinder.getState()).toMatchObject(found);
  vi.spyOn(api, 'searchIllustrationMaterials').mockRejectedValue(new Error('거절했습니다'));
  await runIllustrationSearch();
  expect(useIllustrationFinder.getState()).toMatchObject({ ...found, formError: '거절했습니다' });
});

test('a copy has each filled part once, and always source and citation', () => {
  const { items } = readIllustrationResult({
    items: [
      { category: 'x', title: 'T', full_narrative: 'N', quote_ready: 'N', key_details: ['a', 'b'], citation: 'C' },
    ],
  });
  expect(items.map(formatIllustrationItemText)[0]?.replace(/■ .*/g, '■')).toBe(
    '[] T\n\n■\nN\n\n■\n  • a\n  • b\n\n■\n\n\n■\nC',
  );
});
