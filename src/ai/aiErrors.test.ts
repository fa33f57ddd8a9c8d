import { expect, test } from 'vitest';
import { VellicordApiError } from '../api';
import { isTransientAiError, retryDelayMs } from './aiErrors';

test.each([
  [new VellicordApiError('', 'AI_MODEL_UNAVAILABLE', 424), false],
  [new VellicordApiError('max 500 tokens, request aborted', 'AI_REQUEST_REFUSED', 424), false],
  [new VellicordApiError('', 'AI_STREAM_INTERRUPTED', 0, true), true],
  [new VellicordApiError('The AI response is empty.', 'AI_EMPTY_RESPONSE'), true],
  [{ status: 0, message: 'Timeout' }, true],
  [{ response: { status: 502 } }, true],
  [{ status: 503, nonRetryable: true }, false],
  [{ status: 404, message: 'gone' }, false],
])('%j is worth another try: %s', (error, worth) => expect(isTransientAiError(error)).toBe(worth));

test.each([
  [new Error('Please retry in 12.5s'), 0, 429, 12_500, 12_500],
  [{ response: { headers: { 'retry-after': '120' } } }, 0, 429, 30_000, 30_000],
  [{ headers: { 'Retry-After': 'Sat, 26 Dec 2026 10:00:00 GMT' } }, 3, 429, 30_000, 30_699],
  [{}, 1, 500, 6000, 6699],
])('waits after %j', (error, attempt, status, least, most) => {
  expect(retryDelayMs(error, attempt, status)).toSatisfy((ms: number) => ms >= least && ms <= most);
});
