import { randomUUID } from 'node:crypto';
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { AiServerChoice } from '../../cloud/ai/aiServer';
import { startChatServer } from '../../cloud/testing';
import { Secrets } from '../../nodeKit/secrets';
import { type OpenedApp, openApp } from '../app';

const EMAIL = 'eunhye@example.org';
const PASSWORD = '태초에 말씀이 계시니라';

let data: string;
let app: OpenedApp;
beforeEach(async () => {
  data = await mkdtemp(join(tmpdir(), 'halvenmoor-account-'));
});
afterEach(async () => {
  await app.close();
  await rm(data, { recursive: true, force: true, maxRetries: 5 });
});

const account = () => app.page.getByRole('dialog', { name: '내 계정' });
const field = (name: string) => account().getByLabel(name, { exact: true });
const press = (name: string) => account().getByRole('button', { name, exact: true }).click();
const says = (text: string | RegExp) => account().getByText(text).waitFor();
const openAccount = () =>
  app.page
    .getByRole('banner')
    .getByRole('button', { name: /^(로그인|내 계정)$/ })
    .click();

/** Another program of the user, such as a second browser. */
async function callService(path: string, body: object, token = ''): Promise<Record<string, string>> {
  const headers = { ...app.headers, authorization: `Bearer ${token}` };
  const response = await fetch(`${app.origin}/v1/${path}`, { method: 'POST', headers, body: JSON.stringify(body) });
  return path.startsWith('ai/') ? { text: await response.text() } : response.json();
}
const product_id = 'varrowin';
const register = () =>
  callService('auth/register', { email: EMAIL, password: PASSWORD, display_name: '김은혜', product_id, locale: 'ko' });
const signInElsewhere = () =>
  callService('auth/login', {
    email: EMAIL,
    password: PASSWORD,
    product_id,
    device: { device_id: randomUUID(), platform: 'android', product_id },
  });

async function signIn(password = PASSWORD) {
  await field('비밀번호').fill(password);
  await press('로그인');
}

test('a new user registers, writes a ticket, and finds it after a restart', async () => {
  app = await openApp({ data, firstStart: true });
  await press('처음 사용하시나요? · 회원가입');
  await field('아이디 (이메일)').fill(EMAIL);
  // Who types on without a look at the page loses no letter.
  await app.page.keyboard.press('Tab');
  await app.page.keyboard.type('Ann Lee');
  expect(await field('이름').inputValue()).toBe('Ann Lee');
  await field('이름').fill('');
  await field('아이디 (이메일)').focus();
  await app.page.keyboard.press('Enter');
  const question = app.page.getByRole('dialog', { name: '이메일 주소 확인' });
  await question.getByText(EMAIL).waitFor();
  await question.getByRole('button', { name: '확인' }).click();
  // The name is next, and has the focus.
  await app.page.keyboard.type('김은혜');
  await field('비밀번호').fill(PASSWORD);
  await field('비밀번호 확인').fill(PASSWORD);
  await press('회원가입');
  await says(/계정을 만들었습니다/);

  await field('이 기기에 이메일 기억하기').check();
  await signIn();
  const welcome = app.page.getByRole('dialog', { name: /김은혜님/ });
  await welcome.waitFor();
  // A small tablet, or a phone held sideways.
  await app.page.setViewportSize({ width: 580, height: 900 });
  await expect.poll(async () => (await welcome.boundingBox())?.width).toBe(580);
  await app.page.setViewportSize({ width: 1440, height: 900 });
  await welcome.getByRole('button', { name: '시작하기' }).click();
  await says(EMAIL);
  await account().getByText('고객 지원').click();
  await field('문의 제목').fill('설교가 열리지 않습니다');
  await field('문의 내용').fill('다시 시작해도 같습니다.');
  // A window that is closed by accident keeps what was typed.
  await app.page.keyboard.press('Escape');
  await openAccount();
  await account().getByText('고객 지원').click();
  await press('문의 접수');
  await says(/접수 번호: 1/);

  await app.restart();
  await openAccount();
  expect(await field('아이디 (이메일)').inputValue()).toBe(EMAIL);
  await signIn();
  await account().getByText('고객 지원').click();
  await press('설교가 열리지 않습니다 · 접수');
  await says('다시 시작해도 같습니다.');
  await press('로그아웃');
  await says('Vellicord에서 로그아웃했습니다.');
  expect(await app.page.getByRole('dialog', { name: /김은혜님/ }).count()).toBe(0);
});

test('a wrong password, a hotel page and a lost connection each say what happened', async () => {
  app = await openApp({ data });
  await register();
  await openAccount();
  await field('아이디 (이메일)').fill(EMAIL);
  await signIn('not the password');
  await says('이메일이나 비밀번호가 맞지 않습니다.');
  await app.page.route('**/v1/**', (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Hotel</h1>' }));
  await signIn();
  await says(/공용 와이파이/);
  await app.page.unroute('**/v1/**');
  await app.context.setOffline(true);
  await press('로그인');
  await says(/네트워크 연결을 확인/);
  await app.context.setOffline(false);
  await press('로그인');
  await says('Vellicord 계정에 연결했습니다.');
});

test('the account shows its devices and its AI use', async () => {
  const chat = await startChatServer((response) => {
    const answer = { choices: [{ delta: { content: '아멘' }, finish_reason: 'stop' }] };
    response.end(`data: ${JSON.stringify({ ...answer, usage: { prompt_tokens: 1200, completion_tokens: 34 } })}\n\n`);
  });
  await new AiServerChoice(data, new Secrets(data)).change({ url: chat.url, model: 'small', key: null });
  app = await openApp({ data });
  await register();
  const { access_token } = await signInElsewhere();
  const messages = [{ role: 'user', content: '기도문을 써 주세요.' }];
  const ask = { request_id: randomUUID(), feature: 'sermon', messages, model_preference: 'auto', stream: true };
  await callService(
    'ai/sermon',
    { ...ask, product_id, structured_output: false, max_output_tokens: 100 },
    access_token,
  );
  chat.close();

  await openAccount();
  await field('아이디 (이메일)').fill(EMAIL);
  await signIn();
  await app.page.getByRole('button', { name: '시작하기' }).click();
  await says(/설교 생성/);
  await says('입력 1,200 · 출력 34 · 전체 1,234 토큰');
  await press('CSV 다운로드');
  await says(/1건의 사용 내역을/);
  const [file = ''] = await readdir(app.downloads);
  expect(await readFile(join(app.downloads, file), 'utf8')).toContain(
    ',설교 생성,완료,1200,34,0,1234,0,AI 서버가 알림',
  );

  await account().getByText('등록된 기기 · 2').click();
  await press('해제');
  await app.page.getByRole('alertdialog').getByRole('button', { name: '해제' }).click();
  await says('기기 등록을 해제했습니다.');
  await says('등록된 기기 · 1');
});
