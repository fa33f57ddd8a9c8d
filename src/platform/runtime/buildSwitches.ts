/** The library of PDF books: its screens, counts and settings. The program was started with it, or nothing of it shows. */
export const isBooksFeatureEnabled = (): boolean => globalThis.window?.__KV_HOST__?.hasBooks === true;
/** Model servers on the same machine, with their settings and set-up. */
export const isLocalAiEnabled = (): boolean => false;
// The last three only decide which fields the settings dialog writes.
export const isHybridRagSettingEnabled = (): boolean => false;
export const isWebSearchSettingEnabled = (): boolean => false;
export const isFeatureAiSettingEnabled = (): boolean => false;

export const DEFAULT_LOGIC_ENGINE = 'gemini-3.7-flash';
export const DEFAULT_VISUAL_ENGINE = 'gemini-3.1-flash-image';
/** The engine of an AI feature that the settings say nothing about. */
export const DEFAULT_FEATURE_ENGINE_CHOICE = { provider: 'default', chatModel: '' } as const;

const LOCAL_AI_ENGINE_IDS = ['ollama', 'lmstudio', 'llamacpp', 'vllm', 'sglang'];

const engineId = (value: unknown) =>
  String(value ?? '')
    .trim()
    .toLowerCase();

export const isLocalAiEngine = (id: unknown): boolean => LOCAL_AI_ENGINE_IDS.includes(engineId(id));

/** The provider to use for a stored one: an engine that this build doesn't have gives way. */
export function resolveAiProvider(stored: unknown): string {
  const id = engineId(stored);
  if (!isLocalAiEnabled() && (!id || isLocalAiEngine(id))) return 'gemini';
  return id || 'ollama';
}

/** The engines that a list may offer. @public */
export const filterAvailableAiEngines = <Engine extends { id: string; kind?: string }>(
  engines: readonly Engine[],
): readonly Engine[] =>
  isLocalAiEnabled() ? engines : engines.filter(({ id, kind }) => kind === 'cloud' || !isLocalAiEngine(id));
