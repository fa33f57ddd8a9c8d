import { ownEntry } from '../../model/fields';

export interface LayerEffect {
  /** For the layer's size in pixels. */
  build(w: number, h: number): Keyframe[];
  easing: string;
  /** The part of the duration that it fills. */
  span?: [from: number, to: number];
  /** Held on the layer while the transition runs. */
  style?: Record<string, string>;
}

/** A clipped copy of the outgoing slide, which moves in its place. */
export interface TransitionFacet {
  clip: string;
  fx: LayerEffect;
}

// biome-ignore format: reads as a list
export type GlKind =
  | 'fallOver' | 'drape' | 'curtains' | 'wind' | 'prestige' | 'fracture' | 'crush' | 'peel' | 'curlSingle' | 'curlDouble'
  | 'airplane' | 'origami' | 'vortex' | 'ripple' | 'glitter' | 'honeycomb' | 'shredRects' | 'shredStrips';

export interface GlTransitionSpec {
  kind: GlKind;
  dir: string;
  invX: boolean;
  shape: string;
}

/** What the two slides do while one replaces the other. */
export interface TransitionPlan {
  durMs: number;
  outgoing?: LayerEffect;
  incoming?: LayerEffect;
  incomingOnTop: boolean;
  facets?: TransitionFacet[];
  morph?: boolean;
  /** Drawn by the graphics card where that works; else `incoming` plays. */
  gl?: GlTransitionSpec;
}
export type LayerMoves = Partial<TransitionPlan>;

export interface TransitionHandle {
  /** It has played to its end, and stands there. */
  finished: Promise<void>;
  /** Ends it at once and leaves both layers as they were before. Always call it. */
  finish(): void;
}

/** "lu" is left and up. Anything but such letters is left. */
export function directionOf(letters = ''): { x: number; y: number } {
  const known = /^[lrud]+$/.test(letters) ? [...letters] : ['l'];
  const along = (signs: Record<string, number>) => known.map((letter) => ownEntry(signs, letter)).find(Boolean) ?? 0;
  return { x: along({ l: -1, r: 1 }), y: along({ u: -1, d: 1 }) };
}
