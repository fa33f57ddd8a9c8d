import {
  DEFAULT_TOKEN_PRICE,
  FREE_PRICE,
  GEMINI_PRICES,
  IMAGE_PRICE,
  type ModelPrice,
  OPENAI_FALLBACK_PRICE,
  OPENAI_PRICES,
  PRO_PRICE,
  SPEECH_PRICE,
  type TokenPrice,
  tokenPrice,
} from './priceList';
import { type AiUsageRecord, readAiUsageRecords } from './usageLog';

const normalizePriceModelId = (id: unknown): string =>
  String(id ?? '')
    .trim()
    .replace(/^models\//i, '')
    .toLowerCase();

export const isOpenAiModelId = (id: unknown): boolean => {
  const key = normalizePriceModelId(id);
  return /^(gpt-|o[134]|chatgpt)/.test(key) || (key.includes('text-embedding') && !key.includes('gemini'));
};

const OPENAI_IDS_LONGEST_FIRST = Object.keys(OPENAI_PRICES).sort((a, b) => b.length - a.length);

/** Providers add a date or a variant to the id of a model; the longest id that fits names its price. */
function findPriceByModelPrefix(key: string): TokenPrice | undefined {
  const listed = OPENAI_IDS_LONGEST_FIRST.find((id) => key === id || key.startsWith(`${id}-`));
  return OPENAI_PRICES[listed ?? ''];
}

/** The first word that an id of an unlisted model contains decides. */
const OPENAI_WORDS: readonly [RegExp, TokenPrice | undefined][] = [
  [/embedding/, tokenPrice([0.02, 0])],
  [/nano|luna/, OPENAI_PRICES['gpt-5.6-luna']],
  [/mini|terra/, OPENAI_PRICES['gpt-5.6-terra']],
];
const OTHER_WORDS: readonly [RegExp, ModelPrice][] = [
  [/imagen/, IMAGE_PRICE],
  [/flux|free-api/, FREE_PRICE],
  [/tts.*pro|pro.*tts/, PRO_PRICE],
  [/tts/, SPEECH_PRICE],
  [/lite/, DEFAULT_TOKEN_PRICE],
  [/pro/, PRO_PRICE],
];

export function priceForModel(model: unknown): ModelPrice {
  const key = normalizePriceModelId(model);
  const listed = findPriceByModelPrefix(key);
  if (listed) return listed;
  if (isOpenAiModelId(key)) return OPENAI_WORDS.find(([word]) => word.test(key))?.[1] ?? OPENAI_FALLBACK_PRICE;
  return GEMINI_PRICES[key] ?? OTHER_WORDS.find(([word]) => word.test(key))?.[1] ?? DEFAULT_TOKEN_PRICE;
}

/** A long prompt makes the whole request dearer, its answer too. */
function openAiRates(price: TokenPrice, promptTokens: number) {
  const { longContext } = price;
  if (longContext && promptTokens > longContext.threshold) return longContext;
  const input = price.inputPer1MUsd;
  return { input, output: price.outputPer1MUsd, cachedInput: price.cachedInputPer1MUsd ?? input / 10 };
}

function estimateTokenCostUsd(price: TokenPrice, record: AiUsageRecord): number {
  const { promptTokens = 0, completionTokens = 0, cachedTokens = 0 } = record;
  if (!isOpenAiModelId(record.model))
    return (promptTokens * price.inputPer1MUsd + completionTokens * price.outputPer1MUsd) / 1e6;
  const cached = Math.min(Math.max(cachedTokens, 0), promptTokens);
  const rates = openAiRates(price, promptTokens);
  return ((promptTokens - cached) * rates.input + cached * rates.cachedInput + completionTokens * rates.output) / 1e6;
}

/** What a request cost at list price. */
export function usageRecordCost(record: AiUsageRecord): { textCostUsd: number; imageCostUsd: number } {
  const price = priceForModel(record.model);
  const isImage = record.kind === 'image';
  const { promptTokens = 0, completionTokens = 0, imageCount = 1 } = record;
  // Most servers charge for each picture, and name neither its price nor its model.
  if (isImage && price.kind !== 'free' && promptTokens + completionTokens === 0)
    return { textCostUsd: 0, imageCostUsd: record.imageCostUsd ?? imageCount * IMAGE_PRICE.perImageUsd };
  if (isImage && price.kind !== 'token') return { textCostUsd: 0, imageCostUsd: record.imageCostUsd ?? 0 };
  const cost = price.kind === 'token' ? estimateTokenCostUsd(price, record) : 0;
  return isImage ? { textCostUsd: 0, imageCostUsd: cost } : { textCostUsd: cost, imageCostUsd: 0 };
}

/** The AI requests of this device with what each cost. */
export const listAiUsageWithCosts = () =>
  readAiUsageRecords().map((record) => ({ ...record, ...usageRecordCost(record) }));
