// A deck stays here until it is stored, also after its sermon was left.
import { api } from '../../api';
import { type DeckRecord, saveDeck } from '../../deck';
import { runOnce, taskQueue } from '../../platform';
import { noteRefusedWrite, noteStored, TRY_AGAIN_MS } from '../../storage';
import { normalizeStudioPrefs, pickDeckSettings, type StudioPrefs } from '../studioPrefs';
import { setStudio, studio } from './studioState';

const unsaved = new Map<string, DeckRecord>();
const inTurn = taskQueue();
let nextTry: ReturnType<typeof setTimeout> | undefined;

export const unsavedDeck = (sermonId: string): DeckRecord | undefined => unsaved.get(sermonId);

/** True when all are stored. Of many quick changes only the latest is written. */
export const writeDecks = (): Promise<boolean> =>
  inTurn(async () => {
    let failed = false;
    for (const [id, deck] of [...unsaved]) {
      if (!(await saveDeck(id, deck)).ok) failed = true;
      else if (unsaved.get(id) === deck) unsaved.delete(id);
    }
    clearTimeout(nextTry);
    if (failed) {
      noteRefusedWrite('slides', 'the deck stays unsaved');
      nextTry = setTimeout(writeDecks, TRY_AGAIN_MS);
    } else noteStored('slides');
    if (failed !== studio().deckSaveFailed) setStudio({ deckSaveFailed: failed });
    return !failed;
  });

export function persistDeck(sermonId: string, deck: DeckRecord): void {
  unsaved.set(sermonId, deck);
  void writeDecks();
}

const PREFS_WAIT_MS = 400;
let prefsTimer: ReturnType<typeof setTimeout> | undefined;
/** What was changed since the preferences were last stored. */
let changedPrefs: Partial<StudioPrefs> | undefined;

const readPrefs = runOnce(async () => {
  const { data } = await api.getSettings({ fresh: true });
  const stored = normalizeStudioPrefs(data.pptStudioPrefs);
  const earlierDecks = stored.earlierDecks ?? pickDeckSettings(stored);
  setStudio({ prefs: { ...stored, earlierDecks, ...changedPrefs } });
});

/** When they can't be read the defaults serve, until the next try. */
export const loadPrefs = (): Promise<void> =>
  readPrefs().catch((error) => console.warn('[pptStudio] The preferences were not read.', error));

export async function writePrefs(): Promise<boolean> {
  clearTimeout(prefsTimer);
  const written = changedPrefs;
  if (!written) return true;
  try {
    // They are stored whole: over unread ones, one change would put the defaults in place of all others.
    await readPrefs();
    await api.saveSettings({ pptStudioPrefs: studio().prefs });
    if (changedPrefs === written) changedPrefs = undefined;
    setStudio({ prefsSaveFailed: false });
    return true;
  } catch (error) {
    console.warn('[pptStudio] The preferences were not saved.', error);
    setStudio({ prefsSaveFailed: true });
    return false;
  }
}

export function setPrefs(change: Partial<StudioPrefs>): void {
  changedPrefs = { ...changedPrefs, ...change };
  setStudio(({ prefs }) => ({ prefs: { ...prefs, ...change } }));
  clearTimeout(prefsTimer);
  prefsTimer = setTimeout(writePrefs, PREFS_WAIT_MS);
}
