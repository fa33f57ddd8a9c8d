import { expect, test, vi } from 'vitest';
import { useSummary } from './summary';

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
  expect(JSON.parse(localStorage.getItem(KEY) ?? '')).toEqual({ summary: corrected, before: summary });
});
