import { sqliteGetAppMeta, sqliteListAppMetaKeys } from '../../storage';

/** A module in the trash has a mark under its module id, which holds the time; a Bible has both. */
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
