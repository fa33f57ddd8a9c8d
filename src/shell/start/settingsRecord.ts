import { type AppLocale, isStandaloneMode, readAppSettings, saveAppSettings } from '../../platform';

// The way to a backend is loaded only where there is one: it is much code, and the first paint would wait for it.
// Loaded through a file of ours: asking for the front door itself would bring all that it offers into the first script.
const loadBackend = () => import('./startupSettings');

/** The user's settings, wherever they are kept: the language goes along with them. */
export const settingsRecord = {
  getSettings: async () =>
    isStandaloneMode() ? (readAppSettings() ?? {}) : (await (await loadBackend()).api.getSettings()).data,
  saveSettings: async (change: { appLocale: AppLocale }) =>
    isStandaloneMode() ? saveAppSettings(change) : (await loadBackend()).api.saveSettings(change),
};

/** Brings the user's settings from the backend, where there is one. */
export function loadStartupSettings(): () => void {
  const stopping = new AbortController();
  if (!isStandaloneMode()) {
    void loadBackend().then(({ takeOverSettings }) => takeOverSettings(stopping.signal));
  }
  return () => stopping.abort();
}
