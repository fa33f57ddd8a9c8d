import {
  attachSlideBases,
  composeDeckDrafts,
  type DeckContext,
  type DeckRecord,
  type LayoutId,
  normalizeSlideSize,
  pickDeckLayouts,
  type SlideDraft,
  type SlideSpec,
} from '../../deck';

/** Slides say how many points a sermon has only up to this number. */
export const MOST_POINTS_COUNTED = 6;

/** A slide before it has an id and a layout. */
export interface SlideSpecSeed extends SlideDraft {
  layoutHint?: LayoutId;
}

interface DeckOptions {
  idPrefix?: string;
  /** The description of a picture for each seed that shall have one. */
  backgrounds?: readonly (string | null)[];
}

/** The slides, before it is checked whether their texts fit. */
export function draftsFromSeeds(
  seeds: readonly SlideSpecSeed[],
  { idPrefix, backgrounds = [] }: DeckOptions = {},
): SlideSpec[] {
  const layouts = pickDeckLayouts(
    seeds.map((seed) => ({ ...seed, itemCount: seed.content.items.length, hint: seed.layoutHint })),
  );
  return seeds.map(
    ({ intent, sourceKind, content }, at): SlideSpec => ({
      v: 3,
      id: `${idPrefix ?? sourceKind}-${at + 1}`,
      intent,
      layout: layouts[at] ?? 'bulletsText',
      layoutLocked: false,
      content,
      sourceKind,
      included: true,
      imageId: null,
      imagePlacement: 'right',
      ...(backgrounds[at] && { aiBackgroundPrompt: backgrounds[at] }),
    }),
  );
}

export function buildDeckFromSpecs(
  seeds: readonly SlideSpecSeed[],
  context?: DeckContext,
  options?: DeckOptions,
): DeckRecord {
  const drafts = draftsFromSeeds(seeds, options);
  const checked = context && context.prefs.qaEnabled !== false ? composeDeckDrafts(drafts, context) : drafts;
  const slideSize = normalizeSlideSize(context?.slideSize ?? context?.prefs.slideSize);
  return { v: 3, edited: false, slideSize, slides: attachSlideBases(checked) };
}
