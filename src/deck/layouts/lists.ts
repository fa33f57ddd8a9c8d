import type { SlideContent, SlideItem } from '../model/slideContent';
import { itemIcon } from '../scene/icons';
import { squareAround, stroke, veil } from '../scene/primitives';
import { textBlockHeight } from '../scene/sceneNode';
import { HEADING_BAND_HEIGHT } from '../scene/tokens';
import { BODY, centred, ctr, fixedLabel, ITEM_TITLE, type LayoutCanvas, layoutBuilder, mid, numeral } from './canvas';
import { cardNumbers, labelledText, shownText } from './items';
import { addNumberBadge, cardBackground, numberBadgeShape, plainHeading, tintFill, usesPaperCards } from './pieces';

/** The last resort of every slide, so it draws all the items it gets. */
export const bulletsText = layoutBuilder((s, { heading, items }) => {
  const { B, c } = s;
  const texts = items.map(labelledText).filter(Boolean);
  const box = [B.x, B.y + 1.15, B.w, B.h - 1.15] as const;
  if (texts.length === 1) {
    // Centred beside an ornament it would hang in the air.
    const place = s.ctx.symbolBox ? {} : ctr;
    plainHeading(s, heading, { step: 'h2', color: c.primary, ...place });
    s.text(box, texts, { ...BODY, step: 'h1', color: c.body, ...mid, ...place, fontRole: s.ctx.intent === 'prayer' ? 'scripture' : 'body' });
    return;
  }
  const bullets = texts.map((text) => `• ${text}`);
  plainHeading(s, heading);
  s.text(box, bullets, { ...BODY, color: c.body });
});

/** Running text: whole sentences under each other, all of one size and over the full width, with their labels above them. */
export const textRows = layoutBuilder((s, content) => {
  const { B, c } = s;
  const items = content.items.filter((item) => shownText(item));
  const labels = items.map((item, i) => (item.text.trim() && item.label !== items[i - 1]?.label ? item.label : ''));
  const texts = items.map(shownText);
  const title = plainHeading(s, content.heading);
  const top = B.y + (title ? (HEADING_BAND_HEIGHT + textBlockHeight(title)) / 2 + 0.25 : 0);
  const [room, least] = [B.y + B.h - top, 0.24];
  const [x, w, labelH] = [B.x + 0.32, B.w - 0.32, 0.4];
  const labelsH = labelH * labels.filter((label) => label.trim()).length;
  // Latin letters leave more air between their lines.
  const style = { ...s.growingBody(texts.length > 1 ? 34 : 42, s.ink(c.heading)), ...(s.ctx.locale === 'en' && { lineSpacing: 1.25 }) };
  const whole = s.probe([w, room - labelsH - least * (texts.length - 1)], texts, style);
  if (!whole) return;
  const alike = { ...style, minPt: whole.fontSize, stretchPt: whole.fontSize, keepsSize: true, ...mid };
  const heights = texts.map((text) => textBlockHeight(s.probe([w, room], text, alike)) + 0.02);
  const spare = room - labelsH - heights.reduce((sum, h) => sum + h, 0);
  const gap = Math.max(least, Math.min(0.6, spare / (texts.length + 1)));
  const outside = Math.max(0, spare - gap * (texts.length - 1));
  // Room for letters that the user makes larger.
  const air = Math.min(gap / 2, 0.4 * outside);
  let y = top + 0.4 * outside;
  texts.forEach((text, i) => {
    const above = labels[i]!.trim() ? labelH : 0;
    // What doesn't fit is to be flagged, not to run into the footer.
    const h = whole.overflow ? (room - labelsH) / texts.length - least : heights[i]!;
    s.rect([B.x, y + 0.06, 0.07, above + h - 0.12], { fill: c.primary, key: `items.${i}.deco` });
    s.text([x, y, w, above], labels[i]!, { ...ITEM_TITLE, color: s.ink(c.primary), ...mid, maxLines: 1, minPt: 16, maxPt: 20 });
    const around = above ? 0 : air;
    s.text([x, y + above - around, w, h + 2 * around], text, alike);
    y += above + h + gap;
  });
});

export const cardsRow = layoutBuilder((s, content) => {
  const { B, c, ctx } = s;
  const items = content.items.slice(0, 4);
  const n = items.length;
  // Beside a picture four cards in a row would be narrower than a word.
  const [columns, rows] = s.narrow && n === 4 ? [2, 2] : [n, 1];
  const [w, room] = [(B.w + 0.25) / columns - 0.25, (B.h - 0.9) / rows - 0.25];
  const [icons, paper] = [items.some((item) => itemIcon(item, ctx)), usesPaperCards(ctx)];
  const titleBelow = rows === 1 && (icons || paper);
  const header = titleBelow ? (icons ? 1.95 : 1.85) : rows === 1 ? 1.3 : 0.9;
  const [titleX, titleY, titleW, titleH] = titleBelow ? [0.25, header - 1, w - 0.5, 0.85] : [0.9, 0.15, w - (icons ? 1.7 : 1.1), Math.min(0.7, header - 0.2)];
  const [numbers, labels, texts] = [cardNumbers(items), items.map((item) => item.label), items.map((item) => item.text)];
  const title = { ...ITEM_TITLE, color: paper ? c.heading : s.ink(c.primary), valign: paper && titleBelow ? 'top' : 'middle', maxLines: 2 } as const;
  const titles = s.groupFitSize([titleW, titleH], labels, title);
  const bodies = s.groupFitSize([w - 0.5, room - header - 0.3], texts, s.growingBody(n <= 2 ? 32 : n === 3 ? 30 : 26, s.ink(c.body)));
  const h = bodies.overflow ? room : Math.min(room, Math.max(3.4, header + bodies.usedH + 0.4));
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const [x, y] = [B.x + (i % columns) * (w + 0.25), B.y + 1.15 + (room - h) * 0.45 + Math.floor(i / columns) * (h + 0.25)];
    const corner = [icons ? x + w - 0.75 : x + 0.25, y + 0.25, 0.5, 0.5] as const;
    const icon = itemIcon(item, ctx);
    cardBackground(s, [x, y, w, h]);
    if (!paper) addNumberBadge(s, corner, numbers[i]!, 12);
    else s.text(corner, numbers[i]!, icons ? { ...numeral(18, c.primary), align: 'right' } : numeral(numbers[i]!.length > 2 ? 18 : 26, c.primary));
    if (icon) s.icon([x + 0.25, y + 0.25, 0.5, 0.5], icon, s.ink(c.primary));
    s.text([x + titleX, y + titleY, titleW, titleH], item.label, titles.style);
    s.text([x + 0.25, y + header, w - 0.5, h - header - 0.25], item.text, bodies.style);
  });
});

export const iconGrid = layoutBuilder((s, content) => {
  const { B, c } = s;
  const items = content.items.slice(0, 6);
  const columns = items.length === 4 ? 2 : 3;
  const [rows, room] = [Math.ceil(items.length / columns), B.h - 1.15];
  const [w, rowH] = [(B.w - 0.25 * (columns - 1)) / columns, (room - 0.25 * (rows - 1)) / rows];
  const texts = items.map((item) => item.text);
  const bodies = s.groupFitSize([w - 0.5, rowH - 1.1], texts, s.growingBody(rows > 1 ? 24 : 28, s.ink(c.body)));
  const h = bodies.overflow ? rowH : Math.min(rowH, Math.max(2.4, bodies.usedH + 1.2));
  const top = B.y + 1.15 + (rowH - h) * rows * 0.45;
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const [x, y] = [B.x + (i % columns) * (w + 0.25), top + Math.floor(i / columns) * (h + 0.25)];
    const icon = itemIcon(item, s.ctx);
    const inset = icon ? 0.9 : 0.25;
    cardBackground(s, [x, y, w, h]);
    if (icon) s.icon([x + 0.25, y + 0.25, 0.5, 0.5], icon, s.ink(c.primary));
    s.text([x + inset, y + 0.25, w - 0.25 - inset, 0.5], item.label, { ...ITEM_TITLE, color: s.ink(c.primary), ...mid, maxLines: 1 });
    s.text([x + 0.25, y + 0.9, w - 0.5, h - 1.1], item.text, bodies.style);
  });
});

export const checklist = layoutBuilder((s, content) => {
  const { B, c } = s;
  const items = content.items.slice(0, 6);
  const h = Math.min(1.1, (B.h - 1.25) / items.length);
  const rows = s.groupFitSize([B.w - 0.8, h], items.map(labelledText), { ...BODY, color: s.ink(c.body), ...mid });
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const y = B.y + 1.25 + i * h;
    s.icon([B.x, y + (h - 0.5) / 2, 0.5, 0.5], itemIcon(item, s.ctx) ?? 'circle-check', s.ink(c.primary));
    s.text([B.x + 0.8, y, B.w - 0.8, h], labelledText(item), rows.style);
  });
});

export const contrastTwoCol = layoutBuilder((s, content) => {
  const { B, c, ctx } = s;
  const [y, w, h] = [B.y + 1.15, (B.w - 1.4) / 2, B.h - 1.15];
  const paper = usesPaperCards(ctx) ? c.paper : undefined;
  const sides = [
    { x: B.x, ink: c.body, fill: paper ?? (ctx.overlay ? veil(c.overlay, 30) : c.surface), line: stroke(c.muted, 1.1) },
    { x: B.r - w, ink: c.primary, fill: paper ?? tintFill(ctx, 91, 8), line: stroke(c.primary, 1.1, ctx.overlay ? 18 : 45) },
  ];
  plainHeading(s, content.heading);
  sides.forEach(({ x, ink, fill, line }, i) => {
    s.rect([x, y, w, h], { role: 'container', radius: ctx.theme.radius.card, fill, line });
    s.text([x + 0.35, y + 0.3, w - 0.7, 0.7], content.items[i]?.label ?? '', { ...ITEM_TITLE, color: s.ink(ink), ...centred, maxLines: 1 });
    s.text([x + 0.35, y + 1.15, w - 0.7, h - 1.45], content.items[i]?.text ?? '', { ...BODY, color: s.ink(c.heading), ...ctr });
  });
  const disc = squareAround(B.x + B.w / 2, y + h / 2, 0.7);
  s.ellipse(disc, { fill: c.primary });
  s.text(disc, 'vs', { ...fixedLabel(16, c.onPrimary), ...ctr });
});

function writingLine(s: LayoutCanvas, x: number, y: number): void {
  s.line([x, y, s.B.r, y], s.ctx.overlay ? 'CBD5E1' : s.c.muted, 1.5, { dash: 'dot' });
}

function drawOneQuestion(s: LayoutCanvas, content: SlideContent, { label, text }: SlideItem): void {
  const { B, c } = s;
  const [y, room, answered] = [B.y + 1.15, B.h - 1.15, !!text.trim()];
  const panel = { x: B.x, y, w: s.narrow ? 2.4 : 3.6, h: room };
  const [x, h] = [B.x + panel.w + 0.5, answered ? room / 2 : Math.min(2.4, room / 2)];
  s.rect(panel, { radius: s.radius(0.16), fill: c.primary });
  s.text(panel, 'Q', { ...numeral(s.narrow ? 110 : 150, c.onPrimary), ...ctr });
  s.text([x, y, B.r - x, h], label, { ...s.statement(content), color: s.ink(c.heading), valign: answered ? 'middle' : 'bottom' });
  s.text([x, y + h + 0.2, B.r - x, room - h - 0.2], text, { ...BODY, color: s.ink(c.body) });
  if (!answered) for (const line of [1, 2, 3]) writingLine(s, x, y + h + 0.25 + line * Math.min(0.78, (room - h - 0.45) / 3));
}

/** An item's label is the question, its text the answer. */
export const qaStack = layoutBuilder((s, content) => {
  const { B, c } = s;
  const items = content.items.slice(0, 3);
  plainHeading(s, content.heading);
  if (items.length === 1 && items[0]?.label.trim()) return drawOneQuestion(s, content, items[0]);
  const [x, w, h] = [B.x + 0.8, B.w - 0.8, (B.h - 1.15) / items.length];
  const texts = items.map((item) => item.text);
  const answers = s.groupFitSize([w, 0.55 * h - 0.1], texts, { ...BODY, color: s.ink(c.body) });
  const badge = (letter: string, y: number) => {
    s.rect([B.x, y, 0.5, 0.5], { ...numberBadgeShape(s.ctx), fill: c.primary });
    s.text([B.x, y, 0.5, 0.5], letter, { ...fixedLabel(14, c.onPrimary), ...ctr });
  };
  items.forEach(({ label, text }, i) => {
    const y = B.y + 1.15 + i * h;
    const answerY = y + 0.45 * h;
    if (label.trim()) badge('Q', y + 0.05);
    s.text([x, y + 0.05, w, 0.4 * h - 0.05], label, { ...ITEM_TITLE, color: s.ink(c.heading), maxLines: 2 });
    if (text.trim()) badge('A', answerY);
    else if (items.length <= 2) for (const line of [1, 2]) writingLine(s, x, answerY + 0.15 + line * Math.min(0.62, (0.55 * h - 0.3) / 2));
    s.text([x, answerY, w, 0.55 * h - 0.1], text, answers.style);
  });
});
