import {
  type DeckFontChoice,
  ensureFontLoaded,
  type FontRole,
  findMissingFontRoles,
  isFontAvailable,
  makeDeckFontChoice,
  measureFontWidthFactor,
  present,
  readFontList,
  type SlideSize,
  showTexts,
  systemFontEntry,
  templateMotionFamily,
} from '../../deck';
import { showConfirmDialog } from '../../platform';
import { resetDeckMotion } from '../motion/motionEdits';
import { lookAtManuscript } from '../refresh/refreshDeck';
import { isSameValue } from '../values';
import { setPrefs } from './deckSaving';
import { commitTyping } from './elementCommands';
import { changeDeck, editMotion, undoOrRedo } from './openDeck';
import { prefsOf, viewOf } from './scenes';
import { type DeckState, type OpenDeck, setStudio, shownDeck, studio } from './studioState';

export function takeStep(open: OpenDeck, direction: 'undo' | 'redo'): void {
  commitTyping(open);
  const { deck } = open.getState();
  if (!undoOrRedo(open, direction)) return;
  // It told of what is now undone.
  setStudio({ notice: null });
  const bases = ({ slides }: typeof deck) => new Set(slides.map(({ base }) => base));
  const [before, after] = [bases(deck), bases(open.getState().deck)];
  // Only a merge both brings and takes what slides were generated from.
  const wasMerge = [...before].some((base) => !after.has(base)) && [...after].some((base) => !before.has(base));
  if (wasMerge) lookAtManuscript(open);
}

export function chooseSlideSize(slideSize: SlideSize): void {
  const open = shownDeck();
  if (open) changeDeck(open, (deck) => ({ ...deck, slideSize }), { as: 'setting' });
  else setPrefs({ slideSize });
}

export async function setDeckFont(open: OpenDeck, role: FontRole, face: string): Promise<void> {
  let choice: DeckFontChoice | undefined;
  if (face) {
    await ensureFontLoaded(face);
    choice = makeDeckFontChoice(face, measureFontWidthFactor(face), systemFontEntry(face)?.serif);
  }
  changeDeck(open, (deck) => ({ ...deck, fonts: present({ ...deck.fonts, [role]: choice }) }));
}

export function watchDeckFonts(open: OpenDeck): void {
  async function check({ deck: { fonts } }: DeckState) {
    const missingFonts = await findMissingFontRoles(fonts, async (face) => isFontAvailable(face, await readFontList()));
    const now = open.getState();
    if (now.deck.fonts === fonts && !isSameValue(missingFonts, now.missingFonts)) open.setState({ missingFonts });
  }
  void check(open.getState());
  open.subscribe((now, before) => now.deck.fonts !== before.deck.fonts && void check(now));
}

export async function resetMotion(open: OpenDeck): Promise<void> {
  const m = showTexts(studio().locale === 'ko');
  const question = {
    title: m.resetDeckConfirmTitle,
    message: m.resetDeckConfirm,
    confirmLabel: m.confirm,
    cancelLabel: m.cancel,
  };
  if (!(await showConfirmDialog(question))) return;
  const { motionDefault, templateId } = prefsOf(open.getState().deck);
  editMotion(open, (motion) => resetDeckMotion(motion, motionDefault, templateMotionFamily(templateId)), { touch: [] });
}

export function launchShow(
  open: OpenDeck,
  mode: 'preview' | 'slideshow' | 'viewer',
  fromSelected = mode !== 'slideshow',
): void {
  commitTyping(open);
  const state = open.getState();
  const { playable } = viewOf(state);
  const index = fromSelected ? playable.findIndex(({ slide }) => slide.id === state.slideId) : 0;
  if (playable.length) open.setState({ show: { mode, index: Math.max(0, index) } });
}
