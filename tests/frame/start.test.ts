import { afterEach, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';

let app: OpenedApp;
afterEach(() => app?.close());

async function read(typed: string) {
  const field = app.page.getByRole('textbox', { name: '본문 입력' });
  await field.fill(typed);
  await field.press('Enter');
}

test('a phone in the dark shows both translations verse by verse, with nothing beside the screen', async () => {
  app = await openApp({ width: 390, height: 844 });
  const { page } = app;
  await page.getByRole('button', { name: '더보기' }).click();
  await page.getByRole('button', { name: '설정', exact: true }).click();
  await page.getByRole('button', { name: '화면', exact: true }).click();
  await page.getByRole('button', { name: '어둡게' }).click();

  await app.restart();
  await read('요 3:16');
  await app.page.getByText('하나님이 세상을 이처럼 사랑하사').filter({ visible: true }).waitFor();
  await app.page.getByText('For God so loved the world').filter({ visible: true }).waitFor();
  const { width, light } = await app.page.evaluate(() => ({
    width: document.documentElement.scrollWidth,
    light: Number(/\d+/.exec(getComputedStyle(document.body).backgroundColor)?.[0]),
  }));
  expect(width).toBe(390);
  expect(light).toBeLessThan(60);
  expect(app.errors).toEqual([]);
});

test('keeps the preferred Bible of each language over a restart', async () => {
  app = await openApp();
  const preferred = (name: string) => app.page.getByRole('tab', { name });
  async function openChoice() {
    await read('요 3:16');
    await app.page.getByRole('button', { name: '역본 선택', exact: true }).click();
    await app.page.getByRole('tab', { name: '설교 기본 성경' }).click();
  }
  await openChoice();
  await preferred('한국어 설교용 미지정').click();
  await app.page.getByRole('radio', { name: '개역한글' }).check();
  await preferred('영어 설교용 미지정').click();
  await app.page.getByRole('radio', { name: 'KJV' }).check();

  await app.restart();
  await openChoice();
  await preferred('한국어 설교용 개역한글').waitFor();
  await preferred('영어 설교용 KJV').waitFor();
});

/** Runs in the page, which is left twice: before the host is asked to let it in, and before it hears the answer. */
function leaveWhileAsking(): void {
  const ask = window.fetch;
  window.fetch = async (...call) => {
    const times = Number(sessionStorage.getItem('times left'));
    if (times === 1) await ask(...call);
    if (times === 2) return ask(...call);
    sessionStorage.setItem('times left', String(times + 1));
    location.reload();
    return new Promise(() => {});
  };
}

test('a window that is left during its very first start opens all the same', async () => {
  app = await openApp({ before: leaveWhileAsking });
  await read('요 3:16');
  await app.page.getByText('하나님이 세상을 이처럼 사랑하사').filter({ visible: true }).waitFor();
});

test('the first script stays small, so that the frame is painted at once', async () => {
  app = await openApp();
  const load = async (path: string) => (await fetch(new URL(path, app.origin))).text();
  const page = await load('/');
  async function sizeOf(tags: RegExp): Promise<number> {
    const scripts = [
      ...new Set(
        page
          .match(tags)
          ?.join()
          .match(/\.\/assets\/[^"]+\.js/g),
      ),
    ];
    expect(scripts.length).toBeGreaterThan(0);
    const sizes = await Promise.all(scripts.map(async (path) => (await load(path)).length));
    return sizes.reduce((sum, size) => sum + size);
  }
  // React alone is half of it. Databases, Bibles and services load with the screens that use them.
  expect(await sizeOf(/<(?!link [^>]*data-home)[^>]*>/g)).toBeLessThan(420_000);
  // Home is fetched beside it, and runs later.
  expect(await sizeOf(/<link [^>]*data-home[^>]*>/g)).toBeLessThan(560_000);
});
