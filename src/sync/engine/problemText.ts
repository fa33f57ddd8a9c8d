import { syncErrorTexts, syncPlaceTexts } from '../../i18n';
import { pickTexts } from '../../platform';
import type { SyncStatus } from './control/status';

/** What went wrong last, under the name of the place where it did. The general texts are those of a NAS. */
export function syncProblemText({ error, place }: { error: { code: string } | null; place: SyncStatus['place'] }) {
  if (!error) return null;
  const named = new Map(place === 'gdrive' ? Object.entries(pickTexts(syncPlaceTexts).gdrive) : []).get(error.code);
  const { byCode, other } = pickTexts(syncErrorTexts);
  return named ?? new Map(Object.entries(byCode)).get(error.code) ?? other;
}
