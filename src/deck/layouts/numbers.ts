import type { SlideContent, SlideItem } from '../model/slideContent';
import { stroke } from '../scene/primitives';
import { BODY, centred, ctr, ITEM_TITLE, type LayoutCanvas, layoutBuilder, mid } from './canvas';
import { detailText, displayTitle, filledItems, hasBoth, parseQuantity, shownText } from './items';
import { scaledPt } from './layoutContext';
import { addNumberBadge, cardBackground, eyebrowHeading, plainHeading, softShadow } from './pieces';

const FIGURE = { step: 'display', role: 'number', bold: true, ...centred } as const;
const FIGURE_LABEL = { ...ITEM_TITLE, ...ctr, maxLines: 2 } as const;
const figureOf = (item: SlideItem, index: number): string => item.value?.trim() || String(index + 1);

export const bigNumber = layoutBuilder((s, content) => {
  const { B, c } = s;
  const items = content.items.slice(0, 3);
  const [w, h] = [B.w / items.length - 0.3, 0.3 * B.h];
  const foot = B.y + 1.45 + h;
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const x = B.x + i * (w + 0.3) + 0.15;
    s.text([x, foot - h, w, h], figureOf(item, i), { ...FIGURE, color: c.primary, valign: 'bottom' });
    s.text([x, foot + 0.2, w, 0.6], item.label, { ...FIGURE_LABEL, color: c.heading });
    s.text([x, foot + 0.9, w, B.b - foot - 0.9], item.text, { ...BODY, color: c.body, ...ctr });
  });
});

export function hasComparableQuantities({ items }: SlideContent): boolean {
  const quantities = filledItems(items).map((item) => parseQuantity(item.value));
  const sameUnit = quantities.every((quantity) => quantity && quantity.unit === quantities[0]?.unit);
  return quantities.length >= 2 && quantities.length <= 3 && sameUnit && quantities.some((quantity) => quantity?.n);
}

export const numberBars = layoutBuilder((s, content) => {
  const { B, c } = s;
  const items = content.items.slice(0, 3);
  const values = items.map((item) => parseQuantity(item.value)?.n ?? 0);
  const largest = Math.max(...values);
  const [pitch, x, valueX] = [(B.h - 1.3) / items.length, B.x + 0.3 * B.w, B.x + 0.85 * B.w + 0.12];
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const [y, share] = [B.y + 1.4 + i * pitch, Math.max(0.08, values[i]! / (largest || 1))];
    const paint = i === values.indexOf(largest) ? { fill: c.primary } : { fill: c.surfaceAlt, line: stroke(c.primary, 1.2) };
    s.text([B.x, y - 0.1, 0.28 * B.w, 0.7], item.label, { ...ITEM_TITLE, color: c.heading, ...mid, maxLines: 2 });
    s.rect([x, y, 0.55 * B.w * share, 0.5], { radius: 0.08, ...paint });
    s.text([valueX, y, B.r - valueX, 0.5], item.value?.trim() ?? '', { step: 'h2', role: 'number', color: c.primary, bold: true, ...mid, maxLines: 1 });
    s.text([x, y + 0.58, B.r - x, Math.max(0.4, pitch - 0.78)], item.text, { ...BODY, color: c.body });
  });
});

export function hasShortFigures({ items }: SlideContent): boolean {
  const figures = items.filter((item) => (item.label + item.text + (item.value ?? '')).trim()).map((item) => item.value?.trim() ?? '');
  return figures.length >= 1 && figures.length <= 3 && figures.every((figure) => /\d/.test(figure) && figure.length <= 10);
}

function drawOneStatistic(s: LayoutCanvas, content: SlideContent, item: SlideItem): void {
  const { B, Q, c, ctx } = s;
  const [w, h] = [Math.min(0.42 * B.w, 5.4), Math.min(Q.h, 4.6)];
  const [y, figureH, textX] = [Q.y + (Q.h - h) / 2, item.label.trim() ? 0.62 * h : h - 0.6, B.x + w + 0.55];
  s.rect([B.x, y, w, h], { radius: s.radius(0.16), fill: c.primary, shadow: softShadow(ctx) });
  s.text([B.x + 0.25, y + 0.3, w - 0.5, figureH], figureOf(item, 0), { ...FIGURE, color: c.onPrimary, stretchPt: scaledPt(ctx, 120), maxLines: 1 });
  s.text([B.x + 0.25, y + 0.3 + figureH, w - 0.5, h - figureH - 0.6], item.label, { ...FIGURE_LABEL, color: c.onPrimary });
  s.bar([textX - 0.3, y + 0.2, 0.09, h - 0.4]);
  s.text([textX, y, B.r - textX, h], shownText(item), s.statement(content));
}

export const statCallout = layoutBuilder((s, content) => {
  const { B, Q, c } = s;
  const items = content.items.slice(0, 3);
  eyebrowHeading(s, content.heading);
  if (items.length === 1) return drawOneStatistic(s, content, items[0]!);
  const [two, w, texts] = [items.length === 2, (B.w + 0.3) / items.length - 0.3, items.map((item) => item.text)];
  const figures = s.groupFitSize([w - 0.5, 1.6], items.map(figureOf), { ...FIGURE, color: c.primary, stretchPt: scaledPt(s.ctx, two ? 88 : 72), maxLines: 1 });
  const bodies = s.groupFitSize([w - 0.5, Math.max(1, Q.h - 3.6)], texts, { ...s.growingBody(two ? 26 : 22), ...ctr });
  const above = items.some((item) => item.label.trim()) ? 2.95 : 2.2;
  const h = Math.min(Q.h, Math.max(3.4, above + bodies.usedH + 0.45));
  const y = Q.y + (Q.h - h) / 2;
  items.forEach((item, i) => {
    const x = B.x + i * (w + 0.3);
    cardBackground(s, [x, y, w, h]);
    s.text([x + 0.25, y + 0.3, w - 0.5, 1.6], figureOf(item, i), figures.style);
    s.bar([x + w / 2 - 0.45, y + 1.93, 0.9, 0.06]);
    s.text([x + 0.25, y + 2.2, w - 0.5, 0.7], item.label, { ...FIGURE_LABEL, color: c.heading });
    s.text([x + 0.25, y + above, w - 0.5, h - above - 0.3], item.text, bodies.style);
  });
});

export const recapNumbers = layoutBuilder((s, content) => {
  const { B, Q, c } = s;
  const items = content.items.slice(0, 5);
  const h = Math.min(1.3, Q.h / items.length);
  const [badge, labelW] = [Math.min(0.85, h - 0.2), s.narrow ? 2.6 : 3.7];
  const divider = B.x + badge + labelW + 0.6;
  const title = { ...ITEM_TITLE, step: 'h1', fontRole: 'heading', color: c.primary, ...mid, maxLines: 2, minPt: 18 } as const;
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const y = Q.y + (Q.h - h * items.length) * 0.4 + i * h;
    if (i) s.line([B.x, y, B.r, y], c.border, 1);
    addNumberBadge(s, [B.x + 0.15, y + (h - badge) / 2, badge, badge], i + 1, 22);
    s.text([B.x + badge + 0.45, y, hasBoth(item) ? labelW : B.w - badge - 0.6, h], displayTitle(item), title);
    if (hasBoth(item)) s.line([divider, y + 0.2, divider, y + h - 0.2], c.border, 1.5);
    s.text([divider + 0.3, y, B.r - divider - 0.3, h], detailText(item), { ...BODY, color: c.body, ...mid });
  });
});
