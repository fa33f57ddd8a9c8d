import { onMediaChange } from './mediaQuery';
import { isCommandHostApp, isPhoneShellApp } from './runtime';

export type AppLayoutClass = 'phone' | 'tablet' | 'desktop' | 'wide';
/** "folder" is a short or folded screen. */
export type AppDeviceMode = 'phone' | 'folder' | 'tablet' | 'desktop';

export const PHONE_MAX_WIDTH = 767;
export const TABLET_MAX_WIDTH = 1199;
const PHONE_QUERY = `(max-width: ${PHONE_MAX_WIDTH}px)`;
const TABLET_QUERY = `(min-width: ${PHONE_MAX_WIDTH + 1}px) and (max-width: ${TABLET_MAX_WIDTH}px)`;

export function getAdaptiveLayout(width: number): AppLayoutClass {
  if (width < 600) return 'phone';
  if (width < 1024) return 'tablet';
  return width < 1440 ? 'desktop' : 'wide';
}

const hasPage = () => Boolean(globalThis.window && globalThis.document);
const matches = (query: string) => hasPage() && matchMedia(query).matches;

export const isMobileViewport = (): boolean => matches(PHONE_QUERY);
export const isTabletViewport = (): boolean => matches(TABLET_QUERY);

/** True when a desktop page shows this one as a preview of the phone. */
export const isAndroidPreviewEmbed = (): boolean =>
  hasPage() && document.documentElement.classList.contains('android-preview-embed');

function readPreviewDevice(): AppDeviceMode | null {
  if (!hasPage()) return null;
  const device =
    new URLSearchParams(location.search).get('previewDevice') ??
    document.documentElement.getAttribute('data-android-preview-device');
  return device === 'phone' || device === 'folder' || device === 'tablet' ? device : null;
}

/** True where the layout follows the window's width alone, as in the desktop host's resizable window. */
export const usesAdaptiveAppLayout = (): boolean =>
  hasPage() && !isPhoneShellApp() && !isAndroidPreviewEmbed() && !readPreviewDevice() && isCommandHostApp();

export const isMobileApp = (): boolean =>
  isPhoneShellApp() || isAndroidPreviewEmbed() || isMobileViewport() || isTabletViewport();

/** True when the app shows its phone frame: bottom navigation in place of the rail. */
export const usesMobileAppShell = (): boolean =>
  usesAdaptiveAppLayout() ? ['phone', 'tablet'].includes(getAdaptiveLayout(innerWidth)) : isMobileApp();

/** Hears whenever the answer of `usesMobileAppShell` may have changed. */
export function subscribeAppShell(listener: () => void): () => void {
  if (!hasPage()) return () => {};
  const stops = [PHONE_QUERY, TABLET_QUERY].map((query) => onMediaChange(query, listener));
  window.addEventListener('resize', listener);
  return () => {
    window.removeEventListener('resize', listener);
    for (const stop of stops) stop();
  };
}

export function resolveAppDeviceMode(): AppDeviceMode {
  if (!hasPage()) return 'desktop';
  const preview = readPreviewDevice();
  if (preview) return preview;
  const { innerWidth: width, innerHeight: height } = window;
  if (usesAdaptiveAppLayout()) {
    const layout = getAdaptiveLayout(width);
    return layout === 'wide' ? 'desktop' : layout;
  }
  if (Math.min(width, height) >= 700) return width > TABLET_MAX_WIDTH ? 'desktop' : 'tablet';
  const isNearlySquare = height <= 840 && width >= 400 && width <= 620 && width / Math.max(height, 1) >= 0.52;
  if (height <= 560 || isNearlySquare) return 'folder';
  if (width <= PHONE_MAX_WIDTH) return 'phone';
  return width <= TABLET_MAX_WIDTH ? 'tablet' : 'desktop';
}

export function applyAppDeviceMode(mode: AppDeviceMode = resolveAppDeviceMode()): AppDeviceMode {
  if (hasPage()) document.documentElement.setAttribute('data-app-device', mode);
  return mode;
}

/** Keeps `data-app-device` on the page current for the life of the page. */
export function initAppDeviceMode(): void {
  applyAppDeviceMode();
  if (hasPage()) window.addEventListener('resize', () => applyAppDeviceMode(), { passive: true });
}
