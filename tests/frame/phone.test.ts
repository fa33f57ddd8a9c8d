import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';
import { manuscriptOf, typeKorean } from '../sermonDesk';

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp({ phone: true, width: 390, height: 844 });
});
afterAll(() => app?.close());

/** How much of the window's height shows this text, with no bar over it. */
const shareOf = (text: Locator) =>
  text.evaluate((element) => {
    const middle = element.getBoundingClientRect().x + element.clientWidth / 2;
    const heights = Array.from({ length: innerHeight / 4 }, (_, at) => at * 4 + 2);
    const shown = heights.filter((y) => element.contains(document.elementFromPoint(middle, y)));
    return shown.length / heights.length;
  });

const isUncovered = (field: Locator) =>
  field.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });

const openDesk = async (page: Page) => {
  await page.getByRole('navigation', { name: '주 메뉴' }).getByRole('button', { name: '설교', exact: true }).tap();
  await page.getByRole('main').getByRole('button', { name: '설교', exact: true }).tap();
  await page.getByRole('button', { name: /^직접 작성/ }).tap();
  await manuscriptOf(page).waitFor();
};

test('the text has at least half of a phone held sideways and of a page at 200 %', async () => {
  const { page } = app;
  const search = async () => (await page.getByRole('textbox', { name: '본문 입력' }).boundingBox())?.x;
  const before = await search();
  await page.getByRole('button', { name: '시편 23:1-6' }).tap();
  const scripture = page.locator('.hv-reader').filter({ hasText: '여호와는 나의 목자시니' });
  await scripture.waitFor();
  // The menu that comes with the text doesn't take the place of what the thumb aims at.
  await page.getByRole('button', { name: '본문 도구', exact: true }).waitFor();
  expect(await search()).toBe(before);
  for (const [width = 0, height = 0] of [
    [844, 390],
    [640, 360],
  ]) {
    await page.setViewportSize({ width, height });
    await expect.poll(() => shareOf(scripture)).toBeGreaterThan(0.5);
    // The page moves although the pointer is over the text.
    const top = async () => (await scripture.boundingBox())?.y ?? 0;
    const place = await top();
    await page.mouse.move(width / 2, height / 2);
    await page.mouse.wheel(0, 40);
    await expect.poll(top).toBeLessThan(place);
  }
  await page.setViewportSize({ width: 390, height: 844 });

  await page.getByRole('tab', { name: /^AI 대화방/ }).tap();
  await page.setViewportSize({ width: 568, height: 320 });
  await expect.poll(() => shareOf(page.locator('.hv-chat__area'))).toBeGreaterThanOrEqual(0.5);
  await page.setViewportSize({ width: 390, height: 844 });

  await openDesk(page);
  const lines = Array.from({ length: 30 }, (_, at) => `${at + 1}. 여호와는 나의 목자시니 내게 부족함이 없으리로다`);
  await manuscriptOf(page).tap();
  for (const line of lines) {
    await page.keyboard.insertText(line);
    await page.keyboard.press('Enter');
  }
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(() => shareOf(manuscriptOf(page))).toBeGreaterThan(0.5);
  await page.setViewportSize({ width: 390, height: 844 });
});

test('above the keyboard no bar covers what is being typed, and the bars come back after it', async () => {
  const { page } = app;
  const menu = page.getByRole('navigation', { name: '주 메뉴' });
  const saveBar = page.locator('.hv-paper__foot');
  const lastLine = manuscriptOf(page).getByText('29. 여호와는');
  await lastLine.scrollIntoViewIfNeeded();
  await lastLine.tap();
  // A phone's browser gives the page what the keyboard leaves.
  await page.setViewportSize({ width: 390, height: 460 });
  await menu.waitFor({ state: 'hidden' });
  await saveBar.waitFor({ state: 'hidden' });
  await expect.poll(() => isUncovered(lastLine)).toBe(true);

  await page.setViewportSize({ width: 390, height: 844 });
  await menu.waitFor();
  await saveBar.waitFor();
});

test('behind a tall picture that was pasted the cursor stays in sight', async () => {
  const { page } = app;
  await manuscriptOf(page).getByText('29. 여호와는').tap();
  await manuscriptOf(page).evaluate(async (editor) => {
    const canvas = new OffscreenCanvas(300, 1600);
    canvas.getContext('2d')?.fillRect(0, 0, 300, 1600);
    const clipboardData = new DataTransfer();
    clipboardData.items.add(new File([await canvas.convertToBlob()], 'tall.png', { type: 'image/png' }));
    editor.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  const showsFoot = () =>
    manuscriptOf(page)
      .locator('img[src^="data:"]')
      .evaluate((picture) => {
        const { left, bottom, height } = picture.getBoundingClientRect();
        return height > innerHeight && document.elementFromPoint(left + 9, bottom - 9) === picture;
      });
  await expect.poll(showsFoot).toBe(true);
});

test('a picture that was only tapped stays when a phone types Korean, and goes when it deletes', async () => {
  const { page } = app;
  const picture = manuscriptOf(page).locator('img[src^="data:"]');
  const keyboard = await page.context().newCDPSession(page);
  const pressUnnamed = async (...commands: string[]) => {
    await picture.tap();
    await page.getByRole('button', { name: '원본 크기' }).waitFor();
    const key = { key: 'Unidentified', windowsVirtualKeyCode: 229 };
    await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...key, commands });
  };
  await pressUnnamed();
  await typeKorean(page, '푸른 초장');
  await manuscriptOf(page)
    .locator('p:has(img[src^="data:"]) + p', { hasText: /^푸른 초장$/ })
    .waitFor();
  await pressUnnamed('deleteBackward');
  await picture.waitFor({ state: 'detached' });
  await manuscriptOf(page).getByText('푸른 초장', { exact: true }).waitFor();
});

test('a menu longer than the window stands in it whole, and its last entry can be pressed', async () => {
  const { page } = app;
  await page.setViewportSize({ width: 640, height: 360 });
  await page.locator('.hv-desk-narrow > button').tap();
  const menu = page.getByRole('menu');
  const { y = -1, height = 0 } = (await menu.boundingBox()) ?? {};
  expect([y >= 0, y + height <= 360]).toEqual([true, true]);
  const [first, last] = [menu.getByRole('menuitem').first(), menu.getByRole('menuitem').last()];
  expect(await isUncovered(first)).toBe(true);
  await last.scrollIntoViewIfNeeded();
  await expect.poll(() => isUncovered(last)).toBe(true);
  await page.keyboard.press('Escape');
});
