import { verseEditStoreTexts } from '../../i18n';
import { isPlainObject, pickTexts } from '../../platform';
import { type BibleEditRecord, compareClock, isVerseRecord, newestBySubject, subjectOf } from './bibleEditRecord';
import { loadAllOverrideRecords } from './bibleTextOverrideStore';
import { validateOverrideRecord } from './checkEditRecord';
import { changeRecords, MAX_BACKUP_RECORDS, recordsUnder } from './editRecords';

const DAY_MS = 24 * 60 * 60 * 1000;
/** So long an undo marker waits for the user's other devices. */
const TOMB_LIFE_MS = 365 * DAY_MS;
/** A clock that is further ahead would win against every later edit. */
const MAX_FUTURE_SKEW_MS = DAY_MS;

const isExpired = (record: BibleEditRecord, now: number) =>
  record.kind === 'verseTomb' && record.updatedAt < now - TOMB_LIFE_MS;
const isFarAhead = ({ updatedAt }: BibleEditRecord, now: number) => updatedAt > now + MAX_FUTURE_SKEW_MS;

/** Forgets the undo markers that every device must have seen by now. */
export async function purgeExpiredTombs(now = Date.now()): Promise<number> {
  const { remove } = await changeRecords([recordsUnder()], (records) => ({
    remove: records.filter((record) => isExpired(record, now)),
    add: [],
  }));
  return remove.length;
}

/**
 * What this device tells the others: what holds for each verse, then for each Bible. An edit that was made while the clock
 * was far ahead waits for its date: with it the others would refuse all the rest.
 */
export async function exportBibleEditSyncState(now = Date.now()): Promise<BibleEditRecord[]> {
  const newest = [...newestBySubject(await loadAllOverrideRecords()).values()].filter(
    (record) => !isExpired(record, now) && !isFarAhead(record, now),
  );
  return [...newest.filter(isVerseRecord), ...newest.filter((record) => !isVerseRecord(record))];
}

/** How many edits wait for their date. */
export async function countWaitingBibleEdits(now = Date.now()): Promise<number> {
  const newest = newestBySubject(await loadAllOverrideRecords());
  return [...newest.values()].filter((record) => isFarAhead(record, now)).length;
}

/** What a merge did, in numbers of verses; `settings` counts Bibles. */
export interface BibleEditMergeStats {
  applied: number;
  removed: number;
  tombsStored: number;
  settings: number;
  unchanged: number;
  /** Lists that were refused whole, and how many of them for a clock that is too far ahead. */
  rejectedDevices: number;
  futureRejected: number;
}

function validateRemoteBibleEdits(list: unknown, now: number): BibleEditRecord[] | 'format' | 'future' {
  if (!Array.isArray(list) || list.length > MAX_BACKUP_RECORDS) return 'format';
  const records = list.flatMap((entry) => validateOverrideRecord(entry) ?? []);
  if (records.length < list.length) return 'format';
  return records.some((record) => isFarAhead(record, now)) ? 'future' : records;
}

/** Takes over what is newer on the user's other devices; `lists` has one list for each. */
export async function mergeRemoteBibleEdits(
  lists: readonly unknown[],
  { now = Date.now() } = {},
): Promise<BibleEditMergeStats> {
  const checked = lists.map((list) => validateRemoteBibleEdits(list, now));
  const theirs = newestBySubject(checked.flatMap((list) => (Array.isArray(list) ? list : [])));
  const stats: BibleEditMergeStats = {
    applied: 0,
    removed: 0,
    tombsStored: 0,
    settings: 0,
    unchanged: 0,
    rejectedDevices: checked.filter((list) => !Array.isArray(list)).length,
    futureRejected: checked.filter((list) => list === 'future').length,
  };
  if (!theirs.size) return stats;

  await changeRecords([recordsUnder()], (records) => {
    const ours = newestBySubject(records);
    const taken = new Map<string, BibleEditRecord>();
    for (const [subject, record] of theirs) {
      const own = ours.get(subject);
      const isNewer = !own || compareClock(record, own) > 0;
      if (record.kind === 'version') {
        if (!isNewer) continue;
        stats.settings += 1;
        taken.set(subject, { ...record, sourceApply: own?.kind === 'version' && own.sourceApply });
        continue;
      }
      if (isNewer) taken.set(subject, record);
      if (!isNewer) stats.unchanged += 1;
      else if (record.kind !== 'verseTomb') stats.applied += 1;
      else if (own && own.kind !== 'verseTomb') stats.removed += 1;
      else stats.tombsStored += 1;
    }
    return { remove: records.filter((record) => taken.has(subjectOf(record))), add: [...taken.values()] };
  });
  return stats;
}

/** The three lists that a backup keeps apart. */
type Family = 'spacing' | 'letters' | 'undone';
const FAMILIES: Readonly<Record<BibleEditRecord['kind'], Family>> = {
  verse: 'spacing',
  version: 'spacing',
  verseText: 'letters',
  verseTomb: 'undone',
};
const isOf = (family: Family) => (record: BibleEditRecord) => FAMILIES[record.kind] === family;

export async function exportBackupRecords(): Promise<Record<'overrides' | 'textEdits' | 'tombs', BibleEditRecord[]>> {
  const records = await loadAllOverrideRecords();
  return {
    overrides: records.filter(isOf('spacing')),
    textEdits: records.filter(isOf('letters')),
    tombs: records.filter(isOf('undone')),
  };
}

/** Why a list can't be taken over; what it may not hold is said by family where that helps. */
interface ListFaults extends Partial<Record<Family, string>> {
  format: string;
  tooMany?: string;
  entry: string;
}

/**
 * The list when every entry belongs to the family; throws otherwise. Work records of earlier releases don't count, and
 * of a record that stands there twice the later one does.
 */
function checkFamilyList(value: unknown, family: Family, faults: ListFaults): BibleEditRecord[] {
  if (!Array.isArray(value)) throw new Error(faults.format);
  if (faults.tooMany && value.length > MAX_BACKUP_RECORDS) throw new Error(faults.tooMany);
  const entries = family === 'spacing' ? value.filter((entry) => !isPlainObject(entry) || entry.kind !== 'op') : value;
  const records = new Map<string, BibleEditRecord>();
  for (const entry of entries) {
    const record = validateOverrideRecord(entry);
    if (!record) throw new Error(faults.entry);
    const found = FAMILIES[record.kind];
    if (found !== family) throw new Error(faults[found] ?? faults.entry);
    records.set(subjectOf(record), record);
  }
  return [...records.values()];
}

const checkBackupList = (family: Family) => (list: unknown) =>
  checkFamilyList(list, family, pickTexts(verseEditStoreTexts).backup[family]);

/** These check a list of a backup and store nothing. */
export const importOverridesFromBackup = checkBackupList('spacing');
export const importTextEditsFromBackup = checkBackupList('letters');
export const importTombsFromBackup = checkBackupList('undone');

const replaceFamily = (family: Family) => async (list: unknown) => {
  const add = checkFamilyList(list, family, pickTexts(verseEditStoreTexts).restore[family]);
  // What was within the limits of the backup may come back whole.
  await changeRecords([recordsUnder()], (records) => ({ remove: records.filter(isOf(family)), add }), Infinity);
};

/** These put the list of a backup in place of what is stored. */
export const replaceAllOverrideRecords = replaceFamily('spacing');
export const replaceAllTextEditRecords = replaceFamily('letters');
export const replaceAllTombRecords = replaceFamily('undone');
