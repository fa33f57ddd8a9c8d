import { Drawing, type NodeIds, squareAround, stroke, veil } from '../../scene/primitives';
import type { SceneNode } from '../../scene/sceneNode';
import { SLIDE_HEIGHT as H, SLIDE_WIDTH as W } from '../../scene/tokens';
import type { DeckTheme } from '../../themes/deckTheme';
import type { AccentShape, MotifName } from '../../themes/template';

interface Look {
  color: string;
  /** On a cover the marks are larger. */
  isTitle: boolean;
}

export interface MotifOptions {
  markIcon?: string;
  pop?: string[];
  soft?: [string, string];
  ink?: string;
  hairline?: string;
}

export function motifOptions({ style, colors }: DeckTheme): MotifOptions {
  const [first, second] = colors.points ?? [];
  return { markIcon: style.markIcon, pop: colors.pop, soft: first && second && [first.soft, second.soft], ink: colors.heading, hairline: colors.border };
}

// biome-ignore format: reads as a list
const STARS = [[0.4, 0.3], [2.3, 0.22], [5.6, 0.35], [9.2, 0.25], [12.6, 0.42], [12.9, 3.6], [0.35, 4.2]] as const;

const MOTIFS: Record<MotifName, (d: Drawing, look: Look & MotifOptions) => void> = {
  none: () => {},
  topRule: (d, { color }) => d.rect([0, 0, W, 0.12], { fill: color }),
  sideBar: (d, { color, isTitle }) => d.rect([0, 0, isTitle ? 0.4 : 0.22, H], { fill: color }),
  frame: (d, { color }) => d.rect([0.22, 0.22, W - 0.44, H - 0.44], { line: stroke(color, 0.75, 45) }),
  margin(d, { color }) {
    for (const x of [0.5, 0.57]) d.rect([x, 0, 0.02, H], { fill: veil(color, 45) });
  },
  grid(d, { color, hairline = color }) {
    for (let x = 0.8; x < W; x += 0.5) d.circle(x, 0.35, 0.03, { fill: hairline });
  },
  stars(d, { color, ink = color }) {
    for (const [i, [x, y]] of STARS.entries()) d.circle(x, y, i % 2 ? 0.05 : 0.08, { fill: veil(ink, 55) });
  },
  wash(d, { color, soft }) {
    d.ellipse([W - 3.2, 0, 3.2, 2.2], { fill: soft ? veil(soft[1], 30) : veil(color, 86) });
    d.ellipse([W - 2.2, 0, 2.2, 1.7], { fill: soft ? veil(soft[0], 30) : veil(color, 80) });
  },
  dots(d, { color, isTitle, pop }) {
    const [size, pitch] = isTitle ? [0.256, 0.48] : [0.16, 0.3];
    for (let row = 0; row < 3; row++)
      for (let column = 0; column < (pop ? 4 : 5); column++) {
        if (pop) d.circle(W - 0.55 - 0.28 * column, 0.3 + 0.28 * row, 0.11, { fill: veil(pop[(row + column) % pop.length]!, 35) });
        else d.ellipse([W - 0.35 - size - (4 - column) * pitch, 0.3 + row * pitch, size, size], { fill: veil(color, 78) });
      }
  },
  circles(d, { color, isTitle }) {
    const k = isTitle ? 1.6 : 1;
    d.circle(W - 0.25 - 0.95 * k, 0.25 + 0.95 * k, 1.9 * k, { fill: veil(color, 88) });
    d.circle(W - 0.25 - 0.95 * k, 0.25 + 0.95 * k, 0.9 * k, { fill: veil(color, 80) });
  },
  wave(d, { color }) {
    for (let i = 0; i < 7; i++) d.ellipse([(i * (W - 2.8)) / 6, 7.1, 2.8, 0.4], { fill: veil(color, i % 2 ? 80 : 88) });
  },
  flames(d, { color, isTitle }) {
    const heights = [0.9, 1.4, 1.1, 1.7, 1, 1.5, 1.2].map((h) => h * (isTitle ? 1.3 : 1));
    for (const [i, h] of heights.entries()) d.ellipse([(i * (W - 0.7)) / 6, H - h, 0.7, h], { fill: veil(color, i % 2 ? 80 : 88) });
  },
};

/** The marks along the edges of every slide, and the small icon in its corner. */
export function buildMotifDecor(motif: MotifName, ids: NodeIds, look: Look & MotifOptions): SceneNode[] {
  const d = new Drawing(ids);
  MOTIFS[motif](d, look);
  if (look.markIcon) d.icon([W - 1.16, 0.5, 0.36, 0.36], look.markIcon, look.color, { strokeWidth: 1.6, collide: false });
  return d.nodes;
}

const ACCENTS: Record<AccentShape, (d: Drawing, color: string, k: number) => void> = {
  corner(d, color, k) {
    const [arm, thick, fill] = [0.9 * k, 0.06 * k, veil(color, 35)];
    d.rect([W - 0.3 - arm, 0.3, arm, thick], { fill });
    d.rect([W - 0.3 - thick, 0.3, thick, arm], { fill });
    d.rect([0.3, H - 0.3 - thick, arm, thick], { fill });
    d.rect([0.3, H - 0.3 - arm, thick, arm], { fill });
  },
  band(d, color, k) {
    d.rect([W - 2.6 * k, 0, 2.6 * k, 0.16 * k], { fill: color });
    d.rect([W - 3.1 * k, 0, 0.4 * k, 0.16 * k], { fill: veil(color, 55) });
  },
  arc(d, color, k) {
    const [cx, cy] = [W - 0.25 - 0.95 * k, H - 0.2 - 0.95 * k];
    d.arc(squareAround(cx, cy, 1.9 * k), [180, 270, 0.1], veil(color, 78));
    d.arc(squareAround(cx, cy, 1.2 * k), [180, 270, 0.14], veil(color, 62));
  },
};

export function buildAccentShapes(shape: AccentShape | undefined, ids: NodeIds, { color, isTitle }: Look): SceneNode[] {
  const d = new Drawing(ids);
  if (shape) ACCENTS[shape](d, color, isTitle ? 1.4 : 1);
  return d.nodes;
}
