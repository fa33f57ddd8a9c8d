/*
 * Paints an ornament as a list of scene nodes. `buildSymbolOrnament` makes one canvas for the
 * place, picks a painter by the symbol's name and hands it the canvas, its box and its accent. The
 * painter returns nothing: its shapes gather in the canvas, whose `nodes` are the result. Painters
 * work from back to front, so the order of their calls is part of the picture. Sizes given as
 * shares of `a` follow the box, while bare numbers such as 0.14 stay the same however large the
 * box is.
 */
import { mixHex, WHITE } from '../../scene/colors';
import { type NodeIds, pointOnCircle, squareAround, stroke, veil } from '../../scene/primitives';
import type { SceneNode } from '../../scene/sceneNode';
import type { SymbolName } from '../../themes/template';
import { blocks, emblem } from './emblems';
import { SymbolCanvas, type SymbolPlace } from './symbolCanvas';

/** Places in the symbol's box, as shares of its width and height; then a size, as a share of its smaller side. */
// biome-ignore format: a line for each scatter
const SPOTS = {
  dawnStars: [[0.08, 0.1], [0.3, 0.04], [0.55, 0.16], [0.82, 0.07], [0.92, 0.3], [0.18, 0.34], [0.7, 0.28]],
  balloons: [[0.18, 0.08, 0.3], [0.52, 0, 0.34], [0.34, 0.36, 0.28], [0.7, 0.33, 0.27]],
  confetti: [[0.05, 0.6], [0.9, 0.1], [0.95, 0.75], [0.12, 0.9], [0.6, 0.85], [0.42, 0.95]],
  sparkles: [[0.15, 0.2, 0.14], [0.85, 0.32, 0.1], [0.78, 0.85, 0.12]],
  nightStars: [[0.3, 0.1], [0.62, 0.08], [0.9, 0.6], [0.1, 0.62], [0.25, 0.88]],
  flames: [[0.08, 0.36, 0.17], [0.27, 0.12, 0.22], [0.5, 0, 0.24], [0.72, 0.18, 0.2], [0.88, 0.42, 0.14]],
  stalks: [[0.3, 0.2], [0.5, 0.08], [0.68, 0.24]],
} as const;

/**
 * The notch in the notebook's ribbon is painted in this colour too, and looks cut out only as long
 * as it matches the sheet.
 */
const PAGE = 'FFFDF7';

/**
 * The `Record` over `SymbolName` makes the type check fail until a newly added name has its
 * painter.
 */
const SYMBOLS: Record<SymbolName, (s: SymbolCanvas, box: SymbolCanvas['box'], accent: string) => void> = {
  emblem,
  blocks,
  // Works in a square of side `a` centred on the box's height. Outline and pane both end at
  // `foot`, and 0.3a against 0.24a leaves a frame of 0.06a at the sides, the same as at the top.
  arch(s, { x, w, a, cx, cy }, accent) {
    const [top, foot, half, outer, pane, fill] = [cy - a / 2, cy + a / 2, 0.3 * a, 0.38 * a, 0.24 * a, veil(accent, 35)];
    const [rose, roseY] = [0.92 * pane, top + 0.06 * a + 0.84 * pane];
    s.arc(squareAround(cx, top + half, 2 * outer), [180, 360, 0.012], fill);
    // These bars carry the half ring down to the foot. The right one is moved in by its own width
    // of 0.03, so that its outer edge meets the ring's.
    for (const left of [cx - outer, cx + outer - 0.03]) s.rect([left, top + half, 0.03, a - half], { fill });
    s.arched([cx - half, top, 2 * half, a], accent);
    s.arched([cx - pane, top + 0.06 * a, 2 * pane, 0.94 * a], mixHex(s.ground, accent, 0.28));
    s.circle(cx, roseY, rose, { line: stroke(accent, 1.5) });
    s.circle(cx, roseY, 0.35 * rose, { fill: accent });
    s.line([cx, roseY + rose / 2, cx, foot], accent, 1.5);
    s.line([cx - pane, top + 0.66 * a, cx + pane, top + 0.66 * a], accent, 1.25);
    s.line([x, foot, x + w, foot], accent, 1);
  },
  lens(s, { x, y, w, h, a, cx, cy }, accent) {
    s.line([x, cy, x + w, cy], s.quiet, 0.75);
    s.line([cx, y, cx, y + h], s.quiet, 0.75);
    s.circle(cx, cy, 0.95 * a, { line: stroke(s.quiet, 0.75) });
    s.circle(cx, cy, 0.68 * a, { line: stroke(accent, 1.25, 30) });
    s.circle(cx, cy, 0.42 * a, { fill: veil(accent, 82), line: stroke(accent, 2) });
    s.circle(cx, cy, 0.1 * a, { fill: accent });
    // Ticks start on the outer ring, as 0.475a is half of its diameter of 0.95a. Multiples of 90
    // leave no remainder and get the longer tick, which reaches 0.03a past the smaller side of the
    // box.
    for (let angle = 0; angle < 360; angle += 30) s.ray([cx, cy], angle, [0.475 * a, (angle % 90 ? 0.5 : 0.53) * a], s.quiet, 1);
  },
  // The centre lies 0.9d from the top and right edges, so the disc keeps 0.4d clear of both. The
  // line stops at 1.5d from the right, 0.1d short of the disc.
  dot(s, { x, y, w, a }, accent) {
    const d = 0.42 * a;
    s.circle(x + w - 0.9 * d, y + 0.9 * d, d, { fill: accent });
    s.line([x, y + 0.9 * d, x + w - 1.5 * d, y + 0.9 * d], s.quiet, 0.75);
  },
  // `sun` is a radius here, so each arc's box is a multiple of it: 2.9 gives a ring at 1.45 radii.
  // Angles run clockwise with y pointing down, which makes 180 to 360 the half above the horizon.
  horizon(s, { x, y, w, h, a, cx }, accent) {
    const [level, sun] = [y + 0.7 * h, 0.26 * a];
    const glint = (half: number, below: number) => s.line([cx - half * sun, level + below, cx + half * sun, level + below], accent, 0.75);
    s.arc(squareAround(cx, level, 3.9 * sun), [180, 360, 0.008], veil(accent, 65));
    s.arc(squareAround(cx, level, 2.9 * sun), [180, 360, 0.01], veil(accent, 40));
    // Starts at 195 and ends at 345, since rays at 180 and 360 would lie on the horizon line.
    for (let angle = 195; angle <= 345; angle += 15) s.ray([cx, level], angle, [1.12 * sun, 1.32 * sun], accent, 1.5);
    // A thickness of half the side leaves no hole, which turns the half ring into a half disc.
    s.arc(squareAround(cx, level, 2 * sun), [180, 360, 0.5], accent);
    s.line([x, level, x + w, level], accent, 1.25);
    glint(1.4, 0.28);
    glint(0.8, 0.5);
    glint(0.35, 0.7);
    for (const [i, [across, down]] of SPOTS.dawnStars.entries()) s.circle(...s.at(across, down), i % 3 ? 0.05 : 0.09, { fill: veil(s.c.heading, 35) });
  },
  poster(s, { x, w, a, cx, cy }) {
    const { c } = s;
    const ink = s.place.onDeep ? c.onDeep : c.heading;
    // The bands run past the box on both sides, so that their tilted ends fall outside it.
    s.rect([x - 1.2, cy - 0.05 * a, w + 2.6, 0.26 * a], { rotate: -14, fill: c.deepAccent });
    s.rect([x - 1.2, cy + 0.32 * a, w + 2.6, 0.07 * a], { rotate: -14, fill: s.point(3).soft });
    s.circle(cx + 0.12 * a, cy - 0.12 * a, 0.72 * a, { line: stroke(ink, 3, 20) });
    s.circle(cx + 0.12 * a, cy - 0.12 * a, 0.36 * a, { fill: c.primary });
    s.sparkle(s.at(0.85, 0.12), 0.18 * a, ink);
    s.sparkle(s.at(0.12, 0.82), 0.12 * a, c.deepAccent);
  },
  balloons(s, { a }) {
    // Colours repeat when the palette is shorter than the list. Without a palette, or with an
    // empty one, where `i % 0` finds nothing, the theme's point colours step in.
    const colorOf = (i: number) => s.c.pop?.[i % s.c.pop.length] ?? s.point(i).deep;
    for (const [i, [across, down, size]] of SPOTS.balloons.entries()) {
      const [[x, y], w, h] = [s.at(across, down), size * a, 1.18 * size * a];
      // The string and the knot come before the balloon, which covers their upper ends. Odd
      // balloons trail to the right, even ones to the left.
      s.line([x + w / 2, y + h, x + w / 2 + (i % 2 ? 0.25 : -0.2), y + h + 0.32 * a], s.c.muted, 1);
      s.rect([x + w / 2 - 0.07, y + h - 0.04, 0.14, 0.12], { shape: 'triangle', fill: colorOf(i) });
      s.ellipse([x, y, w, h], { fill: colorOf(i) });
      s.ellipse([x + 0.2 * w, y + 0.14 * h, 0.18 * w, 0.24 * h], { rotate: 25, fill: veil(WHITE, 45) });
    }
    for (const [i, [across, down]] of SPOTS.confetti.entries()) s.circle(...s.at(across, down), 0.14, { fill: colorOf(i + 1) });
  },
  notebook(s, box, accent) {
    // The ruled page has fixed spacings and margins that need room, so an emblem gets the icon
    // alone.
    if (s.small) return void s.icon(squareAround(box.cx, box.cy, 0.6 * box.a), 'book-open', accent, { strokeWidth: 1.6 });
    const [x, y, w, h, line, { primary, paper }] = [box.x + 0.5, box.y + 0.35, box.w - 0.9, box.h - 0.7, stroke(s.c.border, 0.75), s.c];
    s.rect([x + 0.1, y + 0.1, w, h], { rotate: 3.5, fill: paper, line });
    s.rect([x, y, w, h], { fill: PAGE, line });
    // Rules keep 0.2 clear of the lower edge: a page 3 high gets five, from 0.95 to 2.63 below its
    // top, because the next at 3.05 would pass 2.8.
    for (let rule = y + 0.95; rule < y + h - 0.2; rule += 0.42) s.line([x + 0.15, rule, x + w - 0.15, rule], mixHex(PAGE, primary, 0.12), 0.75);
    for (const margin of [0.62, 0.7]) s.rect([x + margin, y, 0.025, h], { fill: veil(primary, 35) });
    s.rect([x + w - 1.1, y - 0.18, 0.36, 0.42 * h], { fill: primary });
    // The notch's base reaches 0.01 below the ribbon's end (0.42h - 0.17 against 0.42h - 0.18), so
    // no sliver of ribbon is left under it.
    s.rect([x + w - 1.1, y + 0.42 * h - 0.37, 0.36, 0.2], { shape: 'triangle', fill: PAGE });
    s.icon([x + 1.05, y + 0.28, 0.5, 0.5], 'book-open', primary, { strokeWidth: 1.6 });
  },
  orbit(s, { x, y, w, h, a, cx, cy }, accent) {
    const ink = s.place.onDeep ? s.c.onDeep : s.c.heading;
    const [grid, planet] = [mixHex(s.ground, ink, 0.1), pointOnCircle(cx, cy, 0.39 * a, 30)];
    for (let i = 0; i <= 6; i++) s.line([x + (i * w) / 6, y, x + (i * w) / 6, y + h], grid, 0.5);
    for (let i = 0; i <= 6; i++) s.line([x, y + (i * h) / 6, x + w, y + (i * h) / 6], grid, 0.5);
    // An end above 360 carries the arc on through 0. The orbit itself stops at 390, which is the
    // planet's 30 degrees, and this wider halo goes 10 degrees further at both ends.
    s.arc(squareAround(cx, cy, 0.78 * a + 0.1), [120, 400, 0.03], veil(accent, 75));
    s.arc(squareAround(cx, cy, 0.78 * a), [130, 390, 0.008], accent);
    s.circle(...planet, 0.42, { fill: veil(accent, 70) });
    s.circle(...planet, 0.2, { fill: accent });
    s.circle(cx, cy, 0.3 * a, { line: stroke(ink, 1, 50) });
  },
  wash(s, { a }) {
    s.ellipse([...s.at(0.05, 0.12), 0.62 * a, 0.58 * a], { fill: veil(s.point(0).soft, 10) });
    s.ellipse([...s.at(0.36, 0.02), 0.56 * a, 0.6 * a], { fill: veil(s.point(1).soft, 25) });
    s.ellipse([...s.at(0.3, 0.4), 0.6 * a, 0.54 * a], { fill: veil(s.point(3).soft, 25) });
    s.ellipse([...s.at(0.55, 0.45), 0.4 * a, 0.42 * a], { fill: veil(s.point(2).soft, 20) });
    // A circle is placed by its centre and the ellipses above by their top left corner, so equal
    // shares in `at` don't put them in the same place.
    s.circle(...s.at(0.55, 0.45), 0.62 * a, { line: stroke(s.c.primary, 0.75, 30) });
  },
  star(s, { x, y, w, a, cx, cy }, accent) {
    const heart = [cx, cy - 0.05 * a] as const;
    s.arc([x, y, w, w], [200, 340, 0.004], veil(accent, 55));
    s.circle(...heart, 0.55 * a, { fill: veil(accent, 88) });
    s.circle(...heart, 0.3 * a, { fill: veil(accent, 80) });
    // The extra height goes downwards: the upper tip stays 0.31a above the heart, while the lower
    // one hangs 0.589a below it.
    s.sparkle(heart, 0.62 * a, accent, 1.45);
    s.rect(squareAround(...heart, 0.12 * a), { rotate: 45, fill: accent });
    for (const [across, down, size] of SPOTS.sparkles) s.sparkle(s.at(across, down), size * a, accent);
    for (const [across, down] of SPOTS.nightStars) s.circle(...s.at(across, down), 0.07, { fill: accent });
    s.circle(...s.at(0.2, 0.45), 0.14, { fill: 'C0392B' });
  },
  tomb(s, { x, y, w, h, a, cx }) {
    const [level, sun, size, { soft }] = [y + 0.62 * h, [cx + 0.12 * a, y + 0.28 * h] as const, 0.42 * a, s.point(0)];
    const [left, rock] = [cx - 0.75 * size, (share: number) => mixHex(s.c.background, s.c.heading, share)];
    s.circle(...sun, size, { fill: 'FDE68A' });
    for (let angle = 0; angle < 360; angle += 30) s.ray(sun, angle, [0.26 * a, 0.33 * a], 'E0B43A', 1.5);
    // The emblem's hill is a half disc whose flat side lies on the bottom of the box when the box
    // is wide enough, at 0.62h + 0.38h. The larger variant uses ellipses that spill over the
    // edges.
    if (s.small) s.arc([x, level, w, 0.76 * h], [180, 360, 0.5], mixHex(soft, s.c.primary, 0.35));
    else {
      s.ellipse([x - 0.6, level, w + 1.2, 0.9 * h], { fill: soft });
      s.ellipse([x - 0.2, level + 0.45, w + 1.4, h], { fill: mixHex(soft, s.c.primary, 0.25) });
    }
    // Rock and doorway share a foot at 0.4 `size` below the level. The rock ends at `left` +
    // `size` and the stone begins at 1.04 `size`, so the doorway stays uncovered.
    s.arched([left, level - 0.55 * size, size, 0.95 * size], rock(0.22));
    s.arched([left + 0.28 * size, level - 0.2 * size, 0.44 * size, 0.6 * size], s.c.heading);
    s.circle(left + 1.35 * size, level + 0.12 * size, 0.62 * size, { fill: rock(0.32), line: stroke(rock(0.45), 1) });
  },
  cross(s, { x, y, w, h, a, cx }, accent) {
    // Ten dots in a row take nine pitches and one diameter of half a pitch, 9.5 in all, so
    // dividing the width by 10.5 keeps them inside the box.
    const [beam, height, pitch] = [Math.max(0.12, 0.035 * a), 0.6 * h, Math.min(0.26, w / 10.5)];
    s.rect([cx - beam / 2, y, beam, height], { fill: accent });
    s.rect([cx - 0.18 * a, y + 0.26 * height, 0.36 * a, beam], { fill: accent });
    s.line([x, y + height, x + w, y + height], accent, 0.75);
    for (let day = 0; day < 40; day++) {
      const paint = day < 26 ? { fill: veil(accent, 15) } : { line: stroke(accent, 0.75, 20) };
      // Rows of ten are centred by the 4.5: day 25, the last filled one, lands in the third row,
      // half a pitch right of the middle.
      s.circle(cx + ((day % 10) - 4.5) * pitch, y + height + 0.35 + Math.floor(day / 10) * pitch, pitch / 2, paint);
    }
  },
  flame(s, { x, y, w, h, a }) {
    const fire = s.c.pop ?? ['FFC24B', 'FF8A4C', 'FFE08A', 'F2554C'];
    for (const [i, [across, down, size]] of SPOTS.flames.entries()) {
      // Halving `down` flattens the stagger of the tops, from 0 to 0.42 down to 0.1 to 0.31 of the
      // height. `across` gives a flame's middle, not its left edge.
      const [[middle, top], wide] = [s.at(across, 0.1 + down / 2), size * a];
      // The first four colours are used at most, so the fifth flame repeats the first. The `!`
      // relies on a palette with at least one colour.
      s.drop([middle - wide / 2, top, wide, 2.5 * wide], fire[(i % 4) % fire.length]!);
      s.drop([middle - 0.22 * wide, top + 1.05 * wide, 0.44 * wide, 1.25 * wide], veil('FFF3D6', 10));
    }
    for (let i = 0; i < 3; i++) {
      const level = y + (0.9 + 0.03 * i) * h;
      s.line([x + 0.2 + 0.5 * i, level, x + w - 0.4 - 0.6 * i, level], s.place.onDeep ? s.c.onDeepMuted : s.c.muted, 1, { dash: 'dash' });
    }
  },
  wheat(s, { x, y, w, h, a }, fill) {
    if (!s.small) {
      s.circle(...s.at(0.72, 0.22), 0.36 * a, { fill: veil(fill, 70) });
      s.ellipse([x - 0.8, y + 0.74 * h, w + 1.4, 0.7 * h], { fill: veil(fill, 82) });
      s.ellipse([x - 0.2, y + 0.84 * h, w + 1.6, 0.7 * h], { fill: veil(fill, 70) });
    }
    const [foot, wide, long] = [y + 0.95 * h, 0.06 * a, 0.13 * a];
    for (const [across, down] of SPOTS.stalks) {
      const [stem, top] = s.at(across, down);
      s.line([stem, top + 0.2, stem, foot], fill, 2);
      // Pairs step by 0.62 of a grain's length and so overlap. With the 0.5 taken off, the left
      // grain spans -1.25 to -0.25 widths and the right one 0.25 to 1.25, mirrored about the stem.
      for (let pair = 0; pair < 5; pair++)
        for (const side of [-1, 1]) s.ellipse([stem + (0.75 * side - 0.5) * wide, top + 0.25 + 0.62 * pair * long, wide, long], { rotate: 28 * side, fill });
      s.ellipse([stem - wide / 2, top - 0.02, wide, long], { fill });
      s.line([stem + 0.6 * wide, foot - 0.3 * h, stem + 3 * wide, foot - 0.42 * h], fill, 1.5);
    }
  },
};

/**
 * A new canvas for each call keeps one ornament's nodes apart from another's, while `ids` comes
 * from the caller.
 */
export function buildSymbolOrnament(symbol: SymbolName, ids: NodeIds, place: SymbolPlace): SceneNode[] {
  const canvas = new SymbolCanvas(ids, place);
  SYMBOLS[symbol](canvas, canvas.box, canvas.accent);
  return canvas.nodes;
}
