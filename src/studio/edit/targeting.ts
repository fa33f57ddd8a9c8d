import type { Box, Point, SceneMotion, SceneNode, SlideScene } from '../../deck';
import { studioTexts } from '../../i18n';
import { collapseSpaces, pickTexts } from '../../platform';

export type KeyedNode = SceneNode & { key: string };

const isTargetable = (node: SceneNode): node is KeyedNode =>
  !!node.key && !node.key.startsWith('!!') && node.role !== 'background';

export const animatableNodes = (scene: SlideScene): KeyedNode[] => scene.nodes.filter(isTargetable);
export const triggerCandidates = (nodes: readonly KeyedNode[], key: string): KeyedNode[] =>
  nodes.filter((node) => node.key !== key);

export const hitTestNode = (scene: SlideScene, { x, y }: Point): KeyedNode | undefined =>
  animatableNodes(scene).findLast(({ box }) => x >= box.x && x <= box.x + box.w && y >= box.y && y <= box.y + box.h);

export const clientToScenePoint = (
  scene: SlideScene,
  { left, top, width, height }: DOMRect,
  { x, y }: Point,
): Point | null =>
  width > 0 && height > 0 ? { x: ((x - left) / width) * scene.width, y: ((y - top) / height) * scene.height } : null;

export const boxToPercent = ({ width, height }: SlideScene, { x, y, w, h }: Box) => ({
  left: (x / width) * 100,
  top: (y / height) * 100,
  width: (w / width) * 100,
  height: (h / height) * 100,
});

export function roleLabel({ role }: SceneNode): string {
  const { roles } = pickTexts(studioTexts);
  return role === 'background' ? roles.container : roles[role];
}

function firstWords(node: SceneNode): string {
  const text =
    node.kind === 'text'
      ? collapseSpaces(node.paragraphs.find((paragraph) => paragraph.trim()) ?? node.lines[0] ?? '')
      : '';
  return text.length > 16 ? `${text.slice(0, 16)}…` : text;
}

export const nodeLabel = (node: SceneNode): string => firstWords(node) || roleLabel(node);
export const elementListEntryLabel = (node: SceneNode): string =>
  [roleLabel(node), firstWords(node)].filter(Boolean).join(' · ');

/** Those that move come first, in their order. */
export function elementsInOrder(scene: SlideScene, plan: SceneMotion | undefined): KeyedNode[] {
  const nodes = animatableNodes(scene);
  const moving = plan?.steps.flatMap(({ nodeKey }) => nodes.find(({ key }) => key === nodeKey) ?? []) ?? [];
  return [...new Set([...moving, ...nodes])];
}
