import { pickLocaleText } from '../platform';
import { loadPassageForTranslation } from './loadPassage';
import { fetchLocalBibleCatalog } from './localBibleCatalog';
import type { LocalBibleCatalogEntry } from './localBibleEngine';
import { parsePassageReference } from './references';
import { hasReadableBibleModuleContent } from './resourceBundles';

/** One from each testament. */
const SAMPLES = ['요한복음 3:16', '창세기 1:1'];

export interface LocalBibleVerifyResult {
  code: string;
  ok: boolean;
  /** The sample that was read. */
  verifyQuery?: string;
  error?: string;
}

async function verifyBible({ code, source }: LocalBibleCatalogEntry): Promise<LocalBibleVerifyResult> {
  for (const verifyQuery of SAMPLES) {
    const reference = parsePassageReference(verifyQuery);
    if (reference && (await loadPassageForTranslation(code, reference))) return { code, ok: true, verifyQuery };
  }
  if (source === 'bundled') {
    const error = [
      '내장 역본에서 구절을 찾지 못했습니다.',
      'The passage was not found in the bundled translation.',
    ] as const;
    return { code, ok: false, error: pickLocaleText(...error) };
  }
  // The user's own Bible may have other books only.
  if (await hasReadableBibleModuleContent(code)) return { code, ok: true };
  const error = ['로컬 DB에 구절이 없습니다.', 'The passage is not in the local database.'] as const;
  return { code, ok: false, error: pickLocaleText(...error) };
}

/** Reads a sample in every Bible of this device, so that the user knows what works without a connection. */
export async function verifyLocalBibleCatalog(): Promise<{ ok: boolean; results: LocalBibleVerifyResult[] }> {
  const results: LocalBibleVerifyResult[] = [];
  for (const entry of await fetchLocalBibleCatalog()) results.push(await verifyBible(entry));
  return { ok: results.every(({ ok }) => ok), results };
}
