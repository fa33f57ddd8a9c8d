// Sermon changes and Bible text edits that the user sends and receives by hand, as sealed files in the own folder.

import type { PlaceServices } from '../../places';
import type { GoogleDriveSession } from '../../places/gdrive';
import type { WebDavConnection } from '../../places/webdav';

type Exchange<Connection> = NonNullable<PlaceServices<Connection>['exchange']>;

export const exchangeWithNas: Exchange<WebDavConnection> = async (...order) =>
  (await import('./exchange')).exchangeWithNas(...order);
export const exchangeWithDrive: Exchange<GoogleDriveSession> = async (...order) =>
  (await import('./exchange')).exchangeWithDrive(...order);
