// A deck stays here until it is stored, also after its sermon was left.
import { api } from '../../api';
import { type DeckRecord, deckRecordStore, findPictures, inkOfPicture, saveDeck, storePictures } from '../../deck';
import { base64FromBlob, isPlainObject, runOnce, settingsAreStored, taskQueue } from '../../platform';
import { noteRefusedWrite, noteStored, TRY_AGAIN_MS } from '../../storage';
import { type DeckBrand, loadBrandState, saveBrandState } from '../create/brandStore';
import { normalizeStudioPrefs, type StudioPrefs } from '../studioPrefs';
import { withChanges } from '../values';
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
/** As they were last read or written. */
let storedPrefs = studio().prefs;

/** One that can't be fetched now is no missing one: decks would keep that for good. */
async function readLogo(): Promise<string | null> {
  const { data } = await api.getPptLogo();
  const url = data.ok ? api.pptLogoUrl() : '';
  if (!url || url.startsWith('data:')) return url || null;
  try {
    const picture = await api.fetchImageBlob(url);
    return `data:${picture.type || 'image/png'};base64,${await base64FromBlob(picture)}`;
  } catch (error) {
    if (Object(error).response?.status === 404) return null;
    throw error;
  }
}

async function readBrand(): Promise<DeckBrand> {
  const logo = await readLogo();
  return { ...loadBrandState(), logo, logoInk: logo ? await inkOfPicture(logo) : undefined };
}

/** Rejects when they can't be read now. */
export const readPrefs = runOnce(async () => {
  const [{ data }, brand] = await Promise.all([api.getSettings({ fresh: true }), readBrand()]);
  const prefs = isPlainObject(data.pptStudioPrefs) ? data.pptStudioPrefs : {};
  const earlierDecks = isPlainObject(prefs.earlierDecks) && (await findPictures(prefs.earlierDecks, deckRecordStore));
  const stored = normalizeStudioPrefs({ ...prefs, brand, earlierDecks: { ...prefs, brand, ...earlierDecks } });
  const known = storedPrefs;
  storedPrefs = stored;
  setStudio((state) => ({ prefs: withChanges(stored, known, state.prefs) }));
});

/** When they can't be read the defaults serve, until the next try. */
export const loadPrefs = (): Promise<void> =>
  readPrefs().catch((error) => console.warn('[pptStudio] The preferences were not read.', error));

async function writeBrand(brand: DeckBrand): Promise<void> {
  try {
    saveBrandState(brand);
    if (brand.logo !== storedPrefs.brand.logo) await (brand.logo ? api.savePptLogo(brand.logo) : api.deletePptLogo());
    setStudio({ brandSaveFailed: false });
  } catch (error) {
    setStudio({ brandSaveFailed: true });
    throw error;
  }
}

export async function writePrefs(): Promise<boolean> {
  clearTimeout(prefsTimer);
  if (studio().prefs === storedPrefs) return true;
  try {
    // They are stored whole: over unread ones, one change would put the defaults in place of all others.
    await readPrefs();
    const written = studio().prefs;
    const { brand, earlierDecks, ...prefs } = written;
    // First, since earlier decks still show the brand that is about to be replaced.
    await api.saveSettings({
      pptStudioPrefs: {
        ...prefs,
        earlierDecks: earlierDecks && (await storePictures({ ...earlierDecks }, deckRecordStore)),
      },
    });
    if (brand !== storedPrefs.brand) await writeBrand(brand);
    storedPrefs = written;
    await settingsAreStored();
    setStudio({ prefsSaveFailed: false });
    return true;
  } catch (error) {
    console.warn('[pptStudio] The preferences were not saved.', error);
    setStudio({ prefsSaveFailed: true });
    prefsTimer = setTimeout(writePrefs, TRY_AGAIN_MS);
    return false;
  }
}

export function setPrefs(change: Partial<StudioPrefs>): void {
  setStudio(({ prefs }) => ({ prefs: { ...prefs, ...change } }));
  clearTimeout(prefsTimer);
  prefsTimer = setTimeout(writePrefs, PREFS_WAIT_MS);
}
