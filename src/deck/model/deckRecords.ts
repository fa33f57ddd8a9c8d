// Decks and the AI's answers for them, as JSON texts. The settings store would be full after some 180 decks.
import type { DBSchema } from 'idb';
import {
  deleteChecked,
  getChecked,
  isChecksumKey,
  isLostValueError,
  mendFromWorkCopy,
  pickLocaleText,
  putChecked,
  recordDb,
  showLastingNotice,
  storedValue,
} from '../../platform';
import { dbQuery, recordTransaction } from '../../storage';

export const DECK_KEY_PREFIX = 'halvenmoor.pptStudio.slides.v3:';
/** A deck as it was before the AI changed it. */
export const PREVIOUS_DECK_KEY_PREFIX = 'halvenmoor.pptStudio.slides.v3.previous:';
/** What was left of a deck that could not be read: a list of texts. */
export const DAMAGED_DECK_KEY_PREFIX = 'halvenmoor.pptStudio.slides.v3.damaged:';
export const LEGACY_DECK_KEY_PREFIX = 'halvenmoor.pptStudio.slides.v2:';
export const AI_PLAN_KEY_PREFIX = 'halvenmoor.pptStudio.aiPlan.v1:';
export const AI_ANALYSIS_KEY_PREFIX = 'halvenmoor.pptStudio.aiAnalysis.v1:';
/** A picture that decks share, by its hash. */
export const DECK_PICTURE_KEY_PREFIX = 'halvenmoor.pptStudio.picture.v1:';

const SERMON_PREFIXES = [
  ...[DECK_KEY_PREFIX, PREVIOUS_DECK_KEY_PREFIX, DAMAGED_DECK_KEY_PREFIX],
  ...[AI_PLAN_KEY_PREFIX, AI_ANALYSIS_KEY_PREFIX],
];
export const isDeckRecordKey = (key: string): boolean =>
  [...SERMON_PREFIXES, DECK_PICTURE_KEY_PREFIX].some((prefix) => key.startsWith(prefix));

export interface TextStore {
  getItem(key: string): Promise<string | null> | string | null;
  setItem(key: string, text: string): Promise<void> | void;
}

/** Texts, each with its checksum: most decks are so large that no browser notices damage to them. */
interface Schema extends DBSchema {
  records: { key: string; value: unknown };
}

const NAME = 'halvenmoor-decks';
const database = recordDb<Schema>({
  name: NAME,
  holds: 'work',
  version: 1,
  upgrade: (db) => void db.createObjectStore('records'),
});

/** From the host's copy where the disk has damaged it. What can't be mended comes as it is, if anything is left. */
async function readRecord(key: string): Promise<{ text: string | undefined; isSound: boolean }> {
  const read = async () =>
    getChecked((await database()).transaction('records').store, key).catch((error) => {
      if (isLostValueError(error)) return { value: undefined, isSound: false };
      throw error;
    });
  let found = await read();
  if (!found.isSound && (await mendFromWorkCopy(NAME, 'records', key))) found = await read();
  return { text: typeof found.value === 'string' ? found.value : undefined, isSound: found.isSound };
}

const tellDamaged = () =>
  showLastingNotice('damaged slides', {
    type: 'warning',
    title: pickLocaleText('이 설교의 슬라이드가 손상되었습니다', 'The slides of this sermon are damaged'),
    message: pickLocaleText(
      '저장 장치에서 손상되어 온전히 읽을 수 없습니다. 슬라이드를 살펴보시고, 빠지거나 틀린 것이 있으면 ‘보관·불러오기’에서 백업을 불러와 주세요.',
      'The disk has damaged them. Look through the slides, and restore a backup under “Backup & restore” if anything is missing or wrong.',
    ),
    onClose() {},
  });

const inSettings = (key: string) => storedValue<string | null>({ key, read: (text) => text, fallback: null });

/** Their slides may still be open: what is saved of them later would stay for good. */
const erasedSermons = new Set<string>();

/** A sermon may come back under its id, as from another computer. Then its new slides count. */
async function isErased(key: string): Promise<boolean> {
  const ids = SERMON_PREFIXES.flatMap((prefix) => (key.startsWith(prefix) ? key.slice(prefix.length) : []));
  const id = ids.find((each) => erasedSermons.has(each));
  if (id === undefined) return false;
  const sql = 'SELECT id FROM sermons WHERE id = ? UNION SELECT id FROM analysis_sermons WHERE id = ?';
  const isBack = (await dbQuery('sermons', sql, [id, id])).length > 0;
  if (isBack) erasedSermons.delete(id);
  return !isBack;
}

/** Also the `cache` of the AI's plans. What earlier releases left in the settings store is moved over when it is read. */
export const deckRecordStore: TextStore = {
  async getItem(key) {
    const { text, isSound } = await readRecord(key);
    if (!isSound && key.startsWith(DECK_KEY_PREFIX)) tellDamaged();
    if (text !== undefined) return text;
    const older = inSettings(key).get();
    if (older === null || !isDeckRecordKey(key)) return older;
    try {
      await deckRecordStore.setItem(key, older);
      inSettings(key).remove();
    } catch (error) {
      console.warn('[pptStudio] A deck stays in the settings store.', error);
    }
    return older;
  },
  async setItem(key, text) {
    if (await isErased(key)) return;
    const transaction = (await database()).transaction('records', 'readwrite');
    await recordTransaction(transaction, () => putChecked(transaction.store, key, text));
  },
};

export async function removeDeckRecord(key: string): Promise<void> {
  const transaction = (await database()).transaction('records', 'readwrite');
  await recordTransaction(transaction, () => deleteChecked(transaction.store, key));
}

/** All that is kept for these sermons, also by earlier releases. */
export const deckKeysOf = (sermonIds: readonly string[]): string[] =>
  sermonIds.flatMap((id) => [...SERMON_PREFIXES, LEGACY_DECK_KEY_PREFIX].map((prefix) => prefix + id));

export async function eraseDecksOf(sermonIds: readonly string[]): Promise<void> {
  for (const id of sermonIds) erasedSermons.add(id);
  const keys = deckKeysOf(sermonIds);
  const { store, done } = (await database()).transaction('records', 'readwrite');
  await Promise.all([...keys.map((key) => deleteChecked(store, key)), done]);
  for (const key of keys) inSettings(key).remove();
}

export const listDeckRecordKeys = async (): Promise<string[]> =>
  (await (await database()).getAllKeys('records')).filter((key) => !isChecksumKey(key));

/** The ids of the sermons that have slides. */
export async function listSermonsWithDeck(): Promise<Set<string>> {
  const keys = await listDeckRecordKeys();
  return new Set(keys.flatMap((key) => (key.startsWith(DECK_KEY_PREFIX) ? key.slice(DECK_KEY_PREFIX.length) : [])));
}

/** For a backup: every text by its key. `onDamaged` hears the keys of those of which something is lost. */
export async function listDeckRecords(onDamaged = (_key: string) => {}): Promise<Record<string, string>> {
  const texts: Record<string, string> = {};
  // The pictures last: a deck may get a new one meanwhile.
  for (const arePictures of [false, true])
    for (const key of await listDeckRecordKeys()) {
      if (key.startsWith(DECK_PICTURE_KEY_PREFIX) !== arePictures) continue;
      const { text, isSound } = await readRecord(key);
      if (!isSound) onDamaged(key);
      if (text !== undefined) texts[key] = text;
    }
  return texts;
}

/** All or nothing. Keys that are no deck's are passed over; with `replace`, what the backup lacks is removed. */
export async function restoreDeckRecords(
  records: Readonly<Record<string, unknown>>,
  { replace = false } = {},
): Promise<void> {
  const transaction = (await database()).transaction('records', 'readwrite');
  const { store } = transaction;
  await recordTransaction(transaction, () =>
    Promise.all([
      replace && store.clear(),
      ...Object.entries(records).map(
        ([key, text]) => isDeckRecordKey(key) && typeof text === 'string' && putChecked(store, key, text),
      ),
    ]),
  );
}
