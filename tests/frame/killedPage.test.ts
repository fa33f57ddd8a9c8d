import { afterAll, beforeAll, expect, test } from 'vitest';
import { buildStoragePage } from '../storagePage';

let site: Awaited<ReturnType<typeof buildStoragePage>>;
beforeAll(async () => {
  site = await buildStoragePage();
});
afterAll(() => site.close());

const ROUNDS = 20;

test('every save that was reported is there after the page was killed', { timeout: 900_000 }, async () => {
  const reported: string[] = [];
  // On a busy machine a page may be killed before its first save.
  const lacksSaves = () =>
    ['book', 'ai', 'sermon', 'module'].some(
      (store) => reported.filter((save) => save.startsWith(store)).length <= ROUNDS,
    );
  for (let round = 0; round <= ROUNDS || lacksSaves(); round++) {
    const { page, kill } = await site.start();
    const found = await page.evaluate(readAll);
    expect(found.damaged).toEqual([]);
    expect(reported.filter((save) => !found.saves.includes(save))).toEqual([]);
    await page.exposeFunction('report', (save: string) => reported.push(save));
    await page.evaluate(keepSaving, round);
    await new Promise((resolve) => setTimeout(resolve, 100 + Math.random() * 1400));
    await kill();
  }
});

/** Runs in the page: saves in four databases at once and reports each save when its promise resolves. */
async function keepSaving(round: number): Promise<void> {
  const { storage } = window;
  const { report } = window as unknown as { report(save: string): Promise<void> };
  const text = 'x'.repeat(20_000);
  const save = {
    book: (id: string) => storage.sqliteSetAppMeta(id, text),
    ai: (id: string) => storage.sqliteSaveResearchItem({ type: 'study', title: id, content: text }),
    sermon: (id: string) =>
      storage.insertBrowserRecordSnapshot(
        'sermons',
        'sermons',
        id,
        "INSERT INTO sermons (id, content, created_at, updated_at) VALUES (?, ?, '', '')",
        [id, text],
      ),
    module: (id: string) =>
      storage.moduleDbInsertVersesBatch('bible', [{ book: id, chapter: 1, verse: 1, text: 'x'.repeat(5000) }]),
  };
  for (const [store, run] of Object.entries(save))
    void (async () => {
      for (let n = 0; ; n++) {
        const id = `${store} ${round} ${n}`;
        await run(id);
        void report(id);
      }
    })();
}

/** Runs in the page: every save that is there, and the databases that are not sound. */
async function readAll(): Promise<{ saves: string[]; damaged: string[] }> {
  const { storage } = window;
  await storage.ensureBrowserSqliteReady();
  await storage.ensureAiSqliteReady();
  const sermons = await storage.dbQuery<{ id: string }>('sermons', 'SELECT id FROM sermons');
  const items = await storage.sqliteGetAllResearchItems();
  const credits = { versionName: '', source: '', copyright: '' };
  const bible = await storage.moduleDbRebuildBibleBundleFromVerses('bible', credits);

  const files: Record<string, Uint8Array> = {
    book: await storage.bookDb.export(),
    ai: await storage.aiDb.export(),
    sermon: await storage.exportAppDbBytes('sermons'),
  };
  if (bible) files.module = await storage.moduleDbExportRawBytes('bible');
  const damaged: string[] = [];
  for (const [name, bytes] of Object.entries(files)) {
    const db = await storage.openSqlite(bytes);
    if (db.get('PRAGMA integrity_check')?.integrity_check !== 'ok') damaged.push(name);
    db.close();
  }
  return {
    saves: [
      ...(await storage.sqliteListAppMetaKeys('book ')),
      ...items.map(({ title }) => title),
      ...sermons.map(({ id }) => id),
      ...Object.keys(bible?.books ?? {}),
    ],
    damaged,
  };
}
