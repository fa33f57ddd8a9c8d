import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';
import { findStrayTexts } from '../strayTexts';

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp({ atHome: true, before: () => localStorage.setItem('halvenmoor_app_locale', 'en') });
});
afterAll(() => app?.close());

/** What would end the walk, or change the language that it looks for. */
const AVOID = '^(한국어|close|cancel|back|home$)|exit|lock now|restart|reload|print|sign out';
const MOST_VISITS = 30;

async function closeDialogs() {
  const { page } = app;
  const leave = page.getByRole('button', { name: 'Close without saving' });
  for (let tries = 0; (await page.getByRole('dialog').count()) && tries < 6; tries++)
    await ((await leave.count()) ? leave.click() : page.keyboard.press('Escape'));
}

async function showScreen(name: string) {
  const { page } = app;
  await closeDialogs();
  await page.keyboard.press('Control+k');
  await page.getByRole('combobox', { name: 'Find a screen' }).fill(name);
  await page.keyboard.press('Enter');
  await page.locator('.hv-palette').waitFor({ state: 'detached' });
}

test('the arrows of the calendar stay beneath the pointer from month to month', async () => {
  const { page } = app;
  await page.getByRole('banner').waitFor();
  await showScreen('Schedule');
  const month = page.getByRole('heading', { name: /^[A-Z][a-z]+ 20\d\d$/ });
  const [name, year] = (await month.innerText()).split(' ');
  const next = (await page.getByRole('button', { name: 'Next', exact: true }).boundingBox())!;
  for (let steps = 0; steps < 12; steps++) await page.mouse.click(next.x + next.width / 2, next.y + next.height / 2);
  await expect.poll(() => month.innerText()).toBe(`${name} ${Number(year) + 1}`);
});

test('an English reader meets no Korean on any screen, and in no dialog that a button opens', async () => {
  const { page } = app;
  await page.getByRole('banner').waitFor();
  await page.keyboard.press('Control+k');
  const names = await page.getByRole('dialog').getByRole('option').locator('.hvi-row__title').allInnerTexts();
  expect(names.length).toBeGreaterThan(15);
  const stray = new Set<string>();
  let presses = 0;
  for (const name of names) {
    let walk: Awaited<ReturnType<typeof findStrayTexts>> = { found: [], pressed: [], isDone: false };
    for (let visit = 0; !walk.isDone && visit < MOST_VISITS; visit++) {
      await showScreen(name);
      walk = await page.evaluate(findStrayTexts, { name, avoid: AVOID, pressed: walk.pressed });
      for (const text of walk.found) stray.add(text);
    }
    presses += walk.pressed.length;
  }
  // Else the screens were not there.
  expect(presses).toBeGreaterThan(300);
  expect([...stray]).toEqual([]);
  expect(app.errors).toEqual([]);
}, 900_000);
