import { beforeAll, expect, test, vi } from 'vitest';
import { generatedImageList } from '../../api';
import { listDeckRecords, restoreDeckRecords } from '../../deck';
import { useLastingNotices, withdrawNotice } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import {
  addBookRows,
  closeBrowserSqlite,
  closeMobileDomainDatabases,
  dbQuery,
  dbRun,
  listLibraryBooks,
  readOwnTables,
  recordOcrLearnedCorrection,
  replaceOwnTables,
  sqliteDocumentLibraryPermanentDeleteDocs,
} from '../../storage';
import { newInstallation } from '../../storage/testing';
import type { RestorePayload } from '../archive/content';
import { exportEncryptedBackup } from '../sections/createBackup';
import { readBackupFile } from './readArchive';
import { restoreAtStart } from './restoreAtStart';
import { restorePayload } from './restoreBackup';
import { sizeOf } from './room';
import { undoJournal } from './undoJournal';
import { restoreOutcome, waitingRestore } from './waitingRestore';

const KEY = 'ab'.repeat(32);
const PLENTY = 2 ** 30;
const NEVER = Number.POSITIVE_INFINITY;

/** It gives no room back for what is deleted. A page that was killed runs on here, but nothing of it is stored. */
const disk = { room: PLENTY, writesUntilKill: NEVER, writes: 0, written: 0 };

function takes(bytes: number): boolean {
  disk.writes++;
  if (disk.writesUntilKill-- <= 0 || bytes > disk.room) return false;
  disk.room -= bytes;
  disk.written += bytes;
  return true;
}

const full = () => new DOMException('', 'QuotaExceededError');

/** As browsers do, some time after the call. */
function endForWantOfRoom(transaction: IDBTransaction): void {
  queueMicrotask(() => {
    if (!transaction.error) Reflect.get(transaction, '_abort').call(transaction, full().name);
  });
}

function useDisk(): void {
  for (const method of ['put', 'add', 'delete', 'clear'] as const) {
    const original = IDBObjectStore.prototype[method] as (...args: unknown[]) => IDBRequest;
    vi.spyOn(IDBObjectStore.prototype, method).mockImplementation(function (this: IDBObjectStore, ...args: unknown[]) {
      const request = original.apply(this, args);
      if (!takes(sizeOf(args))) endForWantOfRoom(this.transaction);
      return request;
    });
  }
  const settings = localStorage;
  const ofDisk: Partial<Storage> = {
    setItem(key, value) {
      if (!takes(sizeOf([key, value]))) throw full();
      settings.setItem(key, value);
    },
    removeItem: (key) => void (takes(0) && settings.removeItem(key)),
  };
  const store = new Proxy(settings, { get: (_, name) => Reflect.get(name in ofDisk ? ofDisk : settings, name) });
  vi.spyOn(globalThis, 'localStorage', 'get').mockReturnValue(store);
}

const addSermon = (title: string) =>
  dbRun(
    'sermons',
    "INSERT INTO sermons (id, title, created_at, updated_at) VALUES (?1, ?1, '2026-01-04', '2026-01-04')",
    [title],
  );

/** Something of every kind, all of it with this name. */
async function fillDevice(name: string) {
  localStorage.clear();
  await newInstallation();
  await replaceOwnTables({ book: { learned_dictionary: [] } });
  await sqliteDocumentLibraryPermanentDeleteDocs(['old', 'new']);
  await addSermon(name);
  await dbRun('idea-bank', 'INSERT INTO blobs VALUES (?, ?)', [name, new Uint8Array(50_000)]);
  await generatedImageList.replaceWhole([{ id: name, imageBase64: 'QUJD'.repeat(10_000) } as never]);
  await restoreDeckRecords({ 'halvenmoor.pptStudio.slides.v3:s1': JSON.stringify({ name }) }, { replace: true });
  await recordOcrLearnedCorrection('하나넘', name);
  await addBookRows({ imported_documents: [{ id: name, title: name }] });
  localStorage.setItem('halvenmoor.mobile.todos', JSON.stringify([{ id: name }]));
}

const readDevice = async () => ({
  sermons: (await dbQuery('sermons', 'SELECT title FROM sermons ORDER BY rowid')).map(({ title }) => title),
  media: (await dbQuery('idea-bank', 'SELECT id FROM blobs')).map(({ id }) => id),
  pictures: (await generatedImageList.read()).map(({ id }) => id),
  decks: await listDeckRecords(),
  words: (await readOwnTables()).book?.learned_dictionary?.map(({ corrected }) => corrected),
  books: (await listLibraryBooks()).map(({ id }) => id).sort(),
  todos: localStorage.getItem('halvenmoor.mobile.todos'),
});

const notice = () => useLastingNotices.getState()['restore outcome']?.message ?? '';
const reload = vi.spyOn(location, 'reload');

/** What the page says when it ends; null when the user can work in it. */
async function openPage(): Promise<string | null> {
  document.body.replaceChildren();
  withdrawNotice('restore outcome');
  return new Promise((resolve, reject) => {
    reload.mockImplementation(() => resolve(''));
    new MutationObserver(() => {
      if (document.querySelector('dialog button')) resolve(document.body.textContent);
    }).observe(document.body, { childList: true, subtree: true });
    restoreAtStart().then(() => resolve(null), reject);
  });
}

/** Nothing that it held in memory reaches the disk any more. */
async function killPage() {
  disk.writesUntilKill = 0;
  sessionStorage.clear();
  await closeMobileDomainDatabases();
  await closeBrowserSqlite();
  disk.writesUntilKill = NEVER;
}

/** Starts the app, also where it loads again by itself. `says`: on the page that covers it, or in its notice. */
async function startApp(): Promise<{ isOpen: boolean; says: string }> {
  const end = await openPage();
  return end === '' ? startApp() : { isOpen: end === null, says: end ?? notice() };
}

let payload: RestorePayload;
let before: Awaited<ReturnType<typeof readDevice>>;
let after: typeof before;
/** By a restore that has all the room it wants. */
let needed = 0;

beforeAll(async () => {
  // The pages here come and go faster than what they put off.
  const { setTimeout } = globalThis;
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((run: () => void, ms = 0) =>
    ms < 1000 ? setTimeout(run, ms) : 0) as typeof setTimeout);
  vi.spyOn(console, 'warn').mockReturnValue();
  await fillDevice('new');
  payload = await readBackupFile((await exportEncryptedBackup(KEY)).data, KEY);
  await fillDevice('old');
  before = await readDevice();
  useDisk();
  await waitingRestore.put({ payload, note: '' });
  disk.written = 0;
  await openPage();
  needed = disk.written;
  after = await readDevice();
});

const WAS_TAKEN_BACK = /모든 자료를 복원 전 상태로 되돌렸습니다|복원하지 못했습니다/;
const IS_DONE = /복원했습니다/;
const HAS_NO_ROOM = /아직 되돌리지 못했습니다.*MB가 필요한데/;

test.each([0, 0.3, 0.6, 0.9])(
  'with %f of the room that it needs a restore ends whole or not at all, wherever it is killed, and keeps the later work',
  async (share) => {
    let writes = 0;
    // The first is left alone.
    for (const moment of [null, 0, 1, 2, 3, 4, 5, 6, 7, 8]) {
      Object.assign(disk, { room: PLENTY, writesUntilKill: NEVER });
      await fillDevice('old');
      await waitingRestore.put({ payload, note: '' });
      // Something else takes the room as soon as the restore has asked for it.
      const answers = [PLENTY];
      fakeCommandHost({ disk_free_bytes: () => answers.pop() ?? disk.room });
      Object.assign(disk, { room: share * needed, writes: 0 });
      if (moment !== null) disk.writesUntilKill = Math.floor(((writes - 1) * moment) / 8);
      await openPage();
      if (moment === null) writes = disk.writes;
      await killPage();
      answers.length = 0;

      if (!moment || moment % 2) {
        const { isOpen, says } = await startApp();
        expect(says).toMatch(isOpen ? new RegExp(`${WAS_TAKEN_BACK.source}|${IS_DONE.source}`) : HAS_NO_ROOM);
        await killPage();
        disk.room = PLENTY;
      } else {
        // The way back may be cut off too.
        Object.assign(disk, { room: PLENTY, writesUntilKill: 8 * moment });
        await openPage();
        await killPage();
      }
      const { isOpen, says } = await startApp();
      expect(isOpen).toBe(true);
      const found = await readDevice();
      expect(found).toEqual(IS_DONE.test(says) ? after : before);
      expect(says).toMatch(found.todos === after.todos ? IS_DONE : WAS_TAKEN_BACK);

      await addSermon('later');
      for (let start = 0; start < 3; start++) {
        await killPage();
        expect(await openPage()).toBeNull();
      }
      expect(await readDevice()).toEqual({ ...found, sermons: [...found.sermons, 'later'] });
    }
  },
);

test('a restore for which the disk has no room at all leaves the app open, and never comes back', async () => {
  await fillDevice('old');
  disk.room = 1000;
  await expect(restorePayload(payload)).rejects.toThrow();
  expect(document.querySelector('dialog')).toBeNull();
  disk.room = PLENTY;
  await killPage();
  expect(await startApp()).toEqual({ isOpen: true, says: '' });
  expect(await readDevice()).toEqual(before);
});

test('a restore that is cut off while its content is stored leaves all as it was, and the next start says so', async () => {
  await fillDevice('old');
  disk.writesUntilKill = 1;
  await waitingRestore.put({ payload, note: '' }).catch(() => {});
  await killPage();
  expect(await startApp()).toEqual({ isOpen: true, says: expect.stringMatching(WAS_TAKEN_BACK) });
  expect(await readDevice()).toEqual(before);
});

test('a refused restore is told also where the app was killed before the browser had written the reason down', async () => {
  await fillDevice('old');
  await waitingRestore.put({ payload, note: '' });
  fakeCommandHost({ disk_free_bytes: () => 0 });
  await openPage();
  await killPage();
  // What it still has of an earlier restore.
  restoreOutcome.set('unguarded');
  for (let start = 0; start < 2; start++) {
    expect(await startApp()).toEqual({ isOpen: true, says: expect.stringMatching(WAS_TAKEN_BACK) });
    await killPage();
  }
  expect(await readDevice()).toEqual(before);
});

test('nobody works on while it is unknown whether a restore was cut off, unless the user opens the app as it is', async () => {
  await undoJournal.write({});
  const { get } = IDBObjectStore.prototype;
  const reading = vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(function (this: IDBObjectStore, key) {
    if (key === 'open') throw new DOMException('', 'UnknownError');
    return get.call(this, key);
  });
  expect(await startApp()).toEqual({ isOpen: false, says: expect.stringContaining('읽지 못했습니다') });
  const pressOpen = () => {
    for (const button of document.querySelectorAll('button')) if (button.textContent === '그대로 열기') button.click();
  };
  disk.room = 0;
  pressOpen();
  await vi.waitFor(() => expect(document.body.textContent).toContain('아직 그대로 열 수 없습니다'));
  disk.room = PLENTY;
  const reloaded = new Promise<void>((resolve) => reload.mockImplementation(resolve));
  pressOpen();
  await reloaded;
  expect(await startApp()).toEqual({ isOpen: true, says: expect.stringContaining('모르는 채로 열었습니다') });
  // It may be read again one day, over what the user has written since.
  reading.mockRestore();
  expect(await undoJournal.read()).toBeUndefined();
});

test('a journal that the disk has lost is told', async () => {
  const read = vi.spyOn(undoJournal, 'read').mockRejectedValue(new DOMException('', 'NotReadableError'));
  expect(await startApp()).toEqual({ isOpen: true, says: expect.stringContaining('일부 자료는 되돌리지 못했습니다') });
  read.mockRestore();
});
