/*
 * Checks how the page works out where it runs, and how that decides its layout. Faked hosts,
 * addresses and window sizes go in; the runtime name, device mode and phone frame come out. The
 * layout cases first measure a window as a browser page and then add the command host, which
 * switches the same window to the width-only rules. The last two cases cover listeners and the
 * attributes on the root element, including their removal.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { fakeCommandHost, fakeIpcHost, fakePage, fakePhoneShell } from '../testing';
import { observeAppEnvironment } from './appEnvironment';
import { resolveAppDeviceMode, subscribeAppShell, usesAdaptiveAppLayout, usesMobileAppShell } from './deviceLayout';
import { getAppRuntime, isNonIosBuild, isServedByDesktopHost } from './runtime';

afterEach(() => vi.unstubAllGlobals());

test('tells the hosts apart; the phone shell counts first', () => {
  expect(getAppRuntime()).toBe('web');
  // The fakes pile up within this test, so each later answer shows that the newly added host
  // outranks those already present.
  fakeIpcHost();
  expect(getAppRuntime()).toBe('ipc-host');
  fakeCommandHost();
  expect(getAppRuntime()).toBe('command-host');
  fakePhoneShell();
  expect([getAppRuntime(), isNonIosBuild()]).toEqual(['phone', true]);
  fakePhoneShell({ platform: 'ios' });
  expect([getAppRuntime(), isNonIosBuild()]).toEqual(['phone', false]);
});

// A local address counts only with an explicit port that isn't a development one, and `[::1]`
// isn't among the accepted names; the `kvv` parameter counts on any host.
test.each([
  ['http://localhost:5173/', false],
  ['http://localhost/', false],
  ['http://127.0.0.1:50011/', true],
  ['http://[::1]:50011/', false],
  ['https://example.org/?kvv', true],
])('knows whether the desktop host serves %s', (url, served) => {
  fakePage({ url });
  expect(isServedByDesktopHost()).toBe(served);
});

// In a browser the height matters too: 600 by 800 is a folder, since its ratio of 0.75 is at least
// 0.52 and its height at most 840, whereas 412 by 915 is too tall for that and stays a phone. In
// the desktop window only the width counts, so 1100 passes the limit of 1024 and loses the phone
// frame that a browser keeps up to 1199.
test.each([
  // width, height, device mode in a browser, phone frame in a browser, then both in the resizable desktop window
  [412, 915, 'phone', true, 'phone', true],
  [915, 412, 'folder', true, 'tablet', true],
  [600, 800, 'folder', true, 'tablet', true],
  [380, 800, 'phone', true, 'phone', true],
  [1000, 800, 'tablet', true, 'tablet', true],
  [1100, 800, 'tablet', true, 'desktop', false],
  [1199, 650, 'tablet', true, 'desktop', false],
  [1200, 650, 'desktop', false, 'desktop', false],
  [1500, 900, 'desktop', false, 'desktop', false],
])('lays out a window of %i by %i', (width, height, mode, mobile, adaptiveMode, adaptiveMobile) => {
  fakePage({ width, height });
  expect([resolveAppDeviceMode(), usesMobileAppShell()]).toEqual([mode, mobile]);
  fakeCommandHost();
  expect([resolveAppDeviceMode(), usesMobileAppShell()]).toEqual([adaptiveMode, adaptiveMobile]);
});

test('a named preview device wins and ends the adaptive layout', () => {
  fakeCommandHost();
  expect(usesAdaptiveAppLayout()).toBe(true);
  fakePage({ url: 'http://localhost:3000/?previewDevice=folder' });
  // The command host is still present here, so only the preview parameter can have turned the
  // adaptive layout off.
  expect([resolveAppDeviceMode(), usesAdaptiveAppLayout()]).toEqual(['folder', false]);
});

test('announces a change of the frame until it is told to stop', () => {
  const heard = vi.fn();
  const stop = subscribeAppShell(heard);
  fakePage({ width: 500 });
  expect(heard).toHaveBeenCalled();
  stop();
  // Forgets the calls from before the stop, so that any call counted below would come from a
  // listener left behind.
  heard.mockClear();
  fakePage({ width: 1500 });
  expect(heard).not.toHaveBeenCalled();
});

test('keeps the environment on the root element and cleans up after itself', () => {
  const root = document.documentElement;
  const before = root.outerHTML;
  fakeCommandHost();
  const stop = observeAppEnvironment();
  fakePage({ width: 700, height: 640 });
  // A width of 700 lies in the tablet band from 600 to 1023, and it exceeds the height of 640,
  // hence landscape.
  expect(root.dataset).toMatchObject({
    appRuntime: 'command-host',
    appLayout: 'tablet',
    appOrientation: 'landscape',
  });
  expect(root.hasAttribute('data-app-adaptive-shell')).toBe(true);
  expect(root.style.getPropertyValue('--app-visual-viewport-height')).toBe('640px');

  // The keyboard takes part of the height; a zoomed view doesn't count.
  vi.stubGlobal('visualViewport', Object.assign(new EventTarget(), { scale: 1, height: 300 }));
  // Swapping the viewport object fires no event by itself, so a resize has to prompt the new
  // reading.
  window.dispatchEvent(new Event('resize'));
  expect(root.style.getPropertyValue('--app-visual-viewport-height')).toBe('300px');
  vi.stubGlobal('visualViewport', Object.assign(new EventTarget(), { scale: 1.5, height: 300 }));
  window.dispatchEvent(new Event('resize'));
  expect(root.style.getPropertyValue('--app-visual-viewport-height')).toBe('640px');

  stop();
  window.dispatchEvent(new Event('resize'));
  // Removing the last custom property can leave an empty style attribute, which is no leftover
  // worth failing for.
  expect(root.outerHTML.replace(' style=""', '')).toBe(before);
});
