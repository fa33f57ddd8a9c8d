// Keeps the rest of the app in step when a module comes or goes.
import {
  dispatchBibleCatalogChanged,
  dispatchReferenceResourcesChanged,
  ensureValidReferenceLibraryDefaultCode,
  forgetExtraCatalogEntry,
  invalidateInstalledReferenceModulesCache,
  invalidateRegisteredReferenceCache,
  notifyImportedResourceRegistered,
  readSermonWritingBiblePreferences,
  refreshBibleRegistryIndex,
  registerImportedResourceOnDevice,
  removeFromPassageSelection,
  writeSermonWritingBiblePreference,
} from '../scripture';
import type { ResourceRecord } from '../storage';

type Changed = Pick<ResourceRecord, 'code' | 'category' | 'module_id'>;

export const hasVerses = (category: string): boolean => category === 'bible' || category === 'original';

let changes = 0;
/** Grows with every change; a list that was made at another count is out of date. */
export const moduleChangeCount = () => changes;
export function invalidateUserImportManageList(): void {
  changes++;
  invalidateInstalledReferenceModulesCache();
}

/** Resolves when every list would give the new state. */
export async function notifyUserImportChanged({ code, category }: Changed): Promise<void> {
  invalidateRegisteredReferenceCache(code);
  await refreshBibleRegistryIndex({ force: true });
  invalidateUserImportManageList();
  if (hasVerses(category)) {
    dispatchBibleCatalogChanged(code);
    return;
  }
  // Every kind: a row's category doesn't always tell under which one it is listed.
  for (const kind of ['dictionary', 'commentary', 'topical'] as const)
    await ensureValidReferenceLibraryDefaultCode(kind);
  dispatchReferenceResourcesChanged();
}

/** Takes a module out of what the user has chosen to read and to preach from. */
export function withdrawModule({ code, module_id }: Changed): void {
  removeFromPassageSelection(code);
  forgetExtraCatalogEntry(code);
  for (const slot of ['ko', 'en'] as const) {
    const bible = readSermonWritingBiblePreferences()[slot];
    if (bible && (bible.id === module_id || bible.code === code || bible.kvCode === code))
      writeSermonWritingBiblePreference(null, slot);
  }
}

/** Puts a module before the user: a Bible among the compared ones, another as the default of its kind. */
export async function presentModule(row: Changed, { notify = true } = {}): Promise<void> {
  invalidateRegisteredReferenceCache(row.code);
  invalidateUserImportManageList();
  registerImportedResourceOnDevice(row.category, row.code);
  if (!notify) return;
  await refreshBibleRegistryIndex({ force: true });
  await notifyImportedResourceRegistered(row.category, row.code);
}
