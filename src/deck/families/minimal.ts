import { centred, ctr, mid } from '../layouts/canvas';
import { isDecisionHeading, twoDigits } from '../layouts/items';
import { mixHex } from '../scene/colors';
import { decline, FAMILY_FRAME, type Family, type FamilyBuilder, NUMERAL, SCRIPTURE_SIZE } from './frame';
import { dividerParts, statementTexts, verseTexts } from './needs';
import {
  buildClosingStatement,
  buildFamilyChecklist,
  buildFamilyFlow,
  buildFamilyPillars,
  buildFamilyPointDetail,
  buildFamilyRecap,
  coverLabel,
  drawCoverSubtitle,
  drawCoverTitle,
  itemTitle,
  keySentence,
  smallLabel,
  subLine,
} from './shared';

const titleCenter: FamilyBuilder = (f, content) => {
  const { L, c } = f;
  const w = Math.min(7.4, f.W);
  f.text('label', [L, 0.85, w, 0.5], f.ctx.service ?? '', coverLabel(f));
  drawCoverTitle(f, [L, 2.6, w, 2.8], content, { ...itemTitle(f), size: [34, 76], ls: 1.08, valign: 'bottom', edit: true });
  f.line([L, 5.8, L + 1, 5.8], c.primary, 2);
  drawCoverSubtitle(f, [L, 5.95, w], content, { color: c.body });
};

const verseQuote: FamilyBuilder = (f, content) => {
  f.requireFullWidth();
  const { L, W, c } = f;
  const reference = content.reference?.trim();
  const [caption, cx] = [reference || content.heading.trim(), L + W / 2];
  const verses = { size: SCRIPTURE_SIZE, color: c.heading, scripture: true, verseNumbers: c.primary, ls: 1.45, ...centred, edit: true } as const;
  if (reference) f.text('heading', [L, 0.8, W, 0.34], content.heading, { ...smallLabel(f), size: [12, 15], ...ctr });
  f.text('scripture.body', [L + 0.7, 1.3, W - 1.4, 4.2], verseTexts(content), verses);
  if (caption) f.line([cx - 0.5, 5.75, cx + 0.5, 5.75], c.primary, 1.5);
  f.text(reference ? 'scripture.ref' : 'heading', [L + 1, 5.9, W - 2, 0.45], caption, { ...smallLabel(f), size: [14, 18], ...ctr });
};

const bigIdeaHero: FamilyBuilder = (f, content) => {
  f.requireFullWidth();
  if (isDecisionHeading(content.heading)) return buildClosingStatement(f, content, { kind: 'decision', size: [34, 58], center: false });
  const { L } = f;
  const { statement, sub } = statementTexts(content);
  f.text('items.0.title', [L, 0.85, 6, 0.34], content.heading, { ...smallLabel(f), edit: true });
  f.text('statement.main', sub ? [L, 1.5, 10.8, 3.4] : [L, 1.6, 10.8, 4.2], statement, { ...keySentence(f, content), size: [34, 56], ls: 1.22, ...mid });
  f.text('items.0.body', [L, 5, 10.8, 0.95], sub, subLine(f));
  f.line([L, 6.15, L + 1, 6.15], f.c.primary, 2);
};

const pointDivider: FamilyBuilder = (f, content) => {
  const { L, R, c } = f;
  const { current, total, name } = dividerParts(content);
  const w = Math.min(6.3, f.W);
  if (w < 3.6) decline('the column is too narrow');
  const watermark = { ...NUMERAL, size: 260, color: mixHex(c.background, c.heading, 0.07), head: true, bold: true, align: 'right', valign: 'bottom', ls: 1 } as const;
  f.text('items.0.number', [R - 5.5, 0.9, 5.5, 5.6], twoDigits(current), watermark)!.faint = true;
  f.text('items.0.title', [L, 2.45, w, 0.34], name, { ...smallLabel(f), size: [14, 18], edit: true });
  f.text('heading', [L, 2.9, w, 2.1], content.heading, { ...itemTitle(f), size: [32, 56], lines: 2, ls: 1.15, edit: true });
  for (let i = 0; i < total; i++) f.circle(L + 0.08 + 0.32 * i, 5.43, 0.16, { fill: i + 1 === current ? c.primary : c.border });
};

/** Much room and few marks: the title sits low, scripture is centred, a divider's number is barely there. */
export const MINIMAL: Family = {
  frame: FAMILY_FRAME,
  builders: {
    titleCenter,
    verseQuote,
    bigIdeaHero,
    pointDivider,
    pointPillars: (f, content) => buildFamilyPillars(f, content, { bigNum: false }),
    pointDetail: (f, content) => buildFamilyPointDetail(f, content, { round: true, verseInk: false }),
    flowArrows: (f, content) => buildFamilyFlow(f, content, { mutedLine: true }),
    recapNumbers: (f, content) => buildFamilyRecap(f, content, { titleAccent: f.dark }),
    checklist: buildFamilyChecklist,
    bulletsText: (f, content) => buildClosingStatement(f, content, { kind: 'prayer', size: [26, 48], center: false }),
  },
  skin: {
    inset: 0.3,
    paint(f, { section, x0, compact }) {
      if (!compact) f.line([x0, 0.54, x0 + 0.5, 0.54], f.c.primary, 2.25, { key: 'decor.skin.accent' });
      f.chrome('chrome.skin.label', compact ? [x0, 0.25, 5, 0.2] : [x0 + 0.65, 0.42, 5, 0.24], section, { size: compact ? 10 : 12, color: f.c.primary, bold: true });
    },
  },
};
