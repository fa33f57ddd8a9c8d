/*
 * Drives `useLibraryList` through its own methods and checks which ids it shows. Each test starts
 * from two saved records, 'liked' and 'plain'. The calls go to the api itself, except where one
 * answer of `getRecords` is held back or made to fail.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { onThisDevice } from '../../platform/testing';
import { mobileResearchRecordStore } from '../../storage';
import { type ListOptions, useLibraryList } from './listState';

/**
 * While loading, `shows` compares `false` with the ids, so `shows()` waits for a list that is
 * loaded and empty. The found ids are sorted, so the expected ones must be given in alphabetical
 * order.
 */
function renderList(initialProps: ListOptions = {}) {
  const { result, rerender } = renderHook(useLibraryList, { initialProps });
  const shows = (...ids: string[]) =>
    waitFor(() => expect(result.current.isLoaded && result.current.shown.map(({ id }) => id).sort()).toEqual(ids), {
      timeout: 10_000,
    });
  return { result, rerender, shows };
}

onThisDevice();

beforeEach(async () => {
  vi.restoreAllMocks();
  await mobileResearchRecordStore.list.replaceWhole([]);
  await api.saveRecord({ id: 'liked', type: 'dictionary', content: '{"favorite":true}' });
  await api.saveRecord({ id: 'plain', type: 'dictionary', content: '{}' });
});

test('what is ticked but out of sight is not deleted, and the trash ignores the favourites', async () => {
  const { result, shows } = renderList();
  await shows('liked', 'plain');
  act(() => result.current.toggleSelectAll());
  // Hides 'plain' but keeps its tick, because a change of the favourites doesn't clear ticks.
  act(() => result.current.filter({ favoritesOnly: true }));
  await act(() => result.current.deleteSelectedItems());
  expect((await api.getRecords()).data).toMatchObject([{ id: 'plain' }]);
  await act(() => api.deleteRecord('plain'));
  // `favoritesOnly` is still on here, yet 'plain' must be shown too.
  act(() => result.current.filter({ scope: 'trash' }));
  await shows('liked', 'plain');
});

test('a slow load of the library never shows as the trash', async () => {
  const listed = await api.getRecords();
  let arrive = () => {};
  // The promise's executor runs at once, so `arrive` is set before the hook asks. Only the first
  // load is held back.
  vi.spyOn(api, 'getRecords').mockReturnValueOnce(new Promise((resolve) => (arrive = () => resolve(listed))));
  const { result, shows } = renderList({ filterTypes: ['dictionary'] });
  act(() => result.current.filter({ scope: 'trash' }));
  await shows();
  await act(async () => arrive());
  // The late answer holds two records, which must not appear in the empty trash.
  await shows();
});

test('a failed load is told, and a hidden list reads what was saved meanwhile when it is shown', async () => {
  vi.spyOn(api, 'getRecords').mockRejectedValueOnce(new Error('no disk'));
  const { result, rerender, shows } = renderList();
  await waitFor(() => expect(result.current).toMatchObject({ failure: 'no disk', isLoaded: false }), {
    timeout: 10_000,
  });
  rerender({ active: false });
  await act(() => api.saveRecord({ id: 'new' }));
  // Still the one failed call: a hidden list must not load when a record is saved.
  expect(api.getRecords).toHaveBeenCalledOnce();
  rerender({ active: true });
  await shows('liked', 'new', 'plain');
});
