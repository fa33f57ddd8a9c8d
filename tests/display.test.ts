import type { Locator } from 'playwright-core';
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

test('the guide says where the user is and what comes next, and what was folded stays folded', async () => {
  const { page } = app;
  await page.getByText('책 → 장 → 절을 고르면 본문이 나옵니다.').waitFor();
  // Beside the trail: the text needs the room. It also shows that the style sheets hold their order.
  const top = async (part: Locator) => (await part.boundingBox())?.y ?? Number.NaN;
  const below = (await top(page.getByText('다음에 할 일'))) - (await top(page.getByText('말씀 탐구').last()));
  expect(Math.abs(below)).toBeLessThan(10);
  await page.getByRole('button', { name: '요한복음 3:16' }).click();
  await page.getByText('역본을 바꾸거나').waitFor();
  await page.getByRole('button', { name: '접기', exact: true }).click();
  expect(await page.getByText('본문 읽기·역본 비교').isVisible()).toBe(false);

  const openResources = async () => {
    await app.page.keyboard.press('Control+K');
    await app.page.getByPlaceholder(/화면 이름 검색/).fill('등록된 자료');
    await app.page.keyboard.press('Enter');
  };
  await openResources();
  expect(await page.getByRole('navigation', { name: '현재 위치' }).last().innerText()).toMatch(/홈\s*›\s*성경 자료/);
  await page.getByRole('button', { name: '안내 접기' }).click();

  await app.restart();
  await app.page.getByRole('button', { name: '펼치기', exact: true }).waitFor();
  await openResources();
  await app.page.getByRole('button', { name: '안내 펼치기' }).click();
  await app.page.getByRole('button', { name: /^성경 보기/ }).click();
  await app.page.getByText('책 → 장 → 절을 고르면 본문이 나옵니다.').waitFor();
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

test('the end of a screen stays above the navigation of a phone', async () => {
  const { page } = app;
  await page.getByRole('button', { name: /^(설정|Settings)$/ }).click();
  await page.setViewportSize({ width: 390, height: 600 });
  await page.getByRole('radio').last().check({ timeout: 10_000 });
  expect(await page.getByRole('radio').last().isChecked()).toBe(true);
});
