import { announce, isPlainObject, jsonReader, storedValue } from '../../platform';
import { notSavedError } from '../../storage';

/** One AI request of this device. */
export interface AiUsageRecord {
  /** Unknown where the service doesn't name it. */
  model?: string;
  kind?: 'text' | 'image';
  provider?: string;
  purpose?: string;
  promptTokens?: number;
  completionTokens?: number;
  cachedTokens?: number;
  reasoningTokens?: number;
  imageCount?: number;
  imageCostUsd?: number;
}

/** The settings store holds five megabytes for everything. */
const MAX_RECORDS = 2000;

const log = storedValue<readonly AiUsageRecord[]>({
  key: 'kv_ai_usage_records_v1',
  read: jsonReader((value) => (Array.isArray(value) ? value.filter(isPlainObject) : undefined)),
  write: JSON.stringify,
  fallback: [],
});

/** Oldest first. */
export const readAiUsageRecords = (): readonly AiUsageRecord[] => log.get();

export function addAiUsageRecord(record: AiUsageRecord): void {
  if (!log.set([...log.get(), record].slice(-MAX_RECORDS))) throw notSavedError();
  announce('ai-usage-updated');
}

export function clearAiUsageRecords(): void {
  log.remove();
  announce('kv-ai-cost-updated');
}
