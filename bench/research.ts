/*
 * Times searches through installed Bibles and dictionaries, first on the storage itself and then
 * in the research tab of the app. The first part installs ten copies of two Bibles, writes the
 * same verses to text files and sets the app's search against rg on those files, and the first
 * search after a start against opening the databases. The second part compares an app with six
 * more works to one without them. The parts run in turn, each closing what it opened, so that they
 * do not compete.
 */
import { execFileSync } from 'node:child_process';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { AppPages } from '../host/server/appFiles';
import { type OpenedApp, openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { pressToPaint } from './kit/press';
import { openShelf } from './libraryPage/open';
import { millisecondsOf, type Speed, timesLonger } from './speed';

/**
 * Five Korean copies, then five English ones. Further down, the code at one index is taken to be
 * the copy of the original at the same index.
 */
const TEN = (['krv', 'kjv'] as const).flatMap((code) => [code, code, code, code, code]);

async function inTenBibles(pages: AppPages): Promise<Speed[]> {
  const app = await openApp({ pages });
  try {
    const page = await openShelf(app);
    const codes = await page.evaluate((originals) => window.shelf.installBibles(originals), TEN);
    const files = codes.map((code) => join(app.downloads, '..', `${code}.txt`));
    // One verse a line, because rg counts matching lines.
    for (const [at, file] of files.entries())
      await writeFile(
        file,
        await page.evaluate(
          async (code) => (await window.shelf.versesOf(code)).map(({ text }) => text).join('\n'),
          TEN[at] ?? 'krv',
        ),
      );

    const search = (word: string) =>
      page.evaluate(async (word) => {
        // The clock runs inside the page, so the way between Playwright and the browser is not
        // counted.
        const start = performance.now();
        await window.shelf.scripture.searchInstalledBibleVerses(word);
        return performance.now() - start;
      }, word);
    // Opens the shelf anew before each task and waits for the deferred upkeep of the database, so
    // that neither falls into the time the task reports.
    const afterStart = (task: () => Promise<number>) => async () => {
      await (await openShelf(app)).evaluate(
        async () => void (await window.shelf.storage.ensureDeferredSqliteMaintenanceReady()),
      );
      return task();
    };
    // Reads one chapter from each database in turn, the least that makes all ten open.
    const openAll = () =>
      page.evaluate(async (codes) => {
        const start = performance.now();
        for (const code of codes) await window.shelf.storage.moduleDbGetBibleChapter(code, '창세기', 1);
        return performance.now() - start;
      }, codes);
    const first = await timesLonger(
      3,
      afterStart(() => search('므두셀라')),
      afterStart(openAll),
    );
    const firstHits = await timesLonger(
      3,
      afterStart(() =>
        page.evaluate(async () => {
          const start = performance.now();
          await window.shelf.searchUntilFirstHits('므두셀라');
          return performance.now() - start;
        }),
      ),
      afterStart(openAll),
    );
    // The time of rg includes starting its process. With -m50 it stops after 50 matching lines in
    // each file, and as it exits with an error when nothing matches, which execFileSync throws,
    // the word must occur in at least one file.
    const againstRg = async (word: string) => ({
      what: `"${word}" in ten installed Bibles, first 50 hits, against rg`,
      ratio: await timesLonger(
        9,
        () => search(word),
        () => millisecondsOf(() => execFileSync('rg', ['-m50', word, ...files])),
      ),
      atMost: 1,
    });
    return [
      await againstRg('은혜'),
      await againstRg('므두셀라'),
      await againstRg('Methuselah'),
      { what: 'the first hits after a start, against opening the ten databases', ratio: firstHits, atMost: 1 },
      // The wish is 1.6. All are counted, which takes 1.9 to 2.2 on a quiet machine.
      { what: 'all hits of the first search after a start, against the same', ratio: first, atMost: 2.3 },
    ];
  } finally {
    await app.close();
  }
}

/** Each word is another, so that its hit can be told from the one before. */
function hubSearches({ page }: OpenedApp) {
  // Each call uses up one word, so more rounds than the seven asked for below need more words
  // here. Both apps get a list of their own and so search the same words in the same order.
  const words = ['은혜', '믿음', '소망', '구원', '거룩', '영광', '지혜'];
  return async () => {
    const word = words.shift() ?? '';
    await page.getByRole('tab', { name: /^연구/ }).click();
    const field = page.getByRole('textbox', { name: '검색어', exact: true });
    await field.fill(word);
    // The reader has to be idle and show the new word; the word before it cannot end the
    // measurement early.
    return pressToPaint(page, () => field.press('Enter'), {
      selector: '[aria-busy="false"] .research-reader',
      text: word,
    });
  };
}

async function inTheHub(pages: AppPages): Promise<Speed> {
  const [full, bare] = [await openApp({ pages }), await openApp({ pages })];
  try {
    // Three Bibles and three dictionaries are the six works that the limit below speaks of. They
    // are installed through the shelf page, and the restart then leads back to the app.
    await (await openShelf(full)).evaluate(async () => {
      for (const code of ['easton', 'hitchcock', 'smith']) await window.shelf.installModuleFromRegistry(code);
      await window.shelf.installBibles(['krv', 'krv', 'kjv']);
    });
    await full.restart();
    const ratio = await timesLonger(7, hubSearches(full), hubSearches(bare));
    return {
      what: 'a Korean word in the hub with three more Bibles and three dictionaries, against none',
      ratio,
      // Six more works are looked into: 2.3 to 2.5.
      atMost: 2.6,
    };
  } finally {
    await Promise.all([full.close(), bare.close()]);
  }
}

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('bench/libraryPage', async (pages) => [...(await inTenBibles(pages)), await inTheHub(pages)]);
