import { Drawing, type NodeIds, pointOnCircle } from '../../scene/primitives';
import type { Box, Fill } from '../../scene/sceneNode';
import { type DeckTheme, pointColors, type ThemeColors } from '../../themes/deckTheme';
import type { PointColors } from '../../themes/palettes';

export interface SymbolPlace {
  box: Box;
  onDeep: boolean;
  theme: DeckTheme;
  /** Large on a cover, small in the corner of a divider. */
  variant: 'cover' | 'emblem';
}

type Sides = readonly [x: number, y: number, w: number, h: number];

/** What an ornament is drawn on: its box, the colours that read on its ground, and a few figures. */
export class SymbolCanvas extends Drawing {
  /** The box, its smaller side `a` and its centre. */
  readonly box: Box & { a: number; cx: number; cy: number };
  readonly c: ThemeColors;
  readonly accent: string;
  readonly ground: string;
  readonly quiet: string;
  readonly small: boolean;

  constructor(
    ids: NodeIds,
    readonly place: SymbolPlace,
  ) {
    super(ids, { collide: false });
    const { box, theme, onDeep } = place;
    const c = theme.colors;
    this.box = { ...box, a: Math.min(box.w, box.h), cx: box.x + box.w / 2, cy: box.y + box.h / 2 };
    this.c = c;
    this.accent = onDeep ? c.deepAccent : c.primary;
    this.ground = onDeep ? c.deep : c.background;
    this.quiet = onDeep ? c.onDeepMuted : c.border;
    this.small = place.variant === 'emblem';
  }

  point(index: number): PointColors {
    return pointColors(this.c, index);
  }

  /** The point at these shares of the box's width and height. */
  at(across: number, down: number): [x: number, y: number] {
    return [this.box.x + across * this.box.w, this.box.y + down * this.box.h];
  }

  ray([cx, cy]: readonly [number, number], angle: number, [from, to]: readonly [number, number], color: string, width: number): void {
    this.line([...pointOnCircle(cx, cy, from, angle), ...pointOnCircle(cx, cy, to, angle)], color, width);
  }

  arched([x, y, w, h]: Sides, fill: string): void {
    this.ellipse([x, y, w, w], { fill });
    this.rect([x, y + w / 2, w, h - w / 2], { fill });
  }

  drop([x, y, w, h]: Sides, fill: string | Fill): void {
    this.ellipse([x, y + h - w, w, w], { fill });
    this.rect([x + 0.05 * w, y, 0.9 * w, h - w / 2 + 0.01], { shape: 'triangle', fill });
  }

  sparkle([cx, cy]: readonly [number, number], size: number, fill: string, tallness = 1): void {
    this.rect([cx - 0.11 * size, cy - 0.5 * size, 0.22 * size, tallness * size], { shape: 'diamond', fill });
    this.rect([cx - 0.36 * size, cy - 0.11 * size, 0.72 * size, 0.22 * size], { shape: 'diamond', fill });
  }
}
