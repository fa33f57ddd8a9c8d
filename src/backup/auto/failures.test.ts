import { expect, test } from 'vitest';
import { WebDavNetworkError } from '../../places/webdav';
import { classifyAutoBackupError } from './failures';

test('a rejected certificate is not taken for a network that is away', () => {
  expect(classifyAutoBackupError(new WebDavNetworkError('certificate'))).toBe('AUTO_CERTIFICATE');
  expect(classifyAutoBackupError(new WebDavNetworkError('timeout'))).toBe('AUTO_NETWORK');
});
