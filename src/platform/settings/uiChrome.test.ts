import { beforeEach, expect, test } from 'vitest';
import { saveAppSettings } from './appSettings';
import {
  applyUiChrome,
  getUiTheme,
  isModernUi,
  resolveUiTheme,
  setTextSize,
  setUiTheme,
  subscribeUiTheme,
} from './uiChrome';

const page = document.documentElement;
const openAt = (query: string) => history.replaceState(null, '', `/${query}`);

beforeEach(() => {
  openAt('');
  page.removeAttribute('style');
});

test.each([
  ['?theme=quiet', 'mockup', null, 'quiet'],
  ['?theme=neon', 'olvex', null, 'olvex'],
  ['', 'neon', '1', 'olvex'],
  ['', null, 'true', 'mockup'],
])('the address "%s", the stored theme %s and the old flag %s show %s', (query, stored, flag, theme) => {
  expect(resolveUiTheme(query, stored, flag)).toBe(theme);
});

test('the modern chrome fills the phone screen, the classic one keeps the page as it was', () => {
  document.head.innerHTML = '<meta name="viewport" content="width=device-width, viewport-fit=auto, initial-scale=1">';
  const viewport = document.querySelector('meta') as HTMLMetaElement;
  expect(applyUiChrome()).toBe(true);
  expect(viewport.content).toBe('width=device-width, initial-scale=1, viewport-fit=cover');
  openAt('?ui=classic');
  expect(applyUiChrome()).toBe(false);
  expect(isModernUi()).toBe(false);
  expect(viewport.content).toBe('width=device-width, viewport-fit=auto, initial-scale=1');
});

test('the choices of look come back at the next start, before the first screen', () => {
  const heard: string[] = [];
  const stop = subscribeUiTheme(() => heard.push(getUiTheme()));
  setUiTheme('quiet');
  stop();
  setTextSize(125);
  saveAppSettings({ theme: 'dark' });
  for (const name of ['class', 'style', 'data-ui-theme']) page.removeAttribute(name);
  applyUiChrome();
  expect(heard).toEqual(['quiet']);
  expect([getUiTheme(), page.className, page.style.fontSize]).toEqual(['quiet', 'ui-modern dark', '125%']);
});
