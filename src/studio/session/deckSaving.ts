// A deck stays here until it is stored, also after its sermon was left.
import { api } from '../../api';
import { type DeckRecord, saveDeck } from '../../deck';
import { runOnce, taskQueue } from '../../platform';
import { DEFAULT_STUDIO_PREFS, normalizeStudioPrefs, type StudioPrefs } from '../studioPrefs';
import { setStudio, studio } from './studioState';

const unsaved = new Map<string, DeckRecord>();
const inTurn = taskQueue();

export const unsavedDeck = (sermonId: string): DeckRecord | undefined => unsaved.get(sermonId);

/** True when all are stored. Of many quick changes only the latest is written. */
export const writeDecks = (): Promise<boolean> =>
  inTurn(async () => {
    let failed = false;
    for (const [id, deck] of [...unsaved]) {
      if (!(await saveDeck(id, deck)).ok) failed = true;
      else if (unsaved.get(id) === deck) unsaved.delete(id);
    }
    if (failed !== studio().deckSaveFailed) setStudio({ deckSaveFailed: failed });
    return !failed;
  });

export function persistDeck(sermonId: string, deck: DeckRecord): void {
  unsaved.set(sermonId, deck);
  void writeDecks();
}

const PREFS_WAIT_MS = 400;
let prefsTimer: ReturnType<typeof setTimeout> | undefined;
let storedPrefs = DEFAULT_STUDIO_PREFS;

export const loadPrefs = runOnce(async () => {
  const settings = await api.getSettings({ fresh: true }).catch(() => null);
  storedPrefs = normalizeStudioPrefs(settings?.data.pptStudioPrefs);
  setStudio({ prefs: storedPrefs });
});

export async function writePrefs(): Promise<boolean> {
  clearTimeout(prefsTimer);
  const { prefs } = studio();
  if (prefs === storedPrefs) return true;
  const stored = await api.saveSettings({ pptStudioPrefs: prefs }).then(
    () => true,
    () => false,
  );
  if (stored) storedPrefs = prefs;
  setStudio({ prefsSaveFailed: !stored });
  return stored;
}

export function setPrefs(change: Partial<StudioPrefs>): void {
  setStudio(({ prefs }) => ({ prefs: { ...prefs, ...change } }));
  clearTimeout(prefsTimer);
  prefsTimer = setTimeout(writePrefs, PREFS_WAIT_MS);
}
