import type { SlideScene } from '../model/slideScene';
import { colorChannels, compositeColor, contrastRatio, mixHex, opacityFromTransparency, WHITE } from '../scene/colors';
import type { Fill, RectNode, SceneNode } from '../scene/sceneNode';
import { SLIDE_HEIGHT } from '../scene/tokens';
import { boxCentre, boxContains, boxOverlapArea, clampedLerp, shapeContainsPoint } from './geometry';

export type Backdrop = Pick<SlideScene, 'background' | 'nodes' | 'texture'> & { height?: number };

const under = (fill: Fill, color: string): string =>
  compositeColor(fill.color, color, opacityFromTransparency(fill.transparency));

/** Of many colours, the darkest, the lightest and the middling ones: the worst contrast is among them. */
export function limitColorSet(colors: readonly string[]): string[] {
  const distinct = [...new Set(colors)];
  if (distinct.length <= 48) return distinct;
  const lightness = (color: string) => {
    const [red, green, blue] = colorChannels(color);
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  };
  const ranked = distinct.toSorted((a, b) => lightness(a) - lightness(b));
  const median = lightness(ranked[Math.floor(ranked.length / 2)]!);
  const middling = ranked.toSorted((a, b) => Math.abs(lightness(a) - median) - Math.abs(lightness(b) - median));
  return [...new Set([...ranked.slice(0, 24), ...ranked.slice(-24), ...middling.slice(0, 16)])];
}

/** Whatever lies under any part of a glass card may shine through it. */
function throughGlass(colors: string[], card: RectNode, earlier: SceneNode[], node: SceneNode): string[] {
  const { fill, glass, box } = card;
  if (!fill || glass?.kind !== 'card' || !boxOverlapArea(box, node.box)) return colors;
  const fillsBelow = earlier.flatMap((other) =>
    other.kind === 'rect' && other.fill && boxOverlapArea(other.box, box) ? other.fill : [],
  );
  const below = [...colors, ...fillsBelow.flatMap((other) => colors.map((color) => under(other, color)))];
  const inSheen = glass.sheenAlpha > 0 && node.box.y < box.y + 0.4 * box.h;
  const panes = inSheen ? [fill, { ...fill, color: mixHex(fill.color, glass.sheenColor, glass.sheenAlpha) }] : [fill];
  const seen = panes.flatMap((pane) => below.map((color) => under(pane, color)));
  const isWithin =
    boxContains(box, node.box.x + 1e-6, node.box.y + 1e-6) &&
    boxContains(box, node.box.x + node.box.w - 1e-6, node.box.y + node.box.h - 1e-6);
  return limitColorSet(isWithin ? seen : [...colors, ...seen]);
}

function colorsBehind(
  scene: Backdrop,
  index: number,
  node: SceneNode,
  seesThroughGlass: boolean,
): string[] | undefined {
  const { x, y } = boxCentre(node.box);
  let colors = [scene.background];
  let barePhoto = false;
  for (let at = 0; at < index; at++) {
    const layer = scene.nodes[at]!;
    if (layer.kind === 'image' && layer.role === 'background') {
      // The worst that a photo can be under a dark veil.
      colors = [WHITE];
      barePhoto = true;
    } else if (layer.kind === 'image' && layer.scrim) {
      const { color: veil, a0, a1 } = layer.scrim;
      colors = colors.map((color) =>
        compositeColor(veil, color, clampedLerp(a0, a1, y / (scene.height ?? SLIDE_HEIGHT))),
      );
      barePhoto = false;
    } else if (layer.kind === 'rect' && layer.fill) {
      const { fill } = layer;
      if (seesThroughGlass && layer.glass?.kind === 'card')
        colors = throughGlass(colors, layer, scene.nodes.slice(0, at), node);
      else if (shapeContainsPoint(layer, x, y)) colors = limitColorSet(colors.map((color) => under(fill, color)));
    }
  }
  return barePhoto ? undefined : colors;
}

/** The colour behind the centre of the element at this index; none on a photo without a veil. */
export const backgroundColorBehind = (scene: Backdrop, index: number, node: SceneNode): string | undefined =>
  colorsBehind(scene, index, node, false)?.[0];

/** The same where glass cards let several colours through. */
export const backdropColorsBehind = (scene: Backdrop, index: number, node: SceneNode): string[] | undefined =>
  colorsBehind(scene, index, node, true);

/** All that an element's ink must stand out from, the darkest fleck of the paper included. */
export function groundsBehind(scene: Backdrop, index: number, node: SceneNode): string[] {
  const colors = backdropColorsBehind(scene, index, node) ?? [];
  return scene.texture && colors.includes(scene.background) ? [...colors, scene.texture.worst] : colors;
}

export const worstContrast = (ink: string, grounds: readonly string[]): number =>
  Math.min(...grounds.map((ground) => contrastRatio(ink, ground)));
