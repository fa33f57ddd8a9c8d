import {
  buildDeckMotionPlan,
  composeDeckScenes,
  DARK_LOGO_IMAGE_ID,
  type DeckBuildOptions,
  type DeckRecord,
  LOGO_IMAGE_ID,
} from '../../src/deck';
import { deckContextOf, type Look, PLAIN_LOOK, pictureUrl } from './look';

/** A deck as the players and the exporter take it. */
export function stagedDeck({ slides, slideSize, motion, fonts }: DeckRecord, choices: Partial<Look> = {}) {
  const look: Look = { ...PLAIN_LOOK, logo: 'top-right', ...choices };
  const context = { ...deckContextOf(look), slideSize, deckFonts: fonts };
  const scenes = composeDeckScenes(slides, context);
  return {
    scenes,
    motion: buildDeckMotionPlan(scenes, slides, motion, context.theme.style.family),
    resolveImageUrl: (id: string) => pictureUrl(look, id),
    logoUrl: pictureUrl(look, LOGO_IMAGE_ID),
    logoDarkUrl: pictureUrl(look, DARK_LOGO_IMAGE_ID),
    company: context.prefs.footerText,
    prefs: { includeNotes: true },
    emptyBlockedMessage: 'The deck has no slides.',
  } satisfies DeckBuildOptions;
}
