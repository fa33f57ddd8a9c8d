import type { AppPages } from '../host/server/appFiles';
import { type OpenedApp, openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { pressToPaint } from './kit/press';
import { openShelf } from './libraryPage/open';
import { type Speed, timesLonger } from './speed';

async function openFilled(pages: AppPages, count: number, withPictures: boolean): Promise<OpenedApp> {
  const app = await openApp({ pages });
  await (await openShelf(app)).evaluate(({ count, withPictures }) => window.shelf.fillLibrary(count, withPictures), {
    count,
    withPictures,
  });
  await app.restart();
  return app;
}

async function timeOpening({ page }: OpenedApp): Promise<number> {
  await page.reload();
  await page.getByRole('textbox', { name: '본문 입력' }).waitFor();
  return pressToPaint(page, () => page.getByRole('button', { name: '자료 보관함' }).first().click(), {
    selector: '.library .hv-entry',
  });
}

let titles = 0;

async function timeSaving({ page }: OpenedApp): Promise<number> {
  const text = `고친 제목 ${++titles}.`;
  await page.locator('.library .hv-entry').first().getByRole('button', { name: '수정' }).click();
  await page.getByRole('textbox', { name: '제목', exact: true }).fill(text);
  const time = await pressToPaint(page, () => page.getByRole('button', { name: '저장', exact: true }).click(), {
    selector: '.library .hv-entry',
    text,
  });
  await page.getByRole('dialog').getByRole('button', { name: '닫기' }).click();
  return time;
}

async function timeLetter({ page }: OpenedApp): Promise<number> {
  const field = page.getByRole('searchbox', { name: '제목이나 내용으로 찾기' });
  await field.fill('기록 7');
  return pressToPaint(page, () => field.press('7'), { selector: '.library .hv-entry:first-child', text: '기록 77' });
}

async function heapOf({ context, page }: OpenedApp): Promise<number> {
  const browser = await context.newCDPSession(page);
  await browser.send('HeapProfiler.collectGarbage');
  return (await browser.send('Runtime.getHeapUsage')).usedSize;
}

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('bench/libraryPage', async (pages) => {
    const [full, plain, small] = [
      await openFilled(pages, 2000, true),
      await openFilled(pages, 2000, false),
      await openFilled(pages, 100, false),
    ];
    const against = (other: OpenedApp, time: (app: OpenedApp) => Promise<number>) =>
      timesLonger(
        3,
        () => time(full),
        () => time(other),
      );
    try {
      await timeOpening(small);
      return [
        {
          what: 'opening a library of 2,000 records and 150 pictures, against none',
          ratio: await against(plain, timeOpening),
          atMost: 1.5,
        },
        {
          what: 'saving a corrected title in it, against no pictures',
          ratio: await against(plain, timeSaving),
          atMost: 1.5,
        },
        { what: 'the heap with it open, against no pictures', ratio: await against(plain, heapOf), atMost: 1.2 },
        {
          what: 'a typed letter until the list has followed, against 100 records',
          ratio: await against(small, timeLetter),
          atMost: 3,
        },
      ];
    } finally {
      await Promise.all([full, plain, small].map((app) => app.close()));
    }
  });
