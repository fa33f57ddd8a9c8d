import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { parseImportWithFallbacks } from '../src/import/pipeline/parseWithFallbacks';
import { flattenBibleBundle, parseBibleTextLines } from '../src/modules/engine';
import { bookCodeFromName } from '../src/scripture/references';
import { openApp } from '../tests/app';
import { approval, dropOnMethod, openImportScreen } from '../tests/importScreen';
import { timePlainInserts } from './installing';
import { withPreparingPage } from './kit/pages';
import { pressToPaint, whenPainted } from './kit/press';
import { median, millisecondsOf, type Speed, timesLonger } from './speed';

const ROUNDS = Number(process.env.BENCH_ROUNDS ?? 3);

/** Runs in the page: another program's database, as base64. */
async function foreignDatabase(rows: (string | number)[][]): Promise<string> {
  const db = await window.modules.storage.openSqlite();
  db.script('CREATE TABLE Bible (Book INT, Chapter INT, Verse INT, Scripture TEXT)');
  db.transaction(() => {
    for (const row of rows) db.run('INSERT INTO Bible VALUES (?, ?, ?, ?)', row);
  });
  const bytes = db.export();
  db.close();
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}

async function wholeBibles(page: Page): Promise<Record<string, string | Buffer>> {
  const verses = flattenBibleBundle(JSON.parse(await readFile('public/resources/bibles/asv.json', 'utf8')));
  const elements = verses.map(
    ({ book, chapter, verse, text }) =>
      `<verse osisID="${bookCodeFromName(book)}.${chapter}.${verse}">${text.replace(/[<&]/g, ' ')}</verse>`,
  );
  const books = [...new Set(verses.map(({ book }) => book))];
  const rows = verses.map(({ book, chapter, verse, text }) => [books.indexOf(book) + 1, chapter, verse, text]);
  return {
    sqlite: Buffer.from(await page.evaluate(foreignDatabase, rows), 'base64'),
    txt: verses.map(({ book, chapter, verse, text }) => `${book} ${chapter}:${verse} ${text}`).join('\n'),
    osis: `<osis>${elements.join('\n')}</osis>`,
  };
}

async function timeImport(page: Page, file: string, standstills: number[]): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    const seen = { longest: 0, last: performance.now(), timer: 0 };
    seen.timer = window.setInterval(() => {
      seen.longest = Math.max(seen.longest, performance.now() - seen.last);
      seen.last = performance.now();
    });
    return seen;
  });
  // The user's own time, between reading the preview and approving it, isn't the program's.
  const dropped = await page.evaluateHandle(() => ({
    at: new Promise<number>((done) => {
      addEventListener('drop', (event) => done(event.timeStamp), { capture: true, once: true });
    }),
  }));
  const [previewed] = await Promise.all([
    page.evaluate(whenPainted, [{ selector: '.hvi-check input:enabled' }]),
    dropOnMethod(page, 2, file),
  ]);
  const { approve, convert } = approval(page);
  await approve.check();
  const converting = await pressToPaint(page, () => convert.click(), {
    selector: '.hv-import',
    text: '넣었습니다',
  });
  const time = previewed - (await dropped.evaluate(({ at }) => at)) + converting;
  standstills.push(
    await watch.evaluate(({ timer, longest }) => {
      clearInterval(timer);
      return longest;
    }),
  );
  await page.getByText('.kvmodule 저장 완료').waitFor();
  return time;
}

/** Runs in the page. */
async function timeStoring(code: string): Promise<number> {
  const bytes = await window.modules.storage.moduleDbExportRawBytes(code);
  if (!bytes) throw new Error(`${code} was not installed`);
  const start = performance.now();
  await window.modules.storage.moduleDbImportRawBytes('stored', 'bible', bytes);
  return performance.now() - start;
}

async function refusingProse(): Promise<Speed> {
  const prose = 'It was a long day and nobody knew what the next one would bring to us\n'.repeat(300_000);
  const buffer = new TextEncoder().encode(prose);
  const ratio = await timesLonger(
    ROUNDS,
    () => millisecondsOf(() => parseImportWithFallbacks({ fileName: 'prose.txt', buffer }).catch(() => {})),
    () => millisecondsOf(() => parseBibleTextLines(new TextDecoder().decode(buffer))),
  );
  return { what: 'refusing 20 MB of prose, against reading it as a plain-text Bible', ratio, atMost: 5 };
}

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('tests/modulesPage', async (pages) => {
    const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-'));
    const app = await openApp({
      pages,
      before: () => localStorage.setItem('halvenmoor.bible-registration-rights-confirmed.v1', 'accepted'),
    });
    const bare = await openApp({ pages });
    try {
      await bare.page.goto(`${bare.origin}/prepare/index.html`);
      await bare.page.waitForFunction(() => window.modules);
      await openImportScreen(app.page);
      const rows: Speed[] = [];
      const standstills: number[] = [];
      for (const [format, text] of Object.entries(await wholeBibles(bare.page))) {
        const importAnother = async () => {
          const file = join(folder, `bible${standstills.length}.${format}`);
          await writeFile(file, text);
          return timeImport(app.page, file, standstills);
        };
        const ratio = await timesLonger(ROUNDS, importAnother, () => bare.page.evaluate(timePlainInserts));
        rows.push({
          what: `a whole Bible (${format}) from the drop to readable, against plain inserts with their index`,
          ratio,
          // Reading the text, a worker with its own engine, and storing 20 MB come to the inserts.
          atMost: format === 'sqlite' ? 5.5 : 10.5,
        });
      }
      await app.page.goto(`${app.origin}/prepare/index.html`);
      await app.page.waitForFunction(() => window.modules);
      const ratio = median(standstills) / (await app.page.evaluate(timeStoring, 'bible0'));
      return [
        ...rows,
        { what: 'longest standstill meanwhile, against storing it once', ratio, atMost: 1.5 },
        await refusingProse(),
      ];
    } finally {
      await app.close();
      await bare.close();
      await rm(folder, { recursive: true });
    }
  });
