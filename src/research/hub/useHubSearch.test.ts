import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as history from '../history/researchSearchHistory';
import * as library from '../search/referenceLibrarySearchService';
import { useHubSearch } from './useHubSearch';

test('a new correction does not put the hits before in the place of those that are being searched', async () => {
  let finish = () => {};
  const spies = [
    vi.spyOn(history, 'addResearchSearchHistory').mockResolvedValue({} as never),
    vi.spyOn(library, 'searchReferenceLibrary').mockImplementation(async (query) => {
      if (query === '사랑')
        await new Promise<void>((resolve) => {
          finish = resolve;
        });
      return { query, hits: [{} as never], passageRef: null };
    }),
  ];
  const { result } = renderHook(() => useHubSearch(true));
  await act(() => result.current.search('은혜', 'encyclopedia'));
  await act(async () => void result.current.search('사랑', 'encyclopedia'));
  // As another window tells it.
  const key = 'halvenmoor.correction_dictionary.v1';
  await act(async () => void dispatchEvent(new StorageEvent('storage', { key })));
  await act(async () => finish());
  await vi.waitFor(() => expect(result.current.result?.query).toBe('사랑'));
  for (const spy of spies) spy.mockRestore();
});
