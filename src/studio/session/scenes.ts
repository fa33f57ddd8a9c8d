// What follows from a deck. Each result keeps its identity while its inputs do, so unchanged slides aren't drawn again.
import { api } from '../../api';
import {
  BRAND_BACKGROUND_IMAGE_ID,
  buildDeckMotionPlan,
  composeDeckScenes,
  DARK_LOGO_IMAGE_ID,
  type DeckContext,
  type DeckFonts,
  effectiveDeckMotion,
  LOGO_IMAGE_ID,
  type ResolveImageUrl,
  readImageSize,
  type SceneMotion,
  type SlideScene,
  type SlideSize,
  type SlideSpec,
  unlessEmpty,
  withFallbackFaces,
} from '../../deck';
import { bytesFromBase64, type Fields, madeOnceFor, visitWithPauses } from '../../platform';
import { sermonLanguage } from '../../sermon';
import { type DeckBrand, resolvedBrandKit } from '../create/brandStore';
import { createDeckContext } from '../deckContext';
import { animatableNodes } from '../edit/targeting';
import type { DeckSettings, StudioPrefs } from '../studioPrefs';
import { type Deck, type DeckState, studio } from './studioState';

/**
 * Width by height: 1600 by 400 pixels give 4. A picture whose size can't be read counts as square.
 */
const ratioOf = madeOnceFor((dataUrl: string): number => {
  const size = readImageSize(bytesFromBase64(dataUrl.slice(dataUrl.indexOf(',') + 1)));
  return size ? size.width / size.height : 1;
});

const sharedContext = madeOnceFor(
  (prefs: StudioPrefs, locale: string, slideSize: SlideSize): DeckContext => ({
    ...createDeckContext(prefs, !!prefs.brand.logo, resolvedBrandKit(prefs.brand)),
    ...(prefs.brand.logo && { logoRatio: ratioOf(prefs.brand.logo), logoInk: prefs.brand.logoInk }),
    locale,
    slideSize,
  }),
);

/** Finds the pictures of a deck with this brand. */
export const pictureFinder = madeOnceFor(({ logo, logoDark, backgroundImage }: DeckBrand): ResolveImageUrl => {
  const own = new Map([
    [LOGO_IMAGE_ID, logo],
    [DARK_LOGO_IMAGE_ID, logoDark],
    [BRAND_BACKGROUND_IMAGE_ID, backgroundImage],
  ]);
  // `has` decides, not the value: a brand without a logo answers with its empty value instead of
  // asking the api for a picture with the logo's id.
  return (id) => (own.has(id) ? own.get(id) : api.generatedImageUrl(id) || api.resolveGeneratedImageSrc(id));
});

/** Never measures with a face that this device lacks. */
const withFonts = madeOnceFor(
  (context: DeckContext, fonts: DeckFonts, missing: DeckState['missingFonts']): DeckContext =>
    unlessEmpty(fonts) ? { ...context, deckFonts: withFallbackFaces(fonts, (role) => !!missing[role]) } : context,
);

/**
 * The deck's settings are spread last, so they win; what a deck doesn't set follows the studio's
 * preferences.
 */
const withSettings = madeOnceFor(
  (prefs: StudioPrefs, settings: DeckSettings): StudioPrefs => ({ ...prefs, ...settings }),
);

/** The preferences as this deck has them. */
export const prefsOf = ({ settings }: Pick<Deck, 'settings'>): StudioPrefs => withSettings(studio().prefs, settings);

const languageOf = madeOnceFor(sermonLanguage);

/**
 * Needs no slides, so a new deck can have its context before its slides are made.
 */
export const contextFor = (deck: Pick<Deck, 'settings' | 'slideSize'>, sermon: Fields): DeckContext =>
  sharedContext(prefsOf(deck), languageOf(sermon), deck.slideSize);

export const contextOf = ({ deck, sermon, missingFonts }: DeckState): DeckContext =>
  withFonts(contextFor(deck, sermon), deck.fonts, missingFonts);

/** Before a deck is shown: all its scenes at once would hold up the page. */
export function composeWithPauses(state: DeckState, signal: AbortSignal): Promise<void> {
  const { slides } = state.deck;
  const context = contextOf(state);
  // Three slides take three visits, which compose the first one, the first two and then all three.
  // The context is taken once, so each visit works with the same one.
  return visitWithPauses([...slides.keys()], (at) => composeDeckScenes(slides.slice(0, at + 1), context), signal);
}

export interface ShownSlide {
  slide: SlideSpec;
  scene: SlideScene;
  /** An excluded slide has none. */
  plan?: SceneMotion;
}

const STILL: SceneMotion = { transition: null, steps: [] };

/** A slide's transition also depends on the slide before it. */
export function planMotion(
  shown: ShownSlide,
  previous: SlideScene | undefined,
  motion: Deck['motion'],
  { theme }: DeckContext,
): SceneMotion {
  // Two scenes are enough, because just the last plan is used. The slide before it is there for
  // the transition, and the first slide of a show has none.
  const scenes = previous ? [previous, shown.scene] : [shown.scene];
  // The plan is made inside a getter, so an error would otherwise reach whatever reads `plan`
  // while the slide is being shown.
  try {
    return buildDeckMotionPlan(
      scenes,
      scenes.map(() => shown.slide),
      motion,
      theme.style.family,
      studio().prefs,
    ).at(-1)!;
  } catch (error) {
    console.warn('[pptStudio] A slide is shown without motion.', error);
    return STILL;
  }
}

/**
 * Held weakly by scene, so a planner can go when its scene is no longer used.
 */
const planners = new WeakMap<SlideScene, (previous: SlideScene | undefined, motion: Deck['motion']) => SceneMotion>();

function keptPlan(
  shown: ShownSlide,
  previous: ShownSlide | undefined,
  motion: Deck['motion'],
  context: DeckContext,
): SceneMotion {
  // A kept planner holds the slide and the context of the first call for its scene, and later ones
  // are ignored. This relies on a changed slide or context bringing a new scene object; only the
  // previous scene and the motion are compared anew.
  const planner =
    planners.get(shown.scene) ??
    madeOnceFor((before: SlideScene | undefined, record: Deck['motion']) => planMotion(shown, before, record, context));
  planners.set(shown.scene, planner);
  return planner(previous?.scene, motion);
}

const compose = madeOnceFor((deck: Deck, context: DeckContext) => {
  const scenes = composeDeckScenes(deck.slides, context);
  const shown = deck.slides.map((slide, at): ShownSlide => ({ slide, scene: scenes[at]! }));
  // Excluded slides are left out before neighbours are paired. If B is excluded from A, B, C, the
  // transition of C is planned from A.
  const playable = shown.filter(({ slide }) => slide.included);
  // Each plan is made when it is asked for: the first slide of a long deck doesn't wait for the others'.
  const planned = playable.map((entry, at) =>
    Object.defineProperty(entry, 'plan', {
      enumerable: true,
      get: () => keptPlan(entry, playable[at - 1], deck.motion, context),
    }),
  ) as (ShownSlide & { plan: SceneMotion })[];
  // `shown` and `playable` share their entries: the getter is defined on the entry itself, so an
  // included slide has its `plan` in both lists.
  return { context, scenes, motion: effectiveDeckMotion(deck, studio().prefs), shown, playable: planned };
});

/**
 * Selecting or typing changes the state but neither the deck nor the context, so the same view
 * comes back.
 */
export const viewOf = (state: DeckState) => compose(state.deck, contextOf(state));
export type DeckView = ReturnType<typeof viewOf>;

/** The slide on the stage, with its selected element. */
export function selectionOf(state: DeckState) {
  const { shown } = viewOf(state);
  const index = shown.findIndex(({ slide }) => slide.id === state.slideId);
  // For an unknown id the index is -1, and the whole selection is undefined. Spreading `current`
  // below reads its `plan` getter, so the motion of this one slide is planned here.
  const current = shown[index];
  return (
    current && { ...current, index, node: animatableNodes(current.scene).find(({ key }) => key === state.elementKey) }
  );
}
export type Selection = NonNullable<ReturnType<typeof selectionOf>>;

/**
 * Words to look for in a trial composition. None may be part of another, or one field would seem
 * shown because of another's text.
 */
const PROBE = { subheading: '하박국과', reference: '스바냐 3:17', label: '느헤미야', text: '오바댜', icon: 'anchor' };

/** Which fields this slide's layout shows at all. */
export function shownFields(state: DeckState, { slide, index }: Selection) {
  const { subheading, reference, label, text, icon } = PROBE;
  // Items are replaced, not added: a slide without items gets no label and no icon to find.
  const items = slide.content.items.map((item) => ({ ...item, label, text, icon }));
  const content = { ...slide.content, subheading, reference, items };
  const { nodes } = composeAt(state, index, { ...slide, content });
  const words = nodes.flatMap((node) => (node.kind === 'text' ? node.paragraphs : [])).join(' ');
  // Blanks are dropped on both sides, because the layout may break a probe across paragraphs: "스바냐
  // 3:17" is compared as "스바냐3:17".
  const shows = (probe: string) => words.replace(/\s/g, '').includes(probe.replace(/\s/g, ''));
  return {
    subheading: shows(subheading),
    reference: shows(reference),
    label: shows(label),
    icon: nodes.some((node) => node.kind === 'icon' && node.name === icon),
  };
}

/** One slide as it would look at a place of the deck. */
export function composeAt(state: DeckState, index: number, slide: SlideSpec): SlideScene {
  // For index 2 the list is slides 0 and 1 and then the given one, whose scene is picked. The
  // index may be at most the number of slides; beyond that there would be no scene at it.
  return composeDeckScenes([...state.deck.slides.slice(0, index), slide], contextOf(state))[index]!;
}
