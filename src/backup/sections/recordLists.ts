import { generatedImageList, ostrelDrafts, pellisandDrafts } from '../../api';
import { hasErrorCode, isPlainObject, textOf, yieldToPage } from '../../platform';
import {
  dictionaryImageBackupPath,
  joinInWorker,
  mobileIllustrationStore,
  mobileResearchRecordStore,
  newestFirst,
  type RecordList,
  readDictionaryImageFile,
  recordPictureBytes,
  restoreDictionaryImageAttachment,
  withRecordPictures,
} from '../../storage';
import {
  BACKUP_RECORD_STORES,
  collectDictionaryImageRefs,
  type Gathered,
  MOST_ARCHIVE_BYTES,
  type Row,
  rowsOf,
  type StoreLabel,
} from '../archive/content';
import { refusal } from '../archive/refusal';
import type { Section } from './section';

const LISTS: Record<StoreLabel, Pick<RecordList<unknown>, 'read' | 'readWhole' | 'replaceWhole'>> = {
  'research-records': mobileResearchRecordStore.list,
  illustrations: mobileIllustrationStore.list,
  'generated-images': generatedImageList,
  'ostrel-drafts': ostrelDrafts.records,
  'pellisand-drafts': pellisandDrafts.records,
};

/** Record by record, each with its pictures in place: the whole list at once would stop the page. */
async function jsonOf(records: readonly unknown[]): Promise<Blob[]> {
  const parts: Blob[] = [];
  for (const record of records) {
    parts.push(new Blob([JSON.stringify(await withRecordPictures(record))]));
    await yieldToPage();
  }
  return parts;
}

const blobOf = async (records: readonly unknown[]) =>
  new Blob(['[', ...(await jsonOf(records)).flatMap((part, at) => (at ? [',', part] : [part])), ']']);

/** As text they take a third more. Reading those that can't have room, only to leave them out, would take minutes. */
async function withRoom(pictures: readonly Row[]): Promise<Row[]> {
  const kept: Row[] = [];
  let bytes = 0;
  for (const record of pictures) {
    bytes += await recordPictureBytes(record);
    if (bytes > MOST_ARCHIVE_BYTES * 0.75) break;
    kept.push(record);
  }
  return kept;
}

async function readDictionaryPictures(into: Gathered, studies: unknown): Promise<void> {
  for (const reference of collectDictionaryImageRefs(studies)) {
    try {
      const path = dictionaryImageBackupPath(reference);
      into.dictionaryImages.push({ reference, path, file: await readDictionaryImageFile(reference) });
    } catch {
      into.leftOut.lostPictures = [...(into.leftOut.lostPictures ?? []), reference];
    }
  }
}

/** What the device had, and the backup lacks; generated pictures don't travel. */
async function withLater(stores: Row, present: Row): Promise<Row> {
  const lists = { ...stores };
  for (const name of BACKUP_RECORD_STORES) {
    const [records, later] = [stores[name], present[name]];
    if (name === 'generated-images' || !Array.isArray(records) || !Array.isArray(later)) continue;
    const own = await blobOf(later);
    const others = await blobOf(records);
    const { file } = await joinInWorker({ kind: 'json', name, own, others, before: own, state: 'restored' });
    if (file) lists[name] = JSON.parse(new TextDecoder().decode(file));
  }
  return lists;
}

async function replaceLists(lists: Row): Promise<void> {
  for (const label of BACKUP_RECORD_STORES) {
    const list = lists[label];
    if (Array.isArray(list)) await LISTS[label].replaceWhole(list);
  }
}

/** Studies, illustration searches, generated pictures and method drafts; and the pictures of dictionary studies. */
export const recordLists: Section<Row> = {
  name: 'record lists',

  async count(into) {
    const lists = BACKUP_RECORD_STORES.map(async (label) => [label, await LISTS[label].read()]);
    into.stores = Object.fromEntries(await Promise.all(lists));
  },

  async read(into, { signal }) {
    for (const label of BACKUP_RECORD_STORES) {
      signal?.throwIfAborted();
      try {
        let records = await LISTS[label].read();
        if (label === 'generated-images') {
          const all = rowsOf(records).sort(newestFirst('created_at'));
          records = await withRoom(all);
          into.pictureTimes = all.map((picture) => textOf(picture.created_at));
          if (records.length < all.length) {
            into.leftOut.generatedImages = all.length - records.length;
            into.leftOut.generatedUntil = into.pictureTimes[records.length];
          }
        }
        // Also an empty list, so that restoring a safety copy takes away what a restore has brought.
        into.stores[label] = await jsonOf(records);
        if (label === 'research-records') await readDictionaryPictures(into, records);
      } catch (error) {
        throw refusal('BACKUP_UNREADABLE', { label }, error);
      }
    }
  },

  async check({ stores }) {
    for (const [key, list] of Object.entries(stores)) {
      if (!Object.hasOwn(LISTS, key)) throw refusal('UNKNOWN_STORE', { key });
      if (list !== null && !(Array.isArray(list) && list.every(isPlainObject))) throw refusal('STORE_FORMAT', { key });
    }
  },

  async snapshot({ stores }) {
    const lists: Row = {};
    for (const label of BACKUP_RECORD_STORES.filter((each) => stores[each]))
      lists[label] = await LISTS[label].readWhole().catch((error) => {
        // Nothing of it can be saved, and that is when a backup is needed.
        if (hasErrorCode(error, 'RECORDS_DAMAGED')) return null;
        throw error;
      });
    return lists;
  },

  async replace({ stores: restored, leftOut, keepsLater, dictionaryImages = new Map<string, Blob>() }, present) {
    const stores = keepsLater ? await withLater(restored, present) : restored;
    // These need no undo: each is named by its content, and nothing shows it without its record.
    for (const [reference, file] of dictionaryImages)
      await restoreDictionaryImageAttachment(reference, new Uint8Array(await file.arrayBuffer()));
    const pictures = rowsOf(stores['generated-images']);
    const arriving = new Set(pictures.map(({ id }) => id));
    // Those that had no room in the backup stay on the device.
    const older = leftOut.generatedImages && pictures.length ? rowsOf(await LISTS['generated-images'].readWhole()) : [];
    const kept = older.filter(({ id }) => !arriving.has(id));
    await replaceLists(kept.length ? { ...stores, 'generated-images': [...pictures, ...kept] } : stores);
  },

  putBack: replaceLists,
};
