import { buildStoragePage } from '../tests/storagePage';

import { median, type Speed } from './speed';

export async function speeds(): Promise<Speed[]> {
  const site = await buildStoragePage();
  try {
    const launch = async () => {
      const { page, kill } = await site.start();
      const time = await page.evaluate(timeLaunch);
      await kill();
      return time;
    };
    const sevenLaunches = async () => {
      const times: number[] = [];
      while (times.length < 7) times.push(await launch());
      return median(times);
    };
    await launch();
    const withNone = await sevenLaunches();
    const { page, kill } = await site.start();
    const modules = await page.evaluate(measureInPage);
    await kill();
    const ratio = (await sevenLaunches()) / withNone;
    return [...modules, { what: 'launch with ten large modules, against one with none', ratio, atMost: 1.5 }];
  } finally {
    await site.close();
  }
}

/** Runs in the page: opens the stores and asks what the first screens ask of every Bible. */
async function timeLaunch(): Promise<number> {
  const { storage } = window;
  const start = performance.now();
  await storage.ensureSqliteStorageReady();
  for (const code of await storage.moduleDbListInstalled('bible')) {
    await storage.moduleDbGetInstallState(code);
    await storage.moduleDbHasBibleVerses(code);
  }
  return performance.now() - start;
}

/** Runs in the page; leaves ten modules of 28 MB each. */
async function measureInPage(): Promise<Speed[]> {
  const { storage } = window;
  const ROUNDS = 9;
  const FILLER = 'x'.repeat(100_000);

  const middle = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
  async function time(task: () => unknown): Promise<number> {
    const start = performance.now();
    await task();
    return performance.now() - start;
  }
  /** In turns, so that a busy moment of the machine meets both. */
  async function ratio(ours: (round: number) => unknown, least: (round: number) => unknown): Promise<number> {
    const times = { ours: [] as number[], least: [] as number[] };
    for (let round = 0; round < ROUNDS; round++) {
      times.least.push(await time(() => least(round)));
      times.ours.push(await time(() => ours(round)));
    }
    return middle(times.ours) / middle(times.least);
  }

  await storage.ensureSqliteStorageReady();
  const verses = Array.from({ length: 10_000 }, (_, i) => ({
    book: '창세기',
    chapter: 1 + Math.floor(i / 50),
    verse: 1 + (i % 50),
    text: `태초에 하나님이 천지를 창조하시니라 ${i} In the beginning God created the heaven and the earth.`,
  }));
  const versesOf = (round: number) => verses.map((verse) => ({ ...verse, book: `${verse.book} ${round}` }));
  const bare = await storage.openSqlite();
  bare.script('CREATE TABLE verses (book, chapter, verse, text, PRIMARY KEY (book, chapter, verse))');
  await storage.moduleDbPutBundleMeta('verses', { versionName: '', source: '', copyright: '' });
  const insertVerses = await ratio(
    (round) => storage.moduleDbInsertVersesBatch('verses', versesOf(round), { deferPersist: true }),
    (round) =>
      bare.transaction(() => {
        for (const { book, chapter, verse, text } of versesOf(round))
          bare.run('INSERT INTO verses VALUES (?, ?, ?, ?)', [book, chapter, verse, text]);
      }),
  );
  await storage.moduleDbClearAll();

  await storage.moduleDbInsertVersesBatch('large', verses, { deferPersist: true });
  await storage.withModule('large', (db) => {
    db.script('CREATE TABLE filler (text)');
    for (let i = 0; i < 260; i++) db.run('INSERT INTO filler VALUES (?)', [FILLER]);
  });
  const bytes = await storage.moduleDbExportRawBytes('large');
  const firstChapter = await ratio(
    async () => {
      await storage.moduleDbGetBibleChapter('large', '창세기', 3);
      await storage.closeModules();
    },
    () => storage.readImage('large', 'modules'),
  );
  await storage.moduleDbDelete('large');

  for (let i = 0; i < 10; i++) await storage.moduleDbImportRawBytes(`module ${i}`, 'bible', bytes);

  return [
    { what: '10,000 verses into a module, against the bare engine', ratio: insertVerses, atMost: 2 },
    { what: 'first chapter of a large module, against reading its bytes', ratio: firstChapter, atMost: 1.5 },
  ];
}
