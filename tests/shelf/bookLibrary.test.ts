import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { openAppWithModel } from '../ai/appWithModel';
import { answerFromPages } from '../ai/models';
import { ScriptedModel } from '../ai/scriptedModel';
import { type OpenedApp, openApp } from '../app';
import { krvVerses, printBook } from '../printedBooks';

const home = mkdtempSync(join(tmpdir(), 'book-library-'));
const file = join(home, '서재/창세기 강해.pdf');
let answered = '';
const model = new ScriptedModel([{ when: '노아', answer: (prompt) => (answered = answerFromPages(prompt)) }]);
let app: OpenedApp;

const openLibrary = ({ page }: OpenedApp) =>
  page.evaluate(async () => {
    while (!document.querySelector('.hv-shelf')) {
      dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail: { tab: 'library' } }));
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
  });

test('a program that was started without the book library shows and answers nothing of it', async () => {
  const plain = await openApp();
  await openLibrary(plain);
  expect(await plain.page.locator('.books, [role=tab]:has-text("책")').count()).toBe(0);
  expect((await fetch(`${plain.origin}/api/books`, { headers: plain.headers })).status).toBe(404);
  await plain.close();
});

describe.skipIf(lacks('koreanFont') || lacks('pdftotext'))('the book library', () => {
  beforeAll(async () => {
    app = await openAppWithModel(model, { books: true });
    mkdirSync(join(home, '서재'));
    writeFileSync(file, await printBook(app.context, krvVerses().slice(0, 300)));
    vi.stubEnv('HOME', home);
  });
  afterAll(async () => {
    await app?.close();
    vi.unstubAllEnvs();
    rmSync(home, { recursive: true });
  });

  test('a connected folder fills the list, and an answer leads to its page', async () => {
    const { page } = app;
    const button = (name: string | RegExp) => page.getByRole('button', { name });
    await openLibrary(app);
    await button('폴더 연결').click();
    await button('내 컴퓨터').click();
    await page.getByRole('dialog').getByTitle(home, { exact: true }).click();
    await page.getByRole('dialog').getByTitle(join(home, '서재'), { exact: true }).click();
    await button('이 폴더 연결').click();
    await page.getByText('책을 다 읽었습니다').first().waitFor();

    await button(/창세기 강해/)
      .first()
      .click();
    await page.getByText('태초에 하나님이 천지를').first().waitFor();
    await page.getByRole('textbox', { name: '이 책에 대해 물어보세요…' }).fill('노아는 무엇을 했나요?');
    await page.keyboard.press('Enter');
    await expect.poll(() => answered).toMatch(/\[Page \d+\]$/);
    const [named = ''] = /\d+(?=\]$)/.exec(answered) ?? [];
    await button(`P.${named}`).click();
    await page.locator('.book-pdf canvas').waitFor();
    await expect.poll(() => page.locator('.book-pdf input').inputValue()).toBe(named);
    expect(model.prompts.at(-1)).toContain('방주');
  }, 180_000);

  test('turned pages are a copy, which nobody gets without the token', async () => {
    const before = readFileSync(file);
    await app.page.getByRole('button', { name: '오른쪽으로 90° 돌리기' }).click();
    await app.page.getByText('쪽을 돌렸습니다').waitFor();
    const address = `${app.origin}/api/pdf-vault/1`;
    const copy = join(home, 'copy.pdf');
    writeFileSync(copy, Buffer.from(await (await fetch(address, { headers: app.headers })).arrayBuffer()));
    expect(execFileSync('pdfinfo', [copy], { encoding: 'utf8' })).toMatch(/Page rot:\s+90/);
    expect(readFileSync(file).equals(before)).toBe(true);
    expect((await fetch(address)).status).toBe(401);
    expect(app.errors).toEqual([]);
  });
});
