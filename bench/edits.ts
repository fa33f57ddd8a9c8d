import type { AppPages } from '../host/server/appFiles';
import { type OpenedApp, openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { pressToPaint, timePassage } from './kit/press';
import { type Speed, timesLonger } from './speed';

async function openPreparing(pages: AppPages): Promise<OpenedApp> {
  const app = await openApp({ pages });
  await app.page.goto(`${app.origin}/prepare/index.html`);
  await app.page.waitForFunction(() => window.edits);
  return app;
}

/** Each call of the result respaces the next verse of John 3, timed from the press on "저장" to its mark. */
async function savingAmong(app: OpenedApp, count: number): Promise<() => Promise<number>> {
  await app.page.evaluate((edited) => window.edits.fill(edited), count);
  await app.restart();
  const { page } = app;
  await timePassage(page, '요한복음 3');
  let verse = 0;
  return async () => {
    const selector = `[data-verse="${++verse}"]`;
    await page.getByRole('region', { name: '개역한글' }).locator(selector).click({ button: 'right' });
    const text = page.getByLabel('고친 본문');
    await text.fill((await text.inputValue()).replace(' ', ''));
    const save = page.getByRole('dialog').getByRole('button', { name: '저장' });
    return pressToPaint(page, () => save.click(), { selector: `${selector} [aria-label="띄어쓰기 고침"]` });
  };
}

async function measure(pages: AppPages): Promise<Speed[]> {
  const [many, few] = [await openPreparing(pages), await openPreparing(pages)];
  try {
    const block = await few.page.evaluate(() => window.edits.longestBlockOfScan());
    const save = await timesLonger(9, await savingAmong(many, 31_102), await savingAmong(few, 100));
    return [
      { what: 'save a verse among 31,102 edited ones, against 100', ratio: save, atMost: 1.5 },
      { what: 'longest block of the page in a spacing scan, against the scan', ratio: block, atMost: 1 / 25 },
    ];
  } finally {
    await Promise.all([many.close(), few.close()]);
  }
}

export const speeds = (): Promise<Speed[]> => withPreparingPage('bench/editsPage', measure);
