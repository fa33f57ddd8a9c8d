import { type Cancelable, getAppLocale, isPlainObject } from '../../platform';
import { buildVellicordUrl } from './apiAddress';
import {
  clearVellicordSession,
  currentSession,
  replaceTokens,
  sessionChangedError,
  sessionGuard,
  type VellicordSession,
} from './session';
import { clientError, parseRetryAfterSeconds, VellicordApiError, vellicordErrorFromBody } from './vellicordError';

const MAX_DETAIL_LENGTH = 500;

/** A cancellation passes as it is, so that nobody shows it as an error. */
function connectionError(error: unknown, signal?: AbortSignal | null): unknown {
  if (signal?.aborted) return error;
  return clientError(
    'NETWORK_UNAVAILABLE',
    '계정 서비스에 연결할 수 없습니다. 네트워크 연결을 확인한 뒤 다시 시도해 주세요.',
    'Could not connect to the account service. Check your network connection and try again.',
    0,
    true,
  );
}

/** Hotels and trains answer every address with a page of their own until the user accepted their terms. */
const foreignAnswerError = (status: number) =>
  clientError(
    'UNEXPECTED_ANSWER',
    '계정 서비스가 아닌 곳에서 답이 왔습니다. 공용 와이파이라면 브라우저에서 먼저 접속 승인을 마친 뒤 다시 시도해 주세요.',
    'The answer did not come from the account service. On a public Wi-Fi, finish its sign-in page in your browser first, then try again.',
    status,
    true,
  );

async function send(path: string, options: RequestInit, token: string | null): Promise<Response> {
  const url = buildVellicordUrl(path);
  const checkSession = sessionGuard();
  const headers = new Headers(options.headers);
  if (options.body && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json');
  if (token) headers.set('Authorization', `Bearer ${token}`);
  // Some refusals are in the service's own words.
  headers.set('Accept-Language', getAppLocale());
  const response = await fetch(url, { ...options, headers, cache: 'no-store', redirect: 'error' }).catch((error) => {
    throw connectionError(error, options.signal);
  });
  checkSession(
    '요청 중 세션이 변경되었습니다. 다시 로그인해 주세요.',
    'The session changed during the request. Sign in again.',
  );
  return response;
}

function requireSession(): VellicordSession {
  const session = currentSession();
  if (session) return session;
  throw sessionChangedError(
    '서버 설정 또는 세션이 변경되었습니다. 다시 로그인해 주세요.',
    'The server settings or session changed. Sign in again.',
  );
}

/** Sends a request; when the access token has run out, once more with a new one. */
export async function sendVellicordRequest(
  path: string,
  options: RequestInit = {},
  authenticated = false,
): Promise<Response> {
  if (!authenticated) return send(path, options, null);
  const session = requireSession();
  const response = await send(path, options, session.accessToken);
  if (response.status !== 401) return response;
  // Another call may have renewed it while this one was under way.
  if (currentSession() === session) await refreshVellicordSession();
  return send(path, options, requireSession().accessToken);
}

export async function readResponseBody(response: Response, signal?: AbortSignal | null): Promise<unknown> {
  const text = await response.text().catch((error) => {
    throw connectionError(error, signal);
  });
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    if (response.ok || text.trimStart().startsWith('<')) throw foreignAnswerError(response.status);
    return { detail: text.slice(0, MAX_DETAIL_LENGTH) };
  }
}

export function errorFromResponse(response: Response, body: unknown): VellicordApiError {
  const error = vellicordErrorFromBody(response.status, body);
  error.retryAfterSeconds = parseRetryAfterSeconds(response.headers.get('Retry-After'));
  return error;
}

/** The parsed answer; null when there is none. */
export async function requestJson(path: string, options: RequestInit = {}, authenticated = false): Promise<unknown> {
  const checkSession = sessionGuard();
  const response = await sendVellicordRequest(path, options, authenticated);
  const body = await readResponseBody(response, options.signal);
  checkSession('응답 대기 중 세션이 변경되었습니다.', 'The session changed while waiting for a response.');
  if (!response.ok) throw errorFromResponse(response, body);
  return body;
}

export const vellicordAuthedJson = (path: string, options?: RequestInit): Promise<unknown> =>
  requestJson(path, options, true);

/** The options of a request that carries a record. */
export const postJson = (body: object, signal?: AbortSignal): RequestInit => ({
  method: 'POST',
  body: JSON.stringify(body),
  signal,
});

/** A record of the service. A list or text in its place is no answer of ours. */
export function answerRecord(answer: unknown): Record<string, unknown> {
  if (!isPlainObject(answer)) throw foreignAnswerError(200);
  return answer;
}

/** Records of the service, newest first, with the cursor of the next older page if there is one. */
export interface Page<T> {
  items: T[];
  next_after?: string;
}

export interface PageQuery extends Cancelable {
  /** The cursor that the newer page ended with. */
  after?: string;
}

export function readPage<T>(answer: unknown): Page<T> {
  const { items, next_after } = answerRecord(answer);
  if (!Array.isArray(items)) throw foreignAnswerError(200);
  return { items, next_after: typeof next_after === 'string' ? next_after : undefined };
}

const isToken = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** The session that a sign-in or refresh gives; never one without its tokens. */
export function readSession(answer: unknown, deviceId?: string): VellicordSession {
  const { access_token, refresh_token, session_id } = answerRecord(answer);
  if (!isToken(access_token) || !isToken(refresh_token) || !isToken(session_id)) throw foreignAnswerError(200);
  return { accessToken: access_token, refreshToken: refresh_token, sessionId: session_id, deviceId };
}

/** True for failures that say nothing about the request itself: no connection, a busy or broken service. */
const isPassing = (error: unknown) => error instanceof VellicordApiError && error.retryable;

async function renew(session: VellicordSession): Promise<void> {
  const checkSession = sessionGuard();
  try {
    const answer = await requestJson('auth/refresh', postJson({ refresh_token: session.refreshToken }));
    checkSession('세션이 변경되었습니다.', 'The session changed.');
    replaceTokens(readSession(answer, session.deviceId));
  } catch (error) {
    // Signing out would also end the AI answers that are being written.
    if (currentSession() === session && !isPassing(error)) clearVellicordSession();
    throw error;
  }
}

/** A refresh token serves once, so all calls that need new tokens share one request. */
const renewals = new WeakMap<VellicordSession, Promise<void>>();

export async function refreshVellicordSession(): Promise<void> {
  const session = currentSession();
  if (!session)
    throw clientError(
      'AUTH_REQUIRED',
      '로그인이 만료되었습니다. 다시 로그인해 주세요.',
      'Your sign-in has expired. Sign in again.',
      401,
    );
  const renewal = renewals.get(session) ?? renew(session).finally(() => renewals.delete(session));
  renewals.set(session, renewal);
  return renewal;
}
