import { expect, test } from 'vitest';
import { fakeServer, refuseStorageWrites } from '../../platform/testing';
import { buildAiMetricsView } from './aiMetrics';
import { getExchangeRates } from './exchangeRates';
import { priceForModel, usageRecordCost } from './modelPrices';
import { OPENAI_FALLBACK_PRICE, OPENAI_PRICES } from './priceList';
import { type AiUsageRecord, addAiUsageRecord, clearAiUsageRecords, readAiUsageRecords } from './usageLog';

test.each([
  ['models/GPT-4o-mini-2024-07-18', OPENAI_PRICES['gpt-4o-mini']],
  ['gpt-5.6-terra-0601', OPENAI_PRICES['gpt-5.6-terra']],
  ['chatgpt-4o-latest', OPENAI_FALLBACK_PRICE],
  ['gpt-9-nano', OPENAI_PRICES['gpt-5.6-luna']],
  ['gemini-9-pro', { kind: 'token', inputPer1MUsd: 2.5, outputPer1MUsd: 7.5 }],
  ['', { kind: 'token', inputPer1MUsd: 0.1, outputPer1MUsd: 0.4 }],
])('finds the price of %s', (model, price) => expect(priceForModel(model)).toMatchObject(price ?? {}));

test.each<[string, AiUsageRecord, number]>([
  [
    'a long prompt',
    { model: 'gpt-5.6-terra', promptTokens: 300_000, cachedTokens: 100_000, completionTokens: 10_000 },
    1.02,
  ],
  ['a prompt just short of long', { model: 'gpt-5.6-terra', promptTokens: 272_000 }, 0.544],
  ['more cached than sent', { model: 'gpt-5.6-terra', promptTokens: 1000, cachedTokens: 5000 }, 0.0002],
  ['an unknown model', { promptTokens: 1_000_000 }, 0.1],
  ['a picture', { model: 'imagen-4.0-generate-001', kind: 'image', imageCostUsd: 0.06 }, 0.06],
  ['two pictures of an unnamed model', { kind: 'image', imageCount: 2 }, 0.06],
  ['a picture paid in tokens', { model: 'gemini-2.5-flash-image', kind: 'image', promptTokens: 1_000_000 }, 0.1],
])('%s costs what the provider asks', (_, record, usd) => {
  const { textCostUsd, imageCostUsd } = usageRecordCost(record);
  expect(textCostUsd + imageCostUsd).toBeCloseTo(usd, 10);
});

test('the log keeps the newest requests, and says when it could not', () => {
  localStorage.setItem('kv_ai_usage_records_v1', JSON.stringify(Array(2000).fill({ purpose: 'old' })));
  addAiUsageRecord({ purpose: 'new' });
  expect(readAiUsageRecords()).toHaveLength(2000);
  expect(readAiUsageRecords().at(-1)).toEqual({ purpose: 'new' });
  clearAiUsageRecords();
  expect(readAiUsageRecords()).toEqual([]);
  refuseStorageWrites();
  expect(() => addAiUsageRecord({})).toThrow();
});

test('amounts use the rate of this hour, else the last one, else a rough one', async () => {
  fakeServer({});
  expect(await getExchangeRates()).toEqual({ marketRate: 1400, payingRate: 1903 });
  const { requests } = fakeServer({ 'https://open.er-api.com/v6/latest/USD': () => ({ rates: { KRW: 1000 } }) });
  addAiUsageRecord({ promptTokens: 10_000_000 });
  const { total } = (await buildAiMetricsView()).data;
  expect(total).toMatchObject({ requests: 1, usd: 1, estimatedKrw: 1000 });
  expect(total.krw).toBeCloseTo(1359.6);
  await getExchangeRates();
  expect(requests).toHaveLength(1);

  fakeServer({});
  localStorage.setItem('kv_exchange_rate_fetched_at', '1');
  expect((await getExchangeRates()).marketRate).toBe(1000);
});
