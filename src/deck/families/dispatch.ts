import type { LayoutDefinition } from '../layouts/registry';
import type { SlideContent } from '../model/slideContent';
import type { LayoutContext } from '../scene/layoutContext';
import type { SceneNode } from '../scene/sceneNode';
import type { DrawnBy } from '../scene/slideScene';
import type { StyleFamily } from '../themes/template';

export interface BuiltLayout {
  nodes: SceneNode[];
  drawnBy: DrawnBy;
}

export function buildLayoutElements(layout: LayoutDefinition, _family: StyleFamily | undefined, content: SlideContent, ctx: LayoutContext): BuiltLayout {
  // NOT_AVAILABLE_YET: the families' own builders and skins go first.
  return { nodes: layout.build(content, ctx), drawnBy: 'generic' };
}
