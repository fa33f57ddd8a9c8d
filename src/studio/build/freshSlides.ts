import { attachSlideBases, convertLegacySlide, type DeckContext, type SlideSpec } from '../../deck';
import type { LooseSermon } from '../../sermon';
import type { StudioPrefs } from '../studioPrefs';
import { buildLegacySlides } from './legacySlides';
import { buildRuleBasedDeck } from './ruleBasedSlides';
import { builderInputOf } from './sermonParts';

export function buildFreshSlides(sermon: LooseSermon, prefs: StudioPrefs, context: DeckContext): SlideSpec[] {
  const input = builderInputOf(sermon, prefs.include);
  if (prefs.engine === 'scene') return buildRuleBasedDeck(input, context).slides;
  return attachSlideBases(buildLegacySlides(input).flatMap((slide, at) => convertLegacySlide(slide, at) ?? []));
}

/** All that the builders read of a sermon. */
export function builderInputKey(sermon: LooseSermon, prefs: StudioPrefs): string {
  const { title, sermon_date, sermon_type, sermonType, topic, introduction, body, conclusion } = sermon;
  const { sections } = builderInputOf(sermon, prefs.include);
  return JSON.stringify([title, sermon_date, sermon_type, sermonType, topic, introduction, body, conclusion, sections]);
}
