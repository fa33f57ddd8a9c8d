import { kvCodeFromSourceFile, type ReadVersionOption } from './catalog/installedBible';
import { normalizeVersionCode } from './passages/verseEdits';

/** A Bible as lists and preferences name it. */
type BibleEntry = Partial<Pick<ReadVersionOption, 'id' | 'code' | 'kvCode' | 'sourceFile' | 'source'>>;

/** The code under which the edits of a Bible are kept, whichever way it was installed. */
export const editVersionCode = ({ kvCode, sourceFile, code }: BibleEntry): string =>
  normalizeVersionCode(kvCode || kvCodeFromSourceFile(sourceFile) || code);

const isNamedByItself = ({ id, code, kvCode, sourceFile }: BibleEntry) =>
  Boolean(kvCode || sourceFile) || !(id?.trim() || code?.trim());

/** The same for an entry that may know less than the list of Bibles. */
export function resolveEditVersionCode(entry: BibleEntry, catalog: readonly BibleEntry[]): string {
  const own = editVersionCode(entry);
  if (isNamedByItself(entry)) return own;
  const [id, code] = [entry.id?.trim(), normalizeVersionCode(entry.code)];
  const isSame = (other: BibleEntry) =>
    (id && other.id?.trim() === id) || (code && normalizeVersionCode(other.code) === code);
  return catalog.filter(isSame).map(editVersionCode).find(Boolean) ?? own;
}

/** The same where the list of Bibles is loaded only when it is needed. */
export async function resolveEditVersionCodeFromCatalog(
  entry: BibleEntry,
  loadCatalog: () => Promise<readonly BibleEntry[]>,
): Promise<string> {
  if (entry.source === 'bundled' || isNamedByItself(entry)) return editVersionCode(entry);
  return resolveEditVersionCode(entry, await loadCatalog().catch(() => []));
}

const isRevisedHangul = (name: string) => /개역한글|KRV/i.test(name);

const isKoreanRevisedVersionName = (name: string): boolean =>
  isRevisedHangul(name) || ['개역개정', '개역성경'].includes(name.trim());

/** One name for all the ways in which sources call the two Korean revisions. */
export function canonicalKoreanRevisedName(name: string, code?: string): string {
  if (code === 'krv' || isRevisedHangul(name)) return '개역한글';
  return name.includes('개역개정') ? '개역개정' : name.trim() || '개역개정';
}

/** The Korean Revised result of a search, one with verses before one without. */
export function pickKoreanRevisedEntry<Entry extends { version: string; verses: readonly unknown[] }>(
  entries: readonly Entry[],
): Entry | undefined {
  const revised = entries.filter(({ version }) => isKoreanRevisedVersionName(version));
  return revised.find(({ verses }) => verses.length) ?? revised[0];
}
