import type { Locator } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';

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

test('the guide says where the user is and what comes next, and what was folded stays folded', async () => {
  const { page } = app;
  await page.getByText('책 → 장 → 절을 고르면 본문이 나옵니다.').waitFor();
  // Beside the trail: the text needs the room. It also shows that the style sheets hold their order.
  const top = async (part: Locator) => (await part.boundingBox())?.y ?? Number.NaN;
  const below = async () =>
    (await top(page.getByText('다음에 할 일'))) - (await top(page.getByText('말씀 탐구').last()));
  await expect.poll(async () => Math.abs(await below())).toBeLessThan(10);
  await page.getByRole('button', { name: '요한복음 3:16' }).click();
  await page.getByText('역본을 바꾸거나').waitFor();
  await page.getByText('하나님이 세상을 이처럼 사랑하사').filter({ visible: true }).first().waitFor();
  await page.getByRole('button', { name: '접기', exact: true }).click();
  expect(await page.getByText('본문 읽기·역본 비교').isVisible()).toBe(false);

  const openResources = async () => {
    await app.page.keyboard.press('Control+K');
    await app.page.getByPlaceholder(/화면 이름 검색/).fill('등록된 자료');
    await app.page.keyboard.press('Enter');
  };
  await openResources();
  const trail = page.getByRole('navigation', { name: '현재 위치' }).last();
  await expect.poll(() => trail.innerText()).toMatch(/홈\s*›\s*성경 자료/);
  await page.getByRole('button', { name: '안내 접기' }).click();

  await app.restart();
  await app.page.getByRole('button', { name: '펼치기', exact: true }).waitFor();
  await openResources();
  await app.page.getByRole('button', { name: '안내 펼치기' }).click();
  await app.page.getByRole('button', { name: /^성경 보기/ }).click();
  // The reader opens where one read last.
  await app.page.getByText('하나님이 세상을 이처럼 사랑하사').filter({ visible: true }).first().waitFor();
});

test('every choice applies at once, by keyboard too, holds however the user leaves, and stays after a restart', async () => {
  const { page } = app;
  const dialog = page.getByRole('dialog');
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).click();
  const open = () =>
    page
      .getByRole('banner')
      .getByRole('button', { name: /^(설정|Settings)$/ })
      .click();
  const stored = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem('halvenmoor.app_settings.v1') ?? '{}').baptismTerm);

  await open();
  await dialog.getByRole('button', { name: 'English' }).focus();
  await page.keyboard.press('Enter');
  await dialog.getByRole('heading', { name: 'Display and theme' }).waitFor();
  expect(await page.getByRole('navigation').first().innerText()).not.toMatch(/[가-힣]/);
  for (const name of ['Very large', 'Dark', 'Quiet workspace', 'Home greeting']) await press(name);
  const chosen = ['en', true, 'quiet', '125%'];
  expect(await look()).toEqual(chosen);

  // Within the moment in which changes are gathered.
  const waysOut = [
    ['침례 (by immersion)', '침례', () => page.keyboard.press('Escape')],
    ['세례 (baptism)', '세례', () => press('Close')],
    ['침례 (by immersion)', '침례', () => page.mouse.click(5, 5)],
    ['세례 (baptism)', '세례', () => press('Confirm & apply settings')],
  ] as const;
  for (const [choice, term, leave] of waysOut) {
    await press(choice);
    await leave();
    await dialog.waitFor({ state: 'detached' });
    await expect.poll(stored).toBe(term);
    await open();
  }
  await press('침례 (by immersion)');

  await app.restart();
  await app.page.getByRole('banner').getByRole('button', { name: 'Settings', exact: true }).click();
  expect(await look()).toEqual(chosen);
  await app.page.getByRole('dialog').getByText('Home greeting').waitFor();
  const pressed = await app.page.getByRole('dialog').locator('[aria-pressed="true"]').allInnerTexts();
  expect(pressed.map((text) => text.trim())).toEqual([
    'English',
    '침례 (by immersion)',
    'Quiet workspace',
    'Very large',
    '',
  ]);
  expect(app.errors).toEqual([]);
});

test('a full settings store: the user is told that nothing was saved, also when the window is closed at once', async () => {
  const { page } = app;
  await page.evaluate(() => {
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, value) {
      if (key === 'halvenmoor.app_settings.v1') throw new DOMException('full', 'QuotaExceededError');
      setItem.call(this, key, value);
    };
  });
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: '세례 (baptism)' }).click();
  await dialog.getByText('Auto-save failed').waitFor();
  await page.keyboard.press('Escape');
  await page.getByText('Your changed settings could not be saved.').waitFor();
});

test('the end of a screen stays above the navigation of a phone', async () => {
  await app.restart();
  const { page } = app;
  await page.setViewportSize({ width: 390, height: 600 });
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Settings', exact: true }).click();
  await page.getByRole('button', { name: 'Display', exact: true }).click();
  const last = page.getByRole('main').getByRole('button', { name: 'Dark', exact: true });
  await last.click();
  await expect.poll(() => last.getAttribute('aria-pressed')).toBe('false');
});
