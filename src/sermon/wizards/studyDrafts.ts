// Where the studies of both methods are kept, and what a closing page could not store any more.
import { api, type MethodResearchDraft } from '../../api';
import { isPlainObject, jsonReader, listOf, runOnce, storedValue, textOf } from '../../platform';
import type { PreachingMethod } from '../open/methodResults';
import type { Fields } from '../records/sermonRow';

export const fieldsOf = (value: unknown): Fields => (isPlainObject(value) ? value : {});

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

export type StudyRecord = Fields & { id: string };

interface UnsavedStudy {
  kind: PreachingMethod;
  at: string;
  record: StudyRecord;
}

const unsavedStudies = storedValue<UnsavedStudy[]>({
  key: 'halvenmoor.methodStudies.unsaved.v1',
  read: jsonReader((value) =>
    listOf(value).filter(
      (each): each is UnsavedStudy =>
        isPlainObject(each) &&
        (each.kind === 'ostrel' || each.kind === 'pellisand') &&
        isPlainObject(each.record) &&
        Boolean(textOf(each.record.id)),
    ),
  ),
  write: JSON.stringify,
  fallback: [],
});

const others = (id: string) => unsavedStudies.get().filter(({ record }) => record.id !== id);

/** A page that goes away has no time for the store; this is written at once. */
export const keepUnsavedStudy = (kind: PreachingMethod, record: StudyRecord): void =>
  void unsavedStudies.set([...others(record.id), { kind, at: new Date().toISOString(), record }]);

function forgetUnsavedStudy(id: string): void {
  const rest = others(id);
  if (rest.length) unsavedStudies.set(rest);
  else if (unsavedStudies.get().length) unsavedStudies.remove();
}

export async function saveStudy(kind: PreachingMethod, record: StudyRecord): Promise<void> {
  await storeOf(kind).save(record);
  forgetUnsavedStudy(record.id);
}

/** Stores what the last run could not, unless the study was changed since. Nothing is listed or opened before. */
const recoverUnsavedStudies = runOnce(async () => {
  for (const { kind, at, record } of unsavedStudies.get()) {
    const stored = await storeOf(kind)
      .get(record.id)
      .catch(() => null);
    const { updatedAt } = fieldsOf(fieldsOf(stored?.data).draft);
    if (textOf(updatedAt) < at) await saveStudy(kind, record);
  }
  unsavedStudies.remove();
});

export async function listStudies(kind: PreachingMethod, pericope: string): Promise<MethodResearchDraft[]> {
  await recoverUnsavedStudies();
  const { data } = await storeOf(kind).list({ pericope: pericope || undefined, limit: 20 });
  return data.drafts;
}

/** As it is stored now: a list may be older than the last save. */
export async function readStudy(kind: PreachingMethod, draft: StudyRecord): Promise<StudyRecord> {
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
  forgetUnsavedStudy(id);
}
