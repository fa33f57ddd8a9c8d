/*
 * Draws background pictures for slides that carry a description but have no picture yet. Once
 * consent is given, the slides are handled one after another, and the outcome of each decides
 * whether the next is tried. A picture is taken from the library if the same description was drawn
 * before; otherwise it is generated, shrunk, stored and remembered under its digest. It is then
 * put into the deck as that stands by then, not as it stood at the start.
 */
import { sha256 } from 'hash-wasm';
import { api, generateSlideImageWithVellicord } from '../../api';
import { describePlanError } from '../../deck';
import { isPlainObject, jsonReader, pickLocaleText, storedValue } from '../../platform';
import { typingEnds } from '../session/elementCommands';
import { changeDeck, editSlide, withSlide } from '../session/openDeck';
import { reloadLibrary } from '../session/pictures';
import { type OpenDeck, studio } from '../session/studioState';
import { aiOf, pendingBackgrounds, useAiAccount } from './aiState';
import { hasConsent } from './consent';
import { withTemplateImageStyle } from './imageStyles';
import { shrinkImageDataUrl } from './shrinkImage';

/** The picture that was made for a description, by its digest. */
const imageCache = storedValue<Record<string, unknown>>({
  key: 'halvenmoor.pptStudio.imageCache.v1',
  read: jsonReader((value) => (isPlainObject(value) ? value : undefined)),
  write: JSON.stringify,
  fallback: {},
});

async function pictureFor(prompt: string, sermonId: string, signal: AbortSignal): Promise<string> {
  const key = await sha256(`${prompt}|16:9`);
  // A remembered id counts only while the library still holds that picture. After a deletion it is
  // drawn anew.
  const known = studio().library.find(({ id }) => id === imageCache.get()[key]);
  if (known) return known.id;
  const { dataUrl } = await generateSlideImageWithVellicord(prompt, { signal });
  const imageBase64 = await shrinkImageDataUrl(dataUrl);
  const { data } = await api.saveGeneratedImage({
    prompt,
    imageBase64,
    source: `ppt-slide:${key.slice(0, 16)}`,
    sermonId,
  });
  if (!data.id) throw new Error('The picture was not stored.');
  // The cache is read again here, because other entries may have been added during the awaits
  // above.
  imageCache.set({ ...imageCache.get(), [key]: String(data.id) });
  await reloadLibrary();
  return String(data.id);
}

/** False when no further picture should be asked for. */
async function generateBackground(open: OpenDeck, id: string, signal: AbortSignal): Promise<boolean> {
  const ai = aiOf(open);
  const setError = (text?: string) =>
    ai.setState(({ imageErrors }) => ({ imageErrors: { ...imageErrors, [id]: text } }));
  const slide = open.getState().deck.slides.find((each) => each.id === id);
  const wanted = slide?.aiBackgroundPrompt;
  // Nothing to draw is no failure, so the run goes on to the next slide.
  if (!wanted || slide.imageId) return true;
  ai.setState({ drawing: id });
  setError();
  try {
    const imageId = await pictureFor(
      withTemplateImageStyle(wanted, open.getState().deck.settings.templateId),
      open.id,
      signal,
    );
    if (open.getState().slideId === id) await typingEnds(open);
    // Drawing takes a while: a slide that got a picture or another description in the meantime is
    // left as it is.
    editSlide(open, id, (now) =>
      now.imageId || now.aiBackgroundPrompt !== wanted ? now : { ...now, imageId, imagePlacement: 'background' },
    );
    return true;
  } catch (error) {
    const { reason, message, messageEn } = describePlanError(error, signal, 'image');
    const isUnavailable = reason === 'unavailable' || reason === 'unsupported';
    if (reason === 'cancelled') return false;
    setError(pickLocaleText(message, messageEn));
    // Without its description the slide counts as done in later runs, so a rejected one isn't sent
    // again.
    if (reason === 'rejected')
      changeDeck(open, (deck) => withSlide(deck, id, ({ aiBackgroundPrompt: _, ...rest }) => rest), { as: 'setting' });
    if (isUnavailable) useAiAccount.setState({ imageUnavailable: true });
    // After a rejection or an unlisted error the next slide still gets its try. Trouble with the
    // service, the login or the connection would meet the others too.
    return !isUnavailable && reason !== 'auth' && reason !== 'offline';
  }
}

/** For one slide, or for all that wait for theirs. */
export async function generateBackgrounds(open: OpenDeck, signal: AbortSignal, slideId?: string): Promise<void> {
  if (!(await hasConsent(signal))) return;
  const ids = slideId ? [slideId] : pendingBackgrounds(open.getState().deck.slides).map(({ id }) => id);
  for (const id of ids) if (signal.aborted || !(await generateBackground(open, id, signal))) return;
}
