import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { startHost } from '../../host/host';
import type { AppPages } from '../../host/server/appFiles';
import { quietPort } from '../quietPort';

/** The view of whole decks in the host's own window, on a computer with a projector and no network. */
export async function openOnTwoScreens(pages: AppPages) {
  const [data, port] = await Promise.all([mkdtemp(join(tmpdir(), 'halvenmoor-show-')), quietPort()]);
  const host = await startHost({ data, downloads: join(data, 'downloads'), port: 0, pages });
  const args = [
    '--headless=new',
    '--no-sandbox',
    '--screen-info={1440x900}{1280x720}',
    `--remote-debugging-port=${port}`,
    '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1',
  ];
  const complaint = await host.openWindow({ browser: null, args });
  if (complaint) throw new Error(complaint);
  const context = (await chromium.connectOverCDP(`http://127.0.0.1:${port}`)).contexts()[0]!;
  const page = context.pages()[0]!;
  await page.getByRole('link', { name: 'whole decks' }).click();
  return {
    page,
    context,
    /** Presses a button, and gives the audience window once it shows a slide. */
    async audienceAfter(button: string) {
      const [audience] = await Promise.all([
        context.waitForEvent('page'),
        page.getByRole('button', { name: button, exact: true }).click(),
      ]);
      await audience.locator('[data-part=current]').waitFor();
      return audience;
    },
    async close() {
      await host.close();
      await rm(data, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
