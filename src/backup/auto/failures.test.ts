import { expect, test } from 'vitest';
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
