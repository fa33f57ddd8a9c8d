// The one file of the engine that writes to the device; it runs on the page only.
import { pickLocaleText } from '../../platform';
import {
  moduleDbClearIndex,
  moduleDbCountBibleVerses,
  moduleDbCountFtsVerses,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbFlushPersist,
  moduleDbGetInstallState,
  moduleDbInsertDictionaryBatch,
  moduleDbInsertFtsVersesBatch,
  moduleDbInsertVersesBatch,
  moduleDbIsFtsEnabled,
  moduleDbRebuildFtsFromVerses,
  moduleDbUpsertInstallState,
  sqliteGetResourceByCode,
} from '../../storage';
import {
  dictionaryRowOf,
  IMPORT_MODULE_VERSION,
  type ParsedModulePayload,
  type ParsedVerse,
  type ValidatedVerses,
  validateParsedVerses,
} from './payload';
import { writeRowsInBatches } from './progress';

export interface ParsedPayloadIndexResult extends Omit<ValidatedVerses, 'rows'> {
  verseCount: number;
  entryCount: number;
  /** Whether the search index is complete. */
  fts: boolean;
}

const LATER = { deferPersist: true };

/** Adds stored verses to the module's search index; tells whether that is complete. */
export async function indexVersesForSearch(code: string, rows: readonly ParsedVerse[]): Promise<boolean> {
  if (!rows.length || !(await moduleDbIsFtsEnabled(code))) return false;
  await writeRowsInBatches(rows, (batch) => moduleDbInsertFtsVersesBatch(code, batch, LATER));
  const expected = Math.min(rows.length, await moduleDbCountBibleVerses(code));
  return (await moduleDbCountFtsVerses(code)) >= expected || (await moduleDbRebuildFtsFromVerses(code)) >= expected;
}

/** Fills the database of a registered module anew, unless it holds this version of a registry work already. */
export async function indexParsedPayload(
  code: string,
  { version, category }: { version: string; category: string },
  payload: ParsedModulePayload,
): Promise<ParsedPayloadIndexResult> {
  const state = version === IMPORT_MODULE_VERSION ? null : await moduleDbGetInstallState(code);
  const isCurrent = state?.indexed_at && state.installed_version === version;
  const { rows, ...dropped } = await validateParsedVerses(isCurrent ? {} : payload);
  if (isCurrent) {
    const verseCount = category === 'bible' ? await moduleDbCountBibleVerses(code) : 0;
    return { verseCount, entryCount: 0, fts: state.fts_indexed === 1, ...dropped };
  }
  const entries = (payload.dictionaryEntries ?? []).map(dictionaryRowOf);
  if (entries.length && !(await sqliteGetResourceByCode(code))?.id)
    throw new Error(
      pickLocaleText(
        `자료 등록 후 인덱싱할 수 없습니다: ${code}`,
        `Could not index the material after registering it: ${code}`,
      ),
    );

  await moduleDbClearIndex(code, LATER);
  await writeRowsInBatches(rows, (batch) => moduleDbInsertVersesBatch(code, batch, LATER));
  let fts = await indexVersesForSearch(code, rows);
  await writeRowsInBatches(entries, (batch) => moduleDbInsertDictionaryBatch(code, batch, LATER));
  if (entries.length) fts = await moduleDbEnsureDictionarySearchIndex(code);
  const installed = {
    installed_version: version,
    registry_version: version,
    indexed_at: Date.now(),
    fts_indexed: Number(fts),
  };
  await moduleDbUpsertInstallState(code, installed, LATER);
  await moduleDbFlushPersist(code);
  return { verseCount: rows.length, entryCount: entries.length, fts, ...dropped };
}
