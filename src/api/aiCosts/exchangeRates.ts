import { isPlainObject, storedValue } from '../../platform';

/** Won for a dollar: at the market, and as a card pays it. */
export interface ExchangeRates {
  marketRate: number;
  payingRate: number;
}

/** What is added to the market price, one after another. */
export const SURCHARGES = { bankSpreadRate: 0.03, taxRate: 0, vatRate: 0.1, internalFeeRate: 0.2 } as const;

const FALLBACK: ExchangeRates = { marketRate: 1400, payingRate: 1903 };
const KEEP_MS = 60 * 60 * 1000;
const TIMEOUT_MS = 5000;

/** A public service that gives the latest rates of the dollar, free and without an account. */
const RATES_URL: string = import.meta.env.VITE_EXCHANGE_RATES_URL ?? 'https://open.er-api.com/v6/latest/USD';

const storedNumber = (key: string) => storedValue({ key, read: Number, fallback: 0 });
const market = storedNumber('kv_exchange_rate_market');
const paying = storedNumber('kv_exchange_rate_paying');
const fetchedAt = storedNumber('kv_exchange_rate_fetched_at');

async function fetchExchangeRate(): Promise<ExchangeRates> {
  const response = await fetch(RATES_URL, { signal: AbortSignal.timeout(TIMEOUT_MS) });
  if (!response.ok) throw new Error(`Failed to fetch exchange rate: ${response.status}`);
  const answer: unknown = await response.json();
  const rates = isPlainObject(answer) && isPlainObject(answer.rates) ? answer.rates : {};
  const marketRate = Number(rates.KRW) || FALLBACK.marketRate;
  const payingRate = Object.values(SURCHARGES).reduce((price, rate) => price * (1 + rate), marketRate);
  market.set(marketRate);
  paying.set(payingRate);
  fetchedAt.set(Date.now());
  return { marketRate, payingRate };
}

/** An old rate is better than none, and a rough one better than no amount. */
export async function getExchangeRates(): Promise<ExchangeRates> {
  const stored = { marketRate: market.get(), payingRate: paying.get() };
  const isUsable = stored.marketRate > 0 && stored.payingRate > 0;
  if (isUsable && Date.now() - fetchedAt.get() < KEEP_MS) return stored;
  return fetchExchangeRate().catch(() => (isUsable ? stored : FALLBACK));
}
