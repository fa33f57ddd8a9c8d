import { expect, test } from 'vitest';
import { WebDavStatusError } from '../../places/webdav';
import { manualBackupErrorCode } from './backupNow';

test.each([
  [new Error('ENOSPC: no space left on device, write'), 'NO_SPACE'],
  [new WebDavStatusError(507, ''), 'NO_SPACE'],
  [new WebDavStatusError(404, ''), 'NO_FOLDER'],
])('a backup that ended with "%s" names the cause', (error, code) => expect(manualBackupErrorCode(error)).toBe(code));
