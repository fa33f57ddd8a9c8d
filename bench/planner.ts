import type { AppPages } from '../host/server/appFiles';
import { SEARCH_PAUSE_MS } from '../src/planner/ideas/store/ideaQueries';
import { type OpenedApp, openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { pressToPaint, whenPainted } from './kit/press';
import type { Stock } from './plannerPage/page';
import { median, type Speed, timesLonger } from './speed';

const ROUNDS = 3;
const HOME = { selector: '.hv-home button' };
const FIGURES = { selector: '.hv-home[aria-busy="false"]' };

async function toPreparingPage({ page, origin }: OpenedApp): Promise<void> {
  await page.goto(`${origin}/prepare/index.html`);
  await page.waitForFunction(() => window.planner);
}

/** The very first start also makes the stores, which no row is about. */
async function startedApp(pages: AppPages): Promise<OpenedApp> {
  const app = await openApp({ pages, atHome: true });
  await app.page.locator(HOME.selector).first().waitFor({ state: 'attached', timeout: 120_000 });
  return app;
}

async function appWith(pages: AppPages, stock: Stock): Promise<OpenedApp> {
  const app = await startedApp(pages);
  await toPreparingPage(app);
  await app.page.evaluate((stock) => window.planner.fill(stock), stock);
  return app;
}

async function timeStart({ page, origin }: OpenedApp) {
  await page.goto(origin, { waitUntil: 'commit' });
  const [drawn = 0, counted = 0] = await Promise.all(
    [HOME, FIGURES].map((sight) => page.evaluate(whenPainted, [sight])),
  );
  return { drawn, figures: counted - drawn };
}

async function timeLists(app: OpenedApp): Promise<number> {
  await toPreparingPage(app);
  return app.page.evaluate(() => window.planner.readBothLists());
}

async function open({ page }: OpenedApp, name: RegExp): Promise<void> {
  await page.locator('.hv-rail').getByRole('button', { name: '홈', exact: true }).click();
  await page.locator('.hv-feature-map').getByRole('button', { name }).click();
}

async function timeTurn({ page }: OpenedApp): Promise<number> {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await press('오늘');
  return pressToPaint(
    page,
    () => press('다음'),
    { selector: '.hv-bar', text: '설교 19' },
    { selector: '.hv-bar', text: '심방 19' },
  );
}

async function timeSearch({ page }: OpenedApp): Promise<number> {
  const field = page.getByRole('searchbox', { name: '제목, 내용, 태그 검색' });
  // Opening the bank is no part of the search.
  await page.locator('.hv-idea-library li').first().waitFor();
  await field.fill('메모 77번');
  await page.locator('.hv-idea-library li', { hasNotText: '77번' }).first().waitFor({ state: 'detached' });
  const found = { selector: '.hv-idea-library b', text: '메모 770번' };
  // The pause is the same on both sides, and would hide a slow search.
  return (await pressToPaint(page, () => field.press('Backspace'), found)) - SEARCH_PAUSE_MS;
}

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('bench/plannerPage', async (pages) => {
    const full = await appWith(pages, { sermons: 1500, events: 2000, notes: 1000, photos: 60 });
    const small = await appWith(pages, { sermons: 30, events: 30, notes: 1000, photos: 0 });
    const empty = await startedApp(pages);
    async function againstSmall(screen: RegExp, time: (app: OpenedApp) => Promise<number>) {
      for (const app of [full, small]) await open(app, screen);
      return timesLonger(
        ROUNDS,
        () => time(full),
        () => time(small),
      );
    }
    try {
      // One start serves both rows, and leaves the app at home for the others.
      const rounds = [];
      for (let round = 0; round < ROUNDS; round++)
        rounds.push({ bare: await timeStart(empty), lists: await timeLists(full), ...(await timeStart(full)) });
      const start = median(rounds.map(({ drawn }) => drawn)) / median(rounds.map(({ bare }) => bare.drawn));
      const figures = median(rounds.map((round) => round.figures)) / median(rounds.map(({ lists }) => lists));
      await timeStart(small);
      return [
        { what: 'until home takes a press with 1,500 sermons, against no data', ratio: start, atMost: 1.2 },
        { what: 'from then until its figures stand, against reading both sermon lists', ratio: figures, atMost: 1.5 },
        {
          what: 'turn to a month with 60 entries, against only these stored',
          ratio: await againstSmall(/^일정 관리/, timeTurn),
          atMost: 2,
        },
        {
          what: 'search 1,000 notes with 60 photos, against none',
          ratio: await againstSmall(/아이디어/, timeSearch),
          atMost: 1.5,
        },
      ];
    } finally {
      await Promise.all([full.close(), small.close(), empty.close()]);
    }
  });
