import { createStore } from 'zustand';
import { api } from '../../api';
import { settingsTexts } from '../../i18n';
import {
  type AppLocale,
  getAppLocale,
  getBaptismView,
  isStandaloneMode,
  notify,
  pickTexts,
  readAppSettings,
  type StoredAppSettings,
  saveAppSettings,
  setBaptismView,
  showDarkTheme,
  taskQueue,
} from '../../platform';
import { registerBeforeExitHook } from '../../shell';
import { notSavedError } from '../../storage';
import { deviceMirrorOf, readSettingsFields, type SettingsValues, settingsRecordOf } from './settingsFields';

const AUTO_SAVE_DELAY_MS = 450;
/** What was loaded is written back once, after the first picture. */
const FIRST_SAVE_DELAY_MS = 570;

interface SaverState {
  values: SettingsValues;
  /** Nothing is saved before the settings are there: it would replace them with the standard ones. */
  phase: 'loading' | 'ready' | 'failed';
  status: 'idle' | 'saving' | 'saved' | 'error';
}

/** What holds now, for a record that says nothing about it. */
const inUse = (): StoredAppSettings => ({
  theme: document.documentElement.classList.contains('dark') ? 'dark' : 'light',
  appLocale: getAppLocale(),
  baptismTerm: getBaptismView() === 'credo' ? '침례' : '세례',
});

export type SettingsSaver = ReturnType<typeof createSettingsSaver>;

/** Holds the settings while the dialog is open, and saves every change by itself. */
export function createSettingsSaver(showLocale: (locale: AppLocale) => unknown) {
  const store = createStore<SaverState>()(() => ({
    values: readSettingsFields(inUse(), false),
    phase: 'loading',
    status: 'idle',
  }));
  const inTurn = taskQueue();
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** Something isn't stored yet. */
  let waits = false;

  async function storeValues(values: SettingsValues): Promise<void> {
    await api.saveSettings(settingsRecordOf(values));
    showLocale(values.appLocale);
    if (!saveAppSettings(deviceMirrorOf(values))) throw notSavedError();
    setBaptismView(values.baptismTerm === '침례' ? 'credo' : 'paedo');
  }

  function save(): Promise<void> {
    clearTimeout(timer);
    waits = false;
    const { values } = store.getState();
    return inTurn(async () => {
      store.setState({ status: 'saving' });
      try {
        await storeValues(values);
        store.setState({ status: 'saved' });
      } catch (error) {
        waits = true;
        store.setState({ status: 'error' });
        throw error;
      }
    });
  }

  function saveLater(delay: number): void {
    waits = true;
    clearTimeout(timer);
    timer = setTimeout(() => save().catch((error) => console.warn('[settings] Not saved', error)), delay);
  }

  const saveWhatWaits = async () => {
    if (waits) await save();
  };

  async function load(): Promise<void> {
    store.setState({ phase: 'loading' });
    const isBackend = !isStandaloneMode();
    try {
      const stored = isBackend ? (await api.getSettings({ fresh: true })).data : (readAppSettings() ?? {});
      const values = readSettingsFields({ ...inUse(), ...stored }, isBackend);
      if (stored.theme) showDarkTheme(values.theme === 'dark');
      store.setState({ values, phase: 'ready' });
      saveLater(FIRST_SAVE_DELAY_MS);
    } catch {
      store.setState({ phase: 'failed' });
    }
  }

  return {
    store,
    load,
    save,
    change(changed: Partial<SettingsValues>): void {
      const { values, phase } = store.getState();
      store.setState({ values: { ...values, ...changed } });
      // This device keeps it at once: the window may be closed within the delay.
      saveAppSettings(changed);
      if (phase === 'ready') saveLater(AUTO_SAVE_DELAY_MS);
    },

    /** For as long as the dialog is shown; what waits is saved on every way out. */
    watchWaysOut(): () => void {
      const unregister = registerBeforeExitHook(saveWhatWaits);
      return () => {
        void saveWhatWaits()
          .catch(() => notify({ type: 'error', message: pickTexts(settingsTexts).closingSaveFailed }))
          .finally(unregister);
      };
    },
  };
}
