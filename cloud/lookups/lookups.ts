import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { readJsonFile, writeWholeFile } from '../../nodeKit/wholeFile';
import { isPlainObject } from '../../src/platform/values';
import { Refusal } from '../calls';

const ANSWER_MS = 6000;
const MOST_BYTES = 1024 * 1024;
const KEPT_MS = 10 * 60_000;
const MOST_KEPT = 200;

/** The addresses of the public sources for places and weather; `none` turns one off. */
export interface LookupSources {
  places?: string;
  weather?: string;
}

const keptPath = (dataFolder: string) => join(dataFolder, 'lookups.json');
const keptSources = async (dataFolder: string): Promise<LookupSources> => ({
  ...((await readJsonFile(keptPath(dataFolder))) as LookupSources | null),
});

/** What is named at one start serves at all later ones, and at once in a program that runs already. */
export async function keepLookupSources(dataFolder: string, sources: LookupSources): Promise<void> {
  const named = Object.entries(sources).filter(([, address]) => address !== undefined);
  if (!named.length) return;
  for (const [, address] of named)
    if (address !== 'none' && !(URL.canParse(address) && /^https?:\/\//i.test(address)))
      throw new Error(
        `주소는 http://나 https://로 시작합니다. 쓰지 않으려면 none이라고 쓰세요: ${address} / An address begins with http:// or https://; write none to use no source: ${address}`,
      );
  await mkdir(dataFolder, { recursive: true, mode: 0o700 });
  const next = { ...(await keptSources(dataFolder)), ...Object.fromEntries(named) };
  await writeWholeFile(keptPath(dataFolder), JSON.stringify(next, null, 2));
}

async function fetchJson(url: URL): Promise<unknown> {
  const response = await fetch(url, {
    headers: { 'User-Agent': 'Halvenmoor' },
    signal: AbortSignal.timeout(ANSWER_MS),
  });
  const chunks: Uint8Array[] = [];
  let size = 0;
  for await (const chunk of response.body ?? []) {
    size += chunk.length;
    if (size > MOST_BYTES) return null;
    chunks.push(chunk);
  }
  return response.ok ? JSON.parse(Buffer.concat(chunks).toString()) : null;
}

/**
 * Asks one source and keeps what `read` makes of the answer for a while; `read` gives null for a bad one. Nothing is
 * logged: a request tells where the user is.
 */
export function lookupSource<T>(
  { data, lookups }: { data: string; lookups?: LookupSources },
  source: keyof LookupSources,
  read: (answer: Record<string, unknown>) => T | null,
) {
  const kept = new Map<string, { at: number; value: T }>();
  return async (query: Record<string, string>): Promise<T> => {
    const address = (await keptSources(data))[source] ?? lookups?.[source] ?? 'none';
    if (address === 'none')
      throw new Refusal(503, 'LOOKUP_NOT_CONFIGURED', '이 조회는 꺼져 있습니다.', 'This look-up is turned off.');
    const url = new URL(address);
    for (const [key, value] of Object.entries(query)) url.searchParams.set(key, value);
    for (const [key, { at }] of kept) if (Date.now() - at >= KEPT_MS || kept.size > MOST_KEPT) kept.delete(key);
    const known = kept.get(url.href);
    if (known) return known.value;

    const answer = await fetchJson(url).catch(() => null);
    const value = isPlainObject(answer) ? read(answer) : null;
    if (value === null)
      throw new Refusal(
        502,
        'LOOKUP_FAILED',
        '조회 서비스에 연결하지 못했습니다.',
        'The look-up service did not answer.',
      );
    kept.set(url.href, { at: Date.now(), value });
    return value;
  };
}

export type LookupSetting = Parameters<typeof lookupSource>[0];
export const fieldsOf = (value: unknown): Record<string, unknown> => (isPlainObject(value) ? value : {});
