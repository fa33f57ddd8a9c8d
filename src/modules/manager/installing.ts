import { create } from 'zustand';
import { errorMessage } from '../../platform';
import type { InstallResult } from '../registry/moduleInstallManager';

/** The one work of the registry that is being installed; it goes on when its screen is left. */
export const useInstalling = create<{ code: string; cancel(): void } | null>(() => null);

/** Null when another installation runs, or this one was cancelled. */
export async function installFromScreen(code: string): Promise<InstallResult | null> {
  if (useInstalling.getState()) return null;
  const run = new AbortController();
  useInstalling.setState({ code, cancel: () => run.abort() }, true);
  try {
    const { installModuleFromRegistry } = await import('../registry/moduleInstallManager');
    const result = await installModuleFromRegistry(code, undefined, { signal: run.signal });
    return !result.ok && result.canceled ? null : result;
  } catch (error) {
    return { ok: false, error: errorMessage(error) };
  } finally {
    useInstalling.setState(null, true);
  }
}
