import { announce, pickLocaleText } from '../../platform';
import { notifySyncEntryChanged } from '../images/localChanges';
import { mobileStoreResult, newestFirst, newLocalRecordId, withFields } from './deviceRecords';
import { withRecordPictures } from './listDatabases';
import { readDictionaryImageFile, saveDictionaryImageLocally } from './localDictionaryImageStore';
import { recordList } from './recordList';

/** A saved study, chat, analysis or dictionary entry with whatever its screen keeps in it. */
export interface ResearchRecord {
  id: string;
  type: string;
  query: string;
  /** Usually JSON. */
  content: string;
  created_at: string;
  updated_at: string;
  /** Set while the record is in the trash. */
  deleted_at: string | null;
  /** A data URL, bare base64 or a reference to a local image. */
  visual_image?: string | null;
  /** JSON text of a list of such images. */
  visual_images_history?: unknown;
  [field: string]: unknown;
}

/** For backups and the device sync, which take it whole. */
export const list = recordList<ResearchRecord>({
  database: 'halvenmoor_mobile_research_records',
  key: 'records',
  failures: {
    open: ['연구 자료 저장소를 열 수 없습니다.', 'Could not open the research material storage.'],
    read: ['연구 자료를 읽을 수 없습니다.', 'Could not read the research material.'],
    readInterrupted: ['연구 자료 읽기가 중단되었습니다.', 'Reading research material was interrupted.'],
    save: ['연구 자료를 저장할 수 없습니다.', 'Could not save the research material.'],
    saveInterrupted: ['연구 자료 저장이 중단되었습니다.', 'Saving research material was interrupted.'],
  },
  onStored() {
    notifySyncEntryChanged('idb-json', 'research-records');
    announce('halvenmoor-research-records-changed');
  },
});

const now = () => new Date().toISOString();

/** The records outside the trash, of one type when one is given. Their pictures are references. */
export async function getRecords(type?: string) {
  const records = (await list.look()).filter((record) => !record.deleted_at && (!type || record.type === type));
  return mobileStoreResult(records.sort(newestFirst('updated_at')));
}

export async function getDeletedRecords() {
  const records = (await list.look()).filter((record) => record.deleted_at);
  return mobileStoreResult(records.sort(newestFirst('deleted_at')));
}

export async function getRecordDetails(id: string) {
  const record = (await list.read()).find((each) => each.id === id && !each.deleted_at);
  if (!record)
    throw new Error(pickLocaleText('연구 자료를 찾을 수 없습니다.', 'The research material could not be found.'));
  return mobileStoreResult(
    await withRecordPictures(record.type === 'dictionary' ? await withLocalImages(record) : record),
  );
}

async function putRecord(fields: Partial<ResearchRecord>, createdAt?: string) {
  const id = fields.id ? String(fields.id) : newLocalRecordId('research');
  await list.change((records) => {
    const at = records.findIndex((record) => record.id === id);
    const stored = records[at];
    const record: ResearchRecord = {
      ...withFields(stored, fields),
      id,
      type: fields.type ?? stored?.type ?? 'study',
      query: fields.query ?? stored?.query ?? '',
      content: fields.content ?? stored?.content ?? '',
      created_at: createdAt ?? stored?.created_at ?? now(),
      updated_at: now(),
      deleted_at: null,
    };
    if (stored) records[at] = record;
    else records.push(record);
  });
  return mobileStoreResult({ success: true, id });
}

/** Adds a record, or changes the one with this id; one in the trash comes back. */
export const saveRecord = (fields: Partial<ResearchRecord>) => putRecord(fields);

/** The same, and the record's date can be corrected. */
export const updateRecord = (id: string, fields: Partial<ResearchRecord>) =>
  putRecord({ ...fields, id }, fields.created_at);

export async function deleteRecord(id: string) {
  const trashed = await list.change((records) =>
    setTrashTime(
      records.filter((record) => record.id === id && !record.deleted_at),
      now(),
    ),
  );
  return mobileStoreResult({ success: trashed > 0 });
}

/** Moves the given records to the trash, or all when none are given. */
export async function deleteRecords(ids: readonly string[] = []) {
  const deleted = await list.change((records) =>
    setTrashTime(
      records.filter((record) => !record.deleted_at && (ids.length === 0 || ids.includes(record.id))),
      now(),
    ),
  );
  return mobileStoreResult({ success: true, deleted });
}

export async function restoreRecords(ids: readonly string[]) {
  const restored = await list.change((records) =>
    setTrashTime(
      records.filter((record) => record.deleted_at && ids.includes(record.id)),
      null,
    ),
  );
  return mobileStoreResult({ success: true, restored });
}

function setTrashTime(records: ResearchRecord[], time: string | null): number {
  const updated_at = time ?? now();
  for (const record of records) Object.assign(record, { deleted_at: time, updated_at });
  return records.length;
}

/** Removes trashed records for good: those with the given ids, or all when none are given. */
export async function permanentlyDeleteRecords(ids: readonly string[] = []) {
  const deleted = await list.change((records) => {
    const kept = records.filter((record) => !record.deleted_at || (ids.length > 0 && !ids.includes(record.id)));
    return records.splice(0, records.length, ...kept).length - kept.length;
  });
  return mobileStoreResult({ success: true, deleted });
}

/** Moves the pictures out of an older dictionary record into files of their own; the record keeps references. */
async function withLocalImages(record: ResearchRecord): Promise<ResearchRecord> {
  try {
    const { visual_image, visual_images_history: stored } = record;
    const history: unknown = typeof stored === 'string' ? JSON.parse(stored) : stored;
    const image = await localImage(visual_image);
    const images = Array.isArray(history) ? await Promise.all(history.map(localImage)) : null;
    if (image === visual_image && (!images || images.every((each, at) => each === (history as unknown[])[at])))
      return record;

    return await list.change((records) => {
      const current = records.find(({ id }) => id === record.id);
      if (!current) return record;
      const changedMeanwhile =
        current.deleted_at ||
        current.updated_at !== record.updated_at ||
        current.visual_image !== visual_image ||
        current.visual_images_history !== stored;
      if (changedMeanwhile) return current;
      current.visual_image = image;
      if (images) current.visual_images_history = JSON.stringify(images);
      return current;
    });
  } catch (error) {
    // The pictures are still in the record; the next opening tries again.
    console.warn('[research records] pictures stay in the record', error);
    return record;
  }
}

const BARE_BASE64 = /^[A-Za-z0-9+/=]+$/;

async function localImage<T>(value: T): Promise<T | string> {
  const url = typeof value === 'string' && imageDataUrl((await withRecordPictures(value)).trim());
  if (!url) return value;
  const reference = await saveDictionaryImageLocally(url);
  await readDictionaryImageFile(reference); // The pixels leave the record only when the file can be read.
  return reference;
}

function imageDataUrl(text: string): string | null {
  if (text.toLowerCase().startsWith('data:image/')) return text;
  const isJpeg = text.startsWith('/9j/');
  if (!BARE_BASE64.test(text) || !(isJpeg || text.length >= 100)) return null;
  return `data:image/${isJpeg ? 'jpeg' : 'png'};base64,${text}`;
}
