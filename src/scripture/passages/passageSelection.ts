import { announce, CodedError, jsonReader, pickLocaleText, storedValue } from '../../platform';
import { isCommentaryChapterCacheKey, isUserImportResource, sqliteGetResourceByCode } from '../../storage';
import { isCoreBibleCode, isWithheldBible } from '../bundles/coreBibles';
import { forgetExtraCatalogEntry } from '../catalog/installedBibles';
import { isBibleOnDevice } from '../resources/deviceModules';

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

/** Stores a selection without telling anyone; throws when the store refuses it. */
export function savePassageSelection(codes: readonly string[]): void {
  if (selection.set(codes.filter((code) => !isWithheldBible(code)))) return;
  const message = pickLocaleText(
    '역본 선택을 저장하지 못했습니다. 저장 공간을 확인한 뒤 다시 시도해 주세요.',
    'The choice of translations was not saved. Check the free space of this device and try again.',
  );
  throw new CodedError('SELECTION_NOT_SAVED', message);
}

function changeSelection(change: (codes: readonly string[]) => string[]): string[] {
  const before = readPassageSelection();
  const codes = orDefault(change(before));
  if (JSON.stringify(codes) === JSON.stringify(before)) return before;
  savePassageSelection(codes);
  announce('kv-passage-selection-changed', { codes });
  return codes;
}

export const appendPassageSelection = (code: string): string[] =>
  changeSelection((codes) => (!code.trim() || codes.includes(code.trim()) ? [...codes] : [...codes, code.trim()]));

export const removeFromPassageSelection = (code: string): string[] =>
  changeSelection((codes) => codes.filter((selected) => selected !== code.trim()));

/** An imported Bible stays as long as it is registered, also while its text is missing. */
async function isStillHere(code: string): Promise<boolean> {
  if (isCoreBibleCode(code)) return true;
  const row = await sqliteGetResourceByCode(code);
  const isImportedBible = row?.category === 'bible' && row.install_mode === 'import_only' && isUserImportResource(row);
  return isImportedBible || isBibleOnDevice(code);
}

/** Takes out the Bibles that are no longer on this device. Rejects, and changes nothing, when that can't be told. */
export async function prunePassageSelection(): Promise<string[]> {
  const gone: string[] = [];
  for (const code of readPassageSelection()) if (!(await isStillHere(code))) gone.push(code);
  for (const code of gone) forgetExtraCatalogEntry(code);
  // Read again: the user may have changed it meanwhile.
  return changeSelection((codes) => codes.filter((code) => !gone.includes(code)));
}
