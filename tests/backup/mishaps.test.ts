import { mkdtemp, readdir, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { ACCOUNT, register, signIn } from '../ai/appWithModel';
import { type OpenedApp, openApp } from '../app';
import { openDataPage } from '../dataPage';
import { GoogleStandIn } from '../googleStandIn';
import { goTo, manuscriptOf, openFromList, whenSaved } from '../sermonDesk';
import { confirmRestore, FIRST_RELEASE, LONG, pickBackup, press, says, storeKey, unfold } from './backupSteps';

const SENTENCE = '닫기 직전에 쓴 문장';

async function writeSermon({ page }: OpenedApp) {
  await goTo(page, '직접 작성');
  await manuscriptOf(page).click();
  await page.keyboard.insertText(SENTENCE);
}

async function readOnlySermon({ page }: OpenedApp) {
  await page.keyboard.press('Escape');
  await openFromList(page, '');
  // 은혜 is the sermon in `FIRST_RELEASE`, so finding none shows that nothing of that restore is
  // left in the list.
  expect(await page.locator('.hv-entry__open', { hasText: '은혜' }).count()).toBe(0);
  await expect.poll(() => manuscriptOf(page).innerText()).toContain(SENTENCE);
}

test.skipIf(lacks('openssl'))(
  'a sentence typed just before closing reaches Google Drive, and from there a new computer',
  async () => {
    const google = await GoogleStandIn.start();
    onTestFinished(() => google.close());
    const onDrive = (form: RegExp) => google.files.filter(({ name }) => form.test(name));
    // Each call gets an empty data folder of its own, so the second computer can know the first
    // one's work only through `google`, which outlives both.
    async function withNewComputer(use: (app: OpenedApp) => Promise<void>) {
      const data = await mkdtemp(join(tmpdir(), 'halvenmoor-drive-'));
      await google.nameClientIn(data);
      const app = await openApp({ data, outside: google.outside, openLink: google.consent });
      try {
        await register(app);
        await signIn(app);
        await openDataPage(app.page);
        await press(app, 'Google 계정 연결');
        await says(app, '이 PC에서 연결을 기억합니다');
        await use(app);
      } finally {
        // The app has to let go of its files before the folder is deleted. The retries cover files
        // that are still held for a moment.
        await app.close();
        await rm(data, { recursive: true, force: true, maxRetries: 5 });
      }
    }

    await withNewComputer(async (app) => {
      await storeKey(app);
      await unfold(app, /^자동 백업/);
      await app.page.getByLabel('Google Drive에 자동 백업').check();
      await app.restart();
      await signIn(app);
      // The key file must be on the Drive before the work goes on, as the second computer has only
      // the password and never stores the key.
      await expect.poll(() => onDrive(/hvkw$/), LONG).toHaveLength(1);
      await writeSermon(app);
      // With one automatic backup so far, for example, a second has to appear. An older one
      // without the sentence does not count.
      const before = onDrive(/-auto-/).length;
      // As the window's own button does: the page is asked first, and the host lets it stay for its backup.
      app.page.on('dialog', (dialog) => dialog.dismiss());
      await app.page.close({ runBeforeUnload: true });
      await expect.poll(() => onDrive(/-auto-/).length, LONG).toBeGreaterThan(before);
    });

    await withNewComputer(async (app) => {
      for (const name of ['불러오기', 'Google Drive에서']) await press(app, name);
      await app.page
        .getByRole('button', { name: /^자동 백업 ·/ })
        .first()
        .click();
      // The account password alone has to open the backup here.
      await app.page.getByLabel('비밀번호 또는 복구 키').fill(ACCOUNT.password);
      await press(app, '열기');
      await confirmRestore(app);
      await readOnlySermon(app);
    });
  },
  600_000,
);

test('a restore that is killed halfway is taken back, the safety copy undoes a whole one, and both outlive the browser', async () => {
  const data = await mkdtemp(join(tmpdir(), 'halvenmoor-killed-'));
  let app = await openApp({ data });
  // Closes whichever app `app` names at the end, as it is replaced further down.
  onTestFinished(async () => {
    await app.close();
    await rm(data, { recursive: true, force: true, maxRetries: 5 });
  });
  const todos = () => app.page.evaluate(() => localStorage.getItem('halvenmoor.mobile.todos'));
  await writeSermon(app);
  await whenSaved(app.page);
  // An empty list marks the state before the restore. `FIRST_RELEASE` brings a to-do, so the value
  // tells which state is in force.
  await app.page.evaluate(() => localStorage.setItem('halvenmoor.mobile.todos', '[]'));
  await storeKey(app);

  // The settings are written after the sermons and before the decks. There the page stands still.
  await pickBackup(app, FIRST_RELEASE);
  // An init script takes effect only from the next page load, so this page still works as usual
  // and the load that does the restore gets the trap.
  await app.context.addInitScript(() => {
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, value) {
      // The value is really written before the page stops, so that there is half a restore to take
      // back.
      setItem.call(this, key, value);
      if (key !== 'halvenmoor.mobile.todos') return;
      console.info('halfway');
      // Blocks the page's only thread, so no later step of the restore can run.
      for (;;);
    };
  });
  const session = await app.context.browser()?.newBrowserCDPSession();
  const browser = (await session?.send('SystemInfo.getProcessInfo'))?.processInfo.find(
    ({ type }) => type === 'browser',
  );
  if (!browser) throw new Error('The browser does not tell its process');
  // Listens before the press, or the message could come and go unheard.
  const halfway = app.page.waitForEvent('console', { ...LONG, predicate: (line) => line.text() === 'halfway' });
  await press(app, '이 백업 불러오기');
  await halfway;
  const closed = app.context.waitForEvent('close');
  // The minus sign sends the signal to the whole process group, so the browser's child processes
  // go too. SIGKILL leaves them no time to tidy up.
  process.kill(-browser.id, 'SIGKILL');
  await closed;
  await app.restart();
  await says(app, '모든 자료를 복원 전 상태로 되돌렸습니다');
  expect(await todos()).toBe('[]');
  await readOnlySermon(app);

  // Read before the next restore, so this is the copy that the killed one saved, from before
  // either restore.
  const [safetyCopy = ''] = await readdir(app.downloads);
  await openDataPage(app.page);
  await pickBackup(app, FIRST_RELEASE);
  await confirmRestore(app);
  // Shows that the restore went through this time, without which the undoing below would prove
  // nothing.
  expect(await todos()).not.toBe('[]');
  await pickBackup(app, join(app.downloads, safetyCopy));
  await confirmRestore(app);
  expect(await todos()).toBe('[]');
  await readOnlySermon(app);

  // It has another address then, under which the browser knows nothing.
  await app.close();
  app = await openApp({ data });
  await readOnlySermon(app);
  expect(await todos()).toBe('[]');
}, 600_000);
