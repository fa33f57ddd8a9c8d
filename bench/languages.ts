import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { type Browser, type BrowserContext, chromium } from 'playwright-core';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { buildApp } from '../scripts/setup.mjs';
import { goToReader, skipIntroduction } from '../tests/app';
import { pressToPaint, whenPainted } from './kit/press';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 15;
const root = resolve(import.meta.dirname, '..');

/** The browser of a user who has chosen this language before. */
async function profileIn(browser: Browser, language: string): Promise<BrowserContext> {
  const profile = await browser.newContext({ locale: 'en-US', viewport: { width: 1440, height: 900 } });
  await profile.addInitScript(skipIntroduction);
  await profile.addInitScript((mode) => {
    localStorage.setItem('halvenmoor_app_locale', 'en');
    localStorage.setItem('olvex_ui_language_mode', mode);
  }, language);
  return profile;
}

async function timeStart(profile: BrowserContext, address: string): Promise<number> {
  const page = await profile.newPage();
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.evaluate(whenPainted, [{ selector: '.hv-home button' }]);
  await page.close();
  return time;
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const browser = await chromium.launch({ executablePath: (await findBrowser()) ?? undefined });
  const pages = builtPages([join(root, 'public'), join(root, 'dist')]);
  // Each language has a program of its own: one brings its copy of the work back into a browser that lacks it, and reloads.
  const start = (name: string) => startHost({ data: join(folder, name), downloads: folder, port: 0, pages });
  const [inJapanese, app] = [await start('ja'), await start('en')];
  try {
    const [japanese, english] = [await profileIn(browser, 'ja'), await profileIn(browser, 'en')];
    await timeStart(japanese, inJapanese.newAddress());
    await timeStart(english, app.newAddress());
    const starts = await timesLonger(
      ROUNDS,
      () => timeStart(japanese, inJapanese.newAddress()),
      () => timeStart(english, app.newAddress()),
    );

    const page = await english.newPage();
    await page.addInitScript(goToReader);
    await page.goto(app.newAddress());
    await page.getByRole('tab', { name: /^Study/ }).click();
    await page.locator('.research-hub').waitFor();
    await page.getByRole('banner').getByRole('button', { name: 'Settings' }).click();
    const toEnglish = page.getByRole('dialog').getByRole('button', { name: 'English' });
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
      () => pressToPaint(page, () => toEnglish.click(), { selector: '.research-hub', text: 'Search history' }),
    );
    return [
      { what: 'start to the first screen in Japanese, against English', ratio: starts, atMost: 1.1 },
      { what: 'from picking German to its texts on the screen, against English', ratio: pick, atMost: 2 },
    ];
  } finally {
    await Promise.all([browser.close(), inJapanese.close(), app.close()]);
    await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}
