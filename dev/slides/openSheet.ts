import { type OpenedApp, openApp } from '../../tests/app';
import { buildSheet } from './buildSheet';

/** Builds the contact sheet and opens it, six slides of 320 pixels wide. */
export async function openSheet(): Promise<Pick<OpenedApp, 'page' | 'errors' | 'close'>> {
  const { pages, remove } = await buildSheet();
  const app = await openApp({ pages, width: 1980 });
  await app.page.waitForFunction(() => window.sheet);
  return {
    page: app.page,
    errors: app.errors,
    async close() {
      await app.close();
      await remove();
    },
  };
}
