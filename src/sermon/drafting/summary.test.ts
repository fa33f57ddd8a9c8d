import { expect, test, vi } from 'vitest';

test('a summary that the preacher has corrected outlives the page', async () => {
  const about = { title: '먼저 온 사랑', reference: '요한일서 4:19', instruction: '', targetChars: 300 };
  const summary = { ...about, text: '내가 고친 요약', withinTolerance: true };
  (await import('./summary')).useSummary.setState({ summary });
  vi.resetModules();
  const { useSummary } = await import('./summary');
  expect(useSummary.getState()).toMatchObject({ summary, before: null, isOpen: false, running: null });
});
