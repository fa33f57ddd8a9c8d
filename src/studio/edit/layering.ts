import { clamp, nodeAnchor, type SceneNode, type SlideSpec } from '../../deck';
import { setElementStyle } from './elementStyles';
import type { KeyedNode } from './targeting';

export const ARRANGE_OPS = [
  { op: 'front', label: 'arrangeFront', keys: 'Ctrl+Shift+]' },
  { op: 'forward', label: 'arrangeForward', keys: 'Ctrl+]' },
  { op: 'backward', label: 'arrangeBackward', keys: 'Ctrl+[' },
  { op: 'back', label: 'arrangeBack', keys: 'Ctrl+Shift+[' },
] as const;
export type ArrangeOp = (typeof ARRANGE_OPS)[number]['op'];

const STEPS: Record<ArrangeOp, number> = { front: Infinity, forward: 1, backward: -1, back: -Infinity };

export const isLayerableElement = (node: SceneNode): node is KeyedNode =>
  !!node.key && node.role !== 'background' && node.role !== 'chrome';

/** From back to front; null when nothing would move. */
function layersAfter(nodes: readonly SceneNode[], key: string, op: ArrangeOp): KeyedNode[] | null {
  const layers = nodes.filter(isLayerableElement);
  const from = layers.findIndex((node) => node.key === key);
  const to = clamp(from + STEPS[op], 0, layers.length - 1);
  return from < 0 || from === to ? null : layers.toSpliced(from, 1).toSpliced(to, 0, layers[from]!);
}

export const canArrange = (nodes: readonly SceneNode[], key: string, op: ArrangeOp): boolean =>
  !!layersAfter(nodes, key, op);

export const arrangeSlideElement = (
  slide: SlideSpec,
  nodes: readonly SceneNode[],
  key: string,
  op: ArrangeOp,
): SlideSpec =>
  (layersAfter(nodes, key, op) ?? []).reduce(
    (changed, node, z) => setElementStyle(changed, node.key, { z }, nodeAnchor(node)),
    slide,
  );
