import { expect, test, vi } from 'vitest';
import { WebDavStatusError } from '../../places/webdav';
import { fakeCommandHost } from '../../platform/testing';
import { backupNow, manualBackupErrorCode } from './backupNow';

test.each([
  [new Error('ENOSPC: no space left on device, write'), 'NO_SPACE'],
  [new WebDavStatusError(507, ''), 'NO_SPACE'],
  [new WebDavStatusError(404, ''), 'NO_FOLDER'],
])('a backup that ended with "%s" names the cause', (error, code) => expect(manualBackupErrorCode(error)).toBe(code));

test('nobody is asked about a backup for which a place has yet to be connected', async () => {
  fakeCommandHost();
  const agrees = vi.fn(async () => true);
  expect(await backupNow('nas', { agrees })).toEqual({ ok: false, code: 'NEEDS_CONNECTION' });
  expect(agrees).not.toHaveBeenCalled();
});
