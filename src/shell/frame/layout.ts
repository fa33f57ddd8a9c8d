import { useSyncExternalStore } from 'react';
import { isApplePlatform, isModernUi, subscribeAppShell, usesMobileAppShell } from '../../platform';

export const COMPACT_SHELL_WIDTH = 600;

/** True when the phone frame is shown: bottom navigation in place of rail and top bar. */
export const isCompactShell = (): boolean =>
  isModernUi() ? window.innerWidth < COMPACT_SHELL_WIDTH : usesMobileAppShell();

export const useCompactShell = (): boolean => useSyncExternalStore(subscribeAppShell, isCompactShell);

export const paletteShortcutLabel = (): string => (isApplePlatform() ? '⌘K' : 'Ctrl K');
