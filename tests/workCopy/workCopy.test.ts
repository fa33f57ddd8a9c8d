/*
 * Drives real browsers against data folders on disk to show that a user's work survives damage,
 * kills and a second browser, because it lies both in the browser's profile and in a copy under
 * `work`. One folder is filled once and then cloned for most tests, so a test may ruin its own
 * clone freely. A typical test starts a browser on a clone, breaks or changes something, starts
 * again, and compares what the page reads with the work saved at first and with the notices shown.
 * A page can load again while it restores, so such reads are polled and not done once. The last
 * test needs no clone: it saves without pause, kills at random moments and checks what was
 * reported as saved.
 */
import { cp, open, readdir, readFile, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { goTo } from '../sermonDesk';
import { buildComputer, whenWorkIsThere } from './computer';
import { readSomeWork, saveSomeWork } from './someWork';

let computer: Awaited<ReturnType<typeof buildComputer>>;
/** A data folder with some work, and that work. */
let saved: string;
/**
 * What the page itself read back after saving, so later comparisons are with stored values and not
 * with the input of `saveSomeWork`.
 */
let work: Awaited<ReturnType<typeof readSomeWork>>;

// `saved` is filled once for all tests. Quitting at the end, and not killing, lets the browser put
// its stores on disk before the folder is cloned.
beforeAll(async () => {
  computer = await buildComputer();
  saved = await computer.newDataFolder();
  const first = await computer.start(saved);
  await whenWorkIsThere(first.page);
  await first.page.evaluate(saveSomeWork);
  work = await first.page.evaluate(readSomeWork);
  await first.quit();
});
// The host of a test that failed would keep the port from all others.
afterEach(() => computer.killAll());
afterAll(() => computer.close());

/**
 * Each call gives a separate clone, so `saved` stays as it was for the next test. Chromium keeps
 * lock files whose names begin with `Singleton` in a profile; a clone that had them would look
 * like a profile in use.
 */
async function folderWithWork(): Promise<string> {
  const data = await computer.newDataFolder();
  await cp(saved, data, { recursive: true, filter: (path) => !path.includes('Singleton') });
  return data;
}

/**
 * `like` is tested against the full path and not just the name, so a pattern can name a folder
 * too. In the patterns below a bare dot before a file name matches the slash of either kind of
 * system.
 */
async function filesIn(folder: string, like = /./): Promise<string[]> {
  const found = await readdir(folder, { recursive: true, withFileTypes: true });
  return found
    .flatMap((each) => (each.isFile() ? join(each.parentPath, each.name) : []))
    .filter((path) => like.test(path));
}

/** Overwrites 4 KB in the middle of each such file, or from the place that `at` gives for its size. */
const scratch =
  (like: RegExp, at = (size: number) => (size >> 1) - 2048) =>
  async (data: string) => {
    const paths = await filesIn(data, like);
    // A pattern that matched no file would leave the folder whole, and the test would then pass
    // without having damaged anything.
    expect(paths).not.toEqual([]);
    for (const path of paths) {
      // `r+` writes into the file as it is; `w` would empty it first.
      const file = await open(path, 'r+');
      // For 10,000 bytes the default start is 5000 - 2048 = 2952, so bytes 2952 to 7047 are
      // overwritten. For 1000 bytes it would be -1548, which becomes 0, and the file grows to 4096
      // bytes.
      await file.write(Buffer.alloc(4096, 0x55), 0, 4096, Math.max(0, at((await file.stat()).size)));
      await file.close();
    }
  };
/**
 * Leaves `work` beside it untouched, so the copy is then the one source left. The retries are for
 * systems that hold files for a moment after a browser has ended.
 */
const deleteProfile = (data: string) => rm(join(data, 'profile'), { recursive: true, maxRetries: 5 });
/** The browser turns its log into tables when it starts. */
async function startAndQuit(data: string): Promise<void> {
  const { page, quit } = await computer.start(data);
  await whenWorkIsThere(page);
  await quit();
}
const notices = (page: Page) => page.evaluate(() => window.storage.lastingNotices());

/** The page loads again when the browser finds damage only while it reads. */
const expectAllWork = (page: Page, expected = work) =>
  expect
    .poll(() => whenWorkIsThere(page).then(() => page.evaluate(readSomeWork)), { timeout: 60_000 })
    .toEqual(expected);

test('the copy is private, holds no secret, and says nothing while all is well', async () => {
  // Looks at the files on disk and not through the page, as another program on the computer would.
  for (const path of await filesIn(join(saved, 'work'))) {
    // The mask drops the bits for the type of file and keeps the permissions: read and write for
    // the owner, nothing for others. Windows has no such bits to compare.
    if (process.platform !== 'win32') expect((await stat(path)).mode & 0o777).toBe(0o600);
    expect(await readFile(path, 'utf8')).not.toContain('secure:pin');
  }
  const { page, kill } = await computer.start(await folderWithWork());
  await expectAllWork(page);
  expect(await notices(page)).toEqual([]);
  await kill();
});

// Each row gives the words for `%s` and a function that damages the folder while no browser has it
// open.
test.each([
  ['the log of its database', scratch(/indexeddb\.leveldb.\d+\.log$/)],
  [
    'the tables of its database',
    // At the index, which is always read: damage to a block of old values may go unnoticed, and harms nothing.
    (data: string) =>
      startAndQuit(data).then(() => scratch(/indexeddb\.leveldb.\d+\.ldb$/, (size) => size - 4096)(data)),
  ],
  ['the list of its files', scratch(/indexeddb\.leveldb.MANIFEST/)],
  ['every large value', scratch(/indexeddb\.blob/)],
  ['its settings', scratch(/Local Storage.leveldb.\d+\.log$/)],
  ['its whole profile', deleteProfile],
])('the browser loses %s: all work is back, and the user is told', async (_what, damage) => {
  const data = await folderWithWork();
  await damage(data);
  const { page, kill } = await computer.start(data);
  await expectAllWork(page);
  // The work can be there before the notice is, so the notice is polled too. The work is then read
  // once more, to show that it stayed after the notice came.
  await expect.poll(() => notices(page), { timeout: 90_000 }).toEqual(['brought back']);
  await expectAllWork(page);
  await kill();
});

test('where only the copy is lost, the browser goes on with all that it has, its settings too', async () => {
  const data = await folderWithWork();
  const first = await computer.start(data);
  await whenWorkIsThere(first.page);
  await first.page.evaluate(() => {
    localStorage.setItem('halvenmoor.test', 'kept');
    return window.storage.completeWorkCopy();
  });
  // The browser must have ended before `work` is removed, or it could still be writing there.
  // After that the profile alone holds the setting.
  await first.quit();
  await rm(join(data, 'work'), { recursive: true });
  const { page, kill } = await computer.start(data);
  await expectAllWork(page);
  expect(await page.evaluate(() => localStorage.getItem('halvenmoor.test'))).toBe('kept');
  expect(await notices(page)).toEqual([]);
  await kill();
});

test('a setting that a killed browser had not written yet is there, without a word of loss', async () => {
  const data = await folderWithWork();
  const { page, kill } = await computer.start(data);
  await whenWorkIsThere(page);
  // The promise is returned so that `evaluate` waits until the copy is complete. The kill that
  // follows can then cost the browser its own late write, but not what the copy holds.
  await page.evaluate(() => {
    localStorage.setItem('halvenmoor.test', 'late');
    return window.storage.completeWorkCopy();
  });
  await kill();
  const next = await computer.start(data);
  const setting = () => next.page.evaluate(() => localStorage.getItem('halvenmoor.test'));
  await expect.poll(() => whenWorkIsThere(next.page).then(setting), { timeout: 60_000 }).toBe('late');
  await expectAllWork(next.page);
  expect(await notices(next.page)).toEqual([]);
  await next.kill();
});

test('a browser that was killed before it wrote down what it had sent goes on with its own later settings', async () => {
  const data = await folderWithWork();
  const { page, endHost, quit } = await computer.start(data);
  await whenWorkIsThere(page);
  const SENT = 'halvenmoor.work-copy.settings-sent-at';
  // Taken before the setting is sent, to be put back later as if the browser had never noted the
  // sending.
  const before = await page.evaluate((key) => localStorage.getItem(key), SENT);
  await page.evaluate(() => {
    localStorage.setItem('halvenmoor.test', 'sent');
    return window.storage.completeWorkCopy();
  });
  // The page lives on without its host, so what it sets from here on stays in the browser and does
  // not reach the copy.
  await endHost();
  await page.evaluate(
    ([key, value]) => {
      localStorage.setItem('halvenmoor.test', 'later');
      localStorage.setItem(key, value);
    },
    [SENT, String(before)] as const,
  );
  // A quit and not a kill: the later setting and the old mark must both reach the disk for the
  // next start to find them.
  await quit();
  const next = await computer.start(data);
  await whenWorkIsThere(next.page);
  expect(await next.page.evaluate(() => localStorage.getItem('halvenmoor.test'))).toBe('later');
  expect(await notices(next.page)).toEqual([]);
  await next.kill();
});

test('the app brings back what is cleared while it runs, and says so until the notice is closed', async () => {
  const { page, kill } = await computer.start(await folderWithWork(), { shows: 'app' });
  await page.getByRole('banner').waitFor();
  const { origin } = new URL(page.url());
  const browser = await page.context().newCDPSession(page);
  // Empties the origin's storage from outside, through the DevTools protocol, while the app has it
  // open.
  await browser.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' });
  const notice = page.locator('.app-toast', { hasText: /사본에서 작업을 되살렸습니다|Your work was brought back/ });
  await notice.waitFor();
  // The notice must outlast a reload. The locator looks again after it, so the click below waits
  // for the button in the new page.
  await page.reload();
  // Sends the event straight to the button, which may be hidden or covered at that moment; a
  // normal click would wait for it to be visible and still.
  await notice.getByRole('button', { includeHidden: true }).dispatchEvent('click');
  await page.goto(`${origin}/?work`);
  await expectAllWork(page);
  expect(await notices(page)).toEqual([]);
  await kill();
});

test('two browsers take turns: each finds what the other wrote or deleted', async () => {
  const data = await folderWithWork();
  const other = await computer.start(data, { profile: 'other browser' });
  await expectAllWork(other.page);
  await other.page.evaluate(async () => {
    await window.storage.dbRun('sermons', "UPDATE sermons SET title = 'elsewhere'");
    await window.storage.moduleDbClearAll();
    await window.storage.deleteMobileSermonTodo('todo');
    await window.storage.completeWorkCopy();
  });
  await other.quit();
  // Built from the first work by the same changes that the other browser made: new titles, no
  // Bible and no to-do. The first profile still holds the old values, so deletions must reach it
  // as well as edits.
  const sermons = work.sermons.map((row) => ({ ...row, title: 'elsewhere' }));
  const { page, kill } = await computer.start(data);
  await expectAllWork(page, { ...work, sermons, bible: null, todos: [] });
  await kill();
});

test('two browsers that wrote without knowing of each other: every sentence is there, and the user is told', async () => {
  const data = await folderWithWork();
  // The content of the first row also names a research record, so one call writes to two stores:
  // `both` with '처음' gives the record `study 처음`. The id serves as the title, and a second write
  // to the same id replaces the row.
  const write = (page: Page, ...sermons: [id: string, content: string][]) =>
    page.evaluate(async (rows) => {
      const insert =
        'INSERT OR REPLACE INTO sermons (id, title, content, created_at, updated_at) VALUES (?, ?, ?, ?, ?)';
      const now = new Date().toISOString();
      for (const [id, content] of rows) await window.storage.dbRun('sermons', insert, [id, id, content, now, now]);
      await window.storage.mobileResearchRecordStore.saveRecord({ id: `study ${rows[0]?.[1]}` });
    }, sermons);
  // Puts sermon contents and record ids into one list, so that one comparison covers both stores.
  const read = async (page: Page) => {
    await whenWorkIsThere(page);
    return page.evaluate(async () => {
      const sermons = await window.storage.dbQuery<{ content: string }>('sermons', 'SELECT content FROM sermons');
      const studies = (await window.storage.mobileResearchRecordStore.getRecords()).data;
      return [...sermons.map(({ content }) => content), ...studies.map(({ id }) => id)];
    });
  };

  const here = await computer.start(data);
  await whenWorkIsThere(here.page);
  await write(here.page, ['both', '처음']);
  await here.page.evaluate(() => window.storage.completeWorkCopy());
  // The copy now ends at '처음'. What this browser writes next is known to it alone, and the other
  // browser starts from the copy without it.
  await here.endHost();
  await write(here.page, ['both', '여기서 고친 말'], ['here', '여기서 쓴 말']);
  await here.kill();

  const there = await computer.start(data, { profile: 'other browser' });
  expect(await read(there.page)).toContain('처음');
  await write(there.page, ['both', '저기서 고친 말'], ['there', '저기서 쓴 말']);
  await there.page.evaluate(() => window.storage.completeWorkCopy());
  await there.quit();

  // Both new texts of the sermon `both` must survive, though they were written under one id.
  const all = ['여기서 고친 말', '여기서 쓴 말', '저기서 고친 말', '저기서 쓴 말'];
  const studies = ['study 여기서 고친 말', 'study 저기서 고친 말'];
  // The order matters: the first profile holds the writes that the copy lacks and joins them, and
  // the other browser then has to find the joined work.
  for (const profile of ['profile', 'other browser']) {
    const { page, kill } = await computer.start(data, { profile });
    // A reload in the middle of a read makes it fail; the empty list lets the poll try again.
    await expect
      .poll(() => read(page).catch(() => []), { timeout: 90_000 })
      .toEqual(expect.arrayContaining([...all, ...studies]));
    // Both sides had replaced the first text, so it must not come back as a third version.
    expect(await read(page)).not.toContain('처음');
    expect(await notices(page)).toEqual(profile === 'profile' ? ['joined'] : expect.anything());
    // The joined work must be in the copy before the kill, for the other browser takes it from
    // there.
    await page.evaluate(() => window.storage.completeWorkCopy());
    await kill();
  }
});

test('a browser that lacks what another one wrote keeps what only it has, in whichever store that lies', async () => {
  const data = await folderWithWork();
  const here = await computer.start(data);
  await expectAllWork(here.page);
  await here.page.evaluate(() => window.storage.completeWorkCopy());
  await here.endHost();
  // Without a WHERE this changes both sermons. The far later `updated_at` marks them as the newest
  // wherever times are compared.
  await here.page.evaluate(() =>
    window.storage.dbRun('sermons', "UPDATE sermons SET title = '여기서', updated_at = '2099'"),
  );
  await here.kill();
  const there = await computer.start(data, { profile: 'other browser' });
  await whenWorkIsThere(there.page);
  await there.page.evaluate(async () => {
    await window.storage.saveMobileSermonTodo({ id: 'there', title: '저기서' });
    await window.storage.completeWorkCopy();
  });
  await there.quit();
  const { page, kill } = await computer.start(data);
  const read = async () => {
    const { sermons, todos } = await whenWorkIsThere(page).then(() => page.evaluate(readSomeWork));
    return [...sermons, ...todos].map((row) => Object(row).title).sort();
  };
  // The saved to-do, the two sermons renamed here and the to-do added there, in sorted order:
  // neither side's change may push out the other's, though they lie in different stores.
  await expect.poll(() => read().catch(() => []), { timeout: 60_000 }).toEqual(['심방', '여기서', '여기서', '저기서']);
  await kill();
});

test('a browser with work from before there was a copy keeps it, also where another browser has made the copy', async () => {
  const data = await folderWithWork();
  const profile = 'older browser';
  const older = await computer.start(data, { profile });
  await expectAllWork(older.page);
  await older.endHost();
  await older.page.evaluate(async () => {
    // Turns a request of IndexedDB into a promise by setting its two handlers.
    const done = (request: IDBRequest) =>
      new Promise((resolve, reject) => Object.assign(request, { onsuccess: resolve, onerror: reject }));
    // Clears the settings and databases, and then builds by hand a profile that holds one record
    // and no trace of a copy. The host has ended, so none of this clearing reaches the copy.
    localStorage.clear();
    for (const { name = '' } of await indexedDB.databases()) await done(indexedDB.deleteDatabase(name));
    const opening = indexedDB.open('halvenmoor_mobile_research_records', 1);
    // Runs because the database was just deleted and is made anew. The list lies as one value
    // under the key `records`.
    opening.onupgradeneeded = () => opening.result.createObjectStore('data').put([{ id: 'older' }], 'records');
    await done(opening);
  });
  await older.quit();
  const { page, kill } = await computer.start(data, { profile });
  const studies = async () => {
    await whenWorkIsThere(page);
    const { data: records } = await page.evaluate(() => window.storage.mobileResearchRecordStore.getRecords());
    return records.map(({ id }) => id);
  };
  // `older` comes from this browser alone and `study` from the copy, so both sources must have
  // been joined.
  await expect
    .poll(() => studies().catch(() => []), { timeout: 60_000 })
    .toEqual(expect.arrayContaining(['older', 'study']));
  await kill();
});

test('of two browsers that are open at once one waits, and goes on with what the other has written', async () => {
  const data = await folderWithWork();
  const first = await computer.start(data);
  await expectAllWork(first.page);
  const second = await computer.openBeside(data, 'other browser');
  const notice = second.page.getByText('이미 다른 브라우저에 열려 있습니다');
  await notice.waitFor();
  await first.page.evaluate(async () => {
    await window.storage.dbRun('sermons', "UPDATE sermons SET title = '둘 다 열려 있을 때'");
    await window.storage.completeWorkCopy();
  });
  // The write alone must not let the second browser in; closing the first page does.
  expect(await notice.isVisible()).toBe(true);
  await first.page.close();
  await goTo(second.page, '설교 자료');
  // The update had no WHERE, so both saved sermons must show the new title in the browser that
  // waited.
  await expect.poll(() => second.page.locator('.hv-entry__open', { hasText: '둘 다 열려 있을 때' }).count()).toBe(2);
  await second.kill();
});

/**
 * The loop includes this number: 4 gives five passes, 0 to 4, as each pass begins by checking what
 * the one before it left.
 */
const ROUNDS = Number(process.env.KILL_ROUNDS ?? 4);

test('kills while the copy is written or brought back lose nothing, also with a second browser', {
  timeout: 1_800_000,
}, async () => {
  const data = await computer.newDataFolder();
  /** Gives what the copy has of the other browser's work. */
  async function workElsewhere(round: number): Promise<string[]> {
    const { page, quit } = await computer.start(data, { profile: 'other browser' });
    await whenWorkIsThere(page);
    const saved = new Set<string>();
    await page.exposeFunction('report', (id: string) => void saved.add(id));
    // Adding 100 keeps the ids of the two browsers apart: in round 1 this one saves `sermon 101
    // 0`, the other `sermon 1 0`.
    await page.evaluate(keepSaving, 100 + round);
    await expect.poll(() => saved.size).toBeGreaterThan(5);
    // Taken before the copy is completed, while saving goes on. What is reported later may miss
    // the copy, so it is not promised.
    const copied = [...saved];
    await page.evaluate(() => window.storage.completeWorkCopy());
    await quit();
    return copied;
  }
  const reported = new Set<string>();
  let mustBeThere: string[] = [];
  const aWhile = (ms: number) => new Promise((resolve) => setTimeout(resolve, Math.random() * ms));
  for (let round = 0; round <= ROUNDS; round++) {
    const { page, kill } = await computer.start(data);
    await whenWorkIsThere(page);
    const found = await page.evaluate(readSaves);
    // Compares the missing ids with an empty list, so a failure prints what was lost.
    expect(mustBeThere.filter((id) => !found.includes(id))).toEqual([]);

    reported.clear();
    // What was found once must stay, including saves that were finished but not yet reported when
    // the kill came.
    mustBeThere = found;
    await page.exposeFunction('report', (id: string) => void reported.add(id));
    await page.evaluate(keepSaving, round);
    await expect.poll(() => reported.size).toBeGreaterThan(5);
    // The same order as in `workElsewhere`: first the list, then the copy, so that each listed id
    // was saved before the copying began.
    const copied = [...reported];
    await page.evaluate(() => window.storage.completeWorkCopy());
    mustBeThere.push(...copied);
    // Not waited for, so that the kill, up to 400 ms later, can fall in the middle of the writing.
    await page.evaluate(() => void window.storage.completeWorkCopy());
    await aWhile(400);
    await kill();
    // Odd rounds keep the profile, so what was reported after the list was taken must be there
    // too. Even rounds delete it, and then just what was surely copied is demanded.
    if (round % 2) {
      // What the browser kept is not given up for the copy. The flags of `book.db` are no work.
      mustBeThere.push(...[...reported].filter((id) => !id.startsWith('book ')), ...(await workElsewhere(round)));
      continue;
    }
    await deleteProfile(data);
    const interrupted = await computer.start(data);
    // Waits until restoring has begun, or is already over, and then kills within 600 ms. The next
    // round must still find the work, so a half-finished restore may not count as a whole one.
    await interrupted.page.waitForFunction(() => window.isBringingBack || window.storage);
    await aWhile(600);
    await interrupted.kill();
  }
});

/** Runs in the page. */
async function keepSaving(round: number): Promise<void> {
  const { storage } = window;
  const { report } = window as unknown as { report(id: string): void };
  const insert = "INSERT INTO sermons (id, content, created_at, updated_at) VALUES (?, hex(randomblob(9000)), '', '')";
  // The key is the first word of each id, as in `sermon 3 17` for round 3 and save 17. `readSaves`
  // relies on this to find the `book` keys.
  const save = {
    sermon: (id: string) => storage.dbRun('sermons', insert, [id]),
    record: (id: string) => storage.mobileResearchRecordStore.saveRecord({ id }),
    // A new image each time, so that images and blocks must fit each other in the copy.
    book: (id: string) => storage.sqliteSetAppMeta(id, id).then(storage.bookDb.flush),
    event: (title: string) =>
      storage.saveScheduleEvent({ title, start_date: '2026-01-04', end_date: '2026-01-04', all_day: true }),
  };
  // The loops are not awaited, so `evaluate` returns at once and the four stores go on saving side
  // by side until the page ends.
  for (const [store, run] of Object.entries(save))
    void (async () => {
      for (let n = 0; ; n++) {
        await run(`${store} ${round} ${n}`);
        // Comes after the awaited save, so a reported id is one whose store had said it was done.
        report(`${store} ${round} ${n}`);
        await new Promise((resolve) => setTimeout(resolve, 20));
      }
    })();
}

/** Runs in the page. */
async function readSaves(): Promise<string[]> {
  const { storage } = window;
  await storage.ensureBrowserSqliteReady();
  const checks = [
    ...(await storage.dbQuery('sermons', 'PRAGMA integrity_check')),
    storage.bookDb.get('PRAGMA integrity_check'),
  ];
  // A sound database answers with one row, `ok`. A missing row counts as damage as well.
  if (checks.some((row) => row?.integrity_check !== 'ok')) throw new Error(JSON.stringify(checks));
  const sermons = await storage.dbQuery<{ id: string }>('sermons', 'SELECT id FROM sermons');
  const records = (await storage.mobileResearchRecordStore.getRecords()).data;
  const { events } = await storage.loadScheduleEvents();
  // Gives the ids in the form in which `keepSaving` reported them; events carry theirs as the
  // title.
  return [
    ...[...sermons, ...records].map(({ id }) => id),
    ...events.map(({ title }) => title),
    ...(await storage.sqliteListAppMetaKeys('book ')),
  ];
}
