import { create } from 'zustand';
import {
  type AppLockConfig,
  isAppLocked,
  loadAppLockConfig,
  onDeviceScreenOff,
  relockApp,
  subscribeAppLock,
} from '../../platform';

interface LockState {
  /** null until the record is known; nothing of the app is drawn before. */
  config: AppLockConfig | null;
  locked: boolean;
}

export const useAppLockState = create<LockState>()(() => ({ config: null, locked: false }));
export const isShellLocked = (): boolean => useAppLockState.getState().locked;

/** The styles hide everything but the lock screen by this class: at once, before anything is drawn anew. */
const showLocked = (locked: boolean) => document.documentElement.classList.toggle('sermon-security-locked', locked);

async function readLock(): Promise<void> {
  const config = await loadAppLockConfig();
  const locked = isAppLocked(config);
  showLocked(locked);
  useAppLockState.setState({ config, locked });
}

const KEY_EVENTS = ['keydown', 'keypress', 'keyup'] as const;

/**
 * While locked, no key reaches the app: neither its shortcuts nor a question that waits behind the lock. The lock screen
 * needs none of them, since typing, Tab and sending its form are the browser's own work.
 */
function holdKeys(): () => void {
  const hold = (event: Event) => isShellLocked() && event.stopImmediatePropagation();
  for (const name of KEY_EVENTS) window.addEventListener(name, hold, { capture: true });
  return () => {
    for (const name of KEY_EVENTS) window.removeEventListener(name, hold, { capture: true });
  };
}

/** Follows the user's lock from before the first paint on. Started before anything else listens for keys. */
export async function watchAppLock(): Promise<() => void> {
  const stops = [holdKeys(), subscribeAppLock(readLock), onDeviceScreenOff(relockApp)];
  await readLock();
  return () => {
    for (const stop of stops) stop();
  };
}
