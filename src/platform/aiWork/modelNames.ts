const PROVIDER_LABELS: Readonly<Record<string, string>> = {
  ollama: 'Ollama',
  lmstudio: 'LM Studio',
  llamacpp: 'llama.cpp',
  vllm: 'vLLM',
  sglang: 'SGLang',
  openai: 'ChatGPT',
  gemini: 'Gemini',
};
const PROVIDER_DEFAULT_CHAT_MODELS: Readonly<Record<string, string>> = {
  ollama: 'qwen3:8b',
  lmstudio: 'local-model',
  llamacpp: 'local',
  vllm: 'Qwen/Qwen3-7B',
  sglang: 'default',
  openai: 'gpt-4o',
};

/** Ids come from settings and servers, so a name such as "constructor" must find nothing. */
const entryOf = <T>(table: Readonly<Record<string, T>> | undefined, id: string): T | undefined =>
  table && Object.hasOwn(table, id) ? table[id] : undefined;

const trimmedText = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');

export const normalizeModelId = (id: unknown): string => trimmedText(id).replace(/^models\//i, '');

export interface ProviderOption {
  id: string;
  label?: string;
}
export type ProviderConfigs = Readonly<Record<string, { chatModel?: string } | undefined>>;

export function providerLabel(id: string | undefined, options: readonly ProviderOption[] = []): string {
  if (!id) return 'Ollama';
  return options.find((option) => option.id === id)?.label || entryOf(PROVIDER_LABELS, id) || id;
}

/** The chat model that a provider will use; empty when none is known. */
export function resolveProviderChatModel(
  provider: string | undefined,
  globalTextModel?: string,
  configs?: ProviderConfigs,
): string {
  const id = provider || 'ollama';
  if (id === 'gemini') return normalizeModelId(globalTextModel);
  return normalizeModelId(entryOf(configs, id)?.chatModel) || (entryOf(PROVIDER_DEFAULT_CHAT_MODELS, id) ?? '');
}

export interface TaskModel {
  config?: { provider?: string; chatModel?: string } | null;
  defaultLabel: string;
  providerOptions?: readonly ProviderOption[];
  globalLogicEngine?: string;
  providerConfigs?: ProviderConfigs;
}

/** Provider and model of a task, such as "Ollama · qwen3:8b". @public */
export function taskModelLabel(task: TaskModel): string {
  const { provider, chatModel } = task.config ?? {};
  if (!provider || provider === 'default') return task.defaultLabel;
  const label = providerLabel(provider, task.providerOptions);
  const model =
    normalizeModelId(chatModel) || resolveProviderChatModel(provider, task.globalLogicEngine, task.providerConfigs);
  return model ? `${label} · ${model}` : label;
}

interface AnalysisRecord {
  analysis_ai_model_id?: unknown;
  analysis_ai_model_label?: unknown;
}

/** Names what produced a sermon analysis. */
export function analysisModelLabel(
  record: AnalysisRecord | null | undefined,
  labels: { fullyLocal?: string; heuristic?: string } = {},
): string {
  const id = trimmedText(record?.analysis_ai_model_id);
  if (id === 'none') return labels.fullyLocal || 'Fully local (no AI)';
  if (id === 'heuristic') return labels.heuristic || 'Local heuristics';
  // Other makers have a "glm-4.7-flash" too.
  const model = /gemini/i.test(id) ? geminiModelLabel(id) : normalizeModelId(id);
  return trimmedText(record?.analysis_ai_model_label) || model;
}

/** The model of a label made of provider and model. */
export function lastModelLabelPart(label: string): string {
  const parts = label
    .split('·')
    .map((part) => part.trim())
    .filter(Boolean);
  return parts.length > 1 ? (parts.at(-1) ?? '') : label.trim();
}

const GEMINI_KINDS = [
  ['flash-lite', 'Flash-Lite'],
  ['flash', 'Flash'],
  ['pro', 'Pro'],
] as const;

/** "gemini-3.7-flash-001" reads as "Gemini 3.7 Flash"; ids of other makers stay. */
export function geminiModelLabel(modelId: string): string {
  const id = normalizeModelId(modelId);
  if (/^gemini\s+\d/i.test(id)) return id;
  const exact = /^gemini-(\d+(?:\.\d+)*)-(flash-lite|flash|pro)(?:-|$)/i.exec(id);
  const version = exact?.[1] ?? /\d+\.\d+/.exec(id)?.[0];
  const text = (exact?.[2] ?? id).toLowerCase();
  const kind = GEMINI_KINDS.find(([part]) => text.includes(part));
  if (kind && version) return `Gemini ${version} ${kind[1]}`;
  // Without a version the finer kind is not told, and "pro" counts first.
  if (text.includes('pro')) return 'Gemini Pro';
  return text.includes('flash') ? 'Gemini Flash' : id;
}

interface LibraryAiSettings {
  /** What the book library uses in place of the app's own choice. */
  featureAiLibrary?: TaskModel['config'];
  aiProvider?: string;
  logicEngine?: string;
  providerConfigs?: ProviderConfigs;
  providerOptions?: readonly ProviderOption[];
}

/** Provider and model that the book library asks, such as "Gemini · Gemini 2.5 Flash". */
export function describeLibraryAiEngine({ featureAiLibrary, aiProvider, ...settings }: LibraryAiSettings): string {
  const own = featureAiLibrary?.provider && featureAiLibrary.provider !== 'default' ? featureAiLibrary : {};
  const provider = own.provider || aiProvider || 'ollama';
  const model =
    normalizeModelId(own.chatModel) ||
    resolveProviderChatModel(provider, settings.logicEngine, settings.providerConfigs);
  const label = providerLabel(provider, settings.providerOptions);
  const shown = provider === 'gemini' ? geminiModelLabel(model) : model || label;
  return shown ? `${label} · ${shown}` : label;
}

interface BookAiWork {
  book?: AnalysisRecord | null;
  labels?: Parameters<typeof analysisModelLabel>[1];
  task?: { aiModel?: string; status?: string; engine?: string } | null;
  configuredEngineLabel?: string;
}

/** The model that analysed a book, or is at it; empty when none is known. */
export function describeBookAiModel({ book, labels, task, configuredEngineLabel = '' }: BookAiWork): string {
  const isAtWork = task?.status === 'processing' && task.engine === 'ai';
  return (
    analysisModelLabel(book, labels) ||
    trimmedText(task?.aiModel) ||
    (isAtWork ? lastModelLabelPart(configuredEngineLabel) : '')
  );
}
