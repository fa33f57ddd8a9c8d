import { useSyncExternalStore } from 'react';
import { announce, onAppEvent } from '../events';
import { readAppSettings } from './appSettings';
import { storedValue } from './storedValue';

const UI_THEMES = ['olvex', 'mockup', 'quiet'] as const;
export type UiTheme = (typeof UI_THEMES)[number];
export const isUiTheme = (value: unknown): value is UiTheme => UI_THEMES.some((theme) => theme === value);

const storedText = (key: string) => storedValue<string | null>({ key, read: (text) => text, fallback: null });
const storedTheme = storedText('halvenmoor.ui.theme');
/** Older releases knew only "modern or not"; it now stands for a theme, and the address alone chooses the chrome. */
const storedModernFlag = storedText('halvenmoor.ui.modern');

/** The style of the tiles. The quiet layout has none of its own, and gives it back. */
const storedTileTheme = storedValue<UiTheme>({
  key: 'halvenmoor.ui.tileTheme',
  read: (text) => (isUiTheme(text) ? text : undefined),
  fallback: 'mockup',
});

const root = () => globalThis.document?.documentElement;

export function resolveUiTheme(query: string, stored: string | null, modernFlag: string | null): UiTheme {
  const asked = new URLSearchParams(query).get('theme');
  if (isUiTheme(asked)) return asked;
  if (isUiTheme(stored)) return stored;
  return modernFlag === '1' ? 'olvex' : 'mockup';
}

export function applyStoredUiTheme(): UiTheme {
  const theme = resolveUiTheme(location.search, storedTheme.get(), storedModernFlag.get());
  root().dataset.uiTheme = theme;
  return theme;
}

export function setUiTheme(theme: UiTheme): void {
  const left = getUiTheme();
  if (left !== 'quiet') storedTileTheme.set(left);
  storedTheme.set(theme);
  root().dataset.uiTheme = theme;
  announce('halvenmoor-ui-theme');
}

export function getUiTheme(): UiTheme {
  const theme = root()?.dataset.uiTheme;
  return isUiTheme(theme) ? theme : 'mockup';
}

export const chooseQuietLayout = (isQuiet: boolean): void => setUiTheme(isQuiet ? 'quiet' : storedTileTheme.get());

export const subscribeUiTheme = (listener: () => void): (() => void) => onAppEvent('halvenmoor-ui-theme', listener);
export const useUiTheme = (): UiTheme => useSyncExternalStore(subscribeUiTheme, getUiTheme, () => 'olvex');

export const isModernUi = (): boolean => root()?.classList.contains('ui-modern') ?? false;

/** Dark or light, for this session; the settings keep the user's choice. */
export const showDarkTheme = (dark: boolean): void => void root().classList.toggle('dark', dark);

function subscribeDarkTheme(listener: () => void): () => void {
  const observer = new MutationObserver(listener);
  observer.observe(root(), { attributeFilter: ['class'] });
  return () => observer.disconnect();
}
export const useDocumentDarkTheme = (): boolean =>
  useSyncExternalStore(
    subscribeDarkTheme,
    () => root().classList.contains('dark'),
    () => false,
  );

/** Sizes of all text, in per cent of what the user's system asks for. */
export const TEXT_SIZES = [90, 100, 110, 125] as const;
export type TextSize = (typeof TEXT_SIZES)[number];

const textSize = storedValue<TextSize>({
  key: 'halvenmoor.ui.textSize',
  read: (text) => TEXT_SIZES.find((size) => String(size) === text),
  fallback: 100,
});
export const getTextSize = (): TextSize => textSize.get();
export function setTextSize(size: TextSize): void {
  textSize.set(size);
  showTextSize(size);
}
function showTextSize(size: TextSize): void {
  root().style.fontSize = size === 100 ? '' : `${size}%`;
}

let pageViewport: string | undefined;

/** The modern chrome draws under the phone's notch; the classic one keeps the page's own viewport. */
function applyViewport(modern: boolean): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (!viewport) return;
  pageViewport ??= viewport.content;
  const entries = pageViewport.split(',').map((entry) => entry.trim());
  viewport.content = modern
    ? [...entries.filter((entry) => entry && !entry.startsWith('viewport-fit')), 'viewport-fit=cover'].join(', ')
    : pageViewport;
}

/** Decides how the window looks, once, before the first screen is drawn. Tells whether it is the modern chrome. */
export function applyUiChrome(): boolean {
  const modern = new URLSearchParams(location.search).get('ui') !== 'classic';
  root().classList.toggle('ui-modern', modern);
  applyViewport(modern);
  applyStoredUiTheme();
  showDarkTheme(readAppSettings()?.theme === 'dark');
  showTextSize(textSize.get());
  return modern;
}
