import { type IDBPDatabase, openDB } from 'idb';
import { isPlainObject, parseJsonLoose, runOnce } from '../../platform';

/** Where a chapter of a commentary lies. Earlier releases kept such records in whatever database was at hand. */
interface StoredChapter {
  database: string;
  store: string;
  key: IDBValidKey;
  code: string;
  book: string;
  chapter: number;
}

const CHAPTER_KEY = /^(?:commentary:)?([^:]+):([1-3]?[a-z]{2,3}):(\d+)$/i;
const MOST_RECORDS = 5000;

const normalizeCode = (code: string) =>
  code
    .trim()
    .toLowerCase()
    .replace(/[-_ ]?(?:commentary|주석)$/, '')
    .replace(/[^a-z0-9가-힣]/g, '');

function recordOf(value: unknown) {
  const record = parseJsonLoose(value);
  if (!isPlainObject(record) || !isPlainObject(record.verses)) return null;
  const { resourceCode, bookUsfm, chapter, verses } = record;
  return { resourceCode, bookUsfm, chapter, verses };
}

/** Never creates one: it may have been deleted since it was listed, and an empty one would stand in its owner's way. */
const openExisting = (name: string) =>
  openDB(name, undefined, {
    upgrade(_db, _oldVersion, _newVersion, transaction) {
      transaction.done.catch(() => {});
      transaction.abort();
    },
  });

async function chaptersOfStore(db: IDBPDatabase, store: string): Promise<StoredChapter[]> {
  const found: StoredChapter[] = [];
  const add = (key: IDBValidKey, code: unknown, book: unknown, chapter: unknown) =>
    found.push({
      database: db.name,
      store,
      key,
      code: normalizeCode(String(code)),
      book: String(book).toUpperCase(),
      chapter: Number(chapter),
    });
  for (const key of await db.getAllKeys(store)) {
    const match = CHAPTER_KEY.exec(String(key));
    if (match) add(key, match[1], match[2], match[3]);
  }
  const records = db.transaction(store).store;
  // Where the keys are names they have told all, and the values may be whole module databases.
  if (found.length || (records.keyPath === null && !records.autoIncrement)) return found;
  let cursor = await records.openCursor();
  for (let count = 0; cursor && count < MOST_RECORDS; count++) {
    const record = recordOf(cursor.value);
    if (!record) break;
    add(cursor.key, record.resourceCode, record.bookUsfm, record.chapter);
    cursor = await cursor.continue();
  }
  return found;
}

/** One walk for the whole run. */
const findChapters = runOnce(async () => {
  const found: StoredChapter[] = [];
  for (const { name } of (await indexedDB.databases?.()) ?? []) {
    if (!name) continue;
    const db = await openExisting(name);
    try {
      for (const store of db.objectStoreNames) found.push(...(await chaptersOfStore(db, store)));
    } finally {
      db.close();
    }
  }
  return found;
});

/** What a stored chapter says of a verse, or of all its verses; null when there is no such record. */
export async function readStoredComment(
  code: string,
  book: string,
  chapter: number,
  verse?: number,
): Promise<string | null> {
  const wanted = normalizeCode(code);
  const place = (await findChapters()).find(
    (stored) =>
      stored.book === book &&
      stored.chapter === chapter &&
      stored.code !== '' &&
      wanted !== '' &&
      (stored.code.includes(wanted) || wanted.includes(stored.code)),
  );
  if (!place) return null;
  const db = await openExisting(place.database);
  try {
    const verses = recordOf(await db.get(place.store, place.key))?.verses ?? {};
    const texts = verse ? [verses[verse]] : Object.values(verses);
    return (
      texts
        .map((text) => String(text ?? '').trim())
        .filter(Boolean)
        .join('\n\n') || null
    );
  } finally {
    db.close();
  }
}
