import { afterEach, expect, test, vi } from 'vitest';
import {
  autoBackupFileName,
  autoBackupTimeFromName,
  buildKeyWrapFileName,
  isBackupFileName,
  readBoundedResponse,
  readHomeRecord,
  recordHomeEvent,
  writeHomeChoice,
} from '.';
import { newestKeyWrapNames } from './backupFileNames';
import { pickRecoveryKey } from './backupPlace';
import { verifyDropboxConnection, verifyOneDriveConnection } from './cloudChecks';
import { RESET_MARKER_KEY } from './resetMarker';

afterEach(() => void vi.unstubAllGlobals());

test('names carry their time, and a day that no calendar has is no time', () => {
  const name = autoBackupFileName(new Date('2024-05-01T10:30:00.123Z'), '0a1b2c3d');
  expect(name).toBe('halvenmoor-auto-20240501T103000Z-0a1b2c3d.hvbak');
  expect(autoBackupTimeFromName(name)).toBe(Date.parse('2024-05-01T10:30:00Z'));
  expect([name.replace('0501', '0230'), name.replace('1030', '1060')].map(autoBackupTimeFromName)).toEqual([
    null,
    null,
  ]);
  expect([name, name.replace('0a', '0A'), `${name}.tmp`].map(isBackupFileName)).toEqual([true, false, false]);
  const wraps = ['2023', '2025', '2025', '2024'].map((year) =>
    buildKeyWrapFileName(`${year}-01-01T00:00:00Z`, '0a1b2c3d'),
  );
  expect(newestKeyWrapNames([name, ...wraps], 2)).toEqual([wraps[1], wraps[3]]);
  expect(() => buildKeyWrapFileName('+010000-01-01T00:00:00Z', '0a1b2c3d')).toThrow('KEYWRAP_NAME');
});

test('the stored key wins; a typed one may stand in groups', () => {
  const typed = ' ABCD-ef01 '.repeat(8);
  expect([
    pickRecoveryKey('1'.repeat(64), typed),
    pickRecoveryKey('1'.repeat(63), typed),
    pickRecoveryKey(7, 'x'),
  ]).toEqual(['1'.repeat(64), 'abcdef01'.repeat(8), null]);
});

test('a chosen place is spared from the one-time reset, and keeps only real times', () => {
  writeHomeChoice('nas');
  recordHomeEvent('drive', '2024-05-01T10:30:00Z');
  recordHomeEvent('file', '2024-05-01');
  expect(readHomeRecord()).toEqual({ choice: 'nas', lastDriveAt: '2024-05-01T10:30:00Z', lastFileAt: null });
  expect(localStorage.getItem(RESET_MARKER_KEY)).not.toBeNull();
});

test('an answer is read up to its limit and no further', async () => {
  expect(await readBoundedResponse(new Response('1234'), 4)).toHaveLength(1);
  for (const response of [new Response('12345'), new Response('1', { headers: { 'Content-Length': '5' } })])
    await expect(readBoundedResponse(response, 4)).rejects.toMatchObject({ code: 'RESPONSE_TOO_LARGE' });
});

test.each([
  [verifyOneDriveConnection, 403, '', /권한을 확인하세요. \(HTTP 403\)/],
  [verifyOneDriveConnection, 500, '', /실패했습니다. \(HTTP 500\)/],
  [verifyOneDriveConnection, 200, '[]', /형식이 올바르지/],
  [verifyOneDriveConnection, 200, '{"id":"a","folder":{}}', /"accessible":true/],
  [verifyDropboxConnection, 200, '{"entries":[]}', /Dropbox 저장 공간 목록/],
])('a cloud check reads its answer (%#)', async (verify, status, body, expected) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  expect(await verify({ accessToken: 't', expiresAt: Date.now() + 1e6 }).then(JSON.stringify, String)).toMatch(
    expected,
  );
  await expect(verify({ accessToken: 't', expiresAt: Date.now() })).rejects.toThrow('만료');
});
