// The backups at a place, with what is known of each.

import { autoBackupTimeFromName, type BackupEntry } from '../../places';
import { isMobileApp } from '../../platform';
import { isBackupSummaryEmpty } from '../archive/summary';
import { networkFacts } from '../auto/autoBackupRunners';
import { readManualBackupLog } from '../byHand/backupNow';
import { type BackupLedgerEntry, readBackupLedger } from './ledger';

export interface RestoreListEntry extends BackupEntry {
  /** In milliseconds since 1970; 0 when it isn't known. */
  time: number;
  info?: BackupLedgerEntry;
  isEmpty: boolean;
}

/** Newest first; those known to be empty come last. */
export function restoreEntries(listed: readonly BackupEntry[]): RestoreListEntry[] {
  const ledger = readBackupLedger();
  const logged = new Map(readManualBackupLog().map(({ name, at }) => [name, Date.parse(at)]));
  return listed
    .map(({ id, name, storedAt }) => {
      const info = ledger.get(id);
      return {
        id,
        name,
        storedAt,
        info,
        time: autoBackupTimeFromName(name) ?? logged.get(name) ?? storedAt ?? 0,
        isEmpty: isBackupSummaryEmpty(info?.summary),
      };
    })
    .sort((a, b) => Number(a.isEmpty) - Number(b.isEmpty) || b.time - a.time || a.name.localeCompare(b.name));
}

export function formatRestoreDate(time: number, isKorean: boolean): string {
  const at = new Date(time);
  const two = (number: number) => String(number).padStart(2, '0');
  const [year, month, day] = [at.getFullYear(), at.getMonth() + 1, at.getDate()];
  return `${isKorean ? `${year}년 ${month}월 ${day}일` : `${year}-${two(month)}-${two(day)}`} ${two(at.getHours())}:${two(at.getMinutes())}`;
}

/** Looking into backups ahead costs their download. */
export function canAutoCheckBackups(): boolean {
  const { saveData, type, effectiveType = '' } = networkFacts();
  const isPhone = isMobileApp() || /android|iphone|ipad|ipod/i.test(navigator.userAgent);
  return !isPhone && !saveData && type !== 'cellular' && !/[23]g$/.test(effectiveType);
}
