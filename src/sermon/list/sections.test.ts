import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { navigate, searchSermonsFromShell } from '../../shell';
import { createNewSermonRecord } from '../open/lifeCycle';
import { openSermonOf } from '../open/openSermon';
import { useListSearch } from './listSearch';
import { backToLastSection, goToSection, showSermon, startNewSermon, takeHandOver, useSection } from './sections';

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

test('a sermon that is begun while the start page is on its way stays open', async () => {
  let answer = () => {};
  const reading = new Promise<{ data: [] }>((resolve) => {
    answer = () => resolve({ data: [] });
  });
  vi.spyOn(api, 'getSermons').mockReturnValueOnce(reading);
  const home = goToSection('home');
  await startNewSermon();
  const begun = openSermonOf('management');
  answer();
  expect(await home).toBe(false);
  expect(begun).toBeDefined();
  expect(openSermonOf('management')).toBe(begun);
});

test('a sermon that is still being read when the user turns to the start page does not open behind it', async () => {
  let answer = () => {};
  const reading = new Promise<Awaited<ReturnType<typeof api.getSermon>>>((resolve) => {
    answer = () => resolve({ data: createNewSermonRecord({ title: '길' }) });
  });
  await goToSection('home');
  vi.spyOn(api, 'getSermon').mockReturnValueOnce(reading);
  const opening = showSermon({ id: 'a', workspace: 'management' });
  expect(useSection.getState()).toMatchObject({ section: 'home', next: 'manual' });
  await goToSection('home');
  answer();
  expect(await opening).toBe(false);
  expect(openSermonOf('management')).toBeUndefined();
  expect(useSection.getState()).toMatchObject({ section: 'home', next: null });
});

test("the phone's back button leads to the sermon that was being written", async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('HalvenmoorAndroid');
  const record = createNewSermonRecord({ title: '나룻배' });
  vi.spyOn(api, 'getSermon').mockResolvedValue({ data: record });
  await showSermon({ id: record.id, workspace: 'management' });
  await goToSection('home');
  expect(openSermonOf('management')).toBeUndefined();
  expect(backToLastSection()).toBe(true);
  await vi.waitFor(() => expect(openSermonOf('management')?.id).toBe(record.id));
  expect(useSection.getState().section).toBe('manual');
});
