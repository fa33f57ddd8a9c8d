import type { Page } from 'playwright-core';
import { withPreparingPage } from '../../bench/kit/pages';
import type { AppPages } from '../../host/server/appFiles';
import type { DeckRecord } from '../../src/deck';
import type { OpenedApp } from '../app';

let preparingPage: string | undefined;

/** The built app, in whose place `prepare` can show a page of ours. */
export const withStudioPages = <Result>(work: (pages: AppPages) => Promise<Result>): Promise<Result> =>
  withPreparingPage('tests/studioPage', (pages) =>
    work({ ...pages, indexHtml: async (...given) => preparingPage ?? pages.indexHtml(...given) }),
  );

/** Works on the app's stores, then starts the app again. */
export async function prepare<Result>({ page }: OpenedApp, work: () => Promise<Result>): Promise<Result> {
  await page.getByRole('main').waitFor();
  const html = await page.evaluate(async () => (await fetch('/prepare/index.html')).text());
  preparingPage = html.replaceAll('"./', '"/prepare/');
  await page.reload();
  preparingPage = undefined;
  await page.waitForFunction(() => 'studioPage' in window);
  const result = await work();
  await page.reload();
  await page.getByRole('main').waitFor();
  return result;
}

export const saveSermons = (page: Page, sermons: readonly Record<string, unknown>[]): Promise<string[]> =>
  page.evaluate(async (list) => {
    const ids = [];
    for (const sermon of list) ids.push(String((await window.studioPage.api.saveSermon(sermon)).data.id));
    return ids;
  }, sermons);

export const goTo = (page: Page, tab: string) =>
  page.evaluate((tab) => window.dispatchEvent(new CustomEvent('halvenmoor-quiet-navigate', { detail: { tab } })), tab);

export async function openStudio(page: Page): Promise<void> {
  await page.locator('.app-tab-panel h1').first().waitFor({ state: 'attached' });
  await goTo(page, 'ppt');
  await page.getByTestId('ppt-stage').waitFor();
}

export const storedDeck = (page: Page, sermonId: string): Promise<DeckRecord> =>
  page.evaluate(
    (key) =>
      new Promise<DeckRecord>((resolve) => {
        const opening = indexedDB.open('halvenmoor-decks');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('records').objectStore('records').get(key);
          reading.onsuccess = () => resolve(JSON.parse(reading.result ?? 'null'));
          opening.result.close();
        };
      }),
    `halvenmoor.pptStudio.slides.v3:${sermonId}`,
  );

export const thumbnail = (page: Page, number: number) => page.locator('.hv-pw-thumb').nth(number - 1);

export async function slideMenu(page: Page, number: number, action: string): Promise<void> {
  await thumbnail(page, number).click({ button: 'right' });
  await page.getByRole('menuitem', { name: action }).click();
}
