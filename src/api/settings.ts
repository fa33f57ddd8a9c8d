import {
  getImageModel,
  getTextModel,
  isStandaloneMode,
  readAppSettings,
  type StoredAppSettings,
  saveAppSettings,
} from '../platform';
import { notSavedError } from '../storage';
import { type ApiAnswer, apiHttpClient, get, post } from './backend/client';

type SettingsAnswer = ApiAnswer<StoredAppSettings>;

/** The settings of this device with what a backend would add to them. */
export async function readStandaloneSettings(): Promise<SettingsAnswer> {
  const stored = readAppSettings() ?? {};
  return {
    data: {
      theme: 'light',
      aiProvider: 'gemini',
      bookAiEnrichment: 'minimal',
      featureAi: {},
      providerConfigs: {},
      webSearchProvider: 'tavily',
      ...stored,
      logicEngine: getTextModel(),
      visualEngine: getImageModel(),
      hybridRagEnabled: stored.hybridRagEnabled !== false,
      bookLocalFirst: stored.bookLocalFirst !== false,
      bookLocalOnly: stored.bookLocalOnly === true,
      autoBackupIntervalMinutes: Number(stored.autoBackupIntervalMinutes ?? 0),
      autoTrashPurgeEnabled: stored.autoTrashPurgeEnabled !== false,
      webSearchEnabled: stored.webSearchEnabled !== false,
      webSearchMaxResults: Number(stored.webSearchMaxResults ?? 8),
      geminiKeyValidated: Boolean(stored.geminiKeyValidated),
      hasGeminiApiKey: Boolean(stored.hasGeminiApiKey),
      aiConfigured: Boolean(stored.hasGeminiApiKey),
      openAiKeyValidated: false,
      hasOpenAiApiKey: false,
      openAiApiKeyHint: '',
      openAiApiKeySealed: false,
      hasTavilyApiKey: false,
      hasSerperApiKey: false,
      tavilyKeyValidated: false,
      serperKeyValidated: false,
      webSearchConfigured: false,
    },
  };
}

const KEEP_MS = 1500;
/** A backend that is just starting gets twelve seconds. */
const WHILE_STARTING = { retry: 80, retryDelay: 150 };

interface SettingsRead {
  answer: Promise<SettingsAnswer>;
  /** When it arrived; still to come for a read that is under way. */
  at: number;
}
let lastRead: SettingsRead | null = null;

/** Also forgets a read that is under way: it may bring back what a save is just replacing. */
export function invalidateSettingsCache(): void {
  lastRead = null;
}

export async function getSettings({ fresh = false } = {}): Promise<SettingsAnswer> {
  if (isStandaloneMode()) return readStandaloneSettings();
  if (fresh) invalidateSettingsCache();
  if (lastRead && Date.now() - lastRead.at < KEEP_MS) return lastRead.answer;
  const read: SettingsRead = { answer: apiHttpClient(get('/settings', undefined, WHILE_STARTING)), at: Infinity };
  lastRead = read;
  try {
    return await read.answer;
  } catch (error) {
    if (lastRead === read) lastRead = null;
    throw error;
  } finally {
    read.at = Date.now();
  }
}

export async function saveSettings(settings: StoredAppSettings = {}): Promise<SettingsAnswer> {
  invalidateSettingsCache();
  if (isStandaloneMode()) {
    if (!saveAppSettings(settings)) throw notSavedError();
    return readStandaloneSettings();
  }
  try {
    return await apiHttpClient(post('/settings', settings));
  } finally {
    invalidateSettingsCache();
  }
}
