import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from './app';

/** Runs in the page. */
const inEnglish = () => localStorage.setItem('halvenmoor_app_locale', 'en');

/** A control that the user sees under this name: by its words, which a hint may follow, or by what it is called. */
function control(page: Page, text: string) {
  const name = new RegExp(`^${text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}(?![\\p{L}\\p{N}])`, 'u');
  return page
    .getByRole('button', { name })
    .or(page.getByRole('tab', { name }))
    .or(page.getByRole('menuitem', { name }))
    .or(page.getByRole('switch', { name }))
    .or(page.getByText(text, { exact: true }))
    .filter({ visible: true });
}

/** What the open help says of each question: the controls that lead there. */
async function readPaths(page: Page, tab: string): Promise<{ question: string; path: string[] }[]> {
  await page.getByRole('tab', { name: tab }).click();
  const questions = page.locator('.hv-help__faq');
  const paths = [];
  for (const item of await questions.all()) {
    await item.getByRole('button').first().click();
    const question = await item.locator('b').first().innerText();
    paths.push({ question, path: await item.locator('.hv-help__path .hvi-badge').allInnerTexts() });
  }
  return paths;
}

/** What keeps a user out of one of the six pages, by light and in the dark. */
async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(await readFile(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8'));
  const found: string[] = [];
  for (const tab of await page.getByRole('tab').all()) {
    await tab.click();
    for (const _ of ['as it starts', 'the other way']) {
      await page.evaluate(() => document.documentElement.classList.toggle('dark'));
      const { violations }: AxeResults = await page.evaluate("axe.run('.hv-help')");
      const name = await tab.innerText();
      found.push(...violations.map(({ id, nodes }) => `${name}: ${id} ${nodes[0]?.html}`));
    }
  }
  return found;
}

const LANGUAGES = [
  { locale: 'ko', help: '도움말', questions: '궁금해요' },
  { locale: 'en', help: 'Help', questions: 'FAQ' },
];

test.each(LANGUAGES)('every question of the help leads to the controls that it names ($locale)', async (names) => {
  const app = await openApp({ atHome: true, before: names.locale === 'en' ? inEnglish : undefined });
  try {
    const { page } = app;
    await page.getByRole('button', { name: names.help, exact: true }).first().click();
    expect(await findBarriers(page)).toEqual([]);
    const entries = await readPaths(page, names.questions);
    expect(entries).toHaveLength(25);
    const lost: string[] = [];
    for (const { question, path } of entries) {
      for (const [index, name] of path.entries()) {
        const found = control(page, name).first();
        try {
          await found.waitFor({ timeout: 10_000 });
          if (index < path.length - 1) await found.click({ timeout: 10_000 });
        } catch {
          lost.push(`${question}: ${name}`);
          break;
        }
      }
      // Closes a menu, and the window that it stands in.
      for (let press = 0; press < 2; press++) await page.keyboard.press('Escape');
    }
    expect(lost).toEqual([]);
    expect(app.errors).toEqual([]);
  } finally {
    await app.close();
  }
});
