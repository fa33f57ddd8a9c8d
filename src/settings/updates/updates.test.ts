import { afterEach, beforeEach, expect, test, vi } from 'vitest';

beforeEach(() => {
  vi.resetModules();
  vi.stubEnv('VITE_UPDATE_SERVER_HOST', 'updates.example');
});
afterEach(() => vi.unstubAllEnvs());

test.each([
  ['5.1.10', '5.1.9', 1],
  ['v5.2', '5.2.0', 0],
  ['5.2.0.1', '5.2.0', 1],
  ['5.2.0-beta', '5.2.0', 0],
  ['5.1.9', '5.10.0', -1],
])('version %s against %s', async (a, b, order) => {
  const { compareVersions } = await import('./versions');
  expect(Math.sign(compareVersions(a, b))).toBe(order);
});

const BOTH = ['https://updates.example/x.apk', 'https://updates.example:50990/x.apk'];
test.each([
  ['http://updates.example:50990/x.apk', BOTH],
  ['https://updates.example/x.apk', BOTH],
  ['https://elsewhere.example/x.apk', ['https://elsewhere.example/x.apk']],
  ['http://elsewhere.example/x.apk', []],
  ['http://updates.example:50990.evil.example/x.apk', []],
  ['javascript:alert(1)', []],
  [' ', []],
])('%s is only ever fetched securely', async (address, variants) => {
  const { updateUrlVariants } = await import('./updateServer');
  expect(updateUrlVariants(address)).toEqual(variants);
});

test('without an update server there are no addresses', async () => {
  vi.stubEnv('VITE_UPDATE_SERVER_HOST', '');
  const { updateMirrorUrls, updateUrlVariants } = await import('./updateServer');
  expect([updateMirrorUrls('/v1/x'), updateUrlVariants('https:///v1/x')]).toEqual([[], []]);
});

test('a file name never leads out of the download folder', async () => {
  const { apkFileName } = await import('./androidRelease');
  expect(apkFileName('https://a.example/b/halvenmoor-5.2.0.APK?t=1')).toBe('halvenmoor-5.2.0.APK');
  for (const name of ['..%2F..%2Fx.apk', '..%5Cx.apk', 'page.html', ''])
    expect(apkFileName(`https://a.example/${name}`)).toBe('halvenmoor-update.apk');
});

test.each([
  ['https://a.example/new', 'https://a.example/new'],
  ['http://a.example/new', null],
  ['https://a.example/new?next=evil', null],
  ['https://me:secret@a.example/', null],
  ['javascript:alert(1)', null],
  ['file:///etc/passwd', null],
])('the page of a release: %s', async (address, page) => {
  const { downloadPageOf } = await import('./desktopRelease');
  expect(downloadPageOf(address)).toBe(page);
});

test('a stored result says nothing about another version, and a damaged one counts as none', async () => {
  const { readLastUpdateCheck } = await import('./updateCheck');
  const store = (value: object) => localStorage.setItem('halvenmoor.app-update.last-check.v1', JSON.stringify(value));
  const result = { kind: 'failed', reason: 'sunspots', currentVersion: '1.0.0', checkedAt: '2026-05-01T00:00:00Z' };
  store(result);
  expect(readLastUpdateCheck('1.0.0')).toMatchObject({ kind: 'failed', reason: undefined });
  expect(readLastUpdateCheck('1.1.0')).toBeNull();
  for (const flaw of [{ kind: 'party' }, { checkedAt: 'soon' }, { currentVersion: 1 }]) {
    store({ ...result, ...flaw });
    expect(readLastUpdateCheck('1.0.0')).toBeNull();
  }
});
