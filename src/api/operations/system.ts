import { mobileIllustrationStore, mobileResearchRecordStore } from '../../storage';
import { backendOnly, del, formOf, get, onDeviceOr, post } from '../backend/client';
import { answersOf } from '../localAnswers';
import { getSettings, saveSettings } from '../settings';
import { permanentlyDeleteGeneratedImages } from './imageStore';

const backup = answersOf('backup');
const overview = answersOf('overview');
const sermons = answersOf('sermons');
const analysisSermons = answersOf('analysisSermons');

/** Every trash is emptied as far as it can be, also when another one fails. */
async function emptyTrashHere() {
  const results = await Promise.allSettled([
    sermons.emptySermonTrash(),
    analysisSermons.emptyAnalysisSermonTrash(),
    mobileResearchRecordStore.permanentlyDeleteRecords(),
    mobileIllustrationStore.permanentlyDeleteIllustrationRecords(),
    permanentlyDeleteGeneratedImages(),
  ]);
  for (const result of results) if (result.status === 'rejected') throw result.reason;
  return { data: { success: true } };
}

const asFile = { responseType: 'blob' } as const;

/** The program, its settings, backups and trash. */
export const systemOperations = {
  getSettings,
  saveSettings,
  getHealth: backendOnly(() => get('/health', undefined, { timeout: 8000 })),
  getAppVersion: backendOnly(() => get('/app-version', undefined, { timeout: 5000 })),
  getMobileConnectInfo: backendOnly(() => get('/server/mobile-connect')),
  getStorageInventory: onDeviceOr(overview.getStorageInventory, () => get('/storage/inventory')),
  getDrives: backendOnly(() => get('/system/drives')),
  listDirectories: backendOnly((dir: string) => get('/system/ls', { dir })),
  openFolder: backendOnly((path: string) => post('/system/open-folder', { path })),
  uploadFile: backendOnly((file: File) => post('/upload', formOf({ file }))),
  exportDocx: backendOnly((document: object) => post('/export/docx', document, asFile)),
  cancelGlobalTask: backendOnly((file: string) => post('/tasks/cancel', { file })),

  /** The header `x-halvenmoor-backup-report` tells what is in the file. */
  exportBackup: onDeviceOr(backup.createPlainBackup, () => get('/settings/backup', undefined, asFile)),
  getBackupStatus: onDeviceOr(backup.readBackupStatus, () => get('/settings/backup/status')),
  restoreBackup: onDeviceOr(backup.restoreBackupFromForm, (form) => post('/settings/restore', form)),

  emptyTrash: onDeviceOr(emptyTrashHere, () => del('/trash/empty')),
  getDeletedRecords: onDeviceOr(mobileResearchRecordStore.getDeletedRecords, () => get('/trash/records')),
  getDeletedSermons: onDeviceOr(sermons.getDeletedSermons, () => get('/trash/sermons')),
};
