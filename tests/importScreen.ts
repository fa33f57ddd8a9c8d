import type { Page } from 'playwright-core';

export async function openImportScreen(page: Page): Promise<void> {
  await page.getByRole('main').first().waitFor();
  await page.evaluate(async () => {
    while (!document.querySelector('.hv-import')) {
      window.dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail: { tab: 'bible-import' } }));
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
  });
}

/** Drags files or folders from the disk onto the card of a method, as the system would. */
export async function dropOnMethod(page: Page, method: number, ...files: string[]): Promise<void> {
  const head = page.getByRole('button', { name: new RegExp(`^(방법|Method) ${method}`) });
  // At the upper edge the bar of the frame would take the drop.
  await head.evaluate((element) => {
    element.scrollIntoView({ block: 'center' });
  });
  await head.scrollIntoViewIfNeeded();
  const { x = 0, y = 0 } = (await head.boundingBox()) ?? {};
  const browser = await page.context().newCDPSession(page);
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const)
    await browser.send('Input.dispatchDragEvent', {
      type,
      x: x + 40,
      y: y + 20,
      data: { items: [], files, dragOperationsMask: 1 },
    });
  await browser.detach();
}

export const approval = (page: Page) => ({
  approve: page.getByRole('checkbox', { name: /^(이 자료를 넣겠습니다|I want to add)/ }),
  convert: page.getByRole('button', { name: /^이 (자료|역본) 넣기$|^Add this (resource|version)$/ }),
});

export async function approveAndConvert(page: Page): Promise<void> {
  const { approve, convert } = approval(page);
  await approve.check();
  await convert.click();
}
