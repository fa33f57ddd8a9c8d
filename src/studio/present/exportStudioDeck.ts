import { api } from '../../api';
import { BRAND_FONT_FACES, composeDeckScenes, deckFontKinds, exportDeckPptx, withFallbackFaces } from '../../deck';
import { pptTexts } from '../../i18n';
import { pickTexts, trimmedTextOf } from '../../platform';
import { specToLegacySlide } from '../fromSermon/legacySlides';
import { commitTyping } from '../session/elementCommands';
import { whileBusy } from '../session/pictures';
import { contextOf, planMotion, prefsOf } from '../session/scenes';
import { type DeckState, type OpenDeck, setStudio, studio } from '../session/studioState';

export const deckFileName = (title: unknown): string =>
  `${[...(trimmedTextOf(title) || 'sermon').replace(/[\\/:*?"<>|]/g, '_')].slice(0, 60).join('')}.pptx`;

async function writeFile(state: DeckState) {
  const { useFallbackFonts } = studio();
  const { deck, sermon } = state;
  const prefs = prefsOf(deck);
  const { kit, logo, logoDark, backgroundImage } = prefs.brand;
  const slides = deck.slides.filter(({ included }) => included);
  const file = {
    prefs,
    fileName: deckFileName(trimmedTextOf(sermon.title) || slides[0]?.content.heading),
    emptyBlockedMessage: pickTexts(pptTexts).emptyBlocked,
    resolveImageUrl: api.resolveGeneratedImageSrc,
    logoUrl: prefs.showLogo ? logo : null,
  };
  if (prefs.engine === 'legacy')
    return (await import('./legacyPptx')).saveLegacyPptx({ ...file, slides: slides.map(specToLegacySlide) });

  // A face that this device lacks may well be on the church's computer.
  const deckFonts = withFallbackFaces(deck.fonts, () => useFallbackFonts);
  const context = { ...contextOf(state), deckFonts };
  const shown = composeDeckScenes(slides, context).map((scene, at) => ({ scene, slide: slides[at]! }));
  return exportDeckPptx({
    ...file,
    scenes: shown.map(({ scene }) => scene),
    motion: shown.map((entry, at) => planMotion(entry, shown[at - 1]?.scene, deck.motion, context)),
    fontKinds: deckFontKinds(deckFonts),
    ...(kit.enabled && {
      logoDarkUrl: prefs.showLogo ? logoDark : null,
      brandBgUrl: backgroundImage,
      fontFace: BRAND_FONT_FACES[kit.font],
      company: kit.churchName,
    }),
  });
}

export const exportStudioDeck = (open: OpenDeck): Promise<void> =>
  whileBusy(async () => {
    commitTyping(open);
    const { save, warnings } = await writeFile(open.getState());
    if (save.saved && warnings.length) setStudio({ error: [pickTexts(pptTexts).doneWithGaps, ...warnings].join(' ') });
  });
