/** List prices in US dollars for a million tokens. */
export interface TokenPrice {
  kind: 'token';
  inputPer1MUsd: number;
  outputPer1MUsd: number;
  cachedInputPer1MUsd?: number;
  /** What the whole request costs once its prompt is longer than this. */
  longContext?: { threshold: number; input: number; output: number; cachedInput: number };
}

export type ModelPrice = TokenPrice | { kind: 'image' | 'free'; perImageUsd: number };

type Rates = readonly [input: number, output: number, cachedInput?: number];

const LONG_CONTEXT_THRESHOLD = 272_000;

export function tokenPrice([input, output, cached]: Rates, long?: Required<Rates>): TokenPrice {
  return {
    kind: 'token',
    inputPer1MUsd: input,
    outputPer1MUsd: output,
    cachedInputPer1MUsd: cached,
    longContext: long && { threshold: LONG_CONTEXT_THRESHOLD, input: long[0], output: long[1], cachedInput: long[2] },
  };
}

export const DEFAULT_TOKEN_PRICE = tokenPrice([0.1, 0.4]);
export const PRO_PRICE = tokenPrice([2.5, 7.5]);
export const SPEECH_PRICE = tokenPrice([0.3, 2.5]);
export const OPENAI_FALLBACK_PRICE = tokenPrice([2, 12, 0.2]);
export const IMAGE_PRICE = { kind: 'image', perImageUsd: 0.03 } as const;
export const FREE_PRICE: ModelPrice = { kind: 'free', perImageUsd: 0 };

export const GEMINI_PRICES: Readonly<Record<string, ModelPrice>> = {
  'gemini-3.5-flash': DEFAULT_TOKEN_PRICE,
  'gemini-3.5-flash-preview': DEFAULT_TOKEN_PRICE,
  'gemini-3.5-pro': PRO_PRICE,
  'gemini-3.1-flash-lite': DEFAULT_TOKEN_PRICE,
  'gemini-3.1-flash-image': DEFAULT_TOKEN_PRICE,
  'gemini-3.1-pro-preview': PRO_PRICE,
  'gemini-3-flash-preview': DEFAULT_TOKEN_PRICE,
  'gemini-3-pro-image': PRO_PRICE,
  'gemini-2.5-flash': DEFAULT_TOKEN_PRICE,
  'gemini-2.5-flash-lite': DEFAULT_TOKEN_PRICE,
  'gemini-2.5-flash-image': DEFAULT_TOKEN_PRICE,
  'gemini-2.5-pro': PRO_PRICE,
  'gemini-2.5-flash-preview-tts': SPEECH_PRICE,
  'gemini-2.5-pro-preview-tts': PRO_PRICE,
  'gemini-2.0-flash': DEFAULT_TOKEN_PRICE,
  'gemini-1.5-flash': DEFAULT_TOKEN_PRICE,
  'gemini-1.5-pro': PRO_PRICE,
  'imagen-3.0-generate-001': IMAGE_PRICE,
  'imagen-4.0-generate-001': IMAGE_PRICE,
  'pollinations-flux': FREE_PRICE,
};

export const OPENAI_PRICES: Readonly<Record<string, TokenPrice>> = {
  'gpt-6-astra': tokenPrice([10, 50, 1], [20, 75, 2]),
  'gpt-5.6-sol': tokenPrice([4, 20, 0.4], [8, 30, 0.8]),
  'gpt-5.6': tokenPrice([4, 20, 0.4], [8, 30, 0.8]),
  'gpt-5.6-terra': tokenPrice([2, 12, 0.2], [4, 18, 0.4]),
  'gpt-5.6-luna': tokenPrice([0.2, 1.2, 0.02], [0.4, 1.8, 0.04]),
  'gpt-5.6-cyber': tokenPrice([12.5, 75, 1.25]),
  'gpt-5.5': tokenPrice([5, 30, 0.5]),
  'gpt-5.4-mini': tokenPrice([0.75, 4.5, 0.075]),
  'gpt-5.4': tokenPrice([2.5, 15, 0.25]),
  'gpt-5-mini': tokenPrice([0.25, 2, 0.025]),
  'gpt-5-nano': tokenPrice([0.05, 0.4, 0.005]),
  'gpt-5-chat-latest': tokenPrice([1.25, 10, 0.125]),
  'gpt-5': tokenPrice([1.25, 10, 0.125]),
  'gpt-4.1-mini': tokenPrice([0.4, 1.6, 0.1]),
  'gpt-4.1-nano': tokenPrice([0.1, 0.4, 0.025]),
  'gpt-4.1': tokenPrice([2, 8, 0.5]),
  'gpt-4o-mini': tokenPrice([0.15, 0.6, 0.075]),
  'gpt-4o': tokenPrice([2.5, 10, 1.25]),
  'gpt-4-turbo': tokenPrice([10, 30]),
  'o4-mini': tokenPrice([1.1, 4.4, 0.55]),
  'o3-mini': tokenPrice([1.1, 4.4, 0.55]),
  o3: tokenPrice([2, 8, 0.5]),
  'o1-mini': tokenPrice([1.1, 4.4, 0.55]),
  o1: tokenPrice([15, 60, 7.5]),
  'text-embedding-3-small': tokenPrice([0.02, 0]),
  'text-embedding-3-large': tokenPrice([0.13, 0]),
  'text-embedding-ada-002': tokenPrice([0.1, 0]),
};
