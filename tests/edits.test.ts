import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenedApp, openApp } from './app';

let app: OpenedApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

async function read(passage: string): Promise<void> {
  const field = app.page.getByRole('textbox', { name: '본문 입력' });
  await field.fill(passage);
  await field.press('Enter');
}

const verse = (num: string) => app.page.getByRole('region', { name: '개역한글' }).locator(`[data-verse="${num}"]`);

test('a corrected verse is marked, survives a restart, and can be put back', async () => {
  await read('요 3:16-17');
  await verse('16').click({ button: 'right' });
  const text = app.page.getByLabel('고친 본문');
  await text.fill((await text.inputValue()).replace('독생자를', '독생 자를'));
  await app.page.getByRole('button', { name: '저장' }).click();
  await verse('16').getByRole('img', { name: '띄어쓰기 고침' }).waitFor();
  expect(await verse('16').innerText()).toContain('독생 자를');

  await app.restart();
  await read('요 3:16-17');
  expect(await verse('16').innerText()).toContain('독생 자를');
  await app.page.getByRole('button', { name: '본문 고치기' }).click();
  await app.page.getByRole('button', { name: '16절 고치기' }).click();
  await app.page.getByRole('button', { name: '원본으로 되돌리기' }).click();
  await app.page.getByRole('dialog').getByRole('button', { name: '닫기' }).last().click();
  await verse('16').getByRole('img').waitFor({ state: 'detached' });
  expect(await verse('16').innerText()).toContain('독생자를');
});
