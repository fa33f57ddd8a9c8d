import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from './app';

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

const look = () =>
  app.page.evaluate(() => {
    const { lang, className, dataset, style } = document.documentElement;
    return [lang, className.split(' ').includes('dark'), dataset.uiTheme, style.fontSize];
  });

test('language, text size and look change at once, by keyboard too, and stay after a restart', async () => {
  const { page } = app;
  await page.getByRole('button', { name: '설정', exact: true }).click();
  await page.getByRole('radio', { name: '한국어' }).focus();
  await page.keyboard.press('ArrowDown');
  await page.getByRole('heading', { name: 'Display and theme' }).waitFor();
  expect(await page.getByRole('navigation').first().innerText()).not.toMatch(/[가-힣]/);
  await page.getByRole('radio', { name: 'Very large' }).check();
  await page.getByRole('radio', { name: 'Dark' }).check();
  await page.getByRole('radio', { name: 'Quiet workspace' }).check();
  const chosen = ['en', true, 'quiet', '125%'];
  expect(await look()).toEqual(chosen);

  await app.restart();
  await app.page.getByRole('button', { name: 'Settings', exact: true }).waitFor();
  expect(await look()).toEqual(chosen);
  expect(app.errors).toEqual([]);
});
