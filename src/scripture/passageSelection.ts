import { announce, jsonReader, storedValue } from '../platform';
import { isCommentaryChapterCacheKey, isUserImportResource, sqliteGetResourceByCode } from '../storage';
import { isBibleTranslationReady } from './bibleCatalog';
import { isCoreBibleCode, isWithheldBible } from './coreBibles';

/** An earlier name of the Korean Revised Version. */
const OLD_KRV_CODE = 'kor_old';

const selection = storedValue<readonly string[]>({
  key: 'kv_passage_compare_selection',
  fallback: [],
  read: jsonReader((value) => (Array.isArray(value) ? value.filter((code) => typeof code === 'string') : undefined)),
  write: JSON.stringify,
});

const orDefault = (codes: readonly string[]): string[] => {
  const offered = codes.filter((code) => !isWithheldBible(code));
  return offered.length ? offered : ['krv', 'kjv'].filter((code) => !isWithheldBible(code));
};

/** The Bibles that the user compares, in their order; never empty. */
export const readPassageSelection = (): string[] =>
  orDefault(
    selection
      .get()
      .map((code) => (code === OLD_KRV_CODE ? 'krv' : code))
      .filter((code) => code.trim() && !isCommentaryChapterCacheKey(code)),
  );

function changeSelection(codes: readonly string[]): void {
  const next = orDefault(codes);
  if (selection.set(next)) announce('kv-passage-selection-changed', { codes: next });
}

export function appendPassageSelection(code: string): void {
  const added = code.trim();
  const codes = readPassageSelection();
  if (added && !codes.includes(added) && !isWithheldBible(added)) changeSelection([...codes, added]);
}

export function removeFromPassageSelection(code: string): void {
  const codes = readPassageSelection();
  if (codes.includes(code.trim())) changeSelection(codes.filter((selected) => selected !== code.trim()));
}

/** Takes out the Bibles that are no longer on this device. When that can't be found out, nothing changes. */
export async function prunePassageSelection(): Promise<void> {
  const gone = new Set<string>();
  for (const code of readPassageSelection()) {
    if (isCoreBibleCode(code) || (await isBibleTranslationReady(code))) continue;
    const row = await sqliteGetResourceByCode(code);
    if (!row || !isUserImportResource(row)) gone.add(code);
  }
  // Read again: the user may have changed it meanwhile.
  if (gone.size) changeSelection(readPassageSelection().filter((code) => !gone.has(code)));
}
