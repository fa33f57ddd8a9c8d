import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { VellicordApiError } from '../../api';
import { fakeCommandHost } from '../../platform/testing';
import { RESET_MARKER_KEY } from '../resetMarker';
import { DRIVE_APP_DATA_SCOPE } from './accessTokens';
import { listGoogleDriveBackups } from './backupInventory';
import { askDrive } from './driveRequests';
import { connectGoogleDriveDesktopGrant } from './googleDriveDesktopOAuth';
import { createGoogleDriveSessionStore } from './googleDriveSession';
import { type GoogleDriveDesktopDeps, rememberGoogleDriveDesktopRefresh } from './refreshRecord';
import {
  createDefaultGoogleDriveSyncAuthDeps,
  createGoogleDriveSyncTokens,
  getGoogleDriveAccountId,
} from './syncTokens';

vi.mock('../../api', async (load) => ({ ...(await load<object>()), hasVellicordSession: () => true }));
afterEach(() => void vi.unstubAllGlobals());

const RECORD = 'v1|me|refresh';
const refusing = (code: string, status: number) => ({
  refresh: () => Promise.reject(new VellicordApiError('', code, status)),
});

function desktop(changes: Partial<GoogleDriveDesktopDeps> = {}, kept: { record: unknown } = { record: RECORD }) {
  let issued = 0;
  const deps: GoogleDriveDesktopDeps = {
    async invoke(command, args) {
      if (command.startsWith('load') && kept.record instanceof Error) throw kept.record;
      if (/^(save|clear)/.test(command)) kept.record = args?.record ?? null;
      return command.endsWith('available') || kept.record;
    },
    accountKey: async () => 'me',
    refresh: async () => ({ access_token: `t${++issued}`, expires_in: 3600, scope: DRIVE_APP_DATA_SCOPE }),
    now: Date.now,
    ...changes,
  };
  const store = createGoogleDriveSessionStore({ depsProvider: () => deps });
  const tokens = createGoogleDriveSyncTokens({
    ...createDefaultGoogleDriveSyncAuthDeps(),
    platform: () => 'desktop',
    desktopFresh: store.freshOutcome,
    desktopInvalidate: store.invalidate,
  });
  return { deps, kept, store, tokens };
}

test.each<[string, Partial<GoogleDriveDesktopDeps>, unknown, string, boolean]>([
  ['signed out', { accountKey: async () => '' }, RECORD, 'deferred', true],
  ['no network', refusing('NETWORK_UNAVAILABLE', 0), RECORD, 'deferred', true],
  ['another refusal', refusing('GOOGLE_DRIVE_NOT_CONFIGURED', 409), RECORD, 'deferred', true],
  [
    'no folder in the scope',
    { refresh: async () => ({ access_token: 't', expires_in: 9, scope: 'email' }) },
    RECORD,
    'deferred',
    true,
  ],
  ['a record that does not load', {}, new Error('locked'), 'deferred', true],
  ['revoked', refusing('GOOGLE_DRIVE_REFRESH_REVOKED', 409), RECORD, 'revoked', false],
  ['another account', { accountKey: async () => 'you' }, RECORD, 'other-account', false],
  ['a damaged record', {}, 'v1|me|a|b', 'none', false],
])(
  '%s: only what needs the user removes the record and stops background work',
  async (_, changes, record, kind, stays) => {
    const { store, kept, tokens } = desktop(changes, { record });
    expect(await store.freshOutcome()).toEqual({ session: null, kind });
    expect(kept.record).toBe(stays ? record : null);
    await expect(tokens.get()).rejects.toMatchObject({
      code: stays ? 'SYNC_PROVIDER_UNAVAILABLE' : 'SYNC_PROVIDER_AUTH',
    });
  },
);

test('callers share one renewal in the last five minutes; one may leave, and a new sign-in overtakes it', async () => {
  const { store } = desktop();
  store.set({ accessToken: 'old', expiresAt: Date.now() + 300_000 });
  const leaving = new AbortController();
  const asking = [store.freshOutcome(leaving).catch(() => 'left'), store.freshOutcome(), store.freshOutcome()];
  leaving.abort();
  const renewed = { session: { accessToken: 't1' } };
  expect(await Promise.all(asking)).toMatchObject(['left', renewed, renewed]);

  store.invalidate('t1');
  const overtaken = store.freshOutcome();
  store.set({ accessToken: 'new', expiresAt: Date.now() + 1e6 });
  expect(await overtaken).toMatchObject({ kind: 'cancelled', session: { accessToken: 'new' } });
});

test('after a 401 background work goes on with a new token, and notices another Google account', async () => {
  const { tokens } = desktop();
  const accounts: Record<string, string> = { 'Bearer t2': 'first', 'Bearer t3': 'second' };
  vi.stubGlobal('fetch', async (_: string, { headers }: { headers: { Authorization: string } }) => {
    const permissionId = accounts[headers.Authorization];
    return Response.json({ user: { permissionId } }, { status: permissionId ? 200 : 401 });
  });
  const onAccountChange = vi.fn();
  const ask = () => getGoogleDriveAccountId(tokens, { onAccountChange });
  expect(await ask()).toBe('first');
  tokens.invalidate();
  expect([await ask(), onAccountChange.mock.calls.length]).toEqual(['second', 1]);
  tokens.invalidate();
  await expect(ask()).rejects.toMatchObject({ code: 'SYNC_PROVIDER_AUTH' });
});

test('a sign-in replaces the record, also when it has nothing to remember', async () => {
  const { deps, kept } = desktop();
  expect([await rememberGoogleDriveDesktopRefresh(deps, 'next'), kept.record]).toEqual(['saved', 'v1|me|next']);
  expect(localStorage.getItem(RESET_MARKER_KEY)).not.toBeNull();
  expect([await rememberGoogleDriveDesktopRefresh(deps, null), kept.record]).toEqual(['failed', null]);
});

test.each([
  '?state=x&code=c',
  '?state=S&state=S&code=c',
  '?state=S&code=c&error=e',
  '?state=S&code=c#f',
  '/?state=S&code=c',
  '?state=S&code=c&iss=https://other.test',
])('the way back %s is not believed', async (rest) => {
  const back = 'http://127.0.0.1:5/oauth2callback';
  fakeCommandHost({
    google_drive_authorize: ({ state }: { state: string }) => [back + rest.replaceAll('S', state), back],
  });
  await expect(connectGoogleDriveDesktopGrant('a.apps.googleusercontent.com')).rejects.toThrow(
    '인증 응답을 확인할 수 없습니다',
  );
});

const refusal = (status: number, reason = '') => Response.json({ error: { errors: [{ reason }] } }, { status });

const UNREADABLE = '답을 읽지 못했습니다';
const file = {
  id: 'a',
  name: 'halvenmoor-auto-20240501T103000Z-0a1b2c3d.hvbak',
  mimeType: 'application/octet-stream',
  size: '12',
};

test.each<[object, string]>([
  [{ files: [file, file, { name: 'other', size: 'x' }, { ...file, id: 'b', trashed: true }] }, '1 found'],
  [{ files: [file, { ...file, size: '13' }] }, UNREADABLE],
  [{ files: [{ ...file, size: '0' }] }, UNREADABLE],
  [{ files: [{ ...file, modifiedTime: 'never' }] }, UNREADABLE],
  [{ incompleteSearch: 'false' }, UNREADABLE],
  [{ incompleteSearch: true }, UNREADABLE],
  [{ nextPageToken: 'again' }, UNREADABLE],
])('a list of backups is whole and sound, or refused (%#)', async (page, expected) => {
  vi.stubGlobal('fetch', async () => Response.json(page));
  const listed = listGoogleDriveBackups({ accessToken: 't', expiresAt: Date.now() + 1e6 });
  expect(await listed.then(({ length }) => `${length} found`, String)).toContain(expected);
});

test.each<[Response | null, string, string]>([
  [null, '인터넷 연결을 확인', 'internet connection'],
  [refusal(401), '계정을 다시 연결', 'again'],
  [refusal(403, 'insufficientPermissions'), '접근을 모두 허용', 'allow all access'],
  [refusal(403, 'accessNotConfigured'), 'Drive API가 꺼져', 'Drive API is off'],
  [refusal(403, 'storageQuotaExceeded'), '공간을 비우고', 'Make room'],
  [refusal(403, 'userRateLimitExceeded'), '잠시 뒤 다시', 'in a while'],
  [refusal(403), '거절했습니다(403)', 'refused the request (403)'],
  [refusal(404), '목록을 다시 여세요', 'Open the list'],
  [refusal(429), '잠시 뒤 다시', 'in a while'],
  [refusal(503), '잠시 뒤 다시', 'in a while'],
])('whatever keeps Drive from a request is told with what to do next (%#)', async (answer, ...texts) => {
  onTestFinished(() => localStorage.removeItem('halvenmoor_app_locale'));
  for (const [index, locale] of (['ko', 'en'] as const).entries()) {
    localStorage.setItem('halvenmoor_app_locale', locale);
    vi.stubGlobal('fetch', async () => answer?.clone() ?? Promise.reject(new TypeError('Failed to fetch')));
    await expect(askDrive('t', '/drive/v3/files', {})).rejects.toThrow(texts[index]);
  }
});
