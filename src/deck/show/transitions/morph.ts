// Elements whose key begins with "!!" glide from their place on one slide to their place on the next.

import type { SlideScene } from '../../model/slideScene';
import { EASE_STANDARD } from '../../motion/play/keyframes';
import { keyedElement } from '../../motion/play/stepAnimations';
import { findSceneNode } from '../../motion/sceneMotion';
import type { Box, SceneNode } from '../../scene/sceneNode';

export interface MorphPair {
  key: string;
  from: Box;
  to: Box;
  /** In place and colour. */
  same: boolean;
}

const colorOf = (node: SceneNode) =>
  node.kind === 'rect' ? (node.fill ?? node.line)?.color : node.kind === 'image' ? undefined : node.color;

export const matchMorphPairs = (outgoing: SlideScene, incoming: SlideScene): MorphPair[] =>
  incoming.nodes.flatMap((node) => {
    const { key, box: to } = node;
    const before = key?.startsWith('!!') && findSceneNode(incoming, key) === node && findSceneNode(outgoing, key);
    if (!key || !before || before.kind !== node.kind) return [];
    const stays = (['x', 'y', 'w', 'h'] as const).every((side) => Math.abs(before.box[side] - to[side]) < 0.001);
    return { key, from: before.box, to, same: stays && colorOf(before) === colorOf(node) };
  });

/** What makes an element that stands in one box fill another, about the corner of its box. */
function movedOnto(own: Box, other: Box): Keyframe {
  const factor = (side: 'w' | 'h') => Math.max(0.001, other[side]) / Math.max(0.001, own[side]);
  const origin = { transformBox: 'view-box', transformOrigin: `${own.x}px ${own.y}px` };
  return {
    ...origin,
    translate: `${other.x - own.x}px ${other.y - own.y}px`,
    scale: `${factor('w')} ${factor('h')}`,
    opacity: Number(own === other),
  };
}

export const animateMorphPairs = (
  outgoing: Element,
  incoming: Element,
  pairs: readonly MorphPair[],
  durMs: number,
): Animation[] =>
  pairs.flatMap(({ key, from, to, same }) => {
    const timing = { duration: durMs, easing: EASE_STANDARD, fill: 'both' } as const;
    const glide = (layer: Element, own: Box) =>
      keyedElement(layer, key)?.animate([movedOnto(own, from), movedOnto(own, to)], timing) ?? [];
    return same ? [] : [glide(outgoing, from), glide(incoming, to)].flat();
  });
