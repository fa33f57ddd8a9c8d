import { api } from '../../api';
import { saveAppSettings, showDarkTheme, wait } from '../../platform';

export { api };

/** What the backend keeps for all devices of the user. The AI models stay this device's own choice. */
const SHARED_FIELDS = [
  'theme',
  'aiProvider',
  'geminiKeyValidated',
  'openAiKeyValidated',
  'hasGeminiApiKey',
  'hasOpenAiApiKey',
];
const RETRY_PAUSES_MS = [800, 1600, 2400];

async function readFromBackend(signal: AbortSignal) {
  for (const pause of RETRY_PAUSES_MS) {
    try {
      return await api.getSettings({ fresh: pause !== RETRY_PAUSES_MS[0] });
    } catch {
      await wait(pause, { signal });
    }
  }
  return api.getSettings({ fresh: true });
}

/** Brings the user's settings from the backend. */
export async function takeOverSettings(signal: AbortSignal): Promise<void> {
  try {
    const { data } = await readFromBackend(signal);
    if (signal.aborted) return;
    // What the backend doesn't send says nothing about the user's choice.
    const sent = SHARED_FIELDS.filter((field) => data[field] !== undefined && data[field] !== null);
    saveAppSettings(Object.fromEntries(sent.map((field) => [field, data[field]])));
    if (data.theme) showDarkTheme(data.theme === 'dark');
  } catch (error) {
    if (!signal.aborted) console.warn('[settings] The settings could not be loaded', error);
  }
}
