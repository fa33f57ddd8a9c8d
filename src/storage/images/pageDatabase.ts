import { CodedError, hasErrorCode, inBackground, ownDatabases, storedValue, taskQueue, wait } from '../../platform';
import { getSqlJsModule } from '../sqlite/inPageSqlite';
import { longTransaction } from '../sqlite/longTransaction';
import { openSqlite, type SqliteDatabase, type SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { forgetOtherBlocks, storeBlocks, withStoredBlocks } from './changedBlocks';
import { BLOCK_BYTES, type ImageFile } from './imageFiles';
import { type ImageStore, newStamp, putImage } from './imageRecords';
import { copyWithPauses, loadImage, makeRoomAhead, writeImage } from './imageWorker';
import { noteLost, noteRefusedWrite, noteStored } from './storeTrouble';
import { undoableChange } from './undoableChange';

interface PageDatabaseOptions {
  /** The file's name, under which it is stored. */
  key: string;
  store?: ImageStore;
  /** What errors call it. */
  name: string;
  /** The whole file is stored so long after the last change, once enough of it has changed. */
  imageDelayMs(): number;
  /** Creates what is missing and sets the engine up; runs at every opening, before anybody else has the database. */
  prepare(db: SqliteDatabase): void | Promise<void>;
}

/**
 * A database that lives in the page's memory. Each change is stored before its promise resolves: first only the blocks
 * that it touched (about 1 ms), and the whole file a little later, once they are no longer few.
 */
export interface PageDatabase {
  open(): Promise<void>;
  readonly isOpen: boolean;
  all<Row extends object = SqlRow>(sql: string, params?: readonly SqlParam[]): Row[];
  get<Row extends object = SqlRow>(sql: string, params?: readonly SqlParam[]): Row | null;
  /** Runs one statement; resolves, when its changes are stored, with the number of changed rows. */
  run(sql: string, params?: readonly SqlParam[]): Promise<number>;
  /** Runs several statements, each for itself; resolves when they are stored. */
  script(sql: string): Promise<void>;
  /** Runs the task in one transaction; resolves when its changes are stored. */
  change<T>(task: (db: SqliteDatabase) => T): Promise<T>;
  /**
   * The same for a task that takes long and pauses: nobody else writes meanwhile, but the page stays quick.
   * The task must write only through the database that it is given.
   */
  changeWithPauses<T>(task: (db: SqliteDatabase) => Promise<T>): Promise<T>;
  /**
   * For the user's own writing: what the store refuses is taken back and fails, and doesn't wait in memory for room.
   * Changes are also taken back when the task fails or `shouldKeep` says no to its result.
   */
  changeOrFail<T>(
    task: (db: SqliteDatabase) => T,
    shouldKeep: (result: T) => boolean,
  ): Promise<{ result: T; isStored: boolean }>;
  /** Resolves when every change so far is stored, and fails when the browser refuses one: `run` goes on then. */
  settle(): Promise<void>;
  /** Stores the whole file now; fails when that fails. A large one takes a second. */
  flush(): Promise<void>;
  export(): Promise<Uint8Array<ArrayBuffer>>;
  /** The file as it is now, without opening it; empty when there is none. Nobody may change it meanwhile. */
  read(): Promise<Uint8Array>;
  /** Replaces the database by another file, once that is found sound and is stored. */
  import(bytes: Uint8Array): Promise<void>;
  close(): Promise<void>;
  /** Closes it without storing the whole file, which somebody is about to replace. */
  letGo(): Promise<void>;
  /** Removes what is left of the file before that. */
  forgetChanges(): Promise<void>;
}

const OPENING_ATTEMPTS = 3;
/** A file is stored whole when more than this part of it has changed. Copying ten years of work for a word is felt. */
const FEW = 1 / 16;
/** The first screen comes first. */
const ROOM_AFTER_MS = 2000;
const FIRST_WAIT_MS = 1000;
const LONGEST_WAIT_MS = 15_000;

export function pageDatabase({ key, store = 'main', name, imageDelayMs, prepare }: PageDatabaseOptions): PageDatabase {
  let db: SqliteDatabase | null = null;
  let opening: Promise<void> | null = null;
  /** The stored image that the memory grew from; while a new one is being stored, both. */
  let stamps: number[] = [];
  /** The blocks that were stored after that image. */
  const later = new Set<number>();
  let imageTimer: ReturnType<typeof setTimeout> | undefined;
  let refusals = 0;
  const wasStored = storedValue<boolean>({
    key: `halvenmoor.database-stored.${key}`,
    read: (text) => text === 'true',
    fallback: false,
  });
  const oneImageAtATime = taskQueue();
  const oneLogAtATime = taskQueue();
  /** Set while a transaction pauses. */
  let paused: Promise<unknown> | null = null;

  function current(): SqliteDatabase {
    if (!db) throw new Error(`${name} is not initialized.`);
    return db;
  }

  /** Runs the task as soon as no other transaction is open. */
  async function whenFree<T>(task: (db: SqliteDatabase) => T): Promise<T> {
    while (paused) await paused.catch(() => {});
    return task(current());
  }

  function stopImageTimer() {
    clearTimeout(imageTimer);
    imageTimer = undefined;
  }

  function storeImageIn(ms: number) {
    clearTimeout(imageTimer);
    imageTimer = setTimeout(() => inBackground(key, () => storeImage().catch(() => {})), ms);
  }

  const tryAgainLater = () => storeImageIn(Math.min(FIRST_WAIT_MS * 2 ** refusals++, LONGEST_WAIT_MS));

  const storeImage = () =>
    oneImageAtATime(async () => {
      if (!db) return;
      const database = db;
      const before = stamps;
      const stamp = newStamp();
      stopImageTimer();
      try {
        await writeImage(key, store, stamp, database.file, () => {
          // Until the new image is stored, either may be the one that the next start finds.
          if (before.length) stamps = [...before, stamp];
          later.clear();
        });
      } catch (error) {
        // After any other failure the image may have been stored all the same.
        if (error instanceof Error && error.name === 'QuotaExceededError') stamps = before;
        noteRefusedWrite(key, error);
        tryAgainLater();
        throw error;
      }
      stamps = [stamp];
      refusals = 0;
      wasStored.set(true);
      // Blocks that were refused meanwhile may be newer than the image.
      if (database.file.changed.size) inBackground(key, storeChanges);
      else noteStored(key);
      // Before the next image, whose changes it would remove.
      await forgetOtherBlocks(key, stamp).catch((error) => console.warn(`[${key}]`, error));
    });

  function storeImageOfMany({ size }: ImageFile, changed: readonly number[]) {
    for (const block of changed) later.add(block);
    const isDue = imageTimer !== undefined || later.size * BLOCK_BYTES > size * FEW;
    if (isDue && !refusals) storeImageIn(imageDelayMs());
  }

  async function storeChangedBlocks(): Promise<void> {
    // Whoever wrote last may have taken these blocks along.
    if (!db?.file.changed.size) return;
    const { file } = db;
    const blocks = [...file.changed];
    file.changed.clear();
    storeImageOfMany(file, blocks);
    try {
      if (!stamps.length) throw new Error(`${key} has no stored image yet`);
      await storeBlocks(key, stamps, file, blocks);
      if (!refusals) noteStored(key);
    } catch (error) {
      for (const block of blocks) file.changed.add(block);
      noteRefusedWrite(key, error);
      if (!refusals) tryAgainLater();
      throw error;
    }
  }

  /** Resolves also when the store refuses: the user is told, and the whole file is tried again until it is stored. */
  async function storeChanges(): Promise<void> {
    if (db?.file.changed.size) await oneLogAtATime(storeChangedBlocks).catch(() => {});
  }

  async function openPrepared(bytes: Uint8Array): Promise<SqliteDatabase> {
    const opened = await openSqlite(bytes);
    try {
      await prepare(opened);
      return opened;
    } catch (error) {
      opened.close();
      throw error;
    }
  }

  async function openStored(): Promise<void> {
    const alone = await ownDatabases();
    later.clear();
    let latest: Uint8Array = new Uint8Array();
    let changed: number[] = [];
    let stamp = 0;
    try {
      const [stored] = await Promise.all([loadImage(key, store), getSqlJsModule()]);
      ({ stamp } = stored);
      // Browsers throw everything away when the disk has damaged their own list of it.
      if (!stored.bytes.length && wasStored.get()) throw new CodedError('SQLITE_CORRUPT', `${key} has vanished`);
      ({ bytes: latest, changed } = await withStoredBlocks(key, stored));
      db = await openPrepared(latest);
    } catch (error) {
      if (!hasErrorCode(error, 'SQLITE_CORRUPT', 'SQLITE_NOTADB')) throw error;
      // Nothing could ever be saved again beside such a file. It is kept, since an expert may still read some of it.
      if (latest.length)
        await putImage(`${key} damaged ${new Date().toISOString()}`, { bytes: latest.slice(), stamp: 0 }, store);
      noteLost(key, error);
      latest = new Uint8Array();
      stamp = 0;
      db = await openPrepared(latest);
    }
    db.file.borrowed = false; // Read for this database alone: no copy is needed before a change.
    // A page that can't keep others out gives the image a stamp of its own, so that nobody's blocks mix with its own.
    stamps = alone && stamp ? [stamp] : [];
    if (!stamps.length) await storeImage().catch(() => {});
    else {
      // A restore or another device may have put it there.
      wasStored.set(true);
      storeImageOfMany(db.file, changed);
    }
    await storeChanges();
    setTimeout(() => inBackground(key, makeRoom), ROOM_AFTER_MS);
  }

  const makeRoom = () => oneImageAtATime(() => db && makeRoomAhead(db.file));

  async function openPatiently(): Promise<void> {
    for (let attempt = 1; ; attempt++) {
      try {
        return await openStored();
      } catch (error) {
        if (attempt === OPENING_ATTEMPTS) throw error;
        await wait(250 * attempt);
      }
    }
  }

  const open = () => {
    opening ??= openPatiently().catch((error) => {
      opening = null;
      throw error;
    });
    return opening;
  };

  const letGo = () =>
    oneImageAtATime(async () => {
      await ownDatabases();
      stopImageTimer();
      refusals = 0;
      db?.close();
      db = null;
      opening = null;
    });

  return {
    open,
    get isOpen() {
      return db !== null;
    },
    all: (sql, params) => current().all(sql, params),
    get: (sql, params) => current().get(sql, params),
    async run(sql, params) {
      const changes = await whenFree((free) => free.run(sql, params));
      await storeChanges();
      return changes;
    },
    async script(sql) {
      try {
        await whenFree((free) => free.script(sql));
      } finally {
        // What ran before a failing statement stays.
        await storeChanges();
      }
    },
    async change(task) {
      const result = await whenFree((free) => free.transaction(() => task(free)));
      await storeChanges();
      return result;
    },
    async changeWithPauses(task) {
      // Neither the file nor its changes may be stored in the middle.
      const result = await oneImageAtATime(() =>
        oneLogAtATime(async () => {
          const database = current();
          const running = longTransaction(database, () => task(database));
          paused = running;
          try {
            return await running;
          } finally {
            paused = null;
          }
        }),
      );
      await storeChanges();
      return result;
    },
    changeOrFail: (task, shouldKeep) =>
      oneLogAtATime(async () => {
        const database = current();
        const { result, isChanged, undo, discard } = undoableChange(database, () => task(database));
        const isStored = isChanged && shouldKeep(result);
        if (!isStored) discard();
        else
          await storeChangedBlocks().catch((error) => {
            undo();
            throw error;
          });
        return { result, isStored };
      }),
    async settle() {
      await storeChanges();
      if (db?.file.changed.size) await storeImage();
    },
    async flush() {
      if (db) await storeImage();
    },
    async export() {
      current();
      await storeImage();
      return whenFree((free) => free.export());
    },
    read: async () =>
      db
        ? whenFree(({ file }) => copyWithPauses(file))
        : (await withStoredBlocks(key, await loadImage(key, store))).bytes,
    async import(bytes) {
      await opening?.catch(() => {});
      await ownDatabases();
      const next = await openSqlite(bytes);
      try {
        const found = next.get('PRAGMA quick_check(1)')?.quick_check;
        if (found !== 'ok') throw new CodedError('SQLITE_CORRUPT', `The database file is damaged: ${found}`);
        await prepare(next);
        await oneImageAtATime(async () => {
          const stamp = newStamp();
          next.file.changed.clear();
          await writeImage(key, store, stamp, next.file);
          db?.close();
          db = next;
          stamps = [stamp];
          later.clear();
        });
        opening = Promise.resolve();
      } catch (error) {
        next.close();
        throw error;
      }
    },
    async close() {
      if (!db) return;
      await storeChanges();
      if (imageTimer !== undefined) await storeImage().catch(() => {});
      await letGo();
    },
    async letGo() {
      await letGo();
      noteStored(key);
    },
    async forgetChanges() {
      wasStored.remove();
      await forgetOtherBlocks(key, 0).catch((error) => console.warn(`[${key}]`, error));
    },
  };
}
