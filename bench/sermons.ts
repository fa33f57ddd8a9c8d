/*
 * Measures the storage side of sermons without the app's screens: the list after a save, a search,
 * and preparing a manuscript for display. List and search are set against reading and converting
 * all rows, and the manuscript against one a quarter as long. All work and all clocks run inside a
 * test page that offers the app's modules on window.sermonPage. Preparing a manuscript needs
 * nothing stored, so it is timed before the library is filled.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { openApp } from '../tests/app';
import { buildSermonPage } from '../tests/sermonPage/build';
import { type Speed, timesLonger } from './speed';

const PARAGRAPH =
  '하나님은 오늘도 우리를 부르십니다. 그 부르심은 은혜입니다. 우리는 믿음으로 응답합니다. 그 길에 소망이 있습니다.';

/** 1,500 sermons of some 10,000 characters, 100 of them with a picture of 1.5 MB. */
const fill = (page: Page) =>
  page.evaluate(async (paragraph) => {
    const { storage } = window.sermonPage;
    const text = `<p>${paragraph.replace('은혜', '<b>은혜</b>')}</p>`.repeat(150);
    const picture = `<p><img src="data:image/png;base64,${'A'.repeat(1_500_000)}"></p>`;
    // Fifteen statements of 100 sermons each, with ids from s0 to s1499: the round for 14 counts
    // from 1400 to 1499. The ids divisible by 15 get the picture, which makes 100. The paragraph
    // has 64 characters, so 150 of them come to 9,600.
    for (let hundred = 0; hundred < 15; hundred++) {
      await storage.dbRun(
        'sermons',
        `WITH RECURSIVE n(i) AS (SELECT ?1 UNION ALL SELECT i + 1 FROM n WHERE i < ?1 + 99)
         INSERT INTO sermons (id, title, content, created_at, updated_at, extra_json)
         SELECT 's' || i, '설교 ' || i, ?2 || iif(i % 15 = 0, ?3, ''), ?4, ?4, '{"sermon_date":"2020-01-05"}' FROM n`,
        [hundred * 100, text, picture, '2020-01-01T00:00:00.000Z'],
      );
    }
  }, PARAGRAPH);

const time = (page: Page, task: 'read all' | 'list after a save' | 'search') => () =>
  page.evaluate(async (task) => {
    const { api, sermon, storage } = window.sermonPage;
    // Lists once and then changes one title before the clock starts, so the timed list follows
    // exactly one save. Date.now() makes the title a new one, and the revision is read afresh
    // because each update changes the sermon.
    if (task === 'list after a save') {
      await api.getSermons();
      const { revision } = await sermon.getBrowserSermonWithRevision('s1');
      await sermon.updateBrowserSermonWithRevision('s1', revision, { title: `설교 ${Date.now()}` });
    }
    const start = performance.now();
    // The yardstick for both other tasks: every column of every row, pictures included, turned
    // into records.
    if (task === 'read all')
      (await storage.dbQuery('sermons', 'SELECT * FROM sermons')).map((row) => sermon.readSermonRow(row));
    else await (task === 'search' ? api.searchSermons('어디에도 없는 구절') : api.getSermons());
    return performance.now() - start;
  }, task);

/**
 * The 9 is what each paragraph gets on top when its number has three digits: a space, the number,
 * three more characters and two line breaks. With 64 + 9 = 73, a length of 60,000 gives 822
 * paragraphs and 15,000 gives 205. Time in step with the length thus comes to about 4, below the
 * limit of 6.
 */
const timeOpening = (page: Page, length: number) => () =>
  page.evaluate(
    ([paragraph, count]) => {
      const { sermon } = window.sermonPage;
      const content = `[설교전문]\n\n${Array.from({ length: count }, (_, at) => `${paragraph} ${at}번째.`).join('\n\n')}`;
      const start = performance.now();
      for (let round = 0; round < 5; round++) sermon.renderSermonContentHtml(sermon.cleanSermonRecord({ content }));
      return performance.now() - start;
    },
    [PARAGRAPH, Math.round(length / (PARAGRAPH.length + 9))] as const,
  );

export async function speeds(): Promise<Speed[]> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const app = await openApp({ pages: await buildSermonPage(folder) });
  try {
    const { page } = app;
    await page.waitForFunction(() => window.sermonPage);
    const opening = await timesLonger(7, timeOpening(page, 60_000), timeOpening(page, 15_000));
    await fill(page);
    // From here on the tasks need the stored sermons, and the save needs s1 among them. The limit
    // of 0.1 allows the list a tenth of the time for reading everything.
    const list = await timesLonger(3, time(page, 'list after a save'), time(page, 'read all'));
    // The phrase is not in the paragraph that all manuscripts repeat, so no early hit can shorten
    // the search.
    const search = await timesLonger(3, time(page, 'search'), time(page, 'read all'));
    return [
      { what: 'the list of 1,500 after an auto-save, against reading all rows', ratio: list, atMost: 0.1 },
      { what: 'search a phrase in 1,500, against reading all rows', ratio: search, atMost: 1.7 },
      { what: 'open a manuscript of 60,000 characters, against 15,000', ratio: opening, atMost: 6 },
    ];
  } finally {
    await app.close();
    await rm(folder, { recursive: true, force: true });
  }
}
