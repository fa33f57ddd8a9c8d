import { jsonReader, settingsAreStored, storedValue } from '../../platform';
import { mobileStoreResult, newestFirst, newLocalRecordId, notSavedError, withFields } from './deviceRecords';

/** A sermon series or to-do with every field that its screen gives. */
export interface LocalListRecord {
  id: string;
  created_at: string;
  updated_at: string;
  [field: string]: unknown;
}

const storedList = (key: string) =>
  storedValue<readonly LocalListRecord[]>({
    key,
    read: jsonReader((value) => (Array.isArray(value) ? value : undefined)),
    write: JSON.stringify,
    fallback: [],
    keepsUnreadable: true,
  });

/** The JSON list under a key of the settings store; empty when there is none or it can't be read. */
export const readLocalList = (key: string): readonly LocalListRecord[] => storedList(key).get();

async function writeLocalList(key: string, records: readonly LocalListRecord[]): Promise<void> {
  if (!storedList(key).set(records)) throw notSavedError();
  await settingsAreStored();
}

async function saveRecord(key: string, idPrefix: string, fields: Partial<LocalListRecord>) {
  const records = readLocalList(key);
  const id = fields.id ? String(fields.id) : newLocalRecordId(idPrefix);
  const stored = records.find((record) => record.id === id);
  const now = new Date().toISOString();
  // One that was deleted comes back to its place.
  const created_at = stored?.created_at ?? (fields.created_at || now);
  const record = { ...withFields(stored, fields), id, created_at, updated_at: now };
  await writeLocalList(key, stored ? records.map((each) => (each === stored ? record : each)) : [...records, record]);
  return mobileStoreResult<LocalListRecord>(record);
}

async function deleteRecord(key: string, id: string) {
  await writeLocalList(
    key,
    readLocalList(key).filter((record) => record.id !== id),
  );
  return mobileStoreResult({ success: true });
}

const SERIES = 'halvenmoor.mobile.series';
const TODOS = 'halvenmoor.mobile.todos';

export const getMobileSermonSeries = async () =>
  mobileStoreResult([...readLocalList(SERIES)].sort(newestFirst('created_at')));
export const saveMobileSermonSeries = (fields: Partial<LocalListRecord>) => saveRecord(SERIES, 'series', fields);
export const deleteMobileSermonSeries = (id: string) => deleteRecord(SERIES, id);

export const getMobileSermonTodos = async () =>
  mobileStoreResult([...readLocalList(TODOS)].sort((a, b) => newestFirst('created_at')(b, a)));
export const saveMobileSermonTodo = (fields: Partial<LocalListRecord>) => saveRecord(TODOS, 'todo', fields);
export const deleteMobileSermonTodo = (id: string) => deleteRecord(TODOS, id);
