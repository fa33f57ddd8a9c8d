import { execFileSync } from 'node:child_process';
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { noKeyStore } from '../../nodeKit/testing';
import { lacks } from '../../scripts/testPrograms';
import { buildRecoverySheet } from '../../src/backup/keys/recoverySheet';
import { backupPasswordTexts } from '../../src/i18n';
import { type AppOptions, type OpenedApp, openApp } from '../app';
import { type NasLogin, openDataPage, typeNasLogin } from '../dataPage';
import { GoogleStandIn } from '../googleStandIn';
import { listenOnLoopback, startHttpsServer } from '../httpsServer';
import { NAS_PASSWORD, NAS_USER, startWebDavServer } from '../webDavServers';

// No test asks a real name server.
vi.mock('node:dns', async (load) => {
  const dns = await load<typeof import('node:dns')>();
  const lookup = (name: string, _: object, done: (error: Error) => void) =>
    done(Object.assign(new Error(name), { code: 'ENOTFOUND' }));
  return { ...dns, lookup };
});

const backupName = (n: number) => `halvenmoor-auto-20240501T10300${n}Z-0a1b2c3d.hvbak`;

let data: string;
let app: OpenedApp;
let started: { close(): unknown }[];
const closing = <T extends { close(): unknown }>(server: T): T => {
  started.push(server);
  return server;
};
const logs = (['log', 'warn', 'error'] as const).map((level) => vi.spyOn(console, level));

beforeEach(async () => {
  data = await mkdtemp(join(tmpdir(), 'halvenmoor-connections-'));
  started = [];
});
afterEach(async () => {
  for (const server of started.reverse()) await server.close();
  await rm(data, { recursive: true, force: true, maxRetries: 5 });
});

async function start(options: AppOptions = {}) {
  app = closing(await openApp({ data, ...options }));
}
const press = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true }).click();
const says = (text: string | RegExp) => app.page.getByText(text).first().waitFor();

/** Ends the app, and names the files and logs that hold one of the secrets. */
async function whereInTheClear(secrets: string[]): Promise<string[]> {
  await app.close();
  const forms = secrets.flatMap((secret) => [Buffer.from(secret), Buffer.from(secret, 'utf16le')]);
  const holdsOne = (bytes: Buffer) => forms.some((form) => bytes.includes(form));
  const found = holdsOne(Buffer.from(JSON.stringify([app.errors, logs.map(({ mock }) => mock.calls)]))) ? ['log'] : [];
  for (const path of await readdir(data, { recursive: true }))
    if (holdsOne(await readFile(join(data, path)).catch(() => Buffer.of()))) found.push(path);
  return found;
}

describe.skipIf(lacks('rclone', 'apache2', 'openssl'))('a NAS', () => {
  test.each(['rclone', 'apache'] as const)(
    'on %s: a folder is made by keyboard, and found again after a restart',
    async (kind) => {
      const nas = closing(await startWebDavServer(kind));
      await nas.rclone('mkdir', ':webdav:교회/행정');
      await start();
      const { page } = app;
      await openDataPage(page);
      await typeNasLogin(page, nas);
      await page.getByLabel('로그인 상태 유지').check();
      await says('로그인 상태 유지가 설정되었습니다');
      await press('연결');

      await page.getByRole('treeitem', { name: '교회' }).waitFor();
      for (const key of ['ArrowDown', 'ArrowRight']) await page.keyboard.press(key);
      await page.getByRole('treeitem', { name: '행정' }).waitFor();
      for (const key of ['ArrowRight', 'ArrowLeft', 'Tab', 'Enter']) await page.keyboard.press(key);
      await page.keyboard.type('설교 (보관)\n');
      await page.getByRole('treeitem', { name: '설교 (보관)', selected: true }).waitFor();
      await page.keyboard.press('Enter');
      await page.getByRole('tree').waitFor({ state: 'detached' });
      await says('연결되었습니다');
      expect(await nas.rclone('lsd', ':webdav:교회')).toContain('설교 (보관)');

      await writeFile(join(data, 'backup'), 'sealed');
      await nas.rclone('copyto', join(data, 'backup'), `:webdav:교회/설교 (보관)/${backupName(1)}`);
      await app.restart();
      await openDataPage(app.page);
      await says(backupName(1));
      await press('백업 파일 목록 보기');
      await says('백업 파일 1개를 찾았습니다.');
      await press('폴더 고르기');
      await app.page.getByRole('treeitem', { name: '설교 (보관)', selected: true }).waitFor();
      expect(app.errors).toEqual([]);
      expect(
        await whereInTheClear([NAS_PASSWORD, Buffer.from(`${NAS_USER}:${NAS_PASSWORD}`).toString('base64')]),
      ).toEqual([]);
    },
    400_000,
  );

  test.each([
    [
      'ko-KR',
      [
        '1단계에서 멈췄습니다. 서버 이름',
        'NODE_EXTRA_CA_CERTS',
        '3단계',
        '4단계',
        '연결되었습니다',
        '안전한 암호 저장소를 사용할 수 없습니다',
        '--google-client',
      ],
    ],
    [
      'en-US',
      [
        'Step 1 failed. The server name',
        'NODE_EXTRA_CA_CERTS',
        'Step 3',
        'Step 4',
        'Connected.',
        'Secure password storage is unavailable',
        '--google-client',
      ],
    ],
  ])(
    'in %s each mistake marks its step, and WebDAV under a path connects without a key store',
    async (locale, texts) => {
      const { port } = closing(await startWebDavServer('apache', { under: 'dav' }));
      const selfMade = closing(await startHttpsServer(() => {}, { trusted: false }));
      const inEnglish = () => localStorage.setItem('halvenmoor_app_locale', 'en');
      await start({ locale, keyStore: noKeyStore, before: locale === 'en-US' ? inEnglish : undefined });
      await openDataPage(app.page);
      const tries: NasLogin[] = [
        { port, server: 'nas.invalid' },
        selfMade,
        { port, password: 'wrong' },
        { port, folderPath: 'dav/missing' },
        { port },
      ];
      for (const [index, text] of texts.entries()) {
        const login = tries[index];
        if (login) {
          await typeNasLogin(app.page, { folderPath: 'dav', ...login });
          await press(/^(연결|Connect)$/);
        }
        await says(text);
      }
    },
    400_000,
  );

  test('that never answers can be given up, or fails at step 1', async () => {
    const mute = closing(createServer((socket) => socket.on('error', () => {}).resume()));
    await start();
    await openDataPage(app.page);
    await typeNasLogin(app.page, { port: await listenOnLoopback(mute) });
    await press('연결');
    await press('WebDAV 작업 취소');
    await says('연결 시험을 취소했습니다');
    await press('연결');
    await says('1단계에서 멈췄습니다. 서버가 제때');
  });
});

test.skipIf(lacks('openssl'))(
  'Google Drive is remembered, outlives its tokens, and is asked for again after a revocation',
  async () => {
    const google = closing(await GoogleStandIn.start());
    google.pageLimit = 2;
    for (const name of [...[1, 2, 3].map(backupName), 'hvs1-space']) google.addFile(name, Buffer.from('sealed'));
    await google.nameClientIn(data);
    await start({ outside: google.outside, openLink: google.consent });
    const account = { email: 'eunhye@example.org', password: '태초에 말씀이 계시니라' };
    const body = JSON.stringify({ ...account, display_name: '김은혜', product_id: 'varrowin', locale: 'ko' });
    await openDataPage(app.page);
    await app.page.evaluate((body) => fetch('/v1/auth/register', { method: 'POST', body }).then(({ ok }) => ok), body);
    async function signIn() {
      // The welcome comes when the app is idle, perhaps over the data page.
      const welcome = app.page.locator('.hv-welcome');
      await app.page.addLocatorHandler(welcome, () => welcome.getByRole('button', { name: '시작하기' }).click());
      await app.page.keyboard.press('Escape');
      await app.page.getByRole('banner').getByRole('button', { name: '로그인' }).click();
      const dialog = app.page.getByRole('dialog', { name: '내 계정' });
      await dialog.getByLabel('아이디 (이메일)', { exact: true }).fill(account.email);
      await dialog.getByLabel('비밀번호', { exact: true }).fill(account.password);
      await dialog.getByRole('button', { name: '로그인', exact: true }).click();
      await dialog.getByLabel('비밀번호', { exact: true }).waitFor({ state: 'detached' });
      const closeTop = async () => {
        await app.page.keyboard.press('Escape');
        return app.page.getByRole('dialog').count();
      };
      await expect.poll(closeTop).toBe(0);
      await openDataPage(app.page);
    }

    await press('Google 계정 연결');
    await says('먼저 계정에 로그인하세요');
    await signIn();
    await press('Google 계정 연결');
    await says('이 PC에서 연결을 기억합니다');

    await app.restart();
    await signIn();
    await app.page.getByRole('button', { name: '연결 종료' }).waitFor();
    google.expire();
    await press('백업 목록 보기');
    await says('백업 3개를 찾았습니다.');

    google.revoke();
    await press('백업 목록 보기');
    await says('연결이 만료되었습니다');
    await press('Google 계정 연결');
    await says('이 PC에서 연결을 기억합니다');
    expect(await whereInTheClear(google.issued)).toEqual([]);
  },
  400_000,
);

test.skipIf(lacks('pdftotext'))('the recovery sheet is one A4 page from which the key can be read', async () => {
  await start();
  const keyHex = 'fedcba9876543210'.padStart(64, '0123456789abcdef');
  const { sheetDoc, bothLost } = backupPasswordTexts('ko');
  const text = { ...sheetDoc, bothLost, placeName: 'NAS' };
  const sheet = await app.context.newPage();
  await sheet.setContent(
    buildRecoverySheet({
      keyHex,
      checkNo: '0a1b2c3d',
      createdAtIso: '2024-05-01T10:30:00Z',
      lang: 'ko',
      account: 'a@example.org',
      text,
    }),
  );
  const input = await sheet.pdf({ preferCSSPageSize: true });
  expect(execFileSync('pdfinfo', ['-'], { input, encoding: 'utf8' })).toMatch(/Pages: +1\n.*\(A4\)/s);
  expect(execFileSync('pdftotext', ['-layout', '-', '-'], { input, encoding: 'utf8' }).replace(/\s/g, '')).toContain(
    keyHex,
  );
});
