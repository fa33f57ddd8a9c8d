import { VELLICORD_PRODUCT_ID } from './apiAddress';
import { type Page, type PageQuery, readPage, vellicordAuthedJson } from './requests';

/** One AI request of the account. */
export interface UsageRecord {
  request_id: string;
  created_at: string;
  feature: string;
  status: string;
  /** Those from the cache are among them. */
  input_tokens: number;
  output_tokens: number;
  cache_tokens: number;
  image_count: number;
  /** The service counted by itself, since the AI's provider reported nothing. */
  is_estimated: boolean;
}

/** Two ISO times; the second is no longer part of it. */
export interface TimeRange {
  from: string;
  to: string;
}

/** Older records follow in the same range. */
export interface UsagePage extends Page<UsageRecord> {
  range?: TimeRange;
}

/** A page of the account's AI use, newest first. */
export async function getVellicordUsageHistory({
  after,
  range,
  signal,
}: PageQuery & { range?: TimeRange } = {}): Promise<UsagePage> {
  const query = new URLSearchParams({ product_id: VELLICORD_PRODUCT_ID, ...(after && { after }), ...range });
  return { ...readPage<UsageRecord>(await vellicordAuthedJson(`usage/history?${query}`, { signal })), range };
}
