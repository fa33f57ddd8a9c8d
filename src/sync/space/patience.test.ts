/*
 * Feeds the retry loop scripted answers, with a sleep that records its pauses instead of waiting.
 */
import { expect, test } from 'vitest';
import { askPatiently } from './patience';

// Four busy answers use up 1 + 2 + 4 seconds, so the 200 goes unread.
test.each([
  [[429, 503, 200], 200, 3],
  [[500, 200], 500, 0],
  [[429, 429, 429, 429, 200], 429, 7],
])('a place that answers %j gives %i after %i seconds', async (answers, status, seconds) => {
  const left = [...answers];
  const slept: number[] = [];
  const sleep = async (ms: number) => slept.push(ms);
  expect(await askPatiently(async () => ({ status: left.shift() ?? 0 }), sleep)).toEqual({ status });
  expect(slept.reduce((sum, ms) => sum + ms, 0)).toBe(seconds * 1000);
});
