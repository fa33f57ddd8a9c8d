import type { AppPages } from '../host/server/appFiles';
import { type OpenedApp, openApp } from '../tests/app';
import { openFromList } from '../tests/sermonDesk';
import { withPreparingPage } from './kit/pages';
import { type Work, workOf } from './kit/work';
import { median, type Speed } from './speed';
import type { Years } from './tenYearsPage/page';

const ROUNDS = 5;
const LONGEST_STANDSTILL_MS = 50;
const NOTHING: Years = { sermons: 0, entries: 0, decks: 0, bibles: 0, books: 0, pictures: 0 };
/** No more than what the presses show: the month to come, and the slides of one sermon. */
const FIRST_DAYS: Years = { ...NOTHING, sermons: 30, entries: 30, decks: 1 };
const TEN_YEARS: Years = { sermons: 1500, entries: 3000, decks: 500, bibles: 10, books: 20, pictures: 300 };

async function appWith(pages: AppPages, years: Years): Promise<OpenedApp> {
  const app = await openApp({ pages, atHome: true });
  const { page, origin } = app;
  const isHome = () => page.locator('.hv-home[aria-busy="false"]').waitFor();
  // The very first start also makes the stores.
  await isHome();
  await page.goto(`${origin}/prepare/index.html`);
  await page.waitForFunction(() => 'fillYears' in window);
  await page.evaluate((years) => window.fillYears(years), years);
  await page.goto(origin);
  await isHome();
  // What was filled is new to the store, which once copies all of it beside whatever is pressed.
  await page.waitForTimeout(15_000);
  return app;
}

const onRail = ({ page }: OpenedApp, name: string) =>
  page.locator('.hv-rail').getByRole('button', { name, exact: true }).first().click();
const openCalendar = ({ page }: OpenedApp) =>
  page
    .locator('.hv-feature-map')
    .getByRole('button', { name: /^일정 관리/ })
    .click();
const named = ({ page }: OpenedApp, name: string) => page.getByRole('button', { name, exact: true });

interface Press {
  name: string;
  /** Goes to where it can be pressed. */
  before(app: OpenedApp): Promise<unknown>;
  press(app: OpenedApp): Promise<unknown>;
}

const PRESSES: readonly Press[] = [
  {
    name: 'home',
    before: (app) => onRail(app, '말씀 탐구'),
    press: (app) => onRail(app, '홈'),
  },
  {
    name: 'the calendar',
    before: (app) => onRail(app, '홈'),
    press: openCalendar,
  },
  {
    name: 'another month',
    async before(app) {
      await onRail(app, '홈');
      await openCalendar(app);
      await named(app, '오늘').click();
    },
    press: (app) => named(app, '다음').click(),
  },
  {
    name: '"보관·불러오기"',
    async before(app) {
      await app.page.keyboard.press('Escape');
      await onRail(app, '홈');
    },
    async press(app) {
      await app.page.getByRole('banner').getByRole('button', { name: '보관·불러오기' }).click();
      await app.page.locator('#backup-group-advanced').waitFor();
    },
  },
  {
    name: 'another slide',
    async before(app) {
      const slide = app.page.locator('.hv-pw-thumb');
      if (!(await slide.first().isVisible())) {
        await app.page.keyboard.press('Escape');
        await openFromList(app.page, '설교 27');
        await onRail(app, 'PPT');
      }
      await slide.nth(3).click();
    },
    press: ({ page }) => page.locator('.hv-pw-thumb').nth(4).click(),
  },
];

async function measure({ before, press }: Press, app: OpenedApp): Promise<Work> {
  await app.page.bringToFront();
  await before(app);
  await app.page.waitForTimeout(1000);
  return workOf(app.page, () => press(app));
}

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('bench/tenYearsPage', async (pages) => {
    const few = await appWith(pages, FIRST_DAYS);
    const full = await appWith(pages, TEN_YEARS);
    try {
      const rows: Speed[] = [];
      for (const press of PRESSES) {
        const work: { few: Work[]; full: Work[] } = { few: [], full: [] };
        // The first time also loads the screen.
        for (let round = 0; round <= ROUNDS; round++)
          for (const [name, app] of Object.entries({ few, full }) as ['few' | 'full', OpenedApp][]) {
            const measured = await measure(press, app);
            if (round) work[name].push(measured);
          }
        const whole = (each: Work[]) => median(each.map((one) => one.whole));
        rows.push(
          {
            what: `${press.name}, after ten years against the first days`,
            ratio: whole(work.full) / whole(work.few),
            atMost: 1.5,
          },
          {
            what: `${press.name}: the longest standstill, in parts of ${LONGEST_STANDSTILL_MS} ms`,
            ratio: median(work.full.map(({ longest }) => longest)) / LONGEST_STANDSTILL_MS,
            atMost: 1,
          },
        );
      }
      return rows;
    } finally {
      await Promise.all([few.close(), full.close()]);
    }
  });
