import type { Page } from 'playwright-core';
import { openApp } from '../tests/app';
import { withPreparingPage } from './kit/pages';
import { median, type Speed, timesLonger } from './speed';

export const speeds = (): Promise<Speed[]> =>
  withPreparingPage('tests/modulesPage', async (pages) => {
    const app = await openApp({
      pages,
      before: () => localStorage.setItem('halvenmoor.bible-registration-rights-confirmed.v1', 'accepted'),
    });
    const bare = await openApp({ pages });
    try {
      // A page of our own has no token for the host, which saves the file.
      await bare.context.setExtraHTTPHeaders(bare.headers);
      await bare.page.goto(`${bare.origin}/prepare/index.html`);
      await bare.page.waitForFunction(() => window.modules);
      await app.page.getByRole('button', { name: '말씀 탐구' }).first().waitFor();
      await app.page.evaluate(() =>
        window.dispatchEvent(new CustomEvent('halvenmoor-guide-nav', { detail: { tab: 'bible-versions' } })),
      );
      const install = await timesLonger(
        5,
        () => timeInstall(app.page),
        () => bare.page.evaluate(timePlainInserts),
      );
      const rounds = await bare.page.evaluate(timeModuleFiles);
      const middle = (name: keyof (typeof rounds)[number]) => median(rounds.map((round) => round[name]));
      return [
        // Beside the inserts: a new worker with its own engine, storing 20 MB, and the lists of Bibles made anew.
        { what: 'ASV from the press to readable, against plain inserts with their index', ratio: install, atMost: 6 },
        {
          what: 'a module of 28 MB into its file, against AES-GCM over its bytes',
          ratio: middle('encode') / middle('encrypt'),
          atMost: 4,
        },
        {
          what: 'the same file opened, against AES-GCM over its bytes',
          ratio: middle('decode') / middle('encrypt'),
          atMost: 4,
        },
        {
          what: 'longest standstill while it is exported and imported, against storing it once',
          ratio: middle('standstill') / middle('store'),
          atMost: 1.7,
        },
      ];
    } finally {
      await app.close();
      await bare.close();
    }
  });

async function timeInstall(page: Page): Promise<number> {
  const row = page.getByRole('listitem').filter({ hasText: 'ASV' });
  const time = await row.getByRole('button', { name: '설치', exact: true }).evaluate(async (button: HTMLElement) => {
    const item = button.closest('li');
    const start = performance.now();
    button.click();
    while (!item?.textContent.includes('설치됨')) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
  await row.getByRole('button', { name: '삭제' }).click();
  await page.getByRole('alertdialog').or(page.getByRole('dialog')).getByRole('button', { name: '삭제' }).click();
  await page.getByText('삭제했습니다').waitFor();
  return time;
}

/** Runs in the page. */
export async function timePlainInserts(): Promise<number> {
  const { storage } = window.modules;
  const books: Record<string, { chapter: number; verses: { verse: number; text: string }[] }[]> = (
    await (await fetch('/resources/bibles/asv.json')).json()
  ).books;
  const db = await storage.openSqlite();
  storage.createModuleTables(db, 'asv', 'bible');
  const start = performance.now();
  db.transaction(() => {
    for (const [book, chapters] of Object.entries(books))
      for (const { chapter, verses } of chapters)
        for (const { verse, text } of verses)
          db.run('INSERT INTO bible_verses VALUES (?, ?, ?, ?)', [book, chapter, verse, text]);
    db.run('INSERT INTO fts_bible_verses SELECT * FROM bible_verses');
  });
  const time = performance.now() - start;
  db.close();
  return time;
}

/** Runs in the page. */
async function timeModuleFiles() {
  const { storage, ...modules } = window.modules;
  const time = async (task: () => unknown) => {
    const start = performance.now();
    await task();
    return performance.now() - start;
  };
  async function longestStandstill(task: () => Promise<unknown>): Promise<number> {
    let [longest, last] = [0, performance.now()];
    const timer = setInterval(() => {
      longest = Math.max(longest, performance.now() - last);
      last = performance.now();
    });
    await task();
    clearInterval(timer);
    return longest;
  }

  const { code, moduleId } = await modules.importPortableModuleFile(await modules.moduleFile({ code: 'large' }));
  const db = await storage.openSqlite(await storage.moduleDbExportRawBytes(code));
  db.script(
    'CREATE TABLE filler AS WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 280) SELECT randomblob(100000) FROM n',
  );
  const bytes = db.export();
  const resource = { code, title: code, category: 'bible', install_mode: 'import_only' } as const;
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt']);
  const rounds = [];
  while (rounds.length < 5) {
    const moduleDbBytes = bytes.slice();
    let fileBytes = new Uint8Array();
    const encrypt = await time(() =>
      crypto.subtle.encrypt({ name: 'AES-GCM', iv: crypto.getRandomValues(new Uint8Array(12)) }, key, bytes),
    );
    const encode = await time(async () => {
      fileBytes = await modules.encodePortableModuleInWorker({ moduleId, resource, report: null, moduleDbBytes });
    });
    const file = new File([fileBytes], 'large.kvmodule');
    const decode = await time(() => modules.decodePortableModuleFile(file));
    const store = await time(() => storage.moduleDbImportRawBytes(code, 'bible', bytes));
    const standstill = await longestStandstill(async () => {
      await modules.savePortableModuleFile(code);
      await modules.importPortableModuleFile(file, { onDuplicate: () => 'overwrite' });
    });
    rounds.push({ encrypt, encode, decode, store, standstill });
  }
  return rounds;
}
