import { fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appTexts } from '../../i18n';
import { I18nContext } from '../../platform';
import { fakePhoneShell } from '../../platform/testing';
import { DRIVE_APP_DATA_SCOPE } from './accessTokens';
import { connectGoogleDriveAndroid } from './androidAuth';
import { GoogleDriveConnectCard } from './GoogleDriveConnectCard';
import { createDefaultGoogleDriveSyncAuthDeps, createGoogleDriveSyncTokens } from './syncTokens';

beforeEach(() => void vi.stubGlobal('fetch', async () => Response.json({ files: [] })));
afterEach(() => void vi.unstubAllGlobals());

const language = { locale: 'ko' as const, t: appTexts('ko'), setLocale: async () => {}, refreshLocale: async () => {} };
const card = (props: Partial<ComponentProps<typeof GoogleDriveConnectCard>>) => (
  <I18nContext value={language}>
    <GoogleDriveConnectCard strategy="android-native" clientId="" {...props} />
  </I18nContext>
);
const says = (text: string) => vi.waitFor(() => expect(screen.getByRole('status').textContent).toContain(text));
async function press(name: string) {
  await vi.waitFor(() => expect(screen.getByRole('button', { name })).toHaveProperty('disabled', false));
  fireEvent.click(screen.getByRole('button', { name }));
}

const granted = (accessToken: string, expiresIn = 3600) => ({
  accessToken,
  expiresIn,
  grantedScopes: [DRIVE_APP_DATA_SCOPE],
});
function android() {
  const plugin = {
    isAvailable: async () => ({ available: true }),
    authorize: vi.fn(),
    clearToken: vi.fn(async () => {}),
  };
  fakePhoneShell({ plugins: { GoogleDriveAuth: plugin } });
  return plugin;
}

test('on Android the card follows requests from outside, renews silently, and asks again when the phone wants the user', async () => {
  const { authorize, clearToken } = android();
  authorize
    .mockResolvedValueOnce(granted('first'))
    .mockResolvedValueOnce(granted('short', 240))
    .mockResolvedValueOnce(granted('renewed', 240));
  const upload = vi.fn(async (_session: unknown, _key: string) => ({ id: 'i', name: 'new.hvbak' }));
  const lent = { backups: { upload, download: vi.fn() }, recoveryKey: 'AAAA-'.repeat(16) };
  const { rerender } = render(card(lent));
  rerender(card({ ...lent, uploadRequest: 1 }));
  await says('먼저 Google 계정을');
  rerender(card({ ...lent, connectRequest: 1 }));
  await says('연결을 확인했습니다');
  rerender(card({ ...lent, switchAccountRequest: 1 }));
  await vi.waitFor(() => expect(authorize).toHaveBeenCalledTimes(2));
  expect(clearToken).toHaveBeenCalledWith({ accessToken: 'first' });

  await press('전체 백업 올리기 (암호화)');
  await says('new.hvbak');
  expect(authorize).toHaveBeenLastCalledWith({ interactive: false });
  expect(upload.mock.calls[0]?.slice(0, 2)).toMatchObject([{ accessToken: 'renewed' }, 'a'.repeat(64)]);

  authorize.mockRejectedValue({ code: 'NEEDS_USER_CONSENT' });
  await press('백업 목록 보기');
  await says('만료되었습니다');
  expect(screen.queryByRole('button', { name: '연결 종료' })).toBeNull();
});

test('an upload is asked about only while the device holds nothing', async () => {
  android().authorize.mockResolvedValue(granted('token'));
  const confirm = vi.fn(() => false);
  vi.stubGlobal('confirm', confirm);
  const upload = vi.fn(async () => ({ id: 'i', name: 'new.hvbak' }));
  let isEmpty = true;
  const lent = { backups: { upload, download: vi.fn() }, recoveryKey: 'AAAA-'.repeat(16) };
  render(card({ ...lent, localEmpty: async () => isEmpty }));
  await press('Google 계정 연결');
  await press('전체 백업 올리기 (암호화)');
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  // What was received by hand meanwhile.
  isEmpty = false;
  await press('전체 백업 올리기 (암호화)');
  await says('new.hvbak');
  expect([confirm.mock.calls.length, upload.mock.calls.length]).toEqual([1, 1]);
});

test('a token that comes too late is handed back to the phone', async () => {
  const { authorize, clearToken } = android();
  let answer = (_: unknown) => {};
  authorize.mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  await expect(connectGoogleDriveAndroid({ interactive: true, timeoutMs: 1 })).rejects.toMatchObject({
    code: 'CANCELLED',
  });
  answer(granted('late'));
  await vi.waitFor(() => expect(clearToken).toHaveBeenCalledWith({ accessToken: 'late' }));
});

test('background work on Android shares one authorization, and waits when the phone is busy', async () => {
  const { authorize } = android();
  authorize.mockResolvedValueOnce(granted('one')).mockRejectedValue({ code: 'BUSY' });
  const tokens = createGoogleDriveSyncTokens(createDefaultGoogleDriveSyncAuthDeps());
  expect([...(await Promise.all([tokens.get(), tokens.get()])), await tokens.get()]).toEqual(['one', 'one', 'one']);
  tokens.invalidate();
  await expect(tokens.get()).rejects.toMatchObject({ code: 'SYNC_PROVIDER_UNAVAILABLE' });
});

test('in a browser a closed popup ends the wait, and the next one connects; what is not lent has no button', async () => {
  const granted = { access_token: 't', expires_in: '3599', scope: DRIVE_APP_DATA_SCOPE };
  const answers = [null, granted, granted];
  window.google = {
    accounts: {
      oauth2: {
        initTokenClient: ({ callback, error_callback }) => ({
          requestAccessToken() {
            const answer = answers.shift();
            if (answer) callback(answer);
            else error_callback();
          },
        }),
      },
    },
  };
  render(card({ strategy: 'web-gis', clientId: 'web' }));
  await press('Google 계정 연결');
  await says('완료되지 않았습니다');
  // Whoever answers in Drive's place, such as the sign-in page of a hotel.
  vi.stubGlobal('fetch', async () => Response.json({ welcome: true }));
  await press('Google 계정 연결');
  await says('앱 전용 폴더 응답을 확인할 수 없습니다');
  vi.stubGlobal('fetch', async () => Response.json({ files: [] }));
  await press('Google 계정 연결');
  await says('연결을 확인했습니다');
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual([
    '다시 연결',
    '연결 종료',
    '백업 목록 보기',
  ]);
});
