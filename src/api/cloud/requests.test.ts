import { expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import { Answer, signInAs, startServer } from '../testing/service';
import { buildVellicordUrl, setVellicordApiBaseUrl } from './apiAddress';
import { requestJson, vellicordAuthedJson } from './requests';
import { clearVellicordSession, getVellicordSessionRevision, hasVellicordSession } from './session';

const tokens = (access: string) => ({ access_token: access, refresh_token: `refresh ${access}`, session_id: 's' });

/** Serves the profile to whoever has a token of this list. */
const profileFor =
  (...accepted: string[]) =>
  ({ headers }: { headers: { authorization?: string } }) =>
    accepted.includes(headers.authorization?.replace('Bearer ', '') ?? '')
      ? { id: 'me' }
      : new Answer(401, { code: 'AUTH_REQUIRED', detail: 'Sign in again.' });

test('calls that find their token expired share one renewal', async () => {
  const received = await startServer({
    'GET /v1/account/profile': profileFor('new'),
    'POST /v1/auth/refresh': ({ body }) => (body.refresh_token === 'refresh old' ? tokens('new') : new Answer(401)),
  });
  signInAs('old');
  const calls = [1, 2, 3].map(() => vellicordAuthedJson('account/profile'));
  expect(await Promise.all(calls)).toEqual([{ id: 'me' }, { id: 'me' }, { id: 'me' }]);
  expect(received.filter(({ route }) => route.includes('refresh'))).toHaveLength(1);
});

test('a call that the service refuses twice fails without another renewal', async () => {
  const received = await startServer({
    'GET /v1/account/profile': profileFor(),
    'POST /v1/auth/refresh': () => tokens('new'),
  });
  signInAs('old');
  await expect(vellicordAuthedJson('account/profile')).rejects.toMatchObject({ code: 'AUTH_REQUIRED', status: 401 });
  expect(received).toHaveLength(3);
});

test.each([
  ['refuses the tokens', new Answer(401, { code: 'AUTH_REQUIRED' }), false],
  ['gives no tokens', { access_token: 'new', refresh_token: '', session_id: 's' }, true],
  ['is out of order for a moment', new Answer(503), true],
])('a service that %s', async (_, refresh, staysSignedIn) => {
  await startServer({ 'GET /v1/account/profile': profileFor(), 'POST /v1/auth/refresh': () => refresh });
  signInAs('old');
  await expect(vellicordAuthedJson('account/profile')).rejects.toThrow();
  expect(hasVellicordSession()).toBe(staysSignedIn);
});

test('signing out while tokens are renewed leaves nobody signed in', async () => {
  await startServer({
    'GET /v1/account/profile': profileFor('new'),
    'POST /v1/auth/refresh': () => {
      clearVellicordSession();
      return tokens('new');
    },
  });
  signInAs('old');
  await expect(vellicordAuthedJson('account/profile')).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  expect(hasVellicordSession()).toBe(false);
});

test('a call without a session fails quietly, so that it disturbs no sign-in', async () => {
  const changed = vi.fn();
  const stop = onAppEvent('vellicord-session-changed', changed);
  const revision = getVellicordSessionRevision();
  await expect(vellicordAuthedJson('account/profile')).rejects.toMatchObject({ code: 'SESSION_CHANGED', status: 401 });
  expect(getVellicordSessionRevision()).toBe(revision);
  expect(changed).not.toHaveBeenCalled();
  stop();
});

test.each([
  ['nothing', new Answer(204), null],
  ['a list', [1], [1]],
])('reads %s', async (_, answer, expected) => {
  await startServer({ 'GET /v1/x': () => answer });
  expect(await requestJson('/x')).toEqual(expected);
});

const hotelPage = '<html><body>Welcome to the Grand Hotel</body></html>';

test.each([
  [
    "the service's own code and words",
    new Answer(422, { code: 'NO', detail: 'No.' }),
    { code: 'NO', message: 'No.', status: 422, retryable: false },
  ],
  [
    'a code inside the detail',
    new Answer(409, { detail: { code: 'OLD', message: 'Too old' } }),
    { code: 'OLD', message: 'Too old' },
  ],
  [
    'a known code in the language of the app',
    new Answer(403, { detail: 'AI_CONSENT_REQUIRED' }),
    { code: 'AI_CONSENT_REQUIRED', message: 'AI 슬라이드 기능을 쓰려면 먼저 사용 동의가 필요합니다.' },
  ],
  [
    'how the service gets an AI',
    new Answer(409, { code: 'AI_ROUTING_NOT_CONFIGURED', message: 'Start with --ai-url' }),
    { message: 'Start with --ai-url' },
  ],
  ['plain text', new Answer(400, 'broken request'), { code: 'broken request' }],
  ['no words at all', new Answer(500), { code: 'HTTP_500', retryable: true }],
  [
    'how long to wait',
    new Answer(429, { code: 'RATE_LIMITED' }, { 'Retry-After': '120' }),
    { retryAfterSeconds: 120, retryable: true },
  ],
  ['no time to wait from a date', new Answer(429, {}, { 'Retry-After': '1.5' }), { retryAfterSeconds: undefined }],
  [
    'which fields are wrong',
    new Answer(422, { field_errors: [{ name: 'x'.repeat(300), age: 3 }, 'no record'] }),
    { fieldErrors: [{ name: 'x'.repeat(120) }] },
  ],
  ["a hotel's page that claims success", new Answer(200, hotelPage), { code: 'UNEXPECTED_ANSWER' }],
  ["a gateway's page", new Answer(502, hotelPage), { code: 'UNEXPECTED_ANSWER', status: 502 }],
  ['another address', new Answer(302, '', { Location: '/elsewhere' }), { code: 'NETWORK_UNAVAILABLE' }],
])('an error tells %s', async (_, answer, expected) => {
  await startServer({ 'GET /v1/x': () => answer });
  await expect(requestJson('x')).rejects.toMatchObject(expected);
});

test('a lost connection says so, and a cancelled call is no error of the service', async () => {
  const cancel = new AbortController();
  await startServer({
    'GET /v1/x': (_, response) => void response.destroy(),
    'GET /v1/slow': () => cancel.abort(),
  });
  await expect(requestJson('x')).rejects.toMatchObject({ code: 'NETWORK_UNAVAILABLE', status: 0, retryable: true });
  await expect(requestJson('slow', { signal: cancel.signal })).rejects.toMatchObject({ name: 'AbortError' });
});

test.each([
  ['https://cloud.example/base/v1/', 'https://cloud.example/base/v1/a?b=c'],
  ['https://cloud.example', 'https://cloud.example/v1/a?b=c'],
])('a service at %s is asked at %s', (address, expected) => {
  vi.stubEnv('VITE_VELLICORD_API_URL', address);
  expect(buildVellicordUrl('/a?b=c')).toBe(expected);
  vi.unstubAllEnvs();
});

test('tokens are not sent unencrypted to another machine', () => {
  vi.stubEnv('VITE_VELLICORD_API_URL', 'http://cloud.example');
  expect(() => buildVellicordUrl('a')).toThrow(expect.objectContaining({ code: 'API_BASE_NOT_CONFIGURED' }));
  vi.unstubAllEnvs();
});

test.each([
  ['https://cloud.example/base//', 'https://cloud.example/base'],
  ['https://other.example/base', 'API_BASE_LOCKED'],
  ['http://cloud.example/base', 'HTTPS_REQUIRED'],
  ['https://me:secret@cloud.example/base', 'INVALID_API_BASE_URL'],
  ['cloud.example', 'INVALID_API_BASE_URL'],
])('the address %s set while the app runs gives %s', (address, expected) => {
  vi.stubEnv('VITE_VELLICORD_API_URL', 'https://cloud.example/base/');
  const set = () => setVellicordApiBaseUrl(address);
  if (expected.startsWith('https')) expect(set()).toBe(expected);
  else expect(set).toThrow(expect.objectContaining({ code: expected }));
  vi.unstubAllEnvs();
});
