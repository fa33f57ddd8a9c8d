import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { type Browser, chromium } from 'playwright-core';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { buildApp } from '../scripts/setup.mjs';
import { goToReader, skipIntroduction } from '../tests/app';
import { pressToPaint, whenPainted } from './kit/press';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 15;
const root = resolve(import.meta.dirname, '..');

/** A window whose user has chosen this language before. */
async function openIn(browser: Browser, language: string) {
  const page = await (await browser.newContext({ locale: 'en-US', viewport: { width: 1440, height: 900 } })).newPage();
  await page.addInitScript(skipIntroduction);
  await page.addInitScript((mode) => {
    localStorage.setItem('halvenmoor_app_locale', 'en');
    localStorage.setItem('olvex_ui_language_mode', mode);
  }, language);
  return page;
}

async function timeStart(browser: Browser, address: string, language: string): Promise<number> {
  const page = await openIn(browser, language);
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.evaluate(whenPainted, [{ selector: '.hv-home button' }]);
  await page.context().close();
  return time;
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const browser = await chromium.launch({ executablePath: (await findBrowser()) ?? undefined });
  const pages = builtPages([join(root, 'public'), join(root, 'dist')]);
  const app = await startHost({ data: folder, downloads: folder, port: 0, pages });
  try {
    const start = await timesLonger(
      ROUNDS,
      () => timeStart(browser, app.newAddress(), 'ja'),
      () => timeStart(browser, app.newAddress(), 'en'),
    );

    const page = await openIn(browser, 'en');
    await page.addInitScript(goToReader);
    await page.goto(app.newAddress());
    await page.getByRole('tab', { name: /^Study/ }).click();
    await page.locator('.research-hub').waitFor();
    await page.getByRole('banner').getByRole('button', { name: 'Settings' }).click();
    const english = page.getByRole('dialog').getByRole('button', { name: 'English' });
    const others = page.getByRole('combobox', { name: /^Other languages/ });
    // Also the first German is an answer to a list that was opened a moment ago.
    await others.focus();
    await page.waitForTimeout(3000);
    const pick = await timesLonger(
      ROUNDS,
      async () => {
        await others.focus();
        return pressToPaint(page, () => page.keyboard.press('d'), { selector: '.research-hub', text: 'Suchverlauf' });
      },
      () => pressToPaint(page, () => english.click(), { selector: '.research-hub', text: 'Search history' }),
    );
    return [
      { what: 'start to the first screen in Japanese, against English', ratio: start, atMost: 1.1 },
      { what: 'from picking German to its texts on the screen, against English', ratio: pick, atMost: 2 },
    ];
  } finally {
    await Promise.all([browser.close(), app.close()]);
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}
