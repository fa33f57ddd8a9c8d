// Where the studies of both methods are kept, and what a closing page could not store any more.
import { api, type MethodResearchDraft } from '../../api';
import { type Fields, runOnce, textOf, unsavedCopies } from '../../platform';
import { formatReferenceParts, parsePassageReference } from '../../scripture/references';
import type { PreachingMethod } from '../open/methodResults';

const storeOf = (kind: PreachingMethod) =>
  kind === 'ostrel'
    ? {
        list: api.listOstrelResearchDrafts,
        get: api.getOstrelResearchDraft,
        save: api.saveOstrelResearchDraft,
        delete: api.deleteOstrelResearchDraft,
      }
    : {
        list: api.listPellisandResearchDrafts,
        get: api.getPellisandResearchDraft,
        save: api.savePellisandResearchDraft,
        delete: api.deletePellisandResearchDraft,
      };

export type StoredMethodStudy = Fields & { id: string };

interface UnsavedStudy {
  id: string;
  kind: PreachingMethod;
  at: string;
  record: StoredMethodStudy;
}

const copies = unsavedCopies<UnsavedStudy>('halvenmoor-unsaved-method-studies');

export const keepUnsavedStudy = (kind: PreachingMethod, record: StoredMethodStudy): Promise<void> =>
  copies.keep({ id: record.id, kind, at: new Date().toISOString(), record });

export const forgetUnsavedStudy = copies.forget;

export async function saveStudy(kind: PreachingMethod, record: StoredMethodStudy): Promise<void> {
  await storeOf(kind).save(record);
}

/**
 * Stores what the last run could not, unless the study was changed since. Nothing is listed or opened before, and so
 * none is of this run.
 */
export const recoverUnsavedStudies = runOnce(async () => {
  for (const { id, kind, at, record } of await copies.all()) {
    // A store that can't be read now may have a newer one.
    const { drafts } = (await storeOf(kind).list({})).data;
    const stored = drafts.find((draft) => draft.id === id);
    // Both may be of one millisecond. Once a study is stored, its copy is gone.
    if (textOf(stored?.updatedAt) <= at) await saveStudy(kind, record);
    await copies.forget(id);
  }
});

/** A study names its passage in the language in which it was begun. */
function passageOf(pericope: string): string {
  const passage = parsePassageReference(pericope);
  return passage ? formatReferenceParts(passage) : pericope;
}

export async function listStudies(kind: PreachingMethod, pericope: string): Promise<MethodResearchDraft[]> {
  await recoverUnsavedStudies();
  const { drafts } = (await storeOf(kind).list({})).data;
  return pericope ? drafts.filter((draft) => passageOf(draft.pericope) === passageOf(pericope)) : drafts;
}

/** As it is stored now: a list may be older than the last save. */
export async function readStudy(kind: PreachingMethod, draft: StoredMethodStudy): Promise<StoredMethodStudy> {
  try {
    await recoverUnsavedStudies();
    return (await storeOf(kind).get(draft.id)).data.draft;
  } catch (error) {
    console.warn('[method study]', error);
    return draft;
  }
}

export async function deleteStudy(kind: PreachingMethod, id: string): Promise<void> {
  await storeOf(kind).delete(id);
  await copies.forget(id);
}
