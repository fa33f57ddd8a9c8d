// Backups by hand, as the screens of the two connections ask for them.
import { randomUuid } from '../../api';
import type { PlaceServices } from '../../places';
import type { GoogleDriveSession } from '../../places/gdrive';
import type { WebDavConnection } from '../../places/webdav';
import { type Cancelable, inBackground, notify } from '../../platform';
import { BULKY_KINDS } from '../archive/content';
import { leftOutLine } from '../archive/report';
import { getAutoBackupRunner, getDriveAutoBackupRunner } from '../auto/autoBackupRunners';
import { bringKeyFile, resolveKeyWrapPlace } from '../keys/keyWrapStore';
import { recordBackupLedger } from '../restore/ledger';
import type { RemotePlace } from './connectPlace';
import { driveFiles } from './driveBackups';
import { type PlaceFiles, placeError, placeTexts } from './placeFiles';
import { webDavFiles } from './webDavBackups';

export async function uploadManualBackup(
  place: RemotePlace,
  files: PlaceFiles,
  key: string,
  { signal }: Cancelable = {},
) {
  const { exportEncryptedBackup } = await import('../sections/createBackup');
  const { data, summary, leftOut } = await exportEncryptedBackup(key, { signal });
  const entry = await files.put(`halvenmoor-backup-${randomUuid()}.hvbak`, data, { signal });
  recordBackupLedger({ name: entry.id, summary, own: true });
  (place === 'nas' ? getAutoBackupRunner() : getDriveAutoBackupRunner()).noteReached();
  // Elsewhere nothing would keep it in step with the password.
  if (place === resolveKeyWrapPlace()) inBackground('key file', bringKeyFile);
  return { ...entry, leftOut };
}

const providerOver = <Connection>(
  place: RemotePlace,
  filesOf: (connection: Connection) => PlaceFiles,
): PlaceServices<Connection>['backups'] => ({
  async upload(connection, key, options) {
    const { leftOut, ...entry } = await uploadManualBackup(place, filesOf(connection), key, options);
    if (BULKY_KINDS.some((kind) => leftOut[kind])) notify({ type: 'warning', message: leftOutLine(leftOut) });
    return entry;
  },
  async download(connection, id, options) {
    const files = filesOf(connection);
    const entry = (await files.list(options)).find((listed) => listed.id === id);
    if (!entry) throw placeError(placeTexts().notFound);
    return files.get(entry, options);
  },
});

export const webDavBackupProvider = providerOver('nas', (connection: WebDavConnection) =>
  webDavFiles(connection, 'backup'),
);
export const googleDriveBackupProvider = providerOver('drive', (session: GoogleDriveSession) =>
  driveFiles(async () => session, 'backup'),
);
