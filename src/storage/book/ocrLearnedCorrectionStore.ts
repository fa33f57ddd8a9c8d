import { runOnce } from '../../platform';
import { served } from '../sqlite/hostSqlite';
import { browserLearnedDictAddOrIncrement, browserLearnedDictDelete, browserLearnedDictList } from './voiceAndWords';

export const sqliteLearnedDictAddOrIncrement = served('learnedDictAddOrIncrement', browserLearnedDictAddOrIncrement);
export const sqliteLearnedDictList = served('learnedDictList', browserLearnedDictList);
const sqliteLearnedDictDelete = served('learnedDictDelete', browserLearnedDictDelete);

interface Correction {
  original: string;
  corrected: string;
}

const corrections = new Map<string, string>();

/** Gives the trimmed pair when it corrects anything. */
function usable({ original, corrected }: Correction): Correction | null {
  const pair = { original: original.trim(), corrected: corrected.trim() };
  return pair.original && pair.corrected && pair.original !== pair.corrected ? pair : null;
}

const load = runOnce(async () => {
  for (const row of await sqliteLearnedDictList()) {
    const pair = usable(row);
    // What was corrected in the meantime is newer than the list.
    if (pair && !corrections.has(pair.original)) corrections.set(pair.original, pair.corrected);
  }
});

/** Loads what the user corrected in recognised texts before. Cleaning goes on without it when that fails. */
export const initOcrLearnedCorrectionStore = (): Promise<void> =>
  load().catch((error) => console.warn('[corrections] not loaded', error));

/** The live map, for the cleaning of texts. */
export const getOcrLearnedCorrectionMap = (): ReadonlyMap<string, string> => corrections;

/** Remembers a correction for all later texts. */
export async function recordOcrLearnedCorrection(original: string, corrected: string): Promise<void> {
  const pair = usable({ original, corrected });
  if (!pair) return;
  corrections.set(pair.original, pair.corrected);
  await sqliteLearnedDictAddOrIncrement(pair.original, pair.corrected).catch((error) =>
    console.warn('[corrections] not stored', error),
  );
}

/** Later texts keep this word as it was read. */
export async function forgetOcrLearnedCorrection(original: string): Promise<void> {
  await sqliteLearnedDictDelete(original);
  corrections.delete(original);
}

/** @public */
export async function recordOcrLearnedCorrections(pairs: readonly Correction[]): Promise<void> {
  for (const { original, corrected } of pairs) await recordOcrLearnedCorrection(original, corrected);
}
