import { buildStoragePage } from '../tests/storagePage';
import type { Speed } from './speed';

/** One search is over in a hundredth of a second, so the times of many launches are added up. */
const LAUNCHES = 21;

export async function speeds(): Promise<Speed[]> {
  const site = await buildStoragePage();
  try {
    const { page, kill } = await site.start();
    const ratio = await page.evaluate(measureSmallWrite);
    await page.evaluate(fillLibrary);
    await kill();

    const searches: { first: number; second: number }[] = [];
    while (searches.length < LAUNCHES) {
      const launch = await site.start();
      searches.push(await launch.page.evaluate(timeSearches));
      await launch.kill();
    }
    const total = (search: 'first' | 'second') => searches.reduce((sum, times) => sum + times[search], 0);
    return [
      { what: 'a small write to a large main database, against storing all of it', ratio, atMost: 0.05 },
      {
        what: 'first library search of a launch, against the second',
        ratio: total('first') / total('second'),
        atMost: 1.5,
      },
    ];
  } finally {
    await site.close();
  }
}

/** Runs in the page; leaves 28 MB in the main database. */
async function measureSmallWrite(): Promise<number> {
  const { storage } = window;
  const time = async (task: () => Promise<unknown>) => {
    const start = performance.now();
    await task();
    return performance.now() - start;
  };
  const middle = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

  await storage.ensureSqliteStorageReady();
  const filler = 'x'.repeat(100_000);
  await storage.bookDb.change((db) => {
    for (let i = 0; i < 280; i++) db.run('INSERT INTO app_meta (key, value) VALUES (?, ?)', [`filler ${i}`, filler]);
  });
  const writes: number[] = [];
  const images: number[] = [];
  for (let round = 0; round < 9; round++) {
    images.push(await time(() => storage.bookDb.flush()));
    writes.push(await time(() => storage.sqliteSetAppMeta('bench', `${round}`)));
  }
  return middle(writes) / middle(images);
}

/** Runs in the page: twenty books of a hundred pages, and one scan without any text. */
async function fillLibrary(): Promise<void> {
  const { storage } = window;
  const body = '태초에 하나님이 천지를 창조하시니라. In the beginning God created the heaven and the earth. '.repeat(
    20,
  );
  const pages = Array.from({ length: 100 }, (_, i) => ({ pageNumber: i + 1, body: `${body} ${i}` }));
  for (let i = 0; i < 20; i++) await storage.sqliteDocumentLibrarySaveDoc({ id: `book ${i}`, title: `${i}` }, pages);
  await storage.sqliteDocumentLibrarySaveDoc({ id: 'scan' }, [{ pageNumber: 1, body: '' }]);
  await storage.flushBrowserSqlite();
}

/** Runs in the page. */
async function timeSearches(): Promise<{ first: number; second: number }> {
  const { storage } = window;
  await storage.ensureDeferredSqliteMaintenanceReady();
  const search = async () => {
    const start = performance.now();
    await storage.sqliteDocumentLibrarySearch({}, '천지');
    return performance.now() - start;
  };
  return { first: await search(), second: await search() };
}
