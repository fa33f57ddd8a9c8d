import { pickLocaleText } from '../../platform';
import {
  mobileStoreResult,
  newestFirst,
  newLocalRecordId,
  notifySyncEntryChanged,
  recordList,
  withFields,
  withRecordPictures,
} from '../../storage';

/** The state of a study by one of the preaching methods, with all that its screen keeps in it. */
export interface MethodResearchDraft {
  id: string;
  pericope: string;
  createdAt: string;
  updatedAt: string;
  deleted_at: string | null;
  [field: string]: unknown;
}

interface DraftFilter {
  pericope?: string;
  limit?: number;
}

function draftStore(method: string, name: 'ostrel' | 'pellisand') {
  const list = recordList<MethodResearchDraft>({
    database: `halvenmoor_mobile_${name}_drafts`,
    key: 'drafts',
    failures: {
      open: [`${method} 연구 저장소를 열 수 없습니다.`, `Could not open the ${method} research storage.`],
      read: [`${method} 연구 초안을 읽을 수 없습니다.`, `Could not read the ${method} research draft.`],
      save: [`${method} 연구 초안을 저장할 수 없습니다.`, `Could not save the ${method} research draft.`],
    },
    onStored: () => notifySyncEntryChanged('idb-json', `${name}-drafts`),
  });
  return {
    /** For backups and the device sync, which take it whole. */
    records: list,

    async list({ pericope, limit }: DraftFilter = {}) {
      const drafts = (await list.read())
        .filter((draft) => !draft.deleted_at && (!pericope || draft.pericope === pericope))
        .sort(newestFirst('updatedAt'));
      return mobileStoreResult({ drafts: drafts.slice(0, limit || undefined) });
    },

    async get(id: string) {
      const draft = (await list.read()).find((each) => each.id === id && !each.deleted_at);
      if (draft) return mobileStoreResult({ draft: await withRecordPictures(draft) });
      throw new Error(
        pickLocaleText(`${method} 연구 초안을 찾을 수 없습니다.`, `The ${method} research draft could not be found.`),
      );
    },

    /** Adds a draft, or changes the one with this id; one in the trash comes back. */
    async save(fields: Partial<MethodResearchDraft>) {
      const draft = await list.change((drafts) => {
        const at = drafts.findIndex(({ id }) => id === fields.id);
        const stored = drafts[at];
        const now = new Date().toISOString();
        const changed: MethodResearchDraft = {
          ...withFields(stored, fields),
          id: fields.id || newLocalRecordId('draft'),
          pericope: String(fields.pericope ?? ''),
          createdAt: stored?.createdAt ?? now,
          updatedAt: now,
          deleted_at: null,
        };
        if (stored) drafts[at] = changed;
        else drafts.push(changed);
        return changed;
      });
      return mobileStoreResult({ draft });
    },

    async delete(id: string) {
      const success = await list.change((drafts) => {
        const draft = drafts.find((each) => each.id === id && !each.deleted_at);
        const now = new Date().toISOString();
        if (draft) Object.assign(draft, { deleted_at: now, updatedAt: now });
        return Boolean(draft);
      }, Boolean);
      return mobileStoreResult({ success });
    },
  };
}

export const ostrelDrafts = draftStore('Ostrel', 'ostrel');
export const pellisandDrafts = draftStore('Pellisand', 'pellisand');
