import '../../src/sermon/feature';
import { api } from '../../src/api';
import * as deck from '../../src/deck';
import { createDeckContext } from '../../src/studio/deckContext';
import { buildRuleBasedDeck } from '../../src/studio/fromSermon/ruleBasedSlides';
import { builderInputOf } from '../../src/studio/fromSermon/sermonParts';
import { DEFAULT_STUDIO_PREFS } from '../../src/studio/studioPrefs';

export const studioPage = { api, deck, buildRuleBasedDeck, builderInputOf, createDeckContext, DEFAULT_STUDIO_PREFS };

declare global {
  interface Window {
    studioPage: typeof studioPage;
  }
}
window.studioPage = studioPage;
