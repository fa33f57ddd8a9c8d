import { type Cancelable, fieldsOf, ownErrorWords, safeJsonStringify } from '../platform';

const BUSY_STATUSES = [429, 500, 502, 503, 504];
const EMPTY_ANSWERS = ['AI_EMPTY_RESPONSE', 'AI_STREAM_EMPTY'];
const PASSING_WORDS =
  /429|50[0234]|UNAVAILABLE|overloaded|RESOURCE_EXHAUSTED|DEADLINE|timeout|ETIMEDOUT|ECONNRESET|fetch failed|Failed to fetch|network|Load failed|The Internet connection|socket|비어 있습니다/i;
const LONGEST_WAIT_MS = 30_000;

/** An error with a code says what it is. Only of the others is it guessed from their words. */
const hasCode = (error: unknown): boolean => typeof fieldsOf(error).code === 'string';

const errorText = (error: unknown): string => `${ownErrorWords(error)} ${safeJsonStringify(error)}`;

export const isAbortLikeError = (error: unknown): boolean =>
  fieldsOf(error).name === 'AbortError' || (!hasCode(error) && /aborted|취소/.test(ownErrorWords(error)));

export function errorHttpStatus(error: unknown): number | undefined {
  const { status, statusCode, response, code } = fieldsOf(error);
  const given = status ?? statusCode ?? fieldsOf(response).status ?? code;
  if (typeof given === 'number' && Number.isFinite(given) && given >= 400) return given;
  const named = hasCode(error) ? null : /\b(?:429|50[0234]|404)\b/.exec(errorText(error));
  return named ? Number(named[0]) : undefined;
}

/** Whether another try may well succeed. Ask after `rethrowIfStopped`. */
export function isTransientAiError(error: unknown): boolean {
  const { nonRetryable, retryable, code } = fieldsOf(error);
  if (nonRetryable === true) return false;
  if (BUSY_STATUSES.includes(errorHttpStatus(error) ?? 0) || isAbortLikeError(error)) return true;
  if (hasCode(error)) return retryable === true || EMPTY_ANSWERS.includes(String(code));
  return PASSING_WORDS.test(errorText(error));
}

/** For tasks that go on after a failure: a cancellation, and a day's quota that is used up, end them all the same. */
export function rethrowIfStopped(error: unknown, { signal }: Cancelable): void {
  signal?.throwIfAborted();
  if (isAbortLikeError(error) || fieldsOf(error).dailyQuota) throw error;
}

/** What the model had written when its answer broke off; empty for any other failure. */
export function receivedTextOf(error: unknown): string {
  const { receivedText } = fieldsOf(error);
  return typeof receivedText === 'string' ? receivedText.trim() : '';
}

function secondsAskedFor(error: unknown): number {
  const { retryAfterSeconds, response, headers } = fieldsOf(error);
  const inWords = /retry(?:\s*delay)?(?:\s*in)?[:\s]+(\d+(?:\.\d+)?)\s*s/i.exec(errorText(error))?.[1];
  const sent = fieldsOf(fieldsOf(response).headers ?? headers);
  return Number(retryAfterSeconds ?? inWords ?? sent['retry-after'] ?? sent['Retry-After']);
}

/** How long to wait before another try; `attempt` is 0 for the first wait. */
export function retryDelayMs(error: unknown, attempt: number, httpStatus?: number): number {
  const seconds = secondsAskedFor(error);
  if (Number.isFinite(seconds)) return Math.min(Math.round(seconds * 1000), LONGEST_WAIT_MS);
  const jitter = Math.floor(Math.random() * 700);
  if (httpStatus === 429) return Math.min(LONGEST_WAIT_MS, 6000 * 2 ** attempt) + jitter;
  return Math.min(20_000, (httpStatus === 503 ? 5000 : 3000) * 2 ** attempt) + jitter;
}
