import { expect, test } from 'vitest';
import { DriveStatusError } from '../../places/gdrive';
import { WebDavNetworkError, WebDavStatusError } from '../../places/webdav';
import { classifyAutoBackupError } from './failures';

test('a rejected certificate is not taken for a network that is away', () => {
  expect(classifyAutoBackupError(new WebDavNetworkError('certificate'))).toBe('AUTO_CERTIFICATE');
  expect(classifyAutoBackupError(new WebDavNetworkError('timeout'))).toBe('AUTO_NETWORK');
});

test.each([
  [429, 'AUTO_PLACE_BUSY'],
  [503, 'AUTO_PLACE_BUSY'],
  [507, 'AUTO_NO_SPACE'],
  [409, 'AUTO_WEBDAV_STATUS'],
])('a NAS that answers %i: %s', (status, code) =>
  expect(classifyAutoBackupError(new WebDavStatusError(status, ''))).toBe(code),
);

test.each([
  [401, '', 'AUTO_DRIVE_AUTH'],
  [403, 'insufficientPermissions', 'AUTO_DRIVE_AUTH'],
  [403, 'storageQuotaExceeded', 'AUTO_DRIVE_QUOTA'],
  [403, 'userRateLimitExceeded', 'AUTO_PLACE_BUSY'],
  [403, '', 'AUTO_PLACE_BUSY'],
  [500, '', 'AUTO_PLACE_BUSY'],
])('a Google Drive that answers %i %s: %s', (status, reason, code) =>
  expect(classifyAutoBackupError(new DriveStatusError(status, reason))).toBe(code),
);
