import { taskQueue } from '../async';
import { announce, onAppEvent } from '../events';
import { isPlainObject, parseJsonLoose } from '../values';
import { secureStoreGet, secureStoreSet } from './secureStore';
import { storedValue } from './storedValue';

/** The user's own lock on the app. A password or pattern counts only with its hash and its salt. */
export interface AppLockConfig {
  enabled: boolean;
  faceEnabled: boolean;
  fingerprintEnabled: boolean;
  passwordHash: string;
  passwordSalt: string;
  patternHash: string;
  patternSalt: string;
}

const CONFIG_KEY = 'halvenmoor.sermon.security.lock';

/** Damaged data reads as "no lock": it must never keep the user out. */
export function normalizeAppLockConfig(value: unknown): AppLockConfig {
  const record = isPlainObject(value) ? value : {};
  const text = (field: keyof AppLockConfig) => (typeof record[field] === 'string' ? record[field] : '');
  return {
    enabled: Boolean(record.enabled),
    faceEnabled: Boolean(record.faceEnabled),
    fingerprintEnabled: Boolean(record.fingerprintEnabled),
    passwordHash: text('passwordHash'),
    passwordSalt: text('passwordSalt'),
    patternHash: text('patternHash'),
    patternSalt: text('patternSalt'),
  };
}

export const hasAnyUnlockMethod = (config: AppLockConfig): boolean =>
  config.faceEnabled ||
  config.fingerprintEnabled ||
  (config.passwordHash !== '' && config.passwordSalt !== '') ||
  (config.patternHash !== '' && config.patternSalt !== '');

export const isAppLockActive = (config: AppLockConfig): boolean => config.enabled && hasAnyUnlockMethod(config);

let cached: AppLockConfig | null = null;

async function readConfig(): Promise<AppLockConfig> {
  if (cached) return cached;
  const stored = await secureStoreGet(CONFIG_KEY);
  // A save may have finished meanwhile; it is newer.
  cached ??= normalizeAppLockConfig(parseJsonLoose(stored));
  return cached;
}

/** The stored lock. When it can't be read there is none for now, and the next call reads again. */
export async function loadAppLockConfig(): Promise<AppLockConfig> {
  try {
    return await readConfig();
  } catch (error) {
    console.warn('[appLock] the lock could not be read', error);
    return normalizeAppLockConfig(null);
  }
}

const changed = () => announce('halvenmoor:sermon-security-changed');
const oneAfterAnother = taskQueue();

/**
 * Changes these fields of the lock and gives the new record. A lock that nothing can open is turned off.
 * Rejects when the record can't be read or stored: merging into a guess would lose the user's password.
 */
export const updateAppLockConfig = (patch: Partial<AppLockConfig>): Promise<AppLockConfig> =>
  oneAfterAnother(async () => {
    const merged = normalizeAppLockConfig({ ...(await readConfig()), ...patch });
    const config = { ...merged, enabled: isAppLockActive(merged) };
    await secureStoreSet(CONFIG_KEY, JSON.stringify(config));
    cached = config;
    changed();
    return config;
  });

// Kept for the session, so that a reload of the page doesn't lock the app.
const sessionUnlocked = storedValue({
  key: 'halvenmoor.sermon.security.session-unlocked',
  read: (text) => text === '1',
  write: () => '1',
  fallback: false,
  store: () => sessionStorage,
});
let unlocked = sessionUnlocked.get();
let openPickers = 0;

export const isAppLocked = (config: AppLockConfig): boolean => isAppLockActive(config) && !unlocked;

export function markAppUnlocked(): void {
  unlocked = true;
  sessionUnlocked.set(true);
  changed();
}

/** Locks the app again, unless a system picker is open: the phone then only seems to leave the app. */
export function relockApp(): void {
  if (openPickers > 0) return;
  unlocked = false;
  sessionUnlocked.remove();
  changed();
}

/** Keeps the app open while a system picker or save dialog covers it, until the returned function is called. */
export function suspendAppRelock(): () => void {
  let open = true;
  openPickers += 1;
  return () => {
    if (open) openPickers -= 1;
    open = false;
  };
}

/** Hears every change of the lock or of the locked state. */
export const subscribeAppLock = (listener: () => void): (() => void) =>
  globalThis.window ? onAppEvent('halvenmoor:sermon-security-changed', listener) : () => {};

export async function waitUntilAppUnlocked(): Promise<void> {
  const loaded = await loadAppLockConfig();
  const isLocked = () => isAppLocked(cached ?? loaded);
  if (!isLocked()) return;
  await new Promise<void>((resolve) => {
    const stop = subscribeAppLock(() => {
      if (isLocked()) return;
      stop();
      resolve();
    });
  });
}
