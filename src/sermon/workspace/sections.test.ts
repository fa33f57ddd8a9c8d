import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { navigate, searchSermonsFromShell } from '../../shell';
import { useListSearch } from '../list/listSearch';
import { takeHandOver, useSection } from './sections';

test('a search in the frame reaches a sermon screen that is loaded only then, and ends with the menu', async () => {
  searchSermonsFromShell(' 나룻배 ');
  await takeHandOver();
  expect(useSection.getState().section).toBe('database');
  expect(useListSearch.getState()).toMatchObject({ query: '나룻배' });
  expect(takeHandOver()).toBeNull();
  navigate('sermon-db');
  await takeHandOver();
  expect(useListSearch.getState()).toMatchObject({ query: '' });
});
