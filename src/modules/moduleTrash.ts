// The list of imports and the manager name modules differently, but share one trash.
import { getRegistryModule, markModuleTrashed, unmarkModuleTrashed } from '../scripture';
import {
  isUserImportResource,
  moduleDbHas,
  moduleDbHasBibleVerses,
  type ResourceRecord,
  sqliteFlushPersist,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
} from '../storage';
import { restoreLibraryBook, trashLibraryBook } from './libraryBooks';
import { hasVerses, notifyUserImportChanged, presentModule, withdrawModule } from './moduleChanges';
import { deleteStoreUserImport, ensureResourceModuleId, findModuleRow, type ModuleRef } from './moduleDeletion';
import { uninstallModule } from './registry/moduleInstallManager';
import { isManagedUserImportRow, listUserBibleRegistryEntries } from './userBibleRegistryService';

/** Changes each module that is found, stores that, and tells the screens; gives their number. */
async function changeEach<Item>(
  items: readonly Item[],
  change: (item: Item) => Promise<ResourceRecord | null>,
): Promise<number> {
  const rows: ResourceRecord[] = [];
  try {
    for (const item of items) {
      const row = await change(item);
      if (row) rows.push(row);
    }
    await sqliteFlushPersist();
  } finally {
    await Promise.all(rows.map(notifyUserImportChanged));
  }
  return rows.length;
}

async function trash(row: ResourceRecord, moduleId: string): Promise<ResourceRecord> {
  await trashLibraryBook(row.code);
  await markModuleTrashed(moduleId);
  withdrawModule(row);
  return row;
}

export const trashRegisteredModules = (items: readonly ModuleRef[]): Promise<number> =>
  changeEach(items, async (item) => {
    const row = await findModuleRow(item);
    return row && isManagedUserImportRow(row) ? trash(row, await ensureResourceModuleId(row)) : null;
  });

export const restoreRegisteredModules = (items: readonly ModuleRef[]): Promise<number> =>
  changeEach(items, async (item) => {
    const row = await findModuleRow(item);
    if (!row?.module_id) return null;
    await restoreLibraryBook(row.code);
    await unmarkModuleTrashed(row.module_id);
    return row;
  });

/** The manager lists an encyclopedia without an id under its code. */
const managedRow = async (id: string) =>
  (await sqliteGetResourceByModuleId(id.trim())) ?? sqliteGetResourceByCode(id.trim());

export async function trashUserBibleVersions(moduleIds: readonly string[]): Promise<number> {
  const listed = new Set((await listUserBibleRegistryEntries()).map(({ moduleId }) => moduleId));
  return changeEach(moduleIds, async (id) => {
    const row = listed.has(id.trim()) && (await managedRow(id));
    return row ? trash(row, id.trim()) : null;
  });
}

export const restoreUserBibleVersions = (moduleIds: readonly string[]): Promise<number> =>
  changeEach(moduleIds, async (id) => {
    await unmarkModuleTrashed(id.trim());
    const row = await managedRow(id);
    if (row) await restoreLibraryBook(row.code);
    const hasContent = row && (await (hasVerses(row.category) ? moduleDbHasBibleVerses : moduleDbHas)(row.code));
    if (hasContent) await presentModule(row, { notify: false });
    return row;
  });

/** One whose deletion fails is out of the trash afterwards, in sight again. `failed` holds the reasons. */
export async function permanentlyDeleteRegisteredModules(
  items: readonly ModuleRef[],
): Promise<{ removed: number; failed: string[] }> {
  const failed: string[] = [];
  for (const item of items) {
    if (item.moduleId) await unmarkModuleTrashed(item.moduleId);
    const row = await findModuleRow(item);
    const isRegistryWork = row && !isUserImportResource(row) && getRegistryModule(row.code);
    const result = await (isRegistryWork ? uninstallModule(row.code) : deleteStoreUserImport(item));
    if (result.ok) continue;
    failed.push(result.error ?? item.code);
    if (row) await notifyUserImportChanged(row);
  }
  await sqliteFlushPersist();
  return { removed: items.length - failed.length, failed };
}

export async function permanentlyDeleteUserBibleVersions(
  items: readonly ModuleRef[],
): Promise<{ ok: number; failed: number }> {
  const { removed, failed } = await permanentlyDeleteRegisteredModules(items);
  return { ok: removed, failed: failed.length };
}

/** @public */
export const emptyUserBibleTrash = async (): Promise<number> =>
  (await permanentlyDeleteUserBibleVersions(await listUserBibleRegistryEntries('trash'))).ok;
