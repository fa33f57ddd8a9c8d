/*
 * Draws the slides that carry few, large words: covers, section openers, one strong statement, a
 * question, and a statement beside a picture. `layoutBuilder` hands each drawing function a fresh
 * canvas and returns the nodes it collected. Positions are worked out from the content box `B`, or
 * from `Q` where a heading band stands above. Shapes that lie behind a text are added before it.
 */
import { containsHangul } from '../../platform';
import { squareAround, stroke } from '../scene/primitives';
import { PHOTO_INK } from '../themes/deckTheme';
import { BODY, centred, ctr, edit, fixedLabel, layoutBuilder, mid, numeral } from './canvas';
import { coverLines, coverSubtitle, itemTexts, joinWithDots, shownText } from './items';
import { eyebrowHeading, plainHeading, softShadow, statementPanel, usesBoxContainer } from './pieces';

/**
 * Spread first, so that keys after it win, as `valign: 'bottom'` does in `sectionBand`.
 */
const TITLE = { step: 'display', role: 'heading', bold: true, ...mid, ...edit } as const;
/** Read from the last row, too. */
const SUBTITLE = { step: 'h1', role: 'subheading', maxPt: 28, maxLines: 2 } as const;

export const titleCenter = layoutBuilder((s, content) => {
  const { B, c } = s;
  if (s.ctx.face === 'bleed') {
    const { date, others } = coverLines(content, s.ctx.locale);
    const [x, w, h] = [B.x + 0.5, B.w - 0.5, Math.min(2.3, 0.4 * B.h)];
    // 1.57 is what stands around the title: 0.45 for the date, a 0.12 gap, a 0.2 gap and 0.8 for
    // the other lines. In a box 6 high the title gets 2.3 and the stack begins 1.065 down. In a
    // very low box it begins at the top edge, not above it.
    const top = B.y + Math.max(0, (B.h - h - 1.57) / 2);
    s.bar([B.x, top, 0.1, h + 1.57]);
    s.text([x, top, w, 0.45], date, { ...SUBTITLE, color: c.muted, ...mid, maxLines: 1 });
    s.text([x, top + 0.57, w, h], content.heading, { ...TITLE, color: c.heading });
    s.text([x, top + h + 0.77, w, 0.8], joinWithDots(others), { ...SUBTITLE, color: c.muted });
    return;
  }
  const [top, h] = [B.y + 0.2 * B.h, Math.min(2.4, 0.38 * B.h)];
  s.bar([B.x + B.w / 2 - 0.6, top, 1.2, 0.06]);
  s.text([B.x, top + 0.35, B.w, h], content.heading, { ...TITLE, color: c.heading, ...ctr });
  s.text([B.x, top + h + 0.6, B.w, 0.9], coverSubtitle(content, s.ctx.locale), { ...SUBTITLE, color: c.primary, ...ctr });
});

export const sectionBand = layoutBuilder((s, content) => {
  const { B, c } = s;
  // Over a photo the panel shrinks to a strip, which leaves the picture visible and the words more
  // width.
  const panel = s.ctx.overlay ? 0.16 : 0.3 * B.w;
  const [x, w] = [B.x + panel + 0.6, B.w - panel - 0.6];
  s.bar([B.x, B.y, panel, B.h]);
  // Set to the bottom, so that a heading of one line or three ends just above the subtitle, which
  // begins 0.2 below this box.
  s.text([x, B.y + 0.22 * B.h, w, 0.42 * B.h], content.heading, { ...TITLE, color: c.heading, valign: 'bottom', maxLines: 3 });
  s.text([x, B.y + 0.64 * B.h + 0.2, w, 1], itemTexts(content).join(' '), { ...SUBTITLE, color: c.primary, ...edit });
});

export const statementHero = layoutBuilder((s, content) => {
  const { B, Q, c, ctx } = s;
  const [first = '', second = ''] = itemTexts(content);
  if (usesBoxContainer(ctx)) {
    const above = content.heading.trim() ? 1.15 : 0.1;
    const P = { x: B.x + 0.1, y: B.y + above, w: B.w - 0.2, h: B.h - above };
    // 0.9 is the margin above and below, 0.45 each. In a panel 5 high with a second text, the
    // first gets 2.706 and the second 1.294, with 0.1 between them.
    const h = (P.h - 0.9) * (second ? 0.66 : 1);
    plainHeading(s, content.heading);
    statementPanel(s, P, 88);
    s.bar([P.x + 0.3, P.y + 0.4, 0.1, P.h - 0.8]);
    s.text([P.x + 0.8, P.y + 0.45, P.w - 1.6, h], first, { ...s.statement(content), ...ctr });
    s.text([P.x + 0.8, P.y + h + 0.55, P.w - 1.6, P.h - h - 1], second, { ...BODY, color: c.body, ...centred });
    return;
  }
  // With a second text the first takes 56% of the height and sits at its bottom, right above the
  // rule; alone it is centred in the whole.
  const [w, h] = [0.94 * B.w, Q.h * (second ? 0.56 : 1)];
  plainHeading(s, content.heading);
  s.text([B.x, Q.y, w, h], first, { ...s.statement(content), valign: second ? 'bottom' : 'middle' });
  if (second) s.rect([B.x, Q.y + h + 0.2, w, 0.02], { fill: ctx.overlay ? c.muted : c.border });
  s.text([B.x, Q.y + h + 0.42, w, Q.h - h - 0.42], second, { ...BODY, color: ctx.overlay ? PHOTO_INK : c.body });
});

export const questionHero = layoutBuilder((s, content) => {
  const { B, c } = s;
  const [question = '', second = ''] = itemTexts(content);
  const heading = content.heading.trim();
  const d = s.narrow ? 2.4 : Math.min(3.4, B.h - 0.8);
  // The ring is 0.44 wider than the disc, so 0.22 puts its left edge on the box's edge, and the
  // words begin 0.5 to the right of it.
  const [cx, cy, x] = [B.x + 0.22 + d / 2, B.y + B.h / 2, B.x + d + 0.94];
  const panelH = s.narrow ? 1.55 : 1.25;
  const [w, above, below] = [B.r - x, heading ? 0.55 : 0, second ? panelH + 0.75 : 0];
  // Heading, question and answer panel are centred as one stack. In a wide box 5.5 high with all
  // three, `below` is 2 and 2.55 is left, which the cap cuts to 2.3; the stack then starts 2.475
  // above the middle.
  const h = Math.min(B.h - 0.4 - above - below, second ? 2.3 : 3.4);
  const top = cy - (above + 0.1 + h + below) / 2;
  const end = top + above + 0.1 + h;
  s.circle(cx, cy, d + 0.44, { line: stroke(c.primary, 2.5, 55) });
  s.circle(cx, cy, d, { fill: c.primary });
  s.text(squareAround(cx, cy, d), '?', { ...numeral(s.narrow ? 90 : 130, c.onPrimary), ...ctr });
  // The underline is drawn only if the heading gave a node. It fits into the 0.1 kept between
  // heading and question.
  if (s.text([x, top, w, 0.55], heading, { ...fixedLabel(18, c.primary), ...edit })) s.bar([x, top + 0.55, 0.9, 0.06]);
  s.text([x, end - h, w, h], question, s.statement(content));
  if (!second) return;
  s.rect([x + 0.4, end + 0.12, 0.5, 0.5], { shape: 'downArrow', fill: c.primary });
  statementPanel(s, [x, end + 0.75, w, panelH]);
  s.text([x + 0.35, end + 0.85, w - 0.7, panelH - 0.2], second, { ...BODY, color: c.body, ...mid });
});

export const photoSplit = layoutBuilder((s, content) => {
  const { B, Q, c, ctx } = s;
  const [first = '', second = ''] = [content.items[0], content.items[1]].map(shownText);
  const frameW = ctx.rightImage || ctx.overlay ? 0 : Math.min(0.4 * B.w, 5);
  // The gap of 0.45 is taken off only where there is a frame. In a box 12 wide the frame is 4.8
  // and the words get 6.35; without it they get 11.6.
  const [w, h] = [B.w - (frameW && frameW + 0.45) - 0.4, Q.h * (second ? 0.6 : 1)];
  eyebrowHeading(s, content.heading);
  s.bar([B.x, Q.y + 0.1, 0.09, h - 0.2]);
  s.text([B.x + 0.4, Q.y, w, h], first, { ...s.statement(content), valign: second ? 'bottom' : 'middle' });
  s.text([B.x + 0.4, Q.y + h + 0.2, w, Q.h - h - 0.2], second, { ...BODY, color: c.body });
  if (!frameW) return;

  // The place for a picture, which says how to fill it in PowerPoint.
  const words = (content.heading + first + second).trim();
  // A slide without words gets the Korean caption, as does one with any Hangul.
  const [caption, hint] = !words || containsHangul(words) ? ['사진 넣기', '도형 서식 → 채우기 → 그림'] : ['Add a photo', 'Format Shape → Fill → Picture'];
  const [x, cy] = [B.r - frameW, Q.y + Q.h / 2];
  s.rect([x, Q.y + 0.05, frameW, Q.h - 0.1], { radius: s.radius(0.12), fill: c.surfaceAlt, line: stroke(c.primary, 1.25, 40), shadow: softShadow(ctx) });
  s.icon([x + (frameW - 0.9) / 2, cy - 1.05, 0.9, 0.9], 'image', c.primary);
  s.text([x + 0.3, cy + 0.05, frameW - 0.6, 0.5], caption, { ...fixedLabel(22, c.heading), role: 'caption', ...ctr, ...edit });
  s.text([x + 0.3, cy + 0.6, frameW - 0.6, 0.9], hint, { step: 'label', fixedPt: 15, role: 'caption', color: c.body, ...ctr, ...edit });
});
