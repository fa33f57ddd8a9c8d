import { type AppLocale, isStandaloneMode, readAppSettings, saveAppSettings } from '../platform';

// The way to a backend is loaded only where there is one: it is much code, and the first paint would wait for it.
const loadApi = async () => (await import('../api')).api;

/** The user's settings, wherever they are kept: the language goes along with them. */
export const settingsRecord = {
  getSettings: async () =>
    isStandaloneMode() ? (readAppSettings() ?? {}) : (await (await loadApi()).getSettings()).data,
  saveSettings: async (change: { appLocale: AppLocale }) =>
    isStandaloneMode() ? saveAppSettings(change) : (await loadApi()).saveSettings(change),
};

/** Brings the user's settings from the backend, where there is one. */
export function loadStartupSettings(): () => void {
  const stopping = new AbortController();
  if (!isStandaloneMode()) {
    void import('./startupSettings').then(({ takeOverSettings }) => takeOverSettings(stopping.signal));
  }
  return () => stopping.abort();
}
