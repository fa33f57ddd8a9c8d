import {
  moduleDbListInstalled,
  sqliteGetAppMeta,
  sqliteGetResourceByModuleId,
  sqliteListAppMetaKeys,
  sqliteRemoveAppMeta,
  sqliteSetAppMeta,
} from '../../storage';

/** A module in the trash has both marks under its module id, which hold the time; either one hides it. */
const TRASH_MARKS = ['user_bible_trash:', 'registered_module_trash:'];

/** When each module was moved to the trash, by module id. */
export async function readTrashedModuleTimes(): Promise<ReadonlyMap<string, number>> {
  const times = new Map<string, number>();
  for (const mark of TRASH_MARKS) {
    for (const key of await sqliteListAppMetaKeys(mark)) {
      const time = Number.parseInt((await sqliteGetAppMeta(key)) ?? '', 10);
      times.set(key.slice(mark.length).trim(), Number.isNaN(time) ? Date.now() : time);
    }
  }
  return times;
}

export async function markModuleTrashed(moduleId: string): Promise<void> {
  const now = String(Date.now());
  await Promise.all(TRASH_MARKS.map((mark) => sqliteSetAppMeta(mark + moduleId, now)));
}

export async function unmarkModuleTrashed(moduleId: string): Promise<void> {
  await Promise.all(TRASH_MARKS.map((mark) => sqliteRemoveAppMeta(mark + moduleId)));
}

/** The installed modules of a category that don't lie in the trash. */
export async function listSearchableModules(category: string): Promise<string[]> {
  const trashed = new Set<string>();
  for (const id of (await readTrashedModuleTimes()).keys())
    trashed.add((await sqliteGetResourceByModuleId(id))?.code ?? id);
  return (await moduleDbListInstalled(category)).filter((code) => !trashed.has(code));
}
