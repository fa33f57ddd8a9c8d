import type { ApiResult } from '../../storage';
import { getExchangeRates, SURCHARGES } from './exchangeRates';
import { listAiUsageWithCosts } from './modelPrices';

/** What the AI requests of this device cost at the providers' prices. */
export interface AiMetrics {
  total: {
    requests: number;
    usd: number;
    supplierUsd: number;
    basisUsd: number;
    /** At the market's exchange rate, and with all that is added on the way. */
    estimatedKrw: number;
    krw: number;
    estimatedPayingKrw: number;
  };
  feeBreakdown: { bankSpreadPercent: number; vatPercent: number; platformInternalFeePercent: number };
}

const percent = (rate: number) => Math.round(rate * 100);

export async function buildAiMetricsView(): Promise<ApiResult<AiMetrics>> {
  const { marketRate } = await getExchangeRates();
  const records = listAiUsageWithCosts();
  const usd = records.reduce((sum, cost) => sum + cost.textCostUsd + cost.imageCostUsd, 0);
  const estimatedKrw = usd * marketRate;
  const krw = Object.values(SURCHARGES).reduce((amount, rate) => amount * (1 + rate), estimatedKrw);
  return {
    data: {
      total: {
        requests: records.length,
        usd,
        supplierUsd: usd,
        basisUsd: usd,
        estimatedKrw,
        krw,
        estimatedPayingKrw: krw,
      },
      feeBreakdown: {
        bankSpreadPercent: percent(SURCHARGES.bankSpreadRate),
        vatPercent: percent(SURCHARGES.vatRate),
        platformInternalFeePercent: percent(SURCHARGES.internalFeeRate),
      },
    },
  };
}
