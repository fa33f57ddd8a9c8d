import type { Page } from 'playwright-core';
import type { OpenedApp } from '../../tests/app';

/** Starts the page of this folder anew in the app's window. */
export async function openShelf({ page, origin }: OpenedApp): Promise<Page> {
  await page.goto(`${origin}/prepare/index.html`);
  await page.waitForFunction(() => window.shelf);
  return page;
}
