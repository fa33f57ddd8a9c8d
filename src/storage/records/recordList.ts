import type { IDBPObjectStore } from 'idb';
import {
  CodedError,
  checksumKey,
  getChecked,
  hasErrorCode,
  isLostValueError,
  keptWhileSame,
  mendFromWorkCopy,
  pickLocaleText,
  putChecked,
} from '../../platform';
import { type ListSchema, listDatabase, readPictureTexts, withRecordPictures } from './listDatabases';
import { loadPictureHasher, pictureReferencesOf, picturesOfList, putPicturesIn, takePicturesOut } from './listPictures';
import { type FailureText, recordTransaction, withReason } from './recordTransaction';

interface RecordListOptions {
  database: string;
  key: string;
  failures: Record<'open' | 'read' | 'save', FailureText> &
    Partial<Record<'readInterrupted' | 'saveInterrupted', FailureText>>;
  /** Runs when a changed list is stored. */
  onStored?(): void;
}

/**
 * A list of the user's records that the browser keeps as one value. Pictures in any of their texts are stored apart:
 * the list gives references, and takes pictures and references alike.
 */
export interface RecordList<T> {
  read(): Promise<T[]>;
  /** The same for whoever only looks at it: it is read once until another list is stored, by whomever. */
  look(): Promise<readonly T[]>;
  /**
   * Changes the list in place and stores it, in one step for all windows. `edit` must not wait for anything, and may run
   * twice. Nothing is stored when it throws, or when `worthStoring` says no to its answer.
   */
  change<Answer>(edit: (records: T[]) => Answer, worthStoring?: (answer: Answer) => boolean): Promise<Answer>;
  /** The list with its pictures in place, as backups and the device sync carry it. */
  readWhole(): Promise<T[]>;
  /** Puts another list in its place, also where it is damaged. `onStored` doesn't run. */
  replaceWhole(records: readonly T[]): Promise<void>;
}

type Store<Mode extends IDBTransactionMode> = IDBPObjectStore<ListSchema, ['data'], 'data', Mode>;

const damagedError = (cause?: unknown) =>
  new CodedError(
    'RECORDS_DAMAGED',
    pickLocaleText(
      '저장 장치에서 파일이 손상되어 이 자료를 읽을 수 없습니다. 아무것도 덮어쓰지 않았습니다. ‘보관·불러오기’에서 백업을 불러와 주세요.',
      'The disk has damaged these records, so they can’t be read. Nothing was written over them. Restore a backup under “Backup & restore”.',
    ),
    { cause },
  );

export function recordList<T>({ database, key, failures, onStored }: RecordListOptions): RecordList<T> {
  const open = () => listDatabase(database)().catch((error) => Promise.reject(withReason(error, failures.open)));
  const ownPictures = picturesOfList(database, key);
  /** By this page. Those of others are known by the checksum alone. */
  let changes = 0;

  async function getList(store: Store<IDBTransactionMode>) {
    const {
      value = [],
      checksum,
      isSound,
    } = await getChecked(store, key).catch((error) => {
      throw isLostValueError(error) ? damagedError(error) : error;
    });
    if (!isSound || !Array.isArray(value)) throw damagedError();
    return { records: value as T[], isOfOlderRelease: value.length > 0 && !checksum };
  }

  /** Runs `build` in a transaction and stores the list that it gives, if any. */
  async function store(build: (data: Store<'readwrite'>) => Promise<readonly T[] | null>): Promise<void> {
    const hasher = await loadPictureHasher();

    async function putList(data: Store<'readwrite'>, records: readonly T[]) {
      const stored = new Set(await data.getAllKeys(IDBKeyRange.bound(ownPictures, `${ownPictures}\uffff`)));
      const list: T[] = [];
      for (const given of records) {
        const { record, pictures } = takePicturesOut(given, ownPictures, hasher);
        list.push(record);
        for (const [reference, picture] of pictures) {
          // Waiting for either lets the page go on between two pictures.
          await (stored.has(reference) ? data.getKey(reference) : data.put(picture, reference));
          stored.add(reference);
        }
      }
      const named = pictureReferencesOf(list);
      const unnamed = [...stored].filter((reference) => !named.has(reference));
      await Promise.all([putChecked(data, key, list), ...unnamed.map((reference) => data.delete(reference))]);
    }

    // A picture of another list goes when that list drops it, so this one needs its own. Reading it ends a transaction.
    const borrowed = new Map<string, string>();
    for (;;) {
      const transaction = (await open()).transaction('data', 'readwrite');
      const unread = await recordTransaction(transaction, async () => {
        const records = await build(transaction.store);
        const foreign = [...pictureReferencesOf(records)].filter(
          (each) => !each.startsWith(ownPictures) && !borrowed.has(each),
        );
        if (records && !foreign.length) await putList(transaction.store, putPicturesIn(records, borrowed));
        return foreign;
      }).catch((error) => {
        throw withReason(error, failures.save, failures.saveInterrupted);
      });
      if (!unread.length) {
        changes++;
        return;
      }
      const texts = await readPictureTexts(unread);
      for (const reference of unread) borrowed.set(reference, texts.get(reference) ?? reference);
    }
  }

  async function mending<Result>(task: () => Promise<Result>): Promise<Result> {
    try {
      return await task();
    } catch (error) {
      if (hasErrorCode(error, 'RECORDS_DAMAGED') && (await mendFromWorkCopy(database, 'data', key))) return task();
      throw error;
    }
  }

  async function readList() {
    const transaction = (await open()).transaction('data');
    return recordTransaction(transaction, () => getList(transaction.store)).catch((error) => {
      throw withReason(error, failures.read, failures.readInterrupted);
    });
  }

  async function read(): Promise<T[]> {
    const { records, isOfOlderRelease } = await readList();
    if (!isOfOlderRelease) return records;
    try {
      await store(async (data) => (await getList(data)).records);
    } catch (error) {
      if (hasErrorCode(error, 'RECORDS_DAMAGED')) throw error;
      console.warn(`[${database}] the pictures stay in the list for now`, error);
      return records;
    }
    return (await readList()).records;
  }

  async function versionOf(): Promise<string | undefined> {
    // Whatever is wrong with the store, `read` says it.
    const sum = await open()
      .then((db) => db.get('data', checksumKey(key)))
      .catch(() => undefined);
    return sum instanceof Uint32Array ? `${changes} ${sum}` : undefined;
  }

  return {
    read: () => mending(read),
    look: keptWhileSame(versionOf, () => mending(read)),
    async change<Answer>(edit: (records: T[]) => Answer, worthStoring = (_answer: Answer) => true) {
      let outcome!: { answer: Answer; isStored: boolean };
      await mending(() =>
        store(async (data) => {
          const { records } = await getList(data);
          const answer = edit(records);
          outcome = { answer, isStored: worthStoring(answer) };
          return outcome.isStored ? records : null;
        }),
      );
      if (outcome.isStored) onStored?.();
      return outcome.answer;
    },
    readWhole: async () => withRecordPictures(await mending(read)),
    replaceWhole: (records) => store(async () => records),
  };
}
