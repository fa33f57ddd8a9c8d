/** Whole slides on the plain background, with hairlines and outlined icons. Several families use them. */
import { centred, ctr, mid } from '../layouts/canvas';
import { coverLines, detailText, displayTitle, hasBoth, itemIconOr, joinWithDots, shownText, splitEyebrowTitle, tagAndRowText, twoDigits } from '../layouts/items';
import { scaledPt } from '../layouts/layoutContext';
import type { SlideContent, SlideItem } from '../model/slideContent';
import { itemIcon } from '../scene/icons';
import { type Place, squareAround, stroke } from '../scene/primitives';
import { fitsBadly, type TextNode, textBlockHeight } from '../scene/sceneNode';
import { SLIDE_WIDTH } from '../scene/tokens';
import { decline, type FamilyText, type Frame, LABEL, NUMERAL, ONE_LINE, PANEL_HEIGHT } from './frame';
import { decisionText, pointParts, prayerText, severalItems } from './needs';

export const smallLabel = ({ c }: Frame) => ({ ...LABEL, size: [14, 16], color: c.primary }) as const;
/** Service, passage and date are read from the last row, too. */
export const COVER_PT = 24;
export const coverLabel = ({ c }: Frame) => ({ ...LABEL, size: [COVER_PT, COVER_PT], color: c.primary }) as const;
export const itemTitle = ({ c }: Frame) => ({ head: true, color: c.heading }) as const;
export const keySentence = ({ c }: Frame, { emphasis }: SlideContent) => ({ head: true, role: 'body', color: c.heading, edit: true, emphasis }) as const;
export const subLine = ({ c }: Frame) => ({ size: [20, 26], color: c.body, lines: 2, ls: 1.3, edit: true }) as const;

/** Smaller than this a title is no larger than what stands under it. */
const LEAST_TITLE_PT = 40;

/** On its usual lines, and on up to four before it would grow small. One that pauses rather has a line for each phrase. */
export function drawCoverTitle(f: Frame, place: Place, { heading }: SlideContent, style: FamilyText): TextNode {
  const usual = style.lines ?? 2;
  const phrases = heading.trim().split(/[,:;，：—–]\s+/).length;
  const tried = [phrases > 1 ? Math.min(phrases, usual) : usual, usual, 3, 4].flatMap((lines) => f.fit('heading', place, heading, { ...style, lines }) ?? []);
  const good = tried.filter((node) => !fitsBadly(node));
  const largest = good.toSorted((a, b) => b.fontSize - a.fontSize)[0];
  const title = good.find(({ fontSize }) => fontSize >= scaledPt(f.ctx, LEAST_TITLE_PT)) ?? largest ?? tried.at(-1);
  return f.add(title) ?? decline('no heading');
}

/** The lines of a cover in one, with the date last; where that is too long, the last has a line of its own. */
export function drawCoverSubtitle(f: Frame, [x, y, w]: [x: number, y: number, w: number], content: SlideContent, ink: Pick<FamilyText, 'color' | 'bold'>): void {
  const { date, others } = coverLines(content, f.ctx.locale);
  const parts = [...others, date].filter(Boolean);
  const inTwo = [joinWithDots(parts.slice(0, -1)), ...parts.slice(-1)].filter(Boolean);
  const style = { ...ink, role: 'subheading', ls: 1.2 } as const;
  const isDrawn =
    f.attempt(() => f.text('subheading', [x, y, w, 0.5], joinWithDots(parts), { ...style, size: COVER_PT, ...ONE_LINE })) ||
    f.attempt(() => f.text('subheading', [x, y, w, 0.9], inTwo, { ...style, size: COVER_PT, lines: 2 }));
  if (!isDrawn) f.text('subheading', [x, y, w, 0.9], inTwo, { ...style, size: [18, COVER_PT], lines: 2 });
}

function addFamilyHeading(f: Frame, heading: string, y = 0.75): void {
  f.text('heading', [f.L, y, Math.min(10.5, f.W), 0.95], heading, { ...itemTitle(f), size: [28, 40], ...ONE_LINE, edit: true });
}

function addRowText(f: Frame, item: SlideItem, i: number, [y, h]: [y: number, h: number]): void {
  f.text(`items.${i}.body`, [f.L + 5.3, y + 0.05, f.W - 5.3, h - 0.1], detailText(item), { size: [19.5, 22], color: f.c.body, lines: 2, ls: 1.2, ...mid });
}

/** Titles alone are large, and over the full width. */
function drawPillarRows(f: Frame, items: SlideItem[]): void {
  const { L, R, W, c } = f;
  const [h, w] = [4.5 / items.length, items.some(hasBoth) ? 4 : W - 1.05];
  const title = f.alike(items.map(displayTitle), [w, h - 0.1], { ...itemTitle(f), size: [18, w > 4 ? 36 : 26], bold: true, lines: 2, ls: 1.15, ...mid });
  items.forEach((item, i) => {
    const y = 1.95 + i * h;
    f.hairline([L, y, R, y]);
    f.text(`items.${i}.number`, [L, y + 0.05, 0.95, h - 0.1], twoDigits(i + 1), { ...NUMERAL, size: 26, color: c.primary, head: true, ...mid });
    f.text(`items.${i}.title`, [L + 1.05, y + 0.05, w, h - 0.1], displayTitle(item), title);
    addRowText(f, item, i, [y, h]);
  });
  f.hairline([L, 6.45, R, 6.45]);
}

export function buildFamilyPillars(f: Frame, content: SlideContent, { bigNum }: { bigNum: boolean }): void {
  f.requireFullWidth();
  const { L, W, c, ctx } = f;
  const items = severalItems(content);
  addFamilyHeading(f, content.heading);
  if (items.length > 3 || !items.some((item) => hasBoth(item) || item.icon)) {
    drawPillarRows(f, items);
    return;
  }
  const [pitch, icons] = [W / items.length, items.some((item) => itemIcon(item, ctx))];
  const titleOf = (both: boolean) => {
    const alike = items.filter((item) => hasBoth(item) === both).map(displayTitle);
    const style = { ...itemTitle(f), size: [22, both ? 28 : 34], bold: true, lines: both ? 2 : 6, ls: 1.18 } as const;
    return f.alike(alike, [pitch - 0.75, both ? 1.25 : 2.6], style);
  };
  items.forEach((item, i) => {
    const [edge, inset, both] = [L + i * pitch, i ? 0.4 : 0, hasBoth(item)];
    const [x, w, iconX] = [edge + inset, pitch - inset - 0.35, edge + pitch - (i === items.length - 1 ? 0.55 : 0.95)];
    if (i) f.hairline([edge, 2.55, edge, 6.35]);
    if (bigNum) f.text(`items.${i}.number`, [x, 2.45, 1.6, 1.1], twoDigits(i + 1), { ...NUMERAL, size: 54, color: c.primary, head: true });
    else {
      f.line([x, 2.55, x + 0.6, 2.55], c.primary, 2.25);
      f.text(`items.${i}.number`, [x, 2.75, 1.2, 0.5], twoDigits(i + 1), { ...NUMERAL, size: 18, color: c.primary, bold: true });
    }
    if (icons) f.icon([iconX, bigNum ? 2.7 : 2.75, 0.55, 0.55], itemIconOr(ctx, item, 'star'), c.primary, { key: `items.${i}.icon` });
    f.text(`items.${i}.title`, [x, 3.65, w, both ? 1.25 : 2.6], displayTitle(item), titleOf(both));
    f.text(`items.${i}.body`, [x, 5, w, 1.35], detailText(item), { size: [19.5, 21.5], color: c.body, lines: 3, ls: 1.35 });
  });
}

interface DetailLook {
  round: boolean;
  /** The verse stands in the heading colour. */
  verseInk: boolean;
}

function drawVersePanel(f: Frame, w: number, { label, lines }: { label: string; lines: string[] }, { round, verseInk }: DetailLook): void {
  const { c } = f;
  const x = f.R - w;
  const style = { size: [19.5, 21.5], color: verseInk ? c.heading : c.body, scripture: true, verseNumbers: c.primary, ls: 1.5 } as const;
  const trial = f.fit('', [0, 0, w - 0.8, 2.8], lines, style);
  if (trial?.overflow) decline('the verse does not fit its panel');
  const h = trial ? Math.min(3.75, textBlockHeight(trial) + 1.35) : 2.6;
  f.rect([x, 1.15, w, h], { key: 'items.0.card', role: 'container', radius: round ? 0.06 : undefined, fill: c.surface });
  f.rect([x, 1.15, 0.07, h], { fill: c.primary });
  if (trial) {
    f.text('items.0.title', [x + 0.45, 1.4, w - 0.8, 0.45], label, smallLabel(f));
    f.text('items.0.body', [x + 0.45, 1.95, w - 0.8, h - 0.95], lines, style);
  } else {
    f.icon([x + (w - 0.6) / 2, 1.5, 0.6, 0.6], 'book-open', c.primary, { key: 'items.0.icon' });
    f.text('items.0.title', [x + 0.4, 2.3, w - 0.8, 1.1], label, { ...itemTitle(f), size: [20, 30], bold: true, role: 'label', ...ctr, lines: 2 });
  }
}

export function buildFamilyPointDetail(f: Frame, content: SlideContent, look: DetailLook): void {
  f.requireFullWidth();
  const { L, R, W, c } = f;
  const { key, verse, apply } = pointParts(content);
  const panelW = Math.min(4.5, 0.38 * W);
  const headingW = Math.min(8, verse ? W - panelW - 0.3 : W);
  const parts = splitEyebrowTitle(content.heading);
  if (parts) {
    f.text('label', [L, 0.75, headingW, 0.32], parts.eyebrow, { ...smallLabel(f), size: [12, 15], edit: true });
    f.text('heading', [L, 1.07, headingW, 0.5], parts.title, { ...itemTitle(f), size: [18, 24], bold: true, ...ONE_LINE, edit: true });
  } else f.text('heading', [L, 0.75, headingW, 0.34], content.heading, { ...smallLabel(f), edit: true });
  const top = parts ? 1.75 : 1.15;
  const sentence = { ...keySentence(f, content), size: [30, 42], ls: 1.22, lines: apply ? 4 : 6, valign: apply ? 'top' : 'middle' } as const;
  f.text('statement.main', [L, top, verse ? W - panelW - 0.6 : W, (apply ? 4.6 : 6.2) - top], key, sentence);
  if (verse) drawVersePanel(f, panelW, verse, look);
  if (!apply) return;
  const item = `items.${verse ? 1 : 0}`;
  f.hairline([L, 5.3, R, 5.3]);
  f.icon([L, 5.62, 0.48, 0.48], 'target', c.primary, { key: `${item}.icon` });
  f.text(`${item}.title`, [L + 0.65, 5.55, 2.1, 0.62], apply.label.trim() || f.t('적용', 'Apply'), smallLabel(f));
  f.text(`${item}.body`, [L + 2.95, 5.45, W - 2.95, 0.95], shownText(apply), { size: [20, 26], color: c.heading, bold: true, lines: 2, ls: 1.2, ...mid, edit: true });
}

/** Two or three steps stand side by side if they fit so; else, and when there are more, one under the other. */
export function buildFamilyFlow(f: Frame, content: SlideContent, { mutedLine }: { mutedLine: boolean }): void {
  f.requireFullWidth();
  const { L, W, c } = f;
  const items = severalItems(content);
  const [n, quiet] = [items.length, mutedLine ? c.muted : c.primary];
  const number = { ...LABEL, role: 'number', size: [14, 14], color: c.muted } as const;
  const titleInk = (i: number) => (i === n - 1 ? c.primary : c.heading);
  const drawFlowNode = (i: number, cx: number, cy: number, d: number) => {
    const last = i === n - 1;
    f.circle(cx, cy, d, { fill: last ? c.primary : c.background, line: stroke(last ? c.primary : quiet, 1.25) });
    f.icon(squareAround(cx, cy, d / 2), itemIconOr(f.ctx, items[i]!, 'sparkles'), last ? c.onPrimary : c.primary, { key: `items.${i}.icon` });
  };
  const drawFlowRow = () => {
    const w = W / n;
    const title = f.alike(items.map(displayTitle), [w - 0.4, 0.75], { ...itemTitle(f), size: [22, 34], ...ctr, ...ONE_LINE });
    f.line([L + w / 2, 3.05, L + W - w / 2, 3.05], c.border, 1.25);
    items.forEach((item, i) => {
      const x = L + i * w;
      drawFlowNode(i, x + w / 2, 3.05, 0.95);
      if (i < n - 1) f.rect([x + w - 0.09, 2.94, 0.18, 0.22], { shape: 'chevron', fill: quiet });
      f.text(`items.${i}.number`, [x + 0.2, 3.85, w - 0.4, 0.5], twoDigits(i + 1), { ...number, ...ctr });
      f.text(`items.${i}.title`, [x + 0.2, 4.35, w - 0.4, 0.75], displayTitle(item), { ...title, color: titleInk(i) });
      f.text(`items.${i}.body`, [x + 0.25, 5.1, w - 0.5, 1.45], detailText(item), { size: [19.5, 21.5], color: c.body, ...ctr, lines: 4, ls: 1.3 });
    });
  };
  addFamilyHeading(f, content.heading);
  if (n <= 3 && f.attempt(drawFlowRow)) return;
  const [h, spine] = [4.5 / n, L + 0.4];
  f.line([spine, 1.95 + h / 2, spine, 6.45 - h / 2], c.border, 1.25);
  items.forEach((item, i) => {
    const [y, title] = [1.95 + i * h, { size: [18, 26], color: titleInk(i), head: true, lines: 2, ls: 1.12, ...mid } as const];
    drawFlowNode(i, spine, y + h / 2, Math.min(0.66, h - 0.18));
    if (i < n - 1) f.rect([spine - 0.09, y + h - 0.11, 0.18, 0.22], { shape: 'chevron', rotate: 90, fill: quiet });
    f.text(`items.${i}.number`, [L + 1, y + 0.05, 0.7, h - 0.1], twoDigits(i + 1), number);
    f.text(`items.${i}.title`, [L + 1.75, y + 0.05, hasBoth(item) ? 3.3 : W - 1.75, h - 0.1], displayTitle(item), title);
    addRowText(f, item, i, [y, h]);
  });
}

export function buildFamilyRecap(f: Frame, content: SlideContent, { titleAccent }: { titleAccent: boolean }): void {
  f.requireFullWidth();
  const { L, R, c } = f;
  const items = severalItems(content);
  const [x, h] = [L + 5, 5.3 / items.length];
  const beside = f.alike(items.filter(hasBoth).map(displayTitle), [2.5, h - 0.4], {
    size: [22, 36],
    color: titleAccent ? c.primary : c.heading,
    head: true,
    ...ONE_LINE,
  });
  f.text('decor.count', [L - 0.2, 0.9, 4.2, 3.9], String(items.length), { ...NUMERAL, size: 250, color: c.primary, head: true, ...centred, ls: 1 });
  f.text('heading', [L, 4.85, 3.8, 1.2], content.heading, { ...itemTitle(f), size: [20, 26], ...ctr, lines: 2, ls: 1.2, edit: true });
  f.hairline([L + 4.45, 1, L + 4.45, 6.3]);
  items.forEach((item, i) => {
    const [y, both] = [1 + i * h, hasBoth(item)];
    if (i) f.hairline([x, y, R, y]);
    f.text(`items.${i}.number`, [x, y + 0.2, 0.8, h - 0.4], twoDigits(i + 1), { ...LABEL, role: 'number', size: [18, 18], color: c.primary });
    f.text(`items.${i}.title`, [x + 0.85, y + 0.2, both ? 2.5 : R - x - 0.85, h - 0.4], displayTitle(item), both ? beside : { ...beside, size: [22, 36], lines: 2 });
    f.text(`items.${i}.body`, [x + 3.45, y + 0.2, R - x - 3.45, h - 0.4], detailText(item), { size: [19.5, 23], color: c.body, lines: 2, ls: 1.25, ...mid });
  });
}

export function buildFamilyChecklist(f: Frame, content: SlideContent): void {
  f.requireFullWidth();
  const { L, R, W, c } = f;
  const rows = severalItems(content, 6).map(tagAndRowText);
  const [h, shape] = [Math.min(1.2, 4.15 / rows.length), f.ctx.theme.style.checkShape ?? 'rect'];
  const side = Math.min(0.46, h - 0.2);
  addFamilyHeading(f, content.heading, 0.8);
  rows.forEach(({ tag, text }, i) => {
    const y = 2.2 + i * h;
    f.hairline([L, y, R, y]);
    f.rect([L, y + (h - side) / 2, side, side], { key: `items.${i}.icon`, shape, radius: 0.1, line: stroke(c.primary, 1.5) });
    f.text(`items.${i}.body`, [L + 0.8, y + 0.08, W - (tag ? 2.6 : 0.8), h - 0.16], text, { size: [20, 28], color: c.heading, bold: true, ...ONE_LINE, edit: true });
    f.text(`items.${i}.title`, [R - 1.6, y + 0.08, 1.6, h - 0.16], tag, { ...smallLabel(f), color: c.muted, align: 'right' });
  });
  f.hairline([L, 2.2 + rows.length * h, R, 2.2 + rows.length * h]);
}

/** The ground of a closing slide, unless the whole slide is deep already, and the inks that read on it. */
export function drawDeepPanel(f: Frame) {
  const { c } = f;
  if (f.ctx.face) return { drawn: false, ink: c.heading, accent: c.primary };
  f.rect([0, 0, SLIDE_WIDTH, PANEL_HEIGHT], { key: 'decor.panel', fill: c.deep });
  return { drawn: true, ink: c.onDeep, accent: c.deepAccent };
}

interface Closing {
  kind: 'decision' | 'prayer';
  size: readonly [min: number, max: number];
  center: boolean;
}

export function buildClosingStatement(f: Frame, content: SlideContent, { kind, size, center }: Closing): void {
  const { L, W } = f;
  const isPrayer = kind === 'prayer';
  const text = isPrayer ? prayerText(f, content) : decisionText(content);
  const [eyebrowKey, mainKey] = isPrayer ? ['heading', 'items.0.body'] : ['items.0.title', 'statement.main'];
  const { ink, accent } = drawDeepPanel(f);
  const eyebrow = { ...smallLabel(f), size: [14, COVER_PT], color: accent, edit: true } as const;
  const main = { ...keySentence(f, content), size, color: ink, emphasisColor: accent, head: !isPrayer, scripture: isPrayer, ...mid };
  if (center) {
    f.text(eyebrowKey, [L, 1.5, W, 0.5], content.heading, { ...eyebrow, ...ctr });
    f.text(mainKey, [L + 0.6, 2.1, W - 1.2, isPrayer ? 4 : 3], text, { ...main, ...ctr, ls: 1.25 });
  } else {
    f.text(eyebrowKey, [L, 0.85, Math.min(6, W), 0.5], content.heading, eyebrow);
    f.text(mainKey, [L, isPrayer ? 1.45 : 2, Math.min(isPrayer ? W : 9.6, W), isPrayer ? 4.5 : 3.9], text, { ...main, ls: 1.22 });
    f.line([L, 6.15, L + 1, 6.15], accent, 2);
  }
}
