import { inWorker, startWorker } from '../platform';
import { invalidateModuleDbCachesForCode, moduleDbImportRawBytes, sqliteGetResourceBundle } from '../storage';
import type { ParsedModulePayload } from './engine/payload';
import type { NewModule } from './engine/sqlite/moduleDatabase';

export interface DatabaseJob {
  module: NewModule;
  payload: ParsedModulePayload;
}

const databaseJob = {
  start: () => startWorker('modules/moduleDatabase'),
  onPage: async ({ module, payload }: DatabaseJob) =>
    (await import('./engine/sqlite/moduleDatabase')).buildModuleDatabase(module, payload),
};

/**
 * Gives a module that is stored only as a document the rows that it is read and searched by; tells how many. Its
 * database is made anew, whole, as that of every import.
 */
export async function fillFromDocument(
  module: NewModule,
  rows: Pick<ParsedModulePayload, 'verses' | 'dictionaryEntries'>,
): Promise<number> {
  const { code, category } = module;
  const bundle = (await sqliteGetResourceBundle(code)) ?? undefined;
  const payload = { category, bundle, ...rows };
  const { bytes, verseCount, entryCount } = await inWorker(databaseJob, { module, payload });
  if (!verseCount && !entryCount) return 0;
  await moduleDbImportRawBytes(code, category, bytes);
  invalidateModuleDbCachesForCode(code);
  return verseCount + entryCount;
}
