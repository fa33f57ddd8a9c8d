import { backupTexts } from '../../i18n';
import { completeWorkCopy, errorMessage, fillTextPlaceholders, pickTexts } from '../../platform';
import type { RestorePayload } from '../archive/content';
import { refusal } from '../archive/refusal';
import { importedModules } from '../sections/importedModuleBackup';
import { SECTIONS } from '../sections/sections';
import { isFullDisk, missingRoom, requireRoom, sizeOf } from './room';
import { type Snapshots, undoJournal } from './undoJournal';
import { waitingRestore } from './waitingRestore';

/** A copy that can't be written tells the user itself, and catches up later. */
const replaceHostCopy = () => completeWorkCopy().catch((error) => console.warn('[restore]', error));

async function closeJournal(): Promise<void> {
  // The browser writes its settings store when it likes; the host's copy has it for certain.
  await replaceHostCopy();
  await undoJournal.remove();
  await replaceHostCopy();
}

/** Goes on past a section that fails. False when one did; the journal then stays. */
export async function undoRestore(snapshots: Snapshots): Promise<boolean> {
  let isWhole = true;
  for (const section of [...SECTIONS].reverse()) {
    try {
      if (section.name in snapshots) await section.putBack(snapshots[section.name]);
    } catch (error) {
      console.warn(`[restore] ${section.name} was not put back`, error);
      isWhole = false;
    }
  }
  if (isWhole) await closeJournal();
  return isWhole;
}

/** Empty when the backup had no modules. */
function modulesNote({ importedModules: modules = [] }: RestorePayload, snapshots: Snapshots): string {
  const texts = pickTexts(backupTexts);
  const n = (snapshots[importedModules.name] as unknown[]).length;
  const m = modules.length - n;
  const skipped = m ? fillTextPlaceholders(texts.modulesSkipped, { m }) : '';
  return modules.length ? fillTextPlaceholders(texts.modulesRestored, { n, skipped }) : '';
}

/**
 * Writes a checked payload, all of it or none. Fails with `RESTORE_NOT_UNDONE` when even the undo fails. `onProgress`
 * hears which share is done, up to 1.
 */
export async function applyBackupPayload(
  payload: RestorePayload,
  onProgress: (share: number) => void = () => {},
): Promise<{ modules: string }> {
  const snapshots: Snapshots = {};
  let done = 0;
  // Each section is read and replaced, and at the end the program's copy is.
  const step = () => onProgress(++done / (2 * SECTIONS.length + 1));
  for (const section of SECTIONS) {
    snapshots[section.name] = await section.snapshot(payload);
    step();
  }
  // The journal, the new data, the program's copy of both, and the way back.
  const size = 2 * (sizeOf(snapshots) + sizeOf(payload));
  await requireRoom(size);
  await undoJournal.write(snapshots);
  // From here on the journal tells the next start what to do.
  await waitingRestore.remove();
  try {
    for (const section of SECTIONS) {
      await section.replace(payload, snapshots[section.name]);
      step();
    }
    await closeJournal();
    step();
  } catch (error) {
    const cause = ((isFullDisk(error) || null) && (await missingRoom(size))) ?? error;
    if (await undoRestore(snapshots).catch(() => false)) throw cause;
    throw refusal('RESTORE_NOT_UNDONE', { message: errorMessage(cause) }, cause);
  }
  return { modules: modulesNote(payload, snapshots) };
}
