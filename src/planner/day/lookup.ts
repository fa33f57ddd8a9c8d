import { getVellicordApiBaseUrl } from '../../api';

const LOOKUP_TIMEOUT_MS = 8000;

export interface LookupOptions {
  baseUrl?: string;
  fetchImpl?: typeof fetch;
  timeoutMs?: number;
  signal?: AbortSignal;
}

/** One request to the service, without sign-in. The body is null when the service refused. */
export async function lookUp(path: string, query: Record<string, string | number>, options: LookupOptions) {
  const { baseUrl = getVellicordApiBaseUrl(), fetchImpl = fetch, timeoutMs = LOOKUP_TIMEOUT_MS, signal } = options;
  const search = Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  const response = await fetchImpl(`${baseUrl.replace(/\/+$/, '')}/v1/${path}?${search.join('&')}`, {
    headers: { Accept: 'application/json' },
    credentials: 'omit',
    cache: 'no-store',
    signal: AbortSignal.any([AbortSignal.timeout(timeoutMs), ...(signal ? [signal] : [])]),
  });
  const body: unknown = response.ok ? await response.json() : null;
  return { status: response.status, body };
}

export const finiteOrNull = (value: unknown): number | null =>
  typeof value === 'number' && Number.isFinite(value) ? value : null;
