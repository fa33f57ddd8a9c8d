import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from '../app';

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

const field = () => app.page.getByRole('textbox', { name: '본문 입력' });
const heading = (name: string) => app.page.getByRole('heading', { level: 1, name, exact: true });
const translation = (name: string) => app.page.getByRole('region', { name });

async function type(text: string) {
  await field().fill(text);
  await field().press('Enter');
}

test.each([
  ['요 3:16', '요한복음 3:16', '하나님이 세상을 이처럼 사랑하사', 'For God so loved the world'],
  ['jn 3:16-18', '요한복음 3:16-18', '저를 믿는 자는 심판을 받지', 'is not condemned'],
  ['창 1', '창세기 1:1-31', '그 지으신 모든 것을 보시니', 'the evening and the morning were the sixth day'],
  ['시편 23편', '시편 23:1-6', '여호와는 나의 목자시니', 'The LORD is my shepherd'],
])('reads "%s" in Korean and English side by side', async (typed, reference, korean, english) => {
  await type(typed);
  await heading(reference).waitFor();
  await translation('개역한글').getByText(korean).waitFor();
  await translation('KJV (King James Version)').getByText(english).waitFor();
});

/** Runs in the page: the modules whose databases are stored. */
async function storedModules(): Promise<IDBValidKey[]> {
  const [name, store] = ['korvane_modules_v2', 'module_dbs'];
  if (!(await indexedDB.databases()).some((database) => database.name === name)) return [];
  const answerOf = <T>(request: IDBRequest<T>) =>
    new Promise<T>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    });
  const db = await answerOf(indexedDB.open(name));
  const keys = await answerOf(db.transaction(store).objectStore(store).getAllKeys());
  db.close();
  return keys.filter((key) => !String(key).endsWith(' checksum'));
}

test('reads a Bible from its own copy at the next start', async () => {
  await expect.poll(() => app.page.evaluate(storedModules)).toEqual(['kjv', 'krv']);
  const fetched: string[] = [];
  app.page.on('request', (request) => request.method() === 'GET' && fetched.push(request.url()));
  await app.page.reload();
  // It opens where one read last.
  await heading('시편 23:1-6').waitFor();
  await type('요 3:16');
  await translation('개역한글').getByText('하나님이 세상을 이처럼 사랑하사').waitFor();
  // The Greek of the chapter is read ahead from its own file.
  expect(fetched.filter((address) => /\/bible\/(krv|kjv)\//.test(address))).toEqual([]);
});

test("keeps what it can't read, and says how to write a passage", async () => {
  await type('요한 어디더라');
  await app.page.getByRole('alert').filter({ hasText: '시편 23편' }).waitFor();
  expect(await field().inputValue()).toBe('요한 어디더라');
});

test('a passage over two chapters stands in order, is copied as it is shown, and leads to the next chapter', async () => {
  await type('요 3:35-4:2');
  await heading('요한복음 3:35-4:2').waitFor();
  const korean = translation('개역한글');
  await korean.getByText('예수의 제자를').waitFor();
  const numbers = korean.locator('[data-verse]').evaluateAll((all) => all.map((verse) => verse.dataset.verse));
  expect(await numbers).toEqual(['3:35', '3:36', '4:1', '4:2']);

  await app.context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.page.getByRole('button', { name: '이 역본 본문 복사' }).first().click();
  const copied = () => app.page.evaluate(() => navigator.clipboard.readText());
  await expect.poll(copied).toMatch(/3:35 아버지께서.*3:36 아들을 믿는.*4:1 예수의 제자를.*4:2 /s);

  await app.page.getByRole('button', { name: '내보내기' }).click();
  await app.page.getByRole('menuitem', { name: 'TXT로 저장' }).click();
  const saved = async () => readFile(join(app.downloads, (await readdir(app.downloads))[0] ?? ''), 'utf8');
  await expect.poll(saved).toMatch(/개역한글\s+3:35 아버지께서.*KJV.*4:2 /s);

  await app.page.getByRole('button', { name: '요한복음 5' }).click();
  await heading('요한복음 5:1-47').waitFor();
});

test('a translation by itself has each verse below the one before', async () => {
  await type('요 3:16-18');
  await heading('요한복음 3:16-18').waitFor();
  await app.page.getByRole('button', { name: '한 역본 보기' }).click();
  const verses = translation('개역한글').locator('[data-verse]');
  await verses.nth(2).waitFor();
  const gap = () =>
    verses.evaluateAll(
      ([first, second]) => second!.getBoundingClientRect().top - first!.getBoundingClientRect().bottom,
    );
  await expect.poll(gap).toBeCloseTo(0, 0);
  await app.page.getByRole('button', { name: '역본 비교', exact: true }).click();
});

test('the keys alone lead from the field through the text, and on into the next chapter', async () => {
  const { page } = app;
  const scrolled = () => page.locator('article').evaluate((text) => text.scrollTop);
  // A slow page may still put the new text to its start after the first press.
  const scrollByKey = () =>
    expect
      .poll(async () => {
        await page.keyboard.press('PageDown');
        return scrolled();
      })
      .toBeGreaterThan(100);
  await type('요 3');
  await heading('요한복음 3:1-36').waitFor();
  await translation('개역한글').locator('[data-verse="36"]').waitFor();
  await scrollByKey();

  // The keys scroll smoothly: this one is still on its way when the text changes.
  await page.getByRole('button', { name: '요한복음 4' }).focus();
  await page.locator('article').evaluate((text) => text.scrollTo(0, 0));
  await page.keyboard.press('End');
  await page.keyboard.press('Enter');
  await heading('요한복음 4:1-54').waitFor();
  await translation('개역한글').locator('[data-verse="54"]').waitFor();
  await page.waitForTimeout(500);
  expect(await scrolled()).toBe(0);
  await scrollByKey();

  await page.getByRole('textbox', { name: '본문 입력' }).focus();
  for (let press = 0; press < 12; press++) {
    await page.keyboard.press('Tab');
    expect(await page.locator('.hvi-sr:focus').count(), 'the focus is out of sight').toBe(0);
  }
});

test('a sermon that asks for a passage gets the verses that are shown', async () => {
  await app.page.evaluate(() => {
    addEventListener('halvenmoor-sermon-insert-bible', (event) => {
      document.title = (event as CustomEvent<{ text: string }>).detail.text;
    });
    const detail = { query: '시편 117편', fromSermon: true };
    dispatchEvent(new CustomEvent('halvenmoor-bible-passage', { detail }));
  });
  await heading('시편 117:1-2').waitFor();
  await app.page.getByRole('button', { name: '설교 본문에 삽입' }).click();
  const shown = await translation('개역한글').locator('[data-verse="2"]').innerText();
  const inserted = await app.page.evaluate(() => document.title);
  expect(inserted).toMatch(/^시편 117:1-2 01 너희 모든 나라들아/);
  expect(inserted).toContain(shown.replace(/\s+/g, ' ').trim());
});

test('a phone shows every button above the passage, and keeps the passage at the top while it scrolls', async () => {
  await app.page.setViewportSize({ width: 390, height: 844 });
  await type('시편 119');
  await heading('시편 119:1-176').waitFor();
  for (const name of ['시편', '119편', '1-176절', '역본 선택', '주석 선택', '사전 선택', '백과', '본문 도구']) {
    const box = await app.page.getByRole('button', { name, exact: true }).boundingBox();
    expect(box && box.x >= 0 && box.x + box.width <= 390, name).toBe(true);
  }
  await app.page.getByRole('heading', { name: '100절' }).scrollIntoViewIfNeeded();
  const chapter = app.page.getByRole('button', { name: '119편' });
  await expect.poll(async () => (await chapter.boundingBox())?.y).toBeLessThan(20);
});

test('a tab beyond the edge of a phone comes into sight when a link opens it', async () => {
  await app.page.setViewportSize({ width: 320, height: 844 });
  await app.page.getByRole('button', { name: /배경·구조·적용/ }).click();
  const rightEdge = () =>
    app.page.getByRole('tab', { name: '심층 분석' }).evaluate((tab) => tab.getBoundingClientRect().right);
  await expect.poll(rightEdge).toBeLessThan(320);
});
