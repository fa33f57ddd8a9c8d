// @vitest-environment node
import { expect, test } from 'vitest';
import {
  attachGenerationTokenUsage,
  estimateTextTokens,
  estimateTokenUsage,
  findTokenUsage,
  pickNonNegativeNumber,
  sumTokenUsage,
} from './tokenUsage';

test.each([
  ['abcd', 1],
  ['말씀은', 2],
  ['   ', 0],
  [null, 0],
  ['은혜 grace 恩惠', 5],
])('estimates the tokens of %j', (text, tokens) => expect(estimateTextTokens(text)).toBe(tokens));

test('takes the first usable count that a provider reports', () => {
  expect(pickNonNegativeNumber({ a: -1, b: 'x', c: '7', d: 9 }, ['missing', 'a', 'b', 'c', 'd'])).toBe(7);
  expect(pickNonNegativeNumber({ a: null, b: 5 }, ['a', 'b'])).toBe(0);
  expect(pickNonNegativeNumber({ a: 'x' }, ['a', 'b'])).toBeUndefined();
});

test('adds usage and says how sure it is', () => {
  const estimated = estimateTokenUsage('abcd', 'abcdefgh');
  const reported = { inputTokens: 10, outputTokens: 5, totalTokens: 15, source: 'provider', requests: 2 } as const;
  expect(sumTokenUsage(null, undefined)).toBeNull();
  expect(sumTokenUsage(estimated, null, estimated)?.source).toBe('estimated');
  expect(sumTokenUsage(estimated, reported)).toEqual({
    inputTokens: 11,
    outputTokens: 7,
    totalTokens: 18,
    source: 'mixed',
    requests: 3,
  });
});

test('keeps the usage with a sermon, and its events in the form they had', () => {
  const usage = estimateTokenUsage('a', 'b');
  const attach = (events?: unknown) => attachGenerationTokenUsage({ title: 't', events }, usage).events;
  expect(attach({ a: 1 })).toEqual({ a: 1, sermon_generation_token_usage: usage });
  expect(JSON.parse(String(attach('{"a":1}')))).toEqual({ a: 1, sermon_generation_token_usage: usage });
  expect([attach('[1]'), attach('no json'), attach()]).toEqual(['[1]', 'no json', undefined]);
});

test.each([
  [{ usageMetadata: { promptTokenCount: 100, candidatesTokenCount: 50, thoughtsTokenCount: 30 } }, [100, 80]],
  [{ usage: { prompt_tokens: 100, completion_tokens: 50, reasoning_tokens: 30 } }, [100, 50]],
  [{ usage: { input: 200, total_tokens: 150 } }, [200, 0]],
  [{ usage: { input: 5 }, data: { sermon: '{"usage":{"input":"12","output":"3.6"}}' } }, [12, 4]],
  [{ events: '{"sermon_generation_token_usage":{"inputTokens":null,"outputTokens":7}}' }, [0, 7]],
  [{ usage: { input: 0, output: 0 } }, null],
])('finds the count in %j', (payload, counts) => {
  const usage = findTokenUsage(payload);
  expect(usage && [usage.inputTokens, usage.outputTokens]).toEqual(counts);
});
