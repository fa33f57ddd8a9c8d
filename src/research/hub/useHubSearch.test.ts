import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as history from '../history/researchSearchHistory';
import * as library from '../search/referenceLibrarySearchService';
import * as suggestions from '../search/referenceSearchSuggestionService';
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
      return { query, hits: [{} as never], passageRef: null, verseCounts: [], more: [] };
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

test('the hits of the first sources show while others are asked, and stay when the search is stopped', async () => {
  const recorded = vi.spyOn(history, 'addResearchSearchHistory').mockResolvedValue({} as never);
  const asked = vi.spyOn(library, 'searchReferenceLibrary').mockImplementation(async (query, { onProgress } = {}) => {
    onProgress?.({ query, hits: [{} as never], passageRef: null, verseCounts: [], more: [] });
    return new Promise(() => {});
  });
  const { result } = renderHook(() => useHubSearch(true));
  await act(async () => void result.current.search('은혜', 'encyclopedia'));
  expect(result.current).toMatchObject({ loading: true, isPartial: true, result: { query: '은혜', hits: [{}] } });
  await act(async () => result.current.stop());
  expect(result.current).toMatchObject({ loading: false, isPartial: true, result: { hits: [{}] }, failure: null });
  expect(recorded).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ query: '은혜', resultCount: 1 }));
  for (const spy of [recorded, asked]) spy.mockRestore();
});

test.each([
  ['John 3:16; Romans 5:8', 0],
  ['마 5:1-2; 눅 6:20', 0],
  ['요한복으 3:16; 롬 5:8', 1],
  ['요한복으 3:16', 1],
])('what was found for "%s" is called a typo %i times', async (text, times) => {
  const spies = [
    vi.spyOn(history, 'addResearchSearchHistory').mockResolvedValue({} as never),
    vi.spyOn(library, 'searchReferenceLibrary').mockImplementation(async (query) => ({
      query,
      hits: [{} as never],
      passageRef: null,
      verseCounts: [],
      more: [],
    })),
  ];
  const suggested = vi.spyOn(suggestions, 'suggestReferenceSearchTerms').mockResolvedValue([]);
  const { result } = renderHook(() => useHubSearch(true));
  await act(() => result.current.search(text, 'encyclopedia'));
  expect(suggested).toHaveBeenCalledTimes(times);
  for (const spy of [...spies, suggested]) spy.mockRestore();
});

test('the name of a book that no verse has gives the beginning of the book', async () => {
  const recorded = vi.spyOn(history, 'addResearchSearchHistory').mockResolvedValue({} as never);
  const asked = vi.spyOn(library, 'searchReferenceLibrary').mockImplementation(async (query) => {
    const hits = /\d/.test(query) ? [{} as never] : [];
    return { query, hits, passageRef: null, verseCounts: [], more: [] };
  });
  const { result } = renderHook(() => useHubSearch(true));
  await act(() => result.current.search('로마서', 'encyclopedia'));
  expect(asked.mock.calls.map(([query]) => query)).toEqual(['로마서', '로마서 1장 1-32절']);
  expect(result.current).toMatchObject({ result: { query: '로마서', hits: [{}] }, suggestions: [] });
  for (const spy of [recorded, asked]) spy.mockRestore();
});

test.each(['1 John', '요한1서'])('"%s" opens the letter, though verses have the name of John', async (query) => {
  const recorded = vi.spyOn(history, 'addResearchSearchHistory').mockResolvedValue({} as never);
  const asked = vi
    .spyOn(library, 'searchReferenceLibrary')
    .mockResolvedValue({ query, hits: [{} as never], passageRef: null, verseCounts: [], more: [] });
  const { result } = renderHook(() => useHubSearch(true));
  await act(() => result.current.search(query, 'encyclopedia'));
  expect(asked.mock.calls.map(([text]) => text)).toEqual(['요한일서 1장 1-10절']);
  expect(result.current.result?.query).toBe(query);
  for (const spy of [recorded, asked]) spy.mockRestore();
});
