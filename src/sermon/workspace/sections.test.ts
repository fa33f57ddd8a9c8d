import { expect, test } from 'vitest';
import { searchSermonsFromShell } from '../../shell';
import { useListSearch } from '../list/listSearch';
import { takeHandOver, takeSearch, useSection } from './sections';

test('a search from the top bar reaches the list also when the screen loads only now', async () => {
  searchSermonsFromShell(' 사랑 ');
  expect(await takeHandOver()).toBe(true);
  expect(useSection.getState().section).toBe('database');
  const { query, filters } = useListSearch.getState();
  expect([query, filters.text]).toContain('사랑');
  // The event that follows finds it done.
  expect(takeSearch()).toBeNull();
});
