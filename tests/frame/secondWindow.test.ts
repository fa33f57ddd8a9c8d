import { type Browser, chromium, type Page } from 'playwright-core';
import { type PreviewServer, preview } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findBrowser } from '../../host/window/findBrowser';
import { LONGEST_STEP_MS } from '../app';

let server: PreviewServer;
let browser: Browser;
beforeAll(async () => {
  // Any server, such as one of a parish: the desktop host sees to its own windows.
  server = await preview({ logLevel: 'error', preview: { port: 0, host: '127.0.0.1' } });
  browser = await chromium.launch({ executablePath: (await findBrowser()) ?? undefined, args: ['--no-sandbox'] });
});
afterAll(async () => {
  await browser.close();
  await server.close();
});

const closed = (page: Page) => page.close();
const killed = async (page: Page) => {
  const session = await page.context().newCDPSession(page);
  // Never answers: the page's whole process is gone.
  session.send('Page.crash').catch(() => {});
  await page.waitForEvent('crash');
};

test.each([
  ['closed', closed],
  ['killed', killed],
])('a second window says that the app is open elsewhere, and takes over when the first is %s', async (_, end) => {
  const context = await browser.newContext({ locale: 'ko-KR' });
  context.setDefaultTimeout(LONGEST_STEP_MS);
  const openWindow = async (): Promise<Page> => {
    const page = await context.newPage();
    await page.goto(server.resolvedUrls?.local[0] ?? '');
    return page;
  };
  const rail = (page: Page) => page.getByRole('navigation').first();

  const first = await openWindow();
  await rail(first).waitFor();
  const second = await openWindow();
  await second.getByText('이미 다른 창에 열려 있습니다').waitFor();
  expect(await rail(second).count()).toBe(0);
  await end(first);
  await rail(second).waitFor();
  await second.reload();
  await rail(second).waitFor();
  await context.close();
});
