import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { build } from 'vite';
import { builtPages } from '../host/server/appFiles';
import { buildApp } from '../scripts/setup.mjs';
import { type OpenedApp, openApp } from '../tests/app';
import { median, type Speed, timesLonger } from './speed';

const ROUNDS = 15;
/** What the app waits for the next choice, and what a screen takes for one picture. */
const SETTLE_MS = 80;
const FRAME_MS = 1000 / 60;

/** Runs in the page: Bibles that have the Gospel of John. */
async function installBibles(count: number): Promise<void> {
  const { storage } = window;
  await storage.initSqliteStorage();
  const file: { books: Record<string, { chapter: number; verses: { verse: number; text: string }[] }[]> } = await (
    await fetch('/bible/krv/bible.json')
  ).json();
  const book = '요한복음';
  const rows = (file.books[book] ?? []).flatMap(({ chapter, verses }) =>
    verses.map(({ verse, text }) => ({ book, chapter, verse, text })),
  );
  for (let index = 1; index <= count; index++) {
    const code = `bible-${index}`;
    await storage.moduleDbInsertVersesBatch(code, rows);
    await storage.sqliteUpsertResource({
      ...{ code, title: `Bible ${index}`, category: 'bible', language_code: 'ko' },
      ...{ source_provider: storage.USER_IMPORT_PROVIDER, install_mode: 'import_only' },
    });
    await storage.moduleDbFlushPersist(code);
  }
  await storage.flushBrowserSqlite();
}

async function openWithBibles(folder: string, count: number): Promise<OpenedApp> {
  const app = await openApp({ pages: builtPages(['public', 'dist', folder]) });
  await app.page.goto(`${app.origin}/storage/index.html`);
  await app.page.waitForFunction(() => window.storage);
  await app.page.evaluate(installBibles, count);
  await app.restart();
  await app.page.getByRole('textbox', { name: '본문 입력' }).waitFor();
  await readChapter(app.page, 1);
  return app;
}

/** Milliseconds until a chapter of John has been painted. */
const readChapter = (page: Page, chapter: number): Promise<number> =>
  page.evaluate(async (reference) => {
    const start = performance.now();
    dispatchEvent(new CustomEvent('halvenmoor-open-bible-passage', { detail: { reference } }));
    const isShown = () =>
      document.querySelector('.hv-reader__ref')?.textContent?.startsWith(`${reference}:`) &&
      document.querySelector('[data-verse]');
    while (!isShown()) await new Promise(requestAnimationFrame);
    // The browser paints after the callbacks of a frame, and takes the next message after that.
    const { port1, port2 } = new MessageChannel();
    await new Promise((painted) => {
      port1.onmessage = painted;
      port2.postMessage(null);
    });
    port1.close();
    return performance.now() - start;
  }, `요한복음 ${chapter}`);

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  await build({
    ...{ root: resolve('tests/storagePage'), configFile: false, logLevel: 'error', base: './' },
    ...{ worker: { format: 'es' }, build: { outDir: join(folder, 'storage'), target: 'es2022' } },
  });
  const [many, few] = [await openWithBibles(folder, 40), await openWithBibles(folder, 2)];
  try {
    const chapters = { many: 1, few: 1 };
    const next = (app: 'many' | 'few') => (chapters[app] = (chapters[app] % 21) + 1);
    const ratio = await timesLonger(
      ROUNDS,
      () => readChapter(many.page, next('many')),
      () => readChapter(few.page, next('few')),
    );

    await few.page.getByRole('button', { name: '역본선택' }).click();
    const list = few.page.getByRole('dialog');
    for (const name of ['Bible 1', 'Bible 2']) await list.getByLabel(name).check();
    await list.getByRole('button', { name: '완료' }).click();
    await few.page.getByRole('region', { name: 'Bible 2' }).locator('[data-verse]').first().waitFor();
    const times: number[] = [];
    while (times.length < ROUNDS) times.push(await readChapter(few.page, next('few')));
    return [
      { what: 'first text of a passage with 40 Bibles installed, against 2', ratio, atMost: 1.5 },
      {
        what: 'frames until a chapter in four translations is painted',
        ratio: (median(times) - SETTLE_MS) / FRAME_MS,
        atMost: 2,
      },
    ];
  } finally {
    await Promise.all([many.close(), few.close()]);
    await rm(folder, { recursive: true, force: true });
  }
}
