/*
 * Follows a web link through its possible ways out: the desktop host's routes, or a new browser
 * window when that host can't take it. The cases count requests as well as results, because the
 * module keeps its knowledge of the host between calls. The last case covers the rewriting of
 * update server links, which depends on a build-time value.
 */
import { expect, test, vi } from 'vitest';
import { fakePage, fakeServer } from '../testing';

const FEED = '/__kv/app-feed';
const OPEN = '/__kv/open-external-url';

/** The module remembers that the host answered, so each test loads it anew. */
async function loadLinks() {
  vi.resetModules();
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  // Spying again on a method that is already spied on keeps its earlier calls, so the count must
  // start from zero here.
  opened.mockClear();
  return { ...(await import('./links')), opened };
}

test('opens web links in a new window that cannot reach back, and nothing else', async () => {
  const { openExternalUrl, opened } = await loadLinks();
  await openExternalUrl(' HTTPS://example.org/a ');
  expect(opened).toHaveBeenCalledExactlyOnceWith('HTTPS://example.org/a', '_blank', 'noopener,noreferrer');
  opened.mockClear();
  for (const link of ['mailto:a@example.org', 'javascript:alert(1)', 'file:///etc/hosts', ''])
    await openExternalUrl(link);
  expect(opened).not.toHaveBeenCalled();
});

test('lets the desktop host open links, and opens a window while it does not answer', async () => {
  fakePage({ url: 'http://127.0.0.1:50011/' });
  const { openExternalUrl, isDesktopHostReachable, opened } = await loadLinks();
  const silent = fakeServer({});
  await openExternalUrl('https://example.org/');
  // The failed probe ends the attempt before the open route is tried, and a failure isn't
  // remembered, so the next call asks again.
  expect(silent.requests.map((request) => request.url)).toEqual([FEED]);
  expect(opened).toHaveBeenCalledOnce();

  const { requests } = fakeServer({ [FEED]: () => ({}), [OPEN]: () => ({ ok: true }) });
  expect(await Promise.all([isDesktopHostReachable(), isDesktopHostReachable()])).toEqual([true, true]);
  await openExternalUrl('https://example.org/');
  // The two simultaneous checks share one feed request, and its remembered success lets the link
  // go straight to the open route.
  expect(requests).toEqual([
    { url: FEED, body: undefined },
    { url: OPEN, body: { url: 'https://example.org/' } },
  ]);
  expect(opened).toHaveBeenCalledOnce();
});

test('says why the desktop host did not open a link', async () => {
  const { openExternalUrlViaDesktopHost: open } = await loadLinks();
  expect(await open('ftp://example.org')).toEqual({ ok: false, error: 'unsupported_url' });
  expect(await open('https://example.org')).toEqual({ ok: false, error: 'host_unavailable' });
  fakePage({ url: 'http://127.0.0.1:50011/' });
  fakeServer({ [FEED]: () => ({}), [OPEN]: () => ({ ok: false }) });
  // A refusal without a reason of its own gets the general code.
  expect(await open('https://example.org')).toEqual({ ok: false, error: 'open_failed' });
});

test('moves links to the update server from its plain port to its secure address', async () => {
  // Must come before the import, since the module reads the host name once, while it loads.
  vi.stubEnv('VITE_UPDATE_SERVER_HOST', 'updates.example');
  const { toSecureServerUrl } = await loadLinks();
  expect(toSecureServerUrl(' http://updates.example:50990/a?b=c ')).toBe('https://updates.example/a?b=c');
  // This port merely begins with 50990; the slash added to both sides of the comparison keeps it
  // from matching.
  expect(toSecureServerUrl('http://updates.example:509901/')).toBe('http://updates.example:509901/');
  vi.unstubAllEnvs();
});
