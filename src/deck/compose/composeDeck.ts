import type { SlideScene } from '../model/slideScene';
import { normalizeSlideSize, type SlideSpec } from '../model/slideSpec';
import { isMeasureFontLoaded } from '../text/measureFont';
import { type ComposeOptions, composeSlideScene, slideLocaleOf } from './composeSlide';
import type { DeckContext } from './deckContext';
import { applyElementStyles } from './elementStyles';
import { scaleSceneToSize } from './geometry';
import { checkSceneLayout, countHardWarnings } from './layoutChecks';

/** One slide in the deck's size, with all its warnings. */
export function composeCheckedScene(
  spec: SlideSpec,
  slideIndex: number,
  deck: DeckContext,
  options?: ComposeOptions,
): SlideScene {
  const size = normalizeSlideSize(deck.slideSize ?? deck.prefs.slideSize);
  // After scaling, so that a size in points which the user sets is the size on the slide.
  const scene = applyElementStyles(
    scaleSceneToSize(composeSlideScene(spec, slideIndex, deck, options), size),
    spec.styles,
    deck,
  );
  return deck.prefs.qaEnabled === false ? scene : { ...scene, warnings: checkSceneLayout(scene, deck.theme) };
}

function normalOrCompact(spec: SlideSpec, slideIndex: number, deck: DeckContext): SlideScene {
  const scene = composeCheckedScene(spec, slideIndex, deck);
  const faults = countHardWarnings(scene.warnings);
  if (!faults || spec.qa?.compact || deck.prefs.qaEnabled === false) return scene;
  const compact = composeCheckedScene(spec, slideIndex, deck, { compact: true });
  return countHardWarnings(compact.warnings) < faults ? compact : scene;
}

const composed = new WeakMap<DeckContext, WeakMap<SlideSpec, { circumstances: string; scene: SlideScene }>>();

/** Cheap enough for every keystroke: the same slide object at the same place in the same context gives the same scene object. */
export function composeDeckScenes(specs: readonly SlideSpec[], deck: DeckContext): SlideScene[] {
  const known = composed.get(deck) ?? new WeakMap();
  composed.set(deck, known);
  // These two can change while the context stays the same.
  const surroundings = `${slideLocaleOf(deck)} ${isMeasureFontLoaded()}`;
  return specs.map((spec, index) => {
    const circumstances = `${index} ${surroundings}`;
    if (known.get(spec)?.circumstances !== circumstances)
      known.set(spec, { circumstances, scene: normalOrCompact(spec, index, deck) });
    return known.get(spec)!.scene;
  });
}
