import { pickLocaleText } from '../../platform';
import { moduleDbCountBibleVerses } from '../../storage';
import { isCoreBibleCode } from '../bundles/coreBibles';
import { getBibleResourceBundle, hasReadableBibleModuleContent } from '../bundles/resourceBundles';
import { loadPassageForTranslation } from '../passages/loadPassage';
import { parsePassageReference } from '../references';
import type { ReadVersionOption } from './installedBible';
import { installedBibles } from './installedBibles';

const BIBLE_VERIFY_PROBES = [
  ['요한복음 3:16', 'John 3:16'],
  ['창세기 1:1', 'Genesis 1:1'],
] as const;
const SAMPLE_LENGTH = 120;

export interface LocalBibleVerifyResult {
  code: string;
  title: string;
  language: string;
  fileExists: boolean;
  bundlePath: string | null;
  /** Whether one of the sample passages was found. */
  lookupOk: boolean;
  /** That sample; the first one when none was found. */
  verifyQuery: string;
  sampleText?: string;
  /** Of a module with verses. Only they are counted: `books` is 66 when a sample was found. */
  stats: { books: number; chapters: number; verses: number } | null;
  ok: boolean;
  error?: string;
}

async function readSample(code: string) {
  for (const [korean, english] of BIBLE_VERIFY_PROBES) {
    const verifyQuery = pickLocaleText(korean, english);
    const reference = parsePassageReference(verifyQuery);
    const passage = reference && (await loadPassageForTranslation(code, reference));
    const text = isCoreBibleCode(code) ? passage?.text : passage?.verses[0]?.text;
    if (text?.trim()) return { lookupOk: true, verifyQuery, sampleText: text.slice(0, SAMPLE_LENGTH) };
  }
  return { lookupOk: false, verifyQuery: pickLocaleText(...BIBLE_VERIFY_PROBES[0]) };
}

/** A Bible may be stored as one document, without verse rows. */
async function countVerses(code: string): Promise<number> {
  const rows = await moduleDbCountBibleVerses(code);
  if (rows) return rows;
  const chapters = Object.values((await getBibleResourceBundle(code))?.books ?? {}).flat();
  return chapters.reduce((sum, { verses }) => sum + verses.length, 0);
}

async function verifyBible({ code, title, language, source }: ReadVersionOption): Promise<LocalBibleVerifyResult> {
  const isBuiltIn = source === 'bundled';
  const verses = isBuiltIn ? 0 : await countVerses(code);
  const sample = await readSample(code);
  // The user's own Bible may have other books only.
  const ok = sample.lookupOk || verses > 0;
  const error = isBuiltIn
    ? pickLocaleText('내장 역본에서 구절을 찾지 못했습니다.', 'The passage was not found in the bundled translation.')
    : pickLocaleText('로컬 DB에 구절이 없습니다.', 'The passage is not in the local database.');
  return {
    code,
    title,
    language,
    fileExists: ok,
    bundlePath: ok ? `${isBuiltIn ? 'client/public/bible' : 'module_dbs'}/${code}` : null,
    ...sample,
    stats: verses ? { books: sample.lookupOk ? 66 : 0, chapters: 0, verses } : null,
    ok,
    ...(!ok && { error }),
  };
}

/**
 * Reads a sample in every Bible of this device, so that the user knows what works without a connection. Rejects when
 * the databases can't be asked: the built-in Bibles alone would pass for all.
 */
export async function verifyLocalBibleCatalog(): Promise<{ ok: boolean; results: LocalBibleVerifyResult[] }> {
  const results: LocalBibleVerifyResult[] = [];
  for (const entry of await installedBibles.ready()) results.push(await verifyBible(entry));
  return { ok: results.every(({ ok }) => ok), results };
}

/** Whether a Bible has text on this device; a built-in one is loaded for it. @public */
export async function isLocalBibleRegistered(code: string): Promise<boolean> {
  const name = code.trim();
  if (isCoreBibleCode(name)) return (await readSample(name)).lookupOk;
  return name !== '' && hasReadableBibleModuleContent(name);
}
