import { randomBytes } from 'node:crypto';
import { readdirSync, statSync } from 'node:fs';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { buildApp } from '../scripts/setup.mjs';
import { register } from '../tests/ai/appWithModel';
import { openApp } from '../tests/app';
import { press, storeKey } from '../tests/backup/backupSteps';
import { goTo, manuscriptOf, whenSaved } from '../tests/sermonDesk';
import { comeBack, connectNas, openSyncPanel, startSharedService, syncPanel } from '../tests/sync/computers';
import { startWebDavServer } from '../tests/webDavServers';
import { restore, tenYears } from './backup';
import { whenPainted } from './kit/press';
import { median, millisecondsOf, type Speed } from './speed';

const PATIENCE = { timeout: 180_000 };
const MIB = 1024 * 1024;
const STARTS = 7;
/** Long enough for two uploads. */
const TYPING_MS = 40_000;

async function openSermon(page: Page): Promise<void> {
  await page.keyboard.press('Escape');
  await goTo(page, '설교 자료');
  await page.locator('.hv-entry__open').first().click();
  await manuscriptOf(page).press('End');
}

/** From the key until the letter is painted, for the one that took longest. */
async function longestWait(page: Page): Promise<number> {
  await openSermon(page);
  const watch = await page.evaluateHandle(() => {
    const seen = { longest: 0 };
    addEventListener(
      'keydown',
      ({ timeStamp }) =>
        requestAnimationFrame(() =>
          setTimeout(() => {
            seen.longest = Math.max(seen.longest, performance.now() - timeStamp);
          }),
        ),
      true,
    );
    return seen;
  });
  for (const end = Date.now() + TYPING_MS; Date.now() < end; ) await page.keyboard.type('grace ', { delay: 80 });
  await whenSaved(page);
  return watch.evaluate(({ longest }) => longest);
}

async function timeOfStart(page: Page): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < STARTS; round++) {
    await page.reload({ waitUntil: 'commit' });
    times.push(await page.evaluate(whenPainted, [{ selector: '.hv-home button' }]));
    await page.waitForLoadState();
  }
  return median(times);
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const [service, nas] = [await startSharedService(), await startWebDavServer('rclone')];
  const app = await openApp({ service: service.address, atHome: true });
  const bytesOnNas = () =>
    readdirSync(nas.folder, { recursive: true, encoding: 'utf8' })
      .map((path) => statSync(join(nas.folder, path)))
      .reduce((sum, file) => sum + (file.isFile() ? file.size : 0), 0);
  const whenInStep = (version: number) =>
    syncPanel(app)
      .getByText(new RegExp(`동기화됨.*판 ${version}`))
      .waitFor(PATIENCE);
  try {
    await restore(app.page, await tenYears(folder, 0));
    await register(app);
    await storeKey(app);
    await connectNas(app, nas.port);
    const typingWithout = await longestWait(app.page);
    const startWithout = await timeOfStart(app.page);

    await comeBack(app);
    const publishing = await millisecondsOf(async () => {
      await press(app, '기기 맞추기 켜기');
      await whenInStep(1);
    });
    const database = bytesOnNas();
    await mkdir(join(folder, 'pieces'));
    for (let at = 0; at * MIB < database; at++) await writeFile(join(folder, 'pieces', `${at}`), randomBytes(MIB));
    const copying = await millisecondsOf(() => nas.rclone('copy', join(folder, 'pieces'), ':webdav:pieces'));

    const before = bytesOnNas();
    await openSermon(app.page);
    await app.page.keyboard.type('한 문단을 더 씁니다.');
    await whenSaved(app.page);
    await openSyncPanel(app);
    await whenInStep(2);
    const sent = bytesOnNas() - before;

    const typingWith = await longestWait(app.page);
    await openSyncPanel(app);
    await syncPanel(app).getByText('동기화됨').first().waitFor(PATIENCE);
    const startWith = await timeOfStart(app.page);
    return [
      {
        what: 'the first publish of 1,500 sermons, against rclone copying as many bytes',
        ratio: publishing / copying,
        atMost: 5,
      },
      {
        what: 'the bytes sent after one paragraph, against the whole database',
        ratio: sent / database,
        atMost: 0.1,
      },
      {
        what: 'the longest wait for a typed letter with device sync on, against off',
        ratio: typingWith / typingWithout,
        atMost: 1.5,
      },
      {
        what: 'the start until the first screen with device sync on, against off',
        ratio: startWith / startWithout,
        atMost: 1.1,
      },
    ];
  } finally {
    await app.close();
    await nas.close();
    await service.close();
    await rm(folder, { recursive: true });
  }
}
