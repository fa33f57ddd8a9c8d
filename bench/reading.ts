/*
 * Times how long a typed passage takes to appear with 2 and with 20 extra Bibles installed. A
 * preparing page first writes copies of the Korean Bible into the app's storage, and the restart
 * after it starts on that data. The same two opened apps serve all three comparisons, so their
 * order matters: the smaller library is switched to four translations only for the last.
 */
import type { AppPages } from '../host/server/appFiles';
import { type OpenedApp, openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { timePassage } from './kit/press';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 15;

/** Runs in the page: copies of the whole Korean Bible. */
async function installBibles(count: number): Promise<void> {
  // Playwright sends this function to the page as source text, so it can use only its argument and
  // what the page itself has, such as window.storage.
  const { storage } = window;
  await storage.initSqliteStorage();
  const file: { books: Record<string, { chapter: number; verses: { verse: number; text: string }[] }[]> } = await (
    await fetch('/bible/krv/bible.json')
  ).json();
  const rows = Object.entries(file.books).flatMap(([book, chapters]) =>
    chapters.flatMap(({ chapter, verses }) => verses.map(({ verse, text }) => ({ book, chapter, verse, text }))),
  );
  for (let index = 1; index <= count; index++) {
    const code = `bible-${index}`;
    // Persisting is put off here, so the flush of each code below and the one at the end must
    // finish before the restart.
    await storage.moduleDbInsertVersesBatch(code, rows, { deferPersist: true });
    await storage.sqliteUpsertResource({
      code,
      title: `Bible ${index}`,
      category: 'bible',
      language_code: 'ko',
      source_provider: storage.USER_IMPORT_PROVIDER,
      install_mode: 'import_only',
    });
    await storage.moduleDbFlushPersist(code);
  }
  await storage.flushBrowserSqlite();
}

async function openWithBibles(pages: AppPages, count: number): Promise<OpenedApp> {
  const app = await openApp({ pages });
  await app.page.goto(`${app.origin}/prepare/index.html`);
  await app.page.waitForFunction(() => window.storage);
  await app.page.evaluate(installBibles, count);
  await app.restart();
  return app;
}

/** Each call reads the next chapter of John. */
function turning(app: OpenedApp): () => Promise<number> {
  // After chapter 21, the last of John, the count goes back to 1, so two calls in a row never ask
  // for the same chapter. Each app has a count of its own.
  let turns = 0;
  return () => timePassage(app.page, `요한복음 ${1 + (turns++ % 21)}`);
}

/** Runs in the page: the least that the two built-in translations cost. */
async function parseFiles(): Promise<number> {
  const start = performance.now();
  const read = async (bible: string) => (await fetch(`/bible/${bible}/bible.json`, { cache: 'no-store' })).json();
  await Promise.all(['krv', 'kjv'].map(read));
  return performance.now() - start;
}

async function measure(pages: AppPages): Promise<Speed[]> {
  const [many, few] = [await openWithBibles(pages, 20), await openWithBibles(pages, 2)];
  try {
    // Only the number from timePassage comes back, so the restart itself is not counted.
    const first = await timesLonger(
      7,
      () => few.restart().then(() => timePassage(few.page, '요한복음 3')),
      () => many.page.evaluate(parseFiles),
    );
    const [readMany, readFew] = [turning(many), turning(few)];
    // Must come before the choice below, which leaves the two apps showing different numbers of
    // translations.
    const installed = await timesLonger(ROUNDS, readMany, readFew);

    await few.page.getByRole('button', { name: '역본 선택' }).click();
    const list = few.page.getByRole('dialog');
    for (const name of ['Bible 1', 'Bible 2']) await list.getByLabel(name).check();
    await list.getByRole('button', { name: '완료' }).click();
    // With a verse of the last added Bible on the page, adding the translations falls outside the
    // timing.
    await few.page.getByRole('region', { name: 'Bible 2' }).locator('[data-verse]').first().waitFor();
    const compared = await timesLonger(ROUNDS, readFew, readMany);
    return [
      { what: 'John 3 typed right after a start, against parsing the two Bibles', ratio: first, atMost: 1.3 },
      { what: 'a typed chapter with 20 Bibles installed, against 2', ratio: installed, atMost: 1.3 },
      { what: 'a typed chapter in four translations, against two', ratio: compared, atMost: 1.3 },
    ];
  } finally {
    await Promise.all([many.close(), few.close()]);
  }
}

export const speeds = (): Promise<Speed[]> => withPreparingPage('tests/storagePage', measure);
