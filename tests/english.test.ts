import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from './app';
import { findStrayKorean } from './strayKorean';

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp({
    locale: 'en-US',
    atHome: true,
    before: () => localStorage.setItem('halvenmoor_app_locale', 'en'),
  });
});
afterAll(() => app?.close());

/** What would end the walk, or change the language that it looks for. */
const AVOID = '^(한국어|close|cancel|back)|exit|lock now|restart|reload|print|sign out';
const MOST_VISITS = 6;

async function showScreen(name: string) {
  await app.page.keyboard.press('Escape');
  await app.page.keyboard.press('Control+k');
  await app.page.getByRole('combobox', { name: 'Find a screen' }).fill(name);
  await app.page.keyboard.press('Enter');
}

test('an English reader meets no Korean on any screen, and in no dialog that a button opens', async () => {
  const { page } = app;
  await page.getByRole('banner').waitFor();
  await page.keyboard.press('Control+k');
  const names = await page.getByRole('dialog').getByRole('option').locator('.hvi-row__title').allInnerTexts();
  expect(names.length).toBeGreaterThan(15);
  const stray = new Set<string>();
  for (const name of names) {
    let walk: Awaited<ReturnType<typeof findStrayKorean>> = { found: [], pressed: [], isDone: false };
    for (let visit = 0; !walk.isDone && visit < MOST_VISITS; visit++) {
      await showScreen(name);
      walk = await page.evaluate(findStrayKorean, { name, avoid: AVOID, pressed: walk.pressed });
      for (const text of walk.found) stray.add(text);
    }
  }
  expect([...stray]).toEqual([]);
}, 900_000);
