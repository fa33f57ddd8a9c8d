/*
 * Places the shapes and texts of four slide layouts: a large statement, a row of cards, one point
 * in detail, and a divider that shows how far the points have come. Where the size of a block
 * depends on its text, the text is measured first, then the block is centred and drawn,
 * backgrounds ahead of what stands on them. Many offsets occur twice, in a sum that reserves room
 * and again where the thing is drawn, so both have to change together.
 */
import { itemIcon } from '../scene/icons';
import { squareAround, stroke, veil } from '../scene/primitives';
import { type Box, textBlockHeight } from '../scene/sceneNode';
import { BODY, centred, ctr, edit, fixedLabel, ITEM_TITLE, type LayoutCanvas, layoutBuilder, mid, numeral } from './canvas';
import { displayTitle, itemIconOr, itemTexts, type PointProgress, parsePointProgress, splitPointParts, twoDigits } from './items';
import { headingTextWidth, pickSlideLocaleText } from './layoutContext';
import { addNumberBadge, cardBackground, eyebrowHeading, hasSquareNumbers, numberBadgeShape, plainHeading, statementPanel, usesBoxContainer } from './pieces';

export const bigIdeaHero = layoutBuilder((s, content) => {
  const { B, c, ctx } = s;
  const [first = '', second = ''] = itemTexts(content);
  const heading = content.heading.trim();
  const firstStyle = { ...s.statement(content), step: 'display', ...ctr } as const;
  const secondStyle = { ...BODY, step: 'h2', color: c.body, ...ctr } as const;
  const above = heading ? 0.8 : 0;
  // What the first text may take at most: 1.34 is the 0.64 around the two bars plus 0.35 above and
  // below the block, and 1.7 is the second text's largest height with its gap of 0.3. With
  // everything at its limit the block is B.h - 0.7, and top lands on B.y + 0.35.
  const most = B.h - 1.34 - above - (second ? 1.7 : 0);
  const firstH = Math.min(most, textBlockHeight(s.probe([B.w - 1.2, most], first, firstStyle)) + 0.3);
  const secondH = second ? Math.min(1.4, textBlockHeight(s.probe([B.w - 1.6, 1.4], second, secondStyle)) + 0.1) : 0;
  const block = above + 0.64 + firstH + (secondH && secondH + 0.3);
  const top = B.y + Math.max(0.35, (B.h - block) / 2);
  // y is the top of the first text. The upper bar starts 0.32 above it and the lower one ends 0.32
  // below it (0.25 + 0.07), which makes up the 0.64 in block.
  const [cx, y] = [B.x + B.w / 2, top + above + 0.32];
  if (usesBoxContainer(ctx)) statementPanel(s, [B.x + 0.1, top - 0.35, B.w - 0.2, block + 0.7]);
  if (heading) {
    const w = Math.min(0.8 * B.w, headingTextWidth(ctx, heading, 16) / ctx.theme.fitSafety + 0.8);
    s.rect([cx - w / 2, top, w, 0.5], { radius: hasSquareNumbers(ctx) ? 0.06 : 0.25, fill: c.primary });
    s.text([cx - w / 2, top, w, 0.5], heading, { ...fixedLabel(16, c.onPrimary), ...ctr, ...edit });
  }
  s.bar([cx - 0.65, y - 0.32, 1.3, 0.07]);
  s.text([B.x + 0.6, y, B.w - 1.2, firstH], first, firstStyle);
  s.bar([cx - 0.65, y + firstH + 0.25, 1.3, 0.07]);
  s.text([B.x + 0.8, y + firstH + 0.62, B.w - 1.6, secondH], second, secondStyle);
});

export const pointPillars = layoutBuilder((s, content) => {
  const { B, Q, c, ctx } = s;
  const items = content.items.slice(0, 5);
  const n = items.length;
  const [gap, room, small] = [n === 5 ? 0.16 : 0.25, Q.h - 0.1, n >= 4 || s.narrow];
  const w = (B.w + gap) / n - gap;
  // One item with an icon gives the whole row room for icons, and the others get a star, so the
  // titles stay level.
  const icon = items.some((item) => itemIcon(item, ctx)) ? (small ? 0.76 : 0.92) : 0;
  // From the card's top.
  const titleY = 0.72 + (icon && 1.55 * icon + 0.2);
  const textY = titleY + (small ? 1.35 : 1.25);
  const texts = items.map((item) => item.text);
  const bodies = s.groupFitSize([w - 0.4, room - textY - 0.25], texts, { ...s.growingBody(n <= 3 ? 26 : 22), ...ctr });
  // The body texts are given up together, never card by card: when none takes any height, when
  // they overflow, or when less than 0.9 is left for them.
  const titlesOnly = !bodies.usedH || bodies.overflow || room - textY - 0.25 < 0.9;
  const titleH = titlesOnly ? room - titleY - 0.3 : textY - titleY - 0.25;
  const titleTexts = items.map((item) => (titlesOnly ? displayTitle(item) : item.label));
  const titleSize = titlesOnly ? ({ step: 'h1', maxLines: 5, minPt: 16 } as const) : { maxLines: 3, minPt: 15 };
  const titles = s.groupFitSize([w - 0.24, titleH], titleTexts, { ...ITEM_TITLE, color: c.heading, ...centred, ...titleSize });
  const [needed, least] = titlesOnly ? [titleY + titles.usedH + 0.7, 0.4 * room] : [textY + bodies.usedH + 0.6, 0.6 * room];
  // Cards shrink to their content, but not below `least`, and only if that saves more than 0.5. In
  // a room of 5 with titles only, a need of 1.5 gives 2, a need of 3 gives 3, and 4.6 gives the
  // full 5.
  const h = needed < room - 0.5 ? Math.max(needed, least) : room;
  const y = Q.y + (Q.h - h) / 2;
  plainHeading(s, content.heading);
  items.forEach((item, i) => {
    const x = B.x + i * (w + gap);
    const [cx, iconY] = [x + w / 2, y + 0.72 + 0.775 * icon];
    cardBackground(s, [x, y, w, h]);
    s.text([x + 0.2, y + 0.28, w - 0.4, 0.36], twoDigits(i + 1), { ...numeral(16, c.primary), ...ctr });
    if (icon) {
      s.rect(squareAround(cx, iconY, 1.55 * icon), { ...numberBadgeShape(ctx, 0.22), fill: veil(c.primary, ctx.overlay ? 70 : 84) });
      s.icon(squareAround(cx, iconY, icon), itemIconOr(ctx, item, 'star'), c.primary);
    }
    s.text([x + 0.12, y + titleY, w - 0.24, titlesOnly ? h - titleY - 0.3 : titleH], titleTexts[i]!, titles.style);
    if (titlesOnly) return;
    s.line([cx - 0.45, y + textY - 0.14, cx + 0.45, y + textY - 0.14], c.primary, 2);
    s.text([x + 0.2, y + textY, w - 0.4, h - textY - 0.25], item.text, bodies.style);
  });
});

/**
 * Shrinks the card around the verse and centres it on the area's height. Without a probe result
 * the card keeps the full height and shows a book icon above the label.
 */
function drawVerseCard(s: LayoutCanvas, area: Box, { label, lines }: { label: string; lines: string[] }): void {
  const { c } = s;
  const style = { step: 'body', role: 'body', fontRole: 'scripture', color: c.body, verseNumbers: c.primary } as const;
  const [x, w, cy] = [area.x + 0.3, area.w - 0.6, area.y + area.h / 2];
  const probe = s.probe([w, area.h - 1.1], lines, style);
  // The lines start 0.85 down and end 0.25 above the card's edge, 1.1 in all; the other 0.15 is
  // slack over the measured height. An overflowing verse takes the whole area.
  const h = probe && !probe.overflow ? Math.min(area.h, textBlockHeight(probe) + 1.25) : area.h;
  cardBackground(s, [area.x, cy - h / 2, area.w, h]);
  if (probe) {
    s.text([x, cy - h / 2 + 0.25, w, 0.5], label, fixedLabel(16, c.primary));
    s.text([x, cy - h / 2 + 0.85, w, h - 1.1], lines, style);
  } else {
    s.icon([x + (w - 0.7) / 2, cy - 0.95, 0.7, 0.7], 'book-open', c.primary);
    s.text([x, cy - 0.1, w, 1], label, { step: 'h1', role: 'label', color: c.heading, bold: true, ...ctr, maxLines: 2 });
  }
}

export const pointDetail = layoutBuilder((s, content) => {
  const { B, Q, c } = s;
  const { key, verse, apply } = splitPointParts(content);
  // A verse leaves the key text 52% of the width. An application takes 1.65 off the height, of
  // which its band is 1.35.
  const [w, h] = [verse ? 0.52 * B.w : B.w, apply ? Q.h - 1.65 : Q.h];
  eyebrowHeading(s, content.heading);
  if (key) s.bar([B.x, Q.y + 0.1, 0.09, h - 0.2]);
  s.text([B.x + 0.4, Q.y, w - 0.4, h], key, s.statement(content));
  if (verse) drawVerseCard(s, { x: B.x + w + 0.3, y: Q.y, w: B.w - w - 0.3, h }, verse);
  if (!apply) return;
  const [y, label] = [B.b - 1.35, apply.label.trim() || pickSlideLocaleText(s.ctx, '적용', 'Apply')];
  s.rect([B.x, y, B.w, 1.35], { radius: s.radius(0.14), fill: c.primary });
  s.icon([B.x + 0.35, y + 0.375, 0.6, 0.6], 'target', c.onPrimary);
  s.text([B.x + 1.15, y + 0.15, 1.5, 1.05], label, { step: 'h2', role: 'label', color: c.onPrimary, bold: true, ...mid, maxLines: 2, minPt: 16 });
  s.text([B.x + 2.8, y + 0.12, B.w - 3.1, 1.11], apply.text, { ...BODY, color: c.onPrimary, ...mid });
});

/**
 * Dots stand 0.8 apart, or closer where many would not fit: 21 points in a B.w of 13 get (13 - 1)
 * / 20 = 0.6. The caller asks for them only from a total of 2.
 */
function drawProgressDots(s: LayoutCanvas, y: number, { current, total }: PointProgress): void {
  const { B, c } = s;
  const pitch = Math.min(0.8, (B.w - 1) / (total - 1));
  const x = B.x + (B.w - pitch * (total - 1)) / 2;
  s.line([x, y, x + pitch * (total - 1), y], c.border, 2);
  for (let point = 1; point <= total; point++) {
    // Points to come are filled with the ground's colour, not left empty, so that the line drawn
    // before them does not run through their rings.
    const paint =
      point > current ? { fill: s.ctx.overlay ? c.overlay : c.background, line: stroke(c.primary, 1.5, 40) } : { fill: veil(c.primary, point < current ? 40 : 0) };
    s.circle(x + (point - 1) * pitch, y, point === current ? 0.36 : 0.24, paint);
  }
}

export const pointDivider = layoutBuilder((s, { heading, items: [item] }) => {
  const { B, c, ctx, narrow } = s;
  const [label, progress] = [displayTitle(item), parsePointProgress(item?.value)];
  const [badge, h, dots] = [narrow ? 1.7 : 2.2, narrow ? 2.3 : 2.7, progress && progress.total >= 2 ? 0.95 : 0];
  // The badge's room is its width, the frame's 0.16 on either side and 0.6 up to the text. For a
  // badge of 2.2 that is 3.12, and the frame runs from x - 3.12 to x - 0.6.
  const [beside, headingY] = [progress ? badge + 0.92 : 0, label ? 1 : 0.15];
  const widest = Math.min(B.w - beside - 0.2, narrow ? 6.2 : 7.4);
  // Beside a picture an ordinary title would run into the dots; a mere ornament gives way instead.
  const minPt = ctx.rightImage ? 24 : undefined;
  const style = { step: 'display', role: 'heading', color: c.heading, bold: true, maxLines: 2, minPt, valign: label ? 'top' : 'middle', ...edit } as const;
  // Badge and text are centred as a group, so the text's box is only as wide as its lines.
  const probe = s.probe([widest, h - 0.1 - headingY], heading, style);
  // The probe was given the widest box, so its lines are measured again to find the width they
  // really take, with 8% more if it names a face. Without a probe result the label alone counts.
  const lineWidths = probe?.lines.map((line) => headingTextWidth(ctx, line, probe.fontSize) * (probe.fontFace ? 1.08 : 1)) ?? [];
  const w = Math.min(widest, Math.max(3, Math.max(headingTextWidth(ctx, label, 20), ...lineWidths) / ctx.theme.fitSafety + 0.3));
  const [x, y] = [B.x + Math.max(0.1, (B.w - beside - w) / 2) + beside, B.y + Math.max(0.2, (B.h - h - dots) / 2)];
  if (progress) {
    const cx = x - 0.76 - badge / 2;
    s.rect(squareAround(cx, y + h / 2, badge + 0.32), { ...numberBadgeShape(ctx, 0.16), line: stroke(c.primary, 2.5, ctx.overlay ? 25 : 55) });
    addNumberBadge(s, squareAround(cx, y + h / 2, badge), progress.current, narrow ? 60 : 78);
  }
  // The underline hangs on the result of the text call, so a blank label leaves no stray bar.
  if (s.text([x, y + 0.15, w, 0.5], label, { ...fixedLabel(20, c.primary), ...edit })) s.bar([x, y + 0.73, 0.9, 0.06]);
  s.text([x, y + headingY, w, h - 0.1 - headingY], heading, style);
  if (progress && dots) drawProgressDots(s, y + h + 0.55 * dots, progress);
});
