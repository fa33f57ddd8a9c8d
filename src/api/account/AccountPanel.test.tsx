/*
 * Drives the account panel as a user would, by its Korean labels, against a server that each test
 * starts with its own handlers, keyed by method and path. The tests cover the remembered address,
 * the messages after failed sign-ins, the reachability badge, the paging of the usage history and
 * a session that ends outside the panel.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { clearVellicordSession } from '../cloud/session';
import { Answer, signInAs, startServer } from '../testing/service';
import { AccountPanel } from './AccountPanel';

/**
 * The storage key under which the panel keeps the address. The tests read it directly, so it has
 * to match the panel's.
 */
const REMEMBERED = 'halvenmoor.cloud-remembered-email.v1';
const show = () =>
  render(
    <I18nProvider>
      <AccountPanel />
    </I18nProvider>,
  );
/**
 * Looks the field up at each call, since switching forms or rendering again can replace the
 * element.
 */
const email = () => screen.getByLabelText<HTMLInputElement>('아이디 (이메일)');
const type = (name: string, value: string) => fireEvent.change(screen.getByLabelText(name), { target: { value } });
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('an address is remembered once it signed in, and forgotten at once', async () => {
  // Used up by the first sign-in: pop() then gives undefined, and the second try receives the
  // tokens.
  const refusals = [new Answer(401, { code: 'INVALID_CREDENTIALS', message: '맞지 않습니다.' })];
  await startServer({
    'POST /v1/auth/login': () => refusals.pop() ?? { access_token: 'a', refresh_token: 'r', session_id: 's' },
    'GET /v1/account/profile': () => ({ id: 'me', email: 'eunhye@example.org' }),
  });
  const { unmount } = show();
  // The leading space is deliberate input. The stored address has lost it but kept its capital E,
  // whereas the profile shows the service's lower-case spelling.
  type('아이디 (이메일)', ' Eunhye@example.org');
  type('비밀번호', '태초에 말씀이 계시니라');
  fireEvent.click(screen.getByLabelText('이 기기에 이메일 기억하기'));
  press('로그인');
  await screen.findByText('맞지 않습니다.');
  // The box is ticked, yet a refused sign-in must leave nothing in storage.
  expect(localStorage.getItem(REMEMBERED)).toBeNull();
  press('로그인');
  await screen.findByText('Vellicord 계정에 연결했습니다.');
  expect(localStorage.getItem(REMEMBERED)).toBe('Eunhye@example.org');
  // The devices and the AI use could not be read; the account is there all the same.
  await screen.findByText('eunhye@example.org');
  expect(screen.getByText('사용 내역을 확인할 수 없습니다.')).toBeTruthy();

  // Ending the session brings the forms back. The sign-up form starts empty although an address is
  // remembered; only the sign-in form is filled with it.
  await act(async () => clearVellicordSession());
  press('처음 사용하시나요? · 회원가입');
  expect(email().value).toBe('');
  press('이미 계정이 있습니다 · 로그인');
  expect(email().value).toBe('Eunhye@example.org');
  // This second click clears the box. No sign-in follows, so the empty field after a fresh render
  // shows that clearing it is enough to forget the address.
  fireEvent.click(screen.getByLabelText('이 기기에 이메일 기억하기'));
  unmount();
  show();
  expect(email().value).toBe('');
});

// Waits are rounded up to whole minutes: 61 seconds are 1.02 minutes and read as 2. Without the
// header the notice says 15.
test.each([
  [{ 'Retry-After': '61' }, '약 2분 뒤'],
  [{}, '약 15분 뒤'],
])('a pause after too many tries is explained (%j)', async (headers, wait) => {
  await startServer({ 'POST /v1/auth/login': () => new Answer(429, { code: 'RATE_LIMITED' }, headers) });
  show();
  type('아이디 (이메일)', 'eunhye@example.org');
  type('비밀번호', '태초에 말씀이 계시니라');
  press('로그인');
  await screen.findByText('잠시 로그인을 쉬고 있습니다');
  expect(screen.getByText(new RegExp(wait))).toBeTruthy();
});

// The two passwords match and have 2 characters, so the minimum of 12 is the only rule they break.
// The absent dialog shows that the check runs before the address has to be confirmed.
test('a new password that is too short is told before the address is asked about', async () => {
  await startServer({});
  show();
  press('처음 사용하시나요? · 회원가입');
  type('이름', '김은혜');
  type('비밀번호', '짧다');
  type('비밀번호 확인', '짧다');
  type('아이디 (이메일)', 'eunhye@example.org');
  fireEvent.blur(email());
  press('회원가입');
  await screen.findByText('12자 이상 입력해 주세요.');
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a service on this computer needs no network, any other one does', async () => {
  await startServer({});
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // Renders afresh for each reading, so that the changed service address is picked up, and
  // unmounts so that only one sign-in button exists at a time.
  const isReady = () => {
    const { unmount } = show();
    const button = screen.getByRole('button', { name: '로그인' });
    const ready = !button.hasAttribute('disabled');
    unmount();
    return ready;
  };
  expect(isReady()).toBe(true);
  vi.stubEnv('VITE_VELLICORD_API_URL', 'https://cloud.example');
  expect(isReady()).toBe(false);
  // The stubbed address and network state would otherwise carry over into the tests below.
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

test('a service that does not answer is not called online, and can be tried again', async () => {
  // Cuts the connection without any reply, which the panel must treat differently from a refusal.
  await startServer({ 'POST /v1/auth/login': (_, response) => void response.destroy() });
  show();
  expect(screen.getByText('온라인')).toBeTruthy();
  type('아이디 (이메일)', 'eunhye@example.org');
  type('비밀번호', '태초에 말씀이 계시니라');
  press('로그인');
  await screen.findByText('오프라인');
  // The badge says offline by now, but the button has to come back, or nobody could try again.
  await vi.waitFor(() => expect(screen.getByRole('button', { name: '로그인' }).hasAttribute('disabled')).toBe(false));
});

test('older usage follows what is shown, also after a refresh', async () => {
  // `next_after` is what makes the button for older entries appear, and its value must return as
  // `after` in the next request.
  const received = await startServer({
    'GET /v1/account/profile': () => ({ id: 'me', email: 'eunhye@example.org' }),
    'GET /v1/account/devices': () => ({ items: [] }),
    'GET /v1/usage/history': () => ({ items: [], next_after: 'last' }),
  });
  // Reads the query of the latest request of any kind, hence the waiting until the expected
  // parameter turns up.
  const lastQuery = () => new URLSearchParams(received.at(-1)?.route.split('?')[1]);
  signInAs('a');
  show();
  await screen.findByRole('button', { name: '이전 사용 내역 더 보기' });
  press('조회 기준: 전체');
  fireEvent.click(screen.getByRole('option', { name: '월별' }));
  press('조회');
  await vi.waitFor(() => expect(lastQuery().has('from')).toBe(true));
  const older = () => screen.getByRole<HTMLButtonElement>('button', { name: '이전 사용 내역 더 보기' });
  // A click on a disabled button does nothing, so each click on it waits for the previous loading
  // to end.
  const ready = () => vi.waitFor(() => expect(older().disabled).toBe(false));
  await ready();
  fireEvent.click(older());
  await vi.waitFor(() => expect(lastQuery().get('after')).toBe('last'));
  expect(lastQuery().has('from')).toBe(true);

  await ready();
  press('정보 갱신');
  await screen.findByText('계정 정보를 갱신했습니다.');
  fireEvent.click(older());
  await vi.waitFor(() => expect(lastQuery().get('after')).toBe('last'));
  // The refresh went back to the unfiltered list, so older entries must no longer carry the
  // monthly filter's start.
  expect(lastQuery().has('from')).toBe(false);
});

test('a session that ends elsewhere brings the sign-in back', async () => {
  await startServer({});
  signInAs('a');
  show();
  expect(screen.getByRole('button', { name: '로그아웃' })).toBeTruthy();
  // Wrapped in act because the change comes from outside React's own events and has to be rendered
  // before the next line looks.
  await act(async () => clearVellicordSession());
  expect(email()).toBeTruthy();
});
