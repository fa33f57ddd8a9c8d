import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const cloud = vi.hoisted(() => ({ getManagedMobileRelease: vi.fn(), getLatestMobileRelease: vi.fn() }));
vi.mock('../../api', async (original) => ({ ...(await original<object>()), ...cloud }));

const plugin = { download: vi.fn(), install: vi.fn(), addListener: vi.fn(), fetchText: vi.fn(), openUrl: vi.fn() };
const stopListening = vi.fn();

beforeEach(() => {
  vi.resetAllMocks();
  plugin.addListener.mockReturnValue({ remove: stopListening });
  window.Capacitor = { isNativePlatform: () => true, getPlatform: () => 'android', Plugins: { InstallApk: plugin } };
});
afterEach(() => {
  delete window.Capacitor;
});

const notFound = Object.assign(new Error('none'), { code: 'RELEASE_NOT_FOUND' });
const offline = new TypeError('Failed to fetch');

test.each([
  ['no source can be reached', offline, offline, { kind: 'failed', reason: 'offline' }],
  ['one source says that there is none', offline, notFound, { kind: 'unpublished' }],
])('a phone asks for updates: %s', async (_, managed, latest, result) => {
  const { checkForUpdates } = await import('./updateCheck');
  cloud.getManagedMobileRelease.mockRejectedValue(managed);
  cloud.getLatestMobileRelease.mockRejectedValue(latest);
  expect(await checkForUpdates('1.0.0')).toMatchObject(result);
});

test('a release without notes gives way to the next source', async () => {
  const { lookupMobileRelease } = await import('./androidRelease');
  cloud.getManagedMobileRelease.mockResolvedValue({
    version: '3.0.0',
    url: 'https://a.example/3.apk',
    releaseNotes: '',
  });
  cloud.getLatestMobileRelease.mockResolvedValue({
    release_version: '2.0.0',
    download_url: 'https://a.example/2.apk',
    notes: 'x',
  });
  expect(await lookupMobileRelease('1.0.0')).toMatchObject({ availableVersion: '2.0.0', newer: true });
});

test('a failed download stops listening, and only an agreed version is installed', async () => {
  const { downloadReleaseApk, installReleaseApk } = await import('./androidRelease');
  plugin.download.mockRejectedValue(new Error('full'));
  await expect(downloadReleaseApk('https://a.example/2.apk', () => {})).rejects.toThrow('full');
  expect(stopListening).toHaveBeenCalledOnce();
  await expect(downloadReleaseApk('http://a.example/2.apk', () => {})).rejects.toThrow('다운로드에 실패');
  for (const [path, version] of [
    ['', '2.0.0'],
    ['/x.apk', 'v2.0.0'],
  ] as const)
    await expect(installReleaseApk(path, version)).rejects.toThrow('동의한 버전');
  expect(plugin.install).not.toHaveBeenCalled();
  await installReleaseApk('/x.apk', '2.0.0');
  expect(plugin.install).toHaveBeenCalledWith({ path: '/x.apk', expectedVersion: '2.0.0' });
});
