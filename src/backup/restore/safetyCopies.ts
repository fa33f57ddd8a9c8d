import { hasVellicordSession } from '../../api';
import { backupTexts } from '../../i18n';
import { type Cancelable, pickTexts, showConfirmDialog } from '../../platform';
import type { LeftOutOfBackup, RestorePayload } from '../archive/content';
import { saveBackupFile } from '../byHand/backupFile';
import { backupNow, type ManualBackupResult, manualBackupErrorCode } from '../byHand/backupNow';
import { dropsIdeaMedia } from '../sections/databases';

const stem = 'halvenmoor_before_restore_';

/**
 * A backup of what is about to be replaced, at the first place that takes it. A file may be sealed with the key that the
 * user has typed. Null when the user wants none.
 */
export async function makeSafetyCopy(
  typedKey: string | null,
  { signal }: Cancelable,
): Promise<ManualBackupResult | null> {
  for (const place of hasVellicordSession() ? (['nas', 'drive'] as const) : []) {
    const copy = await backupNow(place, { signal });
    if (copy.ok || signal?.aborted) return copy;
  }
  const copy = await backupNow('local', { signal, stem, typedKey });
  if (copy.ok || copy.code !== 'NEEDS_KEY') return copy;
  if (!(await showConfirmDialog(pickTexts(backupTexts).noKeyZipConfirm))) return null;
  return saveBackupFile(null, { signal, stem }).then<ManualBackupResult, ManualBackupResult>(
    (saved) => (saved ? { ok: true, ...saved } : { ok: false, code: 'CANCELED' }),
    (error) => ({ ok: false, code: manualBackupErrorCode(error, signal) }),
  );
}

/** Whether the restore would replace something that the copy lacks. */
export const losesWhatCopyLacks = async (copy: LeftOutOfBackup, payload: RestorePayload): Promise<boolean> =>
  Boolean(
    copy.unsavedInput ||
      (copy.generatedImages && payload.stores['generated-images'] && !payload.leftOut.generatedImages) ||
      (copy.ideaMedia && (await dropsIdeaMedia(payload))),
  );
