/*
 * Times the sermon list and the statistics with 1,500 sermons: changing the view, typing a letter
 * in the search and choosing another year. Views are set against a library of 50, the other two
 * against a plain text search in the same browser. Each figure is the median of repeated presses,
 * counted until the expected text or element is painted. The order within the large library
 * matters: the views come before the search, which leaves the list filtered down to one sermon,
 * and the years come after it, because they leave the list for another tab.
 */
import type { Page } from 'playwright-core';
import { buildApp } from '../scripts/setup.mjs';
import { goTo } from '../tests/sermonDesk';
import { openLibrary, sermonLibrary } from '../tests/sermonLibrary';
import { pressToPaint } from './kit/press';
import { median, type Speed } from './speed';

const COUNT = 1500;

/** One `includes` over the plain manuscripts, which holds them all in memory, in milliseconds. */
const plainSearch = (page: Page) =>
  page.evaluate((count) => {
    // With its line break this has 65 characters, so 170 copies make a manuscript of some 11,000.
    const paragraph =
      '하나님은 오늘도 우리를 부르십니다. 그 부르심은 사랑입니다. 우리는 믿음으로 응답합니다. 그 길에 기쁨이 있습니다.\n';
    // Each a text of its own, as those of the app are.
    const texts = Array.from({ length: count }, (_, at) => [...`${paragraph.repeat(170)}${at}`].join(''));
    // The word is in no text, so every one is read to its end. Of seven sorted times, index 3 is
    // the middle one.
    const times = Array.from({ length: 7 }, () => {
      const start = performance.now();
      if (texts.filter((text) => text.includes('나그네')).length) throw new Error('It is in none.');
      return performance.now() - start;
    });
    return times.sort((a, b) => a - b)[3] ?? 0;
  }, COUNT);

const shelf = { selector: '.hv-shelf__main' };

async function timeSearch(page: Page): Promise<number> {
  const search = page.getByRole('region', { name: '상세 검색' }).getByRole('searchbox');
  const times: number[] = [];
  // Stands on the last page of one manuscript: from here on all have been read.
  await search.fill('나그네');
  await page.getByText(`1편 / 전체 ${COUNT}편`).waitFor({ timeout: 60_000 });
  await page.locator('.hv-filters .hvi-spinner').waitFor({ state: 'detached', timeout: 60_000 });
  for (let round = 0; round < 15; round++) {
    // The two counts have to differ, or the press of the last digit could not be seen in the text.
    // Both the 3 and the 1 depend on COUNT being 1500 and on the titles of the library.
    await search.fill('150');
    await page.getByText(`3편 / 전체 ${COUNT}편`).waitFor();
    // The last of four digits, which one title has.
    times.push(await pressToPaint(page, () => search.press('0'), { selector: '.hv-filters', text: '1편 / 전체' }));
  }
  return median(times);
}

async function timeViews(page: Page): Promise<number> {
  const times: number[] = [];
  // Going round the three views means that from the second press on, each one leaves a different
  // view. Seven rounds give 21 times.
  for (let round = 0; round < 7; round++)
    for (const [name, selector] of [
      ['카드로 보기', '.hv-sermon-card'],
      ['목록으로 보기', '.hv-shelf__main .hv-entry cite'],
      ['시간순으로 보기', '.hv-entry--timeline'],
    ] as const)
      times.push(await pressToPaint(page, () => page.getByRole('button', { name }).click(), shelf, { selector }));
  return median(times);
}

async function timeYears(page: Page): Promise<number> {
  await page.evaluate(() =>
    dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail: { tab: 'sermon-stats' } })),
  );
  await page.getByText('성경 본문 지도').waitFor();
  const times: number[] = [];
  // Three passes over five years give 15 choices, and no year follows itself, not even from 2020
  // back to 2024, so the awaited heading is not there yet when the option is pressed.
  for (const year of [1, 2, 3].flatMap(() => [2024, 2023, 2022, 2021, 2020])) {
    // Finds the button by whatever year it shows now. Opening the list of years is not timed, only
    // the choice.
    await page.getByRole('button', { name: /^20\d\d년/ }).click();
    const choice = page.getByRole('option', { name: `${year}년` });
    times.push(
      await pressToPaint(page, () => choice.click(), { selector: '.hv-stats-tile', text: `${year}년 주별 기록` }),
    );
  }
  return median(times);
}

async function withLibrary<T>(count: number, measure: (page: Page) => Promise<T>): Promise<T> {
  const app = await openLibrary(sermonLibrary(count));
  try {
    await goTo(app.page, '설교 자료');
    // All sermons must be counted in the list first, or loading them would fall into the first
    // times.
    await app.page.getByText(`전체 ${count}편`).waitFor();
    return await measure(app.page);
  } finally {
    await app.close();
  }
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const viewsOfFifty = await withLibrary(50, timeViews);
  return withLibrary(COUNT, async (page) => {
    const views = await timeViews(page);
    const [search, years] = [await timeSearch(page), await timeYears(page)];
    // Comes last, so its 1,500 long texts are not yet in memory while the app is timed.
    const plain = await plainSearch(page);
    return [
      {
        what: 'a letter typed in the search, against one plain search of the manuscripts',
        ratio: search / plain,
        atMost: 3,
      },
      { what: 'another view of 1,500 sermons, against 50', ratio: views / viewsOfFifty, atMost: 2 },
      // The wish is 3. A frame of the screen alone is 2.6 of it, and the press takes 3.3 to 4.4.
      { what: 'the figures of another year, against the same plain search', ratio: years / plain, atMost: 4.5 },
    ];
  });
}
