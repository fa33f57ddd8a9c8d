/*
 * Holds the arithmetic of boxes and shapes, in two groups. One scales a finished scene to another
 * slide size by multiplying its measures; the other describes shapes as polygons or rings and
 * tells whether a point lies inside them. Drawing and hit testing share `ringOf`, and with it one
 * idea of a ring's radii. Coordinates have y pointing down, so growing angles turn clockwise.
 */
import type { SlideScene } from '../model/slideScene';
import { SLIDE_SIZES, type SlideSize } from '../model/slideSpec';
import { pointOnCircle } from '../scene/primitives';
import type { Arc, Box, Point, RectNode, SceneNode, ShapeName } from '../scene/sceneNode';

export type Vertex = [x: number, y: number];

export const boxCentre = ({ x, y, w, h }: Box): Point => ({ x: x + w / 2, y: y + h / 2 });

/**
 * Points on the edges count as inside.
 */
export const boxContains = (box: Box, x: number, y: number): boolean =>
  x >= box.x && x <= box.x + box.w && y >= box.y && y <= box.y + box.h;

/**
 * Each side is cut off at 0 by itself; otherwise two boxes apart in both directions would multiply
 * two negative lengths into a positive area.
 */
export const boxOverlapArea = (a: Box, b: Box): number =>
  Math.max(0, Math.min(a.x + a.w, b.x + b.w) - Math.max(a.x, b.x)) *
  Math.max(0, Math.min(a.y + a.h, b.y + b.h) - Math.max(a.y, b.y));

export const clampedLerp = (a: number, b: number, t: number): number => a + (b - a) * Math.max(0, Math.min(1, t));

/** The lines of a text stay as they are: nothing is measured again. */
export function scaleSceneNode(node: SceneNode, factor: number): SceneNode {
  // Lengths keep three decimals and point sizes one.
  const inches = (value: number) => Math.round(value * factor * 1000) / 1000;
  const points = (value: number) => Math.round(value * factor * 10) / 10;
  const point = ({ x, y }: Point) => ({ x: inches(x), y: inches(y) });
  const scaled = {
    ...node,
    box: { x: inches(node.box.x), y: inches(node.box.y), w: inches(node.box.w), h: inches(node.box.h) },
  };
  if (scaled.kind === 'rect') {
    // `&&=` leaves an absent or zero value alone. Nested objects are replaced rather than changed,
    // as the copy above still shares them with the original node.
    scaled.radius &&= inches(scaled.radius);
    scaled.line &&= { ...scaled.line, width: points(scaled.line.width) };
    scaled.shadow &&= { ...scaled.shadow, blur: points(scaled.shadow.blur), offset: points(scaled.shadow.offset) };
    if (scaled.glass?.kind === 'glow') scaled.glass = { kind: 'glow', soft: inches(scaled.glass.soft) };
  } else if (scaled.kind === 'text') {
    scaled.fontSize = points(scaled.fontSize);
    scaled.verse &&= { ...scaled.verse, hang: inches(scaled.verse.hang) };
    scaled.hang &&= { ...scaled.hang, w: scaled.hang.w.map(inches) };
  } else if (scaled.kind === 'line') {
    scaled.from = point(scaled.from);
    scaled.to = point(scaled.to);
    // Thin lines stop shrinking at 0.25 so that they stay visible.
    scaled.width = Math.max(0.25, points(scaled.width));
  }
  return scaled;
}

/**
 * At a scale of 1 the node array is shared with the scene passed in, not copied.
 */
export function scaleSceneToSize(scene: SlideScene, size: SlideSize): SlideScene {
  const { width, height, scale } = SLIDE_SIZES[size];
  return {
    ...scene,
    size,
    width,
    height,
    nodes: scale === 1 ? scene.nodes : scene.nodes.map((node) => scaleSceneNode(node, scale)),
  };
}

/** The corners of the shapes that have only straight sides and are no rectangle. */
// biome-ignore format: a line for each shape
export function shapePolygon(shape: ShapeName, { x, y, w, h }: Box, radius?: number): Vertex[] | undefined {
  // `tip` is how far a point reaches along the shape: a chevron 4 wide and 1 high has one of 0.5,
  // leaving its straight edges 3.5 long.
  const [right, bottom, cx, cy, tip] = [x + w, y + h, x + w / 2, y + h / 2, Math.min(w, h) / 2];
  // The cap at half the width keeps a trapezoid's upper corners from crossing; at the cap they
  // meet in one point.
  const inset = Math.min(w / 2, radius ?? tip / 2);
  switch (shape) {
    case 'chevron': return [[x, y], [right - tip, y], [right, cy], [right - tip, bottom], [x, bottom], [x + tip, cy]];
    case 'homePlate': return [[x, y], [right - tip, y], [right, cy], [right - tip, bottom], [x, bottom]];
    case 'rightArrow': return [[x, y + h / 4], [right - tip, y + h / 4], [right - tip, y], [right, cy], [right - tip, bottom], [right - tip, bottom - h / 4], [x, bottom - h / 4]];
    case 'downArrow': return [[x + w / 4, y], [right - w / 4, y], [right - w / 4, bottom - tip], [right, bottom - tip], [cx, bottom], [x, bottom - tip], [x + w / 4, bottom - tip]];
    case 'triangle': return [[cx, y], [right, bottom], [x, bottom]];
    case 'trapezoid': return [[x, bottom], [x + inset, y], [right - inset, y], [right, bottom]];
    case 'diamond': return [[cx, y], [right, cy], [cx, bottom], [x, cy]];
    default: return undefined;
  }
}

/** Clockwise, from 0 up to 360. */
export const arcSweep = (start: number, end: number): number => (((end - start) % 360) + 360) % 360;

function ringOf(box: Box, arc: Arc) {
  const side = Math.min(box.w, box.h);
  // Thickness is a share of the side, not of the radius, so from 0.5 on the hole is gone and the
  // ring becomes a sector.
  return { ...boxCentre(box), outer: side / 2, inner: Math.max(0, side / 2 - side * arc.thickness) };
}

export function blockArcPath(box: Box, arc: Arc): string {
  const { x, y, outer, inner } = ringOf(box, arc);
  // SVG needs to be told which of two possible arcs is meant. From 130 to 390 the sweep is 260, so
  // the flag is 1.
  const large = arcSweep(arc.start, arc.end) > 180 ? 1 : 0;
  const at = (radius: number, angle: number) =>
    pointOnCircle(x, y, radius, angle)
      .map((value) => value.toFixed(4))
      .join();
  // Goes clockwise along the outer edge, straight in, and back along the inner edge against the
  // clock, hence the sweep flags 1 and 0.
  return `M ${at(outer, arc.start)} A ${outer} ${outer} 0 ${large} 1 ${at(outer, arc.end)} L ${at(inner, arc.end)} A ${inner} ${inner} 0 ${large} 0 ${at(inner, arc.start)} Z`;
}

export function pointInPolygon(vertices: readonly Vertex[], x: number, y: number): boolean {
  const crossings = vertices.filter(([xi, yi], i) => {
    // `at(-1)` pairs the first corner with the last and so closes the outline.
    const [xj, yj] = vertices.at(i - 1)!;
    // Counts the edges to the right of the point. An edge counts only if its ends lie on different
    // sides of y, which skips level edges, where the division would be by 0, and counts a shared
    // corner once.
    return yi > y !== yj > y && x < ((xj - xi) * (y - yi)) / (yj - yi) + xi;
  });
  return crossings.length % 2 === 1;
}

/** Ellipses, chevrons and whatever is rotated count as their box. */
export function shapeContainsPoint({ box, shape, arc, radius, rotate }: RectNode, x: number, y: number): boolean {
  if (!boxContains(box, x, y)) return false;
  if (rotate || shape === 'chevron' || shape === 'homePlate') return true;
  if (shape === 'blockArc' && arc) {
    const ring = ringOf(box, arc);
    const distance = Math.hypot(x - ring.x, y - ring.y);
    // `atan2` gives -180 to 180, and `arcSweep` evens that out: straight above the centre is -90,
    // which is 90 past a start of 180 and so inside an arc from 180 to 360.
    const angle = (Math.atan2(y - ring.y, x - ring.x) * 180) / Math.PI;
    return (
      distance <= ring.outer && distance >= ring.inner && arcSweep(arc.start, angle) <= arcSweep(arc.start, arc.end)
    );
  }
  const vertices = shapePolygon(shape, box, radius);
  // A shape without a polygon, such as a plain rectangle, has already passed the box test and
  // contains the point.
  return !vertices || pointInPolygon(vertices, x, y);
}
