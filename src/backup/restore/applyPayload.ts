import { backupTexts } from '../../i18n';
import { completeWorkCopy, errorMessage, fillTextPlaceholders, isFullDisk, pickTexts } from '../../platform';
import type { RestorePayload } from '../archive/content';
import { refusal } from '../archive/refusal';
import { importedModules } from '../sections/importedModuleBackup';
import { SECTIONS } from '../sections/sections';
import { isForWantOfRoom, requireRoom, sizeOf, whyNotWritten } from './room';
import { type Snapshots, undoJournal } from './undoJournal';
import { restoreOutcome, waitingRestore } from './waitingRestore';

/** A copy that can't be written tells the user itself, and catches up later. */
const replaceHostCopy = () => completeWorkCopy().catch((error) => console.warn('[restore]', error));

async function closeJournal(): Promise<void> {
  // The browser writes its settings store when it likes; the host's copy has it for certain.
  await replaceHostCopy();
  await undoJournal.remove();
  await replaceHostCopy();
}

/**
 * Goes on past a section that fails, and gives what went wrong. Unless nothing did, the journal is still open, and the app
 * must not be used.
 */
export async function undoRestore(snapshots: Snapshots): Promise<unknown[]> {
  const failures: unknown[] = [];
  const attempt = (what: string, step: () => Promise<unknown>) =>
    step().catch((error) => {
      console.warn(`[restore] ${what} failed`, error);
      failures.push(error);
    });
  for (const section of [...SECTIONS].reverse())
    if (section.name in snapshots)
      await attempt(`putting back ${section.name}`, async () => section.putBack(snapshots[section.name]));
  if (!failures.length) await attempt('closing the journal', closeJournal);
  return failures;
}

/** Empty when the backup had no modules. */
function modulesNote({ importedModules: modules = [] }: RestorePayload, snapshots: Snapshots): string {
  const texts = pickTexts(backupTexts);
  const n = (snapshots[importedModules.name] as unknown[]).length;
  const m = modules.length - n;
  const skipped = m ? fillTextPlaceholders(texts.modulesSkipped, { m }) : '';
  return modules.length ? fillTextPlaceholders(texts.modulesRestored, { n, skipped }) : '';
}

function slidesNote({ leftOut: { damagedSlides } }: RestorePayload): string {
  const sermons = damagedSlides?.map(({ title }) => title).join(', ');
  return sermons ? fillTextPlaceholders(pickTexts(backupTexts).slidesDamaged, { sermons }) : '';
}

/**
 * Writes a checked payload, all of it or none. Fails with `RESTORE_NOT_UNDONE` when even the undo fails. `onProgress`
 * hears which share is done, up to 1.
 */
export async function applyBackupPayload(
  payload: RestorePayload,
  onProgress: (share: number) => void = () => {},
): Promise<{ modules: string; slides: string }> {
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
  await undoJournal.write(snapshots).catch(async (error) => {
    throw await whyNotWritten(error, size);
  });
  try {
    // From here on the journal tells the next start what to do.
    await waitingRestore.remove();
    for (const section of SECTIONS) {
      await section.replace(payload, snapshots[section.name]);
      step();
    }
    // From the end of the journal until the user reads it here, the page may still be cut off.
    restoreOutcome.set('done');
    await closeJournal();
    step();
  } catch (error) {
    // The way back may be cut off at its end, before the next page knows the reason.
    restoreOutcome.set('whole');
    const wasFull = await isForWantOfRoom(error);
    const failures = await undoRestore(snapshots);
    // The language is the user's own again. And a browser that closes its store on a full disk may only now say why.
    const cause = await whyNotWritten(error, size, wasFull || failures.some(isFullDisk));
    if (!failures.length) throw cause;
    throw refusal('RESTORE_NOT_UNDONE', { message: errorMessage(cause) }, cause);
  }
  return { modules: modulesNote(payload, snapshots), slides: slidesNote(payload) };
}
