import { pickLocaleText } from '../../platform';
import { notifySyncEntryChanged } from '../images/localChanges';
import { mobileStoreResult, newestFirst, newLocalRecordId } from './deviceRecords';
import { withRecordPictures } from './listDatabases';
import { recordList } from './recordList';

export interface IllustrationSearchRecord {
  id: string;
  topic: string;
  keywords: unknown;
  comment: unknown;
  categories: unknown;
  intent_summary: unknown;
  search_focus: unknown;
  items: unknown;
  item_count: number;
  created_at: string;
  /** Set while the record is in the trash. */
  deleted_at: string | null;
}

type Request = Partial<Pick<IllustrationSearchRecord, 'topic' | 'keywords' | 'comment' | 'categories'>>;
type Answer = Partial<Pick<IllustrationSearchRecord, 'intent_summary' | 'search_focus' | 'items'>>;

/** For backups and the device sync, which take it whole. */
export const list = recordList<IllustrationSearchRecord>({
  database: 'halvenmoor_mobile_illustrations',
  key: 'records',
  failures: {
    open: ['예화 자료 저장소를 열 수 없습니다.', 'Could not open the illustration material storage.'],
    read: ['예화 자료를 읽을 수 없습니다.', 'Could not read the illustration material.'],
    save: ['예화 자료를 저장할 수 없습니다.', 'Could not save the illustration material.'],
  },
  onStored: () => notifySyncEntryChanged('idb-json', 'illustrations'),
});

export async function saveIllustrationSearch(request: Request, answer: Answer) {
  const record: IllustrationSearchRecord = {
    id: newLocalRecordId('illustration'),
    topic: request.topic ?? '',
    keywords: request.keywords ?? null,
    comment: request.comment ?? null,
    categories: request.categories ?? null,
    intent_summary: answer.intent_summary ?? null,
    search_focus: answer.search_focus ?? [],
    items: answer.items ?? [],
    item_count: Array.isArray(answer.items) ? answer.items.length : 0,
    created_at: new Date().toISOString(),
    deleted_at: null,
  };
  await list.change((records) => records.push(record));
  return mobileStoreResult(record);
}

export async function getIllustrationRecords(trash = false) {
  const records = (await list.look()).filter((record) => Boolean(record.deleted_at) === trash);
  return mobileStoreResult(records.sort(newestFirst('created_at')));
}

export async function getIllustrationRecord(id: string) {
  const record = (await list.look()).find((each) => each.id === id && !each.deleted_at);
  if (!record)
    throw new Error(pickLocaleText('예화 자료를 찾을 수 없습니다.', 'The illustration material could not be found.'));
  return mobileStoreResult(await withRecordPictures(record));
}

export const deleteIllustrationRecord = (id: string) => setTrashTime(id, new Date().toISOString());
export const restoreIllustrationRecord = (id: string) => setTrashTime(id, null);

async function setTrashTime(id: string, time: string | null) {
  const success = await list.change((records) => {
    const record = records.find((each) => each.id === id && Boolean(each.deleted_at) === (time === null));
    if (record) record.deleted_at = time;
    return Boolean(record);
  }, Boolean);
  return mobileStoreResult({ success });
}

/** Removes trashed records for good: those with the given ids, or all when none are given. */
export async function permanentlyDeleteIllustrationRecords(ids: readonly string[] = []) {
  await list.change((records) => {
    const kept = records.filter((record) => !record.deleted_at || (ids.length > 0 && !ids.includes(record.id)));
    records.splice(0, records.length, ...kept);
  });
  return mobileStoreResult({ success: true });
}
