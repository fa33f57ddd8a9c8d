import { buildStoragePage } from '../tests/storagePage';
import type { Speed } from './speed';

export async function speeds(): Promise<Speed[]> {
  const site = await buildStoragePage();
  try {
    const { page, kill } = await site.start();
    const ratio = await page.evaluate(measureSmallWrite);
    await kill();
    return [{ what: 'a small write to a large main database, against storing all of it', ratio, atMost: 0.05 }];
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
