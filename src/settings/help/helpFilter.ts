/** Texts that name an AI provider, or a key for one, belong to another edition of the program. */
export const AI_PROVIDER_MENTION_PATTERN = /gemini|openai|chatgpt|grok|imagen|nano\s*banana|api\s*key|api\s*키/i;

export const mentionsAiProvider = (...texts: readonly (string | undefined)[]): boolean =>
  AI_PROVIDER_MENTION_PATTERN.test(texts.filter(Boolean).join(' '));
