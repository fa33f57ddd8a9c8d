import { randomBytes, randomUUID } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { openApp } from '../tests/app';
import { openDataPage, typeNasLogin } from '../tests/dataPage';
import { startWebDavServer, type WebDavServer } from '../tests/webDavServers';
import { withPreparingPage } from './kit/pages';
import { pressToPaint } from './kit/press';
import { millisecondsOf, type Speed, timesLonger } from './speed';

const ROUNDS = 7;
const SIZE = 32 * 1024 * 1024;

async function treeRatio(page: Page, nas: WebDavServer): Promise<number> {
  await openDataPage(page);
  await typeNasLogin(page, nas);
  async function showTree() {
    const press = () => page.getByRole('button', { name: '폴더 고르기' }).click();
    const time = await pressToPaint(page, press, { selector: '[role="treeitem"]', text: '설교 499' });
    await page.getByRole('button', { name: '취소', exact: true }).click();
    return time;
  }
  return timesLonger(ROUNDS, showTree, () => millisecondsOf(() => nas.rclone('lsd', ':webdav:')));
}

async function uploadRatio(page: Page, nas: WebDavServer): Promise<number> {
  const file = join(nas.folder, '..', 'backup');
  await writeFile(file, randomBytes(SIZE));
  await page.goto(new URL('/prepare/index.html', page.url()).href);
  // The host gives its commands to the app's own page only.
  await page.addScriptTag({ url: '/__kv/host.js' });
  await page.waitForFunction(() => window.timeUpload);
  return timesLonger(
    ROUNDS,
    () =>
      page.evaluate((upload) => window.timeUpload(upload), {
        connection: nas.connection(),
        name: randomUUID(),
        size: SIZE,
      }),
    () => millisecondsOf(() => nas.rclone('copyto', file, `:webdav:${randomUUID()}`)),
  );
}

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('bench/nasPage', async (pages) => {
    const [app, nas] = [await openApp({ pages }), await startWebDavServer('rclone')];
    try {
      for (let n = 0; n < 500; n++) await mkdir(join(nas.folder, `설교 ${n}`));
      return [
        {
          what: 'from the press to a tree of 500 folders, against rclone lsd',
          ratio: await treeRatio(app.page, nas),
          atMost: 2,
        },
        {
          what: '32 MiB from the page to a NAS, against rclone copyto',
          ratio: await uploadRatio(app.page, nas),
          atMost: 4,
        },
      ];
    } finally {
      await Promise.all([app.close(), nas.close()]);
    }
  });
