import { isPlainObject, runOnce } from '../../platform';
import type { StrongsEntry } from './strongsNumber';

// What `npm run data` builds beside the lexicon itself. Each may be missing.

export interface StrongsLexiconFile {
  readonly entries: Readonly<Record<string, StrongsEntry>>;
  readonly index: Readonly<Record<'transliteration' | 'word', Readonly<Record<string, string>>>>;
}

async function fetchRecord(path: string): Promise<Record<string, unknown>> {
  const response = await fetch(`./bible/${path}`);
  const content: unknown = response.ok ? await response.json() : null;
  if (!isPlainObject(content)) throw new Error(`${path} is unavailable (${response.status})`);
  return content;
}

/** Tells one build of the lexicon from another without loading it. */
export const readLexiconVersion = runOnce(async () => {
  const { version } = await fetchRecord('strongs/version.json').catch(() => ({ version: undefined }));
  return typeof version === 'string' ? version : undefined;
});

const occurrenceFiles = {
  'greek-tagged': runOnce(() => fetchRecord('greek-tagged/strongs-occurrences.json')),
  'hebrew-tagged': runOnce(() => fetchRecord('hebrew-tagged/strongs-occurrences.json')),
};

/** References such as "Jhn.3.16"; none when the file can't be read now. */
export async function loadStrongsOccurrences(folder: keyof typeof occurrenceFiles, strong: string): Promise<string[]> {
  const references = (await occurrenceFiles[folder]().catch(() => null))?.[strong];
  return Array.isArray(references) ? references : [];
}

export type KoreanGlossEntries = Readonly<Record<string, { glossKo?: string; definitionKo?: string }>>;

let koreanEntries: KoreanGlossEntries | undefined;

/** Undefined until the file has been asked for and has answered. */
export const loadedKoreanGlosses = () => koreanEntries;

export const loadKoreanGlosses = runOnce(async () => {
  const { entries } = await fetchRecord('bethlehem-strongs-ko.json').catch(() => ({ entries: null }));
  koreanEntries = isPlainObject(entries) ? (entries as KoreanGlossEntries) : {};
  return koreanEntries;
});
