import type { Page } from 'playwright-core';
import { buildApp } from '../scripts/setup.mjs';
import { type OpenedApp, openApp } from '../tests/app';
import { openLibrary, sermonLibrary } from '../tests/sermonLibrary';
import { pressToPaint, whenPainted } from './kit/press';
import { median, type Speed, timesLonger } from './speed';

const ROUNDS = 9;

/** Ten Bibles as a user imports them. */
const addModules = (page: Page) =>
  page.evaluate(async () => {
    const { storage } = window.sermonPage;
    const verses = Array.from({ length: 10_000 }, (_, at) => ({
      book: '창세기',
      chapter: 1 + Math.floor(at / 50),
      verse: 1 + (at % 50),
      text: `태초에 하나님이 천지를 창조하시니라 ${at}`,
    }));
    for (let at = 0; at < 10; at++) await storage.moduleDbInsertVersesBatch(`bible${at}`, verses);
  });

async function timeDialog({ page }: OpenedApp, button: string, sight: string): Promise<number> {
  const opener = page.getByRole('banner').getByRole('button', { name: button });
  const time = await pressToPaint(page, () => opener.click(), { selector: '[role="dialog"] .hv-option', text: sight });
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  return time;
}

/** The storage window from its button to its figures; they are counted anew each time. */
async function timeFigures({ page }: OpenedApp): Promise<number> {
  await page.getByRole('banner').getByRole('button', { name: '보관·불러오기' }).click();
  const group = page.locator('#backup-group-advanced');
  await group.waitFor();
  if ((await group.getAttribute('open')) === null) await group.locator('> summary').click();
  const opener = group.getByRole('button', { name: '저장소 보기' });
  const time = await pressToPaint(page, () => opener.click(), { selector: '.hv-storage__figures' });
  while (await page.getByRole('dialog').count()) await page.keyboard.press('Escape');
  return time;
}

async function timeStart(page: Page, answers: boolean): Promise<number> {
  await page.unrouteAll();
  // A service that never answers leaves the request open.
  await page.route('**/v1/**', (route) => (answers ? route.fulfill({ status: 404, json: {} }) : undefined));
  await page.reload({ waitUntil: 'commit' });
  const time = await page.evaluate(whenPainted, [{ selector: '.hv-home button' }]);
  await page.waitForTimeout(500);
  return time;
}

/** From a key in the search of the questions until all of them stand again. */
async function timeKey({ page }: OpenedApp): Promise<number> {
  await page.getByRole('button', { name: '도움말', exact: true }).first().click();
  await page.getByRole('tab', { name: '궁금해요' }).click();
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.getByRole('search').getByRole('textbox').fill('쀍');
    await page.getByText('찾는 질문이 없습니다').waitFor();
    times.push(await pressToPaint(page, () => page.keyboard.press('Backspace'), { selector: '.hv-help__faqs' }));
  }
  return median(times);
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const full = await openLibrary(sermonLibrary(1500), { atHome: true, fill: addModules });
  const few = await openLibrary(sermonLibrary(15), { atHome: true, fill: addModules });
  const empty = await openApp({ atHome: true });
  const inTurns = async (time: (app: OpenedApp) => Promise<number>, least: OpenedApp) => {
    for (const app of [full, least]) await time(app);
    return timesLonger(
      ROUNDS,
      () => time(full),
      () => time(least),
    );
  };
  try {
    const rows = [
      {
        what: 'open the settings with 1,500 sermons and ten Bibles, against none',
        ratio: await inTurns((app) => timeDialog(app, '설정', '밝기'), empty),
        atMost: 1.3,
      },
      {
        what: 'open the backup page with them, against none',
        ratio: await inTurns((app) => timeDialog(app, '보관·불러오기', '고급 설정'), empty),
        atMost: 1.3,
      },
      {
        what: 'the figures of the storage window with 1,500 sermons, against 15',
        ratio: await inTurns(timeFigures, few),
        atMost: 3,
      },
    ];
    const key = await timeKey(empty);
    const start = await timesLonger(
      ROUNDS,
      () => timeStart(empty.page, false),
      () => timeStart(empty.page, true),
    );
    return [
      ...rows,
      { what: 'a key in the search of the help, against one frame', ratio: key / (1000 / 60), atMost: 2 },
      { what: 'start with a service that never answers, against one that does', ratio: start, atMost: 1.1 },
    ];
  } finally {
    await Promise.all([full.close(), few.close(), empty.close()]);
  }
}
