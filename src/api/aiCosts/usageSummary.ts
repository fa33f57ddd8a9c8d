import { getExchangeRates, SURCHARGES } from './exchangeRates';
import { listAiUsageWithCosts } from './modelPrices';

export type PricedUsage = ReturnType<typeof listAiUsageWithCosts>[number];

/** The counts and the dollars of some requests. */
export function sumUsage(records: readonly PricedUsage[]) {
  const sum = (field: keyof PricedUsage) => records.reduce((total, record) => total + (Number(record[field]) || 0), 0);
  const [logicUsd, imageUsd] = [sum('textCostUsd'), sum('imageCostUsd')];
  return {
    counts: {
      requests: records.length,
      promptTokens: sum('promptTokens'),
      completionTokens: sum('completionTokens'),
      cachedTokens: sum('cachedTokens'),
      reasoningTokens: sum('reasoningTokens'),
      imageCount: sum('imageCount'),
    },
    logicUsd,
    imageUsd,
    subtotalUsd: logicUsd + imageUsd,
  };
}

/** Each surcharge is taken of all that came before it. */
function inWon(subtotalKrwMarket: number) {
  let finalKrw = subtotalKrwMarket;
  const add = (rate: number) => {
    const amount = finalKrw * rate;
    finalKrw += amount;
    return amount;
  };
  const surcharges = {
    bankFeeKrw: add(SURCHARGES.bankSpreadRate),
    taxKrw: add(SURCHARGES.taxRate),
    vatKrw: add(SURCHARGES.vatRate),
    internalFeeKrw: add(SURCHARGES.internalFeeRate),
  };
  return { subtotalKrwMarket, ...surcharges, finalKrw };
}

/** What all AI requests of this device cost, and the last thirty of them, newest first. */
export async function computeUsageSummary() {
  const rates = await getExchangeRates();
  const records = listAiUsageWithCosts();
  const { counts, ...dollars } = sumUsage(records);
  return {
    exchange: { ...rates, ...SURCHARGES },
    totals: { ...counts, ...dollars, ...inWon(dollars.subtotalUsd * rates.marketRate) },
    recent: records.slice(-30).reverse(),
  };
}
