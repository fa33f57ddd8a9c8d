import { expect, test } from 'vitest';
import { errorMessage } from '.';

test.each([
  [new DOMException('The quota has been exceeded.', 'QuotaExceededError'), '디스크의 공간을 비우고'],
  [new Error('ENOSPC: no space left on device, write'), '디스크의 공간을 비우고'],
  [new DOMException('Failed to write blobs (IOError)', 'DataError'), '디스크의 공간을 비우고'],
  [new Error('되돌리지 못했습니다.', { cause: new Error('ENOSPC') }), '되돌리지 못했습니다.'],
  [new TypeError('Failed to fetch'), '연결하지 못했습니다'],
  [new TypeError('Load failed'), '연결하지 못했습니다'],
  [new Error('파일이 없습니다.'), '파일이 없습니다.'],
])('the user reads what to do, not what the system says (%#)', (error, text) =>
  expect(errorMessage(error)).toContain(text),
);
