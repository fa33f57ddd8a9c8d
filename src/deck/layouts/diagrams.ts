/*
 * Draws items that stand in an order or build on each other: steps, timelines, flows, cycles and
 * pyramids. Each layout first derives its slots from the number of items and the content box, then
 * adds its shapes and texts item by item. Where texts are siblings, `groupFitSize` is asked
 * beforehand for a common style, and its used height may decide where the rest stands. Some
 * layouts turn from a row into a list when the box is narrow or the items are many.
 */
import type { SlideItem } from '../model/slideContent';
import { contrastRatio, mixHex, SLATE, strongestInk, WHITE } from '../scene/colors';
import { itemIcon } from '../scene/icons';
import { pointOnCircle, squareAround, stroke, veil } from '../scene/primitives';
import { BODY, centred, ctr, ITEM_TITLE, type LayoutCanvas, layoutBuilder, mid, numeral } from './canvas';
import { detailText, displayTitle, twoDigits } from './items';
import { addNumberBadge, cardBackground, numberBadgeShape, plainHeading } from './pieces';

const labelOrNumber = (item: SlideItem, index: number): string => item.label.trim() || String(index + 1);

/** A step's arrow and its name, which stays clear of the notch: in its ink it would vanish there. */
function drawArrow(s: LayoutCanvas, item: SlideItem, i: number, [x, y, w, h]: readonly [x: number, y: number, w: number, h: number], fill: string, ink: string): void {
  // The first arrow has a flat back, so 0.2 is enough. A later one 2.4 wide and 1.3 high starts
  // its name at 0.7 and leaves it 1.35.
  const inset = i ? Math.min(w, h) / 2 + 0.05 : 0.2;
  s.rect([x, y, w, h], { shape: i ? 'chevron' : 'homePlate', fill });
  s.text([x + inset, y + 0.1, w - inset - 0.35, h - 0.2], labelOrNumber(item, i), { ...ITEM_TITLE, color: ink, ...centred, maxLines: 2, minPt: 15 });
}

/** Beside a picture, four steps in a row would be narrower than a word. */
function drawStepsDownward(s: LayoutCanvas, items: SlideItem[]): void {
  const { B, Q, c } = s;
  const h = Q.h / items.length;
  // One icon in any row moves the texts of all rows, so that they keep a common left edge.
  const textX = B.x + (items.some((item) => itemIcon(item, s.ctx)) ? 3.3 : 2.6);
  const texts = items.map((item) => item.text);
  const bodies = s.groupFitSize([B.r - textX, h - 0.08], texts, { ...s.growingBody(26), ...mid });
  items.forEach((item, i) => {
    const [y, icon] = [Q.y + i * h, itemIcon(item, s.ctx)];
    s.rect([B.x, y + 0.06, 2.4, h - 0.12], { shape: 'homePlate', fill: c.primary });
    s.text([B.x + 0.15, y + 0.06, 1.9, h - 0.12], labelOrNumber(item, i), { ...ITEM_TITLE, color: c.onPrimary, ...centred, maxLines: 2 });
    if (icon) s.icon([B.x + 2.6, y + h / 2 - 0.25, 0.5, 0.5], icon, c.primary);
    s.text([textX, y + 0.04, B.r - textX, h - 0.08], item.text, bodies.style);
  });
}

/**
 * The row of arrows, an optional row of icons and the texts form one block, centred in the height
 * under the heading. Items after the fifth are not drawn.
 */
export const stepsChevron = layoutBuilder((s, content) => {
  const { B, c, ctx } = s;
  const items = content.items.slice(0, 5);
  const few = items.length <= 3;
  plainHeading(s, content.heading);
  if (s.narrow && !few) return drawStepsDownward(s, items);
  // Adding one gap before dividing makes the arrows and the gaps between them fill the width
  // exactly: four in 12 are 2.94 wide, and 4 × 2.94 + 3 × 0.08 = 12.
  const [w, h, room] = [(B.w + 0.08) / items.length - 0.08, few ? 1.7 : 1.3, B.h - 1.15];
  const iconRow = items.some((item) => itemIcon(item, ctx)) ? 0.62 : 0;
  const textRoom = Math.max(0.8, room - h - 0.6 - iconRow);
  const texts = items.map((item) => item.text);
  const bodies = s.groupFitSize([w - 0.2, textRoom], texts, { ...s.growingBody(few ? 34 : 26), step: few ? 'h1' : 'body' });
  // Half of the spare height goes above the arrows. With a room of 4.85, arrows of 1.3, no icons
  // and texts of 1.2 that is 0.875. If a text overflows, the texts count with their whole room, so
  // nothing is moved down at their cost.
  const y = B.y + 1.15 + Math.max(0, room - h - 0.6 - iconRow - (bodies.overflow ? textRoom : bodies.usedH)) / 2;
  const textY = y + h + 0.6 + iconRow;
  items.forEach((item, i) => {
    const [x, icon] = [B.x + i * (w + 0.08), itemIcon(item, ctx)];
    drawArrow(s, item, i, [x, y, w, h], c.primary, c.onPrimary);
    if (icon) s.icon([x + 0.1, textY - iconRow, 0.5, 0.5], icon, s.ink(c.primary));
    s.text([x + 0.1, textY, w - 0.2, B.b - textY], item.text, bodies.style);
  });
});

/** Runs downward where a picture leaves its entries less than a word's width. */
export const timelineLine = layoutBuilder((s, content) => {
  const { B, Q, c } = s;
  const items = content.items.slice(0, 6);
  const downward = s.narrow && items.length > 4;
  // Both change meaning with the direction: `slot` is a row's height or a column's width, and
  // `axis` is the line's x or its y.
  const [slot, axis] = downward ? [Q.h / items.length, B.x + 1.6] : [B.w / items.length, B.y + 2.45];
  const figure = { step: 'h1', role: 'number', color: c.primary, bold: true } as const;
  const title = { ...ITEM_TITLE, step: 'label', color: c.heading, maxLines: 2 } as const;
  const texts = items.map((item) => item.text);
  // These sizes must match the boxes in which `item.text` is drawn below, or the common size would
  // be fitted to another room.
  const bodies = s.groupFitSize(downward ? [B.w - 3.5, slot] : [slot - 0.2, B.b - axis - 1.05], texts, { ...BODY, color: c.body, ...(downward ? mid : ctr) });
  plainHeading(s, content.heading);
  s.line(downward ? [axis, Q.y, axis, B.b] : [B.x, axis, B.r, axis], c.primary, 2);
  items.forEach((item, i) => {
    // `y` serves the downward form only, `x` and `w` the other. An item without a value shows its
    // position.
    const [x, y, w, value] = [B.x + slot * i + 0.1, Q.y + slot * i, slot - 0.2, item.value?.trim() || String(i + 1)];
    if (downward) {
      s.circle(axis, y + slot / 2, 0.3, { fill: c.primary });
      s.text([B.x, y, 1.3, slot], value, { ...figure, maxPt: 28, minPt: 16, align: 'right', ...mid });
      s.text([axis + 0.35, y, 1.45, slot], item.label, { ...title, ...mid });
      s.text([B.x + 3.5, y, B.w - 3.5, slot], item.text, bodies.style);
    } else {
      s.circle(x + w / 2, axis, 0.3, { fill: c.primary });
      // Set to the bottom, so that a value stays near its dot whatever its size.
      s.text([x, axis - 1, w, 0.8], value, { ...figure, ...ctr, valign: 'bottom' });
      s.text([x, axis + 0.4, w, 0.6], item.label, { ...title, ...ctr });
      s.text([x, axis + 1.05, w, B.b - axis - 1.05], item.text, bodies.style);
    }
  });
});

const groundOf = ({ ctx, c }: LayoutCanvas): string => (ctx.overlay ? c.overlay : c.background);

/** The steps of a flow grow from a light mix to the full primary, as light as an ink still reads on. */
function chevronRamp(s: LayoutCanvas, index: number, count: number): { fill: string; ink: string } {
  // Starts at 0.4 for the first step and 0 for the last; a single step gets 0, which avoids
  // dividing by zero. The second of five starts at 0.3 and goes down by 0.08 until an ink reaches
  // a contrast of 3.2. `Math.max` makes the share hit 0 exactly, which ends the loop at the plain
  // primary.
  for (let share = count > 1 ? 0.4 * (1 - index / (count - 1)) : 0; ; share = Math.max(0, share - 0.08)) {
    const fill = mixHex(s.c.primary, groundOf(s), share);
    const ink = strongestInk(fill, [s.c.onPrimary, WHITE, SLATE]);
    if (share === 0 || contrastRatio(ink, fill) >= 3.2) return { fill, ink };
  }
}

/**
 * Counts on exactly five items, as `flowArrows` passes: row height, line and ramp are all worked
 * out for five.
 */
function drawFlowList(s: LayoutCanvas, items: SlideItem[]): void {
  const { B, Q, c } = s;
  const h = Math.min(1.02, Q.h / 5);
  const [top, spine, textX] = [Q.y + (Q.h - 5 * h) * 0.4, B.x + 0.48, B.x + 4.51];
  const bodies = s.groupFitSize([B.r - textX, h - 0.08], items.map(detailText), { ...s.growingBody(24), ...mid });
  // Runs from the middle of the first badge to that of the last, and is added before them so that
  // they cover it.
  s.line([spine, top + h / 2, spine, top + 4.5 * h], mixHex(c.primary, groundOf(s), 0.5), 3);
  items.forEach((item, i) => {
    const { fill, ink } = chevronRamp(s, i, 5);
    const y = top + i * h;
    const badge = squareAround(spine, y + h / 2, 0.66);
    s.rect(badge, { ...numberBadgeShape(s.ctx), fill });
    s.text(badge, String(i + 1), { ...numeral(24, ink), ...ctr });
    s.text([B.x + 1.11, y, 3.1, h], displayTitle(item), { ...ITEM_TITLE, color: c.primary, ...mid, maxLines: 2, minPt: 16 });
    s.text([textX, y + 0.04, B.r - textX, h - 0.08], detailText(item), bodies.style);
  });
}

function drawFlowRow(s: LayoutCanvas, items: SlideItem[]): void {
  const { B, Q, c } = s;
  const n = items.length;
  // Arrows and cards each fill the width with their own gap, so a card is a little narrower than
  // its arrow: 2.835 to 2.94 for four in 12.
  const [w, h, cardW] = [(B.w + 0.08) / n - 0.08, n <= 3 ? 1.3 : 1.15, (B.w + 0.22) / n - 0.22];
  const [room, texts] = [Q.h - h - 0.45, items.map((item) => item.text)];
  const bodies = s.groupFitSize([cardW - 0.44, Math.max(0.8, room - 0.9)], texts, s.growingBody(n <= 3 ? 28 : 24));
  // 0.9 is the number's space above the text, 0.68, and 0.22 below it. No used height means no
  // cards, and the row is then placed by the arrows alone.
  const cardH = bodies.usedH && (bodies.overflow ? room : Math.min(room, bodies.usedH + 0.9));
  // 40% of the spare height goes above, so the block stands slightly higher than the middle.
  const y = Q.y + Math.max(0, Q.h - h - (cardH && cardH + 0.3)) * 0.4;
  items.forEach((item, i) => {
    const { fill, ink } = chevronRamp(s, i, n);
    const [cardX, cardY] = [B.x + i * (cardW + 0.22), y + h + 0.3];
    drawArrow(s, item, i, [B.x + i * (w + 0.08), y, w, h], fill, ink);
    // A step without text keeps its arrow but gets no empty card.
    if (!item.text.trim()) return;
    cardBackground(s, [cardX, cardY, cardW, cardH]);
    s.text([cardX + 0.22, cardY + 0.22, cardW - 0.44, 0.36], twoDigits(i + 1), numeral(16, c.primary));
    s.text([cardX + 0.22, cardY + 0.68, cardW - 0.44, cardH - 0.9], item.text, bodies.style);
  });
}

/**
 * Five steps or more become a list of the first five; up to four stay in a row.
 */
export const flowArrows = layoutBuilder((s, { heading, items }) => {
  plainHeading(s, heading);
  if (items.length >= 5) drawFlowList(s, items.slice(0, 5));
  else drawFlowRow(s, items);
});

const LEGEND_TITLE = { ...ITEM_TITLE, ...mid, maxLines: 1, minPt: 16 } as const;

export const cycleRing = layoutBuilder((s, content) => {
  const { B, Q, c } = s;
  const items = content.items.slice(0, 4);
  const [d, span] = [Math.min(s.narrow ? 3.4 : 4.6, Q.h - 0.3), 360 / items.length];
  const [cx, cy] = [B.x + 0.3 + d / 2, Q.y + Q.h / 2];
  /** The angle at which a segment begins; the first does at the top. */
  const angle = (segment: number, offset = 0) => (270 + segment * span + offset) % 360;
  // 0.435 is the middle of the band: the radius, 0.5, less half the band's 0.13.
  const onBand = (degrees: number, side: number) => squareAround(...pointOnCircle(cx, cy, 0.435 * d, degrees), side);
  plainHeading(s, content.heading);
  // Arcs, arrowheads and badges go in by separate loops, so that no later arc covers a neighbour's
  // arrowhead. With four items the first arc runs from 278° to 352°, and its arrowhead sits in the
  // gap at 0°.
  for (const i of items.keys()) s.arc(squareAround(cx, cy, d), [angle(i, 8), angle(i + 1, -8), 0.13], veil(c.primary, i % 2 ? 45 : 0));
  for (const i of items.keys()) s.rect(onBand(angle(i + 1), 0.36), { shape: 'triangle', fill: c.primary, rotate: angle(i + 1, 180) });
  for (const i of items.keys()) {
    s.ellipse(onBand(angle(i + 0.5), 0.8), { fill: s.ctx.overlay ? c.deep : c.background, line: stroke(c.primary, 3) });
    s.text(onBand(angle(i + 0.5), 0.8), String(i + 1), { ...numeral(24, c.primary), ...ctr });
  }
  const hole = 0.74 * d;
  const centre = { ...ITEM_TITLE, role: 'heading', color: c.heading, ...centred, maxLines: 3, minPt: 14 } as const;
  // The corners of this box lie about 0.405 of the hole's width from its centre, so within its
  // radius of 0.5.
  s.text([cx - 0.34 * hole, cy - 0.22 * hole, 0.68 * hole, 0.44 * hole], content.subheading ?? '', centre);
  const [x, h] = [cx + d / 2 + 1.5, Math.min(1.3, Q.h / items.length)];
  items.forEach((item, i) => {
    // The legend is centred on the ring: three rows of 1.3 begin 1.95 above its middle.
    const y = cy + (i - items.length / 2) * h;
    addNumberBadge(s, [x - 0.8, y + 0.08, 0.55, 0.55], i + 1, 16);
    s.text([x, y, B.r - x, 0.5], item.label, { ...LEGEND_TITLE, color: c.primary });
    s.text([x, y + 0.5, B.r - x, h - 0.55], item.text, { ...BODY, color: c.body });
  });
});

/** The first item is the base. */
export const pyramidStack = layoutBuilder((s, content) => {
  const { B, Q, c } = s;
  // `slice` copies, so `reverse` leaves the slide's own items in order. Drawing runs from the top
  // down, which is why the numbers count backwards and the base gets 1.
  const levels = content.items.slice(0, 4).reverse();
  const [base, height] = [s.narrow ? 3.4 : 5.4, Math.min(Q.h - 0.2, 4.8)];
  const [apex, cx, textX] = [Q.y + (Q.h - height) / 2, B.x + 0.3 + base / 2, B.x + base + 1];
  // The outline's width grows evenly from 0 at the apex to `base` at the full height, so levels
  // cut from it share one slope. With 5.4 by 4.8 it is 2.7 halfway down.
  const widthAt = (y: number) => (base * (y - apex)) / height;
  const h = height / levels.length - 0.07;
  plainHeading(s, content.heading);
  levels.forEach((item, i) => {
    const y = apex + i * (h + 0.07);
    const [w, middle] = [widthAt(y + h), y + h / 2];
    // For a trapezoid `radius` is how far the top edge is set in on each side. The second of four
    // levels, in a pyramid of 5.4 by 4.8, goes from 1.35 to about 2.62 wide, so about 0.64. The
    // top level has no upper edge and is a triangle.
    s.rect([cx - w / 2, y, w, h], i ? { shape: 'trapezoid', radius: (w - widthAt(y)) / 2, fill: c.primary } : { shape: 'triangle', fill: c.primary });
    // In the triangle the number sits lower, at 0.68 of the height, where there is width for it.
    s.text([cx - 0.4, (i ? middle : y + 0.68 * h) - 0.3, 0.8, 0.6], String(levels.length - i), { ...numeral(26, c.onPrimary), ...ctr });
    s.line([cx + widthAt(middle) / 2 + 0.1, middle, textX - 0.15, middle], c.primary, 1.5, { dash: 'dash' });
    s.text([textX, y, B.r - textX, 0.5], item.label, { ...LEGEND_TITLE, color: c.primary });
    s.text([textX, y + 0.5, B.r - textX, Math.max(0.4, h - 0.5)], item.text, { ...BODY, color: c.body });
  });
});
