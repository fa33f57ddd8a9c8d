import {
  type AppLocale,
  DEFAULT_FEATURE_ENGINE_CHOICE,
  getImageModel,
  getTextModel,
  isBooksFeatureEnabled,
  isFeatureAiSettingEnabled,
  isHybridRagSettingEnabled,
  isLocalAiEnabled,
  isMobileApp,
  isPlainObject,
  isWebSearchSettingEnabled,
  resolveAiProvider,
  type StoredAppSettings,
  textOf,
} from '../../platform';

interface ProviderConfig {
  baseUrl: string;
  chatModel: string;
  embedModel: string;
}
type ProviderConfigs = Readonly<Record<string, ProviderConfig>>;

interface Field<Value> {
  /** From the record of this device, or from the backend's answer. */
  read(stored: StoredAppSettings, isBackend: boolean): Value;
  /** The build switch under which it is sent; without one it always is. */
  isSent?(): boolean;
  /** What is sent in place of the value. */
  send?(value: Value): unknown;
  /** Also kept in this device's own record, whatever the switch says. */
  mirrored?: true;
}
const field = <Value>(own: Field<Value>) => own;

const onUnlessFalse = (name: string) => (stored: StoredAppSettings) => stored[name] !== false;
const oneOf =
  <const Value extends string>(name: string, known: readonly Value[], standard: Value) =>
  (stored: StoredAppSettings): Value =>
    known.find((value) => value === stored[name]) ?? standard;

const hasLocalEngines = () => isLocalAiEnabled() && !isMobileApp();

const providerConfig = (value: unknown): ProviderConfig => {
  const { baseUrl, chatModel, embedModel } = isPlainObject(value) ? value : {};
  return { baseUrl: textOf(baseUrl), chatModel: textOf(chatModel), embedModel: textOf(embedModel) };
};

function readProviderConfigs(stored: StoredAppSettings, isBackend: boolean): ProviderConfigs {
  const configs = isPlainObject(stored.providerConfigs) ? Object.entries(stored.providerConfigs) : [];
  if (configs.length || !isBackend)
    return Object.fromEntries(configs.map(([id, config]) => [id, providerConfig(config)]));
  return {
    ollama: {
      baseUrl: textOf(stored.ollamaBaseUrl) || 'http://127.0.0.1:11434',
      chatModel: textOf(stored.ollamaChatModel) || 'qwen3:8b',
      embedModel: textOf(stored.ollamaEmbedModel) || 'bge-m3',
    },
  };
}

/** The engine's address is left to whoever names one. */
const withOpenAi = (configs: ProviderConfigs): ProviderConfigs => {
  const { baseUrl = '', chatModel, embedModel } = configs.openai ?? {};
  return {
    ...configs,
    openai: { baseUrl, chatModel: chatModel || 'gpt-4o', embedModel: embedModel || 'text-embedding-3-small' },
  };
};

const featureChoice = (value: unknown) => ({
  ...DEFAULT_FEATURE_ENGINE_CHOICE,
  ...(isPlainObject(value) ? value : {}),
});

const INTERVAL_PRESETS = [1, 5, 10, 30, 60];
const wholeMinutes = (minutes: number) => Number.parseInt(String(minutes), 10) || 0;
const isOwnInterval = (minutes: number) => minutes > 0 && !INTERVAL_PRESETS.includes(minutes);
export const isIntervalTooShort = (minutes: number): boolean => isOwnInterval(minutes) && wholeMinutes(minutes) < 1;

/** Every field that the dialog reads and writes back, in the order in which it is sent. */
const FIELDS = {
  theme: field({ read: oneOf('theme', ['light', 'dark'], 'light'), mirrored: true }),
  logicEngine: field({ read: getTextModel, mirrored: true }),
  visualEngine: field({ read: getImageModel, mirrored: true }),
  baptismTerm: field({ read: oneOf('baptismTerm', ['세례', '침례'], '세례'), mirrored: true }),
  hybridRagEnabled: field({
    read: onUnlessFalse('hybridRagEnabled'),
    isSent: isHybridRagSettingEnabled,
    mirrored: true,
  }),
  bookLocalFirst: field({ read: onUnlessFalse('bookLocalFirst'), isSent: isBooksFeatureEnabled, mirrored: true }),
  bookLocalOnly: field({
    read: ({ bookLocalOnly }) => bookLocalOnly === true,
    isSent: isBooksFeatureEnabled,
    mirrored: true,
  }),
  bookAiEnrichment: field({
    read: oneOf('bookAiEnrichment', ['minimal', 'localAi', 'full'], 'minimal'),
    isSent: isBooksFeatureEnabled,
    mirrored: true,
  }),
  aiProvider: field({
    read: ({ aiProvider }, isBackend) =>
      isBackend ? resolveAiProvider(aiProvider ?? 'ollama') : aiProvider === 'openai' ? 'openai' : 'gemini',
    isSent: hasLocalEngines,
    mirrored: true,
  }),
  aiModelFamily: field({
    read: ({ aiModelFamily }) => textOf(aiModelFamily) || 'qwen3',
    isSent: hasLocalEngines,
  }),
  aiAutoOptimize: field({ read: onUnlessFalse('aiAutoOptimize'), isSent: hasLocalEngines }),
  aiAutoUpdate: field({ read: ({ aiAutoUpdate }) => aiAutoUpdate === true, isSent: hasLocalEngines }),
  featureAi: field({
    read({ featureAi }) {
      const { sermon, library } = isPlainObject(featureAi) ? featureAi : {};
      return { sermon: featureChoice(sermon), library: featureChoice(library) };
    },
    isSent: () => isFeatureAiSettingEnabled() || isBooksFeatureEnabled(),
  }),
  providerConfigs: field({ read: readProviderConfigs, send: withOpenAi, mirrored: true }),
  appLocale: field({ read: ({ appLocale }): AppLocale => (appLocale === 'en' ? 'en' : 'ko'), mirrored: true }),
  autoBackupIntervalMinutes: field({
    read: ({ autoBackupIntervalMinutes }) => Number(autoBackupIntervalMinutes) || 0,
    send: (minutes) => (isOwnInterval(minutes) ? wholeMinutes(minutes) : minutes),
  }),
  autoTrashPurgeEnabled: field({ read: onUnlessFalse('autoTrashPurgeEnabled') }),
  webSearchEnabled: field({ read: onUnlessFalse('webSearchEnabled'), isSent: isWebSearchSettingEnabled }),
  webSearchProvider: field({
    read: oneOf('webSearchProvider', ['tavily', 'serper'], 'tavily'),
    isSent: isWebSearchSettingEnabled,
  }),
  webSearchMaxResults: field({
    read: ({ webSearchMaxResults }) => Number(webSearchMaxResults) || 8,
    isSent: isWebSearchSettingEnabled,
  }),
};

type Fields = typeof FIELDS;
export type SettingsValues = { readonly [Name in keyof Fields]: ReturnType<Fields[Name]['read']> };

const fieldsOf = (values: SettingsValues) =>
  Object.entries(FIELDS).map(([name, own]) => ({
    name,
    own: own as Field<unknown>,
    value: values[name as keyof Fields] as unknown,
  }));

export const readSettingsFields = (stored: StoredAppSettings, isBackend: boolean): SettingsValues =>
  Object.fromEntries(
    Object.entries(FIELDS).map(([name, { read }]) => [name, read(stored, isBackend)]),
  ) as unknown as SettingsValues;

/** What is stored, or sent to the backend. */
export function settingsRecordOf(values: SettingsValues): StoredAppSettings {
  const sent = fieldsOf(values).filter(({ own }) => own.isSent?.() ?? true);
  const record = Object.fromEntries(sent.map(({ name, own, value }) => [name, own.send ? own.send(value) : value]));
  if (!hasLocalEngines()) return record;
  const { baseUrl, chatModel, embedModel } = providerConfig(values.providerConfigs.ollama);
  return { ...record, ollamaBaseUrl: baseUrl, ollamaChatModel: chatModel, ollamaEmbedModel: embedModel };
}

/** What this device keeps for itself. */
export const deviceMirrorOf = (values: SettingsValues): StoredAppSettings =>
  Object.fromEntries(
    fieldsOf(values)
      .filter(({ own }) => own.mirrored)
      .map(({ name, value }) => [name, value]),
  );
