/*
 * Checks how this device identifies and describes itself to others: its stored or reported
 * identifier, its platform and its label. The cases fake the phone plugin, the navigator fields,
 * the page width or a host, then ask the module afresh. A case may change its fakes halfway, so
 * the order of its steps matters.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { fakeCommandHost, fakePage, fakePhoneShell, refuseStorageWrites } from '../testing';
import {
  detectPlatform,
  getDeviceLabel,
  getMobileDeviceId,
  getMobileDeviceIdCandidates,
  setDeviceLabel,
} from './deviceIdentity';

afterEach(() => vi.restoreAllMocks());

test('stays the same device, also when the settings store refuses writes', async () => {
  refuseStorageWrites();
  // Two calls overlap and a third follows them, so neither a race nor a later read may yield
  // another identifier.
  const ids = await Promise.all([getMobileDeviceId(), getMobileDeviceId()]);
  expect(ids[0]).toMatch(/^[0-9a-f-]{36}$/);
  expect([...ids, await getMobileDeviceId()]).toEqual(Array(3).fill(ids[0]));
});

test('takes the identifier of the phone once it answers, and still knows the older one', async () => {
  const old = await getMobileDeviceId();
  fakePhoneShell({ plugins: { Device: { getId: async () => ({ identifier: ' ABC-1 ' }) } } });
  // The stored identifier is read before getMobileDeviceId overwrites it, so the old one still
  // comes first; ' ABC-1 ' is trimmed and lowercased, and its two occurrences collapse into one.
  expect(await getMobileDeviceIdCandidates()).toEqual([old, 'abc-1']);
  expect(await getMobileDeviceId()).toBe('abc-1');
});

test.each([
  ['Linux armv8l', 'Android 15', 0, 'android', 'android'],
  ['MacIntel', 'Macintosh', 5, 'ios', 'ios'],
  ['MacIntel', 'Macintosh', 0, 'web', 'macos'],
  ['Win32', 'Windows NT 10.0', 0, 'web', 'windows'],
  ['Linux x86_64', 'X11; Linux', 0, 'web', 'linux'],
])('tells other devices what it is: %s, %s', (platform, userAgent, maxTouchPoints, inBrowser, inHost) => {
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue(platform);
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(maxTouchPoints);
  expect(detectPlatform()).toBe(inBrowser);
  // Windows, macOS and Linux are named only inside the command host, while Android and iOS are
  // decided before that check.
  fakeCommandHost();
  expect(detectPlatform()).toBe(inHost);
});

test('has a name for other devices that the user can change', () => {
  expect(getDeviceLabel()).toBe('PC');
  setDeviceLabel(` ${'a'.repeat(100)} `);
  expect(getDeviceLabel()).toBe('a'.repeat(80));
  setDeviceLabel('   ');
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android 15');
  fakePage({ width: 400 });
  expect(getDeviceLabel()).toBe('휴대폰');
  fakePage({ width: 1024 });
  expect(getDeviceLabel()).toBe('태블릿');
});
