import type { SceneNode } from '../scene/sceneNode';
import type { LayoutWarning, SlideSize, SlideTransition } from './slideSpec';

export type TextureStrength = 'soft' | 'medium';
export type DrawnBy = 'tuned' | 'family' | 'skin' | 'generic';

/** A symbol travels with spread copies of a scene and stays out of its JSON. */
export const ANIMATABLE = Symbol('animatable');

/** One composed slide, ready to be drawn, shown or exported. Scenes are shared: copy one to change it. */
export interface SlideScene {
  slideId: string;
  size: SlideSize;
  width: number;
  height: number;
  background: string;
  /** In paint order. */
  nodes: SceneNode[];
  notes: string;
  warnings: LayoutWarning[];
  transition?: SlideTransition;
  /** `worst` is the darkest shade of the paper. */
  texture?: { kind: 'hanji'; strength: TextureStrength; worst: string };
  /** The keys in build order, where the user's styles changed the stacking. */
  zBase?: string[];
  /** The slide's heading, which names it to a screen reader. */
  title?: string;
  drawnBy?: DrawnBy;
  [ANIMATABLE]?: boolean;
}

/** Whether the slide qualifies for automatic entrance animations. */
export const isAnimatable = (scene: SlideScene): boolean => scene[ANIMATABLE] === true;
