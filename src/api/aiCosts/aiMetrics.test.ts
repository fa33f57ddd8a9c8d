import { expect, test, vi } from 'vitest';
import { buildAiMetricsView } from './aiMetrics';
import { addAiUsageRecord } from './usageLog';

test('costs are told by provider, model and task, and a model of one’s own is free', async () => {
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('offline'));
  addAiUsageRecord({ model: 'free-api/gpt-oss-pro', purpose: 'chat', promptTokens: 1e6, completionTokens: 5 });
  addAiUsageRecord({ model: 'gpt-4o', purpose: 'sermon', completionTokens: 60_000 });
  addAiUsageRecord({ model: 'gpt-4o', purpose: 'sermon', completionTokens: 40_000 });
  const { data } = await buildAiMetricsView();
  expect(data.byPurpose).toMatchObject([
    { purpose: 'sermon', cost_usd: 1, tokens: 100_000 },
    { purpose: 'chat', cost_usd: 0, tokens: 1_000_005 },
  ]);
  expect(data.byProvider.openai).toMatchObject({ total: { requests: 2, krw: 1903 }, byModel: [{ model: 'gpt-4o' }] });
  expect(data.total.krw).toBeCloseTo(1903.44);
  expect(data.openaiPricing.embedEngines[0]).toMatchObject({
    description: '임베딩 — 입력만 과금',
    inputKrwPerMillion: 0.02 * 1903,
  });
});
