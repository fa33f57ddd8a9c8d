import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { type OpenedApp, openApp } from '../app';
import { approveAndConvert, dropOnMethod, openImportScreen } from '../importScreen';
import { krvVerses, printBook, RUNNING_HEADER } from '../printedBooks';

const SAMPLES = resolve('../shared/samples/office');
const folder = mkdtempSync(join(tmpdir(), 'pdf-books-'));
const verses = krvVerses();
let app: OpenedApp;

const button = (name: string | RegExp) => app.page.getByRole('button', { name, exact: true });
const seen = (text: string | RegExp) => app.page.getByText(text).filter({ visible: true }).first().waitFor();
const goTo = (tab: string) =>
  app.page.evaluate((detail) => window.dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail })), { tab });

async function print(name: string, paragraphs: readonly string[]): Promise<string> {
  writeFileSync(join(folder, name), await printBook(app.context, paragraphs));
  return join(folder, name);
}

/** Searches everything on the device, as the study screen does. */
async function search(word: string): Promise<void> {
  await goTo('bible-research');
  await app.page.getByRole('textbox', { name: '검색어', exact: true }).fill(word);
  await app.page.keyboard.press('Enter');
}

async function findsIn(book: string, word: string): Promise<void> {
  await search(word);
  await app.page.getByRole('button').filter({ hasText: book }).filter({ hasText: word }).first().waitFor();
}

describe.skipIf(lacks('koreanFont'))('one book at a time', () => {
  beforeAll(async () => {
    app = await openApp();
  });
  afterAll(async () => {
    await app?.close();
    rmSync(folder, { recursive: true });
  });

  test('what is corrected in the preview is registered, and the next book is corrected by itself, once', async () => {
    const body = app.page.getByLabel('교정·저장 본문');
    await openImportScreen(app.page);
    await goTo('bible-import');
    await dropOnMethod(app.page, 1, await print('first.pdf', ['갈릴 호수 이야기', ...verses.slice(400, 560)]));
    await app.page.getByLabel('찾을 단어/구문').fill('갈릴');
    await app.page.getByLabel('바꿀 내용').fill('갈릴리');
    await button('일괄 수정 적용').click();
    await seen('1개 페이지에서 1개 항목을 수정했습니다.');
    await app.page.keyboard.press('ArrowRight');
    await seen(/^2 \/ \d$/);
    await body.fill('손으로 고친 겨자씨 비유');
    await app.page.getByLabel('도서 제목').fill('');
    await button('PDF 변환 · 등록하기').click();
    await seen('도서 제목을 입력해 주세요.');
    await app.page.getByLabel('도서 제목').fill('호숫가 핸드북');
    await button('PDF 변환 · 등록하기').click();
    await seen('책을 넣었습니다');

    await dropOnMethod(app.page, 1, await print('second.pdf', ['갈릴 바다와 갈릴리 사람', ...verses.slice(600, 620)]));
    await expect.poll(() => body.inputValue()).toContain('갈릴리 바다와 갈릴리 사람');
    await app.page.getByLabel('도서 제목').fill('바닷가 핸드북');
    await button('PDF 변환 · 등록하기').click();
    await seen('책을 넣었습니다');
    await search('비유 손으로');
    await app.page.getByRole('button').filter({ hasText: '호숫가 핸드북' }).first().waitFor();
    await findsIn('호숫가 핸드북', '겨자씨');
    await findsIn('호숫가 핸드북', '갈릴리');
  }, 300_000);

  test('a trashed book leaves the lists and comes back whole', async () => {
    const book = () => app.page.getByRole('checkbox', { name: '호숫가 핸드북' });
    const manager = () => app.page.locator('.hv-card', { has: app.page.locator('.hv-modules__tools') });
    await goTo('bible-versions');
    await book().check();
    await manager().locator('.hv-modules__tools').getByRole('button', { name: '휴지통', exact: true }).click();
    await app.page.getByRole('alertdialog').getByRole('button', { name: '휴지통' }).click();
    await seen('휴지통으로 옮겼습니다');

    await app.restart();
    await button('백과').click();
    await app.page.getByRole('dialog').getByLabel('바닷가 핸드북').waitFor();
    expect(await app.page.getByRole('dialog').getByLabel('호숫가 핸드북').count()).toBe(0);
    await app.page.keyboard.press('Escape');

    await goTo('bible-versions');
    await manager().getByRole('group').getByRole('button', { name: '휴지통' }).click();
    await book().check();
    await button('되돌리기').first().click();
    await seen('선택한 자료를 되돌렸습니다');
    await findsIn('호숫가 핸드북', '겨자씨');
  }, 300_000);

  test('a PDF also becomes a module with an entry for each page', async () => {
    await openImportScreen(app.page);
    await goTo('bible-import');
    await dropOnMethod(app.page, 2, await print('notes.pdf', ['고벨화는 엔게디의 꽃이다', ...verses.slice(700, 720)]));
    await approveAndConvert(app.page);
    await app.page.locator('.hv-import__row', { hasText: 'notes' }).first().waitFor();
    await findsIn('고벨화', 'Page 1');
  }, 200_000);

  test('what a module leaves out of a PDF is named before it is stored', async () => {
    await openImportScreen(app.page);
    await goTo('bible-import');
    await dropOnMethod(app.page, 2, await print('pages.pdf', verses.slice(700, 1000)));
    await seen(new RegExp(`머리글·바닥글 1줄.*${RUNNING_HEADER}`));
  }, 200_000);

  test.skipIf(!existsSync(SAMPLES))(`documents are saved and found (skipped without ${SAMPLES})`, async () => {
    for (const [name, word] of [
      ['prose.hwp', '툴킷'],
      ['various.docx', 'footnote'],
    ] as const) {
      await goTo('bible-import');
      await dropOnMethod(app.page, 4, join(SAMPLES, name));
      await seen(`${name} · `);
      await button('문서 저장').click();
      await seen(/문서를 저장했습니다/);
      await findsIn(name.replace(/\..*/, ''), word);
    }
    expect(app.errors).toEqual([]);
  });
});
