import { centred, ctr, mid } from '../layouts/canvas';
import {
  coverTexts,
  detailText,
  displayTitle,
  hasBoth,
  itemIconOr,
  mentionsResponse,
  parsePointProgress,
  referenceLines,
  tagAndRowText,
  twoDigits,
  verseSlideReference,
} from '../layouts/items';
import type { SlideItem } from '../model/slideContent';
import { BLACK, contrastRatio, isDarkColor, mixHex, WHITE } from '../scene/colors';
import { type Paint, type Place, stroke, veil } from '../scene/primitives';
import { textBlockHeight } from '../scene/sceneNode';
import { SLIDE_WIDTH } from '../scene/tokens';
import { decline, type Family, type FamilyBuilder, type Frame, LABEL, NUMERAL, ONE_LINE, PANEL_HEIGHT, SCRIPTURE_SIZE, snapBoxToText, VARIANT_FRAME } from './frame';
import { firstReadableInk, strongInk } from './ink';
import { pointParts, readingTitle, severalItems, statementTexts, verseTexts } from './needs';
import { COVER_PT, drawCoverSubtitle, drawCoverTitle } from './shared';

const strong = (color: string) => ({ role: 'heading', bold: true, color }) as const;
const figure = (size: number, color: string) => ({ ...NUMERAL, size, color, bold: true, ls: 1 }) as const;
const inkOnAccent = ({ c }: Frame): string => strongInk(c.deepAccent, c.heading, c.deep, BLACK);
const accentTag = ({ c }: Frame): [fill: string, ink: string] => [c.deepAccent, strongInk(c.deepAccent, c.deep, BLACK)];

/** A block of colour. A dark one on a dark slide gets a thin edge. */
const block = ({ c }: Frame, fill: string): Paint => ({
  fill,
  line: isDarkColor(c.background) && contrastRatio(fill, c.background) < 2 ? stroke(WHITE, 0.75) : undefined,
});
const card = (f: Frame, i: number): Paint => ({ key: `items.${i}.card`, role: 'container', ...block(f, f.point(i).soft) });

function drawDeepBackdrop(f: Frame, fill: string): void {
  f.rect([0, 0, f.ctx.symbolBox ? f.R + 0.4 : SLIDE_WIDTH, PANEL_HEIGHT], { fill });
}

function drawPosterTag(f: Frame, key: string, [x, y, w]: [x: number, y: number, w: number], text: string, [fill, color]: [fill: string, ink: string], size = 16): void {
  const h = size / 32;
  f.rect([x, y, w, h], { fill });
  f.text(key, [x, y, w, h], text, { ...LABEL, size, color, ...ctr });
}

function drawPosterHeading(f: Frame, heading: string): void {
  f.text('heading', [f.L, f.top, f.W, 1], heading, { ...strong(f.c.heading), size: [26, 44], ...ONE_LINE });
}

function drawItemIcon(f: Frame, place: Place, item: SlideItem, i: number): void {
  f.icon(place, itemIconOr(f.ctx, item, 'star'), f.point(i).deep, { key: `items.${i}.icon`, strokeWidth: 2 });
}

const titleCenter: FamilyBuilder = (f, content) => {
  const { L, W, top, c, ctx } = f;
  const [w, hasSubtitle] = [ctx.symbolBox ? W : Math.min(7.6, W), coverTexts(content).length > 0];
  if (!ctx.face) drawDeepBackdrop(f, c.deep);
  const title = drawCoverTitle(f, [L, 2, w, 3.2], content, { ...strong(c.onDeep), size: [44, 92], lines: 3, ls: 1.08 });
  const above = ctx.service ? 1 : 0;
  const y = Math.max(top, (top - 0.15 + f.bottom - above - textBlockHeight(title) - 0.41 - (hasSubtitle ? 0.8 : 0)) / 2);
  if (ctx.service) drawPosterTag(f, 'family.service', [L, y, f.tagWidth(ctx.service, COVER_PT, 2.4, w)], ctx.service, accentTag(f), COVER_PT);
  const barY = y + above + snapBoxToText(title, y + above) + 0.25;
  f.rect([L, barY, 1.8, 0.16], { fill: c.deepAccent });
  drawCoverSubtitle(f, [L, barY + 0.46, w], content, { color: c.onDeepMuted, bold: true });
};

const verseQuote: FamilyBuilder = (f, content) => {
  const { L, R, top, c } = f;
  const ink = inkOnAccent(f);
  const verses = { size: SCRIPTURE_SIZE, color: c.heading, scripture: true, verseNumbers: c.primary, ls: 1.45, ...mid } as const;
  f.rect([0, 0, 4.7, PANEL_HEIGHT], { fill: c.deepAccent });
  f.text('family.label', [L, top + 0.3, 3.5, 0.4], readingTitle(f, content), { ...LABEL, size: 16, color: ink, edit: false });
  f.text('heading', [L, top + 0.8, 3.55, 2.7], referenceLines(verseSlideReference(content)), { ...strong(ink), size: [30, 54], ls: 1.05, edit: false });
  f.icon([L, 5.32, 0.7, 0.7], 'book-open', ink, { key: 'scripture.mark', strokeWidth: 2 });
  f.text('scripture.body', [5.4, top + 0.2, R - 5.4, f.bottom - top - 0.2], verseTexts(content), verses);
};

const bigIdeaHero: FamilyBuilder = (f, content) => {
  const { L, W, top, c } = f;
  const { statement, sub } = statementTexts(content);
  const [heading, subH, responds] = [content.heading.trim(), sub ? 0.95 : 0, mentionsResponse(content.heading)];
  const main = { ...strong(c.onDeep), size: [38, 62], ls: 1.15, ...mid, emphasis: content.emphasis, emphasisColor: c.deepAccent } as const;
  drawDeepBackdrop(f, responds ? mixHex(c.deep, BLACK, 0.5) : c.deep);
  if (responds) {
    f.rect([8.733, 0.75, 3.8, 0.42], { rotate: 348, fill: c.deepAccent });
    f.rect([9.033, 1.3, 3.8, 0.14], { rotate: 348, fill: f.point(3).soft });
  }
  if (heading) drawPosterTag(f, 'items.0.title', [L, top + 0.2, f.tagWidth(heading, 16, 1.8, responds ? 8.4 - L : W)], heading, accentTag(f));
  f.text('statement.main', [L, top + 1.1, W, 4.62 - top - subH], statement, main);
  f.text('items.0.body', [L, 5.72 - subH, W, subH], sub, { size: [20, 26], color: c.onDeepMuted, bold: true, ...mid, lines: 2 });
  f.rect([L, 6.12, 1.8, 0.16], { fill: c.deepAccent });
};

function drawPosterRows(f: Frame, items: SlideItem[], { chevrons }: { chevrons: boolean }): void {
  const { L, R, W } = f;
  const h = (f.bottom - f.top - 1.2) / items.length - 0.1;
  items.forEach((item, i) => {
    const [ink, y] = [f.point(i).deep, f.top + 1.3 + i * (h + 0.1)];
    f.rect([L, y, W, h], card(f, i));
    f.text(`items.${i}.number`, [L + 0.25, y, 0.9, h], String(i + 1), { ...figure(40, ink), ...mid });
    if (chevrons && hasBoth(item)) f.rect([L + 5.2, y + h / 2 - 0.17, 0.18, 0.34], { shape: 'chevron', fill: ink });
    f.text(`items.${i}.title`, [L + 1.3, y + 0.05, chevrons ? 3.8 : 4, h - 0.1], displayTitle(item), { ...strong(ink), size: [18, 26], lines: 2, ls: 1.1, ...mid });
    f.text(`items.${i}.body`, [L + 5.5, y + 0.04, W - 6.5, h - 0.08], detailText(item), { size: [19.5, 21.5], color: ink, lines: 2, ls: 1.15, ...mid });
    drawItemIcon(f, [R - 0.8, y + h / 2 - 0.22, 0.44, 0.44], item, i);
  });
}

const pointPillars: FamilyBuilder = (f, content) => {
  const items = severalItems(content);
  drawPosterHeading(f, content.heading);
  if (items.length > 3) return drawPosterRows(f, items, { chevrons: false });
  const [y, w, h] = [f.top + 1.3, f.W / items.length, f.bottom - f.top - 1.3];
  // Titles alone have the whole card.
  const [titleH, lines, largest] = items.some(detailText) ? [1.2, 2, 28] : [h - 1.9, 5, 40];
  const title = f.alike(items.map(displayTitle), [w - 0.8, titleH], { ...strong(f.c.heading), size: [22, largest], lines, ls: 1.12 });
  items.forEach((item, i) => {
    const [color, x] = [f.point(i).deep, f.L + i * w];
    f.rect([x, y, w, h], card(f, i));
    f.text(`items.${i}.number`, [x + 0.4, y + 0.1, 1.6, 1.5], String(i + 1), figure(96, color));
    drawItemIcon(f, [x + w - 1, y + 0.45, 0.6, 0.6], item, i);
    f.text(`items.${i}.title`, [x + 0.4, y + 1.7, w - 0.8, titleH], displayTitle(item), { ...title, color });
    f.text(`items.${i}.body`, [x + 0.4, y + 3, w - 0.8, h - 3.2], detailText(item), { size: [19.5, 21.5], color, lines: 3, ls: 1.3 });
  });
};

const pointDivider: FamilyBuilder = (f, { heading, items: [item] }) => {
  const { L, R, top, c } = f;
  const [label, { current = 0, total = 0 } = {}] = [displayTitle(item), parsePointProgress(item?.value)];
  const [ink, cy, x] = [inkOnAccent(f), (top + f.bottom) / 2, current ? L + 4.2 : L];
  drawDeepBackdrop(f, c.deepAccent);
  if (current) f.text('items.0.number', [L - 0.2, cy - 2, 4.2, 4], twoDigits(current), { ...figure(220, ink), ...mid });
  const title = f.text('heading', [x, top, R - x, 2.6], heading, { ...strong(ink), size: [30, 60], lines: 3, ls: 1.08 }) ?? decline('no heading');
  const [above, squares] = [label ? 0.75 : 0, total >= 2 ? total : 0];
  const y = cy - (above + textBlockHeight(title) + (squares && 0.66)) / 2;
  if (label) drawPosterTag(f, 'items.0.title', [x, y, f.tagWidth(label, 16, 1.6, R - x)], label, [ink, c.deepAccent]);
  const [end, side] = [y + above + snapBoxToText(title, y + above), Math.min(0.36, (R - x + 0.14) / total - 0.14)];
  for (let i = 0; i < squares; i++) f.rect([x + i * (side + 0.14), end + 0.3, side, side], { fill: veil(ink, i + 1 === current ? 0 : 75) });
};

const pointDetail: FamilyBuilder = (f, content) => {
  const { L, R, W, top, c } = f;
  const { key, verse, apply } = pointParts(content);
  const [h, verseW, x] = [f.bottom - 3.55, apply ? 0.52 * W - 0.4 : W, verse ? L + 0.52 * W : L];
  const main = { ...strong(c.onDeep), size: [30, 42], lines: 3, ls: 1.12, emphasis: content.emphasis, emphasisColor: c.deepAccent } as const;
  f.rect([0, 0, SLIDE_WIDTH, 3.15], { fill: c.deep });
  f.text('label', [L, top - 0.05, W, 0.4], content.heading, { ...LABEL, size: 16, color: c.deepAccent });
  f.text('statement.main', [L, top + 0.45, W, Math.min(1.85, 2.45 - top)], key, main);
  if (verse?.lines.length) {
    f.text('items.0.title', [L, 3.55, verseW, 0.4], verse.label, { ...LABEL, size: 16, color: c.primary });
    f.text('items.0.body', [L, 4.05, verseW, h - 0.5], verse.lines, {
      size: [19.5, 21.5],
      color: c.heading,
      scripture: true,
      verseNumbers: c.primary,
      ls: 1.4,
      edit: false,
    });
  } else if (verse) {
    f.icon([L, 3.75, 0.7, 0.7], 'book-open', c.primary, { key: 'items.0.icon', strokeWidth: 2 });
    f.text('items.0.title', [L, 4.55, verseW, h - 1], verse.label, { size: [24, 36], color: c.heading, bold: true, role: 'label', lines: 2, ls: 1.1 });
  }
  if (!apply) return;
  f.rect([x, 3.55, R + 0.25 - x, h], { key: 'items.1.card', role: 'container', fill: c.deepAccent });
  f.text('items.1.title', [x + 0.4, 3.85, R - x - 0.6, 0.4], apply.label.trim() || f.t('적용', 'Application'), { ...LABEL, size: 16, color: inkOnAccent(f) });
  f.text('items.1.body', [x + 0.4, 4.35, R - x - 0.6, h - 1.1], apply.text, { ...strong(inkOnAccent(f)), size: [24, 34], lines: 4, ls: 1.12, ...mid });
};

const flowArrows: FamilyBuilder = (f, content) => {
  const { c } = f;
  const items = severalItems(content);
  drawPosterHeading(f, content.heading);
  if (items.length === 5) return drawPosterRows(f, items, { chevrons: true });
  const [w, y] = [(f.W - 0.3) / items.length + 0.3, f.top + 1.5];
  // A chevron's notch is 0.75 deep, and its title must stay clear of it.
  const title = f.alike(items.map(displayTitle), [w - 1.25, 1.2], { ...strong(c.heading), size: [18, 40], ...centred, lines: 2, ls: 1.05 });
  const body = { size: [19.5, 21.5], color: c.heading, bold: true, lines: 4, ls: 1.25 } as const;
  items.forEach((item, i) => {
    const x = f.L + i * (w - 0.3);
    f.rect([x, y, w, 1.5], { ...card(f, i), role: 'decor', shape: i ? 'chevron' : 'homePlate' });
    f.text(`items.${i}.title`, [x + (i ? 0.85 : 0.45), y + 0.15, w - 1.25, 1.2], displayTitle(item), { ...title, color: f.point(i).deep });
    f.icon([x + 0.25, y + 1.85, 0.55, 0.55], itemIconOr(f.ctx, item, 'sparkles'), c.primary, { key: `items.${i}.icon`, strokeWidth: 2 });
    f.text(`items.${i}.body`, [x + 0.25, y + 2.55, w - 0.75, f.bottom - y - 2.55], detailText(item), body);
  });
};

const recapNumbers: FamilyBuilder = (f, content) => {
  const { L, R, top, bottom, c } = f;
  const items = severalItems(content);
  const [n, cy, x, ink] = [items.length, (top + bottom) / 2, L + 4.9, inkOnAccent(f)];
  const h = Math.min(1.55, (bottom - top + 0.1) / n - 0.2);
  const title = f.alike(items.map(displayTitle), [2.4, h], { ...strong(c.heading), size: [22, 44], ...ONE_LINE });
  f.circle(L + 2.1, cy, 4, { fill: c.deepAccent });
  f.text('decor.count', [L + 0.1, cy - 1.85, 4, 2.8], String(n), { ...figure(190, ink), ...centred });
  f.text('heading', [L + 0.65, cy + 0.85, 2.9, 0.6], content.heading, { ...strong(ink), size: [20, 26], ...ctr, ...ONE_LINE });
  items.forEach((item, i) => {
    const [{ soft }, y] = [f.point(i), cy + (i - n / 2) * (h + 0.2) + 0.1];
    const sinksIn = soft === c.heading || contrastRatio(soft, c.background) < 1.25;
    f.rect([x, y, 0.22, h], { key: `items.${i}.card`, role: 'container', fill: sinksIn ? c.primary : soft });
    f.text(`items.${i}.number`, [x - 0.85, y, 0.7, h], twoDigits(i + 1), { ...figure(18, c.muted), align: 'right', ...mid });
    f.text(`items.${i}.title`, [x + 0.5, y, 2.4, h], displayTitle(item), title);
    f.text(`items.${i}.body`, [x + 3.1, y, R - x - 3.1, h], detailText(item), { size: [19.5, 23], color: c.body, ...mid, lines: 2, ls: 1.2 });
  });
};

const checklist: FamilyBuilder = (f, content) => {
  const { L, R, W, c } = f;
  const rows = severalItems(content, 6).map(tagAndRowText);
  const gap = rows.length > 4 ? 0.08 : 0.15;
  const h = Math.min(1.3, (f.bottom - f.top - 1.2 + gap) / rows.length - gap);
  const [side, shape] = [Math.min(0.55, h - 0.2), f.ctx.theme.style.checkShape === 'ellipse' ? 'ellipse' : 'rect'] as const;
  const style = { size: [22, 28], color: c.heading, bold: true, ...mid, lines: h >= 0.95 ? 2 : 1, ls: 1.1 } as const;
  drawPosterHeading(f, content.heading);
  rows.forEach(({ tag, text }, i) => {
    const [{ soft, deep }, y, tagW] = [f.point(i), f.top + 1.2 + i * (h + gap), tag ? f.tagWidth(tag, 16, 1.6, 2.6) : 0];
    if (i % 2 === 0) f.rect([L, y, W, h], { key: `items.${i}.deco`, fill: c.surfaceAlt });
    f.rect([L + 0.3, y + (h - side) / 2, side, side], { shape, line: stroke(c.heading, 3) });
    f.text(`items.${i}.body`, [L + 0.65 + side, y + 0.08, W - 0.7 - side - (tagW && tagW + 0.3), h - 0.16], text, style);
    if (tag) drawPosterTag(f, `family.tag.${i}`, [R - 0.05 - tagW, y + (h - 0.5) / 2, tagW], tag, [soft, deep]);
  });
};

/** Flat blocks of strong colour, square corners and very large numerals. */
export const POSTER: Family = {
  frame: VARIANT_FRAME,
  builders: { titleCenter, verseQuote, bigIdeaHero, pointPillars, pointDivider, pointDetail, flowArrows, recapNumbers, checklist },
  skin: {
    inset: 0.45,
    paint(f, { section, x0, compact }) {
      const { deepAccent, deep } = f.c;
      const [text, size] = [[section, f.ctx.service].filter(Boolean).join('  ·  '), compact ? 10 : 12];
      if (!text) return;
      const tag = [x0, compact ? 0.2 : 0.45, f.tagWidth(text, size, 1.8, 5), compact ? 0.24 : 0.34] as const;
      f.rect(tag, { key: 'decor.skin.tag', fill: deepAccent });
      f.chrome('chrome.skin.label', tag, text, { size, color: firstReadableInk(deepAccent, deep, BLACK, WHITE), bold: true, ...ctr });
    },
  },
};
