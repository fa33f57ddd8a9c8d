/*
 * Drives the sermon desk as a user would, so that tests can open, type, paste, pick a passage and
 * export without knowing the page's markup. The steps build on each other: opening a sermon goes
 * through the navigation, and an export ends in the wait for a saved file. Typing needs an
 * editable element that already has the focus, and the wait for saving looks only at the status at
 * the foot of the paper.
 */
import { existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { OpenedApp } from './app';

export const manuscriptOf = (page: Page) => page.locator('.hv-editor .hv-manuscript');

/**
 * `exact` counts for string names only; a RegExp matches by its own pattern. Hidden twins of a
 * button are passed over, and the first visible one is taken.
 */
export const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).first().click();

export async function goTo(page: Page, place: '설교 작업실' | '설교 자료' | '직접 작성'): Promise<void> {
  await page
    .locator('.hv-rail')
    .getByRole('button', { name: place === '직접 작성' ? '설교 작업실' : place })
    .click();
  // The other two places return right after the click, so the caller waits for what it needs
  // there.
  if (place !== '직접 작성') return;
  await page
    .locator('.hv-start')
    .getByRole('button', { name: /^직접 작성/ })
    .click();
  await manuscriptOf(page).waitFor();
}

export async function openFromList(page: Page, title: string): Promise<void> {
  await goTo(page, '설교 자료');
  await page.locator('.hv-entry__open', { hasText: title }).first().click();
  await manuscriptOf(page).waitFor();
}

export const whenSaved = (page: Page) => page.locator('.hv-paper__foot [data-status=saved]').waitFor();

/** Types as an input method does. With `leavesOpen` the last syllable is still being composed. */
export async function typeKorean(page: Page, text: string, { leavesOpen = false } = {}): Promise<void> {
  // What is opened takes the cursor a moment after it shows.
  await page.locator(':is(input, textarea, [contenteditable]):focus').waitFor();
  // Composition is reached through the DevTools protocol, which Playwright offers only for
  // Chromium.
  const browser = await page.context().newCDPSession(page);
  for (const [at, syllable] of [...text].entries()) {
    // Each Hangul syllable is first composed as ㅇ, then whole, and only the insertText below
    // commits it. With `leavesOpen`, 은혜 commits 은 but leaves 혜 in composition, so the text should
    // end in a syllable.
    if (/[가-힣]/.test(syllable))
      for (const stage of ['ㅇ', syllable])
        await browser.send('Input.imeSetComposition', { text: stage, selectionStart: 1, selectionEnd: 1 });
    if (!leavesOpen || at < text.length - 1) await browser.send('Input.insertText', { text: syllable });
  }
  await browser.detach();
}

export async function pickJohn3(page: Page): Promise<void> {
  await page.locator('.hv-sermons .hv-picker button').first().click();
  const picker = page.getByRole('dialog');
  await picker.getByRole('option', { name: /요한복음/ }).click();
  // The exact match keeps 3 from also finding 13 or 30, which would make the click fail as
  // ambiguous.
  for (const number of ['3', '16', '18'])
    await picker.locator('.hv-picker__numbers button').getByText(number, { exact: true }).click();
  await picker.locator('.btn-primary').click();
}

export const paste = (page: Page, data: Record<string, string>) =>
  manuscriptOf(page).evaluate((editor, entries) => {
    // A DataTransfer cannot be handed over from Node, so the entries travel as plain pairs and are
    // put together in the page. The browser inserts nothing for a scripted event; what appears is
    // the work of the editor's own paste handler.
    const clipboardData = new DataTransfer();
    for (const [type, value] of entries) clipboardData.setData(type, value);
    editor.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, Object.entries(data));

/** A file that the app saves, once it is whole. */
export async function savedFile(downloads: string, isWanted: (name: string) => boolean): Promise<string> {
  // Empty files are passed over because a download can show its name before its content. An
  // earlier file that fits is found too, so repeated exports need names that `isWanted` can tell
  // apart.
  const find = () =>
    existsSync(downloads) &&
    readdirSync(downloads).find((name) => isWanted(name) && statSync(join(downloads, name)).size > 0);
  await expect.poll(find).toBeTruthy();
  return join(downloads, String(find()));
}

/** The open sermon as a file, such as "Word" and ".docx". */
export async function exportedFile({ page, downloads }: OpenedApp, item: string, ending: string): Promise<string> {
  await press(page, '내보내기');
  await page.getByRole('menuitem', { name: item }).click();
  return savedFile(downloads, (name) => name.endsWith(ending));
}
