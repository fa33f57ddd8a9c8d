// Which sermon the studio works on, and how its deck is opened.
import { api } from '../../api';
import {
  baseDeckMotion,
  composeDeckScenes,
  type DeckContext,
  type DeckRecord,
  ensureMeasureFont,
  hasAiPlannedSlides,
  inkOfPicture,
  isDuplicateSlide,
  loadDeck,
  loadSlideFaces,
  normalizeDeckEdited,
  type SlideSpec,
  slideBodyText,
  templateMotionFamily,
} from '../../deck';
import { studioTexts } from '../../i18n';
import { type Fields, onAppEvent, pickTexts, yieldToPage } from '../../platform';
import { sermonToContinue } from '../../sermon';
import { registerBeforeExitHook, takeRequest } from '../../shell';
import {
  buildFreshSlidesWithPauses,
  manuscriptHash,
  SLIDE_RULES,
  withKnownManuscript,
} from '../fromSermon/freshSlides';
import { followManuscript, lookAtManuscript, readSermonForDeck, rereadSermon } from '../refresh/refreshDeck';
import { type DeckSettings, pickDeckSettings, readDeckSettings } from '../studioPrefs';
import { watchDeckFonts } from './deckCommands';
import { loadPrefs, persistDeck, readPrefs, unsavedDeck, writeDecks, writePrefs } from './deckSaving';
import { commitTyping } from './elementCommands';
import { handleStudioKey } from './keys';
import { createOpenDeck, followTemplate } from './openDeck';
import { reloadLibrary } from './pictures';
import { composeWithPauses, contextFor, contextOf, pictureFinder } from './scenes';
import { type Deck, type OpenDeck, setStudio, studio } from './studioState';

/** The first slide of a long deck doesn't wait for the others. */
async function showFirst(
  [first]: readonly SlideSpec[],
  { brand }: DeckSettings,
  context: DeckContext,
  signal: AbortSignal,
) {
  if (!first) return;
  await loadSlideFaces(first.content.heading + slideBodyText(first.content));
  signal.throwIfAborted();
  const scene = composeDeckScenes([first], context)[0]!;
  setStudio({ firstSlide: { scene, resolveImageUrl: pictureFinder(brand) } });
  await yieldToPage();
}

async function newDeck(sermon: Fields, signal: AbortSignal): Promise<Deck> {
  const { prefs } = studio();
  const settings = pickDeckSettings(prefs);
  const context = contextFor({ settings, slideSize: prefs.slideSize }, sermon);
  const slides = await buildFreshSlidesWithPauses(sermon, prefs, context, signal, (slides) =>
    showFirst(slides, settings, context, signal),
  );
  // What was chosen meanwhile counts for these slides too.
  if (studio().prefs !== prefs) return newDeck(sermon, signal);
  const styleId = templateMotionFamily(prefs.templateId);
  return {
    v: 3,
    edited: false,
    perSlideEdited: true,
    ownOrder: false,
    slideSize: prefs.slideSize,
    manuscriptHash: manuscriptHash(sermon),
    rules: SLIDE_RULES,
    slides,
    motion: styleId ? { ...baseDeckMotion(prefs.motionDefault), styleId } : undefined,
    fonts: {},
    settings,
  };
}

/** An earlier release told at most that slides were moved. Until a merge brings others, their ids count up as they were made. */
function orderBeforeMoves({ ownOrder, edited, slides }: DeckRecord): DeckRecord['ownOrder'] {
  const mayBeOwn = ownOrder ?? edited;
  const numberOf = (id: string) => Number(/-(\d{1,3})$/.exec(id)?.[1]);
  const ids = slides.filter((slide) => !isDuplicateSlide(slide)).map(({ id }) => id);
  const isCounted = new Set(ids.map(numberOf).filter(Boolean)).size === ids.length;
  return mayBeOwn === true && isCounted ? ids.sort((a, b) => numberOf(a) - numberOf(b)) : mayBeOwn;
}

async function ownDeck(stored: DeckRecord, sermon: Fields): Promise<Deck> {
  const settings = readDeckSettings(stored.settings, studio().prefs);
  const { brand } = settings;
  // Earlier releases kept a deck's logo without its colour.
  if (brand.logo && !brand.logoInk) settings.brand = { ...brand, logoInk: await inkOfPicture(brand.logo) };
  const known = normalizeDeckEdited(stored);
  const own = { ownOrder: orderBeforeMoves(known), fonts: stored.fonts ?? {}, settings };
  const deck = withKnownManuscript({ ...known, ...own }, sermon);
  return stored.settings ? deck : followTemplate(deck);
}

async function openDeckOf(id: string, signal: AbortSignal): Promise<OpenDeck> {
  const [sermon, stored] = await Promise.all([
    readSermonForDeck(id),
    unsavedDeck(id) ?? loadDeck(id),
    loadPrefs(),
    ensureMeasureFont(),
  ]);
  // It takes the look that all decks had, and keeps it for good: the defaults won't do.
  if (stored && !stored.settings) await readPrefs();
  signal.throwIfAborted();
  const deck = stored ? await ownDeck(stored, sermon) : await newDeck(sermon, signal);
  signal.throwIfAborted();
  if (deck.manuscriptHash !== stored?.manuscriptHash || !stored?.settings) persistDeck(id, deck);
  const open = createOpenDeck(sermon, deck, signal);
  if (stored) await showFirst(deck.slides, deck.settings, contextOf(open.getState()), signal);
  await composeWithPauses(open.getState(), signal);
  signal.throwIfAborted();
  watchDeckFonts(open);
  if (stored) (deck.edited || hasAiPlannedSlides(deck.slides) ? lookAtManuscript : followManuscript)(open);
  return open;
}

let opening = new AbortController();

export async function selectSermon(id: string): Promise<void> {
  const { open: left } = studio();
  if (left) commitTyping(left);
  opening.abort();
  opening = new AbortController();
  const { signal } = opening;
  setStudio({ selectedId: id, open: null, firstSlide: null, notice: null, error: null });
  if (!id) return;
  let isSavedMeanwhile = false;
  const stopListening = onAppEvent('halvenmoor-sermon-saved', () => {
    isSavedMeanwhile = true;
  });
  try {
    const open = await openDeckOf(id, signal);
    setStudio(({ tab }) => ({
      open,
      firstSlide: null,
      tab: tab ?? (open.getState().deck.slides.length ? 'refine' : null),
    }));
    if (isSavedMeanwhile) void rereadSermon(open);
  } catch (error) {
    if (signal.aborted) return;
    console.warn('[pptStudio] The deck was not opened.', error);
    // Nothing stays chosen, so that choosing the same sermon tries again.
    setStudio({ selectedId: '', error: pickTexts(studioTexts).regenReadFail });
  } finally {
    stopListening();
  }
}

function showSermon(id: string): Promise<void> {
  const { open } = studio();
  return open?.id === id ? rereadSermon(open) : selectSermon(id);
}

/** Shows the sermon that the desk hands over, as soon as it is saved. False when there is none. */
async function showHandedSermon(): Promise<boolean> {
  const handed = takeRequest('show-deck');
  if (!handed) return false;
  // Until then another's slides must not be seen in its place.
  setStudio(({ open }) => ({ isChanging: open?.id !== handed.id }));
  const isStored = await handed.isStored;
  const shown = isStored && showSermon(handed.id);
  setStudio({ isChanging: false, ...(isStored && { tab: 'refine' }) });
  await shown;
  return isStored;
}

async function readSermons(): Promise<void> {
  const isHanded = await showHandedSermon();
  const [answer] = await Promise.all([api.getSermons().catch(() => null), loadPrefs()]);
  const sermons = Array.isArray(answer?.data) ? answer.data : studio().sermons;
  setStudio({ sermons });
  if (isHanded) return;
  if (!sermons) return setStudio({ error: pickTexts(studioTexts).regenReadFail });
  const shown = sermons.find(({ id }) => String(id) === studio().selectedId);
  // One that is only planned has no slides to show.
  const { id = '' } = shown ?? sermonToContinue(sermons) ?? sermons[0] ?? {};
  await showSermon(String(id));
}

/** Behind another screen the studio hears no key and no save: it catches up when it is shown. Returns the way back. */
export function comeToFront(): () => void {
  void readSermons();
  void reloadLibrary();
  const listeners = new AbortController();
  window.addEventListener('keydown', handleStudioKey, listeners);
  window.addEventListener('pointerdown', () => studio().open?.history.release(), {
    capture: true,
    signal: listeners.signal,
  });
  const stops = [
    onAppEvent('halvenmoor-generated-images-changed', reloadLibrary),
    onAppEvent('halvenmoor-sermon-saved', () => {
      const { open } = studio();
      if (open) void rereadSermon(open);
    }),
  ];
  return () => {
    listeners.abort();
    for (const stop of stops) stop();
    const { open } = studio();
    if (open) commitTyping(open);
    open?.setState({ show: null });
  };
}

/** Text that is being typed on a slide is stored at each letter, and its field stays open. */
async function storeStudio(): Promise<void> {
  const stored = await Promise.all([writeDecks(), writePrefs()]);
  if (stored.includes(false)) throw new Error(pickTexts(studioTexts).saveFailed);
}

export async function saveStudio(): Promise<void> {
  const { open } = studio();
  if (open) commitTyping(open);
  await storeStudio();
}

/** Also when the window is simply closed. */
export function saveAtExit(): () => void {
  const lastTry = () => void saveStudio().catch(() => {});
  window.addEventListener('pagehide', lastTry);
  const unregister = registerBeforeExitHook(saveStudio, storeStudio);
  return () => {
    window.removeEventListener('pagehide', lastTry);
    unregister();
    lastTry();
  };
}
