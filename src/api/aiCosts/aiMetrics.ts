import { asPlainObject, readAppSettings, textOf } from '../../platform';
import { type ExchangeRates, SURCHARGES } from './exchangeRates';
import { isOpenAiModelId, listAiUsageWithCosts } from './modelPrices';
import { openAiPricingView } from './openAiPricing';
import { computeUsageSummary, type PricedUsage, sumUsage } from './usageSummary';

/** A row for each name, the dearest first. */
function rowsBy(records: readonly PricedUsage[], nameOf: (record: PricedUsage) => string) {
  return [...new Set(records.map(nameOf))]
    .map((name) => {
      const { counts, subtotalUsd } = sumUsage(records.filter((record) => nameOf(record) === name));
      const tokens = counts.promptTokens + counts.completionTokens;
      return { name, counts, cost: { cost_usd: subtotalUsd, cost_basis_usd: subtotalUsd, tokens } };
    })
    .sort((a, b) => b.cost.cost_usd - a.cost.cost_usd);
}

const groupsOf = (records: readonly PricedUsage[]) => ({
  byModel: rowsBy(records, ({ model }) => model || 'unknown').map(({ name, counts, cost }) => ({
    model: name,
    ...cost,
    fee_usd: 0,
    prompt_tokens: counts.promptTokens,
    completion_tokens: counts.completionTokens,
    cached_tokens: counts.cachedTokens,
    reasoning_tokens: counts.reasoningTokens,
  })),
  byPurpose: rowsBy(records, ({ purpose }) => purpose || 'other').map(({ name, cost }) => ({
    purpose: name,
    label: name,
    ...cost,
  })),
});

/** `estimatedKrw` is at the market's rate, `krw` with all that is added on the way. */
function totalOf(records: readonly PricedUsage[], { marketRate, payingRate }: ExchangeRates, finalKrw?: number) {
  const { counts, subtotalUsd: usd } = sumUsage(records);
  const [estimatedKrw, krw] = [usd * marketRate, finalKrw ?? usd * payingRate];
  const feeUsd = payingRate && Math.max(0, (krw - estimatedKrw) / payingRate);
  return { ...counts, mediaTokens: 0, usd, basisUsd: usd, feeUsd, krw, estimatedKrw, estimatedPayingKrw: krw };
}

const isOpenAi = ({ provider, model }: PricedUsage) => provider === 'openai' || isOpenAiModelId(model);
const percent = (rate: number) => Math.round(rate * 100);

/** What the AI requests of this device cost at the providers' prices: in all, by provider, by model and by task. */
export async function buildAiMetricsView() {
  const stored = asPlainObject(readAppSettings()) ?? {};
  const { exchange, totals } = await computeUsageSummary();
  const { marketRate, payingRate } = exchange;
  const records = listAiUsageWithCosts();

  const provided = (provider: string, label: string, own: readonly PricedUsage[]) => ({
    provider,
    label,
    total: totalOf(own, exchange),
    ...groupsOf(own),
  });
  const gemini = provided(
    'gemini',
    'Gemini API',
    records.filter((record) => !isOpenAi(record)),
  );
  const openai = provided('openai', 'ChatGPT API', records.filter(isOpenAi));
  const keyOf = (
    { provider, label, total: { requests, usd, krw } }: typeof gemini,
    has: unknown,
    validated: unknown,
  ) => ({
    provider,
    label,
    requests,
    usd,
    krw,
    configured: Boolean(has),
    ready: Boolean(has),
    validated: Boolean(validated),
  });

  const engines = asPlainObject(asPlainObject(stored.providerConfigs)?.openai);
  const openaiChatEngine = textOf(engines?.chatModel) || 'gpt-5.6-terra';
  const openaiEmbedEngine = textOf(engines?.embedModel) || 'text-embedding-3-small';
  return {
    data: {
      exchangeRate: payingRate,
      marketRate,
      payingRate,
      logicEngine: textOf(stored.logicEngine) || 'gemini-3.7-flash',
      visualEngine: textOf(stored.visualEngine) || 'gemini-3.1-flash-image',
      openaiChatEngine,
      openaiEmbedEngine,
      activeAiProvider: textOf(stored.aiProvider) || 'gemini',
      isLocalAiActive: false,
      localUsage: null,
      billingMode: stored.aiProvider === 'openai' ? 'direct_openai' : 'direct_gemini',
      feeBreakdown: {
        listPriceUsd: true,
        operationsBufferPercent: 0,
        bankSpreadPercent: percent(SURCHARGES.bankSpreadRate),
        vatPercent: percent(SURCHARGES.vatRate),
        platformInternalFeePercent: percent(SURCHARGES.internalFeeRate),
        internalFeePercent: percent(SURCHARGES.internalFeeRate),
        marketRate,
        payingRate,
      },
      apiKeys: {
        gemini: keyOf(gemini, stored.hasGeminiApiKey, stored.geminiKeyValidated),
        openai: keyOf(openai, stored.hasOpenAiApiKey, stored.openAiKeyValidated),
      },
      openaiPricing: openAiPricingView(openaiChatEngine, openaiEmbedEngine, payingRate),
      byProvider: { gemini, openai },
      total: { ...totalOf(records, exchange, totals.finalKrw), supplierUsd: totals.subtotalUsd },
      ...groupsOf(records),
    },
  };
}
