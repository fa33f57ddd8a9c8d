import type { LayoutContext } from '../layouts/layoutContext';
import type { LayoutDefinition } from '../layouts/registry';
import type { SlideContent } from '../model/slideContent';
import type { DrawnBy } from '../model/slideScene';
import type { SceneNode } from '../scene/sceneNode';
import type { StyleFamily } from '../themes/template';
import { EDITORIAL } from './editorial';
import { FAMILY_FRAME, type Family, type FamilyBuilder, Frame, type FrameOptions } from './frame';
import { JOURNEY } from './journey';
import { MAGAZINE } from './magazine';
import { MINIMAL } from './minimal';
import { PASTEL } from './pastel';
import { POSTER } from './poster';
import { applyFamilySkin } from './skins';
import { tunedBuilderFor } from './tuned';
import { TYPESET } from './typeset';

export const FAMILIES: Record<StyleFamily, Family> = {
  editorial: EDITORIAL,
  minimal: MINIMAL,
  pastel: PASTEL,
  poster: POSTER,
  typeset: TYPESET,
  journey: JOURNEY,
  magazine: MAGAZINE,
};

export interface BuiltLayout {
  nodes: SceneNode[];
  drawnBy: DrawnBy;
}

/** The slide in the first way that draws it well. Only the generic layout, the last way, may throw. */
export function buildLayoutElements(layout: LayoutDefinition, styleFamily: StyleFamily | undefined, content: SlideContent, ctx: LayoutContext): BuiltLayout {
  const family = styleFamily && FAMILIES[styleFamily];
  const inFrame = (options: FrameOptions, draw: FamilyBuilder | undefined) => {
    if (!draw || !options.suits(ctx)) return undefined;
    const frame = new Frame(ctx, options);
    return frame.attempt(() => draw(frame, content)) ? frame.nodes : undefined;
  };
  const ways: [DrawnBy, () => SceneNode[] | undefined][] = [
    ['tuned', () => inFrame(FAMILY_FRAME, tunedBuilderFor(layout.id, ctx))],
    ['family', () => family && inFrame(family.frame, family.builders[layout.id])],
    ['skin', () => family && applyFamilySkin(family.skin, layout, content, ctx)],
  ];
  for (const [drawnBy, build] of ways) {
    try {
      const nodes = build();
      if (nodes?.length) return { nodes, drawnBy };
    } catch (error) {
      // Unlike a decline this is a fault, which would hide for ever behind the generic slide.
      console.error(`[slides] The ${drawnBy} way to draw ${layout.id} failed.`, error);
    }
  }
  return { nodes: layout.build(content, ctx), drawnBy: 'generic' };
}
