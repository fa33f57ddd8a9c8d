import type { Page } from 'playwright-core';
import { buildApp } from '../scripts/setup.mjs';
import { buildComputer, whenWorkIsThere } from '../tests/workCopy/computer';
import { whenPainted } from './kit/press';
import { median, type Speed, timesLonger } from './speed';

/** Runs in the page: sermons of 33 KB each, stored and in the host's copy. */
async function addSermons(count: number): Promise<void> {
  const { storage } = window;
  await storage.ensureDeferredSqliteMaintenanceReady();
  const insert = "INSERT INTO sermons (id, content, created_at, updated_at) VALUES (?, hex(randomblob(16500)), '', '')";
  await storage.withBrowserDomainDb('sermons', 'readwrite', (db) => {
    for (let i = 0; i < count; i++) db.run(insert, [`sermon ${i}`]);
  });
  await storage.closeMobileDomainDatabases();
  await storage.completeWorkCopy();
  await storage.ensureMobileDomainDatabases();
}

/** Runs in the page: the milliseconds until a changed sermon is reported as saved. */
async function saveSermon(): Promise<number> {
  const { storage } = window;
  const sermon = await storage.readBrowserRecordSnapshot('sermons', 'sermons', 'sermon 5');
  const content = `${Date.now()} ${sermon?.row.content}`;
  const write = {
    sql: 'UPDATE sermons SET content = ?, updated_at = ? WHERE id = ?',
    params: [content, Date.now(), 'sermon 5'],
  };
  const start = performance.now();
  if (
    !(await storage.updateBrowserRecordSnapshot('sermons', 'sermons', 'sermon 5', sermon?.revision ?? '', () => write))
  )
    throw new Error('The sermon was not saved');
  return performance.now() - start;
}

/** Runs in the page: the whole file, written on the page's own thread into a store of its own. */
async function writeWholeImage(): Promise<number> {
  const bytes = await window.storage.exportAppDbBytes('sermons');
  const opening = indexedDB.open('bench');
  opening.onupgradeneeded = () => opening.result.createObjectStore('files');
  await new Promise((resolve) => opening.addEventListener('success', resolve));
  const start = performance.now();
  const transaction = opening.result.transaction('files', 'readwrite', { durability: 'strict' });
  transaction.objectStore('files').put(bytes, 'image');
  await new Promise((resolve) => transaction.addEventListener('complete', resolve));
  return performance.now() - start;
}

async function longestStandstill(page: Page): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    const seen = { last: performance.now(), longest: 0 };
    setInterval(() => {
      seen.longest = Math.max(seen.longest, performance.now() - seen.last);
      seen.last = performance.now();
    }, 4);
    return seen;
  });
  for (let i = 0; i < 30; i++) {
    await page.evaluate(saveSermon);
    await page.waitForTimeout(2000);
  }
  return watch.evaluate(({ longest }) => longest);
}

type Computer = Awaited<ReturnType<typeof buildComputer>>;

async function startWithSermons(computer: Computer, count: number) {
  const data = await computer.newDataFolder();
  const running = await computer.start(data);
  await whenWorkIsThere(running.page);
  await running.page.evaluate(addSermons, count);
  const saves: number[] = [];
  while (saves.length < 101) saves.push(await running.page.evaluate(saveSermon));
  return { ...running, data, save: median(saves) };
}

async function timeStart(computer: Computer, data: string): Promise<number> {
  const { page, quit } = await computer.start(data, { shows: 'app' });
  const time = await page.evaluate(whenPainted, [{ selector: '.hv-home button' }]);
  await quit();
  return time;
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const computer = await buildComputer();
  try {
    const few = await startWithSermons(computer, 10);
    await few.quit();
    const many = await startWithSermons(computer, 1500);
    const standstill = await longestStandstill(many.page);
    const images: number[] = [];
    while (images.length < 5) images.push(await many.page.evaluate(writeWholeImage));
    await many.page.evaluate(() => window.storage.completeWorkCopy());
    await many.quit();
    const start = await timesLonger(
      7,
      () => timeStart(computer, many.data),
      async () => timeStart(computer, await computer.newDataFolder()),
    );
    return [
      { what: 'saving one sermon among 1,500, against one among 10', ratio: many.save / few.save, atMost: 2 },
      {
        what: 'longest standstill in a minute of such saves, against writing the whole image',
        ratio: standstill / median(images),
        atMost: 0.1,
      },
      { what: 'start until home takes a press with those sermons, against a new profile', ratio: start, atMost: 1.2 },
    ];
  } finally {
    await computer.close();
  }
}
