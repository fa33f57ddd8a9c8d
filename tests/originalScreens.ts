import type { Page } from 'playwright-core';

/** By the palette. */
export async function showScreen(page: Page, name: string): Promise<void> {
  await page.getByRole('banner').waitFor();
  await page.keyboard.press('Control+k');
  await page.getByRole('dialog').getByRole('combobox').fill(name);
  await page.keyboard.press('Enter');
}

/** Opens a passage in the reader and adds a Bible to those that are compared. */
export async function readBeside(page: Page, reference: string, bible: RegExp): Promise<void> {
  const field = page.getByRole('textbox', { name: '본문 입력' });
  await field.fill(reference);
  await field.press('Enter');
  await page.getByRole('button', { name: '역본 선택' }).click();
  await page.getByRole('dialog').getByLabel(bible).check();
  await page.getByRole('button', { name: '완료' }).click();
}
