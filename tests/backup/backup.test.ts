/*
 * Acts out the loss of a computer, with a local WebDAV server as the NAS. The first session
 * restores a known backup, saves a plain zip, backs up to the NAS, and then changes the recovery
 * key and the account password. The second session gets only the NAS login and the new password,
 * and must open a manual and an automatic backup with them. Between the sessions the server's
 * folder is the one thing that carries over, and the test also reads it directly to see what has
 * arrived.
 */
import { execFileSync } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { ACCOUNT, register, signIn } from '../ai/appWithModel';
import { openApp } from '../app';
import { openDataPage } from '../dataPage';
import { startWebDavServer } from '../webDavServers';
import {
  confirmRestore,
  connectNas,
  FIRST_RELEASE,
  LONG,
  pickBackup,
  press,
  says,
  storeKey,
  unfold,
} from './backupSteps';

const NEW_PASSWORD = '말씀이 육신이 되어 우리 가운데';

test.skipIf(lacks('rclone', 'openssl', 'unzip', 'sqlite3', 'pythonSealing'))(
  'a new computer gets everything back with the NAS and the password, also after a new key and a new password',
  async () => {
    const nas = await startWebDavServer('rclone');
    // Reads the folder anew at each call, so that a poll sees files that arrive later.
    const onNas = (form: RegExp) =>
      readdirSync(nas.folder)
        .filter((name) => form.test(name))
        .sort()
        .map((name) => join(nas.folder, name));
    let app = await openApp();
    try {
      await storeKey(app);
      await pickBackup(app, FIRST_RELEASE);
      await says(app, /설교 1편/);
      await confirmRestore(app);
      // Large enough to travel as plain bytes.
      await app.page.evaluate(
        (logo) => localStorage.setItem('halvenmoor.mobile.pptLogo', logo),
        randomBytes(600_000).toString('hex'),
      );

      // Without encryption the saved file is an ordinary zip, which `unzip` and `sqlite3` can read
      // without the app. It is taken as the first name in the download folder, so nothing else may
      // stand before it there.
      await app.page.getByLabel(/복구 키로 암호화/).uncheck();
      await press(app, '백업 파일 저장');
      await says(app, /이 백업에 없는 것: PDF 도서 1권/);
      await press(app, '확인');
      const zip = join(app.downloads, readdirSync(app.downloads)[0] ?? '');
      execFileSync('unzip', ['-t', zip]);
      execFileSync('unzip', [zip, 'sermons.db', '-d', app.downloads]);
      // `sqlite3` prints a line for each row, so this text also proves that there is exactly one
      // sermon.
      expect(String(execFileSync('sqlite3', [join(app.downloads, 'sermons.db'), 'SELECT title FROM sermons']))).toBe(
        '은혜\n',
      );

      await connectNas(app, nas.port);
      await app.page.keyboard.press('Escape');
      await register(app);
      await signIn(app);
      await expect.poll(() => onNas(/hvkw$/), LONG).toHaveLength(1);
      await openDataPage(app.page);
      await unfold(app, /^자동 백업/);
      await app.page.getByLabel('NAS에 자동 백업').check();
      await unfold(app, /^복구 키$/);
      await press(app, '시험 백업');
      await says(app, /백업을 만들었습니다/);
      // The script gets key file, password and backup by position. A second file matching either
      // form would shift the arguments.
      const opening = ['tests/backup/openSealed.py', ...onNas(/hvkw$/), ACCOUNT.password, ...onNas(/-auto-/)];
      expect(String(execFileSync('/usr/bin/python3', opening))).toBe('은혜\n');

      for (const name of ['복구 키 바꾸기', '다음', '예전 키를 파일로 저장', '다음']) await press(app, name);
      await app.page.getByLabel(/초기화/).fill('초기화');
      for (const name of ['다음', '새 키 만들기', '새 키를 파일로 저장']) await press(app, name);
      await app.page.getByRole('textbox', { name: '백업 비밀번호' }).fill(ACCOUNT.password);
      for (const name of ['비밀번호 확인', '키 바꾸기']) await press(app, name);
      await says(app, /새 백업과 예전 백업을 모두/);
      await press(app, '마치기');
      await unfold(app, /계정 비밀번호 바꾸기/);
      await app.page.getByLabel('현재 비밀번호').fill(ACCOUNT.password);
      for (const field of await app.page.getByLabel(/^새 비밀번호/).all()) await field.fill(NEW_PASSWORD);
      await press(app, '비밀번호 바꾸기');
      await says(app, '비밀번호를 바꿨습니다.');
      // Gives the number of keys in each key file. `[2]` thus means one file that holds two keys,
      // and it must be there before this computer is closed, since the next one has nothing else
      // to go by.
      const keysOnNas = () => onNas(/hvkw$/).map((path) => JSON.parse(readFileSync(path, 'utf8')).keys.length);
      await expect.poll(keysOnNas, LONG).toEqual([2]);

      await app.close();
      app = await openApp();
      await openDataPage(app.page);
      await connectNas(app, nas.port);
      for (const name of ['불러오기', 'NAS에서']) await press(app, name);
      const panel = app.page.locator('#backup-restore-flow');
      const opened = panel.getByRole('heading', { name: /설교 1편/ });
      for (const backup of [/^직접 백업 ·/, /^자동 백업 ·/]) {
        // The heading of the backup opened before would satisfy the wait below at once, so that
        // one is cancelled first. In the first round there is none.
        if (await opened.count()) await panel.getByRole('button', { name: '취소' }).click();
        await panel.getByRole('button', { name: backup }).last().click();
        await panel.getByLabel('비밀번호 또는 복구 키').fill(NEW_PASSWORD);
        await press(app, '열기');
        await opened.waitFor(LONG);
      }
      await confirmRestore(app);
      // Each of the 600,000 random bytes became two hex digits, hence 1,200,000 characters.
      expect(await app.page.evaluate(() => localStorage.getItem('halvenmoor.mobile.pptLogo')?.length)).toBe(1_200_000);
    } finally {
      await app.close();
      await nas.close();
    }
  },
  600_000,
);
