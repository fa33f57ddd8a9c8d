import { afterAll, beforeAll, expect, test } from 'vitest';
import { buildStoragePage } from '../storagePage';

let site: Awaited<ReturnType<typeof buildStoragePage>>;
beforeAll(async () => {
  site = await buildStoragePage();
});
afterAll(() => site.close());

const SAVES = ['first', 'second', 'third'];

test('a full disk is told while it lasts, and what was saved meanwhile is stored when there is room again', async () => {
  const before = await site.start();
  await before.page.evaluate(openDatabases);
  await before.kill();

  const { page, kill } = await site.start();
  // Before the first look at the disk: the browser remembers for a while how much room there is.
  const browser = await page.context().newCDPSession(page);
  const origin = new URL(page.url()).origin;
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 });
  const told = () => page.evaluate(() => window.storage.lastingNotices());
  await page.evaluate(openDatabases);
  for (const save of SAVES) {
    await page.evaluate(async (id) => {
      const text = 'x'.repeat(200_000);
      await window.storage.sqliteSetAppMeta(`book ${id}`, text);
      await window.storage.sqliteSaveResearchItem({ type: 'study', title: id, content: text });
    }, save);
    // Long enough for the whole file to be refused too.
    await page.waitForTimeout(1000);
  }
  await expect.poll(told).toEqual(['unstored']);

  await browser.send('Storage.overrideQuotaForOrigin', { origin });
  await expect.poll(told).toEqual([]);
  await kill();

  const next = await site.start();
  await next.page.evaluate(openDatabases);
  const found = await next.page.evaluate(async () => {
    const items = await window.storage.sqliteGetAllResearchItems();
    return { book: await window.storage.sqliteListAppMetaKeys('book '), ai: items.map(({ title }) => title).sort() };
  });
  await next.kill();
  expect(found).toEqual({ book: SAVES.map((save) => `book ${save}`), ai: SAVES });
});

/** Runs in the page. */
async function openDatabases(): Promise<void> {
  await window.storage.ensureBrowserSqliteReady();
  await window.storage.ensureAiSqliteReady();
}
