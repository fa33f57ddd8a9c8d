import { getAccountKeys } from '../../backup';
import { fileExchangeTexts } from '../../i18n';
import type { PlaceServices } from '../../places';
import type { GoogleDriveSession } from '../../places/gdrive';
import { type WebDavConnection, webDavOperationErrorText } from '../../places/webdav';
import { fillTextPlaceholders, pickTexts } from '../../platform';
import { getSyncStatus } from '../engine';
import { BIBLE_EDIT_FILES } from './bibleEditParts';
import type { ChangeFileKind, ChangeFolder } from './changeFolder';
import { googleDriveFolder } from './googleDriveFolder';
import { runBibleEditSync } from './runBibleEditSync';
import { downloadSermonChanges, uploadSermonChanges } from './sermonExchange';
import { SERMON_REVISION_FILES } from './sermonRevisions';
import { webDavFolder } from './webDavFolder';

type Order = Parameters<NonNullable<PlaceServices<unknown>['exchange']>>[1];

type Keys = readonly [string, ...string[]];

async function exchangeSermons(folder: ChangeFolder, keys: Keys, { direction, signal }: Order): Promise<string> {
  const t = pickTexts(fileExchangeTexts).sermons;
  try {
    if (direction === 'send')
      return fillTextPlaceholders(t.sent, { ...(await uploadSermonChanges(folder, keys[0], { signal })) });
    const received = await downloadSermonChanges(folder, keys, { signal });
    return fillTextPlaceholders(received.unopened ? t.received + t.unopened : t.received, { ...received });
  } catch (error) {
    signal?.throwIfAborted();
    return webDavOperationErrorText(error);
  }
}

const exchangeWith =
  <Connection>(folderOf: (connection: Connection, kind: ChangeFileKind) => ChangeFolder) =>
  async (connection: Connection, order: Order): Promise<string> => {
    const { phase } = getSyncStatus();
    const keys: Keys = [order.recoveryKey, ...getAccountKeys()];
    const sermons =
      phase !== 'off' && phase !== 'unsupported'
        ? pickTexts(fileExchangeTexts).sermons.byDeviceSync
        : await exchangeSermons(folderOf(connection, SERMON_REVISION_FILES), keys, order);
    const edits = await runBibleEditSync({ ...order, keys, folder: folderOf(connection, BIBLE_EDIT_FILES) });
    return `${sermons}\n${edits}`;
  };

export const exchangeWithNas = exchangeWith<WebDavConnection>(webDavFolder);
export const exchangeWithDrive = exchangeWith<GoogleDriveSession>(googleDriveFolder);
