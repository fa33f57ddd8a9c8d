// A backup as a file on this device.

import { api } from '../../api';
import { backupTexts } from '../../i18n';
import { recordHomeEvent } from '../../places';
import {
  fieldsOf,
  isPhoneShellApp,
  isStandaloneMode,
  jsonReader,
  pickTexts,
  saveBlobWithPathPicker,
  storedValue,
} from '../../platform';
import { type Row, readLeftOut } from '../archive/content';
import { readBackupReportHeader } from '../archive/report';
import { ENCRYPTED_BACKUP_EXTENSION } from '../archive/sealedFile';
import type { BackupOptions } from '../sections/section';

const status = storedValue<Row>({
  key: 'halvenmoor.mobile.backupStatus',
  read: jsonReader(fieldsOf),
  write: JSON.stringify,
  fallback: { latest: null, schedulerRunning: false },
});

export const readBackupStatus = async () => ({ data: status.get() });

export const todayUtcDate = (): string => new Date().toISOString().slice(0, 10);

export const isEncryptedBackupName = (name: string): boolean => name.toLowerCase().endsWith(ENCRYPTED_BACKUP_EXTENSION);

async function build(key: string | null, options: BackupOptions) {
  if (!isStandaloneMode()) return api.exportBackup();
  const { createPlainBackup, exportEncryptedBackup } = await import('../sections/createBackup');
  return key ? exportEncryptedBackup(key, options) : createPlainBackup(options);
}

/** Without a key it is a plain ZIP. Null when the user cancels the save. */
export async function saveBackupFile(
  key: string | null,
  { stem = 'halvenmoor_backup_', ...options }: BackupOptions & { stem?: string } = {},
) {
  const fileName = stem + todayUtcDate() + (key ? ENCRYPTED_BACKUP_EXTENSION : '.zip');
  const { data, headers } = await build(key, options);
  const result = await saveBlobWithPathPicker(data as Blob, fileName);
  if (!result.saved) return null;
  // A phone that only shared the file can't say that it lies anywhere.
  if (isPhoneShellApp() && !result.uri && result.path === fileName)
    throw new Error(pickTexts(backupTexts).unconfirmedLocation);
  const mtime = new Date().toISOString();
  status.set({ ...status.get(), latest: { name: fileName, mtime } });
  recordHomeEvent('file', mtime);
  const report = readBackupReportHeader(headers);
  return { name: result.path, report, leftOut: readLeftOut(report?.leftOut) };
}
