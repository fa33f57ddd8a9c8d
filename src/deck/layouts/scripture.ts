import { mixHex } from '../scene/colors';
import { type Place, stroke } from '../scene/primitives';
import type { Box } from '../scene/sceneNode';
import { BODY, centred, type LayoutCanvas, layoutBuilder, mid } from './canvas';
import { hasBoth, itemTexts, labelledText, shownText } from './items';
import { plainHeading, ruledHeading, tintFill, usesBoxContainer } from './pieces';
import type { TextStyle } from './textNode';

const SCRIPTURE_LINE_SPACING = 1.3;
const REFERENCE_ROW_HEIGHT = 0.55;

const referenceColor = ({ ctx, c }: LayoutCanvas): string => (ctx.overlay ? 'E2E8F0' : mixHex(c.body, c.background, 0.12));

function verseStyle(s: LayoutCanvas, maxPt: number): TextStyle {
  const size = { step: 'h1', minPt: 21.5, maxPt, lineSpacing: SCRIPTURE_LINE_SPACING } as const;
  return { ...BODY, ...size, fontRole: 'scripture', color: s.ink(s.c.heading), ...mid, verseNumbers: s.c.primary };
}

function quoteMark(s: LayoutCanvas, place: Place): void {
  s.icon(place, 'quote', s.ctx.overlay ? s.c.primary : mixHex(s.c.background, s.c.primary, 0.45));
}

function readingPanel(s: LayoutCanvas, place: Place, outline = 1.2): void {
  const line = stroke(s.c.primary, outline, s.ctx.overlay ? 18 : 42);
  s.rect(place, { role: 'container', radius: s.ctx.theme.radius.card, fill: tintFill(s.ctx, 91, 10), line });
}

function referenceCaption(s: LayoutCanvas, place: Place, reference: string): void {
  if (reference) s.text(place, `— ${reference}`, { step: 'label', role: 'caption', color: referenceColor(s), align: 'right', ...mid });
}

/** Paragraphs stand an empty line apart, unless they only fit without. */
function drawSpacedIfRoom(s: LayoutCanvas, box: Box, texts: string[], style: TextStyle): void {
  const spaced = texts.flatMap((text, i) => (i ? ['', text] : [text]));
  const hasRoom = texts.length > 1 && !s.probe([box.w, box.h], spaced, style)?.overflow;
  s.text(box, hasRoom ? spaced : texts, style);
}

export const verseQuote = layoutBuilder((s, content) => {
  const { B, c } = s;
  const [verses, reference, boxed] = [itemTexts(content), content.reference?.trim() ?? '', usesBoxContainer(s.ctx)];
  const row = reference ? REFERENCE_ROW_HEIGHT : 0;
  const box = boxed ? { x: B.x + 1.05, y: B.y + 2.05, w: B.w - 2.1, h: B.h - 2.3 - row } : { x: B.x, y: B.y + 1.2, w: 0.96 * B.w, h: B.h - 1.3 - row };
  if (boxed) {
    plainHeading(s, content.heading, { color: c.primary });
    readingPanel(s, [B.x + 0.15, B.y + 1.1, B.w - 0.3, B.h - 1.1]);
    quoteMark(s, [B.x + 0.55, B.y + 1.32, 0.6, 0.6]);
  } else ruledHeading(s, content.heading);
  drawSpacedIfRoom(s, box, verses, verseStyle(s, 34));
  referenceCaption(s, [box.x, B.b - row - (boxed ? 0.2 : 0), box.w, row], reference);
});

/** The first item is the verse, the others explain it. */
export const verseExplainSplit = layoutBuilder((s, content) => {
  const { B, c } = s;
  const [verse, ...notes] = content.items;
  const [reference, boxed] = [content.reference?.trim() ?? '', usesBoxContainer(s.ctx)];
  const [y, h, row] = [B.y + 1.15, B.h - 1.15, reference ? REFERENCE_ROW_HEIGHT : 0];
  const w = notes.length ? ((B.w - 0.35) * 7) / 12 : B.w;
  const box = boxed ? { x: B.x + 0.5, y: y + 0.3, w: w - 1, h: h - 0.6 - row } : { x: B.x + 0.4, y: y + 0.1, w: w - 0.5, h: h - 0.2 - row };
  if (boxed) {
    plainHeading(s, content.heading, { color: c.primary });
    readingPanel(s, [B.x, y, w, h]);
  } else {
    ruledHeading(s, content.heading);
    s.bar([B.x, y + 0.1, 0.06, h - 0.2]);
  }
  s.text(box, shownText(verse), verseStyle(s, 32));
  referenceCaption(s, [box.x, B.b - row - (boxed ? 0.2 : 0.1), box.w, row], reference);
  drawSpacedIfRoom(s, { x: B.x + w + 0.35, y, w: B.w - w - 0.35, h }, notes.map(labelledText), { ...BODY, color: s.ink(c.body), ...mid });
});

export const quoteCard = layoutBuilder((s, { heading, reference, items: [item] }) => {
  const { B, c } = s;
  const source = (item && hasBoth(item) ? item.label : (reference ?? '')).trim();
  const [y, h] = [B.y + 1.15, B.h - 1.15];
  const quotation = { ...BODY, step: 'h1', color: s.ink(c.heading) } as const;
  const sourceStyle = { step: 'label', role: 'label', bold: true, ...mid } as const;
  if (usesBoxContainer(s.ctx)) {
    const [x, w] = [B.x + 0.09 * B.w, 0.82 * B.w];
    plainHeading(s, heading);
    readingPanel(s, [x, y, w, h], 1);
    quoteMark(s, [x + 0.6, y + 0.25, 0.7, 0.7]);
    s.text([x + 0.6, y + 1.1, w - 1.2, h - 2.15], shownText(item), { ...quotation, ...centred });
    s.text([x + 0.6, B.b - 0.95, w - 1.2, 0.6], source, { ...sourceStyle, color: c.primary, ...centred });
    return;
  }
  ruledHeading(s, heading);
  quoteMark(s, [B.x, y, 0.7, 0.7]);
  s.text([B.x, y + 0.9, 0.92 * B.w, h - 1.6], shownText(item), quotation);
  s.text([B.x, B.b - 0.6, 0.92 * B.w, 0.6], source && `— ${source}`, { ...sourceStyle, color: referenceColor(s), align: 'right' });
});
