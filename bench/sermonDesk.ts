/*
 * Measures writing in the sermon editor: opening a long manuscript, typing into it, and the pauses
 * in which the page stands still. A test page fills the storage first, then the same host serves
 * the real app on that data. This happens twice, with ten sermons and with 1,500, and the small
 * library gives the yardstick for the standstill. The other two yardsticks are a plain showing of
 * the same sermon and a bare editable element. The app is built before either run, because both
 * serve what the build left.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { builtPages } from '../host/server/appFiles';
import { buildApp } from '../scripts/setup.mjs';
import { openApp } from '../tests/app';
import { goTo, manuscriptOf, openFromList, typeKorean } from '../tests/sermonDesk';
import { buildSermonPage } from '../tests/sermonPage/build';
import { pressToPaint } from './kit/press';
import { median, millisecondsOf, type Speed, timesLonger } from './speed';

const PARAGRAPH =
  '<p>하나님은 오늘도 우리를 부르십니다. 그 부르심은 <b>은혜</b>입니다. 우리는 믿음으로 응답합니다. 그 길에 소망이 있습니다.</p>';

/** Stores so many sermons, and last one of 60,000 characters with three photos. Gives the time to read and show that plainly. */
const fill = (page: Page, count: number) =>
  page.evaluate(
    async ([paragraph, sermons]) => {
      const { storage, api } = window.sermonPage;
      await storage.dbRun(
        'sermons',
        `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ?1)
         INSERT INTO sermons (id, title, content, created_at, updated_at, extra_json) SELECT 's' || i, '설교 ' || i, ?2, ?3, ?3, '{}' FROM n`,
        [sermons, paragraph.repeat(150), '2020-01-01T00:00:00.000Z'],
      );
      // Random pixels hardly compress, so the JPEG stays as large as that of a real photo or
      // larger.
      const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 600 });
      canvas.getContext('2d')?.putImageData(
        new ImageData(
          new Uint8ClampedArray(800 * 600 * 4).map(() => Math.random() * 256),
          800,
        ),
        0,
        0,
      );
      const photo = `<p><img src="${canvas.toDataURL('image/jpeg')}"></p>`;
      // Three photos and 900 paragraphs of 64 characters make 57,600 characters. The last word is
      // there to be clicked on in the bare copy, which puts the cursor near the end.
      await api.saveSermon({
        id: 'long',
        title: '긴 설교',
        content: `${(photo + paragraph.repeat(300)).repeat(3)}<p>끝말</p>`,
      });
      const times: number[] = [];
      for (const round of [0, 1, 2]) {
        const start = performance.now();
        document.body.innerHTML = `<div style="width:690px" data-round="${round}">${(await api.getSermon('long')).data.content}</div>`;
        // A timer set inside the frame callback fires after that frame, so layout and painting are
        // counted too.
        await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
        times.push(performance.now() - start);
      }
      return times;
    },
    [PARAGRAPH, count] as const,
  );

/** In a quarter of a minute of typing with pauses that are long enough for an auto-save. */
async function longestStandstill(page: Page): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    // While the page is busy no timer fires, so the widest gap between two ticks is the longest
    // standstill. If work blocks the page for 120 ms, the next tick finds a gap of at least that.
    // Both new values are worked out before either is written, so longest still sees the former
    // last.
    const seen = { longest: 0, last: performance.now() };
    setInterval(
      () =>
        Object.assign(seen, {
          longest: Math.max(seen.longest, performance.now() - seen.last),
          last: performance.now(),
        }),
      4,
    );
    // The handle keeps this very object alive in the page, so the later evaluate reads what the
    // timer has written meanwhile.
    return seen;
  });
  // Four pauses of three seconds make twelve seconds, and the typing comes on top.
  for (let round = 0; round < 4; round++) {
    await typeKorean(page, '은혜로 삽니다 ');
    await page.waitForTimeout(3000);
  }
  return watch.evaluate(({ longest }) => longest);
}

async function withSermons<T>(count: number, measure: (page: Page, plainOpening: number) => Promise<T>): Promise<T> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const pages = await buildSermonPage(folder);
  const app = await openApp({ pages });
  try {
    await app.page.waitForFunction(() => window.sermonPage);
    // Has to be done before the pages are exchanged, as only the test page offers
    // window.sermonPage. The restart then drops what fill put into the document, while the stored
    // sermons stay.
    const plainOpening = median(await fill(app.page, count));
    // The real app starts on what was filled in.
    Object.assign(pages, builtPages(['dist', 'public']));
    await app.restart();
    await openFromList(app.page, '긴 설교');
    return await measure(app.page, plainOpening);
  } finally {
    await app.close();
    await rm(folder, { recursive: true, force: true });
  }
}

async function typingAgainstBare(page: Page): Promise<number> {
  // A page of the same browser context with the same HTML at the width that the plain showing has,
  // so the difference lies in what the editor does for each key.
  const bare = await page.context().newPage();
  await bare.setContent(
    `<div contenteditable style="width:690px;height:700px;overflow:auto">${await manuscriptOf(page).innerHTML()}</div>`,
  );
  await bare.getByText('끝말').click();
  // Twelve syllables for either side. The text stays in, so both manuscripts grow alike from round
  // to round.
  const typing = (into: Page) => () => millisecondsOf(() => typeKorean(into, '하나님의은혜로살아갑니다'));
  return timesLonger(5, typing(page), typing(bare)).finally(() => bare.close());
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  // Runs to its end, with its app closed, before the large library opens.
  const standstillWithTen = await withSermons(10, longestStandstill);
  return withSermons(1500, async (page, plainOpening) => {
    const openings: number[] = [];
    for (let round = 0; round < 3; round++) {
      await goTo(page, '설교 자료');
      const row = page.locator('.hv-entry__open', { hasText: '긴 설교' });
      // The pointer is already on the row when the clock starts, so the time is that of the click
      // and what follows.
      await row.hover();
      openings.push(await pressToPaint(page, () => row.click(), { selector: '.ProseMirror-focused' }));
    }
    // Types into the manuscript that the last of the three openings left focused.
    const standstill = await longestStandstill(page);
    return [
      {
        what: 'a syllable typed into 60,000 characters, against a bare editable element',
        ratio: await typingAgainstBare(page),
        atMost: 4,
      },
      {
        what: 'the longest standstill while typing with 1,500 sermons, against ten',
        ratio: standstill / standstillWithTen,
        atMost: 2,
      },
      {
        what: 'open 60,000 characters from the list, against reading and showing them plainly',
        ratio: median(openings) / plainOpening,
        // Much of it is the layout of the editor, which a cursor needs at once.
        atMost: 3.5,
      },
    ];
  });
}
