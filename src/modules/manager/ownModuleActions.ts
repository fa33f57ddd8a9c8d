import { bibleTexts, moduleManagerTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts, showConfirmDialog } from '../../platform';
import type { BibleRegistryEntry as Entry } from '../../scripture';
import { hasVerses } from '../moduleChanges';
import { permanentlyDeleteUserBibleVersions, restoreUserBibleVersions, trashUserBibleVersions } from '../moduleTrash';
import { savePortableModuleFile } from '../portable/exportModule';
import {
  installUserBibleVersion,
  installUserBibleVersions,
  updateUserImportMetadata,
} from '../userBibleRegistryService';
import { failure, type Manager, success } from './useManager';

const idsOf = (entries: readonly Entry[]) => entries.map(({ moduleId }) => moduleId);

/** What the user can do with their own modules: each asks where it must, and tells how it went. */
export function ownModuleActions({ run }: Manager) {
  const t = pickTexts(bibleTexts).importPanel.registry;
  const { movedFewer, restoredFewer } = pickTexts(moduleManagerTexts);
  const ask = (question: string, entries: readonly Entry[], confirmLabel: string) => {
    const count = entries.length;
    const title = count === 1 ? entries[0]?.title : undefined;
    return showConfirmDialog({
      title,
      message: fillTextPlaceholders(question, { count }),
      confirmLabel,
      tone: 'danger',
    });
  };
  const counted = (text: string, counts: { ok: number; failed: number }) =>
    (counts.failed ? failure : success)(text, counts);

  return {
    install: (entry: Entry) =>
      run(async () => {
        const result = await installUserBibleVersion(entry.code);
        return result.ok ? success(t.installSuccess, entry) : failure(result.error || t.installFailed);
      }),
    async installAll(entries: readonly Entry[]) {
      const codes = entries
        .filter(({ installed, category }) => !installed && hasVerses(category))
        .map(({ code }) => code);
      if (codes.length) await run(async () => counted(t.installBatchResult, await installUserBibleVersions(codes)));
    },
    export: (entry: Entry) =>
      run(() => savePortableModuleFile(entry.moduleId || entry.code).then(() => success(t.exportSuccess, entry)), {
        changesLists: false,
      }),
    rename: (entry: Entry, title: string, onDone: () => void) =>
      run(async () => {
        const result = await updateUserImportMetadata(entry.code, { title });
        if (result.ok) onDone();
        return result.ok ? success(t.editSuccess, { title }) : failure(result.error);
      }),
    async trash(entries: readonly Entry[]) {
      if (!(await ask(t.trashConfirm, entries, t.moveToTrash))) return;
      await run(async () => {
        const moved = await trashUserBibleVersions(idsOf(entries));
        return moved === entries.length
          ? { ...success(t.trashSuccess), gone: idsOf(entries) }
          : failure(movedFewer, { moved, selected: entries.length });
      });
    },
    restore: (entries: readonly Entry[]) =>
      run(async () => {
        const moved = await restoreUserBibleVersions(idsOf(entries));
        return moved === entries.length
          ? success(t.restoreSuccess)
          : failure(restoredFewer, { moved, selected: entries.length });
      }),
    async delete(entries: readonly Entry[]) {
      if (await ask(t.deleteConfirm, entries, t.deletePermanent))
        await run(async () => counted(t.deleteBatchResult, await permanentlyDeleteUserBibleVersions(entries)));
    },
    /** Deletes what the user saw in the trash when they were asked, and nothing that came since. */
    async emptyTrash(shown: readonly Entry[]) {
      if (!(await ask(t.emptyTrashConfirm, shown, t.emptyTrash))) return;
      await run(async () => {
        const counts = await permanentlyDeleteUserBibleVersions(shown);
        return counts.failed
          ? counted(t.deleteBatchResult, counts)
          : success(t.emptyTrashSuccess, { count: counts.ok });
      });
    },
  };
}
