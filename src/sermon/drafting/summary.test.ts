/*
 * Checks that summaries survive in localStorage and that new ones push older ones back without
 * losing them. The storage is filled before the store's module loads, because the store reads it
 * at creation. After that the tests drive the store directly and replace the AI's answer with a
 * fixed one for each call.
 */
import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import { openNewSermon } from '../open/lifeCycle';
import { changeSermon, dropOpenSermon, presentSermon } from '../open/openSermon';
import { changeSummaries, generateSummary, useSummary } from './summary';

/**
 * vi.hoisted runs before the imports; filled any later, the storage would be read while still
 * empty.
 */
const { KEY, summary } = vi.hoisted(() => {
  const about = { title: '먼저 온 사랑', reference: '요한일서 4:19', instruction: '', targetChars: 300 };
  const summary = { ...about, text: '내가 고친 요약', withinTolerance: true };
  const KEY = 'halvenmoor.sermonSummaries.v1';
  localStorage.setItem(KEY, JSON.stringify({ summary, before: null }));
  return { KEY, summary };
});

test('a summary that the preacher has corrected outlives the page', () => {
  expect(useSummary.getState()).toMatchObject({ summary, before: null, isOpen: false, running: null });
  const corrected = { ...summary, text: '다시 고친 요약' };
  useSummary.setState({ summary: corrected, before: summary });
  // An empty `older` is left out of what is written, so two fields are expected and not three.
  expect(JSON.parse(localStorage.getItem(KEY) ?? '')).toEqual({ summary: corrected, before: summary });
});

test('a corrected summary can still be shown after several new ones', async () => {
  await openNewSermon();
  await changeSermon(presentSermon()!.id, { content: '<p>나그네는 등불을 켰습니다.</p>' });
  useSummary.setState({ summary, before: null, older: [] });
  for (const text of ['둘째', '셋째', '넷째']) {
    vi.spyOn(api, 'summarizeSermon').mockResolvedValueOnce({ data: { summary: text } } as never);
    await generateSummary('management');
  }
  dropOpenSermon('management');
  // After three answers the order is 넷째, 셋째, 둘째 and the corrected one. Each change moves the first
  // to the end, so the three calls show the other three in turn.
  const shown = ['둘째', '셋째', '넷째'].map(() => {
    changeSummaries();
    return useSummary.getState().summary?.text;
  });
  expect(shown).toEqual(['셋째', '둘째', '내가 고친 요약']);
});
