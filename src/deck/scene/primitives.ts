import type { Box, Fill, IconNode, LineNode, Outline, RectNode, SceneNode } from './sceneNode';

export type NodeIds = () => string;

export function nodeIdSequence(prefix: string): NodeIds {
  let count = 0;
  return () => `${prefix}:n${++count}`;
}

/** A box, or the same written short, as the layouts do. */
export type Place = Box | readonly [x: number, y: number, w: number, h: number];
export const toBox = (place: Place): Box =>
  'x' in place ? { ...place } : { x: place[0], y: place[1], w: place[2], h: place[3] };
export const squareAround = (cx: number, cy: number, side: number): Box => ({
  x: cx - side / 2,
  y: cy - side / 2,
  w: side,
  h: side,
});

export function pointOnCircle(cx: number, cy: number, radius: number, degrees: number): [x: number, y: number] {
  const angle = (degrees * Math.PI) / 180;
  return [cx + radius * Math.cos(angle), cy + radius * Math.sin(angle)];
}

export const veil = (color: string, transparency: number): Fill => ({ color, transparency });
export const stroke = (color: string, width: number, transparency?: number): Outline => ({
  color,
  width,
  transparency,
});

export type Paint = Partial<Omit<RectNode, 'id' | 'kind' | 'box' | 'fill'>> & { fill?: string | Fill };
export type LineOptions = Partial<Pick<LineNode, 'key' | 'role' | 'dash' | 'endArrow'>>;
export type IconOptions = Partial<Pick<IconNode, 'key' | 'strokeWidth' | 'collide' | 'faint'>>;

/** Collects shapes in paint order. They are decor unless they say otherwise. */
export class Drawing {
  readonly nodes: SceneNode[] = [];

  constructor(
    readonly ids: NodeIds,
    private readonly iconDefaults: IconOptions = {},
  ) {}

  add<Node extends SceneNode | undefined>(node: Node): Node {
    if (node) this.nodes.push(node);
    return node;
  }

  /** A radius without a shape rounds the corners. */
  rect(place: Place, { fill, ...paint }: Paint): RectNode {
    const shape = paint.radius === undefined ? 'rect' : 'roundRect';
    const filled = typeof fill === 'string' ? { color: fill } : fill;
    return this.add({
      id: this.ids(),
      kind: 'rect',
      box: toBox(place),
      role: 'decor',
      editable: false,
      collide: false,
      shape,
      fill: filled,
      ...paint,
    });
  }

  ellipse(place: Place, paint: Paint): RectNode {
    return this.rect(place, { shape: 'ellipse', ...paint });
  }

  circle(cx: number, cy: number, diameter: number, paint: Paint): RectNode {
    return this.ellipse(squareAround(cx, cy, diameter), paint);
  }

  arc(
    place: Place,
    [start, end, thickness]: readonly [start: number, end: number, thickness: number],
    fill: string | Fill,
  ): RectNode {
    return this.rect(place, { shape: 'blockArc', arc: { start, end, thickness }, fill });
  }

  line(
    [x1, y1, x2, y2]: readonly [x1: number, y1: number, x2: number, y2: number],
    color: string,
    width: number,
    options: LineOptions = {},
  ): LineNode {
    const box = { x: Math.min(x1, x2), y: Math.min(y1, y2), w: Math.abs(x2 - x1), h: Math.abs(y2 - y1) };
    const ends = { from: { x: x1, y: y1 }, to: { x: x2, y: y2 } };
    return this.add({
      id: this.ids(),
      kind: 'line',
      box,
      role: 'decor',
      editable: false,
      collide: false,
      ...ends,
      color,
      width,
      ...options,
    });
  }

  icon(place: Place, name: string, color: string, options: IconOptions = {}): IconNode {
    const look = { name, color, strokeWidth: 2, ...this.iconDefaults, ...options };
    return this.add({
      id: this.ids(),
      kind: 'icon',
      box: toBox(place),
      role: 'icon',
      editable: false,
      collide: true,
      ...look,
    });
  }
}
